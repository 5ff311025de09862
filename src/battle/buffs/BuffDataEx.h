#pragma once
#include "battle/BattleTypes.h"
#include "battle/units/BattleProperty.h"
#include "tables/fights/Skill.h"

namespace game {

/// A buff that one unit lays on another or on itself: either one that is still to be laid, or the copy of it that has
/// landed.
class BuffDataEx {
public:
    BuffDataEx(const BuffCSVDataInfo& row, EntityTemplateEx* caster, EntityTemplateEx* bearer, float buffSkillP);
    /// Returns null for an id that the table lacks, which is logged.
    static BuffPtr Make(EntityTemplateEx* caster, int buffId, EntityTemplateEx* bearer, float buffSkillP);

    /// Buffs that act at once or last for ever have no icon.
    bool HasIcon() const { return buffInfo.Duration != 0 && buffInfo.Duration != 999; }

    const BuffCSVDataInfo& buffInfo;
    const int BuffId;
    const BuffType mCurBuff;
    EntityTemplateEx* TriggerEntity; // who laid it last
    EntityTemplateEx* _EffectEntity; // who bears it; none when nobody was there to be chosen
    float InfluenceValue;            // the SkillP of the skill that laid it

    int BuffDuration, BuffInterval; // what is left of each
    int CurStackCnt;
    int OldStackCnt = 0; // those that count as done

    /// The attribute that it has changed, and by how much in all.
    BattleProperty CurInfluenceProperty = BattleProperty::PROPERTY_DEFAULT;
    float AppliedChange = 0;
    /// The unit that it has changed, which is the bearer as a rule. Null as long as it has changed nothing.
    EntityTemplateEx* ChangedEntity = nullptr;
};

} // namespace game
