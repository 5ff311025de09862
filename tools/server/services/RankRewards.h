#pragma once
#include "server/Records.h"
#include "server/services/Mailbox.h"

namespace server {

/// Mails what a table of rewards by rank has for a rank, which counts from 0. A rank beyond the table gets nothing.
template <class Table>
void MailRankReward(Player& player, int rank, const std::string& title) {
    for (const auto& row : Rows<Table>()) {
        // The range is "1", or "4;10".
        const int first = std::stoi(row.range()), last = std::stoi(row.range().substr(row.range().find(';') + 1));
        if (rank + 1 >= first && rank + 1 <= last)
            SendMail(player, title, fmt::format("You have finished in place {}.", rank + 1), row.ImmediateRewards());
    }
}

} // namespace server
