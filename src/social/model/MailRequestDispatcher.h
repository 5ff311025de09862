#pragma once
#include <cstdint>
#include <vector>

#include "net/Dispatcher.h"

namespace game {

/// The messages of the mailbox. A refusal is shown as a toast; a success shows in MailManager and its events.
class MailRequestDispatcher final : public Dispatcher<MailRequestDispatcher> {
public:
    void Regist() override;

    /// Marks a mail as read. The callback runs on success; a page guards it by one of its scopes.
    void SendMailRead(std::int64_t mailId, Action callback = {});
    /// Claims the attachments. The caller checks that there is room for them.
    void SendReceiveMail(const std::vector<std::int64_t>& mailIds);
};

} // namespace game
