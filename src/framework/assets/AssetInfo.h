#pragma once
#include <string>
#include <utility>

namespace game {

/// Where an asset lies, for lists of what is to be loaded beforehand.
struct AssetInfo {
    std::string _mAssetName, _mAssetBundleName;

    static AssetInfo Creat(std::string assetName, std::string assetBundleName) {
        return {std::move(assetName), std::move(assetBundleName)};
    }
    bool operator==(const AssetInfo&) const = default;
};

} // namespace game
