/*
 * Shows one unlocked thing: a skill takes its picture, name and level from its table row, as in
 * "Lv.3" for level 3, while the other types show the head picture instead.
 */
#include "dormitory/widgets/Com_likingUnlock.h"

#include "common/widgets/Pictures.h"
#include "roles/widgets/CardArt.h"
#include "tables/fights/Skill.h"
#include "tables/roles/Role.h"

namespace game {

ENGINE_COMPONENT(Com_likingUnlock);

void Com_likingUnlock::Refresh(LikingUnlockType type, const SkillInfo& skill) {
    const bool isSkill = type == LikingUnlockType::SKILL;
    const auto* row = isSkill ? CardArt::SkillRow(skill.SkillId, skill.Level) : nullptr;
    Img_Head->Owner().SetActive(!isSkill);
    ShowSprite(Img_Skill, row ? row->BundleSkillBackPic : "", row ? row->SkillBackPic : "");
    Txt_Name->SetText(row ? fmt::format("{} Lv.{}", row->Name.Text(), skill.Level) : "");
}

} // namespace game
