#pragma once
#include "engine/base/OrderedMap.h"
#include "framework/base/DataModel.h"
#include "framework/base/DataWacher.h"
#include "proto/explore_events.pb.h"
#include "tables/missions/SandTable.h"

namespace game {

/// Something to tap that the server has put on the chapter map: a fight, a story or a reward.
struct ExploreEvent {
    int ID = 0;
    /// Only the server changes it. No event is posted for a change, so watch the value.
    DataWacher<pb::ExploreEventStatus> ExploreEventStatus;
    /// Never null.
    const ExploreEventCSVDataInfo* Config = nullptr;
};

/// The explore events that stand on the chapter map.
///
/// Posts "EXPLORE_EVENT_FRESH" on the application bus, without payload, when events were added or removed.
class ExploreEventManager final : public DataModel<ExploreEventManager> {
public:
    /// Returns the events of an area, in the order of their arrival.
    std::vector<std::shared_ptr<ExploreEvent>> GetExploreEvent(int chapter) const;

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void S2CNotifyExpolreEventInit(const pb::S2CNotifyExpolreEventInit& push);
    void S2CNotifyAddExpolreEvent(const pb::S2CNotifyAddExpolreEvent& push);
    void S2CNotifyDeleteExpolreEvent(const pb::S2CNotifyDeleteExpolreEvent& push);
    void S2CNotifyExpolreEventChange(const pb::S2CNotifyExpolreEventChange& push);

private:
    void AddExploreEvent(const pb::MsgExploreEventInfo& info);

    OrderedMap<int, std::shared_ptr<ExploreEvent>> events_;
};

} // namespace game
