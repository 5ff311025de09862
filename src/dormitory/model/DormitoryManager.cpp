/*
 * Keeps the client's picture of the dormitory: tasks, visitors, rooms, experiences and counters.
 * Server messages rewrite these records and mostly post an event afterwards, so that listeners
 * read the new state; requests go out through DormitoryRequstDispatcher. Queries join the records
 * with table rows by id, and the list queries return copies. SetAll starts the state afresh, and
 * later messages that change a task or station a unit are refused if the task or room is not held.
 */
#include "dormitory/model/DormitoryManager.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "cards/model/CardManager.h"
#include "common/model/Screens.h"
#include "dormitory/model/DormitoryRequstDispatcher.h"
#include "engine/base/Numbers.h"
#include "framework/audio/GameAudioMgr.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/Chance.h"
#include "framework/util/TimeTexts.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/HideMissionManager.h"
#include "roles/model/RoleManager.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardLiking.h"
#include "tables/dormitory/Dialogue.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/roles/Role.h"
#include "tables/roles/RoleLiking.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

// Lets other code ask for a liking level through unitLikingLevel without knowing this manager. A
// unit without liking gives no value, which is not the same as level 0.
const AtStart kAnswerUnitLiking([] {
    unitLikingLevel.Set([](pb::UnitType type, int unitId) {
        const auto liking = DormitoryManager::GetUnitLiking(type, unitId);
        return liking ? std::optional(liking->LikingLv) : std::nullopt;
    });
});

constexpr std::array kAllAreas{1, 2, 3, 4};

/// Areas come from table cells, and the courtyard uses them as indices.
bool CheckArea(int area) {
    // Areas 1 to 4 pass; a 0 or a 5 is logged and refused.
    const bool known = std::ranges::find(kAllAreas, area) != kAllAreas.end();
    if (!known) log::Error("The dormitory has no area {}", area);
    return known;
}

void PostDormitoryEvent(std::string_view event) { EventManager::Instance().PostNotification(event); }

/// The records of a map that fit, in its order.
template <class Record>
std::vector<Record> RecordsThat(const OrderedMap<int, Record>& records, auto fits) {
    // The records are copied, so callers may sort or keep them while the map changes.
    std::vector<Record> found;
    for (const auto& [id, record] : records)
        if (fits(record)) found.push_back(record);
    return found;
}

/// Adds up the rewards of the rows whose `Level` lies above `oldLv` up to `nowLv`, the lowest level first. It walks the
/// rows, since the range comes from the server and may be of any size.
template <class Row>
Resource RewardsOfLevels(std::vector<const Row*> rows, int oldLv, int nowLv, auto rewardOf) {
    // The stable sort keeps rows of one level in table order, which decides the row that counts
    // when a level occurs twice.
    std::ranges::stable_sort(rows, {}, &Row::Level);
    Resource sum;
    // With oldLv 2, nowLv 4 and rows of levels 2, 3, 3 and 4, the 2 is skipped, the first 3 is
    // added and raises oldLv to 3, the second 3 is skipped and the 4 is added. If nowLv is not
    // above oldLv, the sum stays empty.
    for (const Row* row : rows) {
        if (row->Level <= oldLv || row->Level > nowLv) continue;
        sum.Merge(std::invoke(rewardOf, row));
        oldLv = row->Level; // only the first row of a level counts
    }
    return sum;
}

// Takes the last row for the highest level, so the table has to be in ascending order. An empty
// table gives 0, since back() needs a row.
int LevelOfLastRow(const auto& table) { return table.RowCount() ? table.mDataInfoList().back().Level : 0; }

} // namespace

// --- Counters --------------------------------------------------------------------------------------------------------

Resource DormitoryManager::GetProsperityLevelUpReward(int oldLv, int nowLv) {
    return RewardsOfLevels(DormitoryLevelExpCSVData::Instance().mDataInfoHash(), oldLv, nowLv,
                           &DormitoryLevelExpCSVDataInfo::Reward);
}

// --- Rooms -----------------------------------------------------------------------------------------------------------

