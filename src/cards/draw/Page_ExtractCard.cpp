/*
 * Lays the open card pools side by side on a strip and slides it so that one pool fills the view.
 * Fill fetches and sorts the pools, gives each a view and ends in Select, which moves the strip
 * and sets the arrows and the top bar. Arrows and swipes reach the same Select through Move. The
 * id in defaultPoolId_ carries the player's place across a refill, since an index may then mean
 * another pool.
 */
#include "cards/draw/Page_ExtractCard.h"

#include "cards/draw/Page_ExtractAnim.h"
#include "cards/model/CardManager.h"
#include "common/widgets/TopBar.h"
#include "engine/ui/Canvas.h"
#include "framework/input/EventTriggerListener.h"
#include "net/RequestFailed.h"

namespace game {
namespace {

constexpr float kRestSeconds = 1;

} // namespace

ENGINE_COMPONENT(Page_ExtractCard);

void Page_ExtractCard::OnCreate() {
    Tap(GO_left, [this] { Move(-1); });
    Tap(GO_right, [this] { Move(1); });
    const auto swipes = EventTriggerListener::Get(taps_.Parent());
    // Listening to the beginning keeps a swipe from counting as a tap.
    WhileAlive().Listen(swipes->onBeginDrag, [](const PointerEventPtr&) {});
    WhileAlive().Listen(swipes->onEndDrag, [this](const PointerEventPtr& swipe) {
        // A swipe from x 500 to x 200 goes to the next pool. One that ends to the right, or at the
        // same x, goes back.
        Move(swipe->position.x < swipe->pressPosition.x ? 1 : -1);
    });
}

void Page_ExtractCard::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::NOTICE_CARD_POOL_CHANGE, SharedEventMsg::RefreshPlayerProperty});
    WhileOpen(SharedEventMsg::EXTRACT_CARD_RETURN_SUCCESS, [](const Event& event) {
        UIManagerEx::Instance().OpenUI<Page_ExtractAnim>([result = event.Data<CardDrawResult>()](auto& page) {
            page.Play(result, EOpenExtractType::PageExtractCard, true);
        });
    });
    WhileOpen(SharedEventMsg::EXTRACT_CARD_RETURN, [this] {
        // The draw that the player tapped may have gone before the server had his request. Its refusal can take longer
        // than the first rest, and he then taps once more.
        if (std::exchange(replaced_, false)) Rest();
    });
    WhileOpen(kAnswerLost, [this](const Event& lost) {
        if (!ClosesDrawPage(lost)) return;
        Close();
        TellOfLostDraw();
    });
}

void Page_ExtractCard::OnCloseUI() {
    UIBase::OnCloseUI();
    StopTaps();
    replaced_ = false;
}

void Page_ExtractCard::Fill() {
    // Reads the members at the time of the call, so the same lambda gives the pool at the old
    // index both before and after the list is replaced. 0 stands for no pool, as on the first
    // fill.
    const auto poolInSight = [this] { return index_ < std::ssize(pools_) ? pools_[index_]->PoolId : 0; };
    const int before = poolInSight();
    pools_ = CardManager::Instance().PoolsList();
    std::ranges::stable_sort(pools_, [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
    if (before != 0 && poolInSight() != before) {
        replaced_ = true;
        Rest();
    }

    StopTaps();
    const Vec2 size = taps_.Parent()->Parent()->Size();
    taps_.Show(pools_, [size](Com_ExtractCardTap& tap, const CardPoolPtr& pool, int index) {
        tap.Owner().SetSize(size);
        // With a width of 1080, the pool at index 2 lies at x 2160, and Select brings it into view
        // by moving the strip to -2160.
        tap.Owner().SetAnchoredPosition({size.x * static_cast<float>(index), 0});
        tap.Refresh(pool);
    });
    const auto wanted = std::ranges::find(pools_, defaultPoolId_, &CardPoolStruct::PoolId);
    Select(wanted == pools_.end() ? 0 : static_cast<int>(wanted - pools_.begin()));
}

void Page_ExtractCard::StopTaps() {
    for (int index = 0; index < taps_.Count(); ++index) taps_.At(index)->Stop();
}

void Page_ExtractCard::Rest() {
    const auto takeTaps = [draws = taps_.Parent()](bool on) { draws->GetOrAdd<FadeGroup>()->SetBlocksHits(on); };
    takeTaps(false);
    // Ends a rest that still runs, since its timer would give the taps back before the new second
    // is over.
    rest_.End();
    rest_.After(kRestSeconds, [takeTaps] { takeTaps(true); });
}

void Page_ExtractCard::Move(int step) {
    // Ignored while a slide runs. At both ends there is no view to go to, so the strip stays.
    if (!slide_ && taps_.At(index_ + step)) Select(index_ + step);
}

void Page_ExtractCard::Select(int index) {
    index_ = index;
    const auto strip = taps_.Parent();
    const float x = -strip->Parent()->Width() * static_cast<float>(index);
    // Fill also comes here, perhaps in the middle of a slide. Two tweens must not pull at the same
    // strip.
    slide_.Kill();
    if (strip->AnchoredPosition().x != x) slide_ = WhileOpen().Own(MoveAnchoredXTo(strip, x, 1).Ease(Ease::OutCubic));
    GO_left->SetActive(index > 0);
    GO_right->SetActive(index + 1 < std::ssize(pools_));

    TopBarOptions bar{.title = "UI_EXTRACT_CARD_PAGE", .showHelp = false};
    if (!pools_.empty()) {
        defaultPoolId_ = pools_[index]->PoolId;
        const auto& row = *SummonCSVData::Instance().getInfoByID(defaultPoolId_);
        bar.showExtractTicket = CardManager::ShowExtractTicket(row);
        if (CardManager::ShowFriendPoint(row)) bar.specials = {pb::SPECIAL_FRIEND_POINTS};
    }
    ShowTopBar(*this, std::move(bar));
}

} // namespace game
