#pragma once
#include "card_detail/page/CardInfoAnimation.h"
#include "card_detail/widgets/Com_BreakMarks.h"
#include "card_detail/widgets/Com_CardAttribute.h"
#include "card_detail/widgets/Com_ProgressItem.h"
#include "common/widgets/PriceTag.h"
#include "ui/kit/Strip.h"

namespace game {

/// What the strengthen tab shows while the card stands at a level cap: what the break-through gives and costs.
class Com_CardBreakUp final : public UIBase {
public:
    /// Adds its widgets to the animation of the tab.
    void Join(CardInfoAnimation& animation);
    /// The card needs a break-through.
    void Refresh(CardPtr card);

private:
    void OnCreate() override;
    void OnBreakUp();

    View<Node> Tran_StrengthenTop{this, "Tran_StrengthenTop"}, Tran_StrengthenBreakuptolevel{this, "Tran_ToLevel"};
    View<Node> Tran_StrAttrBar{this, "Tran_StrAttrBar"}, Tran_StrAttrLine{this, "Tran_StrAttrLine"};
    View<Text> Txt_BreakupNow{this, "Txt_BreakupNow"}, Txt_BreakupNext{this, "Txt_BreakupNext"};
    View<Com_BreakMarks> marksNow_{this, "Tran_StrengthenBreakupNow"}, marksNext_{this, "Tran_StrengthenNextBreakup"};
    View<Text> Txt_NowLv{this, "Txt_StrengthenBreakUpNowLv"}, Txt_NextLv{this, "Txt_StrengthenBreakUpNextLv"};
    Strip<Com_CardAttribute> attributes_{this, "Tran_StrengthenAttrContent"};
    Strip<Com_ProgressItem> materials_{this, "Tran_StrengthenBreakItems"};
    View<Node> Tran_GoldNum{this, "Tran_StrengthenBreakGoldNum"}, Tran_Ensure{this, "Tran_StrengthenBreakEnsure"};
    PriceTag gold_{this, "Img_BreakUpCurrency", "Txt_StrengthenBreakGoldNum"};
    CardPtr card_;
};

} // namespace game
