#pragma once
#include "net/Dispatcher.h"
#include "proto/arena.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The requests of the arena. None of them checks anything: the pages do that first. SinglePvpManager gets the answers.
class SinglePvpDispatcher final : public Dispatcher<SinglePvpDispatcher> {
public:
    void Regist() override;

    static void ReqBCBuyChanllenge(int count);
    /// Fetches new opponents. It costs nothing.
    static void ReqBCBuyFightPlayers();
    /// Pages call SinglePvpManager::ReqBCRankList instead, which remembers the type for the answer.
    static void ReqBCRankList(pb::BCRankType rankType);
    static void ReqBCFightRecords();
    /// Challenges the opponent with this uid.
    static void ReqBCEnterFight(std::int64_t uid);
    /// Puts the card with the uid `cardId` into a slot of a lane. 0 empties the slot.
    static void ReqSetSinglePvpGroupLine(int lineIndex, int index, std::int64_t cardId);
    static void ReqSetSinglePvpRole(std::int64_t roleId);
};

} // namespace game
