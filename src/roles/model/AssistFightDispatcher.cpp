/*
 * Carries the messages about borrowed and lent cards between the server and AssistFightManager.
 * Handlers write the manager's lists before they post an event, so listeners already find the new
 * data. Sending changes nothing locally: the lent cards follow the server's message.
 */
#include "roles/model/AssistFightDispatcher.h"

#include "common/model/Guards.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "roles/model/AssistFightManager.h"

namespace game {
namespace {

const AtStart kJoinAssistFight([] { AssistFightDispatcher::Join(DispatcherOrder::AssistFight); });

// A template because the push at the start and the answer to a change are different messages with
// the same card_uid field. The whole list is replaced, not merged.
template <class Message>
void KeepLentCards(const Message& message) {
    AssistFightManager::Instance().cardIdList.assign(message.card_uid().begin(), message.card_uid().end());
}

void OnAssistOffer(const pb::ResAssistFightList& answer) {
    auto& offer = AssistFightManager::Instance().mAssisFightBriefList;
    // Emptied before the result is checked, so a refusal does not leave the previous offer
    // standing.
    offer.clear();
    if (answer.result() == pb::ResAssistFightList::SUCCESS) offer.assign(answer.info().begin(), answer.info().end());
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToUI_FreshAssistFightList);
}

void OnLentCardsSet(const pb::ResSetAssistFightCard& answer) {
    KeepLentCards(answer);
    Toast("ui_setAssistFight_success");
    EventManager::Instance().PostNotification(SharedEventMsg::MgrToUI_FreshAssistData);
}

} // namespace

void AssistFightDispatcher::Regist() {
    Push<pb::S2CNotifyAssistFightInit>(KeepLentCards<pb::S2CNotifyAssistFightInit>);
    // Registered for any result, since the interface must be told of a refusal too.
    AnyAnswer<pb::ResAssistFightList>(OnAssistOffer);
    Answer<pb::ResSetAssistFightCard>(OnLentCardsSet, {{1, "ui_setAssistFight_NoCard"},
                                                       {2, "ui_setAssistFight_CardCountMax"},
                                                       {3, "ui_setAssistFight_Can_Not_Assist"},
                                                       {5, "ui_setAssistFight_Repeat"},
                                                       {6, "ui_setAssistFight_Info_Error"}});
}

void AssistFightDispatcher::SendAssistFightList() { Send<pb::ReqAssistFightList>(); }

void AssistFightDispatcher::SendSetAssistFightCard(const std::vector<std::int64_t>& cardUids) {
    Send<pb::ReqSetAssistFightCard>([&](auto& m) { m.mutable_card_uid()->Add(cardUids.begin(), cardUids.end()); });
}

} // namespace game
