/*
 * Takes in what the server sends about a fight, and keeps the values that change while it runs.
 * ReceivBattleInfo makes every check that can refuse a message before it stores anything, so a
 * refused one leaves the former data alone. The methods for action points, shield, health and
 * combo keep their values in range or report changes to the UI by events; SubHp posts none and
 * returns whether the side has fallen.
 */
#include "battle/BattleDataBorad.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/BattlePreload.h"
#include "battle/skills/SkillPlayer.h"
#include "engine/base/Numbers.h"
#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"
#include "tables/Descriptions.h"
#include "tables/cards/Card.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"
#include "tables/roles/Role.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

using FighterUnits = google::protobuf::RepeatedPtrField<pb::MsgFighterUnit>;

/// The table names the first one that it lacks.
bool AllUnitsAreKnown(const pb::S2CNotifyPveBattleInit& init) {
    const auto& side = init.atker();
    // A side without a role passes, but a role that is sent must be in the table.
    if (side.has_role_unit() && !RoleCSVData::Instance().getInfoByID(side.role_unit().role_fighter().role_id()))
        return false;
    for (const auto& unit : side.cart_units())
        if (!CardCSVData::Instance().getInfoByID(unit.card_fighter().card_id())) return false;
    for (const auto& wave : init.defenr().turn())
        for (const auto& unit : wave.unit())
            if (!EnemyCSVData::Instance().getInfoByID(unit.monster_fighter().enemy_id())) return false;
    return true;
}

/// Of several with the same position or uid the first one stays.
void DropMisplaced(FighterUnits& units, int positionOf(const pb::MsgFighterUnit&)) {
    for (auto unit = units.begin(); unit != units.end();) {
        const int position = positionOf(*unit);
        // Looks only at the units before this one, which have all been kept. Of the positions 2,
        // 3, 3 the last is dropped.
        const bool taken = std::any_of(units.begin(), unit, [&](const pb::MsgFighterUnit& earlier) {
            return positionOf(earlier) == position || earlier.uid() == unit->uid();
        });
        if (!taken && position >= 1 && position <= kPositions) {
            ++unit;
            continue;
        }
        log::Error("unit {} is left out: its position {} or its uid is wrong or taken", unit->uid(), position);
        // erase returns the unit that follows, so the iterator must not be moved on here as well,
        // or one unit would go unchecked.
        unit = units.erase(unit);
    }
}

} // namespace

bool BattleDataBorad::ReceivBattleInfo(const pb::S2CNotifyPveBattleInit& battleinfo) {
    const auto* stage = StageCSVData::Instance().Lookup(battleinfo.stage_id());
    if (!stage) {
        log::Error("StageCSVData Data Info : {}", battleinfo.stage_id());
        return false;
    }
    const auto* scene = SceneResCSVData::Instance().getInfoByID(stage->StageRes);
    if (!scene) {
        log::Error("SceneResCSVData Data Info : {}", stage->StageRes);
        return false;
    }
    if (battleinfo.defenr().turn().empty()) {
        log::Error("fight {} has no wave", battleinfo.fight_id());
        return false;
    }
    if (!AllUnitsAreKnown(battleinfo)) return false;

    // Nothing below refuses the message, so the data of two fights can't end up mixed by an early
    // return.
    BattleEnd = false;
    sent_.FightId = battleinfo.fight_id();
    sent_.Params = battleinfo.rand();
    sent_.myDataInfo = battleinfo.atker();
    sent_.monsterInfo = battleinfo.defenr();
    DropMisplaced(*sent_.myDataInfo.mutable_cart_units(), [](const auto& unit) { return unit.card_fighter().pos(); });
    for (auto& wave : *sent_.monsterInfo.mutable_turn())
        DropMisplaced(*wave.mutable_unit(), [](const auto& unit) { return unit.monster_fighter().pos(); });
    sent_.buffIdList.assign(battleinfo.buffs().begin(), battleinfo.buffs().end());
    // Only units are dropped, not waves, so this is the number of waves sent, even if one of them
    // has lost all its units.
    sent_.MaxWellen = sent_.monsterInfo.turn_size();
    const auto& side = sent_.myDataInfo;
    if (side.has_role_unit()) sent_.RoleId = side.role_unit().role_fighter().role_id();
    sent_.CurSceneConfig = stage;
    sent_.SceneRes = scene;
    // A constant that is absent or no number counts as 0.
    sent_.ApRecover = BattleConstant<int>(SharedGlobalConstants::APR).value_or(0);
    CurCamp = eCamp::Unknow;
    // Gets the copy in sent_ and not the message, so enemies that were dropped play no part in it.
    DynamicAssetPreLoadUtil::FreshBattleInfo(sent_.SceneRes, sent_.monsterInfo);
    return true;
}

