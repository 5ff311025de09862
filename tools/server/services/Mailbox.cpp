/*
 * Builds the mail inside the player's own box and then pushes a copy of it, so a field changed
 * later through the returned reference alters the box but not that push.
 */
#include "server/services/Mailbox.h"

#include "server/Clock.h"

namespace server {

pb::MsgMailInfo& SendMail(Player& player, const std::string& title, const std::string& content,
                          const std::optional<Resource>& attachment) {
    auto& mail = *Mailbox(player).add_mails();
    mail.set_mail_id(player.NewUid());
    mail.set_title(title);
    mail.set_content(content);
    mail.set_sender("The harbour master");
    mail.set_time(Now());
    if (attachment) *mail.mutable_attement() = ToMessage(attachment);
    *player.Push<pb::S2CNotifyAddMail>().add_mails() = mail;
    return mail;
}

} // namespace server
