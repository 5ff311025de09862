#pragma once
#include "cards/draw/DrawWidgets.h"
#include "ui/kit/Strip.h"

namespace game {

/// A card that the points of a pool can buy.
class Com_ChangeCard final : public UIBase {
public:
    void Refresh(int cardId, bool affordable, Action exchange);

private:
    void OnCreate() override;

    CardShowcase showcase_{this, kCardMark};
    View<Node> GO_Details{this, "GO_Details"};
    View<Image> Img_Change{this, "Img_Change"};
    View<Text> Txt_Change{this, "Txt_Change"};
    int cardId_ = 0;
    Action exchange_;
};

/// Exchanges the points of a limited pool for one of its featured cards.
class Page_ChangeCard final : public UIBase {
public:
    void Refresh(int poolId) { poolId_ = poolId; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void OpenSureWindow(int cardId);
    void Exchange();

    Strip<Com_ChangeCard> cards_{this, "Tran_ChangeCardContainer"};
    View<Slider> Sli_ExechangePoint{this, "Sli_ExechangePoint"};
    View<Text> Txt_ExechangePointProgress{this, "Txt_ExechangePointProgress"},
        Txt_ExechangePointTip{this, "Txt_ExechangePointTip"}, Txt_ChangeCardTip{this, "Txt_ChangeCardTip"};
    View<Node> GO_Close{this, "GO_Close"}, GO_SureWindow{this, "GO_SureWindow"}, GO_SureClose{this, "GO_SureClose"},
        GO_Sure{this, "GO_Sure"}, GO_Cancel{this, "GO_Cancel"};
    View<Com_ListCard> GO_Chosen{this, "GO_Chosen"};

    int poolId_ = 0, selectedCardId_ = 0;
    /// Fill looks it up.
    CardPoolPtr pool_;
};

} // namespace game
