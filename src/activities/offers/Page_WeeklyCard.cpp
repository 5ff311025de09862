/*
 * Shows the weekly cards, one on each tab, and lets the player buy the selected one or collect its
 * days. Everything hangs on offer_: Fill keeps or replaces it, and then draws the tabs, the days
 * and the price from it. Opening the page clears that choice. Buying and claiming only send a
 * request; the page is redrawn by the events named in OnOpenUI.
 */
#include "activities/offers/Page_WeeklyCard.h"

#include "activities/model/ActivityManager.h"
#include "activities/model/ListDispatchers.h"
#include "activities/model/WeeklyCardManager.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "shop/model/RechargeManager.h"
#include "tables/shop/Recharge.h"
#include "ui/kit/FadeIn.h"

namespace game {
namespace {

// Null both without an offer and when the manager has no card for its FuncId, so callers test the
// result alone for ownership.
const WeeklyCardInfo* OwnedWeeklyCard(const ActivityWeeklyCardCSVDataInfo* offer) {
    return offer ? WeeklyCardManager::Instance().Get(offer->FuncId) : nullptr;
}

bool IsWeeklyCardSold(const ActivityWeeklyCardCSVDataInfo* offer) {
    return offer && ActivityManager::Instance().Open(offer->ActivityId);
}

} // namespace

ENGINE_COMPONENT(Page_WeeklyCard);

void Page_WeeklyCard::OnCreate() {
    SetCloseInfo(Tran_bg);
    Tap(GO_Close, [this] { Close(); });
    Tap(Tran_Buy, [this] {
        // Checked at the moment of the tap, since the activity may close while the page is open. A
        // null offer_ fails the check as well.
        if (Guards::Need(IsWeeklyCardSold(offer_), "UI_ACTIVITY_CLOSED"))
            RechargeManager::SendBuyGood(offer_->MoneyType, offer_->ID);
    });
}

void Page_WeeklyCard::OnOpenUI() {
    UIBase::OnOpenUI();
    using namespace SharedEventMsg;
    FillAfter({WEEKLY_CARD_ADD, WEEKLY_CARD_REWARD, Fresh_Activity_Data});
    // With no offer kept, the next Fill starts at the first tab and shows no toast about a closed
    // activity.
    offer_ = nullptr;
    FadeIn(WhileOpen(), *UIAni_Bg, 0.2f);
}

void Page_WeeklyCard::Fill() {
    auto offers = WeeklyCardManager::Instance().GetViews();
    // The card that the player reads doesn't vanish with its last reward.
    if (OwnedWeeklyCard(offer_) && !std::ranges::count(offers, offer_)) offers.push_back(offer_);
    // True on the first fill, when offer_ is null, and when the selected card has gone from the
    // list. Only the second case tells the player. An empty list closes the page before anything
    // below reads offer_.
    if (!std::ranges::count(offers, offer_)) {
        if (offer_) Toast("UI_ACTIVITY_CLOSED");
        if (offers.empty()) return Close();
        offer_ = offers.front();
    }
    tabs_.Show(
        offers, [this](Com_OfferTab& tab, const Offer* offer) { tab.Refresh(offer->Name, offer == offer_); },
        [this](const Offer* offer) {
            // Set before Fill, which compares each tab with offer_ to find the selected one.
            offer_ = offer;
            Fill();
        });
    ShowDays();
    const bool owned = OwnedWeeklyCard(offer_);
    Tran_Buy->SetActive(!owned);
    GO_leftTime->SetActive(!owned);
    // The end time and the price matter only to a buyer, so the activity is looked up only for a
    // card that isn't owned.
    if (owned) return;
    Txt_LeftTime->SetText(MiscUtil::timeLeft(ActivityManager::Instance().GetActivity(offer_->ActivityId)->EndTime));
    Txt_Sure->SetText(LocalizationManager::GetFormatLocalString("UI_WEEKLU_MONEY_BUY", offer_->MoneyNum));
    ShowSmallIcon(Img_Money, pb::RESOURCE_SPECIAL, offer_->MoneyType);
}

void Page_WeeklyCard::ShowDays() {
    const auto* card = OwnedWeeklyCard(offer_);
    const auto rows = WeeklyCardManager::DaysOf(offer_->FuncId);
    std::vector<DayReward> days;
    for (const auto* row : rows) {
        const bool received = card && card->Received(*row);
        // The last day is told by its number, so the days must count from 1 without gaps: of seven
        // rows it is the one whose Day is 7. Without a card, both waiting and received stay false.
        days.push_back({.day = row->Day,
                        .item = FirstItem(row->Award()),
                        .waiting = card && !received && card->Reached(*row),
                        .received = received,
                        .last = row->Day == std::ssize(rows)});
    }
    days_.Show(days, &Com_SevenDay::Refresh, [this](const DayReward&, int index) { Claim(index); });
}

void Page_WeeklyCard::Claim(int dayIndex) {
    const auto* card = OwnedWeeklyCard(offer_);
    // The index of the tapped cell counts in the same list that ShowDays has drawn, so both must
    // read the days in one order.
    const auto& day = *WeeklyCardManager::DaysOf(offer_->FuncId).at(dayIndex);
    if (Guards::Need(card && card->Reached(day), "CANNOT_RECIEVED"))
        WeeklyCardDispatcher::Instance().SendReceiveWeekly(day.FuncId, day.ID);
}

} // namespace game
