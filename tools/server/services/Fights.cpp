/*
 * Carries a fight from its start to its result page. BeginFight saves what the request has paid
 * and stores the fight under a new id, and SettleFight accepts a result for that id alone. Settle
 * works out stars, rewards and reports, and WinAtOnce uses it too, without a stored fight. The
 * finished page stays with the fight, so a repeated result is answered without a second reward.
 * The saved price is cleared by a result or by giving up, and refunded by DropFight.
 */
#include "server/services/Fights.h"

#include "server/Handler.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"

namespace server {

struct RunningFight {
    std::int64_t id = 0;
    Fight fight;
    /// Once it is settled. It is kept since the connection may break before the client has it.
    std::optional<pb::S2CNotifyBalance> balance;
};

namespace {

// The key joins dungeon, mission and condition, as in "star.1.101.3", so the same condition counts
// separately in each mission. The reference lets callers set the mark as well as read it.
std::int64_t& EarnedStar(Player& player, const Fight& fight, int conditionId) {
    return player.Counter(fmt::format("star.{}.{}.{}", int{fight.dungeon}, fight.missionId, conditionId));
}

/// Returns the conditions that have ever been met.
Ints AwardStars(Player& player, const Fight& fight, const std::function<bool(int)>& met,
                pb::S2CNotifyBalance& balance) {
    Ints stars;
    for (size_t i = 0; i < fight.starConditions.size(); ++i) {
        const int id = fight.starConditions[i];
        // An unused slot is skipped but keeps its place, because conditions and rewards match by
        // index: with conditions {5, 0, 7}, the reward of 7 is the one at index 2.
        if (id <= 0) continue;
        auto& earned = EarnedStar(player, fight, id);
        auto& entry = *balance.add_pass_condition();
        entry.set_id(id);
        entry.set_complete(met(id));
        // This has to be read before the mark is set below, or no star would ever count as new.
        entry.set_first(entry.complete() && earned == 0);
        if (entry.complete()) earned = 1;
        if (earned != 0) stars.push_back(id);
        if (entry.first() && i < fight.starRewards.size())
            *entry.mutable_reward() = Grant(player, fight.starRewards[i]);
    }
    return stars;
}

/// Each of the player's own cards gets all of the experience.
void TrainCards(Player& player, const Lineup& team, int exp, pb::S2CNotifyBalance& balance) {
    for (const auto& member : team.members) {
        auto* card = FindCard(player, member.card.uid());
        // Members that aren't among the player's own cards get neither experience nor an entry on
        // the page.
        if (!card) continue;
        auto& entry = *balance.add_cards();
        entry.set_uid(card->uid());
        entry.set_old_lv(card->level());
        if (exp > 0) AddCardExp(player, *card, exp);
        entry.set_now_lv(card->level());
    }
}

void AwardWin(Player& player, const Fight& fight, bool first, pb::S2CNotifyBalance& balance) {
    // From here on an absent first reward means either that there is none or that the mission was
    // won before.
    const auto firstReward = first ? fight.firstReward : std::nullopt;
    if (firstReward) *balance.mutable_first_reward() = Grant(player, firstReward);
    if (fight.fixedReward) *balance.mutable_fixed_reward() = Grant(player, fight.fixedReward);
    const auto* stage = FindRow<StageCSVData>(fight.stageId);
    if (const auto drop = RollDrop(player, stage ? stage->DropId : 0); !drop.Empty())
        *balance.mutable_drop_reward() = Grant(player, drop);
    // Experience from the drop isn't included. With 100 in the first reward and 50 in the fixed
    // one, each card gets 150 on the first win and 50 later.
    const auto all = Resource().Merge(firstReward).Merge(fight.fixedReward);
    TrainCards(player, fight.team, all.FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_CARD_EXP), balance);
}

void ReportWin(Player& player, const Fight& fight) {
    if (const auto* stage = FindRow<StageCSVData>(fight.stageId))
        for (const int wave : stage->EnemyFormationInts())
            for (const int enemy : Row<EnemyTeamCSVData>(wave).EnemyIdsInts())
                Report(player, pb::KILL_MONSTER_NUM, {enemy});
    Report(player, pb::PASS_MISSION, {fight.dungeon, fight.missionId});
    Report(player, pb::PASS_MISSION_COUNT, {fight.dungeon});
}

pb::S2CNotifyBalance Settle(Player& player, const Fight& fight, FightOutcome outcome,
                            const std::function<bool(int)>& earnsStar) {
    pb::S2CNotifyBalance balance;
    balance.set_win(outcome.won);
    // This must come before ReportWin, whose PASS_MISSION report is what HasWon looks for.
    outcome.firstWin = outcome.won && !HasWon(player, fight.dungeon, fight.missionId);
    outcome.stars = AwardStars(player, fight, earnsStar, balance);
    if (outcome.won) {
        AwardWin(player, fight, outcome.firstWin, balance);
        ReportWin(player, fight);
    }
    // The callback runs last, so it sees the final outcome and can still change the page before it
    // is stored or sent.
    if (fight.onSettled) fight.onSettled(player, outcome, balance);
    return balance;
}

/// What the running fight has cost, until it has a result. It is saved, unlike the fight.
pb::MsgReward& PriceOfFight(Player& player) { return player.Kept<pb::MsgReward>("fight.price"); }

} // namespace

