#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Slider.h"
#include "missions/widgets/Com_BossTips.h"
#include "missions/widgets/Com_MissionPanel.h"
#include "tables/missions/ActivityMission.h"

namespace game {

/// The page between a boss of an event map and its fight: its health, drops, tickets and the challenges that are left.
class Page_ActivityBossSandtableEnter final : public UIBase {
public:
    /// Opens the page, and notes the boss as the mission that repeated fights come back to.
    static void Open(const ActivityBossMissionCSVDataInfo& boss);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    void ShowBoss(int hp);
    void OnEnter();

    View<Node> Tran_Ensure{this, "Tran_Ensure"}, Img_Close{this, "Img_Close"}, Tran_BossLarge{this, "Tran_BossLarge"};
    View<Node> Txt_ChallengeDesc{this, "Txt_ChallengeDesc"};
    View<SkeletonGraphic> SkeG_BossRole{this, "SkeG_BossRole"};
    View<Slider> Sli_BossHpSlider{this, "Sli_BossHpSlider"};
    View<Image> Img_BossType{this, "Img_BossType"}, Img_expose{this, "Img_expose"}, Img_huobi{this, "Img_huobi"};
    View<Text> Txt_Title{this, "Txt_Title"}, Txt_BossName{this, "Txt_BossName"}, Txt_BossLv{this, "Txt_BossLv"};
    View<Text> Txt_CurBossHp{this, "Txt_CurBossHp"}, Txt_Power{this, "Txt_Power"}, Txt_CountNum{this, "Txt_CountNum"};
    View<Text> Txt_huobi{this, "Txt_huobi"}, Txt_Costvalue{this, "Txt_Costvalue"};
    View<Text> Txt_ChallengeTime{this, "Txt_ChallengeTime"};
    DropStrip drops_{this, "Tran_ItemDrop"};

    const ActivityBossMissionCSVDataInfo* conf_ = nullptr;
};

/// Describes a boss with its attributes and skills. A tap anywhere closes it.
class Page_ActivityBossTips final : public UIBase {
public:
    void InitData(const EnemyCSVDataInfo& enemy);

private:
    void OnCreate() override;

    View<Com_BossTips> boss_{this, "Panel_Boss"};
    View<Image> Img_expose{this, "Img_expose"};
    View<Text> Txt_HpValue{this, "Txt_HpValue"}, Txt_ApValue{this, "Txt_ApValue"}, Txt_DpValue{this, "Txt_DpValue"};
};

} // namespace game
