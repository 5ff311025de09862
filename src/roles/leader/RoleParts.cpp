/*
 * Draws the parts of the role page: a head in the list, a skill icon and the liking meter.
 * SkillsOfRole joins the fixed skill list of a role with the table row of its present level, and
 * Com_RoleSkill draws the records that result. LikingLv serves as the level in the lookups of
 * RoleLevelAttribute, so one number decides both the skills and the progress.
 */
#include "roles/leader/RoleParts.h"

#include "common/model/ConditionCheckManager.h"
#include "common/model/ModelManager.h"
#include "common/widgets/Pictures.h"
#include "framework/util/MiscUtil.h"
#include "roles/model/RoleManager.h"
#include "tables/fights/Skill.h"
#include "tables/roles/RoleLiking.h"
#include "tables/system/Localization.h"
#include "ui/effects/ShowGray.h"

namespace game {

ENGINE_COMPONENT(Com_RoleLeft);
ENGINE_COMPONENT(Com_RoleSkill);
ENGINE_COMPONENT(Com_RoleLiking);

namespace {

constexpr int kOtherSkillSlots = 4, kLevelsPerStage = 10, kLeaderSkillUse = 1;

// Takes the level of the last reward row as the highest, so the table must be sorted by rising
// level.
float HeartFill(int likingLv) {
    const auto rewards = RoleLikingLevelRewardCSVData::Instance().mDataInfoList();
    const int highest = rewards.empty() ? 0 : rewards.back().Level;
    return MiscUtil::Share(likingLv, highest);
}

// The skill table has a row for each level of a skill. The first one found is enough here, as the
// callers read only its use type and its pictures.
const SkillCSVDataInfo* FirstRowOfSkill(int skillId) {
    return SkillCSVData::Instance().Find([skillId](const auto& row) { return row.ID == skillId; });
}

} // namespace

bool IsRoleUnlocked(const RoleCSVDataInfo& role) {
    // A role may also come as a reward, before its conditions are met.
    return RoleManager::Instance().GetRoleByDefId(role.ID) ||
           ConditionCheckManager::CheckCondition(role.Conditions(), role.Param());
}

std::string RoleUnlockText(const RoleCSVDataInfo& role) {
    return ModelManager::OpenTxt(role.Conditions(), role.ParamInt());
}

// A head has three looks: locked is grey with the conditions as text, unlocked but not owned keeps
// the lock picture without grey or text, and owned has its own picture and the liking.
void Com_RoleLeft::Refresh(const RoleCSVDataInfo& roleConf, bool select) {
    const auto& roles = RoleManager::Instance();
    const auto held = roles.GetRoleByDefId(roleConf.ID);
    const bool unlocked = IsRoleUnlocked(roleConf);
    if (held)
        ShowSprite(Img_Head, roleConf.BundleRoleInfoHead, roleConf.RoleInfoHead);
    else
        ShowSprite(Img_Head, roleConf.LockHeadBundle, roleConf.LockHieadImg);
    ShowGray(this, !unlocked);
    Txt_Name->SetText(roleConf.Name);
    Txt_Lock->SetText(unlocked ? "" : RoleUnlockText(roleConf));
    Img_RedPoint->SetActive(
        unlocked && (roles.HasRoleQuestCompleteByRoleId(roleConf.ID) || roles.HasRoleLikingTaskComplete(roleConf.ID)));
    Img_Select->SetActive(select);
    Tran_Liking->SetActive(held != nullptr);
    // Without a Role there is no liking level to read, and Tran_Liking was just hidden.
    if (!held) return;
    Txt_LikingLv->SetText(std::to_string(held->LikingLv));
    Img_Heart->SetFill(HeartFill(held->LikingLv));
}

std::vector<RoleSkill> SkillsOfRole(const RoleCSVDataInfo& role, const Role* held) {
    // A role that the player lacks is looked up at level 0. If the row is missing, the map is
    // empty and the skills appear unlearned at level 1.
    const auto* level = RoleLevelAttributeCSVData::Instance().Lookup(CompositeKey(role.ID, held ? held->LikingLv : 0));
    const auto listed = level ? level->SkillMap() : std::map<int, SkillInfo>();
    std::optional<RoleSkill> main;
    std::vector<RoleSkill> skills;
    for (const int skillId : role.FindSkillList()) {
        const auto* row = FirstRowOfSkill(skillId);
        if (!row) continue;
        const bool has = listed.contains(skillId);
        // A skill outside the map gets level 1. Being in the map does not make it learned unless
        // the player also has the role.
        const RoleSkill skill{has ? listed.at(skillId) : SkillInfo{skillId, 1}, row->SkillUseType == kLeaderSkillUse,
                              held && has};
        // The leader's skill is set aside and does not count towards the four. From 11, 12, 13
        // (main), 14, 15, 16 come 13, 11, 12, 14, 15, and 16 is dropped.
        if (skill.main)
            main = skill;
        else if (std::ssize(skills) < kOtherSkillSlots)
            skills.push_back(skill);
    }
    if (main) skills.insert(skills.begin(), *main);
    return skills;
}

void Com_RoleSkill::Refresh(const RoleSkill& shown) {
    const auto [skillId, level] = shown.skill;
    if (const auto* row = FirstRowOfSkill(skillId)) ShowSprite(Img_Skill, row->BundleSkillBackPic, row->SkillBackPic);
    ShowGray(Img_Skill, !shown.learned);
    Img_Main->SetActive(shown.main);
    Txt_Lv->SetText(level > 1 ? fmt::format("Lv.{}", level) : "");
    const int unlockLevel = RoleLevelAttributeCSVData::Instance().GetSkillUnlockLevel(skillId);
    Txt_Unlock->SetText(shown.main || shown.learned
                            ? ""
                            : LocalizationManager::GetFormatLocalString("ui_role_liking_unlock_level", unlockLevel));
}

void Com_RoleLiking::Refresh(const Role& role) {
    Txt_LikingLv->SetText(std::to_string(role.LikingLv));
    Img_Heart->SetFill(HeartFill(role.LikingLv));
    // Integer division rounds down to the start of the stage: level 27 reads the text of level 20,
    // level 7 that of level 0.
    const auto* stage = RoleLikingUpgradeCSVData::Instance().Find([&role](const auto& row) {
        return row.RoleId == role.RoleId && row.Level == role.LikingLv / kLevelsPerStage * kLevelsPerStage;
    });
    Txt_Des->SetText(stage ? std::string(stage->Des) : "");

    const auto& levels = RoleLevelAttributeCSVData::Instance();
    const auto* current = levels.Lookup(CompositeKey(role.RoleId, role.LikingLv));
    const auto* next = levels.Lookup(CompositeKey(role.RoleId, role.LikingLv + 1));
    // No next row means the highest level, shown as a full bar with "max". No current row leaves
    // the bar and its text empty.
    if (!current || !next) {
        Sli_Liking->SetValue(current ? 1 : 0);
        Txt_Value->SetText(current ? "max" : "");
        return;
    }
    // Exp is the total at which a level starts, and Liking is a total too. With Exp 100 and 250
    // and a Liking of 160, the bar stands at 60 of 150, or 0.4. A span of 0 shows a full bar
    // instead of dividing by it.
    const int gathered = role.Liking - current->Exp, span = next->Exp - current->Exp;
    Sli_Liking->SetValue(span > 0 ? static_cast<float>(gathered) / static_cast<float>(span) : 1);
    Txt_Value->SetText(MiscUtil::NumFormat(std::to_string(gathered)) + "/" + MiscUtil::NumFormat(std::to_string(span)));
}

} // namespace game
