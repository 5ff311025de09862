#pragma once
#include "framework/base/DataModel.h"
#include "missions/model/PlacedMissions.h"
#include "proto/hidden_missions.pb.h"

namespace game {

/// The hidden missions that the player has found.
///
/// Posts "HIDE_MISSION_REFRESH" on the scene bus, without payload, when the server has changed the list.
class HideMissionManager final : public DataModel<HideMissionManager>, public PlacedMissions<HideMission> {
public:
    std::optional<HideMission> GetHideMission(int missionId) const { return Find(missionId); }

    /// Removes FinishMission, if there is one, and posts nothing. Called by the page that shows its marker.
    void RemoveHideMission() { RemoveFinished(); }

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void S2CNotifyHideDungeonInit_Init(const pb::S2CNotifyHideDungeonInit& push);
    void S2CNotifyHideMissionOpen_Handler(const pb::S2CNotifyHideMissionOpen& push);
    void S2CNotifyDeleteHideMission_Handler(const pb::S2CNotifyDeleteHideMission& push);
};

} // namespace game
