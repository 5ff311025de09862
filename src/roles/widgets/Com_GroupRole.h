#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "roles/model/Group.h"
#include "roles/widgets/Com_CardEntityGroup.h"

namespace game {

/// One position of a line-up: a pedestal on which the figure of its card stands.
class Com_GroupRole final : public UIBase {
public:
    /// Shows an own card, a borrowed one (an AssistCard), or with null the empty position.
    void Refresh(int position, const IGroup& lineUp, const Card* card, int power, const WeakElements& weak = {});
    /// Switches the button that leads to the card's details. Only an own card has one.
    void OnCheckFlagChange(bool showDetails);

    /// Positions count from 1.
    int Position() const { return position_; }

private:
    void OnCreate() override;
    void ShowFigure(const CardSkinCSVDataInfo* skin);

    View<SkeletonGraphic> SkeG_Card{this, "SkeG_Card"};
    View<Image> Img_Quality{this, "Img_Quality"}, Img_Attr{this, "Img_Attr"};
    View<Text> Txt_Power{this, "Txt_Power"}, Txt_CardLv{this, "Txt_CardLv"};
    View<Node> Tran_Tip{this, "Tran_Tip"}, Tran_Card{this, "Tran_Card"}, Tran_EnterCard{this, "Tran_EnterCard"},
        GO_WeakAtkElem{this, "GO_WeakAtkElem"};

    int position_ = 0;
    IGroup lineUp_;
    /// The uid of the card, or 0 for an empty position and for a borrowed card.
    std::int64_t cardUid_ = 0;
    const CardSkinCSVDataInfo* skin_ = nullptr;
    bool showDetails_ = false;
};

} // namespace game
