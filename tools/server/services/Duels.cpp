/*
 * Computes a whole fight between two line-ups in one go and records it turn by turn. ArenaLanes
 * and LanesOf build the line-ups as messages, with the power of each card worked out beforehand.
 * Duel turns these into one queue of cards per lane and lets ExchangeBlows and EndTurn alternate
 * until no lane has cards on both sides. Nothing is rolled, so the same input gives the same
 * fight.
 */
#include "server/services/Duels.h"

#include <deque>

#include "proto/arena_lineup.pb.h"
#include "server/Handler.h"
#include "tables/cards/Card.h"

namespace server {

namespace {

/// What the two blows of a lane take together. So one of two fresh cards falls in their second turn at the latest.
constexpr std::int64_t kBlowsOfTurn = 12000;

struct Duellist {
    int cardId = 0, power = 1, hp = 0;
};
using DuelSide = std::array<std::deque<Duellist>, kDuelLanes>;

// Line i carries index i. AddToLane relies on this when it takes the lane as the position of the
// line.
pb::MsgSFightFormation EmptyLanes() {
    pb::MsgSFightFormation lanes;
    for (int index = 0; index < kDuelLanes; ++index) lanes.add_line()->set_index(index);
    return lanes;
}

void AddToLane(pb::MsgSFightFormation& lanes, int lane, const pb::MsgCardInfo& card, const ProBox& attributes,
               const ProBox& leader) {
    auto& unit = *lanes.mutable_line(lane)->add_unit();
    unit.set_card_id(card.def_id());
    unit.set_power(PowerOf(card, attributes, leader, LeaderGives::Everything));
}

// A power below 1 counts as 1, so the sum that ExchangeBlows divides by is at least 2. An index
// outside the lanes makes at() throw.
DuelSide SideOf(const pb::MsgSFightFormation& lanes, int health) {
    DuelSide side;
    for (const auto& line : lanes.line())
        for (const auto& unit : line.unit())
            side.at(line.index()).push_back({unit.card_id(), std::max(unit.power(), 1), health});
    return side;
}

/// Returns whether any lane still had two fighters.
bool ExchangeBlows(DuelSide& left, DuelSide& right) {
    bool struck = false;
    for (int lane = 0; lane < kDuelLanes; ++lane) {
        if (left[lane].empty() || right[lane].empty()) continue;
        Duellist &one = left[lane].front(), &other = right[lane].front();
        // Blows depend on power and not on health, so the order of the two doesn't matter. With
        // powers of 3000 and 1000, the stronger card loses 12000 * 1000 / 4000 = 3000 and the
        // weaker one 9000. The sum has 64 bits since two powers together can exceed an int.
        const std::int64_t both = std::int64_t{one.power} + other.power;
        one.hp = std::max(one.hp - static_cast<int>(kBlowsOfTurn * other.power / both), 0);
        other.hp = std::max(other.hp - static_cast<int>(kBlowsOfTurn * one.power / both), 0);
        struck = true;
    }
    return struck;
}

/// Writes down the two front cards of each lane, takes away the fallen, and returns how many those are.
int EndTurn(DuelSide& side, pb::MsgSFightTurnFormation& record) {
    for (int lane = 0; lane < kDuelLanes; ++lane) {
        auto& queue = side[lane];
        auto& line = *record.add_line();
        line.set_index(lane);
        for (int i = 0; i < 2 && i < std::ssize(queue); ++i) {
            auto& position = *line.add_position();
            position.set_position(i);
            position.set_card_id(queue[i].cardId);
            position.set_hp(queue[i].hp);
        }
        // The positions above already show the fallen card with its health of 0. The card behind
        // it strikes from the next turn on.
        if (queue.empty() || queue.front().hp > 0) continue;
        record.add_dead_cards(queue.front().cardId);
        queue.pop_front();
    }
    // Duel passes a new record each turn, so this counts the fallen of that turn alone.
    return record.dead_cards_size();
}

size_t CardsLeft(const DuelSide& side) {
    size_t cards = 0;
    for (const auto& queue : side) cards += queue.size();
    return cards;
}

} // namespace

pb::MsgSFightFormation ArenaLanes(Player& player) {
    auto lanes = EmptyLanes();
    const auto& lineUp = player.Get<pb::S2CNotifySinglePvpGroupInit>();
    const auto* role = FindRole(player, lineUp.role_id());
    const ProBox leader = role ? AttributesOf(player, *role) : ProBox();
    for (const auto& line : lineUp.lines())
        for (const auto uid : line.card_id())
            if (const auto* card = FindCard(player, uid))
                AddToLane(lanes, line.index(), *card, AttributesOf(player, *card), leader);
    return lanes;
}

pb::MsgSFightFormation LanesOf(const Person& person) {
    constexpr int kLevelsForReserve = 4;
    auto lanes = EmptyLanes();
    Ints placed;
    const auto place = [&](const pb::MsgCardInfo& card, const ProBox& attributes) {
        // Cards are dealt out in turn: the first three open lanes 0, 1 and 2, and the fourth
        // stands behind the first.
        const int lane = static_cast<int>(placed.size()) % kDuelLanes;
        AddToLane(lanes, lane, card, attributes, person.team.roleAttributes);
        placed.push_back(card.def_id());
    };
    for (const auto& member : person.team.members) place(member.card, member.attributes);
    // A team of 5 at level 30 wants 5 + 30 / 4 = 12 cards. There are fewer if the table runs out
    // of kinds that aren't placed yet.
    const size_t wanted = placed.size() + person.level / kLevelsForReserve;
    for (const auto* kind : CardCSVData::Instance().GetNomalCard()) {
        if (placed.size() == wanted) break;
        const auto card = NewCard(kind->TmplID);
        if (!Holds(placed, kind->TmplID)) place(card, AttributesOf(card));
    }
    return lanes;
}

int PowerOf(const pb::MsgSFightFormation& lanes) {
    int power = 0;
    for (const auto& line : lanes.line())
        for (const auto& unit : line.unit()) power += unit.power();
    return power;
}

pb::S2CNotifySinglePvpBattle Duel(const pb::MsgSFightFormation& atker, const pb::MsgSFightFormation& defer,
                                  pb::SPType type, int atkerHealth, int deferHealth) {
    pb::S2CNotifySinglePvpBattle fight;
    *fight.mutable_atker() = atker;
    *fight.mutable_defer() = defer;
    DuelSide attackers = SideOf(atker, atkerHealth), defenders = SideOf(defer, deferHealth);
    int felled = 0, lost = 0;
    // This ends because the weaker of two cards loses at least 6000 in each exchange.
    while (ExchangeBlows(attackers, defenders)) {
        auto& turn = *fight.add_turn();
        lost += EndTurn(attackers, *turn.mutable_atker());
        felled += EndTurn(defenders, *turn.mutable_defer());
    }
    fight.set_atker_num(felled);
    fight.set_defer_num(lost);
    // Tuples compare from left to right, so a later value counts only when those before it are
    // equal. If all three are equal, the defender wins.
    fight.set_win(std::tuple(felled, CardsLeft(attackers), PowerOf(atker)) >
                  std::tuple(lost, CardsLeft(defenders), PowerOf(defer)));
    fight.set_type(type);
    return fight;
}

} // namespace server
