/*
 * Carries a shop tab from Enter to Leave. Enter stores the page, tab and delay before OnEnter so
 * that a subclass can use them; the next Fill scrolls to the start and uses up the delay.
 */
#include "shop/stores/ShopListData.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"

namespace game {

void ShopRow::Appear(std::optional<float> delay) {
    constexpr float kFadeSeconds = 0.2f;
    const auto group = Owner().Get<FadeGroup>();
    // An earlier fade of this row would go on changing the alpha set below.
    fading_.End();
    group->SetAlpha(delay ? 0 : 1);
    if (delay) fading_.Own(FadeTo(group, 1, kFadeSeconds).Delay(*delay));
}

void ShopListData::Enter(Page_Shop& page, int smallType, float delay) {
    page_ = &page;
    smallType_ = smallType;
    Active(true);
    fadeDelay_ = delay;
    OnEnter();
}

void ShopListData::Leave() {
    shown_.End();
    Active(false);
}

void ShopListData::Fill() {
    Refresh(fadeDelay_ ? Scroll::ToStart : Scroll::Stay);
    // Must follow Refresh, since rows filled there read the delay.
    fadeDelay_.reset();
}

void ShopListData::PlayItemAnim(ShopRow& row, int index) const {
    constexpr float ITEM_ANI_TOTAL_TIME = 0.35f;
    constexpr int kFirstPage = 15;
    const bool fades = fadeDelay_ && index < kFirstPage;
    // With a delay of 0.1, row 3 waits 0.1 + 0.35 * 3 / 15 = 0.17 seconds.
    row.Appear(fades ? std::optional(*fadeDelay_ + ITEM_ANI_TOTAL_TIME * index / kFirstPage) : std::nullopt);
}

} // namespace game
