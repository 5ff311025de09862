/*
 * Shows the mailbox and claims attachments. Fill sorts a copy of the mails into the list, and
 * RefreshContent shows the selected record beside it. Taps go through Select, which may report the
 * mail as read, while the two claim buttons test the room before they send. Nothing is changed
 * locally: the events of the mail model lead back to Fill.
 */
#include "social/mail/Page_Mail.h"

#include "common/model/Guards.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "social/model/MailRequestDispatcher.h"

namespace game {

ENGINE_COMPONENT(Page_Mail);

namespace {

bool HasAttachment(const Mail& mail) { return mail.Attenment.has_value(); }

/// A toast tells the player when it doesn't.
bool AttachmentFits(const Resource& attachment) {
    // Stamina is tested only when the attachment has passed the first test, so the first refusal
    // ends the check.
    return Guards::RoomFor(attachment) &&
           Guards::RoomForStamina(attachment.FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_PHYSICAL));
}

} // namespace

void Page_Mail::OnCreate() {
    mails_.Bind(&Com_Mail::Refresh);
    mails_.OnTap([this](const Mail& mail) { Select(mail); });
    Tap(Img_Close, [this] { Close(); });
    Tap(Btn_ReceiveAll, [this] { ClaimAll(); });
    Tap(Btn_ReceiveAttenment, [this] { ClaimSelected(); });
}

void Page_Mail::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MailChangeUI, [this](const Event& event) {
        // When mails were removed, the selection is dropped before the refill, so the content pane
        // turns empty. Other changes keep the selected mail in view.
        if (const bool wereRemoved = event.Data<bool>(); wereRemoved) mails_.Select({});
        Fill();
    });
    FillAfter({SharedEventMsg::MailREADUI});
    mails_.Select({});
    mails_.ScrollTo(0);
}

void Page_Mail::Fill() {
    const auto& box = MailManager::Instance();
    auto mails = box.Mails();
    // Mails with the same time keep the order of the box, so they don't change places between two
    // fills.
    std::ranges::stable_sort(mails, std::greater(), &Mail::Time);
    Txt_MailNum->SetText(fmt::format("{}/{}", mails.size(), box.MaxMailBoxNum()));
    // This and the number above read the mails before they are moved into the list.
    Btn_ReceiveAll->SetActive(std::ranges::any_of(mails, HasAttachment));
    mails_.Show(std::move(mails), &Mail::MailId);
    RefreshContent();
}

void Page_Mail::RefreshContent() {
    const auto mail = mails_.SelectedRecord();
    Tran_ContentBg->SetActive(mail.has_value());
    Tran_nocontent->SetActive(!mail);
    Btn_ReceiveAttenment->SetActive(mail && HasAttachment(*mail));
    if (!mail) return;
    Txt_contentName->SetText(mail->Title);
    Txt_Content->SetText(mail->Content);
    Txt_senderName->SetText(mail->Sender);
    Txt_senderTimeDetail->SetText(MiscUtil::TimestampToString(mail->Time, MiscUtil::TIME_FORMAT2));
    attachment_.Show(mail->Attenment);
}

void Page_Mail::Select(const Mail& mail) {
    mails_.Select(mail.MailId);
    RefreshContent();
    // Done here and not in RefreshContent, so that a refill by an event doesn't move the text that
    // the player is reading.
    Scro_Content->SetPosition({0, 1});
    // Opening a mail with an attachment doesn't report it as read; such a mail is left to the
    // claim buttons.
    if (!mail.Read && !HasAttachment(mail)) MailRequestDispatcher::Instance().SendMailRead(mail.MailId);
}

void Page_Mail::ClaimSelected() {
    const auto mail = mails_.SelectedRecord();
    if (mail && HasAttachment(*mail) && AttachmentFits(*mail->Attenment))
        MailRequestDispatcher::Instance().SendReceiveMail({mail->MailId});
}

void Page_Mail::ClaimAll() {
    // An empty list ends silently, while a list of mails without attachments gets the toast below.
    if (mails_.Count() == 0) return;
    Resource total;
    std::vector<std::int64_t> ids;
    for (const auto& mail : mails_.Records()) {
        if (!HasAttachment(mail)) continue;
        // Tests the sum so far and not the single attachment. With room for 50, two attachments of
        // 30 would each pass alone, but the second test sees 60 and nothing is sent.
        if (!AttachmentFits(total.Merge(mail.Attenment))) return;
        ids.push_back(mail.MailId);
    }
    if (ids.empty()) return Toast("UI_MAIL_NO_ATTENMENT");
    MailRequestDispatcher::Instance().SendReceiveMail(ids);
}

} // namespace game
