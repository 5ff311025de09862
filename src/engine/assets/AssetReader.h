#pragma once
#include <functional>
#include <memory>
#include <string_view>

#include "engine/assets/Asset.h"

namespace engine {

/// The stored bytes of one asset, and the way to others that it names.
struct AssetSource {
    std::string name;
    std::string_view bytes;
    /// By "bundle:name", or by plain name in the same bundle. None when it is missing or of another kind.
    std::function<std::shared_ptr<Asset>(AssetKind, std::string_view name)> find;
};

/// Makes an asset of its bytes. Throws when they are damaged; then one line is logged and the asset is absent.
using AssetReader = std::function<std::shared_ptr<Asset>(const AssetSource&)>;

/// Each kind of asset has one reader, registered beside the class: `static const bool kReader =
/// RegisterAssetReader(...)`.
bool RegisterAssetReader(AssetKind kind, AssetReader reader);
const AssetReader& FindAssetReader(AssetKind kind);

} // namespace engine
