/*
 * Fills the tips for the attributes of a role and for one level of a skill, which look their data
 * up by key and close themselves when it is not found.
 */
#include "roles/leader/RoleTips.h"

#include "common/widgets/Pictures.h"
#include "roles/model/Role.h"
#include "tables/fights/Skill.h"
#include "tables/roles/Role.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Page_RoleAttributeTip);
ENGINE_COMPONENT(Page_RoleSkillTip);

void Page_RoleAttributeTip::Fill() {
    const auto role = RoleManager::Instance().GetRole(roleUid_);
    if (!role) return Close();
    Txt_Power->SetText(std::to_string(role->Power));
    attributes_.Show(role->Pros(), &Com_AttributeTip::Refresh);
}

void Page_RoleSkillTip::Fresh(int skillID, int lv) {
    using LocalizationManager::GetFormatLocalString;
    const auto* skill = SkillCSVData::Instance().getInfoByID(CompositeKey(skillID, lv));
    if (!skill) return Close();
    ShowSprite(Img_Icon, skill->BundleSkillBackPic, skill->SkillBackPic);
    Txt_Name->SetText(skill->Name);
    Txt_AP->SetText(std::to_string(skill->AP));
    // The same use type that marks the leader's skill in SkillsOfRole; only then is the part with
    // the cooldown shown.
    Tran_MainSkill->SetActive(skill->SkillUseType == 1);
    Txt_MainSkill->SetText(GetFormatLocalString("ROLE_SKILL_INFO", skill->CD));
    Txt_Desc->SetText(skill->DetailDesc);
    buffs_.Show(skill->Buffs(), &SkillBuffTip::Fresh);
    Tran_Right->SetActive(!skill->Buffs().empty());

    // Levels are rows of their own, so a missing row for lv + 1 means the highest level. The part
    // for the next level is then hidden, and the return keeps next from being read.
    const auto* next = SkillCSVData::Instance().Lookup(CompositeKey(skillID, lv + 1));
    Tran_Next->SetActive(next != nullptr);
    if (!next) return;
    Txt_NextDesc->SetText(next->DetailDesc);
    Txt_Unlock->SetText(
        GetFormatLocalString("ui_role_liking_unlock_level",
                             RoleLevelAttributeCSVData::Instance().GetSkillLevelUnlock(skillID, next->Level)));
}

} // namespace game
