/*
 * Draws a donation request: item, name, progress and a line about its end. The first Show builds
 * that line from the end time and passes it on; the second takes any text, for callers that word
 * it differently.
 */
#include "guild/donations/DonationView.h"

#include "framework/util/TimeTexts.h"
#include "roles/model/BackpackManager.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"

namespace game {

std::string DonatedItemName(int itemId) {
    const auto item = BackpackManager::GetItemInfo(itemId);
    return item ? item->Name : std::string();
}

void DonationView::Show(const pb::MsgDonationInfo& donation) {
    Show(donation, LocalizationManager::GetFormatLocalString("UI_GUILD_DONATE_END_TIME",
                                                             MiscUtil::timeLeft(donation.end_time())));
}

void DonationView::Show(const pb::MsgDonationInfo& donation, std::string endText) {
    const int wanted = *DiscreteCSVData::Instance().GUILD_APPLY_DONATE_NUM;
    item_->Refresh({pb::RESOURCE_ITEM, donation.item_id(), 1}, {.count = false});
    name_->SetText(DonatedItemName(donation.item_id()));
    // The lower bound of 1 avoids a division by zero. With 3 given of 10 wanted, the slider stands
    // at 0.3.
    progress_->SetValue(static_cast<float>(donation.progress()) / static_cast<float>(std::max(wanted, 1)));
    progressText_->SetText(fmt::format("{}/{}", donation.progress(), wanted));
    endTime_->SetText(std::move(endText));
}

} // namespace game
