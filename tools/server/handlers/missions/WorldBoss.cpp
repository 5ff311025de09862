/*
 * Runs a weekly boss whose missions form a tower: a win moves the player to the next mission, and
 * the best result is ranked against made-up people. FollowBossSchedule closes the old boss and
 * opens the next, comparing the current week with the "boss.week" counter. Fights are settled in
 * SettleBossFight, which updates the best result that the rankings are computed from. The ranking
 * isn't stored but built anew on each request, with ranks that start at 0.
 */
#include "tables/contests/WorldBoss.h"

#include "proto/world_boss.pb.h"
#include "server/Handler.h"
#include "server/services/Fights.h"
#include "server/services/People.h"
#include "server/services/RankRewards.h"

namespace server {

namespace {

pb::S2CNotifyWorldBossInit& WorldBossOf(Player& player) { return player.Get<pb::S2CNotifyWorldBossInit>(); }

/// The player's best fight since the boss has come. Its layer is 0 before the first.
pb::MsgMineWorldBossRank& BestBossFight(Player& player) { return player.Kept<pb::MsgMineWorldBossRank>("boss.best"); }

/// A higher layer counts first, then a win, and then fewer turns for a win or more damage for a loss.
auto MeritOf(const auto& result) {
    // Tuples compare from left to right, so the third value counts between results of equal layer
    // and equal outcome. Turns are negated to make fewer of them greater: a win in 8 turns gives
    // -8 and beats one in 12, which gives -12.
    return std::tuple(result.layer(), result.pass(), result.pass() ? -result.turn() : result.hurt());
}

void SetBossResult(auto& result, int layer, bool pass, int turn, int hurt) {
    result.set_layer(layer);
    result.set_pass(pass);
    result.set_turn(turn);
    result.set_hurt(hurt);
}

std::vector<pb::MsgWorldBossRank> BossRanking(Player& player) {
    std::vector<pb::MsgWorldBossRank> ranks;
    for (const auto& person : MadeUpPeople())
        SetBossResult(Describe(person, &ranks.emplace_back()), person.level > 15 ? 2 : 1,
                      person.level > 18 || (person.level > 10 && person.level <= 15), 28 - person.level,
                      450 * person.level);
    if (const auto& best = BestBossFight(player); best.layer() > 0)
        SetBossResult(Describe(PersonOf(player), &ranks.emplace_back()), best.layer(), best.pass(), best.turn(),
                      best.hurt());
    // The player was added last and the sort is stable, so on equal merit the player stands behind
    // the made-up people.
    std::ranges::stable_sort(ranks, std::greater(), [](const auto& rank) { return MeritOf(rank); });
    for (int rank = 0; rank < std::ssize(ranks); ++rank) ranks[rank].set_rank(rank);
    return ranks;
}

/// -1 before the player's first fight.
int BossRankOf(Player& player) {
    for (const auto& rank : BossRanking(player))
        if (rank.player_id() == Profile(player).player_id()) return rank.rank();
    return -1;
}

void ListBossRanks(Player& player, const pb::ReqWorldBossRank&, pb::ResWorldBossRank& response) {
    auto& list = *response.mutable_rank();
    for (const auto& rank : BossRanking(player)) *list.add_ranks() = rank;
    if (BestBossFight(player).layer() == 0) return;
    *list.mutable_mine() = BestBossFight(player);
    // The kept record doesn't hold a real rank, since SettleBossFight stores -1 in it. The rank is
    // worked out here and written to the response alone.
    list.mutable_mine()->set_rank(BossRankOf(player));
}

void ListBossChampions(Player& player, const pb::ReqWorldBossPlayerRankLith&,
                       pb::ResWorldBossPlayerRankLith& response) {
    constexpr int kChampions = 5;
    for (const auto& rank : BossRanking(player)) {
        if (rank.rank() == kChampions) break;
        const auto* other = FindPerson(rank.player_id());
        // An id that belongs to none of the made-up people must be the player's own.
        Describe(other ? *other : PersonOf(player), response.add_liths()).set_rank(rank.rank());
    }
}

void PushWorldBoss(Player& player) {
    const auto& boss = WorldBossOf(player);
    auto& change = player.Push<pb::S2CNotifyWorldBossChange>();
    change.set_open(boss.open());
    // A closed boss is announced by the flag alone, without mission or status.
    if (!boss.open()) return;
    change.set_mission_id(boss.mission_id());
    change.set_status(boss.status());
}

void ClimbTower(Player& player, int clearedId) {
    auto& boss = WorldBossOf(player);
    // The boss may have changed between the start of the fight and its end. A win over a mission
    // that is no longer the current one must not move the new boss on.
    if (boss.mission_id() != clearedId) return;
    const auto rows = Rows<WorldBossMissionCSVData>();
    const auto next = std::ranges::find(rows, clearedId, &WorldBossMissionCSVDataInfo::PreId);
    // The next mission is the one that names the cleared mission as its predecessor. If there is
    // none, the top is reached and the status becomes finished while the mission id stays.
    next == rows.end() ? boss.set_status(pb::MISSION_STATUS_FINISH) : boss.set_mission_id(next->ID);
    PushWorldBoss(player);
}

void SettleBossFight(int missionId, Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance& page) {
    constexpr int kRose = 1, kStayed = 2;
    std::int64_t hurt = 0;
    for (const auto& enemy : outcome.record.enemy_record()) hurt += enemy.hurt();
    pb::MsgMineWorldBossRank now;
    now.set_rank(-1);
    // The damage is summed in 64 bits and clamped, because the message field is narrower than the
    // sum may be.
    SetBossResult(now, Row<WorldBossMissionCSVData>(missionId).Layer, outcome.won, std::max(outcome.record.turn(), 0),
                  static_cast<int>(std::clamp<std::int64_t>(hurt, 0, std::numeric_limits<int>::max())));

    const auto copy = [](const pb::MsgMineWorldBossRank& result, pb::MsgWorldBossItem& item) {
        item.set_layer(result.layer());
        item.set_turn(result.turn());
        item.set_hurt(result.hurt());
    };
    auto& best = BestBossFight(player);
    auto& figures = *page.mutable_world_boss();
    copy(now, *figures.mutable_now());
    // The history must be copied before the best result is replaced, or it would show the new
    // fight. It is left out on the first fight, when the layer is still 0.
    if (best.layer() > 0) copy(best, *figures.mutable_history());
    // Taken before the best result changes, for comparison with the rank afterwards. Before the
    // first fight it is -1, so that fight always counts as a rise.
    const int rankBefore = BossRankOf(player);
    if (MeritOf(now) > MeritOf(best)) best = now;
    figures.set_rank(BossRankOf(player));
    figures.set_rank_status(figures.rank() == rankBefore ? kStayed : kRose);
    figures.set_pass(outcome.won);
    if (outcome.won) ClimbTower(player, missionId);
}

void FightWorldBoss(Player& player, const pb::ReqEnterWorldBoss& request, pb::ResEnterWorldBoss& response) {
    const auto& boss = WorldBossOf(player);
    Require(boss.open(), response.MISSION_IS_CLOSE);
    auto team = LineupOf(player, request.group_id(), response.SAND_TABLE_GROUP_NOT_EXSIT,
                         response.SAND_TABLE_GROUP_CARD_NONE, response.ROLE_NOT_SET);
    Borrow(team, request.index(), request.position(), response.PLEASE_SELECT_CORRECT_ASSIST_CARD);
    auto fight = FightOf(pb::DUNGEON_WORLD_BOSS, Row<WorldBossMissionCSVData>(boss.mission_id()), std::move(team));
    // Binds the mission id as it is now, since the boss may have moved on by the time the fight is
    // settled.
    fight.onSettled = std::bind_front(SettleBossFight, boss.mission_id());
    BeginFight(player, std::move(fight));
}

/// The week of the boss that one meets now. It leaves an hour before Monday, so that its champions can be seen until
/// the next one comes.
std::int64_t WeekOfBoss() { return WeekOf(Now() + kHour); }

/// The first wins of the boss that comes are rewarded once more.
void SummonWorldBoss(Player& player, int missionId) {
    const auto& mission = Row<WorldBossMissionCSVData>(missionId);
    // Wins are forgotten for the whole group, because the player climbs through all its missions
    // again.
    for (const auto& row : Rows<WorldBossMissionCSVData>())
        if (row.GroupId == mission.GroupId) ForgetWins(player, FightOf(pb::DUNGEON_WORLD_BOSS, row));
    auto& boss = WorldBossOf(player);
    boss.set_mission_id(mission.ID);
    boss.set_status(pb::MISSION_STATUS_OPEN);
    boss.set_open(true);
    boss.set_system_open(true);
    // In the last hour before Monday this is already the coming week, so a boss opened by command
    // in that hour isn't replaced when Monday comes.
    player.Counter("boss.week") = WeekOfBoss();
    BestBossFight(player).Clear();
    PushWorldBoss(player);
}

void DismissWorldBoss(Player& player, const Rules::Numbers&) {
    // The schedule calls this again and again during the closed hour. Returning here keeps the
    // reward mail from being sent more than once.
    if (!WorldBossOf(player).open()) return;
    WorldBossOf(player).set_open(false);
    MailRankReward<WorldBossRankCSVData>(player, BossRankOf(player), "The world boss has left");
    PushWorldBoss(player);
}

/// The bosses take turns.
int NextWorldBoss(Player& player) {
    const auto rows = Rows<WorldBossMissionCSVData>();
    const int present = Row<WorldBossMissionCSVData>(WorldBossOf(player).mission_id()).GroupId;
    // Takes the first row in table order with a higher group, so groups should ascend and start
    // with their lowest mission. With groups 1 to 3, group 1 leads to 2, and 3 leads back to the
    // first row.
    const auto next = std::ranges::find_if(rows, [&](const auto& row) { return row.GroupId > present; });
    return next == rows.end() ? rows.front().ID : next->ID;
}

void FollowBossSchedule(Player& player) {
    const auto week = player.Counter("boss.week");
    // Dismissal must come before the summons, which clears the best result that the reward is
    // based on. After a long absence both happen in one call; in the last hour of the week, just
    // the first does.
    if (WeekOfBoss() > week) DismissWorldBoss(player, {});
    if (WeekOf() > week) SummonWorldBoss(player, NextWorldBoss(player));
}

const Feature kWorldBoss([](Rules& rules) {
    rules.Answer(ListBossRanks);
    rules.Answer(ListBossChampions);
    rules.Answer(FightWorldBoss);
    rules.Newcomer([](Player& player) { SummonWorldBoss(player, Rows<WorldBossMissionCSVData>().front().ID); });
    rules.Watch(FollowBossSchedule);
    rules.Command("boss_open MISSION", [](Player& player, const Rules::Numbers& n) { SummonWorldBoss(player, n[0]); });
    rules.Command("boss_close", DismissWorldBoss);
});

} // namespace

} // namespace server
