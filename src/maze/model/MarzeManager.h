#pragma once
#include "framework/base/DataModel.h"
#include "maze/model/MarzeMap.h"
#include "roles/model/Group.h"
#include "tables/maze/Maze.h"

namespace game {

/// The player's progress in a maze that is unlocked.
struct MarzeInfo {
    int MarzeId = 0;
    /// The most boxes ever completed, and those of the current or last exploration. A map of n boxes is fully explored
    /// at n - 1.
    int CompleteMaxBox = 0, CurrentCompleteBoxCount = 0;
    /// The place of its row in the Marze table, or -1 when it has none.
    int Index = -1;
};

struct MarzeItem {
    int ItemId = 0, Num = 0;
};

/// One of the two teams. Its Id is its index, and its cardIds always hold all six positions.
struct MarzeGroup final : IGroup {
    explicit MarzeGroup(int index);

    int CardNum() const;
    /// The uids by position as a request lists them: six, with 0 for an empty position.
    std::vector<std::int64_t> CardUids() const;
    // Both return 0 without a map.
    int Hp(const MarzeMap* map) const { return map ? map->groupAttrs.at(Id).Hp : 0; }
    int Ap(const MarzeMap* map) const { return map ? map->groupAttrs.at(Id).Ap : 0; }
};

/// The payload of "DEL_MARZE_BOX_FUNCIDS".
struct MarzeRemovedFuncs {
    int boxId = 0;
    std::vector<int> funcIds;
};

/// What the end page of an exploration shows.
struct MarzeSettlement {
    const MarzeCSVDataInfo* MarzeConf = nullptr;
    int currentCompleteBoxCount = 0, oldMaxCompeteCount = 0;
    Resource reward{};
    /// The uids of the cards and then the leader of each team.
    std::vector<std::int64_t> UnitIDs{};
};

/// Posted when a reconnect has replaced or removed the map of the exploration. A walk on the old map must end.
inline constexpr std::string_view kMazeMapReplaced = "MARZE_MAP_REPLACED";

/// The mazes, their items and teams, and the running exploration. Only the server changes them. A reconnect replaces
/// every record, so pages keep ids and look the records up.
///
/// Posts on the scene bus, after the change and with the payload in brackets:
///  - "MARZE_COUNT_FLUSHTIME_CHANGE", "ADD_NEW_MARZE", "MARZE_INFO_CHANGE", "MARZE_ITEM_CHANGE", "MARZE_GROUP_CHANGE".
///  - "START_MARZE_MAP_INFO": an exploration has begun; `kMazeMapReplaced`.
///  - "MARZE_MOVE_END": the teams have walked to another box. "TRANSFER_TO_BOX" (int, the box): they have jumped there,
///    or stay there because their walk was refused.
///  - "MARZE_CHANGE_STATE_ITEM" (std::vector<int>): these boxes have become passable.
///  - "DEL_MARZE_BOX_FUNCIDS" (MarzeRemovedFuncs): functions of a box are done.
///  - "MARZE_BOX_ALL_COMPLETE": the last box has just been completed.
///  - "MARZE_MORALE_CHANGE", "MARZE_BUFF_CHANGE", "MARZE_GROUP_ATTRIBUTE_CHANGE".
///  - "MARZE_CHEST_REWARD_VIEW" (pb::MsgReward): a chest was opened.
///  - "MARZE_MYSTER_SHOP_GOODS_INIT", "MYSTERY_GOODS_CHANGE" (std::vector<int>, the goods that were bought).
///  - "MARZE_SELECT_BUFF_GET", "SELECT_MARZE_BUFF_USE_RETURN": buffs are on offer; one was chosen.
///  - "MARZE_CAMP_GET" (MarzeBoxInfo), "MARZE_CAMP_DIALOGUE_FINISH_REWARD" (pb::ResMarzeCampDialogueFinish).
///  - "MARZE_ITEM_USE_RETURN", "MARZE_GROUP_REVIVE_RETURN", "MARZE_DOOR_UNLOCK_RETURN": that request has succeeded.
///  - "GIVE_UP_MARZE_RETURN", "MARZE_BALACE_REWARD" (pb::ResBalanceExploreMarze): the exploration was given up or
///    settled. After a settlement the manager opens the end page.
class MarzeManager final : public DataModel<MarzeManager> {
public:
    /// The explorations left for the mazes that are reset, and the server time in milliseconds of their next refill.
    int LeftCount = 0;
    std::int64_t NextFlushTime = 0;
    /// The explorations left for the mazes that are walked once, and their next refill.
    int LimitCount = 0;
    std::int64_t LimitNextTime = 0;
    /// The maze that is being explored, or 0.
    int ExploreMarzeId = 0;
    /// The last box of the maze was completed, and the map page hasn't asked yet whether to end the exploration.
    bool HasJustBeenCompleted = false;
    /// The two teams by index. A team that the server hasn't sent is empty.
    std::array<MarzeGroup, kMarzeTeams> Groups{MarzeGroup(0), MarzeGroup(1)};

    /// Returns null while the maze is locked.
    const MarzeInfo* GetMarzeInfo(int marzeId) const { return marzes_.Find(marzeId); }
    /// Returns the furthest maze that is unlocked, or null.
    const MarzeInfo* GetMaxMarzeInfo() const;

