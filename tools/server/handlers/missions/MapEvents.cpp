// Event missions, hidden missions and explore events. Each turns up once, when the player has met its condition.
#include "proto/event_missions.pb.h"
#include "proto/explore_events.pb.h"
#include "proto/hidden_missions.pb.h"
#include "server/Handler.h"
#include "server/handlers/dormitory/House.h"
#include "server/services/Fights.h"
#include "server/services/People.h"
#include "tables/missions/EventMission.h"
#include "tables/missions/SandTable.h"

namespace server {
namespace {

// These three accessors point into the init messages that the player object keeps, so whatever is
// added or erased through them changes the player's own state, not a copy.
auto* EventMissions(Player& player) { return player.Get<pb::S2CNotifyEventDungeonInit>().mutable_missions(); }
auto* HiddenMissions(Player& player) { return player.Get<pb::S2CNotifyHideDungeonInit>().mutable_mission(); }
auto* ExploreEvents(Player& player) { return player.Get<pb::S2CNotifyExpolreEventInit>().mutable_events(); }

/// True the first time that the condition is found to be met.
bool TurnsUp(Player& player, std::string_view kind, int id, const Condition& condition) {
    // The order of the operands matters. While the condition is unmet, && stops before the counter
    // is touched. Once it is met, exchange writes 1 and returns the old value, so the first call
    // compares 0 with 0 and later calls compare 1 with 0. The kind is part of the key so that
    // equal ids from different tables don't share a counter.
    return condition.Met(player) && std::exchange(player.Counter(fmt::format("found.{}.{}", kind, id)), 1) == 0;
}

// Checks the rows of all three tables against the player's present state. The "found" counter
// stays at 1 after a record has been erased, which is why a mission that was won doesn't turn up
// again on the next call.
void PlaceMapEvents(Player& player) {
    for (const auto& row : Rows<EventMissionCSVData>()) {
        if (!TurnsUp(player, "event", row.ID, {row.ConditionType, row.Params})) continue;
        auto& mission = *EventMissions(player)->Add();
        mission.set_uid(player.NewUid());
        mission.set_mission_id(row.ID);
        // The position is looked up under the mission's own id, so an event mission needs a
        // position row with the same number.
        mission.set_position_id(Row<EventMissionPositionCSVData>(row.ID).ID);
        mission.set_status(pb::MISSION_STATUS_OPEN);
        *player.Push<pb::S2CNotifyGetEventMission>().add_mission() = mission;
    }
    for (const auto& row : Rows<HideTaskCSVData>()) {
        if (!TurnsUp(player, "hidden", row.ID, {row.ConditionType, row.ConditionParams})) continue;
        auto& mission = *HiddenMissions(player)->Add();
        // The id comes from the task table, but EnterHiddenFight looks it up in
        // HideMissionCSVData, so both tables have to use the same ids.
        mission.set_mission_id(row.ID);
        mission.set_status(pb::MISSION_STATUS_OPEN);
        *player.Push<pb::S2CNotifyHideMissionOpen>().add_mission() = mission;
    }
    for (const auto& row : Rows<ExploreEventCSVData>()) {
        if (!TurnsUp(player, "explore", row.EventId, {row.ConditionType, row.ConditionParams})) continue;
        auto& event = *ExploreEvents(player)->Add();
        event.set_id(row.EventId);
        // A reward event asks nothing of the player and is complete from the start. The other
        // kinds stay in progress until their fight is won or their story is finished.
        event.set_status(row.EventType == pb::EXPLORE_EVENT_REWARD ? pb::COMPLETE : pb::DOING);
        *player.Push<pb::S2CNotifyAddExpolreEvent>().add_events() = event;
    }
}

void EnterEventFight(Player& player, const pb::ReqEnterFightEventMission& request,
                     pb::ResEnterFightEventMission& response) {
    // The request names the mission by the uid given when it was placed; the table id for the
    // fight is then read from the stored record.
    const auto& mission =
        Need(Find(EventMissions(player), &pb::MsgEventMission::uid, request.uid()), response.MISSION_NOT_GET);
    auto team =
        LineupOf(player, request.group_id(), response.GROUP_NOT_EXSIT, response.GROUP_CARD_NONE, response.ROLE_NOT_SET);
    Borrow(team, request.index(), request.position(), response.PLEASE_SELECT_CORRECT_ASSIST_CARD);
    auto fight = FightOf(pb::DUNGEON_EVENT, Row<EventMissionCSVData>(mission.mission_id()), std::move(team));
    // The uid is captured by value because the callback runs after this handler has returned, when
    // a reference into the list might no longer hold. A lost fight leaves the mission in place, so
    // it can be tried again.
    fight.onSettled = [uid = mission.uid()](Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance&) {
        if (!outcome.won) return;
        Erase(EventMissions(player), &pb::MsgEventMission::uid, uid);
        player.Push<pb::S2CNotifyDeleteEventMission>().set_uid(uid);
    };
    BeginFight(player, std::move(fight));
}

void EnterHiddenFight(Player& player, const pb::ReqEnterFightHideMission& request,
                      pb::ResEnterFightHideMission& response) {
    const auto& row = Row<HideMissionCSVData>(request.mission_id(), response.MISSION_CONFIG_NOT_EXSIT);
    // Hidden missions have no uid. Their mission id is enough to find them, since TurnsUp lets an
    // id into the list once.
    Need(Find(HiddenMissions(player), &pb::MsgHideMission::mission_id, row.ID), response.MISSION_NOT_OPEN);
    auto team =
        LineupOf(player, request.group_id(), response.GROUP_NOT_EXSIT, response.GROUP_CARD_NONE, response.ROLE_NOT_SET);
    Borrow(team, request.index(), request.position(), response.PLEASE_SELECT_CORRECT_ASSIST_CARD);
    auto fight = FightOf(pb::DUNGEON_HIDE, row, std::move(team));
    fight.onSettled = [id = row.ID](Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance&) {
        if (!outcome.won) return;
        Erase(HiddenMissions(player), &pb::MsgHideMission::mission_id, id);
        player.Push<pb::S2CNotifyDeleteHideMission>().set_mission_id(id);
    };
    BeginFight(player, std::move(fight));
}

/// Returns null unless the player has this event and it is of this kind.
const ExploreEventCSVDataInfo* HeldExploreEvent(Player& player, int id, pb::ExpolreEventType type) {
    const auto* row = FindRow<ExploreEventCSVData>(id);
    // The kind is compared as well as the id, because the id comes from the request. Without that,
    // asking for the reward of a fight event would pay it without the fight. An unknown id gives a
    // null row and stops at the first test.
    return row && row->EventType == type && Find(ExploreEvents(player), &pb::MsgExploreEventInfo::id, id) ? row
                                                                                                          : nullptr;
}

// Shared by all three ways to finish an explore event: collecting, winning and watching the story.
// It removes the record and tells the client, but grants nothing, so callers see to the reward
// themselves.
void EndExploreEvent(Player& player, int id) {
    Erase(ExploreEvents(player), &pb::MsgExploreEventInfo::id, id);
    player.Push<pb::S2CNotifyDeleteExpolreEvent>().add_id(id);
}

void CollectExploreReward(Player& player, const pb::ReqReceiveExploreEventReward& request,
                          pb::ResReceiveExploreEventReward& response) {
    const auto& row = Need(HeldExploreEvent(player, request.id(), pb::EXPLORE_EVENT_REWARD), response.EVENT_NOT_EXSIT);
    GrantAndShow(player, *row.Reward);
    // The row belongs to the table and not to the player's record, so its id can still be read
    // while the record is erased.
    EndExploreEvent(player, row.EventId);
}

void EnterExploreFight(Player& player, const pb::ReqEnterExploreEventMission& request,
                       pb::ResEnterExploreEventMission& response) {
    const auto& row = Need(HeldExploreEvent(player, request.id(), pb::EXPLORE_EVENT_MISSION), response.EVENT_NOT_EXSIT);
    // The event ends with the mission that its condition names after the type of dungeon.
    const int missionId = ParseNumber<int>(Split(row.CompleteConditionParams, ",").back()).value_or(0);
    // For parameters such as "5,1203" the last piece gives mission 1203. Text that isn't a number
    // becomes 0, and an id without a row is answered with the error named here.
    const auto& mission = Row<ExploreEventMissionCSVData>(missionId, response.EXPLORE_EVENT_MISSION_NOT_EXSIT);
    auto team = LineupOf(player, request.group_id(), response.EXPLORE_EVENT_GROUP_NOT_EXSIT,
                         response.EXPLORE_EVENT_GROUP_CARD_NONE, response.ROLE_NOT_SET);
    Borrow(team, request.index(), request.position(), response.PLEASE_SELECT_CORRECT_ASSIST_CARD);
    auto fight = FightOf(pb::DUNGEON_EXPLORE_EVENT, mission, std::move(team));
    // The reward travels with the fight, unlike in the other two kinds of event. The callback
    // below therefore just ends the event; granting there too would pay twice.
    fight.fixedReward = *row.Reward;
    fight.onSettled = [id = row.EventId](Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance&) {
        if (outcome.won) EndExploreEvent(player, id);
    };
    BeginFight(player, std::move(fight));
}

// One request type reports the end of several kinds of task, so this handler also passes dormitory
// visits on to FinishVisit. Other types, and events that the player doesn't hold as a story, end
// without an error and without a reward.
void FinishExploreStory(Player& player, const pb::ReqCompleteTaskFinish& request, pb::ResCompleteTaskFinish&) {
    if (request.type() == pb::BIG_TASK_DORMITORY) return FinishVisit(player, request.task_id());
    if (request.type() != pb::BIG_TASK_EXPLORE_EVENT) return;
    const auto* row = HeldExploreEvent(player, request.task_id(), pb::EXPLORE_EVENT_DRAMA);
    if (!row) return;
    GrantAndShow(player, *row->Reward);
    EndExploreEvent(player, row->EventId);
}

const Feature kMapEvents([](Rules& rules) {
    rules.Newcomer([](Player& player) {
        EventMissions(player);
        HiddenMissions(player);
        ExploreEvents(player);
    });
    // The deed itself is ignored: any deed may have met a condition, so all of them are looked at
    // again.
    rules.Observe([](Player& player, const Deed&) { PlaceMapEvents(player); });
    rules.Answer(EnterEventFight);
    rules.Answer(EnterHiddenFight);
    rules.Answer(CollectExploreReward);
    rules.Answer(EnterExploreFight);
    rules.Answer(FinishExploreStory);
});

} // namespace
} // namespace server
