#pragma once
#include "proto/mail.pb.h"
#include "server/services/Economy.h"

namespace server {

inline pb::S2CNotifyMailInit& Mailbox(Player& player) { return player.Get<pb::S2CNotifyMailInit>(); }

/// Puts a mail from the game itself into the box, pushes it, and returns the box's record.
pb::MsgMailInfo& SendMail(Player& player, const std::string& title, const std::string& content,
                          const std::optional<Resource>& attachment = {});

} // namespace server
