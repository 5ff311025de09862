/*
 * Links a row of enemy heads to a row of skill icons. Every choice, whether the first one made by
 * Show or a later tap, goes through Choose, which moves the mark, refills the skills and then
 * tells the caller. Show has to store the callback before it makes that first choice, or the
 * caller would miss it.
 */
#include "missions/widgets/EnemyGuide.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "missions/widgets/Com_MissionPanel.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Skill.h"

namespace game {

ENGINE_COMPONENT(Com_EnemySkill);

void Com_EnemySkill::Refresh(int skillId) {
    const auto* row = SkillCSVData::Instance().getInfoByID(CompositeKey(skillId, 1));
    ShowSprite(Img_Skill, row ? row->BundleSkillBackPic : "", row ? row->SkillBackPic : "");
}

void EnemyGuide::Show(int stageId, Chosen chosen) {
    chosen_ = std::move(chosen);
    const auto enemies = EnemiesOfStage(stageId);
    const auto fill = [](Com_EnemyHead& head, const EnemyCSVDataInfo* enemy) {
        head.Refresh(*enemy);
        head.Owner().SetLocalScale(enemy->Type == enemy->kBoss ? 1.1f : 1.f);
    };
    heads_.Show(enemies, fill, [this](const EnemyCSVDataInfo* enemy, int index) { Choose(*enemy, index); });
    mark_->SetActive(!enemies.empty());
    // A stage without enemies ends here with the mark hidden and the skills cleared, and the
    // callback isn't called.
    if (enemies.empty()) return skills_.Clear();
    Choose(*enemies.front(), 0);
}

void EnemyGuide::Choose(const EnemyCSVDataInfo& enemy, int index) {
    // As a child of the head, the mark needn't wait until the row has placed that, and scrolls with it.
    if (const auto head = heads_.At(index)) mark_->SetParent(&head->Owner(), Node::Keep::Local);
    skills_.Show(enemy.SkillInts(), &Com_EnemySkill::Refresh, [](int skillId) { OpenSkillTip(skillId, 1); });
    if (chosen_) chosen_(enemy);
}

} // namespace game