pb::S2CNotifyPveBattleInit& BeginFight(Player& player, Fight fight) {
    // An earlier fight is dropped first, so that its price is refunded before the new one
    // overwrites it.
    DropFight(player);
    PriceOfFight(player) = ToMessage(player.outbox.paid);
    // The reference is to the pushed message itself, so changes by the caller reach the client.
    // The stage and team are read here, before the fight is moved away below.
    auto& init = player.PushAfter<pb::S2CNotifyPveBattleInit>() = BattleInitOf(fight.stageId, fight.team);
    init.set_fight_id(player.NewUid());
    Report(player, pb::ENTER_DUNGEON, {fight.dungeon, fight.missionId});
    player.fight = std::make_shared<RunningFight>(RunningFight{init.fight_id(), std::move(fight), {}});
    return init;
}

void GiveUpFight(Player& player) {
    PriceOfFight(player).Clear();
    player.fight = nullptr;
}

void DropFight(Player& player) {
    // The price is emptied as it is read, so a second call finds nothing to refund.
    Grant(player, ToResource(std::exchange(PriceOfFight(player), {})));
    player.fight = nullptr;
}

void SettleFight(Player& player, const pb::C2SNotifyBattleResult& result) {
    if (!player.fight || player.fight->id != result.fight_id()) {
        // The client waits for an answer, and this one leads it back to the city.
        player.Push<pb::S2CNotifyExitBattle>();
        return;
    }
    // Settling works on a copy, so the stored fight stays unsettled until the page is complete,
    // and a callback that replaces player.fight can't destroy the fight in use.
    auto running = *player.fight;
    if (!running.balance) {
        const auto earnsStar = [&](int id) {
            return result.win() && EarnsStar(id, running.fight.team, result.record());
        };
        // Settle fills in the first win and the stars, which are left empty here.
        running.balance = Settle(player, running.fight, {result.win(), false, {}, result.record()}, earnsStar);
        running.balance->set_fight_id(running.id);
        // After a result, even a loss, there is no refund.
        PriceOfFight(player).Clear();
    }
    player.Push<pb::S2CNotifyBalance>() = *running.balance;
    player.fight = std::make_shared<RunningFight>(std::move(running));
}

pb::S2CNotifyBalance WinAtOnce(Player& player, const Fight& fight) {
    return Settle(player, fight, {true, false, {}, {}}, [](int) { return true; });
}

bool HasWon(const Player& player, pb::DungeonType dungeon, int missionId) {
    return player.tallies.contains({pb::PASS_MISSION, dungeon, missionId});
}

void ForgetWins(Player& player, const Fight& fight) {
    Forget(player, pb::PASS_MISSION, {fight.dungeon, fight.missionId});
    for (const int id : fight.starConditions) EarnedStar(player, fight, id) = 0;
}

bool IsFighting(const Player& player) { return player.fight && !player.fight->balance; }

pb::S2CNotifyRoleInFight FightState(const Player& player) {
    pb::S2CNotifyRoleInFight state;
    // A settled fight still counts as in, unlike in IsFighting, so that the client can send its
    // result again and get the page.
    state.set_in(player.fight != nullptr);
    if (player.fight) state.set_fight_id(player.fight->id);
    return state;
}

} // namespace server
