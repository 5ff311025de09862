#pragma once
#include "tables/core/Derived.h"

namespace game {

/// Names the bundle of an asset that is asked for by its name alone: a page, a sound, a help text.
struct ResourcesCSVDataInfo {
    int ID{};
    std::string asset_name, assetbundle_name;
    int isPreLoad{}, isDestoryUseEnd{}, isSwitchSceneDestory{};
    TABLE_COLUMNS(ID, asset_name, assetbundle_name, isPreLoad, isDestoryUseEnd, isSwitchSceneDestory)
};
/// Has a bundle of its own, since pages and sounds are needed before the other tables are there.
class ResourcesCSVData final : public CsvTable<ResourcesCSVData, ResourcesCSVDataInfo> {
public:
    static constexpr std::string_view RESOURCES_CONFIG = "Resources", RESOURCES_CONFIG_FILE = "Resources.csv",
                                      RESOURCES_CONFIG_BUNDLE = "resources_config.bundle";

    std::string_view BundleName() const override { return RESOURCES_CONFIG_BUNDLE; }

    /// Several bundles may have an asset of one name.
    GroupBy<&ResourcesCSVDataInfo::asset_name> OfAsset{*this};
    GroupBy<&ResourcesCSVDataInfo::assetbundle_name> OfBundle{*this};
};

} // namespace game
