/*
 * Turns cards into rewards, and sets a raised card back to its beginnings for gems. Resolving
 * removes the cards and grants their rewards together at the end. A reset keeps the card and
 * returns its experience in the form of experience cards.
 */
#include "server/Handler.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"

namespace server {
namespace {

void ResolveCards(Player& player, const pb::ReqResolveCard& request, pb::ResResolveCard& response) {
    Require(!request.card_ids().empty(), response.CARD_LIST_CANNOUT_EMPTY);
    Resource reward;
    for (const auto uid : request.card_ids()) {
        // A uid listed twice fails here the second time, because its card has been removed by
        // then.
        const auto& card = Need(FindCard(player, uid), response.CARD_NOT_EXSIT);
        // The answer has no code of its own for a locked card.
        Require(!card.locked(), response.CARD_NOT_EXSIT);
        // The reward is read first, since the reference to the card must not be used after
        // RemoveCard.
        reward.Merge(Row<CardCSVData>(card.def_id()).ResolveReward());
        RemoveCard(player, uid);
    }
    *response.mutable_reward() = Grant(player, reward);
}

/// As many experience cards as that experience is worth.
Resource ExperienceAsCards(int exp) {
    for (const auto& kind : Rows<CardCSVData>()) {
        if (kind.CardType != pb::CARD_TYPE_EXP) continue;
        const auto* worth = FindRow<CardLevelAttributeCSVData>(CompositeKey(kind.TmplID, 1));
        // The first kind in table order that fits is used alone. With 2500 experience and a card
        // worth 1000, two cards come back and the other 500 are not refunded.
        if (worth && worth->Exp > 0 && exp >= worth->Exp) return Resource().AddCard(kind.TmplID, exp / worth->Exp);
    }
    return {};
}

void ResetCard(Player& player, const pb::ReqCardReset& request, pb::ResCardReset& response) {
    auto& card = Need(FindCard(player, request.uid()), response.CARD_NOT_EXSIT);
    Pay(player, Gems(Setting("CARD_RESET_CONSUME_DIAMOND")), response.DIAMOND_NOT_ENOUGH);
    // This must be worked out before the experience is set to 0 below.
    const Resource refund = ExperienceAsCards(card.exp());
    card.set_level(1);
    card.set_exp(0);
    // The fetters level is not reset and stays as it was.
    card.set_break_lv(0);
    for (auto& skill : *card.mutable_skills()) skill.set_skill_lv(1);
    response.set_uid(card.uid());
    if (!refund.Empty()) GrantAndShow(player, refund);
}

const Feature kResolving([](Rules& rules) {
    rules.Answer(ResolveCards);
    rules.Answer(ResetCard);
});

} // namespace
} // namespace server
