#pragma once
#include "card_detail/page/CardTab.h"
#include "card_detail/widgets/Com_CardAttribute.h"
#include "roles/widgets/Com_GrainPrint.h"
#include "ui/kit/Strip.h"

namespace game {

/// One of the six holes of a card.
class GPHole final : public UIBase {
public:
    /// Positions count from 1.
    void Fresh(const Card& card, int position, bool selected);

private:
    View<Node> empty{this, "Empty"}, select{this, "Select"}, point{this, "Point"};
    View<Text> holeindex{this, "Txt_Index"};
    View<Com_GrainPrint> holeItem{this, "Item"};
};

/// The grain-print tab of the card page: the holes, and what the prints in them add up to.
class Com_GrainPrintTap final : public CardTab {
private:
    void OnCreate() override;
    void OnCloseUI() override;
    void Refresh() override;
    void OnHole(int position);

    View<Node> Tran_Holes{this, "Tran_Holes"}, Tran_ProBar{this, "Tran_ProBar"}, GO_Attributes{this, "GO_Attributes"};
    Strip<Com_CardAttribute> totals_{this, "Tran_Attrlist"};
    /// The hole that was tapped last, or 0. The next visit of the page begins without one.
    int selected_ = 0;
};

} // namespace game
