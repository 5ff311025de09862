/*
 * Runs the dormitory: its level and rooms, the units stationed there, their rewards, memories and
 * dates. Prosperity points raise the level, the level opens rooms, and roles then move into their
 * own rooms while the player places cards. A stationed unit earns liking and items after a wait,
 * which starts anew when they are collected. AddProsperity and AddUnitLiking also serve the
 * dormitory's tasks, and report the levels before and after so that answers can show them.
 */
#include "server/handlers/dormitory/House.h"

#include "server/Handler.h"
#include "server/handlers/roles/LeaderLiking.h"
#include "tables/cards/Card.h"
#include "tables/dormitory/Date.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/roles/Role.h"

namespace server {
namespace {

/// A stationed unit has a reward ready every four hours.
constexpr std::int64_t kStationMillis = 4 * kHour;

pb::MsgDormitoryRoom* FindRoom(Player& player, int roomId) {
    return Find(House(player).mutable_rooms(), &pb::MsgDormitoryRoom::id, roomId);
}

void PutIntoRoom(Player& player, pb::MsgDormitoryRoom& room, int unitId) {
    room.set_unit_id(unitId);
    // An emptied room gets the time 0, so the time alone does not tell whether a reward is due.
    room.set_next_received_time(unitId ? Now() + kStationMillis : 0);
    *player.Push<pb::S2CNotifyDefend>().mutable_room() = room;
}

/// Roles move into their own rooms as soon as those are open.
void SettleRoles(Player& player) {
    for (const auto& role : Roles(player).role()) {
        auto* room = FindRoom(player, Row<RoleCSVData>(role.role_id()).RoomID);
        // An occupied room is left alone, so calling this again does not restart a role's wait.
        if (room && !room->unit_id()) PutIntoRoom(player, *room, role.role_id());
    }
}

void RaiseHouseTo(Player& player, int level) {
    House(player).set_level(level);
    for (const auto& row : Rows<DormitoryLevelExpCSVData>()) {
        for (const int id : *row.UnlockRoomID) {
            // Rows of lower levels are read as well, so a jump from level 1 to 4 opens the rooms
            // of levels 2 and 3 too. Ids of 0 or less stand for no room, and rooms that are open
            // already are kept.
            if (row.Level > level || id <= 0 || FindRoom(player, id)) continue;
            auto& room = *House(player).add_rooms();
            room.set_id(id);
            *player.Push<pb::S2CNotifyRoomOpen>().add_rooms() = room;
        }
    }
    // Roles can move in only after the new rooms have been added.
    SettleRoles(player);
    Reach(player, pb::UNIT_DORMITORY_TO_LEVEL, {}, level);
}

void BuildHouse(Player& player, int level) {
    // The points are set to the threshold of the level, so that AddProsperity goes on from a
    // matching amount. The rewards of the levels are not granted on this path.
    SetAmount(player, pb::SPECIAL_PROSPERITY, Row<DormitoryLevelExpCSVData>(level).Exp);
    RaiseHouseTo(player, level);
}

void AdvanceHouse(Player& player) {
    BuildHouse(player, 4);
    Grant(player, Resource().AddExperience(Rows<ExperienceCSVData>().front().ID));
}

void SetHouseTimes(Player& player) {
    House(player).set_task_flush_time(NextMidnight());
    House(player).set_action_flush_time(NextMidnight());
}

bool KnowsUnit(Player& player, int unitId) { return FindRoleOfKind(player, unitId) || FindLiking(player, unitId); }

/// Overnight one of the player's units remembers something.
void FindExperience(Player& player) {
    for (const auto& row : Rows<ExperienceCSVData>()) {
        const auto needed = row.Condition();
        // Finished experiences stay in the list, so they are not found a second time.
        if (!KnowsUnit(player, row.NPCID) || Find(House(player).mutable_exps(), &pb::MsgExperience::exp_id, row.ID))
            continue;
        if (needed && !Condition(pb::ConditionType_Name(needed->Type), needed->Params).Met(player)) continue;
        Grant(player, Resource().AddExperience(row.ID));
        // The first row that fits ends the search, so a call brings at most one experience.
        return;
    }
}

void BeginHouseDay(Player& player) {
    // Points are filled up to the limit but a surplus is kept: with a limit of 5, 3 become 5 and 7
    // remain 7.
    SetAmount(player, pb::SPECIAL_EXECUTION,
              std::max(Amount(player, pb::SPECIAL_EXECUTION), Setting("DEFAULT_ACTION_POINT_LIMIT")));
    House(player).set_use_execution_count(0);
    player.Push<pb::S2CNotifyExecutionCountChange>().set_use_execution_count(0);
    RenewHouseTasks(player);
    FindExperience(player);
}

void SkipToNextHouseDay(Player& player, const Rules::Numbers&) {
    BeginHouseDay(player);
    for (auto& room : *House(player).mutable_rooms()) {
        if (!room.unit_id()) continue;
        // A time of 1 has long passed, so the reward can be collected at once.
        room.set_next_received_time(1);
        *player.Push<pb::S2CNotifyDefend>().mutable_room() = room;
    }
}

void TellNextTasks(Player& player, const pb::ReqTaskNextFlushTime&, pb::ResTaskNextFlushTime& response) {
    // The old time must be compared before SetHouseTimes moves it to the next midnight, or the
    // tasks would not come due here.
    if (House(player).task_flush_time() <= Now()) RenewHouseTasks(player);
    SetHouseTimes(player);
    response.set_time(House(player).task_flush_time());
}

void StationCard(Player& player, const pb::ReqDormitoryDefend& request, pb::ResDormitoryDefend& response) {
    const auto& row = Row<DormitoryRoomCSVData>(request.room_id(), response.ROOM_CONF_NOT_EXSIT);
    auto& room = Need(FindRoom(player, row.ID), response.ROOM_NOT_OPEN);
    const auto& card = Row<CardCSVData>(request.unit_id(), response.CARD_CONFIG_NOT_EXSIT);
    Require(!row.RoleRoom, response.ROOM_IS_NOT_CARD_ROOM);
    Need(FindCardOfKind(player, request.unit_id()), response.CARD_NOT_GET);
    Require(Holds(*card.RoomLike, row.ID), response.CARD_DISLIKE_ROOM);
    // Stationing the same card again changes nothing, so its wait is not restarted.
    if (room.unit_id() == request.unit_id()) return;
    // A unit may stand in one room at a time, so its former room is emptied before it enters the
    // new one.
    if (auto* former = Find(House(player).mutable_rooms(), &pb::MsgDormitoryRoom::unit_id, request.unit_id()))
        PutIntoRoom(player, *former, 0);
    PutIntoRoom(player, room, request.unit_id());
}

// The unit has to be checked as well, because an empty room has the time 0 and would look ready.
bool RewardIsReady(const pb::MsgDormitoryRoom& room) { return room.unit_id() && room.next_received_time() <= Now(); }

// Adds the liking at once but only gathers the items in the caller's Resource, so that several
// rooms can be granted together. The caller must have checked that the reward is ready.
pb::MsgDormitoryLikingReward CollectRoom(Player& player, pb::MsgDormitoryRoom& room, Resource& items) {
    const auto& level = Row<DormitoryLevelExpCSVData>(House(player).level());
    const LevelChange liking = AddUnitLiking(player, room.unit_id(), level.LikingReward);
    items.Merge(*level.ItemReward);
    // The wait starts from now, so a unit left for nine hours brings one reward and not two.
    room.set_next_received_time(Now() + kStationMillis);
    pb::MsgDormitoryLikingReward gain;
    gain.set_unit_id(room.unit_id());
    gain.set_liking_val(level.LikingReward);
    // This is true when the liking reached a new level, not merely when points were added.
    gain.set_upper(liking.after > liking.before);
    return gain;
}

void CollectOneRoom(Player& player, const pb::ReqReciveDefendReward& request, pb::ResReciveDefendReward& response) {
    auto& room = Need(FindRoom(player, request.room_id()), response.ROOM_NOT_OPEN);
    Require(room.unit_id() != 0, response.ROOM_NOT_DEFEND);
    Require(RewardIsReady(room), response.ROOM_DEFEND_CANNOUT_REWARD);
    Resource items;
    CollectRoom(player, room, items);
    GrantAndShow(player, items);
    *response.mutable_room() = room;
}

void CollectAllRooms(Player& player, const pb::ReqBatchReciveDefendReward&, pb::ResBatchReciveDefendReward& response) {
    Resource items;
    for (auto& room : *House(player).mutable_rooms()) {
        if (!RewardIsReady(room)) continue;
        *response.add_liking_reward() = CollectRoom(player, room, items);
        *response.add_room() = room;
    }
    *response.mutable_reward() = Grant(player, items);
}

void GiveExperienceBack(Player& player, const pb::ReqExperienceComplete& request, pb::ResExperienceComplete& response) {
    const auto& row = Row<ExperienceCSVData>(request.exp_id(), response.EXP_CONF_NOT_EXSIT);
    auto& held = Need(Find(House(player).mutable_exps(), &pb::MsgExperience::exp_id, row.ID), response.EXP_NOT_EXSIT);
    Require(!held.complete(), response.EXP_IS_COMPLETE_BEFORE);
    Require(KnowsUnit(player, row.NPCID), response.UNIT_NOT_GET);
    // The entry is marked and not removed. This refuses a second completion and keeps
    // FindExperience from granting the same row again.
    held.set_complete(true);
    AddUnitLiking(player, row.NPCID, row.LikingAdd);
    GrantAndShow(player, row.Awards());
    Report(player, pb::EXPERIENCE_COMPLETE, {row.ID});
    response.set_exp_id(row.ID);
}

void GoOnDate(Player& player, const pb::ReqDormitoryDate& request, pb::ResDormitoryDate& response) {
    // The unit is checked before the payment, so a request for an unknown one costs nothing.
    Require(KnowsUnit(player, request.unit_id()), response.UNIT_CONF_NOT_EXSIT);
    Pay(player, Currency(pb::SPECIAL_EXECUTION, Setting("DEFAILT_DORMITORY_DATE_EXECUTE_CONSUME")),
        response.EXECUTION_NOT_ENOUGH);
    // The row is chosen by the level before the date, even if the prosperity gained below raises
    // it.
    const auto& row = Row<DormitoryDateCSVData>(House(player).level());
    // A cell of "10;5" means 10 points for a role and 5 for a card.
    const int points = LikingFor(request.unit_id(), StringUtil::ToIntArray(row.LikingReward, ';'));
    const LevelChange liking = AddUnitLiking(player, request.unit_id(), points);
    const LevelChange prosperity = AddProsperity(player, row.ProsperityValue);
    Grant(player, *row.RandReward);
    response.set_unit_id(request.unit_id());
    response.set_liking(points);
    response.set_old_liking_lv(liking.before);
    response.set_now_liking_lv(liking.after);
    response.set_add_pros_lv(row.ProsperityValue);
    response.set_old_pros_lv(prosperity.before);
    response.set_now_pros_lv(prosperity.after);
}

const Feature kHouse([](Rules& rules) {
    rules.Newcomer([](Player& player) { BuildHouse(player, 1); });
    rules.Veteran(AdvanceHouse);
    rules.NewDay(BeginHouseDay);
    rules.LogIn(SetHouseTimes);
    rules.Observe([](Player& player, const Deed& deed) {
        // A role gained later finds its room here if that room is open already.
        if (deed.type == pb::GET_UNIT) SettleRoles(player);
    });
    rules.Answer(TellNextTasks);
    rules.Answer(StationCard);
    rules.Answer(CollectOneRoom);
    rules.Answer(CollectAllRooms);
    rules.Answer(GiveExperienceBack);
    rules.Answer(GoOnDate);
    rules.Command("nextday", SkipToNextHouseDay);
});

} // namespace

LevelChange AddProsperity(Player& player, int points) {
    SetAmount(player, pb::SPECIAL_PROSPERITY, Amount(player, pb::SPECIAL_PROSPERITY) + points);
    // The loop counts in this local value, while the house keeps its old level until RaiseHouseTo
    // is called.
    LevelChange level{House(player).level(), House(player).level()};
    while (const auto* next = FindRow<DormitoryLevelExpCSVData>(level.after + 1)) {
        // If levels 2, 3 and 4 need 100, 200 and 300 points, a player of level 1 who reaches 250
        // passes two levels, gets both rewards and stops at level 3.
        if (Amount(player, pb::SPECIAL_PROSPERITY) < next->Exp) break;
        Grant(player, next->Reward());
        ++level.after;
    }
    // Without a new level there is no push, and no rooms need to be opened.
    if (level.after == level.before) return level;
    player.Push<pb::S2CNotifyProsperityLevelChange>().set_level(level.after);
    RaiseHouseTo(player, level.after);
    return level;
}

LevelChange AddUnitLiking(Player& player, int unitId, int points) {
    // For a unit that is neither a role nor a known card both levels stay 0, so callers see no
    // rise.
    LevelChange level;
    if (auto* role = FindRoleOfKind(player, unitId)) {
        level.before = role->liking_lv();
        RaiseRoleLiking(player, *role, points);
        level.after = role->liking_lv();
    } else if (auto* card = FindLiking(player, unitId)) {
        level.before = card->liking_lv();
        AddCardLiking(player, *card, points);
        level.after = card->liking_lv();
    }
    return level;
}

int LikingFor(int unitId, const Ints& forRoleAndCard) {
    // Whether the unit is a role is decided by the role table, not by what the player owns. The
    // cell must hold a second number for cards.
    return forRoleAndCard.at(FindRow<RoleCSVData>(unitId) ? 0 : 1);
}

} // namespace server
