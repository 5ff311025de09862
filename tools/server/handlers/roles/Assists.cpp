/*
 * Handles the cards that players lend for assist fights, and the choice of the assistant on the
 * profile. The cards on offer come from made-up players and are built anew for each request, while
 * the player's own lent cards are checked and then stored in the assist message.
 */
#include <set>

#include "proto/assist.pb.h"
#include "server/Handler.h"
#include "server/services/People.h"
#include "tables/cards/Card.h"

namespace server {
namespace {

constexpr int kLentCards = 6;

pb::S2CNotifyAssistFightInit& LentCards(Player& player) { return player.Get<pb::S2CNotifyAssistFightInit>(); }

/// Each made-up player offers their first card, under the index by which Borrow finds it.
void OfferAssistCards(Player&, const pb::ReqAssistFightList&, pb::ResAssistFightList& response) {
    for (const Person& lender : MadeUpPeople()) {
        // Relies on each made-up player having at least one member in the team.
        const auto& card = lender.team.members.front().card;
        auto& offer = *response.add_info();
        // The offer is already part of the list here, so the first one gets index 0.
        offer.set_index(response.info_size() - 1);
        offer.set_player_id(lender.id);
        offer.set_nick_name(lender.name);
        offer.set_card_id(card.def_id());
        offer.set_card_uid(card.uid());
        offer.set_level(card.level());
        offer.set_fetter_lv(card.fetters_lv());
        offer.set_break_lv(card.break_lv());
        // The skills come from the card's table row and not from the lent card, and each is
        // offered at level 1.
        for (const int skillId : Row<CardCSVData>(card.def_id()).SkillIds()) {
            auto& skill = *offer.add_skill();
            skill.set_skill_id(skillId);
            skill.set_skill_lv(1);
        }
    }
}

void LendCards(Player& player, const pb::ReqSetAssistFightCard& request, pb::ResSetAssistFightCard& response) {
    Require(request.card_uid_size() <= kLentCards, response.ASSIST_CARD_NUM_MAX);
    std::set<int> kinds;
    for (const std::int64_t uid : request.card_uid()) {
        // A zero marks an empty place. It skips the checks but stays in the stored list, so the
        // other cards keep their positions. It also counts towards the limit above.
        if (uid == 0) continue;
        const int kind = Need(FindCard(player, uid), response.CARD_NOT_EXSIT).def_id();
        Require(Row<CardCSVData>(kind).CardType == pb::CARD_TYPE_NOMARL, response.MATERIAL_CARD_CANNOT_ASSIST);
        // Compares kinds and not uids, so two separate cards of the same kind cannot be lent
        // together.
        Require(kinds.insert(kind).second, response.ASSIST_CARD_REPEAT);
    }
    *LentCards(player).mutable_card_uid() = request.card_uid();
    *response.mutable_card_uid() = request.card_uid();
}

void ChooseAssistant(Player& player, const pb::ReqSetAssistor& request, pb::ResSetAssistor& response) {
    const int unitId = request.unit_id();
    // Owning the role is not required: an entry in the liking records is enough.
    Require(FindRoleOfKind(player, unitId) || FindLiking(player, unitId), response.ASSISTOR_LOCKED);
    Profile(player).set_assistor_id(unitId);
    response.set_unit_id(unitId);
}

const Feature kAssists([](Rules& rules) {
    rules.Newcomer([](Player& player) { LentCards(player); });
    // The veteran must already have a card of this kind, because the result of the search is used
    // directly.
    rules.Veteran([](Player& player) { LentCards(player).add_card_uid(FindCardOfKind(player, 1017)->uid()); });
    rules.Answer(OfferAssistCards);
    rules.Answer(LendCards);
    rules.Answer(ChooseAssistant);
});

} // namespace
} // namespace server
