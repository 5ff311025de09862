#pragma once
#include "common/widgets/PriceTag.h"
#include "guild/widgets/Com_GuildFightRewardPreview.h"
#include "tables/Descriptions.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// Sells further challenges for diamonds. Each one of a day costs more than the one before.
class Page_BCChanllengeCount final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    void ShowCount(int count);
    void OnAdd();
    void OnBuy();

    PriceTag price_{this, "Img_diamond", "Txt_diamond", {.whenShort = {0.8666f, 0.298f, 0.298f, 1}}};
    View<Text> Txt_Count{this, "Txt_Count"}, Txt_nowcount{this, "Txt_nowcount"}, Txt_maxcount{this, "Txt_maxcount"};
    View<Node> Tran_add{this, "Tran_add"}, Tran_sub{this, "Tran_sub"}, Tran_Sure{this, "Tran_Sure"};
    View<Node> Tran_Cancle{this, "Tran_Cancle"}, Img_Close{this, "Img_Close"}, Img_SureMask{this, "Img_SureMask"};
    int count_ = 1;
};

/// The rules of the arena, and the rewards for the ranks at the end of a season.
class Page_SingleBattleHelper final : public UIBase {
private:
    void OnCreate() override;
    void Fill() override;

    Tabs tabs_{this, "TogGr_Menu", {"GO_List", "GO_RuleList"}};
    RowList<Com_GuildFightRewardPreview, IRank> rewards_{this, "List_Content", {.cell = {724, 228}, .perLine = 2}};
    View<Text> Txt_Rules{this, "Txt_Rules"};
    View<Node> Shade{this, "Shade"}, GO_Close{this, "GO_Close"};
};

} // namespace game
