#pragma once
#include <set>

#include "engine/base/OrderedMap.h"
#include "tables/Descriptions.h"
#include "tables/core/Derived.h"

/// The mazes, their maps and their fights. What lies in their boxes is in MazeContent.h.
namespace game {

struct MarzeCSVDataInfo {
    int ID{}, Layer{};
    LocalText LayerName;
    int Type{}; // a MarzeType: one that is reset, or one that is walked once
    LocalText Name;
    int Difficulty{};
    LocalText DifficultyName, Desc;
    std::string BundleSmallImg, SmallImg, BundleBigImg, BigImg;
    int MapId{};
    RewardCell ViewReward;
    int PreId{};
    int ExplorePercent{}; // so many parts in 10000 of this maze open those that name it as PreId
    int InitAp{};
    TABLE_COLUMNS(ID, Layer, LayerName, Type, Name, Difficulty, DifficultyName, Desc, BundleSmallImg, SmallImg,
                  BundleBigImg, BigImg, MapId, ViewReward, PreId, ExplorePercent, InitAp)

    const std::optional<Resource>& GetReward() const { return *ViewReward; }
};
class MarzeCSVData final : public CsvTable<MarzeCSVData, MarzeCSVDataInfo> {
public:
    /// Returns all layers with their mazes, in the order in which the file first names them.
    const OrderedMap<int, Rows>& LayerId2CsvInfoDic() const;
    /// Works those out now instead of on first use.
    void InitLayerInfo() const { LayerId2CsvInfoDic(); }
    Rows GetMarzeInfosByLayerId(int layerId) const;
    std::set<int> GetOnceMarzeIds() const;
    /// The first of those that are reset.
    const MarzeCSVDataInfo* GetResetMarze() const { return ofType_.First(pb::MARZE_TYPE_REST); }

private:
    Derived<OrderedMap<int, Rows>> layers_{*this};
    GroupBy<&MarzeCSVDataInfo::Type> ofType_{*this};
};

/// The fight of a box. It costs nothing, has no stars and is always open.
struct MarzeMissionCSVDataInfo {
    int ID{};
    LocalText Name;
    int Type{}; // a MarzeMissionType
    LocalText Desc;
    RewardCell ViewReward, FixedReward;
    int StageId{};
    TABLE_COLUMNS(ID, Name, Type, Desc, ViewReward, FixedReward, StageId)

    operator ImssionConf() const { return {ID, pb::DUNGEON_MARZE}; }
    operator Imission() const { return {.MissionId = ID, .Status = pb::MISSION_STATUS_OPEN}; }
};
class MarzeMissionCSVData final : public CsvTable<MarzeMissionCSVData, MarzeMissionCSVDataInfo> {};

struct MarzeMapCSVDataInfo {
    int MapId{};
    std::string MapTemplate; // that of the small maps has "_Small" after it
    int Born{};
    std::string BackgroundAsset, BackgroundBundle;
    TABLE_COLUMNS(MapId, MapTemplate, Born, BackgroundAsset, BackgroundBundle)
};
class MarzeMapCSVData final : public CsvTable<MarzeMapCSVData, MarzeMapCSVDataInfo> {};

/// A box as the search for a way sees it. Ways lead in one direction unless both boxes name each other.
struct MarzePathNode {
    int ChequerID{};
    Ints ChildChequerIds;
    bool operator==(const MarzePathNode&) const = default;
};

struct MarzeMapBoxCSVDataInfo {
    int ID{}, MapId{};
    int Position{};   // its slot in the template of the map
    Cell<Ints> PreId; // the boxes that can be reached from it
    int Morale{};     // for stepping on it
    std::string FuncId, RandFuncIds;
    TABLE_COLUMNS(ID, MapId, Position, PreId, Morale, FuncId, RandFuncIds)

    const Ints& PreIds() const { return *PreId; }
};
class MarzeMapBoxCSVData final : public CsvTable<MarzeMapBoxCSVData, MarzeMapBoxCSVDataInfo> {
public:
    using Graph = std::vector<MarzePathNode>;

    /// The boxes of a map.
    GroupBy<&MarzeMapBoxCSVDataInfo::MapId> GetCurMapDataInfo{*this};
    /// A node for each of them. A box that leads nowhere is logged when its map is first asked for.
    const Graph& GetCurMapInfos(int mapId) const;

private:
    Derived<std::map<int, Lazy<Graph>>> graphs_{*this};
};

} // namespace game
