// BattleInitOf of Fights.h: what a client is told of a fight.
#include "framework/util/Chance.h"
#include "server/Records.h"
#include "server/services/Fights.h"
#include "tables/cards/Card.h"
#include "tables/cards/SkillRaise.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"
#include "tables/roles/Role.h"

namespace server {
namespace {

constexpr float kMostActionPoints = 10;

void AddProperty(List<pb::MsgProperty>* list, pb::Property property, auto value) {
    auto& entry = *list->Add();
    entry.set_property(property);
    entry.set_value(static_cast<float>(value));
}

// Leaders, cards and enemies are different message types, hence the template. The new entry is
// returned so that a card can add its raises to it.
pb::MsgFightSkill& AddFightSkill(auto& fighter, int id, int level) {
    auto& skill = *fighter.add_skill();
    skill.set_skill_id(id);
    skill.set_level(level);
    return skill;
}

/// Gives a fighter its attributes. Health and defence belong to the whole side, and the three percentages count
/// nowhere, as on the pages.
void AddAttributes(List<pb::MsgProperty>* list, const ProBox& attributes) {
    constexpr std::array kLeftOut{pb::MaxHP, pb::DP, pb::HPP, pb::APP, pb::DPP};
    // Properties numbered below AP are not sent from here either. A value of 0 gets no entry at
    // all.
    for (int number = pb::AP; number < pb::Property_ARRAYSIZE; ++number) {
        const auto property = static_cast<pb::Property>(number);
        const float value = attributes.Get(property);
        if (value != 0 && !Holds(kLeftOut, property)) AddProperty(list, property, value);
    }
}

/// The leader strikes as hard as the cards do on average, so that its skill grows with the team.
float AttackOfLeader(const Lineup& team) {
    float sum = 0;
    for (const auto& member : team.members) sum += member.attributes.Get(pb::AP);
    // A leader with 100 and cards with 200, 300 and 400 give 100 + 900 / 3 = 400. The divisor is
    // at least 1, so a team without cards leaves the leader its own attack instead of dividing by
    // zero.
    return team.roleAttributes.Get(pb::AP) + sum / static_cast<float>(std::max<size_t>(team.members.size(), 1));
}

void AddLeader(pb::MsgFighterUnit& unit, const Lineup& team) {
    unit.set_type(pb::UNIT_TYPE_ROLE);
    unit.set_uid(team.role.uid());
    auto& leader = *unit.mutable_role_fighter();
    leader.set_role_id(team.role.role_id());
    auto attributes = team.roleAttributes;
    // Only a copy gets the raised attack. The cards are given the leader's own attack, without
    // this average.
    attributes.Set(pb::AP, AttackOfLeader(team));
    AddAttributes(leader.mutable_property(), attributes);
    const auto& level = Row<RoleLevelAttributeCSVData>(CompositeKey(team.role.role_id(), team.role.liking_lv()));
    for (const auto& skill : level.Skills()) AddFightSkill(leader, skill.SkillId, skill.Level);
}

/// What the fetter level of the card adds to a skill: a share of its effect, and one of its chance.
void AddRaise(google::protobuf::RepeatedField<float>* up, const pb::MsgCardInfo& card, int skillId, bool boosted) {
    const auto* level = FindRow<CardFettersUpCSVData>(CompositeKey(card.def_id(), card.fetters_lv()));
    const Ints& skills = Row<CardCSVData>(card.def_id()).SkillIds();
    // The place is counted in the card's row of the table, not in the card's own list, because
    // NewCard skips empty ids and the two can differ. A skill that the row lacks gets the place
    // after the last one.
    const auto place = std::ranges::find(skills, skillId) - skills.begin();
    const SkillRaise raise = level ? RaiseOf(*level, place, boosted) : SkillRaise();
    // Each call adds exactly two values, first the effect and then the chance, and only their
    // order tells them apart.
    up->Add(raise.effect);
    up->Add(MiscUtil::Share(raise.chance, MiscUtil::RANDOM_DENOMINATOR));
}

/// A card has the leader's attributes on top of its own.
void AddCardFighter(pb::MsgFighterUnit& unit, const Lineup::Member& member, const ProBox& leader) {
    unit.set_type(pb::UNIT_TYPE_CARD);
    unit.set_uid(member.card.uid());
    auto& fighter = *unit.mutable_card_fighter();
    fighter.set_card_id(member.card.def_id());
    fighter.set_pos(member.position);
    auto attributes = member.attributes;
    // Merged into a copy, since AddSide and AttackOfLeader need the members' attributes without
    // the leader's share.
    attributes.Merge(leader);
    AddAttributes(fighter.mutable_property(), attributes);
    for (const auto& skill : member.card.skills()) {
        auto& up = *AddFightSkill(fighter, skill.skill_id(), skill.skill_lv()).mutable_up();
        AddRaise(up.mutable_normal(), member.card, skill.skill_id(), false);
        AddRaise(up.mutable_boost(), member.card, skill.skill_id(), true);
    }
}

/// The whole side shares its health and defence.
void AddSide(pb::MsgAtkerFormation& side, const Lineup& team, int actionPoints) {
    AddLeader(*side.mutable_role_unit(), team);
    // Starts with the leader and adds each card's own attributes, so the leader counts once. A
    // leader with 1000 health and cards with 2000 and 3000 give 6000; with the merged attributes
    // of the fighters it would be 8000.
    auto sum = team.roleAttributes;
    for (const auto& member : team.members) {
        AddCardFighter(*side.add_cart_units(), member, team.roleAttributes);
        sum.Merge(member.attributes);
    }
    auto* shared = side.mutable_player_pros();
    AddProperty(shared, pb::MaxHP, sum.Get(pb::MaxHP));
    AddProperty(shared, pb::HP, sum.Get(pb::MaxHP));
    AddProperty(shared, pb::DP, sum.Get(pb::DP));
    AddProperty(shared, pb::MaxAp, kMostActionPoints);
    AddProperty(shared, pb::CurAp, actionPoints);
}

void AddWave(pb::MsgTurn& wave, const EnemyTeamCSVDataInfo& team, int firstUid) {
    wave.set_enemy_team_id(team.ID);
    // The positions run parallel to the enemy ids. A list that is too short, or an entry that is
    // not a number, throws below.
    const auto positions = Split(team.Positions, ";");
    for (size_t i = 0; i < team.EnemyIdsInts().size(); ++i) {
        const auto& row = Row<EnemyCSVData>(team.EnemyIdsInts()[i]);
        auto& unit = *wave.add_unit();
        unit.set_type(pb::UNIT_TYPE_MONSTER);
        unit.set_uid(firstUid + static_cast<int>(i));
        auto& enemy = *unit.mutable_monster_fighter();
        // The row is looked up by the id in the team, but the client is told the row's TmplID.
        enemy.set_enemy_id(row.TmplID);
        enemy.set_pos(ParseNumber<int>(positions.at(i)).value());
        const std::pair<pb::Property, int> values[] = {{pb::MaxHP, row.MaxHP}, {pb::HP, row.MaxHP}, {pb::AP, row.AP},
                                                       {pb::DP, row.DP},       {pb::CP, row.CP},    {pb::Hit, row.Hit},
                                                       {pb::Ev, row.Ev}};
        // Unlike cards, enemies keep health and defence for themselves, and values of 0 are sent
        // too.
        for (const auto& [property, value] : values) AddProperty(enemy.mutable_property(), property, value);
        for (const int skill : row.SkillInts()) AddFightSkill(enemy, skill, 1);
    }
}

} // namespace

pb::S2CNotifyPveBattleInit BattleInitOf(int stageId, const Lineup& team) {
    const auto& stage = Row<StageCSVData>(stageId);
    pb::S2CNotifyPveBattleInit init;
    init.set_stage_id(stageId);
    AddSide(*init.mutable_atker(), team, stage.InitialAP);
    auto& enemies = *init.mutable_defenr();
    for (const int wave : stage.EnemyFormationInts()) {
        // Worked out before add_turn, because the order in which arguments are evaluated is not
        // fixed and the new wave would change turn_size. The first wave has the uids 1000, 1001
        // and so on, the second starts at 2000. They stay distinct as long as a wave has at most
        // 1000 enemies.
        const int firstUid = 1000 * (enemies.turn_size() + 1);
        AddWave(*enemies.add_turn(), Row<EnemyTeamCSVData>(wave), firstUid);
    }
    return init;
}

} // namespace server