const DormitoryRoom* DormitoryManager::GetDormitoryRoomByUnitId(int unitId) const {
    // stationOfUnit_ is an index from unit to room that AddDormitoryRoom keeps in step with
    // rooms_, so no search through the rooms is needed.
    const auto station = stationOfUnit_.find(unitId);
    return station == stationOfUnit_.end() ? nullptr : GetDormitoryRoom(station->second);
}

// Walks the table's rows of the area, so the result has the table's order and leaves out rooms
// that are not held yet.
std::vector<DormitoryRoom> DormitoryManager::FindAreaRoom(int areaId) const {
    std::vector<DormitoryRoom> open;
    for (const auto* row : DormitoryRoomCSVData::Instance().GetDormitoryRoom(areaId))
        if (const auto* room = GetDormitoryRoom(row->ID)) open.push_back(*room);
    return open;
}

std::vector<DormitoryRoom> DormitoryManager::FindAreaRole(int areaId) const {
    auto rooms = FindAreaRoom(areaId);
    // A UnitId of 0 marks a room where nobody is stationed.
    std::erase_if(rooms, [](const auto& room) { return !room.UnitId; });
    return rooms;
}

bool DormitoryManager::CheckCanPick() const {
    // The time is read once, so all rooms are judged at the same moment.
    const auto now = MiscUtil::CurrentTimestap();
    return std::any_of(rooms_.begin(), rooms_.end(), [&](const auto& room) { return room.second.CanPick(now); });
}

std::optional<int> DormitoryManager::TakeHintedArea() {
    // AreaOfHint clears a hint as it reads it, so a hint counts once, even if its area turns out
    // to be unknown.
    const auto hinted = AreaOfHint();
    return hinted && CheckArea(*hinted) ? hinted : std::nullopt;
}

int DormitoryManager::FindBestArea() {
    // A hint beats missions, and missions beat the general choice among all areas.
    if (const auto hinted = TakeHintedArea()) return *hinted;

    std::vector<int> areas;
    const auto collect = [&](const auto& manager) {
        for (const auto& mission : manager.GetTypeMissions(EventMissionType::DORMITORY)) {
            const int area = mission.Place()->Index();
            // An area with several missions is listed once, and those of event missions come
            // before those of hide missions.
            if (CheckArea(area) && std::ranges::find(areas, area) == areas.end()) areas.push_back(area);
        }
    };
    collect(EventMissionManager::Instance());
    collect(HideMissionManager::Instance());
    if (areas.empty()) return BestAreaAmong(kAllAreas);
    // A single area is taken as it is, even without an open room. Only several areas have to
    // compete.
    return areas.size() == 1 ? areas.front() : BestAreaAmong(areas);
}

// --- Tasks and visitors ----------------------------------------------------------------------------------------------

std::vector<DormitoryTask> DormitoryManager::TaskList(bool sort) const {
    auto tasks = RecordsThat(tasks_, [](const auto&) { return true; });
    if (sort)
        std::ranges::stable_sort(tasks, std::greater(),
                                 [](const auto& task) { return std::pair(task.Status, task.Quality); });
    return tasks;
}

// Accepted and finished tasks both count as received. Filtering keeps the order that TaskList
// gave.
std::vector<DormitoryTask> DormitoryManager::GetReceivedTasks(bool sort) const {
    auto tasks = TaskList(sort);
    std::erase_if(tasks,
                  [](const auto& task) { return task.Status != pb::TASK_ACCEPTED && task.Status != pb::TASK_FINISH; });
    return tasks;
}

std::vector<DormitoryTask> DormitoryManager::FindAreaTypeTask(int areaId, pb::DormitoryTaskStatus status) const {
    return RecordsThat(tasks_, [&](const auto& task) {
        const auto* room = DormitoryRoomCSVData::Instance().Lookup(task.RoomId);
        // A task whose room has no table row belongs to no area and is left out.
        return task.Status == status && room && room->AreaID == areaId;
    });
}

