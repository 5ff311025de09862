#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// One slot of a line-up of three lanes, 144 by 176: the head of a card with its element and power.
class Com_PvpGroupHead final : public UIBase {
public:
    /// Shows a card of the player's own line-up. The slot is empty when he has no card with this uid.
    void Refresh(std::int64_t cardUid);
    /// Shows a card of another player by the id of its row, in its default skin. With 0 the slot is empty.
    void Refresh(int cardId, int power);

    /// The uid of the own card that is shown, or 0.
    std::int64_t CardUid() const { return cardUid_; }

private:
    void Show(const CardCSVDataInfo* card, const CardSkinCSVDataInfo* skin, int power);

    View<Node> GO_Empty{this, "GO_Empty"}, GO_Head{this, "GO_Head"};
    View<Image> Img_Head{this, "Img_Head"}, Img_Element{this, "Img_Element"};
    View<Text> Txt_Lv{this, "Txt_Lv"}, Txt_Power{this, "Txt_Power"};
    std::int64_t cardUid_ = 0;
};

} // namespace game
