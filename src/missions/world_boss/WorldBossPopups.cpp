#include "missions/world_boss/WorldBossPopups.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "missions/widgets/Com_MissionPanel.h"
#include "missions/world_boss/Page_WorldBoss.h"
#include "tables/contests/WorldBoss.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Skill.h"

namespace game {

ENGINE_COMPONENT(Com_WorldBossSkill);
ENGINE_COMPONENT(Page_WorldBossHelper);
ENGINE_COMPONENT(Page_WorldBossFirstReward);

void Com_WorldBossSkill::Refresh(int skillId) {
    const auto* skill = SkillCSVData::Instance().getInfoByID(CompositeKey(skillId, 1));
    ShowSprite(Img_Skill, skill ? skill->BundleSkillBackPic : "", skill ? skill->SkillBackPic : "");
}

void Page_WorldBossHelper::OnCreate() {
    constexpr int kRewardsTab = 1;
    rewards_.Bind([](Com_GuildFightRewardPreview& row, const IRank& rank) { row.Refresh(rank); });
    tabs_.Load([this](int tab) {
        const auto rows = WorldBossRankCSVData::Instance().mDataInfoList();
        if (tab == kRewardsTab) rewards_.Show(std::vector<IRank>(rows.begin(), rows.end()));
    });
    tabs_.Select(0);
    Txt_Rules->SetText(HelpTextOf("Page_WorldBoss"));
    Tap(GO_Close, [this] { Close(); });
}

void Page_WorldBossHelper::OnOpenUI() {
    UIBase::OnOpenUI();
    RefreshEnemyHead();
    RefreshRecomand();
}

void Page_WorldBossHelper::RefreshEnemyHead() {
    const auto* mission = CurrentWorldBoss();
    const auto enemies = mission ? EnemiesOfStage(mission->StageId) : std::vector<const EnemyCSVDataInfo*>();
    heads_.Show(
        enemies,
        [](Com_EnemyHead& head, const EnemyCSVDataInfo* enemy) {
            constexpr int kBoss = 3;
            head.Owner().SetLocalScale(enemy->Type == kBoss ? 1.1f : 1.f);
            head.Refresh(*enemy);
        },
        [this](const EnemyCSVDataInfo* enemy, int index) { RefreshEnemyInfo(*enemy, index); });
    skills_.Clear();
    Img_Arrow->SetActive(false);
    if (!enemies.empty()) RefreshEnemyInfo(*enemies.front(), 0);
}

void Page_WorldBossHelper::RefreshEnemyInfo(const EnemyCSVDataInfo& enemy, int index) {
    // The arrow hangs on the head, so it needn't wait until the row has placed that.
    if (const auto head = heads_.At(index)) Img_Arrow->SetParent(&head->Owner(), Node::Keep::Local);
    Img_Arrow->SetActive(true);
    skills_.Show(enemy.SkillInts(), &Com_WorldBossSkill::Refresh, [](int skillId) { OpenSkillTip(skillId, 1); });
}

void Page_WorldBossHelper::RefreshRecomand() {
    const auto* mission = CurrentWorldBoss();
    tags_.Show(mission ? mission->RecomandStr() : Strings(),
               [](Com_ReconmmendTag& tag, const std::string& text) { tag.Refresh(text); });
}

void Page_WorldBossFirstReward::OnCreate() { SetCloseInfo(&Owner()); }

void Page_WorldBossFirstReward::OnOpenUI() {
    UIBase::OnOpenUI();
    const auto* mission = CurrentWorldBoss();
    items_.Show(mission ? mission->Reward() : std::nullopt);
}

} // namespace game
