/*
 * Turns adverts with two views that swap roles. Restart fetches the list, shows the first advert
 * and starts the timer; each step places the hidden view beside the shown one and slides the strip
 * that holds both. When the slide ends, the views swap and the strip returns to zero. A running
 * `slide_` blocks further steps, and `dragged_` links the end of a drag to a beginning that was
 * accepted.
 */
#include "player/city/AdvertCarousel.h"

#include "framework/input/EventTriggerListener.h"
#include "player/city/AdvertManager.h"

namespace game {
namespace {

constexpr float kAdvertSeconds = 3, kAdvertSlideSeconds = 1;

} // namespace

AdvertCarousel::AdvertCarousel(UIBase* page)
    : page_(*page), block_(page, "Tran_Advert"), strip_(page, "Tran_AdertList"), points_(page, "Tran_AdertPoint") {}

void AdvertCarousel::Restart() {
    // A slide still under way would otherwise swap the views after the new list is in place.
    slide_.Kill();
    adverts_ = AdvertManager::GetAdverts();
    index_ = 0;
    dragged_ = false;
    block_->SetActive(!adverts_.empty());
    // Nothing below may run on an empty list, since front() needs an element. A timer from before
    // then only reaches the count check in Step.
    if (adverts_.empty()) return;
    if (!shown_) {
        shown_ = MakeView();
        incoming_ = MakeView();
    }
    shown_->Refresh(*adverts_.front());
    Rest();
    Rotate();
}

Ref<Com_Advert> AdvertCarousel::MakeView() {
    const auto view = UIManagerEx::Instance().OnCreatUI<Com_Advert>(strip_);
    page_.Tap(view->Raw_bg, kPlain, [view] { view->Jump(); });
    const auto listener = EventTriggerListener::Get(view->Raw_bg);
    listener->onBeginDrag.Set([this](const PointerEventPtr&) { OnBeginDrag(); });
    listener->onEndDrag.Set(
        [this](const PointerEventPtr& drag) { OnEndDrag(drag->position.x - drag->pressPosition.x); });
    return view;
}

void AdvertCarousel::Rotate() {
    // Removes the old timer first, so that two never turn the adverts at once.
    SchedulerManager::Instance().RemoveTimer(rotation_);
    rotation_ = page_.WhileOpen().Every(kAdvertSeconds, [this] { Step(1); });
}

void AdvertCarousel::Step(int direction) {
    const int count = static_cast<int>(adverts_.size());
    if (slide_ || count < 2) return;
    // Adding `count` keeps the sum from going negative: from 0 with -1 and three adverts, (0 - 1 +
    // 3) % 3 gives 2.
    index_ = (index_ + direction + count) % count;
    // With a width of 600, the next advert waits at 600 and the strip moves to -600; for the one
    // before, both signs flip.
    const float offset = static_cast<float>(direction) * shown_->Owner().Width();
    incoming_->Active(true);
    incoming_->Refresh(*adverts_[index_]);
    incoming_->Owner().SetAnchoredPosition({offset, 0});
    slide_ = page_.WhileOpen().Own(MoveAnchoredXTo(strip_, -offset, kAdvertSlideSeconds).OnComplete([this] {
        std::swap(shown_, incoming_);
        Rest();
    }));
}

void AdvertCarousel::Rest() {
    // The strip and the new view jump back by opposite amounts, so the picture on screen stays
    // where it is.
    strip_->SetAnchoredPosition({});
    shown_->Owner().SetAnchoredPosition({});
    incoming_->Active(false);
    // The last dot stands for the first advert.
    const int count = static_cast<int>(adverts_.size());
    // With three adverts and index 0, place 2 is lit.
    points_.Show(count, [&](Com_AdertPoint& point, int place) { point.Refresh(count - 1 - place == index_); });
}

void AdvertCarousel::OnBeginDrag() {
    // A drag that begins during a slide is ignored, and the timer keeps running.
    dragged_ = !slide_;
    if (dragged_) SchedulerManager::Instance().RemoveTimer(rotation_);
}

void AdvertCarousel::OnEndDrag(float way) {
    if (!std::exchange(dragged_, false) || !page_.IsOpen()) return;
    // A way of -80, to the left, brings the next advert; zero counts as backward.
    Step(way < 0 ? 1 : -1);
    // Kept in `rotation_` too, so that a new drag during this pause cancels it.
    rotation_ = page_.WhileOpen().After(kAdvertSlideSeconds, [this] { Rotate(); });
}

} // namespace game
