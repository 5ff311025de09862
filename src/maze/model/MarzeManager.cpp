/*
 * Applies the server's messages about the mazes to the records kept here, and then, in most cases,
 * posts an event that tells the pages to read them again. Progress, items and teams outlast an
 * exploration, while `map_` exists just as long as one is running. A message about a box finds it
 * through NamedBox, and its handler changes nothing when that returns null. Whatever may clear a
 * box ends in CheckCanPassBoxs, which announces the boxes that can be entered from then on. A
 * settlement takes two calls: PrepareSettlement notes the teams before the server resets them, and
 * RecevBalanceExploreMarzeResult adds the result and opens the end page.
 */
#include "maze/model/MarzeManager.h"

#include "common/model/Guards.h"
#include "common/model/Screens.h"
#include "framework/base/EventManager.h"
#include "framework/util/KeyedList.h"
#include "proto/dormitory.pb.h"

namespace game {
namespace {

void AnnounceMaze(std::string_view event, const auto&... payload) {
    EventManager::Instance().PostNotification(event, payload...);
}

// Counts from 0 in the order of the table, so the third row gives 2. GetMaxMarzeInfo compares
// these places, not the ids, to find the furthest maze.
int PlaceInMazeTable(int marzeId) {
    const auto rows = MarzeCSVData::Instance().mDataInfoList();
    const auto found = std::ranges::find(rows, marzeId, &MarzeCSVDataInfo::ID);
    return found == rows.end() ? -1 : static_cast<int>(found - rows.begin());
}

/// The box on which the teams start is never counted.
bool IsFullyExplored(const MarzeInfo& info) {
    const auto* row = MarzeCSVData::Instance().Lookup(info.MarzeId);
    // The test for 0 matters for a map with a single box: there the comparison below would be 0 ==
    // 1 - 1, and a maze that nobody has entered would count as explored. With 12 boxes the result
    // turns true at 11.
    if (!row || info.CurrentCompleteBoxCount == 0) return false;
    return info.CurrentCompleteBoxCount == std::ssize(MarzeMapBoxCSVData::Instance().GetCurMapDataInfo(row->MapId)) - 1;
}

/// Drops what a function has offered.
void DropOffersOf(int funcId, MarzeBoxInfo& box) {
    const auto* func = MarzeBoxFuncitionCSVData::Instance().getInfoByID(funcId);
    if (!func) return;
    if (func->Type == pb::MARZE_FUNC_SELECT_BUFF) box.SelectBuffIds.clear();
    if (func->Type == pb::MARZE_FUNC_CAMP) box.Camp.reset();
    if (func->Type == pb::MARZE_FUNC_MYSTERY_SHOP) box.MysteryGoods.clear();
}

/// The liking that the cards have gained, in the form that the dormitory's page shows.
pb::ResBatchReciveDefendReward LikingGainsOf(const pb::ResBalanceExploreMarze& answer) {
    pb::ResBatchReciveDefendReward gains;
    for (const auto& reward : answer.liking_reward()) {
        auto& gain = *gains.add_liking_reward();
        gain.set_unit_id(reward.card_id());
        gain.set_liking_val(reward.liking_val());
        gain.set_upper(false);
    }
    return gains;
}

} // namespace

// Positions count from 1. Each gets an entry at once, with 0 for empty, so an untouched team
// already lists all its positions.
MarzeGroup::MarzeGroup(int index) {
    Id = index;
    for (int position = 1; position <= kPositions; ++position) cardIds[position] = 0;
}

// Counts the empty positions and subtracts them: the uids 7, 0, 9, 0, 0, 0 give 6 - 4 = 2.
int MarzeGroup::CardNum() const { return kPositions - static_cast<int>(std::ranges::count(CardUids(), 0)); }

std::vector<std::int64_t> MarzeGroup::CardUids() const {
    std::vector<std::int64_t> uids;
    for (int position = 1; position <= kPositions; ++position) uids.push_back(CardAt(position));
    return uids;
}

// A maze without a row in the table has the place -1 and loses to one that has a row. It is
// returned only when no unlocked maze has a row.
const MarzeInfo* MarzeManager::GetMaxMarzeInfo() const {
    const MarzeInfo* furthest = nullptr;
    for (const auto& [id, info] : marzes_)
        if (!furthest || info.Index > furthest->Index) furthest = &info;
    return furthest;
}

std::vector<MarzeItem> MarzeManager::Items() const {
    std::vector<MarzeItem> list;
    for (const auto& [id, item] : items_) list.push_back(item);
    return list;
}

// Goes by the order of `items_` and skips items that the table doesn't know. The count isn't
// looked at, so the item returned may have a Num of 0.
const MarzeItem* MarzeManager::GetMarzeItemByType(pb::MarzeItemType type) const {
    for (const auto& [id, item] : items_)
        if (const auto* row = MarzeItemCSVData::Instance().Lookup(id); row && row->ItemType == type) return &item;
    return nullptr;
}

// --- Progress, items and teams ---------------------------------------------------------------------------------------

void MarzeManager::S2CNotifyMarzeInit_init_handler(const pb::S2CNotifyMarzeInit& push) {
    marzes_.Clear();
    for (const auto& record : push.marzes()) AddMarzeInfo(record);
    items_.Clear();
    SetItems(push.items());
    LeftCount = push.count();
    NextFlushTime = push.next_flush_time();
    LimitCount = push.limit_count();
    LimitNextTime = push.limit_next_time();
    for (const auto& record : push.group()) {
        // The index comes from the message and is used on the array in the next line, so it has to
        // be checked before that.
        if (!CheckMarzeTeamIndex(record.index())) continue;
        // Starts from an empty team, since UpdateGroup writes just the positions that the record
        // lists.
        Groups[record.index()] = MarzeGroup(record.index());
        UpdateGroup(record);
    }

    // Has to be read before the reset below. The event then goes out whether the old map was
    // replaced or has gone, but not at a first login, when no page can have shown a map.
    const bool wasExploring = map_.has_value();
    ExploreMarzeId = push.explore_marze_id();
    map_.reset();
    if (push.has_map()) map_.emplace(push.map());
    if (wasExploring) AnnounceMaze(kMazeMapReplaced);
}

void MarzeManager::S2CNotifyMarzeCountChange_handler(const pb::S2CNotifyMarzeCountChange& push) {
    LeftCount = push.count();
    NextFlushTime = push.next_flush_time();
    AnnounceMaze(SharedEventMsg::MARZE_COUNT_FLUSHTIME_CHANGE);
}

void MarzeManager::S2CNotifyTotalChangeCount_handler(const pb::S2CNotifyTotalChangeCount& push) {
    LimitCount = push.limit_count();
    LimitNextTime = push.limit_next_time();
}

void MarzeManager::S2CNotifyAddMarzeInfo_handler(const pb::S2CNotifyAddMarzeInfo& push) {
    AddMarzeInfo(push.marze_info());
    AnnounceMaze(SharedEventMsg::ADD_NEW_MARZE);
}

// Announces the completion only at the step from incomplete to complete. In a maze of 12 boxes a
// change from 10 to 11 does so, and a repeated 11 doesn't.
void MarzeManager::S2CNotifyMarzeInfoChange_handler(const pb::S2CNotifyMarzeInfoChange& push) {
    const MarzeInfo* info = GetMarzeInfo(push.marze_info().marze_id());
    if (!info) return log::Error("The maze {} has changed, but is not unlocked", push.marze_info().marze_id());
    const bool wasComplete = IsFullyExplored(*info);
    // Overwrites the entry that `info` points to. The same pointer therefore gives the old counts
    // above and the new ones below, and `wasComplete` must be taken before this call.
    AddMarzeInfo(push.marze_info());
    const bool isComplete = IsFullyExplored(*info);
    AnnounceMaze(SharedEventMsg::MARZE_INFO_CHANGE);
    if (!isComplete || wasComplete) return;
    // Set before the event, so that a page that is told of the completion already finds the flag.
    HasJustBeenCompleted = true;
    AnnounceMaze(SharedEventMsg::MARZE_BOX_ALL_COMPLETE);
}

// The records hold just the items that have changed. The others stay as they are, so nothing is
// cleared here.
void MarzeManager::S2CNotifyMarzeItemChange_handler(const pb::S2CNotifyMarzeItemChange& push) {
    SetItems(push.items());
    AnnounceMaze(SharedEventMsg::MARZE_ITEM_CHANGE);
}

void MarzeManager::S2CNotifyMarzeItemRemove_handler(const pb::S2CNotifyMarzeItemRemove& push) {
    for (const int id : push.item_ids()) items_.Remove(id);
    AnnounceMaze(SharedEventMsg::MARZE_ITEM_CHANGE);
}

void MarzeManager::S2CNotifyMarzeItemCreate_handler(const pb::S2CNotifyMarzeItemCreate& push) {
    SetItems(push.items());
    AnnounceMaze(SharedEventMsg::MARZE_ITEM_CHANGE);
}

void MarzeManager::S2CNotifyMarzeGroupInfoChange_handler(const pb::S2CNotifyMarzeGroupInfoChange& push) {
    for (const auto& record : push.info()) UpdateGroup(record);
}

void MarzeManager::RecevSetMarzeGroupResult(const pb::ResSetMarzeGroup& answer) {
    if (!answer.has_group()) return log::Error("The answer about a maze team lacks the team");
    UpdateGroup(answer.group());
    AnnounceMaze(SharedEventMsg::MARZE_GROUP_CHANGE);
}

// --- The beginning and the end of an exploration ---------------------------------------------------------------------

void MarzeManager::S2CNotifyStartExploreMarze_handler(const pb::S2CNotifyStartExploreMarze& push) {
    ExploreMarzeId = push.marze_id();
    HasJustBeenCompleted = false;
    map_.emplace(push.map());
    AnnounceMaze(SharedEventMsg::START_MARZE_MAP_INFO);
}

// Leaves `settlement_` alone: the reset may come while a settlement is still waiting for its
// answer, and the end page needs what was noted.
void MarzeManager::S2CNotifyResetMarzeData_handler() {
    map_.reset();
    ExploreMarzeId = 0;
}

// The answer carries the whole list of items, hence the clearing. `map_` isn't touched here.
void MarzeManager::RecevGiveupExploreMarzeResult(const pb::ResGiveupExploreMarze& answer) {
    items_.Clear();
    SetItems(answer.items());
    AnnounceMaze(SharedEventMsg::GIVE_UP_MARZE_RETURN);
}

// Must run before the settlement is requested, while Groups still holds the teams that explored.
// Assigning a new settlement also drops the units of the last one. `marzeConf` is kept as a
// pointer, so it has to be a row that stays in place.
void MarzeManager::PrepareSettlement(const MarzeCSVDataInfo& marzeConf) {
    settlement_ = {.MarzeConf = &marzeConf};
    auto& units = settlement_.UnitIDs;
    for (const MarzeGroup& group : Groups) {
        std::ranges::copy(group.CardUids(), std::back_inserter(units));
        units.push_back(group.RoleId);
    }
    // Removes empty positions and missing leaders in one go. Cards 11, 0, 13, 0, 0, 0 with leader
    // 5 and an empty second team leave 11, 13, 5.
    std::erase(units, 0);
}

void MarzeManager::RecevBalanceExploreMarzeResult(const pb::ResBalanceExploreMarze& answer) {
    if (!settlement_.MarzeConf) return log::Error("A maze was settled that the player has not asked to settle");
    HasJustBeenCompleted = false; // the pages over the map close now, and it would ask
    // Goes out before the end page is opened, so the pages over the map can react to it first.
    AnnounceMaze(SharedEventMsg::MARZE_BALACE_REWARD, answer);
    settlement_.currentCompleteBoxCount = answer.current_complete_box_count();
    settlement_.oldMaxCompeteCount = answer.old_max_compete_count();
    settlement_.reward = Resource::Parse(answer.reward());
    screens::openMazeEnd(settlement_);
    if (!answer.liking_reward().empty()) screens::openCardsLikingUp(LikingGainsOf(answer));
}

// --- On the map ------------------------------------------------------------------------------------------------------

void MarzeManager::RecevMarzeMoveToBoxResult(const pb::ResMarzeMoveToBox& answer, std::vector<int> line) {
    if (answer.result() != pb::ResMarzeMoveToBox::SUCCESS) {
        // The walk was shown before it was sent.
        if (map_) AnnounceMaze(SharedEventMsg::TRANSFER_TO_BOX, map_->CurBoxId);
        return;
    }
    if (!NamedBox(answer.box_id())) return;
    map_->CurBoxId = answer.box_id();
    // The boxes passed on the way count as explored too, not just the last one. One that the map
    // lacks is skipped, and the rest are still handled.
    for (const int id : line) {
        MarzeBoxInfo* box = NamedBox(id);
        if (!box) continue;
        box->Explored = true;
        CheckCanPassBoxs(*box);
    }
    AnnounceMaze(SharedEventMsg::MARZE_MOVE_END);
}

// A jump changes just the current box. Unlike a walk it marks nothing as explored and opens no
// neighbours.
void MarzeManager::RecevMarzeTransferToResult(const pb::ResMarzeTransferTo& answer) {
    if (!NamedBox(answer.box_id())) return;
    map_->CurBoxId = answer.box_id();
    AnnounceMaze(SharedEventMsg::TRANSFER_TO_BOX, answer.box_id());
}

void MarzeManager::S2CNotifyMarzeRemoveBoxFunc_handler(const pb::S2CNotifyMarzeRemoveBoxFunc& push) {
    MarzeBoxInfo* box = NamedBox(push.box_id());
    if (!box) return;
    for (const int funcId : push.func_id()) {
        std::erase(box->FuncIds, funcId);
        DropOffersOf(funcId, *box);
    }
    // Has to follow the loop: the neighbours open only when no function that blocks the way is
    // left in FuncIds.
    CheckCanPassBoxs(*box);
    AnnounceMaze(SharedEventMsg::DEL_MARZE_BOX_FUNCIDS,
                 MarzeRemovedFuncs{push.box_id(), {push.func_id().begin(), push.func_id().end()}});
}

void MarzeManager::S2CNotifyMarzeMoraleChange_handler(const pb::S2CNotifyMarzeMoraleChange& push) {
    if (!map_) return;
    // Keeps the old value for the message: from 40 to 55 it names a gain of 15. A loss shows no
    // message, but the event is posted either way.
    const std::int64_t before = std::exchange(map_->Morale, push.morale());
    if (push.morale() > before) Toast("marze_morale_up", push.morale() - before);
    AnnounceMaze(SharedEventMsg::MARZE_MORALE_CHANGE);
}

void MarzeManager::S2CNotifyAddMarzeReward_handler(const pb::S2CNotifyAddMarzeReward& push) {
    if (map_) map_->Reward.Merge(push.reward());
}

void MarzeManager::S2CNotifyMarzeGroupAttrChange_handler(const pb::S2CNotifyMarzeGroupAttrChange& push) {
    if (!map_) return;
    map_->SetGroupAttribute(push.group());
    AnnounceMaze(SharedEventMsg::MARZE_GROUP_ATTRIBUTE_CHANGE);
}

void MarzeManager::RecevReviveMarzeGroupResult(const pb::ResReviveMarzeGroup& answer) {
    if (!map_) return;
    map_->ReviveCount = answer.use_count();
    AnnounceMaze(SharedEventMsg::MARZE_GROUP_REVIVE_RETURN);
}

void MarzeManager::S2CNotifyMarzeBuffAdd_handler(const pb::S2CNotifyMarzeBuffAdd& push) {
    if (!map_) return;
    map_->Buffs.push_back({push.buff().buff_id(), push.buff().turn()});
    AnnounceMaze(SharedEventMsg::MARZE_BUFF_CHANGE);
}

// Updates the turns of buffs that are already listed. A buff that isn't there is passed over, not
// added.
void MarzeManager::S2CNotifyMarzeBuffChange_handler(const pb::S2CNotifyMarzeBuffChange& push) {
    if (!map_) return;
    for (const auto& record : push.buff()) {
        const auto buff = std::ranges::find(map_->Buffs, record.buff_id(), &MarzeBuff::BuffId);
        if (buff != map_->Buffs.end()) buff->Turn = record.turn();
    }
    AnnounceMaze(SharedEventMsg::MARZE_BUFF_CHANGE);
}

void MarzeManager::S2CNotifyMarzeBuffRemove_handler(const pb::S2CNotifyMarzeBuffRemove& push) {
    if (!map_) return;
    for (const int id : push.buff_id())
        std::erase_if(map_->Buffs, [id](const MarzeBuff& buff) { return buff.BuffId == id; });
    AnnounceMaze(SharedEventMsg::MARZE_BUFF_CHANGE);
}

void MarzeManager::S2CNotifyMarzeBuffSelectBuff_handler(const pb::S2CNotifyMarzeBuffSelectBuff& push) {
    MarzeBoxInfo* box = NamedBox(push.box_id());
    if (!box) return;
    for (const int id : push.buff_id()) PutById(box->SelectBuffIds, id, std::identity());
    AnnounceMaze(SharedEventMsg::MARZE_SELECT_BUFF_GET);
}

void MarzeManager::RecevSelectBuffResult(const pb::ResMarzeSelectBuff& answer) {
    if (MarzeBoxInfo* box = NamedBox(answer.box_id())) box->SelectBuffIds.clear();
    // The page of the choice waits for this in order to close.
    AnnounceMaze(SharedEventMsg::SELECT_MARZE_BUFF_USE_RETURN);
}

void MarzeManager::S2CNotifyMarzeMyteryShop_handler(const pb::S2CNotifyMarzeMyteryShop& push) {
    MarzeBoxInfo* box = NamedBox(push.box_id());
    if (!box) return;
    // A negative count is stored as 0, so that SaleOut compares a real number of purchases.
    for (const auto& goods : push.goods())
        PutById(box->MysteryGoods, {goods.goods_id(), std::max(goods.buy_count(), 0)}, &MysteryGoods::GoodsId);
    AnnounceMaze(SharedEventMsg::MARZE_MYSTER_SHOP_GOODS_INIT);
}

void MarzeManager::RecevBuyMyteryGoodsResult(const pb::ResBuyMyteryGoods& answer) {
    // The answer names no box, so the shop is taken to be on the box where the teams stand. `map_`
    // is tested first because CurBoxId is read from it.
    MarzeBoxInfo* box = map_ ? NamedBox(map_->CurBoxId) : nullptr;
    if (!box) return;
    std::vector<int> bought;
    for (const auto& record : answer.goods()) {
        const auto goods = std::ranges::find(box->MysteryGoods, record.goods_id(), &MysteryGoods::GoodsId);
        // The server sends the new total, which replaces the old count and isn't added to it.
        if (goods != box->MysteryGoods.end()) goods->BuyCount = std::max(record.buy_count(), 0);
        bought.push_back(record.goods_id());
    }
    AnnounceMaze(SharedEventMsg::MYSTERY_GOODS_CHANGE, bought);
}

void MarzeManager::S2CNotifyMarzeCamp_handler(const pb::S2CNotifyMarzeCamp& push) {
    MarzeBoxInfo* box = NamedBox(push.box_id());
    if (!box) return;
    box->Camp = MarzeCamp::From(push.camp());
    AnnounceMaze(SharedEventMsg::MARZE_CAMP_GET, *box);
}

void MarzeManager::RecevCampDialogueFinishResult(const pb::ResMarzeCampDialogueFinish& answer) {
    // After the last dialogue the camp may be gone already. Its reward is shown all the same.
    if (MarzeBoxInfo* box = NamedBox(answer.box_id()); box && box->Camp) box->Camp->LeftCount = answer.count();
    AnnounceMaze(SharedEventMsg::MARZE_CAMP_DIALOGUE_FINISH_REWARD, answer);
}

void MarzeManager::S2CNotifyMarzeBoxUseMonsterReduce_handler(const pb::S2CNotifyMarzeBoxUseMonsterReduce& push) {
    if (MarzeBoxInfo* box = NamedBox(push.box_id())) box->MonsterReduce = true;
}

// Changes no record. The door's function leaves the box through
// S2CNotifyMarzeRemoveBoxFunc_handler.
void MarzeManager::RecevUnlockDoorFuncResult() const {
    if (map_) AnnounceMaze(SharedEventMsg::MARZE_DOOR_UNLOCK_RETURN);
}

// Adds a maze or overwrites it. The values are given by position, so they must keep the order of
// the fields in MarzeInfo.
void MarzeManager::AddMarzeInfo(const pb::MsgMarzeInfo& record) {
    marzes_[record.marze_id()] = {record.marze_id(), record.complete_max_box(), record.current_complete_box_count(),
                                  PlaceInMazeTable(record.marze_id())};
}

// Each record holds the new total of an item, not a difference. Items that aren't listed stay, so
// a caller with a full list clears `items_` first.
void MarzeManager::SetItems(const google::protobuf::RepeatedPtrField<pb::MsgMarzeItem>& records) {
    for (const auto& record : records) items_[record.item_id()] = {record.item_id(), record.num()};
}

// The list of cards counts from 0 and the positions from 1, so the third uid goes to position 3.
// Uids beyond the last position are logged and dropped. After a shorter list the remaining
// positions keep their cards: a position is emptied by sending 0 for it.
void MarzeManager::UpdateGroup(const pb::MsgMarzeGroupInfo& record) {
    if (!CheckMarzeTeamIndex(record.index())) return;
    if (record.card_uids_size() > IGroup::kPositions)
        log::Error("The maze team {} has {} cards", record.index(), record.card_uids_size());
    MarzeGroup& group = Groups[record.index()];
    group.RoleId = record.role_id();
    for (int i = 0; i < std::min(record.card_uids_size(), IGroup::kPositions); ++i)
        group.cardIds[i + 1] = record.card_uids(i);
}

// Without a map it returns null and logs nothing. A result other than null proves that `map_` is
// set, and the handlers rely on that when they use the map afterwards.
MarzeBoxInfo* MarzeManager::NamedBox(int boxId) {
    if (!map_) return nullptr;
    MarzeBoxInfo* box = map_->Boxs.Find(boxId);
    if (!box) log::Error("The map of the maze {} has no box {}", ExploreMarzeId, boxId);
    return box;
}

// Needs a map, which callers ensure by getting the box from NamedBox. A box is announced once,
// because OpenNeighbours remembers those that are already open.
void MarzeManager::CheckCanPassBoxs(const MarzeBoxInfo& box) {
    const std::vector<int> opened = map_->OpenNeighbours(box);
    if (!opened.empty()) AnnounceMaze(SharedEventMsg::MARZE_CHANGE_STATE_ITEM, opened);
}

} // namespace game
