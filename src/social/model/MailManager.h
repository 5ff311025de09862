#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/mail.pb.h"
#include "tables/rewards/Resource.h"

namespace game {

struct Mail {
    std::int64_t MailId = 0;
    /// The placeholders of the content are filled already.
    std::string Title, Content, Sender;
    std::int64_t Time = 0;
    bool Read = false;
    /// The attached rewards. An attachment may be empty.
    std::optional<Resource> Attenment;
};

/// The mailbox. A mail leaves it only when the server says so, which it does once the attachment is claimed.
class MailManager final : public DataModel<MailManager> {
public:
    /// Returns the mails in the order of arrival. Events on EventManager: MailChangeUI with whether mails were removed
    /// (bool, false for added), and MailREADUI.
    const std::vector<Mail>& Mails() const { return mails_; }
    /// Returns null when there is no such mail. The pointer is valid until the next message.
    const Mail* GetMail(std::int64_t mailId) const;
    /// The number of unread mails.
    int MailRedTipsNum() const;
    /// The capacity to show. The box may hold more.
    int MaxMailBoxNum() const { return capacity_; }

    // --- Messages ----------------------------------------------------------------------------------------------------
    /// The callback runs once, at the next successful read. It replaces an earlier one.
    void SetSendCallback(Action callback) { sendCallback_ = std::move(callback); }
    void InitMails(const pb::S2CNotifyMailInit& init);
    void AddMails(const pb::S2CNotifyAddMail& added);
    void RemoveMails(const pb::S2CNotifyRemoveMail& removed);
    void ReadMailResult(const pb::ResMailRead& answer);

private:
    std::vector<Mail> mails_;
    int capacity_ = 0;
    Action sendCallback_;
};

} // namespace game
