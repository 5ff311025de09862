/*
 * Keeps the latest state of each paid offer, keyed by its id, and works out which cards to show
 * for it. Server messages replace offers whole, except for the choice of a draw, which changes two
 * fields of a held offer. Each change is stored before its event goes out, so a listener that asks
 * the manager gets the new state.
 */
#include "activities/model/ActivityExtractPayManager.h"

#include "activities/model/Records.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "shop/model/RechargeManager.h"
#include "tables/cards/Summon.h"

namespace game {
namespace {

// The value of an offer's index while the player has not chosen a draw.
constexpr int kNoDrawChosen = -1;

std::vector<int> CardsOfDraw(const pb::MsgCardList& draw) { return {draw.card_id().begin(), draw.card_id().end()}; }

} // namespace

const pb::MsgExtractPayInfo* ActivityExtractPayManager::GetMsgExtractPayInfoById(int offerId) const {
    return records::Find(offers_, offerId);
}

// Matches the index field that each draw carries, whereas CardsToShow goes by position in the
// list.
std::vector<int> ActivityExtractPayManager::GetCardIdByEPInfoAndIndex(const pb::MsgExtractPayInfo& offer, int index) {
    const auto* draw = FindById(offer.list(), index, &pb::MsgCardList::index);
    return draw ? CardsOfDraw(*draw) : std::vector<int>();
}

std::vector<int> ActivityExtractPayManager::CardsToShow(const pb::MsgExtractPayInfo& offer) {
    // Draws are numbered from 1, the list from 0. With 4 draws and none chosen, the number is 4
    // and list(3) is read; with index 2 it is list(1). An offer without draws gives 0, which the
    // next check turns away.
    const int number = offer.index() == kNoDrawChosen ? offer.list_size() : offer.index();
    if (number < 1 || number > offer.list_size()) return {};
    return CardsOfDraw(offer.list(number - 1));
}

void ActivityExtractPayManager::SendBuy(const PayExtractCSVDataInfo& offer) {
    // Only the kind of money and the offer's id are passed on; the number of the chosen draw is
    // not among them.
    RechargeManager::SendBuyGood(offer.MoneyType, offer.ID);
}

void ActivityExtractPayManager::SetOffers(const pb::S2CNotifyExtractPayInit& push) {
    offers_.clear();
    for (const auto& offer : push.info()) offers_[offer.id()] = offer;
}

void ActivityExtractPayManager::AddDraw(const pb::ResPayExtract& answer) {
    // Reading an unset message field yields a default message, which would be stored as an offer
    // under its default id.
    if (!answer.has_info()) return log::Error("The answer to a paid draw names no offer");
    offers_[answer.info().id()] = answer.info();
    EventManager::Instance().PostNotification(SharedEventMsg::Activity_ResExtractPay, answer.info());
}

void ActivityExtractPayManager::UpdateOffers(const pb::S2CNotifyExtractPayChange& push) {
    for (const auto& offer : push.info()) {
        // Also adds an offer that was not held. The event follows at once, so a listener to the
        // first one still finds the old state of offers later in the message.
        offers_[offer.id()] = offer;
        EventManager::Instance().PostNotification(SharedEventMsg::Activity_ExtractPayInfoChange, offer);
    }
}

// An offer that is not held can't be chosen from: nothing is stored and no event is sent. The
// draws themselves stay untouched.
void ActivityExtractPayManager::ChooseDraw(const pb::ResSetExtractPayIndex& answer) {
    auto* offer = records::Named(records::Find(offers_, answer.id()), "paid draw", answer.id());
    if (!offer) return;
    offer->set_index(answer.index());
    offer->set_status(answer.status());
    EventManager::Instance().PostNotification(SharedEventMsg::Activity_ResSetExtractPayIndex, *offer);
}

} // namespace game
