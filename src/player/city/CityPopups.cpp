/*
 * Queues the greeting pop-ups of the city and opens each one when its turn comes, if it is still
 * due and the city lies open. A queued entry calls one of the PopUp functions, which opens its
 * page and returns the name, or returns nothing. When that page closes, its ticket is given up and
 * ReleaseQueue lets the next entry run as soon as the city is uncovered.
 */
#include "player/city/CityPopups.h"

#include "activities/Open.h"
#include "activities/model/ActivityLimitGiftManager.h"
#include "activities/model/ActivityManager.h"
#include "activities/model/WeeklyCardManager.h"
#include "cards/model/CardManager.h"
#include "common/model/PlayerGuideManager.h"
#include "player/Open.h"
#include "player/city/CityManager.h"
#include "player/city/Page_Advertment.h"
#include "player/model/MonthSignManager.h"
#include "ui/pages/TopPageManager.h"

namespace game {
namespace {

std::string_view PopUpWeeklyCard() {
    auto& cards = WeeklyCardManager::Instance();
    // Enter is only set when there is a card to show, so a visit without one doesn't use up the
    // showing.
    if (!cards.View() || std::exchange(cards.Enter, true)) return {};
    OpenWeeklyCard();
    return "Page_WeeklyCard";
}

std::string_view PopUpLimitedGift() {
    const auto* gift = ActivityManager::Instance().FirstOpen(pb::ACTIVITY_LIMIT_GIFT);
    if (!gift || std::exchange(ActivityLimitGiftManager::Instance().Enter, true)) return {};
    OpenLimitGift(gift->ID);
    return "Page_ActivityLimitGift";
}

std::string_view PopUpMonthSign() {
    // No Enter flag is kept here: the page comes at each turn until Reward is set.
    if (MonthSignManager::Instance().Reward) return {};
    OpenMonthSign();
    return "Page_MonthSign";
}

std::string_view PopUpCardPool() {
    const auto pool = CardManager::Instance().FindActivityAdvertPool();
    const auto* row = pool ? SummonCSVData::Instance().getInfoByID(pool->PoolId) : nullptr;
    if (!row) return {};
    // A first parameter of 1 picks the first page, any other value the second. The list must not
    // be empty.
    const std::string_view page = row->AdvertParams().front() == 1 ? "Page_Advertment1" : "Page_Advertment2";
    UIManagerEx::Instance().OpenUI(page, [row](UIBase& open) { static_cast<Page_Advertment&>(open).InitData(*row); });
    return page;
}

/// Gives the next pop-up its turn, once nothing else lies over the city: a reward may still be rising there. A pop-up
/// that leads to another page may close before that one opens, so it waits for the next frame at least.
void ReleaseQueue() {
    SchedulerManager::PostTask([] {
        // Asks again in a later task while the city page is active but covered. Once that page is
        // gone the waiting ends, or it would go on without end.
        const bool waits = !CityPopups::MayOpen() && UIManagerEx::Instance().checkTargetUIActive("Page_MainCity");
        waits ? ReleaseQueue() : TopPageManager::Instance().Realse();
    });
}

} // namespace

bool CityPopups::MayOpen() {
    const auto& pages = UIManagerEx::Instance();
    const auto top = pages.GetTopUI();
    return top && top->Type().Name() == "Page_MainCity" && !pages.checkTargetUIActive("Page_backMask") &&
           !pages.checkTargetUIActive("Page_Transition") && !CityManager::Instance().closeCity;
}

void CityPopups::QueueAll() {
    if (!PlayerGuideManager::Instance().CompleteSteps.contains(PlayerGuideManager::kLastGuide)) return;
    Queue(TopPageType::WEEKLY_CARD, PopUpWeeklyCard);
    Queue(TopPageType::LIMIT_GIFT, PopUpLimitedGift);
    Queue(TopPageType::MONTH_SIGN, PopUpMonthSign);
    QueueCardPool();
}

void CityPopups::QueueCardPool() { Queue(TopPageType::CARD_POOL, PopUpCardPool); }

void CityPopups::Queue(TopPageType type, Show show) {
    // A live ticket means that this kind already waits or shows, so it isn't queued twice.
    if (muted || !tickets_[type].expired()) return;
    auto ticket = std::make_shared<TopPageType>(type);
    tickets_[type] = ticket;
    // The ticket is moved in, so the queued entry is its only owner until the page opens. Dropping
    // the entry lets the kind be queued again.
    TopPageManager::Instance().Add([ticket = std::move(ticket), show] {
        if (!MayOpen()) return;
        const auto* opened = UIManagerEx::Instance().GetContextByName(show());
        if (!opened || !opened->page) return;
        opened->page->WhileOpen().AtEnd([held = ticket]() mutable {
            // Given up before the queue moves on, so that this kind can be queued again by then.
            held.reset();
            ReleaseQueue();
        });
        // It comes just when the player begins to tap on the city.
        UIManagerEx::Instance().OpenUI("Page_RewardShade");
    });
}

} // namespace game
