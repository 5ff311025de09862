/*
 * Lets the player pick a count and hands it to a callback. Show puts the goods, the unit price and
 * both callbacks into the page, and Fill asks for the present maximum. The buttons change the
 * count through SetCount, which keeps it between 1 and that maximum.
 */
#include "shop/stores/Page_ActivityExchangeItems.h"

#include "common/widgets/Pictures.h"
#include "framework/input/EventTriggerListener.h"
#include "shop/stores/GoodsRow.h"
#include "ui/kit/FadeIn.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_ActivityExchangeItems);

void Page_ActivityExchangeItems::Show(ResourceItem item, ResourceItem unitPrice, std::function<int()> most,
                                      std::function<void(int)> chosen) {
    UIManagerEx::Instance().OpenUI<Page_ActivityExchangeItems>([=](Page_ActivityExchangeItems& page) {
        page.item_ = item;
        page.unitPrice_ = unitPrice;
        page.most_ = most;
        page.chosen_ = chosen;
    });
}

void Page_ActivityExchangeItems::OnCreate() {
    const auto steps = [this](Ref<Node> button, int step) {
        Tap(button, [this, step] { SetCount(count_ + step); });
        EventTriggerListener::Get(button)->onLongPressFrequence.Set([this, step](auto...) { SetCount(count_ + step); });
    };
    steps(Tran_sub, -1);
    steps(Tran_add, 1);
    Tap(Tran_max, [this] { SetCount(max_); });
    Tap(icon_, kPlain, [this] { icon_->Icon().ShowTip(); });
    SetCloseInfo(Tran_Close);
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Tran_Sure, [this] {
        // The callback is moved out before it runs, so a second tap on the button finds it empty
        // and cannot report the count twice.
        if (const auto chosen = std::exchange(chosen_, {})) chosen(count_);
        Close();
    });
}

void Page_ActivityExchangeItems::OnOpenUI() {
    UIBase::OnOpenUI();
    FadeIn(WhileOpen(), Owner(), 0.2f);
    count_ = 1;
}

void Page_ActivityExchangeItems::Fill() {
    max_ = most_();
    // std::clamp needs a lower bound that is not above the upper one, so a maximum below 1 must
    // not reach SetCount.
    if (max_ < 1) return Close();
    icon_->Refresh(item_, {.scale = 1.25f, .count = false});
    Txt_ItemName->SetText(GoodsName(item_));
    ShowSmallIcon(Img_icon, unitPrice_.Type, unitPrice_.Id);
    // A refill keeps the chosen count, cut to the new maximum: 8 becomes 5 when only 5 are left.
    SetCount(count_);
}

void Page_ActivityExchangeItems::SetCount(int count) {
    count_ = std::clamp(count, 1, max_);
    Txt_Count->SetText(std::to_string(count_));
    Txt_Num->SetText(std::to_string(std::int64_t{count_} * unitPrice_.Num));
}

} // namespace game
