/*
 * Creates one pool entry for each row of the summon table and keeps its closing time and free
 * draws up to date. The renewal runs at log-in and again before the list is sent, so the answer
 * shows what is due by then.
 */
#include "server/Handler.h"
#include "tables/cards/Summon.h"

namespace server {
namespace {

void OpenPools(Player& player) {
    for (const auto& row : Rows<SummonCSVData>()) {
        auto& pool = *CardBox(player).add_structs();
        pool.set_pool_id(row.ID);
        pool.set_free_count(row.FreeCount);
        // RollCards counts towards a certain card under the same condition, so a mark on another
        // pool would have no effect.
        pool.set_first_ssr(row.ID == Setting("NORMAL_EXTRACT_POOLID") || row.CardPoolType == pb::CARD_POOL_TYPE_CIRCLE);
    }
}

/// Opens the limited pools anew when their time is over, and gives back the free draws that are due.
void RenewPools(Player& player) {
    for (auto& pool : *CardBox(player).mutable_structs()) {
        const auto& row = Row<SummonCSVData>(pool.pool_id());
        if (row.CardPoolType != pb::CARD_POOL_TYPE_NORMAL)
            pool.set_close_time(KeepDeadline(pool.close_time(), MidnightAfter(14)));
        // A pool without a pending time reads 0 here, passes, and has its free draws set to the
        // row's number again.
        if (pool.next_free_time() > Now()) continue;
        pool.set_free_count(row.FreeCount);
        pool.clear_next_free_time();
    }
}

void ListPools(Player& player, const pb::ReqExtractCardInfo&, pb::ResExtractCardInfo& response) {
    RenewPools(player);
    *response.mutable_pools() = CardBox(player).structs();
}

const Feature kPools([](Rules& rules) {
    rules.Newcomer(OpenPools);
    rules.LogIn(RenewPools);
    rules.Answer(ListPools);
});

} // namespace
} // namespace server