const DailyQuestScenarioCSVDataInfo* DormitoryManager::RandScenario(pb::UnitType unitType, int type, int subType,
                                                                    int unitId) {
    // Every type but a card is looked up as a role. A unit without liking counts as level 0.
    const auto liking = GetUnitLiking(unitType == pb::UNIT_TYPE_CARD ? unitType : pb::UNIT_TYPE_ROLE, unitId);
    const int level = liking ? liking->LikingLv : 0;
    const auto fitting = DailyQuestScenarioCSVData::Instance().FindAll([&](const auto& row) {
        return row.QuestType == type && row.QuestSubType == subType && row.NPCID == unitId &&
               row.UnlockLikingLevel <= level && level <= row.lockLikingLevel;
    });
    if (fitting.empty())
        log::Error("The unit {} has no scenario for the task {};{} at liking level {}", unitId, type, subType, level);
    return MiscUtil::RandomOf(fitting);
}

std::vector<Npc> DormitoryManager::GetNpcs(int roomId) const {
    return RecordsThat(npcs_, [&](const Npc& npc) { return npc.RoomId == roomId; });
}

void DormitoryManager::RemoveNpc(const Npc& npc) {
    // Visitors are keyed by the task that brought them, as AddVisitorOf stores them, not by unit.
    npcs_.Remove(npc.TaskId);
    PostDormitoryEvent(SharedEventMsg::DormitoryNpcChangeUI);
}

// --- Experiences -----------------------------------------------------------------------------------------------------

std::vector<Experience> DormitoryManager::GetExps() const {
    return RecordsThat(experiences_, [](const auto&) { return true; });
}

std::vector<Experience> DormitoryManager::GetExperienceList() const {
    // Completed experiences stay in the map and are filtered out here, while GetExps returns them
    // too.
    return RecordsThat(experiences_, [](const auto& experience) { return !experience.Complete; });
}

std::vector<Experience> DormitoryManager::GetExperienceList(int unitId) const {
    return RecordsThat(experiences_, [&](const auto& experience) {
        const auto* row = ExperienceCSVData::Instance().Lookup(experience.ExpId);
        return !experience.Complete && row && row->NPCID == unitId;
    });
}

void DormitoryManager::MarkExperienceSeen(int expId) {
    // Clears the mark that AddExperiences sets. The event goes out even if the id is not held.
    if (auto* experience = experiences_.Find(expId)) experience->New = false;
    PostDormitoryEvent(SharedEventMsg::DormitoryExperienceChangeUI);
}

// --- Units -----------------------------------------------------------------------------------------------------------

std::vector<ILiking> DormitoryManager::GetAllUnit() {
    std::vector<ILiking> cards;
    for (const auto& [cardId, liking] : CardManager::Instance().CardLikings()) {
        const auto* row = CardCSVData::Instance().Lookup(cardId);
        // Cards of other types, and cards without a table row, are not units of the dormitory.
        if (row && row->CardType == pb::CARD_TYPE_NOMARL) cards.push_back(liking);
    }
    // Best quality first, and the higher id first within a quality.
    std::ranges::stable_sort(cards, std::greater(),
                             [](const auto& card) { return std::pair(card.Quality, card.UnitId); });

    std::vector<ILiking> units;
    for (const auto& role : RoleManager::Instance().AllRoles()) units.push_back(*role);
    // Roles come before cards and keep the order that RoleManager gives them.
    units.insert(units.end(), cards.begin(), cards.end());
    return units;
}

std::optional<ILiking> DormitoryManager::GetUnitLiking(pb::UnitType type, int unitId) {
    if (type == pb::UNIT_TYPE_CARD) return CardManager::Instance().GetCardLiking(unitId);
    // Only cards and roles have a liking.
    if (type != pb::UNIT_TYPE_ROLE) return {};
    return As<ILiking>(RoleManager::Instance().GetRoleByDefId(unitId).get());
}

LikingProgress DormitoryManager::GetUnitLiking(int unitId) {
    const auto unit = GetAsset(unitId);
    // An unknown unit gets the default type and so level 0, with the highest level taken from the
    // role table.
    const auto type = unit ? unit->UnitType : pb::UNIT_TYPE_DEFAULT;
    const auto liking = GetUnitLiking(type, unitId);
    return {.level = liking ? liking->LikingLv : 0,
            .maxLevel = type == pb::UNIT_TYPE_CARD ? LevelOfLastRow(CardLikingLevelExpCSVData::Instance())
                                                   : LevelOfLastRow(RoleLikingUpgradeCSVData::Instance())};
}

