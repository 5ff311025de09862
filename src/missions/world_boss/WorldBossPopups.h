#pragma once
#include "common/widgets/RewardStrip.h"
#include "guild/widgets/Com_GuildFightRewardPreview.h"
#include "guild/widgets/Com_ReconmmendTag.h"
#include "missions/widgets/EnemyGuide.h"
#include "tables/Descriptions.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The guide to the world boss: its enemies with their skills, the rewards for the ranks, and the rules.
class Page_WorldBossHelper final : public UIBase {
private:
    void OnCreate() override;
    void Fill() override;

    Tabs tabs_{this, "TogGr_Menu", {"GO_Boss", "GO_Rewards", "GO_Rules"}};
    RowList<Com_GuildFightRewardPreview, IRank> rewards_{this, "List_Content", {.cell = {736, 228}, .perLine = 2}};
    EnemyGuide enemies_{this, "Tran_Heads", "Img_Arrow", "Tran_Skills"};
    Strip<Com_ReconmmendTag> tags_{this, "Tran_Tags"};
    View<Text> Txt_Rules{this, "Txt_Rules"};
    View<Node> GO_Close{this, "GO_Close"};
};

/// What the first win over the current layer brings.
class Page_WorldBossFirstReward final : public UIBase {
private:
    void OnCreate() override;
    void Fill() override;

    RewardStrip items_{this, "List_Items", {.size = 174, .name = true}};
};

} // namespace game
