#pragma once
#include "cards/draw/DrawWidgets.h"
#include "ui/kit/RowList.h"

namespace game {

/// A kind of card in a list, with the count of its copies that wait outside the box.
class Com_TempCard final : public LoopListItem {
public:
    void Refresh(const TempCard& waiting);
    /// Shows a kind of card without a count.
    void Refresh(int cardId);

private:
    View<Com_ListCard> card{this, "card"};
    View<Text> Txt_Num{this, "Txt_Num"};
};

/// The cards that came while the box was full. The player takes them out one by one or all at once.
class Page_CardTempBack final : public UIBase {
private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    RowList<Com_TempCard, TempCard> cards_{this, "List_Content", {.cell = {218.4f, 352}, .perLine = 6}};
    View<Node> GO_close{this, "GO_close"}, GO_OneKey{this, "GO_OneKey"};
};

} // namespace game
