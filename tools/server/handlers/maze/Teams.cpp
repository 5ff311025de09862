// The fights of a maze, and the items and revivals that keep its teams going.
#include "server/handlers/maze/Exploration.h"
#include "server/services/Fights.h"

namespace server {

namespace {

/// Shares in the tables are parts of this.
constexpr int kWholeShare = 10000;

int EffectOf(const MarzeItemCSVDataInfo& item) { return ParseNumber<int>(item.UseEffect).value(); }

pb::MsgProperty& PropertyIn(List<pb::MsgProperty>* list, pb::Property property) {
    // The result of Find is used unchecked, so the property must be in the list.
    return *Find(list, &pb::MsgProperty::property, property);
}

void ScaleProperty(List<pb::MsgProperty>* list, pb::Property property, float factor) {
    auto& entry = PropertyIn(list, property);
    // Rounding up keeps a small positive value above 0: 1001 * 0.5 gives 501, and a nearly fallen
    // team still enters with at least 1 health.
    entry.set_value(std::ceil(entry.value() * factor));
}

void WeakenMonsters(pb::MsgDefenrFormation& monsters) {
    const auto items = Rows<MarzeItemCSVData>();
    // The box stores only a flag, so the strength comes from the first item row of this type. A
    // UseEffect of 2000 leaves a factor of 0.8, and an HP of 1001 becomes 801.
    const auto item = std::ranges::find(items, pb::MARZE_ITEM_MONSTER_REDUCE, &MarzeItemCSVDataInfo::ItemType);
    const float factor = 1 - MiscUtil::Share(EffectOf(*item), kWholeShare);
    for (auto& wave : *monsters.mutable_turn())
        for (auto& unit : *wave.mutable_unit())
            for (const auto property : {pb::MaxHP, pb::HP, pb::AP})
                ScaleProperty(unit.mutable_monster_fighter()->mutable_property(), property, factor);
}

/// Gives a fight the health and action points that the team has left, its morale and its buffs.
void CarryIntoFight(const pb::MsgMarzeMapInfo& map, const pb::MsgMarzeGroupAttributeInfo& team,
                    pb::S2CNotifyPveBattleInit& init) {
    auto& side = *init.mutable_atker();
    // MaxHP stays as it is, so the damage from earlier fights shows. A team at 250,000 of
    // 1,000,000 turns 8000 HP into 2000.
    ScaleProperty(side.mutable_player_pros(), pb::HP, MiscUtil::Share(team.hp(), kFullTeamHealth));
    PropertyIn(side.mutable_player_pros(), pb::CurAp).set_value(static_cast<float>(team.ap()));

    // A penalty of 1500 scales the AP of each card unit by 0.85.
    const int penalty = MoralePenalty(DiscreteCSVData::Instance().GetMoraleAttributeLower(), map.morale());
    for (auto& unit : *side.mutable_cart_units())
        ScaleProperty(unit.mutable_card_fighter()->mutable_property(), pb::AP,
                      1 - MiscUtil::Share(penalty, kWholeShare));
    for (const auto& active : map.buff()) {
        // Buffs whose Effect is no number, or 0, add nothing to the fight, yet WearOffBuffs still
        // counts them down.
        const int effect = ParseNumber<int>(Row<MarzeBuffCSVData>(active.buff_id()).Effect).value_or(0);
        if (effect == 0) continue;
        auto& buff = *init.add_buffs();
        buff.set_buff_id(effect);
        buff.set_num(0); // for the whole side
    }
}

/// A buff lasts for so many fights.
void WearOffBuffs(Player& player) {
    auto* buffs = Mazes(player).mutable_map()->mutable_buff();
    for (auto& buff : *buffs) {
        buff.set_turn(buff.turn() - 1);
        if (buff.turn() > 0)
            *player.Push<pb::S2CNotifyMarzeBuffChange>().add_buff() = buff;
        else
            player.Push<pb::S2CNotifyMarzeBuffRemove>().add_buff_id(buff.buff_id());
    }
    // Spent buffs are erased after the loop, because removing them inside it would disturb the
    // iteration.
    Erase(buffs, &pb::MsgMarzeBuff::turn, 0);
}

// Builds a fight from the mission on the current box and ties its settlement back to the maze. The
// state of the exploration is written into the init message only after BeginFight has returned it.
void EnterMazeFight(Player& player, const pb::ReqEnterMarzeMission& request, pb::ResEnterMarzeMission& response) {
    const int index = request.index(), noFight = response.BOX_HAVE_NONE_MISSION;
    const auto& box = CurrentMazeBox(player, noFight);
    const auto& func = Need(FuncOf(box, pb::MARZE_FUNC_MISSION), noFight);
    const auto& mission = Row<MarzeMissionCSVData>(func.Params->at(0));
    const auto& team = Need(FindMazeTeam(player, index), response.GROUP_NOT_EXSIT);
    const auto& state = MazeTeamState(player, index, response.GROUP_CARD_CANNOT_BE_NONE);
    Require(state.hp() > 0, response.GROUP_CANNOUT_FIGHT);

    pb::MsgGroupInfo group;
    group.set_role_id(team.role_id());
    for (int position = 1; const auto uid : team.card_uids()) {
        auto& place = *group.add_card_id();
        place.set_index(position++);
        place.set_card_id(uid);
    }
    auto fight = FightOf(pb::DUNGEON_MARZE, mission, LineupOf(player, group));
    Require(!fight.team.members.empty(), response.GROUP_CARD_CANNOT_BE_NONE);
    Require(fight.team.HasRole(), response.GROUP_ROLE_NOT_EXSIT);

    auto fresh = BattleInitOf(fight.stageId, fight.team);
    // The maximum is read from an init message built before any maze state is applied. The
    // settlement measures the remaining health against it.
    const float fullHealth = PropertyIn(fresh.mutable_atker()->mutable_player_pros(), pb::MaxHP).value();
    // Taken out of the fight, so the settlement below decides where it goes: into Gather on a win,
    // nowhere on a defeat.
    const auto reward = std::exchange(fight.fixedReward, std::nullopt);
    // Runs when the fight is settled, so it captures values and a pointer to the table row, and
    // looks up the team and the box anew instead of keeping references into the map.
    fight.onSettled = [=, func = &func](Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance& page) {
        // Without a map there is no team to update, and the lookup below would refuse.
        if (!Mazes(player).has_map()) return;
        auto& after = MazeTeamState(player, index, noFight);
        // With 3200 of 8000 health left, this gives 400,000.
        const auto left =
            std::lround(MiscUtil::Share(outcome.record.atker_hp().end_battle_hp(), fullHealth) * kFullTeamHealth);
        // Between two fights the team rests until it has at least as many points as it set out with.
        const int rested = Row<MarzeCSVData>(Mazes(player).explore_marze_id()).InitAp;
        after.set_ap(std::max(outcome.record.ap().left_ap(), rested));
        // A winner keeps at least 1, since a share that rounds to 0 would mark the team as fallen.
        // A defeat sets 0, and healing items are then refused until a revival.
        SetTeamHealth(player, after, outcome.won ? std::max(left, 1L) : 0);
        // Comes before the exit for a defeat, so a lost fight uses up a turn too.
        WearOffBuffs(player);
        if (!outcome.won) return;
        Gather(player, reward);
        *page.mutable_fixed_reward() = ToMessage(reward);
        FinishFunc(player, CurrentMazeBox(player, noFight), *func);
    };
    auto& init = BeginFight(player, std::move(fight));
    CarryIntoFight(Mazes(player).map(), state, init);
    if (box.monster_reduce()) WeakenMonsters(*init.mutable_defenr());
}

void UseOnTeam(Player& player, const MarzeItemCSVDataInfo& item, int index) {
    using Result = pb::ResUseMarzeItem;
    auto& team = MazeTeamState(player, index, Result::TEAM_NOT_EXSIT);
    // Revival and healing exclude each other by health: one needs exactly 0, the other a value
    // between 0 and full.
    if (item.ItemType == pb::MARZE_ITEM_TEAM_REVIVE) {
        Require(team.hp() == 0, Result::NO_TEAM_REVIVE);
    } else {
        Require(team.hp() > 0, Result::TEAM_CANNOT_USE_HP);
        Require(team.hp() < kFullTeamHealth, Result::TEAM_HP_MAX);
    }
    // kFullTeamHealth / kWholeShare is 100, so an effect of 3000 adds 300,000. SetTeamHealth cuts
    // off what exceeds full health.
    SetTeamHealth(player, team, team.hp() + EffectOf(item) * (kFullTeamHealth / kWholeShare));
}

void UseOnBox(Player& player, const MarzeItemCSVDataInfo& item, int boxId) {
    using Result = pb::ResUseMarzeItem;
    auto& box = MazeBox(player, boxId, Result::BOX_NOT_EXSIT);
    if (item.ItemType == pb::MARZE_ITEM_TRAP_DESTORY)
        return FinishFunc(player, box, Need(FuncOf(box, pb::MARZE_FUNC_TRAP), Result::BOX_NOT_EXSIT_TRAP));

    const auto& fight = Need(FuncOf(box, pb::MARZE_FUNC_MISSION), Result::BOX_FUNC_NOT_MATCH);
    Require(Row<MarzeMissionCSVData>(fight.Params->at(0)).Type != pb::MARZE_MISSION_BOSS,
            Result::BOSS_MISSION_CANNOT_USE_MONSTER_REDUCE);
    Require(!box.monster_reduce(), Result::BOX_CANNOUT_USE_MONSTER_REDUCE_REPEAT);
    // Only noted on the box here. The monsters are weakened when EnterMazeFight sets up the fight
    // and finds the flag.
    box.set_monster_reduce(true);
    player.Push<pb::S2CNotifyMarzeBoxUseMonsterReduce>().set_box_id(boxId);
}

void UseMazeItem(Player& player, const pb::ReqUseMarzeItem& request, pb::ResUseMarzeItem& response) {
    const auto& item = Row<MarzeItemCSVData>(request.item_id(), response.ITEM_CONF_NOT_EXIST);
    const auto& map = MazeMap(player, response.ITEM_USE_ERROR);
    Pay(player, Resource().AddMarzeItem(item.ID, 1), response.ITEM_NOT_ENOUGH);
    // The type decides which field of the request counts: index for a team, box_id for a box,
    // neither for morale.
    switch (item.ItemType) {
        case pb::MARZE_ITEM_TYPE_MORALE_RECOVER:
            Require(map.morale() < Setting("MARZE_SINGLE_GROUP_MAX_MORALE"), response.MORALE_IS_MAX);
            return AddMorale(player, EffectOf(item));
        case pb::MARZE_ITEM_HP_RECOVER:
        case pb::MARZE_ITEM_TEAM_REVIVE:
            return UseOnTeam(player, item, request.index());
        case pb::MARZE_ITEM_MONSTER_REDUCE:
        case pb::MARZE_ITEM_TRAP_DESTORY:
            return UseOnBox(player, item, request.box_id());
        default:
            Refuse(response.ITEM_USE_ERROR);
    }
}

void ReviveMazeTeam(Player& player, const pb::ReqReviveMarzeGroup& request, pb::ResReviveMarzeGroup& response) {
    auto& map = MazeMap(player, response.NO_TEAM_REVIVE);
    auto& team = MazeTeamState(player, request.index(), response.TEAM_NOT_EXSIT);
    Require(team.hp() == 0, response.TEAM_CANNOT_REVIVE);
    // The price follows from the revivals so far in this exploration, whichever team they were
    // for, so the count rises only after the cost is fixed. A cost of 0 skips the payment.
    const int cost = ReviveCost(*DiscreteCSVData::Instance().MARZE_REVIVE_DIAMOND_CONSUME, map.revive_count());
    if (cost > 0) Pay(player, Gems(cost), response.DIAMOND_NOT_ENOUGH);
    SetTeamHealth(player, team, kFullTeamHealth);
    map.set_revive_count(map.revive_count() + 1);
    response.set_index(team.index());
    response.set_use_count(map.revive_count());
}

const Feature kMazeTeamsAndFights([](Rules& rules) {
    rules.Answer(EnterMazeFight);
    rules.Answer(UseMazeItem);
    rules.Answer(ReviveMazeTeam);
});

} // namespace

} // namespace server
