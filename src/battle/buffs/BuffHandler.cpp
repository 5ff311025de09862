/*
 * Provides the steps from which the kinds of buffs are built: reading numbers from the row and
 * changing attributes. Each change is noted on the buff, so that a later act adds only what is new
 * and TakeBackProperty can undo the exact sum.
 */
#include "battle/buffs/BuffHandler.h"

#include "battle/BattleDataBorad.h"
#include "battle/BattleEvents.h"
#include "battle/buffs/ConculationToolEx.h"
#include "battle/units/Units.h"
#include "engine/base/Numbers.h"

namespace game {

// Keeps a reference to the caller's pointer, so it must not outlive that. The buff must have a
// bearer.
BuffHandler::BuffHandler(const BuffPtr& landed) : Buff(landed), Row(landed->buffInfo), Bearer(*landed->_EffectEntity) {}

EntityTemplateEx& BuffHandler::Caster() const {
    if (!Buff->TriggerEntity) throw std::invalid_argument("it has no caster");
    return *Buff->TriggerEntity;
}

float BuffHandler::Value() const {
    // Without a ";" the whole text is the formula.
    const auto formula = std::string_view(Row.Influence).substr(0, Row.Influence.find(';'));
    return ConculationToolEx::InfluenceResult(formula, Buff->InfluenceValue, Buff->TriggerEntity, &Bearer);
}

int BuffHandler::PerStack() const { return Cut(Value()); }

int BuffHandler::Stacked(int perStack) const { return ClampedProduct(perStack, Buff->CurStackCnt); }

int BuffHandler::Number(size_t place) const {
    const auto parts = Split(Row.Influence, ";");
    const auto number = place < parts.size() ? ParseNumber<int>(parts[place]) : std::nullopt;
    if (!number)
        throw std::invalid_argument(Format("part {0} of \"{1}\" is no whole number", place + 1, Row.Influence));
    return *number;
}

void BuffHandler::setProperty(BattleProperty property, EntityTemplateEx& unit) const {
    if (Buff->CurStackCnt == Buff->OldStackCnt) return;
    // The formula is worked out before the stacks are counted as done, so a throw leaves them
    // open. At 100 for each, going from 1 stack to 3 adds 200.
    const int perStack = PerStack();
    AddBuffEff();
    Change(property, unit, static_cast<float>(ClampedProduct(perStack, TakeNewStacks())));
}

void BuffHandler::ReplaceProperty(BattleProperty property, int total) const {
    // A total of 300 after 200 changes the attribute by 100.
    Change(property, Bearer, static_cast<float>(total) - Buff->AppliedChange);
}

void BuffHandler::Change(BattleProperty property, EntityTemplateEx& unit, float change) const {
    // When another unit lays a buff anew that raises its caster, the whole change moves to the new caster.
    if (auto* before = Buff->ChangedEntity; before && before != &unit) {
        before->SetData(property, -Buff->AppliedChange);
        unit.SetData(property, Buff->AppliedChange);
    }
    unit.SetData(property, change);
    Buff->CurInfluenceProperty = property;
    Buff->ChangedEntity = &unit;
    Buff->AppliedChange += change;
}

int BuffHandler::TakeNewStacks() const {
    // Negative when stacks were lost: from 3 to 1 gives -2.
    return ClampedSum(Buff->CurStackCnt, -std::int64_t{std::exchange(Buff->OldStackCnt, Buff->CurStackCnt)});
}

void BuffHandler::TakeBackProperty() const {
    // Change sets the property and the unit together, so ChangedEntity isn't null here.
    if (IsTakenBack() && Buff->CurInfluenceProperty != BattleProperty::PROPERTY_DEFAULT)
        Buff->ChangedEntity->SetData(Buff->CurInfluenceProperty, -Buff->AppliedChange);
}

void BuffHandler::AddBuffEff() const {
    if (Row.IntervalBuff == 1 || !Buff->HasIcon()) return;
    PostBattleEvent(Row.IsBuff ? msg::MgrToData_AddBuffEff : msg::MgrToData_AddDeBuffEff, Buff);
}

int ClampedProduct(int a, int b) { return ClampedSum(std::int64_t{a} * b, 0); }

} // namespace game
