/*
 * Keeps one slot per asset kind with its reader and the thread that reader may run on. A kind that
 * nobody registered has an empty reader.
 */
#include "engine/assets/AssetReader.h"

#include <array>

#include "engine/scene/Fields.h"

namespace engine {
namespace {

struct Registered {
    AssetReader reader;
    ReadOn thread = ReadOn::MainThread;
};

// Not changed once the program runs, so any thread may look.
Registered& ReaderOf(AssetKind kind) {
    // Built on first use, so registrations made while other source files initialise their statics
    // find it ready.
    static std::array<Registered, EnumNames(AssetKind{}).size()> readers;
    return readers[static_cast<size_t>(kind)];
}

} // namespace

bool RegisterAssetReader(AssetKind kind, AssetReader reader, ReadOn thread) {
    auto& registered = ReaderOf(kind);
    // The first registration wins; a second one changes nothing.
    if (registered.reader) return false;
    registered = {std::move(reader), thread};
    return true;
}

const AssetReader& FindAssetReader(AssetKind kind) { return ReaderOf(kind).reader; }
ReadOn ThreadOfReader(AssetKind kind) { return ReaderOf(kind).thread; }

void AllowMembers(const Json& json, std::initializer_list<std::string_view> names) {
    detail::AllowMembers(json, std::span(names.begin(), names.size()));
}

} // namespace engine
