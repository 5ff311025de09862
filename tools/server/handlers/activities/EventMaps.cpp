/*
 * Runs the fights of activities: the missions of maps, two sorts of trials, and bosses. Each sort
 * keeps its opened missions by activity in one of the player's records, and a mission missing
 * there hasn't been opened. Entering checks the request and begins a fight, whose onSettled later
 * records the result and opens the rows that name the mission as their PreId. Trials and bosses
 * also depend on wins on the map. BeginEventMap wipes the records of one activity and opens its
 * first missions, so onSettled has to look its mission up again.
 */
#include "proto/activity_boss.pb.h"
#include "proto/activity_sand_table.pb.h"
#include "proto/activity_trial.pb.h"
#include "proto/activity_trial2.pb.h"
#include "server/Handler.h"
#include "server/handlers/activities/Calendar.h"
#include "server/handlers/missions/StarRewards.h"
#include "server/services/Fights.h"
#include "server/services/People.h"
#include "tables/activities/Activities.h"
#include "tables/cards/Card.h"
#include "tables/fights/Enemy.h"
#include "tables/missions/ActivityMission.h"

namespace server {
namespace {

// --- What missions, trials and bosses share --------------------------------------------------------------------------

auto* HeldMission(auto& info, int missionId) {
    using Mission = std::remove_cvref_t<decltype(info.mission(0))>;
    // Null when the mission hasn't been opened. Works for maps, trials and bosses alike, since
    // their records all have a list called mission.
    return Find(info.mutable_mission(), &Mission::mission_id, missionId);
}

auto& AddOpenMission(auto& info, int missionId) {
    auto& mission = *info.add_mission();
    mission.set_mission_id(missionId);
    mission.set_status(pb::MISSION_STATUS_OPEN);
    return mission;
}

// Replaces the stars of an earlier win rather than adding to them, so whoever needs the old number
// must read it before this call.
void MarkWonWithStars(auto& mission, const FightOutcome& outcome) {
    mission.set_status(pb::MISSION_STATUS_FINISH);
    mission.mutable_complete_condition()->Assign(outcome.stars.begin(), outcome.stars.end());
    mission.set_star(mission.complete_condition_size());
}

bool HasWonOnEventMap(const Player& player, int missionId) {
    return HasWon(player, pb::DUNGEON_ACTIVITY_SAND, missionId);
}

/// The answers to all four requests for a fight have the same codes for the team.
Lineup EventLineup(Player& player, const auto& request, pb::AtkElement element = pb::NONE) {
    using Codes = pb::ResEnterActivityTrial;
    auto team =
        LineupOf(player, request.group_id(), Codes::GROUP_NOT_EXSIT, Codes::GROUP_CARD_NONE, Codes::ROLE_NOT_SET);
    // Checked before the borrowed card joins the team, so the element is asked only of the
    // player's own cards.
    for (const auto& member : team.members)
        Require(element == pb::NONE || Row<CardCSVData>(member.card.def_id()).AtkElement() == element,
                Codes::ATK_ELEMENT_NOT_MATCH);
    Borrow(team, request.index(), request.position(), Codes::PLEASE_SELECT_CORRECT_ASSIST_CARD);
    return team;
}

// --- The missions of the maps ----------------------------------------------------------------------------------------

int ActivityOfArea(int areaId) { return Row<ActivitySandTableAreaCSVData>(areaId).ActivityId; }

// Adds an empty record when the activity has none, so even a mere look-up through this can change
// the player.
pb::MsgActivitySandtable& EventMapOf(Player& player, int areaId) {
    return InfoOfActivity(player.Get<pb::S2CNotifyActivitySandtableInfo>().mutable_sandtable(), ActivityOfArea(areaId));
}

pb::MsgActivitySandAreaStruct* HeldEventArea(Player& player, int areaId) {
    return Find(EventMapOf(player, areaId).mutable_area_star(), &pb::MsgActivitySandAreaStruct::area_id, areaId);
}

/// Opens the missions that follow this one; with 0, the first ones.
void OpenEventMissionsAfter(Player& player, int missionId) {
    for (const auto& row : Rows<ActivitySandTableMissionCSVData>()) {
        if (row.PreId != missionId) continue;
        auto& map = EventMapOf(player, row.AreaId);
        // Passes over missions that are already open, so winning a mission again neither resets
        // its followers nor announces them twice.
        if (HeldMission(map, row.ID)) continue;
        // The area goes in before its first mission. RecordEventWin relies on this when it uses
        // the area of a held mission without a check.
        if (!HeldEventArea(player, row.AreaId)) {
            auto& area = *map.add_area_star();
            area.set_area_id(row.AreaId);
            *player.Push<pb::S2CNotifyActivitySandAreaOpen>().mutable_area() = area;
        }
        *player.Push<pb::S2CNotifyActivitySandOpen>().add_mission() = AddOpenMission(map, row.ID);
        // The followers take the place of the mission that was won. If 6 and 7 both follow 5, the
        // list goes from 5 to 6 and then to 6, 7. A mission without followers stays in the list.
        auto& front = *map.mutable_cur_mission_id();
        front.erase(std::remove(front.begin(), front.end(), missionId), front.end());
        front.Add(row.ID);
    }
}

void RecordEventWin(Player& player, int missionId, const FightOutcome& outcome) {
    const int areaId = Row<ActivitySandTableMissionCSVData>(missionId).AreaId;
    auto* mission = HeldMission(EventMapOf(player, areaId), missionId);
    if (!mission) return; // the event has begun anew during the fight
    auto& area = *HeldEventArea(player, areaId);
    // Only the difference to the mission's earlier stars is added. An area with 5 stars, whose
    // mission goes from 1 to 3, gets 5 + 3 - 1 = 7. This must come before MarkWonWithStars
    // overwrites the 1.
    area.set_star(area.star() + static_cast<int>(outcome.stars.size()) - mission->star());
    MarkWonWithStars(*mission, outcome);
    *player.Push<pb::S2CNotifyActivitySandMissionChange>().mutable_mission() = *mission;
    auto& stars = player.Push<pb::S2CNotifyActivitySandAreaStarChange>();
    stars.set_area_id(areaId);
    stars.set_star(area.star());
    OpenEventMissionsAfter(player, missionId);
}

// The team may be left out where nobody really fights: when the mission is won at once, or when
// its wins are forgotten.
Fight EventMapFight(const ActivitySandTableMissionCSVDataInfo& row, Lineup team = {}) {
    auto fight = FightOf(pb::DUNGEON_ACTIVITY_SAND, row, std::move(team));
    fight.onSettled = [id = row.ID](Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance&) {
        if (outcome.won) RecordEventWin(player, id, outcome);
    };
    return fight;
}

void EnterEventMission(Player& player, const pb::ReqEnterActivitySand& request, pb::ResEnterActivitySand& response) {
    const auto& row =
        Row<ActivitySandTableMissionCSVData>(request.mission_id(), response.SAND_TABLE_MISSION_CONFIG_NOT_EXSIT);
    Require(IsRunning(player, ActivityOfArea(row.AreaId)), response.ACTIVITY_NOT_OPEN);
    Need(HeldMission(EventMapOf(player, row.AreaId), row.ID), response.SAND_TABLE_MISSION_NOT_OPEN);
    auto team = EventLineup(player, request, row.GetAtkEle());
    // Paid only after the checks of the mission and the team, so a request that fails them costs
    // nothing.
    Pay(player, row.Conumes(), response.SAND_TABLE_RESOURCE_NOT_ENOUGH);
    BeginFight(player, EventMapFight(row, std::move(team)));
}

void ClaimEventStars(Player& player, const pb::ReqReceiveActivitySandStarReward& request,
                     pb::ResReceiveActivitySandStarReward& response) {
    const auto& row = Row<ActivitySandTableAreaCSVData>(request.area_id(), response.SAND_TABLE_AREA_CONFIG_NOT_EXSIT);
    Require(IsRunning(player, row.ActivityId), response.ACTIVITY_NOT_OPEN);
    auto& area = Need(HeldEventArea(player, row.AreaId), response.SAND_TABLE_AREA_NOT_EXSIT);
    PayAreaStars(player, row, area, request.star(), response);
}

/// Wins the missions that lead to this one, and then the mission itself.
void WinEventMapUpTo(Player& player, int lastId) {
    // The recursion ends at an id without a row or at a mission already won. If 3 follows 2 and 2
    // follows 1, which is won, this wins 2 and then 3. The order matters, since a win is recorded
    // only for a mission that the one before has opened.
    const auto* last = FindRow<ActivitySandTableMissionCSVData>(lastId);
    if (!last || HasWonOnEventMap(player, lastId)) return;
    WinEventMapUpTo(player, last->PreId);
    WinAtOnce(player, EventMapFight(*last));
}

/// Tasks count the wins on a map by its activity. A sweep is a win too.
void CountEventWin(Player& player, const Deed& deed) {
    // The subjects of such a deed are the dungeon and then the mission. Their number is tested
    // first, as deeds may carry fewer.
    if (deed.type != pb::PASS_MISSION || deed.subjects.size() < 2 || deed.subjects[0] != pb::DUNGEON_ACTIVITY_SAND)
        return;
    // Reports a second deed with the activity as its subject, and passes the count on, so that
    // five wins in one deed remain five.
    if (const auto* row = FindRow<ActivitySandTableMissionCSVData>(deed.subjects[1]))
        Report(player, pb::PASS_ACTIVITY_MISSION_COUNT, {ActivityOfArea(row->AreaId)}, deed.count);
}

// --- The trials ------------------------------------------------------------------------------------------------------

struct FirstTrials {
    using Table = ActivityTrialMissionCSVData;
    using Held = pb::S2CNotifyActivityTrialInfo;
    using Opened = pb::S2CNotifyActivityTrialMissionOpen;
    using Changed = pb::S2CNotifyActivityTrialMissionChange;
    using Request = pb::ReqEnterActivityTrial;
    using Response = pb::ResEnterActivityTrial;
    static constexpr auto kDungeon = pb::DUNGEON_ACTIVITY_TRIAL;

