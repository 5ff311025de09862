#pragma once
#include "battle/skills/DamageFormula.h"
#include "framework/base/Singleton.h"

namespace game {

/// Works out what a skill does: its targets, its buffs and every hit. There is a new one for each fight.
class SkillManager final : public TSingleton<SkillManager> {
public:
    /// Leaves the outcome in the skill's SkillResult. The real health and shields of its targets change now, the buffs
    /// that come before its hits act, and the combo moves on. Nothing is shown.
    void SkillHander(SkillDataEx& skill);

    /// The outcome that is being worked out, or null.
    SkillResultDataEx* SkillResult = nullptr;

private:
    void Resolve(SkillResultDataEx& result) const;
    void Atk(SkillResultDataEx& result, std::span<EntityTemplateEx* const> targets) const;

    DamageFormula formula_;
};

} // namespace game
