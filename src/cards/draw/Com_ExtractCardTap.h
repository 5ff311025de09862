#pragma once
#include "cards/draw/DrawWidgets.h"
#include "engine/ui/RawImage.h"
#include "ui/kit/Strip.h"

namespace game {

/// A card on the banner of a pool.
class Com_ExtractPreview final : public UIBase {
public:
    void Refresh(const PreviewCard& preview);

private:
    CardShowcase showcase_{this, kBannerMark};
    View<Node> GO_Limit{this, "GO_Limit"};
};

/// One pool of the draw page: its banner, prices, free draw and counters.
class Com_ExtractCardTap final : public UIBase {
public:
    /// Shows the pool, and follows its counters and times until the next call or Stop.
    void Refresh(const CardPoolPtr& pool);
    void Stop();

private:
    void OnCreate() override;
    void ShowCounters();
    void ShowTenCaption();
    void ShowCloseTime();
    void RefreshFreeDraw();
    void AskForFreeDraw();
    void ShowFreeDraw();
    bool IsFriendPool() const;

    DrawButtons buttons_{this};
    Strip<Com_ExtractPreview> previews_{this, "Tran_Preview"};
    View<RawImage> Raw_bg{this, "Raw_bg"};
    View<Node> GO_Ratio{this, "GO_Ratio"}, GO_TempCard{this, "GO_TempCard"}, GO_Red{this, "GO_Red"},
        GO_ExtractGoal{this, "GO_ExtractGoal"}, GO_Tip{this, "GO_Tip"}, GO_Hint{this, "GO_Hint"},
        GO_ExechangePoint{this, "GO_ExechangePoint"}, GO_ActivityTime{this, "GO_ActivityTime"};
    View<Text> Txt_PoolName{this, "Txt_PoolName"}, Txt_Timer{this, "Txt_Timer"}, Txt_TenTextTip{this, "Txt_TenTextTip"},
        Txt_TenTextTipLocal{this, "Txt_TenTextTipLocal"}, Txt_ExtractGoal{this, "Txt_ExtractGoal"},
        Txt_ExtractGoalProgress{this, "Txt_ExtractGoalProgress"},
        Txt_ExechangePointProgress{this, "Txt_ExechangePointProgress"}, Txt_CloseLeftTime{this, "Txt_CloseLeftTime"};
    View<Image> Img_ExtractGoal{this, "Img_ExtractGoal"};
    View<Slider> Sli_ExtractGoal{this, "Sli_ExtractGoal"}, Sli_ExechangePoint{this, "Sli_ExechangePoint"};

    CardPoolPtr pool_;
    const SummonCSVDataInfo* summonConf_ = nullptr;
    Scope shown_, countdown_;
};

} // namespace game
