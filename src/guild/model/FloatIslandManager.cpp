/*
 * Holds the client's copy of the float island and changes it as messages arrive. A handler updates
 * the state before it posts the event about it, so listeners can read the new values through the
 * queries. Map, own position and rankings sit together in map_, which ResetRunning throws away as
 * a whole, while the tasks and the opening times outlive that. Task messages count only after
 * S2CNotifyFIInit has delivered the first list.
 */
#include "guild/model/FloatIslandManager.h"

#include "common/model/CommonRewardManager.h"
#include "common/model/Guards.h"
#include "common/model/Screens.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/TimeTexts.h"
#include "guild/model/UnnamedValue.h"
#include "player/model/PlayerDataManager.h"
#include "tables/contests/FloatIsland.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

// These accessors name the key field of each list once, so that finding, putting and taking an
// entry agree on the same id.
constexpr auto kIslandId = &pb::MsgFIInfo::fi_id;
constexpr auto kStationPlayer = &pb::MsgFIStation::player_id;
constexpr auto kIslandTaskId = &pb::MsgFITask::task_id;

} // namespace

const pb::MsgFIInfo* FloatIslandManager::GetFloatIsland(int fiId) const {
    return FindById(map_.islands, fiId, kIslandId);
}

// Returns a copy, so the list may be kept over later messages, unlike the pointer from
// GetFloatIslandStation.
std::vector<pb::MsgFIStation> FloatIslandManager::GetFloatIslandStations(int fiId) const {
    const auto* island = GetFloatIsland(fiId);
    return island ? MiscUtil::AsList(island->stations()) : std::vector<pb::MsgFIStation>();
}

const pb::MsgFIStation* FloatIslandManager::GetFloatIslandStation(int fiId, std::int64_t playerId) const {
    const auto* island = GetFloatIsland(fiId);
    return island ? FindById(island->stations(), playerId, kStationPlayer) : nullptr;
}

void FloatIslandManager::SetReborning(bool reborning) {
    map_.reborning = reborning;
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_REBORN);
}

// Every type but FI_RANK_PLAYER_ALL reads the local ranking. ResFIRanks splits the types in the
// same way when it stores, and the two must stay alike.
const FloatIslandManager::Ranking& FloatIslandManager::GetRanking(pb::FIRankType type) const {
    return type == pb::FI_RANK_PLAYER_ALL ? map_.allRanking : map_.localRanking;
}

bool FloatIslandManager::HasTaskComplete(FloatIslandTaskType type) const {
    return std::ranges::any_of(tasks_, [type](const pb::MsgFITask& task) {
        const auto* row = FloatIslandTaskCSVData::Instance().Lookup(task.task_id());
        // A complete task without a table row does not count, since its type is unknown.
        return task.status() == pb::FITASK_STATUS_COMPLETE && row && row->Type == static_cast<int>(type);
    });
}

bool FloatIslandManager::HasTaskComplete() const {
    return HasTaskComplete(FloatIslandTaskType::DAILY) || HasTaskComplete(FloatIslandTaskType::ACHIEVEMENT);
}

int FloatIslandManager::GetFloatIslandLevelByFiId(int fiId) {
    const auto* row = FloatIslandCSVData::Instance().getInfoByID(fiId);
    return row ? row->Level : -1;
}

std::string FloatIslandManager::CheckShowGuildName(const std::string& guildName) {
    return guildName.empty() ? LocalizationManager::GetLocalString("FLOATISLAND_L_27") : guildName;
}

// Computes the value from the entry time at each call and stores nothing. Say the loss is 10 a
// second and the floor 2000: an entry with 10000 gives 9700 after 30 seconds, and after 1000
// seconds the computed 0 is raised to 2000.
int FloatIslandManager::CalcHpWPercent(int hpAtEntry, std::int64_t enterTime) {
    const auto& constants = DiscreteCSVData::Instance();
    const int floor = *constants.FLOAT_ISLAND_LOWEST_HP;
    const auto now = MiscUtil::CurrentTimestap();
    // Health already at or below the floor is returned as it is, not raised to it. This also
    // guarantees floor < hpAtEntry, which std::clamp below needs for its bounds.
    if (enterTime <= 0 || enterTime >= now || hpAtEntry <= floor) return hpAtEntry;
    // Times are in milliseconds and only full seconds count, so 1999 ms make 1. The cap keeps a
    // very old entry time from making the product below too large.
    const auto seconds =
        std::min<std::int64_t>((now - enterTime) / MiscUtil::MILLIS_PER_SECOND, std::numeric_limits<int>::max());
    const auto hp = hpAtEntry - seconds * *constants.FLOAT_ISLAND_SUB_HP_PERCENT;
    return static_cast<int>(std::clamp<std::int64_t>(hp, floor, hpAtEntry));
}

