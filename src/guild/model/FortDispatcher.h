#pragma once
#include <cstdint>

#include "net/Dispatcher.h"
#include "proto/fort.pb.h"

namespace game {

/// The messages of the fort fight. A refusal is shown as a toast; a success shows in FortFightManager and its events.
class FortDispatcher final : public Dispatcher<FortDispatcher> {
public:
    void Regist() override;

    /// Asks for the first page of a fort's stations.
    void ReqStations(int fortId);
    /// Asks for any page of them.
    void ReqSlipStations(int fortId, int page);
    void ReqEnterFort(int fortId);
    /// Asks for the line-up of a player. A success posts FORT_FIGHT_PLAYER_INFO with the pb::MsgFortChangeView.
    void ReqFortChanlengeView(int fortId, std::int64_t playerId);
    /// Challenges a player. The fight arrives as an arena fight.
    void ReqFortFight(int fortId, std::int64_t playerId);
    void ReqFortRanks(pb::FortRankType type);
    void ReqFortFightRecords();
};

} // namespace game
