#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "missions/widgets/Com_Podium.h"
#include "missions/widgets/Com_WorldBossRank.h"
#include "ui/effects/TextEffects.h"
#include "ui/kit/RowList.h"
#include "ui/kit/StageBackdrop.h"

namespace game {

struct WorldBossMissionCSVDataInfo;

/// Returns the row of the mission that the server has named, or null when it has named none or the table lacks it.
const WorldBossMissionCSVDataInfo* CurrentWorldBoss();

/// The world boss on its stage, with the ranking and the way into the fight.
class Page_WorldBoss final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;

    void ShowRanks();
    void ShowBoss(const WorldBossMissionCSVDataInfo& mission);
    void PlayRandomAnimation();

    StageBackdrop backdrop_{this, "Raw_Content"};
    RowList<Com_WorldBossRank, pb::MsgWorldBossRank> ranks_{this, "List_Ranks", {.cell = Com_WorldBossRank::kSize}};
    View<Com_WorldBossRank> mine_{this, "Mine"};
    View<SkeletonGraphic> SkeG_Boss{this, "SkeG_Boss"};
    View<Image> Img_Element{this, "Img_Element"};
    View<Text> Txt_Element{this, "Txt_Element"}, Txt_Layer{this, "Txt_Layer"};
    View<OutlineEx> outline_{this, "Txt_Element"};
    View<Node> Tran_Boss{this, "Tran_Boss"}, GO_Enter{this, "GO_Enter"}, GO_Help{this, "GO_Help"};
    View<Node> GO_FirstReward{this, "GO_FirstReward"}, GO_Shop{this, "GO_Shop"};
};

/// Takes the place of that page while the boss is away, and shows who has fought it best.
class Page_WorldBossRankLith final : public UIBase {
private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;

    StageBackdrop backdrop_{this, "Raw_Content"};
    View<Com_Podium> podium_{this, "Podium"};
    View<Node> GO_Rank{this, "GO_Rank"}, GO_Help{this, "GO_Help"};
};

} // namespace game
