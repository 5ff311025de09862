/*
 * Builds a leader board on request from the made-up people and the player, then sorts and numbers
 * it; nothing is stored between requests.
 */
#include "proto/ranks.pb.h"
#include "server/Handler.h"
#include "server/services/Fights.h"
#include "server/services/People.h"
#include "tables/missions/Dungeon.h"

namespace server {

namespace {

int HighestLayer(auto isWon) {
    int layer = 0;
    for (const auto& row : Rows<LineDungeonCSVData>())
        if (isWon(row)) layer = std::max(layer, row.Layer);
    return layer;
}

/// Who has nothing to show on a board is not on it.
void ListLeaderBoard(Player& player, const pb::ReqRankList& request, pb::ResRankList& response) {
    auto& ranks = *response.mutable_ranks();
    const auto enter = [&](const Person& person, int layer, int paid) {
        // The order has to match the board types counted from pb::LEVEL. A type outside these four
        // makes at() throw.
        const std::array values{person.level, person.power, layer, paid};
        if (const int value = values.at(request.type() - pb::LEVEL); value > 0)
            Describe(person, ranks.Add()).set_value(value);
    };
    for (const auto& person : MadeUpPeople()) {
        // Level 42 reaches layer 8. Only levels divisible by four have paid: 24000 at level 40,
        // nothing at 41.
        const int layer = HighestLayer([&](const auto& row) { return row.Layer <= person.level / 5; });
        enter(person, layer, person.level % 4 == 0 ? 600 * person.level : 0);
    }
    const int layer = HighestLayer([&](const auto& row) { return HasWon(player, pb::DUNGEON_LINE, row.ID); });
    enter(PersonOf(player), layer, Tally(player, pb::CUMULATIVE_RECHARGE));
    // Equal values keep their order of entry, so the player, entered last, stands behind made-up
    // people with the same value. Ranks count from 0.
    std::stable_sort(ranks.begin(), ranks.end(), [](const auto& a, const auto& b) { return a.value() > b.value(); });
    for (int rank = 0; rank < ranks.size(); ++rank) ranks[rank].set_rank(rank);
    response.set_type(request.type());
}

const Feature kLeaderBoards([](Rules& rules) { rules.Answer(ListLeaderBoard); });

} // namespace

} // namespace server
