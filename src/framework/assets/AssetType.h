#pragma once
#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/assets/Asset.h"
#include "framework/Namespace.h"

namespace game {

template <class T>
using AssetList = std::vector<std::shared_ptr<T>>;
template <class T>
using AssetCallback = std::function<void(std::shared_ptr<T>)>;
template <class T>
using AssetListCallback = std::function<void(AssetList<T>)>;

/// A class of assets as a value, so that the loaders are written and compiled once for all classes.
struct AssetType {
    /// The kind of the assets. Without one, any kind counts.
    std::optional<AssetKind> kind;
    bool (*includes)(const Asset& asset);

    /// Returns the type for a class. Of<Asset>() takes everything.
    template <std::derived_from<Asset> T>
    static AssetType Of() {
        if constexpr (std::same_as<T, Asset>)
            return {{}, [](const Asset&) { return true; }};
        else
            return {T::kKind, [](const Asset& asset) { return dynamic_cast<const T*>(&asset) != nullptr; }};
    }
};

/// Between the loaders, which know only Asset, and their callers. An empty callback stays empty.
namespace assets {

template <class T>
AssetList<T> Cast(const AssetList<Asset>& all) {
    AssetList<T> cast;
    for (const auto& asset : all) cast.push_back(std::dynamic_pointer_cast<T>(asset));
    return cast;
}

template <class T>
AssetCallback<Asset> Casting(AssetCallback<T> done) {
    if (!done) return {};
    return [done = std::move(done)](std::shared_ptr<Asset> asset) { done(std::dynamic_pointer_cast<T>(asset)); };
}

template <class T>
AssetListCallback<Asset> CastingAll(AssetListCallback<T> done) {
    if (!done) return {};
    return [done = std::move(done)](AssetList<Asset> all) { done(Cast<T>(all)); };
}

} // namespace assets
} // namespace game
