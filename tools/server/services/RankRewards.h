#pragma once
#include "server/Records.h"
#include "server/services/Mailbox.h"
#include "tables/contests/RankRange.h"

namespace server {

/// Chooses each row of a table.
struct AllRows {
    bool operator()(const auto&) const { return true; }
};

/// Mails what a table of rewards by rank has for a rank, which counts from 0. A rank beyond the table gets nothing. Of
/// a table for several rankings, `counts` chooses the rows.
template <class Table, class Filter = AllRows>
void MailRankReward(Player& player, int rank, const std::string& title, Filter counts = {}) {
    for (const auto& row : Rows<Table>())
        if (counts(row) && game::RankRangeHolds(row.range(), rank + 1))
            SendMail(player, title, fmt::format("Final rank: {}.", rank + 1), row.ImmediateRewards());
}

} // namespace server