// Note the direction: true means failure. A name that is in none of the lists is still a failure,
// but nothing is shown for it.
bool FloatIslandManager::HandleResult(std::string_view result) {
    if (result == "SUCCESS") return false;
    if (result == "FLOAT_ISLAND_FULL" || result == "BACKPACK_NOT_ENOUGH" || result == "PLEASE_SET_GROUP") Toast(result);
    // These names get a prefix to form the text key, so PLAYER_IS_PROTECT becomes
    // FLOATISLAND_PLAYER_IS_PROTECT. The group above uses the name itself as the key.
    if (result == "PLAYER_NOT_IN_FI" || result == "PLAYER_IS_FIGHTING" || result == "PLAYER_IS_PROTECT")
        Toast("FLOATISLAND_" + std::string(result));

    if (result == "PLEASE_SET_GROUP") screens::openArenaTeam();
    // A separate test and not an else, because both names have already shown a toast above and
    // need the refresh as well.
    if (result == "FLOAT_ISLAND_FULL" || result == "PLAYER_NOT_IN_FI")
        EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_REFRESHUI_INFO);
    return true;
}

void FloatIslandManager::ResetRunning() {
    // Assigning an empty Map brings back the defaults of its members, such as full health and
    // rankings that count as not yet sent. No event is posted here; callers that need one post it
    // afterwards.
    map_ = {};
    // The two targets are public members outside map_, so they must be cleared by hand or they
    // would point to islands that are gone.
    CurTargetFiId = CurOpenFiId = 0;
}

void FloatIslandManager::S2CNotifyFIInit(const pb::S2CNotifyFIInit& init) {
    ResetRunning();
    initialised_ = true;
    open_ = init.open();
    switchTime_ = init.time();
    // PutTasks only adds or replaces, so without this a task missing from the new list would stay.
    tasks_.clear();
    PutTasks(init.tasks());
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_INIT);
}

void FloatIslandManager::S2CNotifyFISystemChange(const pb::S2CNotifyFISystemChange& change) {
    // The map is dropped on opening as well as on closing. The tasks are kept.
    ResetRunning();
    open_ = change.open();
    switchTime_ = change.time();
    EventManager::Instance().PostNotification(open_ ? SharedEventMsg::FLOATISLAND_FIGHT_OPEN
                                                    : SharedEventMsg::FLOATISLAND_FIGHT_CLOSE);
}

void FloatIslandManager::S2CNotifyFIStations(const pb::S2CNotifyFIStations& map) {
    // Islands are merged by id, and one that the message leaves out stays. A clean start comes
    // from ResetRunning, not from here.
    for (const auto& island : map.fis()) PutById(map_.islands, island, kIslandId);
    map_.myHp = map.hp_percent();
    map_.myFiId = map.fi_id();
    map_.nextFlushTime = map.next_flush_time();
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_INITMAP);
}

void FloatIslandManager::S2CNotifFIStatus(const pb::S2CNotifFIStatus& change) {
    auto& bus = EventManager::Instance();
    for (const auto& entry : change.status()) {
        auto* island = FindIsland(entry.fi_id());
        // An island not yet known is created with its id and status alone and has no stations
        // until a later message. Adding it can move the vector's elements, so the pointer is
        // looked up anew for each entry.
        if (!island) island = &map_.islands.emplace_back();
        island->set_fi_id(entry.fi_id());
        island->set_status(entry.status());
        bus.PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_FLOATISLAND_STATUS, entry.fi_id());
    }
    // The flush time is written after the loop and has its own event, so a listener to the status
    // event should not count on the new time yet.
    map_.nextFlushTime = change.next_flush_time();
    bus.PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_NEXTFLUSHTIME);
}

void FloatIslandManager::ResEnterFI(const pb::ResEnterFI& answer) { MoveSelf(answer.fi_id(), answer.hp_percent()); }

void FloatIslandManager::S2CNotifyEnterFI(const pb::S2CNotifyEnterFI& fought) {
    // Only marks the rankings as old; the lists stay readable until a new answer replaces them. It
    // comes before the events, so a page that reacts to them already sees that it has to ask
    // again.
    map_.ranksFresh.Expire();
    MoveSelf(fought.fi_id(), fought.hp_percent());
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_OVER, !fought.fail());
}

