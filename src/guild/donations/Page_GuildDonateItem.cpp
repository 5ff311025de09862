/*
 * Lets the player set an amount and give that many items to a request. Fill takes the newest state
 * of the request from the model, then redraws the limits and the buttons around the chosen amount.
 * Check guards each increase and the sending itself, and the page stays open after sending until
 * success or a lost answer is reported.
 */
#include "guild/donations/Page_GuildDonateItem.h"

#include "common/model/Guards.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "net/RequestFailed.h"
#include "roles/model/BackpackManager.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/kit/Toast.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_GuildDonateItem);

void Page_GuildDonateItem::Open(const pb::MsgDonationInfo& donation) {
    UIManagerEx::Instance().OpenUI<Page_GuildDonateItem>([donation](auto& page) {
        page.donation_ = donation;
        // Each opening starts again from one item, whatever was chosen before.
        page.count_ = 1;
    });
}

void Page_GuildDonateItem::OnCreate() {
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(Tran_Sure, [this] {
        // The amount is checked again here, since stock and earlier gifts may have changed since
        // it was set.
        if (Check(count_)) GuildRequestDispatcher::Instance().ReqDonateItem(donation_.donation_id(), count_);
    });
    Tap(Img_add, [this] {
        if (Check(count_ + 1)) SetCount(count_ + 1);
    });
    Tap(Img_sub, [this] { count_ > 1 ? SetCount(count_ - 1) : Toast("GUILD_DONATE_TIP_1"); });
}

void Page_GuildDonateItem::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::GUILD_DISMISS});
    WhileOpen(SharedEventMsg::GUILD_DONATE_ITEM_SUCCESS, [this] { Close(); });
    WhileOpen(kAnswerLost, [this] { Close(); });
}

void Page_GuildDonateItem::Fill() {
    const auto* held = GuildManager::Instance().GetGuildDonation(donation_.donation_id());
    // The request may have ended or vanished while the page was open. Otherwise the copy is
    // renewed, as Owned and Given take their ids from it.
    if (!held || held->close()) return Close();
    donation_ = *held;
    request_.Show(donation_);
    Txt_CurHaveItem->SetText(std::to_string(Owned()));
    const auto left = *DiscreteCSVData::Instance().GUILD_DONATE_TOTAL_NUM - GuildManager::Instance().MineDonateCount();
    Txt_CurLeftNum->SetText(LocalizationManager::GetFormatLocalString("UI_GUILD_TODAY_LEFT_DOANTE_NUM", left));
    SetCount(count_);
}

// Tests the limit for one request, then the limit over all requests, then the player's stock. The
// first failure ends the chain, so one toast appears at most. With a limit of 5 and 3 already
// given, an amount of 2 passes (3 <= 3) and 3 fails (3 <= 2).
bool Page_GuildDonateItem::Check(int amount) const {
    using Guards::Need;
    const auto& limits = DiscreteCSVData::Instance();
    const auto givenInAll = GuildManager::Instance().MineDonateCount();
    return Need(Given() <= *limits.GUILD_DONATE_ONE_ITEM_NUM - amount, "GUILD_YOU_DONATE_ITEM_NUM_USE_OVER") &&
           Need(givenInAll + amount <= *limits.GUILD_DONATE_TOTAL_NUM, "GUILD_YOU_DONATE_NUM_USE_OVER") &&
           Need(amount <= Owned(), "ITEM_NOT_ENOUGH");
}

void Page_GuildDonateItem::SetCount(int count) {
    constexpr Color kDimmed{0, 1, 1, 1};
    count_ = count;
    Inp_Count->SetText(std::to_string(count));
    const auto& limits = DiscreteCSVData::Instance();
    // The comparisons are strict because they ask about one item more than the present count. The
    // result only colours the button; a tap on a dimmed one still goes through Check, which tells
    // the reason.
    const bool canAdd = Given() < std::min(*limits.GUILD_DONATE_ONE_ITEM_NUM, *limits.GUILD_APPLY_DONATE_NUM) - count &&
                        count < Owned() &&
                        GuildManager::Instance().MineDonateCount() + count < *limits.GUILD_DONATE_TOTAL_NUM;
    Img_sub->SetColor(count > 1 ? kWhite : kDimmed);
    Img_add->SetColor(canAdd ? kWhite : kDimmed);
}

int Page_GuildDonateItem::Owned() const { return BackpackManager::Instance().GetItemByDefIdNum(donation_.item_id()); }

int Page_GuildDonateItem::Given() const { return GuildManager::Instance().GetDonationItemNum(donation_.donation_id()); }

} // namespace game
