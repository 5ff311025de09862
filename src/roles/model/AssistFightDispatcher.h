#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The requests about borrowed and lent cards. Its events have no payload.
class AssistFightDispatcher final : public Dispatcher<AssistFightDispatcher> {
public:
    void Regist() override;

    /// Asks what can be borrowed. MgrToUI_FreshAssistFightList is posted for any answer; a refusal leaves no offer.
    void SendAssistFightList();
    /// Sets the cards that the player lends. Success is shown as a toast and posted as MgrToUI_FreshAssistData.
    void SendSetAssistFightCard(const std::vector<std::int64_t>& cardUids);
};

} // namespace game