std::optional<ILikingConf> DormitoryManager::GetUnitLikingConf(int unitId, int likingLv) {
    // A unit with a row in the role table is a role, anything else is taken for a card. Card rows
    // are found by a key of unit and level, role rows by a search.
    if (!RoleCSVData::Instance().Lookup(unitId))
        return As<ILikingConf>(CardLikingLevelExpAttributeCSVData::Instance().Lookup(CompositeKey(unitId, likingLv)));
    return As<ILikingConf>(RoleLikingLevelRewardCSVData::Instance().Find(
        [&](const auto& row) { return row.RoleId == unitId && row.Level == likingLv; }));
}

Resource DormitoryManager::GetUnitLikingUpReward(int unitId, int oldLv, int nowLv) {
    const auto award = [](const auto* row) { return row->Award(); };
    // Makes the same split between role and card as GetUnitLikingConf, so both read the same
    // tables.
    if (RoleCSVData::Instance().Lookup(unitId)) {
        const auto ofRole = [&](const auto& row) { return row.RoleId == unitId; };
        return RewardsOfLevels(RoleLikingLevelRewardCSVData::Instance().FindAll(ofRole), oldLv, nowLv, award);
    }
    const auto ofCard = [&](const auto& row) { return row.ID == unitId; };
    return RewardsOfLevels(CardLikingLevelExpAttributeCSVData::Instance().FindAll(ofCard), oldLv, nowLv, award);
}

UnitWhereabouts DormitoryManager::GetCurItemState(int unitId) {
    const auto [roomId, stay] = PlaceOf(unitId);
    const auto* room = roomId ? DormitoryRoomCSVData::Instance().getInfoByID(roomId) : nullptr;
    // Without a known room, or for a role whose own room is still locked, the text stays empty,
    // but the room id is handed on.
    if (!room || (stay == Stay::OwnRoom && !GetDormitoryRoom(roomId))) return {roomId, {}};
    // A unit in its own room and a strolling one share the last text.
    const std::string_view key = stay == Stay::Stationed ? "UI_Date_Communicator_Unit_State3"
                                 : stay == Stay::Task    ? "UI_Date_Communicator_Unit_State2"
                                                         : "UI_Date_Communicator_Unit_State1";
    return {roomId, LocalizationManager::GetFormatLocalString(key, room->Name.Text())};
}

std::vector<unitState> DormitoryManager::GetRoomUnits(int roomId) {
    std::vector<unitState> present;
    for (const ILiking& unit : GetAllUnit()) {
        const Place place = PlaceOf(unit.UnitId);
        // Room id 0 means nowhere. Without the first test, a call with room 0 would list all units
        // that have no place.
        if (!place.roomId || place.roomId != roomId) continue;
        const bool stationed = place.stay == Stay::Stationed;
        present.push_back({unit.UnitId, stationed, stationed ? "DORMITORY_DEFEND" : ActivityOf(unit.UnitId, roomId)});
    }
    return present;
}

// --- Requests --------------------------------------------------------------------------------------------------------

void DormitoryManager::SendDormitoryDate(int unitId) {
    // An old answer has to go before the request is sent, because SetAll takes an empty
    // mDateReward as a sign that the date is still unanswered.
    mDateReward.reset();
    LinkingObj.reset();
    IsEnterDate = true;
    DormitoryRequstDispatcher::Instance().ReqDormitoryDate(unitId);
}

void DormitoryManager::AbortDate() {
    // The flag is cleared before the event, so listeners already see it as false, and a second
    // call posts nothing.
    if (std::exchange(IsEnterDate, false)) PostDormitoryEvent(kDateAborted);
}

void DormitoryManager::SendExperienceComplete(int expId) {
    DormitoryRequstDispatcher::Instance().ReqExperienceComplete(expId);
}

void DormitoryManager::SendReceiveDormitoryTaskReward(int taskId) {
    DormitoryRequstDispatcher::Instance().ReqReceiveDormitoryTaskReward(taskId);
}