    /// Returns the items in the order of their arrival. An item may be listed with a count of 0.
    std::vector<MarzeItem> Items() const;
    const MarzeItem* GetMarzeItem(int itemId) const { return items_.Find(itemId); }
    /// Returns the first item of a type, or null.
    const MarzeItem* GetMarzeItemByType(pb::MarzeItemType type) const;

    /// Returns the running exploration, or null.
    const MarzeMap* Map() const { return map_ ? &*map_ : nullptr; }
    /// Returns null when there is no map or no such box.
    const MarzeBoxInfo* GetBox(int boxId) const { return map_ ? map_->Boxs.Find(boxId) : nullptr; }

    // --- Called by the dispatcher: progress, items and teams ---------------------------------------------------------
    void S2CNotifyMarzeInit_init_handler(const pb::S2CNotifyMarzeInit& push);
    void S2CNotifyMarzeCountChange_handler(const pb::S2CNotifyMarzeCountChange& push);
    void S2CNotifyTotalChangeCount_handler(const pb::S2CNotifyTotalChangeCount& push);
    void S2CNotifyAddMarzeInfo_handler(const pb::S2CNotifyAddMarzeInfo& push);
    void S2CNotifyMarzeInfoChange_handler(const pb::S2CNotifyMarzeInfoChange& push);
    void S2CNotifyMarzeItemChange_handler(const pb::S2CNotifyMarzeItemChange& push);
    void S2CNotifyMarzeItemRemove_handler(const pb::S2CNotifyMarzeItemRemove& push);
    void S2CNotifyMarzeItemCreate_handler(const pb::S2CNotifyMarzeItemCreate& push);
    void S2CNotifyMarzeGroupInfoChange_handler(const pb::S2CNotifyMarzeGroupInfoChange& push);
    void RecevSetMarzeGroupResult(const pb::ResSetMarzeGroup& answer);

    // --- Called by the dispatcher: the beginning and the end of an exploration ---------------------------------------
    void S2CNotifyStartExploreMarze_handler(const pb::S2CNotifyStartExploreMarze& push);
    void S2CNotifyResetMarzeData_handler();
    void RecevGiveupExploreMarzeResult(const pb::ResGiveupExploreMarze& answer);
    /// Notes the maze and the teams for the end page, since the server resets them while it settles.
    void PrepareSettlement(const MarzeCSVDataInfo& marzeConf);
    void RecevBalanceExploreMarzeResult(const pb::ResBalanceExploreMarze& answer);

    // --- Called by the dispatcher: on the map. Without a map they change nothing -------------------------------------
    void RecevMarzeMoveToBoxResult(const pb::ResMarzeMoveToBox& answer, std::vector<int> line);
    void RecevMarzeTransferToResult(const pb::ResMarzeTransferTo& answer);
    void S2CNotifyMarzeRemoveBoxFunc_handler(const pb::S2CNotifyMarzeRemoveBoxFunc& push);
    void S2CNotifyMarzeMoraleChange_handler(const pb::S2CNotifyMarzeMoraleChange& push);
    void S2CNotifyAddMarzeReward_handler(const pb::S2CNotifyAddMarzeReward& push);
    void S2CNotifyMarzeGroupAttrChange_handler(const pb::S2CNotifyMarzeGroupAttrChange& push);
    void RecevReviveMarzeGroupResult(const pb::ResReviveMarzeGroup& answer);
    void S2CNotifyMarzeBuffAdd_handler(const pb::S2CNotifyMarzeBuffAdd& push);
    void S2CNotifyMarzeBuffChange_handler(const pb::S2CNotifyMarzeBuffChange& push);
    void S2CNotifyMarzeBuffRemove_handler(const pb::S2CNotifyMarzeBuffRemove& push);
    void S2CNotifyMarzeBuffSelectBuff_handler(const pb::S2CNotifyMarzeBuffSelectBuff& push);
    void RecevSelectBuffResult(const pb::ResMarzeSelectBuff& answer);
    void S2CNotifyMarzeMyteryShop_handler(const pb::S2CNotifyMarzeMyteryShop& push);
    void RecevBuyMyteryGoodsResult(const pb::ResBuyMyteryGoods& answer);
    void S2CNotifyMarzeCamp_handler(const pb::S2CNotifyMarzeCamp& push);
    void RecevCampDialogueFinishResult(const pb::ResMarzeCampDialogueFinish& answer);
    void S2CNotifyMarzeBoxUseMonsterReduce_handler(const pb::S2CNotifyMarzeBoxUseMonsterReduce& push);
    void RecevUnlockDoorFuncResult() const;

private:
    void AddMarzeInfo(const pb::MsgMarzeInfo& record);
    void SetItems(const google::protobuf::RepeatedPtrField<pb::MsgMarzeItem>& records);
    void UpdateGroup(const pb::MsgMarzeGroupInfo& record);
    /// The box that a message names. One that the map lacks is logged.
    MarzeBoxInfo* NamedBox(int boxId);
    void CheckCanPassBoxs(const MarzeBoxInfo& box);

    OrderedMap<int, MarzeInfo> marzes_;
    OrderedMap<int, MarzeItem> items_;
    std::optional<MarzeMap> map_;
    MarzeSettlement settlement_;
};

} // namespace game
