#pragma once
#include "card_detail/grain_prints/GPSort.h"
#include "cards/model/Card.h"
#include "common/widgets/Com_Item.h"
#include "roles/model/Item.h"
#include "ui/kit/RowList.h"

namespace game {

/// Lists the grain prints that are made for one hole of a card. A tap on one opens its tip, from which it is laid in.
class Page_GPInalyBag final : public UIBase {
public:
    /// Positions count from 1.
    static void Show(std::int64_t cardUid, int position);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    View<Node> Tran_Close{this, "Tran_Close"};
    View<Text> Txt_Num{this, "Txt_Num"};
    View<GPSort> sort_{this, "Tran_Sort"};
    RowList<Com_Item, GrainPrintPtr, ListView> prints_{this, "Tran_Content", {.cell = {176, 200}, .perLine = 6}};
    std::int64_t cardUid_ = 0;
    int position_ = 0;
};

} // namespace game