void FloatIslandManager::S2CNotifyPlayerEnterFI(const pb::S2CNotifyPlayerEnterFI& entered) {
    auto* island = FindIsland(entered.fi_id());
    // Without the island or the station there is nothing to store, so no event is posted either.
    if (!island || !entered.has_station()) return;
    const PlayerOnIsland who{entered.fi_id(), entered.station().player_id()};
    // An entry of the same player is overwritten, which keeps one station per player on an island.
    // His station on another island is not touched; S2CNotifyFIRemovePlayer has to take it away.
    auto* held = FindById(*island->mutable_stations(), who.playerId, kStationPlayer);
    *(held ? held : island->add_stations()) = entered.station();

    auto& bus = EventManager::Instance();
    // The own player causes two events, this one first and then the general one, so a listener to
    // both handles the same arrival twice.
    if (who.playerId == PlayerDataManager::Instance().PlayerId)
        bus.PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND_WITH_STATION, who.fiId);
    bus.PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_FLOATISLAND_PLAYERENTER, who);
}

void FloatIslandManager::S2CNotifyFIRemovePlayer(const pb::S2CNotifyFIRemovePlayer& removed) {
    auto* island = FindIsland(removed.fi_id());
    if (!island) return;
    auto& stations = *island->mutable_stations();
    const auto isOfPlayer = [&](const auto& station) { return station.player_id() == removed.player_id(); };
    // remove_if moves the stations to keep to the front and erase cuts off the rest. The event
    // follows even if no station matched.
    stations.erase(std::remove_if(stations.begin(), stations.end(), isOfPlayer), stations.end());
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_FLOATISLAND_REMOVEPLAYER,
                                              PlayerOnIsland{removed.fi_id(), removed.player_id()});
}

void FloatIslandManager::ResFIChanlengeView(const pb::ResFIChanlengeView& answer) {
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_PLAYER_INFO, answer.view());
}

void FloatIslandManager::ResFIRanks(const pb::ResFIRanks& answer) {
    // If the type is a value this client has no name for, the lists cannot be assigned to a
    // ranking, so both keep their content and age. The score is still taken and the event still
    // posted.
    if (!HasUnnamedValue(answer, pb::ResFIRanks::kTypeFieldNumber)) {
        auto& ranking = answer.type() == pb::FI_RANK_PLAYER_ALL ? map_.allRanking : map_.localRanking;
        ranking = {MiscUtil::AsList(answer.players()), answer.mine_rank()};
        map_.ranksFresh.Answered(answer.type());
    }
    map_.mineScore = answer.mine_score();
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_RANK_RES, answer);
}

void FloatIslandManager::S2CNotifyAddFITask(const pb::S2CNotifyAddFITask& added) {
    // Changes that arrive before the first full list are dropped, as S2CNotifyFIInit replaces the
    // tasks anyway. Once set, initialised_ is not cleared again.
    if (!initialised_) return;
    PutTasks(added.tasks());
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_ADD_TASK);
}

void FloatIslandManager::S2CNotifyFITaskChange(const pb::S2CNotifyFITaskChange& change) {
    if (!initialised_) return;
    PutTasks(change.tasks());
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_CHANGE_TASK);
}

void FloatIslandManager::S2CNotifyRemoveFITask(const pb::S2CNotifyRemoveFITask& removed) {
    if (!initialised_) return;
    for (const int id : removed.task_ids()) TakeById(tasks_, id, kIslandTaskId);
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_REMOVE_TASK);
}

void FloatIslandManager::ResReceiveFITaskReward(const pb::ResReceiveFITaskReward& answer) {
    // The task list is not changed here; a new status comes with S2CNotifyFITaskChange. The event
    // goes out even if the table has no row or no rewards for the task.
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_RECEIVE_TASK_REWARD, answer.task_id());
    const auto* row = FloatIslandTaskCSVData::Instance().getInfoByID(answer.task_id());
    if (row && *row->Rewards) CommonRewardManager::Instance().Reward(*row->Rewards);
}

pb::MsgFIInfo* FloatIslandManager::FindIsland(int fiId) { return FindById(map_.islands, fiId, kIslandId); }

void FloatIslandManager::MoveSelf(int fiId, int hp) {
    // Both values are set before the event, so a listener never sees the new island with the old
    // health.
    map_.myFiId = fiId;
    map_.myHp = hp;
    EventManager::Instance().PostNotification(SharedEventMsg::FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND);
}

// Tasks without a table row are skipped, which is what lets Tasks() promise a row for each entry.
// The rest replace the entry with the same id or are added.
void FloatIslandManager::PutTasks(const google::protobuf::RepeatedPtrField<pb::MsgFITask>& tasks) {
    for (const auto& task : tasks)
        if (FloatIslandTaskCSVData::Instance().getInfoByID(task.task_id())) PutById(tasks_, task, kIslandTaskId);
}

} // namespace game
