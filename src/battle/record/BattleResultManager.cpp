/*
 * Builds the record of a fight out of the events that the fight posts. Init empties the record,
 * takes the starting values from the blackboard and registers the handlers; after that each
 * handler folds one report into a sum, a maximum, a minimum or an entry found by its key. Uses of
 * skills come in by a direct call to UpdateSkillUseCount instead. The turn event leads the others:
 * it raises the turn number by which the hurt of the enemies is split, and opens the entry into
 * which the combo factors go.
 */
#include "battle/record/BattleResultManager.h"

#include "battle/BattleDataBorad.h"
#include "battle/BattleEvents.h"
#include "battle/skills/SkillDataEx.h"
#include "engine/base/Numbers.h"

namespace game {
namespace {

/// The first entry that fits, or else a new one.
template <class Entry>
Entry& EntryOf(google::protobuf::RepeatedPtrField<Entry>* entries, std::predicate<const Entry&> auto fits) {
    // A new entry has default fields, so the caller must write the key into it, or the next search
    // won't find it.
    const auto found = std::find_if(entries->begin(), entries->end(), fits);
    return found != entries->end() ? *found : *entries->Add();
}

/// To the last number, or as a new one while there are fewer than `count`.
void AddTo(google::protobuf::RepeatedField<int>* numbers, int count, int amount) {
    // A call adds one number at the most: with one number and a count of 3, the amount goes into a
    // second. A count of 0 still makes the first, so that there is a last one to add to.
    if (numbers->size() < std::max(count, 1)) numbers->Add(0);
    int& last = *numbers->rbegin();
    last = ClampedSum(last, amount);
}

} // namespace

void BattleResultManager::Init() {
    isWin = false;
    battleRecord.Clear();
    // UpDataLowHp only ever lowers this, so it has to start at full health; from the cleared 0 it
    // could not show a minimum.
    battleRecord.set_low_hp(Board().MaxHP);
    battleRecord.mutable_ap()->set_left_ap(Board().CurAp);
    battleRecord.mutable_atker_hp()->set_end_battle_hp(0);

    Listen(msg::MgrToData_TurnTime, &BattleResultManager::UpDataTurnTime);
    Listen(msg::MgrToData_PerRound, &BattleResultManager::UpdateComBoDouble);
    Listen(msg::MgrToUI_UpdateHp, &BattleResultManager::UpDataLowHp);
    Listen(msg::MgrToData_ComboTime, &BattleResultManager::UpDataComboTime);
    Listen(msg::MgrToData_EnemyHurtTime, &BattleResultManager::UpDataEnemyHurtTime);
    Listen(msg::MgrToData_EnemyCurHp, &BattleResultManager::UpDataEnemyCurHp);
    Listen(msg::MgrToData_PlayerHurt, &BattleResultManager::UpdatePlayerHurt);
    Listen(msg::MgrToUI_RecoverAp, &BattleResultManager::UpdateAp);
    Listen(msg::MgrToData_LimitSkillUseCount, &BattleResultManager::UpdateLimitedUses);
    Listen(msg::MgrToData_LimitSkillApUp, &BattleResultManager::UpdateSkillUseApUp);
    Listen(msg::MgrToData_EnemyPerTotalHurt, &BattleResultManager::EnemyPerTotalHurt);
    Listen(msg::MgrToData_PlayerPerTotalHurt, &BattleResultManager::PlayerPerTotalHurt);
}

void BattleResultManager::UpdateSkillUseCount(const SkillDataEx& skill, int count) {
    const auto& row = skill.SkillData;
    // The level is part of the key: the same skill used at two levels gets two entries.
    auto& uses = EntryOf(battleRecord.mutable_skill(),
                         [&](const auto& entry) { return entry.skill_id() == row.ID && entry.lv() == row.Level; });
    uses.set_skill_id(row.ID);
    uses.set_lv(row.Level);
    uses.set_num(uses.num() + count);
}

int BattleResultManager::EnemyHurt() const {
    int sum = 0;
    for (const auto& enemy : battleRecord.enemy_record()) sum = ClampedSum(sum, enemy.hurt());
    return sum;
}

void BattleResultManager::Listen(std::string_view name, void (BattleResultManager::*handler)(const Event&)) {
    // The object is bound here, which leaves the bus a callable that takes just the event.
    EventManager::Instance().RegisterEventMsg(name, this, std::bind_front(handler, this));
}

void BattleResultManager::UpDataTurnTime(const Event&) {
    const auto& board = Board();
    battleRecord.set_turn(battleRecord.turn() + 1);
    // Turns are also counted for each wave. When CurWellenIndex becomes 2 while there is one
    // number, a second starts at 0 and becomes 1; the next turn makes it 2.
    AddTo(battleRecord.mutable_turn_huihe(), board.CurWellenIndex, 1);

    auto& health = *battleRecord.mutable_atker_hp();
    // XOR with the same Params gives the health back: 1000 ^ 7 is 1007, and 1007 ^ 7 is 1000.
    const int combined = board.CurTotalHP ^ board.Sent().Params;
    // An end of -1 marks a turn that is still open. It is closed with the value at which the new
    // turn starts, so this must come before the new entry is added.
    if (auto& turns = *health.mutable_huihe_hp(); !turns.empty() && turns.rbegin()->end_hp() == -1)
        turns.rbegin()->set_end_hp(combined);
    auto& turn = *health.add_huihe_hp();
    turn.set_start_hp(combined);
    turn.set_end_hp(-1);
    health.set_end_battle_hp(board.CurTotalHP);
}

void BattleResultManager::UpdateComBoDouble(const Event& event) {
    auto& turns = *battleRecord.mutable_atker_hp()->mutable_huihe_hp();
    // A combo may be reported before the first turn has opened an entry.
    if (turns.empty()) turns.Add();
    // A factor of 1.5 with Params of 3 is noted as 450.
    turns.rbegin()->add_max_combo_hurt_ratio(
        RoundUp(event.Data<float>() * 100 * static_cast<float>(Board().Sent().Params)));
}

void BattleResultManager::UpDataLowHp(const Event&) {
    // The payload is not read, so the blackboard must hold the new health before the event is
    // posted.
    battleRecord.set_low_hp(std::min(battleRecord.low_hp(), Board().CurShowHP));
}

void BattleResultManager::UpDataComboTime(const Event& event) {
    const int length = event.Data<pb::MsgComboRecord>().combo();
    // Counts how often each length was reported: 3, 5 and 3 give one entry for 3 with a num of 2,
    // and one for 5 with a num of 1.
    auto& combo = EntryOf(battleRecord.mutable_combo(), [&](const auto& entry) { return entry.combo() == length; });
    combo.set_combo(length);
    combo.set_num(combo.num() + 1);
}

void BattleResultManager::UpDataEnemyHurtTime(const Event& event) {
    const auto* hit = event.Find<pb::MsgEnemyRecord>();
    if (!hit) return;
    // Widened before abs, because the lowest int has no positive counterpart among the ints.
    const int hurt = ClampedSum(0, std::abs(std::int64_t{hit->hurt()}));
    auto& enemy = EnemyOf(*hit);
    enemy.set_hurt(ClampedSum(enemy.hurt(), hurt));
    // Before the first turn the count is 0 and a first number is made all the same; turn 1 then
    // goes on adding to it.
    AddTo(battleRecord.mutable_turn_enemy_hurt(), battleRecord.turn(), hurt);
    // Posted last, so that whoever answers it reads the new sums.
    PostBattleEvent(msg::MgrToUI_FreshCurrentDamage);
}

void BattleResultManager::UpDataEnemyCurHp(const Event& event) {
    const auto& report = event.Data<pb::MsgEnemyRecord>();
    EnemyOf(report).set_cur_hp(report.cur_hp());
}

void BattleResultManager::UpdatePlayerHurt(const Event& event) {
    // A running sum, whatever the name of the field suggests: 30 and then 20 give 50.
    battleRecord.set_player_max_hurt(ClampedSum(battleRecord.player_max_hurt(), event.Data<int>()));
}

void BattleResultManager::UpdateAp(const Event& event) {
    auto& ap = *battleRecord.mutable_ap();
    // Only spending counts: a change of -3 adds 3, a gain of 2 adds nothing. What is left is read
    // from the blackboard in both cases.
    ap.set_use_ap(ClampedSum(ap.use_ap(), -std::int64_t{std::min(event.Data<int>(), 0)}));
    ap.set_left_ap(Board().CurAp);
}

void BattleResultManager::UpdateLimitedUses(const Event& event) {
    const auto& report = event.Data<pb::MsgCardSkillRstCountAp>();
    // Shares its entry with UpdateSkillUseApUp; each of the two writes its own field and leaves
    // the other's alone.
    LimitedSkillOf(report).set_count(report.count());
}

void BattleResultManager::UpdateSkillUseApUp(const Event& event) {
    const auto& report = event.Data<pb::MsgCardSkillRstCountAp>();
    LimitedSkillOf(report).set_ap(report.ap());
}

void BattleResultManager::EnemyPerTotalHurt(const Event& event) {
    battleRecord.set_one_player_hurt(std::max(battleRecord.one_player_hurt(), event.Data<int>()));
}

void BattleResultManager::PlayerPerTotalHurt(const Event& event) {
    const auto& hit = event.Data<CardHurt>();
    battleRecord.set_one_enemy_max_hurt(std::max(battleRecord.one_enemy_max_hurt(), hit.hurt));
    auto& card = EntryOf(battleRecord.mutable_hurts(), [&](const auto& entry) { return entry.uid() == hit.uid; });
    card.set_uid(hit.uid);
    // The highest report of the card is kept, not the sum: 120 and then 80 leave 120.
    card.set_hurt(std::max(card.hurt(), hit.hurt));
}

pb::MsgEnemyRecord& BattleResultManager::EnemyOf(const pb::MsgEnemyRecord& report) {
    // Both ids have to match, so another monster under the same uid gets an entry of its own.
    auto& enemy = EntryOf(battleRecord.mutable_enemy_record(), [&](const auto& entry) {
        return entry.uid() == report.uid() && entry.monster_id() == report.monster_id();
    });
    enemy.set_uid(report.uid());
    enemy.set_monster_id(report.monster_id());
    return enemy;
}

pb::MsgCardSkillRstCountAp& BattleResultManager::LimitedSkillOf(const pb::MsgCardSkillRstCountAp& report) {
    auto& skill = EntryOf(battleRecord.mutable_rst_count_ap(),
                          [&](const auto& entry) { return entry.skill_id() == report.skill_id(); });
    skill.set_skill_id(report.skill_id());
    return skill;
}

} // namespace game