void DormitoryManager::sendDefend(int roomId, int unitId) {
    DormitoryRequstDispatcher::Instance().ReqDormitoryDefend(roomId, unitId);
}

void DormitoryManager::sendDefendReward(int roomId) {
    DormitoryRequstDispatcher::Instance().ReqReciveDefendReward(roomId);
}

void DormitoryManager::SendFlushTime() {
    DormitoryRequstDispatcher::Instance().ReqTaskNextFlushTime([](const pb::ResTaskNextFlushTime& answer) {
        // An answer without a time keeps the one known before.
        if (answer.has_time()) Instance().taskFlushTime_ = answer.time();
    });
}

// --- Server messages -------------------------------------------------------------------------------------------------

void DormitoryManager::SetAll(const pb::S2CNotifyDormitoryTaskInit& push) {
    // stationOfUnit_ is derived from rooms_, so the two are cleared together. The drawn rooms and
    // activities of units are kept, so strolling units do not jump when the state is sent again.
    tasks_.Clear();
    npcs_.Clear();
    rooms_.Clear();
    stationOfUnit_.clear();
    experiences_.Clear();
    for (const auto& info : push.tasks())
        if (const auto* task = AddTask(info)) AddVisitorOf(*task);
    for (const auto& room : push.rooms()) AddDormitoryRoom(room);
    for (const auto& info : push.exps())
        if (ExperienceCSVData::Instance().getInfoByID(info.exp_id()))
            experiences_[info.exp_id()] = {info.exp_id(), info.complete()};
    prosperityLevel_ = Bounded(push.level());
    taskFlushTime_ = push.task_flush_time();
    actionFlushTime_ = push.action_flush_time();
    asksLeft_ = push.ask_num();
    actionsUsed_ = push.use_execution_count();
    // After a reconnect, a request for a date that had no answer will never get one.
    if (!mDateReward) AbortDate();
}

void DormitoryManager::AddTasks(const pb::S2CNotifyAddDormitoryTask& push) {
    // No visitors are added here; that happens in SetAll and ChangeTask.
    for (const auto& info : push.task()) AddTask(info);
    PostDormitoryEvent(SharedEventMsg::DormitoryTaskDramaChangeUI);
}

void DormitoryManager::RemoveTask(const pb::S2CNotifyRemoveDormitoryTask& push) {
    tasks_.Remove(push.task_id());
    PostDormitoryEvent(SharedEventMsg::DormitoryTaskDramaChangeUI);
}

void DormitoryManager::ChangeTask(const pb::S2CNotifyDormitoryTaskChange& push) {
    const auto* held = GetTask(push.task().task_id());
    if (!held) return log::Error("The server changes the dormitory task {}, which is not held", push.task().task_id());
    // Read before AddTask, which overwrites the very record that held points to.
    const bool wasAccepted = held->Status == pb::TASK_ACCEPTED;
    const auto* task = AddTask(push.task());
    if (!task) return;
    AddVisitorOf(*task);
    // Collects a copy of each change to a task that was accepted before, whatever its new status
    // is.
    if (wasAccepted) ChangeTasks.push_back(*task);
    PostDormitoryEvent(SharedEventMsg::DormitoryTaskDramaChangeUI);
}

void DormitoryManager::Station(const pb::S2CNotifyDefend& push) {
    // Checked first because AddDormitoryRoom would create the record and thereby open the room.
    if (!GetDormitoryRoom(push.room().id()))
        return log::Error("The server stations a unit in the room {}, which is locked", push.room().id());
    AddDormitoryRoom(push.room());
    PostDormitoryEvent(SharedEventMsg::DormitoryTaskDramaChangeUI);
}

void DormitoryManager::OpenRooms(const pb::S2CNotifyRoomOpen& push) {
    // Adding the record is what opens a room. The event and the sound follow once for the whole
    // batch.
    for (const auto& room : push.rooms()) AddDormitoryRoom(room);
    PostDormitoryEvent(SharedEventMsg::DormitoryTaskDramaChangeUI);
    GameAudioMgr::Instance().Play("ui_sound_effect_unlock", 1, false, soundType::Cv);
}

