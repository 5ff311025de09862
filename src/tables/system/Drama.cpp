/*
 * Registers the two dialogue tables and turns the model columns of a line into the asset for each
 * of its three places.
 */
#include "tables/system/Drama.h"

namespace game {

// Registering is a side effect of this initialiser; the constant itself is never read.
static const bool kDramaTables = RegisterTables<DramaCSVData, DramaStageCSVData>();

static std::optional<IAssetInfo> Figure(const std::string& bundle, const std::string& model, bool still) {
    if (StringUtil::IsEmpty(model)) return {};
    // The flag picks which pair of fields is filled; the other keeps its default.
    if (still) return WrapAssetInfo{.BundleExtractLith = bundle, .ExtractLith = model};
    return WrapAssetInfo{.BundleLithography = bundle, .Lithography = model};
}

std::optional<IAssetInfo> DramaCSVDataInfo::Left() const { return Figure(BundleModelID1, ModelID1, Statics1); }
std::optional<IAssetInfo> DramaCSVDataInfo::Center() const { return Figure(BundleModelID3, ModelID3, Statics3); }
std::optional<IAssetInfo> DramaCSVDataInfo::Right() const { return Figure(BundleModelID2, ModelID2, Statics2); }

} // namespace game
