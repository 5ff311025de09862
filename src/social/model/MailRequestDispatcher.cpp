/*
 * Ties the mailbox messages to the methods of MailManager and sends the requests to read mails and
 * claim attachments.
 */
#include "social/model/MailRequestDispatcher.h"

#include "framework/base/AtStart.h"
#include "social/model/MailManager.h"

namespace game {
namespace {
const AtStart kJoinMail([] { MailRequestDispatcher::Join(DispatcherOrder::Mail); });
} // namespace

void MailRequestDispatcher::Regist() {
    Push<pb::S2CNotifyMailInit>(&MailManager::InitMails);
    Push<pb::S2CNotifyAddMail>(&MailManager::AddMails);
    Push<pb::S2CNotifyRemoveMail>(&MailManager::RemoveMails);
    Answer<pb::ResMailRead>(&MailManager::ReadMailResult, {{1, "MAIL_NOT_EXSIT"}});
    // Has no handler for success: claimed mails leave the box through S2CNotifyRemoveMail.
    Answer<pb::ResReceiveMail>({{1, "MAIL_NOT_EXSIT"}, {2, "MAIL_IS_RECEIVED"}, {3, "UI_BAG_NOT_ENOUGH"}});
}

void MailRequestDispatcher::SendMailRead(std::int64_t mailId, Action callback) {
    // Stored before the request goes out, so the answer finds it. An empty callback also replaces
    // an earlier one.
    MailManager::Instance().SetSendCallback(std::move(callback));
    Send<pb::ReqMailRead>([&](auto& m) { m.set_mail_id(mailId); });
}

void MailRequestDispatcher::SendReceiveMail(const std::vector<std::int64_t>& mailIds) {
    Send<pb::ReqReceiveMail>([&](auto& m) { m.mutable_mail_ids()->Add(mailIds.begin(), mailIds.end()); });
}

} // namespace game