    static bool MapLeadsTo(const Player& player, const ActivityTrialMissionCSVDataInfo& row) {
        // A 0 means that the trial asks for no mission of the map.
        return *row.SandTablePreId == 0 || HasWonOnEventMap(player, *row.SandTablePreId);
    }
};

struct SecondTrials {
    using Table = ActivityTrialMission2CSVData;
    using Held = pb::S2CNotifyActivityTrial2Info;
    using Opened = pb::S2CNotifyActivityTrial2MissionOpen;
    using Changed = pb::S2CNotifyActivityTrial2MissionChange;
    using Request = pb::ReqEnterActivityTrial2;
    using Response = pb::ResEnterActivityTrial2;
    static constexpr auto kDungeon = pb::DUNGEON_ACTIVITY_TRIAL2;

    static bool MapLeadsTo(const Player& player, const ActivityTrialMission2CSVDataInfo& row) {
        // Not all of the listed missions are needed, only LineCount of them. With three ids and a
        // LineCount of 2, wins on any two are enough.
        return std::ranges::count_if(row.SandIds(), [&](int id) { return HasWonOnEventMap(player, id); }) >=
               row.LineCount;
    }
};

template <class Kind>
auto& TrialsOf(Player& player, int activityId) {
    return InfoOfActivity(player.Get<typename Kind::Held>().mutable_trials(), activityId);
}

// Looks only at the trial before, not at the map. A trial can thus be open in the records while
// EnterTrial still refuses it for want of a win on the map.
template <class Kind>
void OpenTrialsAfter(Player& player, int missionId) {
    for (const auto& row : Rows<typename Kind::Table>())
        if (row.PreId == missionId && !HeldMission(TrialsOf<Kind>(player, row.ActivityId), row.ID))
            *player.Push<typename Kind::Opened>().add_mission() =
                AddOpenMission(TrialsOf<Kind>(player, row.ActivityId), row.ID);
}

template <class Kind>
void EnterTrial(Player& player, const typename Kind::Request& request, typename Kind::Response& response) {
    const auto& row = Row<typename Kind::Table>(request.mission_id(), response.MISSION_CONFIG_NOT_EXSIT);
    Require(IsRunning(player, row.ActivityId), response.ACTIVITY_NOT_OPEN);
    Require(HeldMission(TrialsOf<Kind>(player, row.ActivityId), row.ID) && Kind::MapLeadsTo(player, row),
            response.MISSION_NOT_OPEN);
    auto fight = FightOf(Kind::kDungeon, row, EventLineup(player, request, row.GetAtkEle()));
    fight.onSettled = [id = row.ID, activityId = row.ActivityId](Player& winner, const FightOutcome& outcome,
                                                                 pb::S2CNotifyBalance&) {
        // Looked up when the fight ends, not captured at its start, because the records may have
        // been cleared in between.
        auto* mission = HeldMission(TrialsOf<Kind>(winner, activityId), id);
        if (!outcome.won || !mission) return;
        MarkWonWithStars(*mission, outcome);
        *winner.Push<typename Kind::Changed>().mutable_mission() = *mission;
        // Later wins have nothing left to open.
        if (outcome.firstWin) OpenTrialsAfter<Kind>(winner, id);
    };
    Pay(player, row.consumes(), response.RESOURCE_NOT_ENOUGH);
    BeginFight(player, std::move(fight));
}

// --- The bosses. One keeps its wounds from fight to fight, and comes back whole after its defeat ---------------------

pb::MsgActivityBossInfo& BossesOf(Player& player, int activityId) {
    return InfoOfActivity(player.Get<pb::S2CNotifyActivityBossInfo>().mutable_bosses(), activityId);
}

std::int64_t& AttemptsAtBoss(Player& player, int missionId) {
    return player.Counter(fmt::format("boss.{}.attempts", missionId));
}

void OpenBossesAfter(Player& player, int missionId) {
    for (const auto& row : Rows<ActivityBossMissionCSVData>()) {
        if (row.PreId != missionId || HeldMission(BossesOf(player, row.ActivityId), row.ID)) continue;
        // The counter lives apart from the boss's record and isn't cleared with it, so attempts
        // from an earlier run of the activity would otherwise count on.
        AttemptsAtBoss(player, row.ID) = 0;
        auto& boss = AddOpenMission(BossesOf(player, row.ActivityId), row.ID);
        boss.set_hp(Row<EnemyCSVData>(row.BossId).MaxHP);
        boss.set_count(row.ChanlengeCount);
        *player.Push<pb::S2CNotifyActivityBossMissionOpen>().add_mission() = boss;
    }
}

void DefeatBoss(Player& player, const ActivityBossMissionCSVDataInfo& row, pb::MsgActivityBossMission& boss,
                pb::S2CNotifyBalance& page) {
    boss.set_status(pb::MISSION_STATUS_FINISH);
    // Counted before the test below, so the first defeat is the one that makes it 1. Only that one
    // gives the first reward and opens the next bosses; the fixed reward comes with each defeat.
    boss.set_kill_num(boss.kill_num() + 1);
    boss.set_hp(Row<EnemyCSVData>(row.BossId).MaxHP);
    *page.mutable_fixed_reward() = Grant(player, *row.FixedReward);
    if (boss.kill_num() > 1) return;
    *page.mutable_first_reward() = Grant(player, row.First());
    OpenBossesAfter(player, row.ID);
}

/// The client reports every boss fight as won, so only the health that is left tells whether the boss has fallen.
void SettleBossFight(Player& player, int missionId, const FightOutcome& outcome, pb::S2CNotifyBalance& page) {
    const auto& row = Row<ActivityBossMissionCSVData>(missionId);
    auto* held = HeldMission(BossesOf(player, row.ActivityId), missionId);
    if (!held) return;
    auto& boss = *held;
    // A boss that the record doesn't mention keeps the health it had. Health below zero counts as
    // 0, which the test for its defeat relies on.
    for (const auto& enemy : outcome.record.enemy_record())
        if (enemy.monster_id() == row.BossId) boss.set_hp(std::max(enemy.cur_hp(), 0));

    auto& attempts = AttemptsAtBoss(player, missionId);
    page.mutable_boss()->set_count(static_cast<int>(++attempts));
    // The hurt of all fights since the boss was last whole, not of this one alone. With 1000 at
    // most, 600 before the fight and 250 after it, this says 750. It must be worked out before
    // DefeatBoss restores the health.
    page.mutable_boss()->set_total_hurt(Row<EnemyCSVData>(row.BossId).MaxHP - boss.hp());
    if (boss.hp() == 0) {
        attempts = 0;
        DefeatBoss(player, row, boss, page);
    }
    *player.Push<pb::S2CNotifyActivityBossMissionChange>().add_mission() = boss;
}

// Changes the opening message of a fight, in every wave where the enemy stands. The enemy must
// have an HP property there, since the result of the search is used directly.
void SetHealthOfEnemy(pb::S2CNotifyPveBattleInit& init, int enemyId, int hp) {
    for (auto& wave : *init.mutable_defenr()->mutable_turn())
        for (auto& unit : *wave.mutable_unit())
            if (auto& enemy = *unit.mutable_monster_fighter(); enemy.enemy_id() == enemyId)
                Find(enemy.mutable_property(), &pb::MsgProperty::property, pb::HP)->set_value(static_cast<float>(hp));
}

void EnterEventBoss(Player& player, const pb::ReqEnterActivityBoss& request, pb::ResEnterActivityBoss& response) {
    const auto& row = Row<ActivityBossMissionCSVData>(request.mission_id(), response.MISSION_CONFIG_NOT_EXSIT);
    Require(IsRunning(player, row.ActivityId), response.ACTIVITY_NOT_OPEN);
    auto& boss = Need(HeldMission(BossesOf(player, row.ActivityId), row.ID), response.MISSION_NOT_OPEN);
    // Being opened by the boss before isn't enough: the mission of the map that the row names must
    // be won too.
    Require(HasWonOnEventMap(player, row.MissionId), response.MISSION_NOT_OPEN);
    // A ChanlengeCount of 0 means that the boss can be fought without limit, so nothing is counted
    // down.
    if (row.ChanlengeCount != 0) {
        Require(boss.count() > 0, response.CHANLENGE_COUNT_NOT_ENOUGH);
        boss.set_count(boss.count() - 1);
        *player.Push<pb::S2CNotifyActivityBossMissionChange>().add_mission() = boss;
    }
    auto fight = FightOf(pb::DUNGEON_ACTIVITY_BOSS, row, EventLineup(player, request));
    fight.firstReward = fight.fixedReward = std::nullopt; // they are given when the boss falls
    fight.onSettled = [id = row.ID](Player& fighter, const FightOutcome& outcome, pb::S2CNotifyBalance& page) {
        SettleBossFight(fighter, id, outcome, page);
    };
    Pay(player, row.Tickets(), response.TICKET_NOT_ENOUGH);
    // The wounds of earlier fights have to be written into the message that BeginFight returns, so
    // that a boss left with 250 of 1000 starts with 250.
    SetHealthOfEnemy(BeginFight(player, std::move(fight)), row.BossId, boss.hp());
}

// A new day gives back the challenges of bosses that are open, but leaves their wounds and
// attempts as they are.
void RenewBossChallenges(Player& player) {
    for (const auto& row : Rows<ActivityBossMissionCSVData>())
        if (auto* boss = HeldMission(BossesOf(player, row.ActivityId), row.ID)) boss->set_count(row.ChanlengeCount);
}

// --- The beginning of an activity ------------------------------------------------------------------------------------

int ActivityOf(const ActivitySandTableMissionCSVDataInfo& row) { return ActivityOfArea(row.AreaId); }
// Trials and bosses name their activity in the row. A mission of the map names only its area, and
// the overload above is the better match for it.
int ActivityOf(const auto& row) { return row.ActivityId; }

/// Clears one of the four kinds of records. The first wins and stars of its missions count once more.
template <class Table, class Info>
void ForgetEvent(Player& player, int activityId, pb::DungeonType dungeon, List<Info>* infos) {
    // Removes the activity's whole record, with its missions and stars. The wins are kept
    // elsewhere and have to be forgotten row by row.
    Erase(infos, &Info::activity_id, activityId);
    for (const auto& row : Rows<Table>())
        if (ActivityOf(row) == activityId) ForgetWins(player, FightOf(dungeon, row));
}

void ForgetCurrencies(Player& player, int activityId) {
    for (const auto& row : Rows<ActivityCurrencyCSVData>()) {
        if (row.ActivityId != activityId) continue;
        Forget(player, pb::COLLECT_ACTIVITY_CURRENCY_HISTORY, {row.ID});
        // The amount that is held goes as well as the history of what was collected. Currencies
        // that are already at 0 are left alone.
        if (ActivityAmount(player, row.ID) > 0) SetActivityAmount(player, row.ID, 0);
    }
}

// Hooks the functions above into the rules. CountEventWin observes deeds instead of being called
// by the fights.
const Feature kEventMaps([](Rules& rules) {
    rules.NewDay(RenewBossChallenges);
    rules.Observe(CountEventWin);
    rules.Answer(EnterEventMission);
    rules.Answer(ClaimEventStars);
    rules.Answer(EnterTrial<FirstTrials>);
    rules.Answer(EnterTrial<SecondTrials>);
    rules.Answer(EnterEventBoss);
    rules.Command("event MISSION",
                  [](Player& player, const Rules::Numbers& numbers) { WinEventMapUpTo(player, numbers[0]); });
});

} // namespace

void BeginEventMap(Player& player, int activityId) {
    // Everything is forgotten before anything is opened. The functions that open missions pass
    // over those still held, so with old records in place the first missions would keep their old
    // state.
    ForgetCurrencies(player, activityId);
    ForgetEvent<ActivitySandTableMissionCSVData>(player, activityId, pb::DUNGEON_ACTIVITY_SAND,
                                                 player.Get<pb::S2CNotifyActivitySandtableInfo>().mutable_sandtable());
    ForgetEvent<FirstTrials::Table>(player, activityId, FirstTrials::kDungeon,
                                    player.Get<FirstTrials::Held>().mutable_trials());
    ForgetEvent<SecondTrials::Table>(player, activityId, SecondTrials::kDungeon,
                                     player.Get<SecondTrials::Held>().mutable_trials());
    ForgetEvent<ActivityBossMissionCSVData>(player, activityId, pb::DUNGEON_ACTIVITY_BOSS,
                                            player.Get<pb::S2CNotifyActivityBossInfo>().mutable_bosses());
    // With 0 these go through the rows of all activities, not just this one. Where the first
    // missions are already held, nothing changes.
    OpenEventMissionsAfter(player, 0);
    OpenTrialsAfter<FirstTrials>(player, 0);
    OpenTrialsAfter<SecondTrials>(player, 0);
    OpenBossesAfter(player, 0);
}

} // namespace server