void DormitoryManager::FreshNextReceivedTime(const pb::MsgDormitoryRoom& room) {
    // Only the time is replaced, so the stationed unit and its index entry stay untouched.
    auto* held = rooms_.Find(room.id());
    if (!held) return log::Error("The server gives the reward of the room {}, which is locked", room.id());
    held->NextReceivedTime = room.next_received_time();
}

void DormitoryManager::AddExperiences(const pb::S2CNotifyAddExperience& push) {
    for (const auto& info : push.exp()) {
        if (!ExperienceCSVData::Instance().getInfoByID(info.exp_id())) continue;
        // Has to be read before the next line, where operator[] creates the entry.
        const bool known = experiences_.Contains(info.exp_id());
        // An experience that was already held is marked as new again, but is not queued below.
        const Experience added = experiences_[info.exp_id()] = {info.exp_id(), info.complete(), true};
        PostDormitoryEvent(SharedEventMsg::DormitoryExperienceChangeUI);
        if (known) continue;
        notPopExperiences.push_back(added);
        // Outside the main scene the experience just waits in notPopExperiences.
        if (GameSceneManager::Instance().CurrentScene == SceneType::MAIN) screens::showNewExperiences();
    }
}

void DormitoryManager::CompleteExperience(const pb::ResExperienceComplete& answer) {
    auto* experience = experiences_.Find(answer.exp_id());
    if (!experience) return log::Error("The server completes the experience {}, which is not held", answer.exp_id());
    experience->Complete = true;
    PostDormitoryEvent(SharedEventMsg::DormitoryExperienceChangeUI);
}

void DormitoryManager::AnswerDate(const pb::ResDormitoryDate& answer) {
    if (answer.result() != pb::ResDormitoryDate::SUCCESS) return AbortDate();
    // Stored before the event, so that listeners can read the reward.
    mDateReward = answer;
    PostDormitoryEvent(SharedEventMsg::MgrReceiveDormitoryDateSuccess);
}

void DormitoryManager::SetActionFlushTime(const pb::S2CNotifyExecutionFlushTime& push) {
    actionFlushTime_ = push.time();
    PostDormitoryEvent(SharedEventMsg::ActionFlushTime);
}

void DormitoryManager::SetAsksLeft(const pb::S2CNotifyAskNumberChange& push) {
    asksLeft_ = push.ask_num();
    PostDormitoryEvent(SharedEventMsg::DormitoryAskChangeUI);
}

// --- Private ---------------------------------------------------------------------------------------------------------

DormitoryManager::Place DormitoryManager::PlaceOf(int unitId) {
    // The first match wins: a station, then a task, then a role's own room, then a stroll. A
    // stationed unit that also has a task is therefore found at its station.
    if (const auto* station = GetDormitoryRoomByUnitId(unitId)) return {station->RoomId, Stay::Stationed};
    for (const auto& [id, task] : tasks_)
        if (task.UnitId == unitId) return {task.RoomId, Stay::Task};
    if (const auto* role = RoleCSVData::Instance().Lookup(unitId)) return {role->RoomID, Stay::OwnRoom};

    // The reference points into the map, so assigning to it below remembers the draw. A new entry
    // starts as 0, which is no open room and so causes the first draw; later calls keep the room
    // as long as it is open.
    int& drawn = drawnRoomOfUnit_[unitId];
    if (!GetDormitoryRoom(drawn)) {
        Ints open;
        for (const auto& [id, room] : rooms_) open.push_back(id);
        drawn = CardCSVData::Instance().GetRandomRoomId(unitId, open);
    }
    return {drawn, Stay::Strolling};
}

std::string DormitoryManager::ActivityOf(int unitId, int roomId) {
    // try_emplace reports a new entry only on the first call for a unit. Its activity is drawn
    // then and kept, even if it is later asked for with another room.
    const auto [activity, isNew] = activityOfUnit_.try_emplace(unitId);
    if (const auto* room = isNew ? DormitoryRoomCSVData::Instance().getInfoByID(roomId) : nullptr)
        activity->second = room->RandStatus();
    return activity->second;
}

