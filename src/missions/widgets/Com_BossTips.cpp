/*
 * Fills a panel with one enemy's portrait, texts and skills. Refresh does this for the boss of a
 * mission by way of Show, then puts the mission's own head over the portrait.
 */
#include "missions/widgets/Com_BossTips.h"

#include "common/widgets/Pictures.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Skill.h"
#include "tables/missions/Dungeon.h"

namespace game {

ENGINE_COMPONENT(Com_BossSkill);
ENGINE_COMPONENT(Com_BossTips);

void Com_BossSkill::Refresh(const SkillCSVDataInfo& skill) {
    ShowSprite(Img_Skill, skill.BundleSkillBackPic, skill.SkillBackPic);
    Txt_Skill->SetText(skill.Desc);
}

void Com_BossTips::Show(const EnemyCSVDataInfo& enemy) {
    ShowSprite(Img_Head, enemy.BundlePortraitRes, enemy.PortraitRes);
    Txt_Name->SetText(enemy.Name);
    Txt_Desc->SetText(enemy.Desc);

    std::vector<const SkillCSVDataInfo*> skills;
    // A skill without a row is left out, so the strip gets no null pointers.
    for (const int id : enemy.SkillInts())
        if (const auto* skill = SkillCSVData::Instance().getInfoByID(CompositeKey(id, 1))) skills.push_back(skill);
    skills_.Show(skills, [](Com_BossSkill& row, const SkillCSVDataInfo* skill) { row.Refresh(*skill); });
}

void Com_BossTips::Refresh(const DailyMissionCSVDataInfo& mission) {
    if (const auto* boss = EnemyCSVData::Instance().getInfoByID(mission.BossId)) Show(*boss);
    // This has to follow Show, which sets the same image. Without a row for the boss, only the
    // head changes.
    ShowSprite(Img_Head, mission.BundleBossHead1, mission.BossHead1);
}

} // namespace game
