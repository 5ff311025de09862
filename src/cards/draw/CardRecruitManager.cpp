/*
 * Passes newly gained cards to Page_CardRecruit, and connects the server's notice to that at
 * start-up. A notice is copied into a list and handed to ShowAfterRun, which leads to view. There
 * the cards join an active page, open a new one, or the callbacks run directly.
 */
#include "cards/draw/CardRecruitManager.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "cards/draw/Page_CardRecruit.h"
#include "common/model/Screens.h"
#include "framework/base/AtStart.h"
#include "proto/system.pb.h"

namespace game {
namespace {

const AtStart kPresentNewCards([] {
    screens::presentNewCards.Set([](const pb::S2CNotifyCardRecruitList& list) {
        std::vector<CardViewData> cards;
        for (const auto& info : list.infos()) cards.push_back({info.uid(), info.card_id(), info.new_data()});
        BattleContinuousfighting::Instance().ShowAfterRun([cards] { CardRecruitManager::view(cards); });
    });
});

} // namespace

void CardRecruitManager::view(std::vector<CardViewData> cards, Action closeAction, Action rewardsAction) {
    // Filters before handOver copies the list, so the page never gets a card without a row or of
    // another type.
    std::erase_if(cards, [](const CardViewData& card) {
        const auto* row = CardCSVData::Instance().getInfoByID(card.CardId);
        return !row || row->CardType != pb::CARD_TYPE_NOMARL;
    });
    const auto handOver = [=](Page_CardRecruit& page) { page.Fresh(cards, closeAction, rewardsAction); };
    auto& pages = UIManagerEx::Instance();
    // An active page gets the callbacks even when no card is left, so they are not run here as
    // well.
    if (pages.checkTargetUIActive<Page_CardRecruit>()) return handOver(*pages.GetUI<Page_CardRecruit>());
    if (!cards.empty() && pages.OpenUI<Page_CardRecruit>(handOver)) return;
    // Reached when no card is left or the page did not open. The rewards come first, the same
    // order as when the page closes.
    if (rewardsAction) rewardsAction();
    if (closeAction) closeAction();
}

} // namespace game