std::optional<int> DormitoryManager::AreaOfHint() {
    // Reading a hint also clears it. If this one names a place, the hints below are not touched
    // and remain for a later call.
    if (const auto fought = std::exchange(LastEventMission, {}); fought && fought->Place())
        return fought->Place()->Index();
    if (const auto fought = std::exchange(LastHideMission, {}); fought && fought->Place())
        return fought->Place()->Index();

    const auto taskId = std::exchange(selectTask, {});
    const auto* task = taskId ? GetTask(*taskId) : nullptr;
    if (!task) return {};
    // A finished task leads to the area of its room. Otherwise the area number is read from the
    // Params cell of its row.
    if (task->Status == pb::TASK_FINISH) {
        const auto* room = DormitoryRoomCSVData::Instance().getInfoByID(task->RoomId);
        return room ? std::optional(room->AreaID) : std::nullopt;
    }
    // The lookup needs no null check, because AddTask lets in only tasks that have a row.
    const auto area = ParseNumber<int>(DailyQuestCSVData::Instance().Lookup(task->TaskId)->Params);
    if (!area) log::Error("DailyQuest Jump Error : {}", task->TaskId);
    return area;
}

// Two passes make a finished task anywhere beat an open room. Of areas 2 and 4, where 2 has only
// an open room and 4 a finished task, 4 wins. If neither pass finds one, the result is area 1,
// even when that is not among the given areas.
int DormitoryManager::BestAreaAmong(std::span<const int> areas) const {
    for (const int area : areas)
        if (!FindAreaTypeTask(area, pb::TASK_FINISH).empty()) return area;
    for (const int area : areas)
        if (!FindAreaRoom(area).empty()) return area;
    return kAllAreas.front();
}

const DormitoryTask* DormitoryManager::AddTask(const pb::MsgDormitoryTaskInfo& info) {
    const auto* row = DailyQuestCSVData::Instance().getInfoByID(info.task_id());
    // Keeps the rule that each task in tasks_ has a table row, on which AreaOfHint and
    // AddVisitorOf rely when they dereference it.
    if (!row) return nullptr;
    // Replaces the whole record and returns a pointer to the one in the map, not to a copy.
    return &(tasks_[row->ID] = {row->ID, info.status(), info.progress(), info.unit_id(), info.room_id(), row->Rank});
}

void DormitoryManager::AddVisitorOf(const DormitoryTask& task) {
    const auto& row = *DailyQuestCSVData::Instance().Lookup(task.TaskId);
    // Only an accepted task that is completed by a drama brings a visitor.
    if (task.Status != pb::TASK_ACCEPTED || *row.CompleteConditionType != pb::COMPLETE_DRAMA) return;
    const Strings params = row.GetCondition();
    // A missing part and one that is not a number both give no value. A condition of three parts
    // leaves the story empty, so the error below is logged and no visitor is added.
    const auto number = [&](size_t i) { return i < params.size() ? ParseNumber<int>(params[i]) : std::nullopt; };
    const auto type = number(0), unit = number(1), room = number(2), story = number(3);
    if (!type || !pb::UnitType_IsValid(*type) || !unit || !room || !story)
        return log::Error("The dormitory task {} does not name the type, id, room and story of its visitor", row.ID);
    // Keyed by the task, so a repeated message replaces the visitor instead of adding a second
    // one.
    npcs_[row.ID] = {row.ID, static_cast<pb::UnitType>(*type), *unit, *room, *story};
}

void DormitoryManager::AddDormitoryRoom(const pb::MsgDormitoryRoom& info) {
    if (!DormitoryRoomCSVData::Instance().getInfoByID(info.id())) return;
    // A unit that moves may be in its new room before the old one is emptied, so only entries for this room go.
    std::erase_if(stationOfUnit_, [&](const auto& station) { return station.second == info.id(); });
    // Say unit 7 moves from room 1 to room 2 and room 2 is sent first: the entry becomes 2, and
    // the later message for the empty room 1 finds no entry to erase. A unit id of 0 means an
    // empty room and gets no entry.
    if (info.unit_id()) stationOfUnit_[info.unit_id()] = info.id();
    rooms_[info.id()] = {info.id(), info.unit_id(), info.next_received_time()};
}

} // namespace game
