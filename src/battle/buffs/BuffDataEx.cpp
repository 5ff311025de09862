/*
 * Builds a buff from its table row. Duration, interval and stacks are copied to be counted on the
 * buff itself, while buffInfo only refers to the row, which must outlive the buff.
 */
#include "battle/buffs/BuffDataEx.h"

namespace game {

BuffDataEx::BuffDataEx(const BuffCSVDataInfo& row, EntityTemplateEx* caster, EntityTemplateEx* bearer, float buffSkillP)
    : buffInfo(row),
      BuffId(row.ID),
      mCurBuff(*row.Attribute),
      TriggerEntity(caster),
      _EffectEntity(bearer),
      InfluenceValue(buffSkillP),
      BuffDuration(row.Duration),
      BuffInterval(row.Interval),
      CurStackCnt(row.Stack) {}

BuffPtr BuffDataEx::Make(EntityTemplateEx* caster, int buffId, EntityTemplateEx* bearer, float buffSkillP) {
    const auto* row = BuffCSVData::Instance().getInfoByID(buffId);
    return row ? std::make_shared<BuffDataEx>(*row, caster, bearer, buffSkillP) : nullptr;
}

} // namespace game
