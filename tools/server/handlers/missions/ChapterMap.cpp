/*
 * Runs the story missions, which are laid out on a map of areas with stars. A mission is opened by
 * the win of the one that its PreId names. The settlement in MapFight carries a win into
 * RecordMapWin, which stores the stars, adds them to the area and opens the followers. The mission
 * and area lists in the ChapterMap message hold this state. A mission must be listed there before
 * its win is recorded, so wins have to come in the order of the chain.
 */
#include "proto/sand_table.pb.h"
#include "server/Handler.h"
#include "server/handlers/missions/StarRewards.h"
#include "server/services/Fights.h"
#include "server/services/People.h"
#include "tables/missions/SandTable.h"

namespace server {
namespace {

pb::S2CNotifySandTableInit& ChapterMap(Player& player) { return player.Get<pb::S2CNotifySandTableInit>(); }

pb::MsgSandTableMission* FindMapMission(Player& player, int missionId) {
    return Find(ChapterMap(player).mutable_missions(), &pb::MsgSandTableMission::mission_id, missionId);
}

pb::SandTableAreaStruct& OpenMapArea(Player& player, int areaId) {
    auto* areas = ChapterMap(player).mutable_area_star();
    if (auto* open = Find(areas, &pb::SandTableAreaStruct::area_id, areaId)) return *open;
    auto& area = *areas->Add();
    area.set_area_id(areaId);
    *player.Push<pb::S2CNotifySandTableAreaOpen>().mutable_area() = area;
    return area;
}

/// Opens the missions that follow this one; with 0, the first ones.
void OpenMapMissionsAfter(Player& player, int missionId) {
    auto& map = ChapterMap(player);
    for (const auto& row : Rows<SandTableMissionCSVData>()) {
        // Later wins of the same mission can come here again, and what is already listed stays as
        // it is.
        if (row.PreId != missionId || FindMapMission(player, row.ID)) continue;
        OpenMapArea(player, row.AreaId);
        auto& mission = *map.add_missions();
        mission.set_mission_id(row.ID);
        mission.set_status(pb::MISSION_STATUS_OPEN);
        *player.Push<pb::S2CNotifySandTableOpen>().add_mission() = mission;

        auto& current = *map.mutable_cur_mission_id();
        // A follower replaces the mission just won as a current one. If two follow, the first
        // removes it and both are added; if none follows, it stays.
        current.erase(std::remove(current.begin(), current.end(), missionId), current.end());
        current.Add(row.ID);
    }
}

void AddAreaStars(Player& player, int areaId, int stars) {
    if (stars == 0) return;
    auto& area = OpenMapArea(player, areaId);
    area.set_star(area.star() + stars);
    auto& push = player.Push<pb::S2CNotifySandTableAreaStarChange>();
    push.set_area_id(areaId);
    push.set_star(area.star());
    // The push carries the new total of the area, the report just the gain: 10 stars and 1 new one
    // give 11 and 1.
    Report(player, pb::SAND_TABLE_STAR_NUM, {areaId}, stars);
}

void RecordMapWin(Player& player, int missionId, const FightOutcome& outcome) {
    auto& mission = *FindMapMission(player, missionId);
    // Two stars held and three earned give 1. A first win goes on even with 0 new stars, since it
    // must still finish the mission and open the next.
    const int newStars = static_cast<int>(outcome.stars.size()) - mission.star();
    if (!outcome.firstWin && newStars == 0) return;
    mission.set_status(pb::MISSION_STATUS_FINISH);
    mission.mutable_complete_condition()->Assign(outcome.stars.begin(), outcome.stars.end());
    mission.set_star(mission.complete_condition_size());
    *player.Push<pb::S2CNotifySandMissionChange>().mutable_mission() = mission;
    AddAreaStars(player, Row<SandTableMissionCSVData>(missionId).AreaId, newStars);
    OpenMapMissionsAfter(player, missionId);
}

Fight MapFight(const SandTableMissionCSVDataInfo& row, Lineup team = {}) {
    auto fight = FightOf(pb::DUNGEON_SANDTABLE, row, std::move(team));
    fight.onSettled = [id = row.ID](Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance&) {
        if (outcome.won) RecordMapWin(player, id, outcome);
    };
    return fight;
}

void EnterMapFight(Player& player, const pb::ReqEnterFightSandTable& request, pb::ResEnterFightSandTable& response) {
    const auto& row = Row<SandTableMissionCSVData>(request.mission_id(), response.SAND_TABLE_MISSION_CONFIG_NOT_EXSIT);
    Require(FindMapMission(player, row.ID) && row.UnlockLevel <= Level(player), response.SAND_TABLE_MISSION_NOT_OPEN);
    Require(row.MissionType == pb::MISSION_TYPE_FIGHT, response.SAND_TABLE_MISSION_CONFIG_NOT_EXSIT);
    auto team = LineupOf(player, request.group_id(), response.SAND_TABLE_GROUP_NOT_EXSIT,
                         response.SAND_TABLE_GROUP_CARD_NONE, response.ROLE_NOT_SET);
    Borrow(team, request.index(), request.position(), response.PLEASE_SELECT_CORRECT_ASSIST_CARD);
    // Paid after the checks of mission, team and borrowed card, so a refusal by one of these costs
    // nothing.
    Pay(player, row.Conumes(), response.SAND_TABLE_RESOURCE_NOT_ENOUGH);
    BeginFight(player, MapFight(row, std::move(team)));
}

void ClaimStarReward(Player& player, const pb::ReqReceiveSandTableStarReward& request,
                     pb::ResReceiveSandTableStarReward& response) {
    const auto& row = Row<SandTableAreaCSVData>(request.area_id(), response.SAND_TABLE_AREA_CONFIG_NOT_EXSIT);
    // Looks the area up without opening it, so one without an entry is refused.
    auto& area = Need(Find(ChapterMap(player).mutable_area_star(), &pb::SandTableAreaStruct::area_id, row.AreaId),
                      response.SAND_TABLE_AREA_NOT_EXSIT);
    PayAreaStars(player, row, area, request.star(), response);
}

/// Wins the missions of the story in their order, up to this one.
void WinMapUpTo(Player& player, int lastId) {
    const auto* last = FindRow<SandTableMissionCSVData>(lastId);
    if (!last || HasWon(player, pb::DUNGEON_SANDTABLE, lastId)) return;
    // Predecessors go first, because their wins list the mission that RecordMapWin needs next.
    // With 1 already won in a chain 1, 2, 3, a call for 3 goes back to 1, stops there, then wins 2
    // and 3.
    WinMapUpTo(player, last->PreId);
    WinAtOnce(player, MapFight(*last));
}

const Feature kChapterMap([](Rules& rules) {
    // 0 matches the rows without a predecessor, which no win would open.
    rules.Newcomer([](Player& player) { OpenMapMissionsAfter(player, 0); }, Rules::Early);
    rules.Veteran([](Player& player) { WinMapUpTo(player, 20010003); }, Rules::Early);
    rules.Answer(EnterMapFight);
    rules.Answer(ClaimStarReward);
    rules.Command("pass MISSION",
                  [](Player& player, const Rules::Numbers& numbers) { WinMapUpTo(player, numbers[0]); });
});

} // namespace
} // namespace server
