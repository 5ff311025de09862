/*
 * Keeps the mailbox as a list that the server's messages replace, extend, shorten or mark as read.
 * Each message is turned into Mail entries with finished text, so pages need no knowledge of the
 * protocol. The lists change before the events are posted, so listeners read the new state.
 */
#include "social/model/MailManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

std::string ContentOfMail(const pb::MsgMailInfo& info) {
    // Without keys the content isn't formatted at all and is shown as it came.
    if (info.local().empty()) return info.content();
    std::vector<std::string> texts;
    // The keys are translated on arrival, and their order decides which placeholder each text
    // fills.
    for (const auto& key : info.local()) texts.push_back(LocalizationManager::GetLocalString(key));
    return FormatWith(info.content(), std::vector<FormatValue>(texts.begin(), texts.end()));
}

Mail MakeMail(const pb::MsgMailInfo& info) {
    return {.MailId = info.mail_id(),
            .Title = info.title(),
            .Content = ContentOfMail(info),
            .Sender = info.sender(),
            .Time = info.time(),
            .Read = info.read(),
            .Attenment = info.has_attement() ? std::optional(Resource::Parse(info.attement())) : std::nullopt};
}

} // namespace

const Mail* MailManager::GetMail(std::int64_t mailId) const { return FindById(mails_, mailId, &Mail::MailId); }

int MailManager::MailRedTipsNum() const { return static_cast<int>(std::ranges::count(mails_, false, &Mail::Read)); }

// Posts no event, unlike the later changes.
void MailManager::InitMails(const pb::S2CNotifyMailInit& init) {
    mails_.clear();
    std::ranges::transform(init.mails(), std::back_inserter(mails_), MakeMail);
    capacity_ = init.max_box_num();
}

void MailManager::AddMails(const pb::S2CNotifyAddMail& added) {
    std::ranges::transform(added.mails(), std::back_inserter(mails_), MakeMail);
    EventManager::Instance().PostNotification(SharedEventMsg::MailChangeUI, false);
}

void MailManager::RemoveMails(const pb::S2CNotifyRemoveMail& removed) {
    for (const auto id : removed.mail_id()) TakeById(mails_, id, &Mail::MailId);
    EventManager::Instance().PostNotification(SharedEventMsg::MailChangeUI, true);
}

void MailManager::ReadMailResult(const pb::ResMailRead& answer) {
    if (auto* mail = FindById(mails_, answer.mail_id(), &Mail::MailId)) mail->Read = true;
    // The callback is taken out before it runs, so one that starts another read can store its own
    // without losing it. It runs even when the mail is no longer in the box.
    if (const auto callback = std::exchange(sendCallback_, {})) callback();
    EventManager::Instance().PostNotification(SharedEventMsg::MailREADUI);
}

} // namespace game
