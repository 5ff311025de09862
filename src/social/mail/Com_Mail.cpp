/*
 * Fills a row of the mailbox from one mail. The row sets its own texts and unread dot and hands
 * the attachment to its icon, which shows the item of the highest quality, or the envelope when
 * there are no items.
 */
#include "social/mail/Com_Mail.h"

#include "framework/util/TimeTexts.h"
#include "tables/rewards/CsvUtil.h"

namespace game {

ENGINE_COMPONENT(Com_MailItem);
ENGINE_COMPONENT(Com_Mail);

namespace {

/// The kinds that have no quality rank lowest.
int QualityOfAttached(const ResourceItem& item) {
    const auto info = CsvUtil::ResourceConvert(item);
    return info ? static_cast<int>(info->Quality) : 0;
}

} // namespace

void Com_MailItem::Refresh(const std::optional<Resource>& attachment) {
    const auto items = ItemsOf(attachment);
    Img_Item->Active(!items.empty());
    Tran_Mail->SetActive(items.empty());
    if (items.empty()) return;
    // Of equally good items the first wins: qualities 2, 4, 4 show the second item. The list can't
    // be empty here, as max_element would then return an end iterator.
    Img_Item->Refresh(*std::ranges::max_element(items, {}, QualityOfAttached), {.count = false, .marks = false});
}

void Com_Mail::Refresh(const Mail& mail) {
    Txt_Name->SetText(mail.Title);
    Txt_sender->SetText(mail.Sender);
    Txt_date->SetText(MiscUtil::TimestampToString(mail.Time, MiscUtil::TIME_FORMAT1));
    Tran_Item->Refresh(mail.Attenment);
    Img_Dot->SetActive(!mail.Read);
}

} // namespace game
