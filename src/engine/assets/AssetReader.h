#pragma once
#include <functional>
#include <initializer_list>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string_view>

#include "engine/assets/Asset.h"

namespace engine {

using Json = nlohmann::json;

/// The stored bytes of one asset, and a function that finds the other assets it names. Valid only while the asset is
/// read.
struct AssetSource {
    std::string name;
    std::string_view bytes;
    /// Finds another asset by "bundle:name", or by its plain name in the same bundle and among the built-in resources.
    /// Returns null and writes a log line when the asset is missing or of another kind.
    std::function<std::shared_ptr<Asset>(AssetKind, std::string_view name)> find;
};

/// Makes an asset of its bytes. Throws when they are damaged; then one line is logged and the asset is absent.
using AssetReader = std::function<std::shared_ptr<Asset>(const AssetSource&)>;

/// The thread on which a reader may run. A reader that makes nodes or asks for other assets needs the main thread. One
/// that only decodes pictures or sounds can run on another, so that it holds up no frame.
enum class ReadOn { MainThread, AnyThread };

/// Each kind of asset has one reader, registered beside the class: `static const bool kSpriteReader =
/// RegisterAssetReader(...)`.
bool RegisterAssetReader(AssetKind kind, AssetReader reader, ReadOn thread = ReadOn::MainThread);
const AssetReader& FindAssetReader(AssetKind kind);
ReadOn ThreadOfReader(AssetKind kind);

/// Readers call this: it throws when the JSON is no object, or has a member besides these, which is most likely
/// misspelled.
void AllowMembers(const Json& json, std::initializer_list<std::string_view> names);

} // namespace engine
