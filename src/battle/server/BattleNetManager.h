#pragma once
#include <optional>

#include "framework/base/DataModel.h"
#include "framework/base/Port.h"
#include "proto/battle.pb.h"
#include "tables/rewards/ResourceItem.h"

namespace game {

/// Opens the page of the result. Set by the screens.
inline Port<void(const pb::S2CNotifyBalance&)> showBalance;

/// An item that the player is out to collect, and the mission of the chapter map where he does so.
struct SoughtItem {
    ResourceItem item;
    int missionId = 0;
};

/// Begins and ends fights as the server says.
class BattleNetManager final : public DataModel<BattleNetManager> {
public:
    /// For the page of the result.
    std::optional<SoughtItem> GetExtraItem;

    /// A fight that can't be set up is given back to the server, and the player stays where they are.
    void S2CNotifyPveBattleInit_init(const pb::S2CNotifyPveBattleInit& message);
    void S2CNotifyBalance_result(const pb::S2CNotifyBalance& message);
    void S2CNotifyExitBattle_result();

    /// Gives the fight up. It is left when the server agrees; until then the player may go on with it.
    void SendNotifyExitBattle();
};

} // namespace game
