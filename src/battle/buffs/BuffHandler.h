#pragma once
#include "battle/buffs/BuffDataEx.h"

namespace game {

/// A buff that has landed, while it acts or is taken back: the steps that all kinds are made of. What is wrong with its
/// row throws.
class BuffHandler {
public:
    explicit BuffHandler(const BuffPtr& landed);

    const BuffPtr& Buff;
    const BuffCSVDataInfo& Row;
    EntityTemplateEx& Bearer;
    /// Returns who laid the buff. Throws when there is nobody, for the kinds that can't do without one.
    EntityTemplateEx& Caster() const;

    // --- Its Influence: a formula, and for some kinds a number behind ";" --------------------------------------------

    float Value() const;
    /// Returns the whole part of the value.
    int PerStack() const;
    /// Returns the same for all stacks.
    int Total() const { return Stacked(PerStack()); }
    int Stacked(int perStack) const;
    /// Returns the part at this place, counted from 0. It must be a whole number.
    int Number(size_t place) const;

    // --- Attributes --------------------------------------------------------------------------------------------------

    /// Raises an attribute for the stacks that are new since it last acted, and shows the mark of the buff.
    void setProperty(BattleProperty property, EntityTemplateEx& unit) const;
    void setProperty(BattleProperty property) const { setProperty(property, Bearer); }
    /// Makes this all that the buff adds to an attribute of its bearer.
    void ReplaceProperty(BattleProperty property, int total) const;
    /// Changes an attribute, and notes that for TakeBackProperty.
    void Change(BattleProperty property, EntityTemplateEx& unit, float change) const;
    /// Counts all stacks as having acted, and returns how many hadn't.
    int TakeNewStacks() const;

    /// Returns whether its row wants the change of an attribute undone at its end.
    bool IsTakenBack() const { return Row.isInfluenceCompute && !Row.Count; }
    void TakeBackProperty() const;

    /// Shows the mark that the bearer has something good, or something bad.
    void AddBuffEff() const;
};

/// Multiplies two numbers and stops at the ends of an int.
int ClampedProduct(int a, int b);

} // namespace game
