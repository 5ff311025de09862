/*
 * Fills the mailbox of a new or a veteran player and answers the reading and claiming of mail.
 * Claiming removes a mail, so an attachment can be taken once.
 */
#include "server/Handler.h"
#include "server/services/Mailbox.h"

namespace server {
namespace {

void StartMailbox(Player& player) {
    Mailbox(player).set_max_box_num(100);
    SendMail(player, "Welcome to the harbour", "The lamps are waiting for you. Here is something for the way.",
             Gold(1000).Merge(Gems(50)));
}

void FillMailbox(Player& player) {
    SendMail(player, "The Lantern Fair is open", "Stalls, trials and fireworks for two weeks. Do come by!")
        .set_read(true);
    SendMail(player, "Sorry about the storm", "The ferry could not sail last night. Please accept this.",
             Items(171, 2).AddItem(141, 1));
    SendMail(player, "A parcel for you", "It was left at the harbour office, and it flutters.",
             Items(5001, 1).AddCard(1091, 2));
    // Spreads the mails over the past, oldest first. Three mails start from 27 hours and take off
    // 8 for each, which makes them 19, 11 and 3 hours old; the last of n mails is n hours old, so
    // none lies in the future.
    auto age = Mailbox(player).mails_size() * 9 * kHour;
    for (auto& mail : *Mailbox(player).mutable_mails()) mail.set_time(Now() - (age -= 8 * kHour));
}

pb::MsgMailInfo& NeedMail(Player& player, std::int64_t mailId, int code) {
    return Need(Find(Mailbox(player).mutable_mails(), &pb::MsgMailInfo::mail_id, mailId), code);
}

void ReadMail(Player& player, const pb::ReqMailRead& request, pb::ResMailRead& response) {
    NeedMail(player, request.mail_id(), response.MAIL_NOT_EXSIT).set_read(true);
    response.set_mail_id(request.mail_id());
}

void ClaimMails(Player& player, const pb::ReqReceiveMail& request, pb::ResReceiveMail& response) {
    Resource total;
    for (const auto id : request.mail_ids()) {
        const auto& mail = NeedMail(player, id, response.MAIL_NOT_EXSIT);
        Require(mail.has_attement(), response.MAIL_IS_RECEIVED);
        // The attachment is added up before the erase, which ends the life of the mail referred
        // to. An id named twice isn't found the second time and is refused.
        total.Merge(ToResource(mail.attement()));
        Erase(Mailbox(player).mutable_mails(), &pb::MsgMailInfo::mail_id, id);
    }
    *player.Push<pb::S2CNotifyRemoveMail>().mutable_mail_id() = request.mail_ids();
    GrantAndShow(player, total);
}

const Feature kMail([](Rules& rules) {
    rules.Answer(ReadMail);
    rules.Answer(ClaimMails);
    rules.Newcomer(StartMailbox);
    rules.Veteran(FillMailbox);
});

} // namespace
} // namespace server
