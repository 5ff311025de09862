#pragma once
#include "common/widgets/Com_EnemyHead.h"
#include "common/widgets/RewardStrip.h"
#include "guild/widgets/Com_GuildFightRewardPreview.h"
#include "guild/widgets/Com_ReconmmendTag.h"
#include "tables/Descriptions.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The icon of a skill in the guide.
class Com_WorldBossSkill final : public UIBase {
public:
    void Refresh(int skillId);

private:
    View<Image> Img_Skill{this, "Img_Skill"};
};

/// The guide to the world boss: its enemies with their skills, the rewards for the ranks, and the rules.
class Page_WorldBossHelper final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;

    void RefreshEnemyHead();
    void RefreshEnemyInfo(const EnemyCSVDataInfo& enemy, int index);
    void RefreshRecomand();

    Tabs tabs_{this, "TogGr_Menu", {"GO_Boss", "GO_Rewards", "GO_Rules"}};
    RowList<Com_GuildFightRewardPreview, IRank> rewards_{this, "List_Content", {.cell = {724, 228}, .perLine = 2}};
    Strip<Com_EnemyHead> heads_{this, "Tran_Heads"};
    Strip<Com_WorldBossSkill> skills_{this, "Tran_Skills"};
    Strip<Com_ReconmmendTag> tags_{this, "Tran_Tags"};
    View<Text> Txt_Rules{this, "Txt_Rules"};
    View<Node> Img_Arrow{this, "Img_Arrow"}, GO_Close{this, "GO_Close"};
};

/// What the first win over the current layer brings.
class Page_WorldBossFirstReward final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;

    RewardStrip items_{this, "List_Items", {.size = 174, .name = true}};
};

} // namespace game
