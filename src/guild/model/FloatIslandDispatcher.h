#pragma once
#include <cstdint>

#include "net/Dispatcher.h"
#include "proto/float_island.pb.h"

namespace game {

class FloatIslandManager;

/// The messages of the float island. What follows from them shows in FloatIslandManager and its events.
class FloatIslandDispatcher final : public Dispatcher<FloatIslandDispatcher> {
public:
    void Regist() override;

    /// Tells the server that the map was opened or closed. The answer empties the map, and a push fills it again.
    void ReqInOrOutFloatIsland(bool enter);
    void ReqEnterFloatIsland(int fiId);
    /// The line-up of a player. A success posts FLOATISLAND_FIGHT_PLAYER_INFO with the pb::MsgFIView.
    void ReqFIChanlengeView(int fiId, std::int64_t playerId);
    void ReqFIFight(int fiId, std::int64_t playerId);
    void ReqFIRanks(pb::FIRankType type);
    /// A success shows the reward.
    void ReqReceiveFITaskReward(int taskId);

private:
    /// Registers an answer whose failures FloatIslandManager::HandleResult shows. The handler may be null.
    template <class M>
    static void CheckedAnswer(void (FloatIslandManager::*succeeded)(const M&));
};

} // namespace game
