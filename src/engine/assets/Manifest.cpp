/*
 * Reads the dependency lists of bundles from JSON and looks them up by name.
 */
#include "engine/assets/Manifest.h"

#include "engine/assets/AssetReader.h"
#include "engine/base/Json.h"

namespace engine {

static const bool kManifestReader = RegisterAssetReader(
    AssetKind::Manifest,
    [](const AssetSource& source) {
        return std::make_shared<Manifest>(ParseJson(source.bytes).get<Manifest::Dependencies>());
    },
    ReadOn::AnyThread);

const std::vector<std::string>& Manifest::AllDependencies(std::string_view bundle) const {
    // The result is a reference, so an unknown name needs an empty list that outlives the call.
    static const std::vector<std::string> none;
    const auto found = dependencies_.find(bundle);
    return found == dependencies_.end() ? none : found->second;
}

} // namespace engine
