#include "engine/assets/AssetReader.h"

#include <map>

namespace engine {
namespace {

std::map<AssetKind, AssetReader>& Readers() {
    static std::map<AssetKind, AssetReader> readers;
    return readers;
}

} // namespace

bool RegisterAssetReader(AssetKind kind, AssetReader reader) {
    return Readers().emplace(kind, std::move(reader)).second;
}

const AssetReader& FindAssetReader(AssetKind kind) { return Readers()[kind]; }

} // namespace engine