void BattleDataBorad::CheckPlayDrama(const Imission* mission) {
    // The setting counts as 1 when it was never stored. The drama is left out only for a finished
    // mission under that setting; without a mission it plays.
    const bool firstTimeOnly = MiscUtil::GetInt(SharedGlobalConstants::SETTING_STORY, 1) == 1;
    IsPlayDrama = !(mission && firstTimeOnly && mission->Status == pb::MISSION_STATUS_FINISH);
}

// What the server has sent stays: in repeated fights it is that of the next one by now.
void BattleDataBorad::Release() {
    // Assigning through the base resets the fields of FightValues alone. What lies outside of it,
    // or starts from another value, is set below.
    static_cast<FightValues&>(*this) = {};
    IsPlayDrama = true;
    Turn.Init(-1);
    comboOnShow_ = 0;
}

void BattleDataBorad::AddAp(int ap) {
    // Caps the gain at the room that is left: with 8 of 10 points, 5 more become 2, and the event
    // tells 2.
    const int gain = std::min(ap, ClampedSum(MaxAp, -CurAp));
    CurAp = std::max(ClampedSum(CurAp, gain), 0);
    PostBattleEvent(msg::MgrToUI_RecoverAp, gain);
}

void BattleDataBorad::SubAp(int ap) {
    // The server counts the whole cost, also when less was left.
    const int cost = std::max(ap, 0);
    // With 2 points left and a cost of 5, CurAp ends at 0, while APCost grows by 5 and the event
    // tells -5. A negative cost counts as 0.
    APCost = ClampedSum(APCost, cost);
    CurAp = std::max(CurAp - cost, 0);
    PostBattleEvent(msg::MgrToUI_RecoverAp, -cost);
}

// Asks the SkillPlayer for its free points instead of comparing with CurAp.
bool BattleDataBorad::CheckAp(int ap) const { return Battle().SkillPlayer().FreeAp() >= ap; }

void BattleDataBorad::RestAPReduce() {
    APReduce = RoundCount = RoundNum = 0;
    IsAddAPReduceBuff = false;
}

bool BattleDataBorad::SubHp(int damage) {
    // The shield takes the damage first: 30 against a shield of 20 uses it up and costs 10 health.
    // Negative damage leaves the shield alone and heals, up to MaxHP.
    const int absorbed = std::max(std::min(damage, CurShield), 0);
    CurShield -= absorbed;
    // The difference is taken in 64 bits, since negating the lowest int would overflow.
    CurTotalHP = std::max(std::min(ClampedSum(CurTotalHP, std::int64_t{absorbed} - damage), MaxHP), 0);
    return CurTotalHP < 1;
}

bool BattleDataBorad::HasShield(const EntityTemplateEx* entity) const {
    // Cards share the one shield kept here, while other entities carry their own. A null entity
    // has none.
    return entity && (entity->IsCard() ? CurShield : entity->CurShield) > 0;
}

void BattleDataBorad::SetComBoOnShow(int combo) {
    // exchange returns the former value, so an unchanged combo posts no event.
    if (std::exchange(comboOnShow_, combo) != combo) PostBattleEvent(msg::MgrToUI_UpdateCombo, combo);
}

void BattleDataBorad::ResetComboCnt() {
    ComboCnt = 0;
    // With -1 as the shown combo, a later 0 still counts as a change. The UI may get this -1
    // first, but the 0 posted below comes after it.
    SetComBoOnShow(-1);
    PostBattleEvent(msg::MgrToUI_UpdateCombo, ComboCnt);
}

template <class Number>
std::optional<Number> BattleConstant(std::string_view key) {
    // An absent constant gives an empty result silently, while one that can't be parsed is logged
    // too. The caller chooses the fallback.
    const auto* row = DiscreteCSVData::Instance().getInfoByID(key);
    if (!row) return {};
    const auto value = ParseNumber<Number>(row->Value);
    if (!value) log::Error("the constant {} is no number: {}", key, row->Value);
    return value;
}
// The template is defined in this source file, so the types that others use must be instantiated
// here; a further type would fail to link.
template std::optional<int> BattleConstant(std::string_view);
template std::optional<float> BattleConstant(std::string_view);

} // namespace game
