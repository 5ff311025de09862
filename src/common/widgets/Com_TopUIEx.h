#pragma once
#include "common/widgets/TopBar.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/rewards/ResourceItem.h"
#include "ui/kit/SlidePanel.h"
#include "ui/kit/Strip.h"

namespace game {

/// A counter of the top bar that only some pages show: the icon of a currency and the amount that the player holds.
class Com_ActivityCurrency final : public UIBase {
public:
    void Refresh(const ResourceItem& held);

private:
    View<Image> Img_icon{this, "Img_icon"};
    View<Text> Txt_Num{this, "Txt_Num"};
};

/// The bar along the top edge of a page. Pages use it through ShowTopBar.
class Com_TopUIEx final : public TopBarBase {
public:
    /// Shows what the options say, and follows the models until OnClose.
    void SetUITop(UIBase& page, TopBarOptions options);
    void OnClose() override;

private:
    void OnCreate() override;
    void OnOpen();
    void ShowButtons();
    void ShowFigures();
    void FitTitle();
    void ShowTimes();
    void ShowMail();
    void GoBack();
    void AskForStaminaIfDue();

    View<Node> Tran_Leftbg{this, "Tran_Leftbg"}, Tran_back{this, "Tran_back"}, Tran_Tool{this, "Tran_Tool"};
    View<Text> Txt_UIName{this, "Txt_UIName"};
    View<Node> Tran_Notice{this, "Tran_Notice"}, Tran_Help{this, "Tran_Help"}, Tran_Property{this, "Tran_Property"};

    View<Node> Tran_Right{this, "Tran_Right"}, Tran_Rightbg{this, "Tran_Rightbg"};
    Strip<Com_ActivityCurrency> counters_{this, "Tran_ActivityCurrency"};
    View<Node> Tran_Gold{this, "Tran_Gold"}, Tran_GoldAdd{this, "Tran_GoldAdd"};
    View<Node> Tran_Diamonds{this, "Tran_Diamonds"}, Tran_DiamondAdd{this, "Tran_DiamondAdd"};
    View<Text> Txt_Gold{this, "Txt_Gold"}, Txt_Diamonds{this, "Txt_Diamonds"};

    View<Node> Tran_Strength{this, "Tran_Strength"}, Tran_StrengthenAdd{this, "Tran_StrengthenAdd"};
    View<Text> Txt_Strength{this, "Txt_Strength"}, Txt_PhysicalHuifu{this, "Txt_PhysicalHuifu"};
    View<Text> Txt_PhysicaTime{this, "Txt_PhysicaTime"};
    SlidePanel physicalPanel_{this, "Tran_PhysicalTime"};

    View<Node> Tran_Execution{this, "Tran_Execution"}, Tran_ExecutionAdd{this, "Tran_ExecutionAdd"};
    View<Text> Txt_Execution{this, "Txt_Execution"}, Txt_Time{this, "Txt_Time"};
    SlidePanel executionPanel_{this, "Tran_ExecutionTime"};

    View<Node> Tran_Backpack{this, "Tran_Backpack"}, Img_BackpackRed{this, "Img_BackpackRed"};
    View<Node> Tran_Mail{this, "Tran_Mail"}, Img_MailNum{this, "Img_MailNum"};
    View<Text> Txt_MailNum{this, "Txt_MailNum"};

    Ref<UIBase> page_;
    std::string pageName_;
    TopBarOptions options_;
    /// Lasts while the page is open. The bar itself, as a part, is open all its life.
    Scope shown_;
    bool isShown_ = false;
};

} // namespace game
