#pragma once
#include "engine/ui/Text.h"
#include "missions/model/PlacedMissions.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The marker of an event mission or a hidden one, on the chapter map or in the dormitory. A tap opens its entry page.
template <class Mission>
class MissionMarker : public UIBase {
public:
    /// Called after a tap with the marker's position. The chapter map lets its figure walk there.
    std::function<void(Vec2 position)> onEntered;

    /// Moves to the position of the mission within its parent.
    void Init(const Mission& mission);
    bool CheckData(const Mission& mission) const { return data_ == mission; }

private:
    void OnCreate() override;

    Mission data_;
};
extern template class MissionMarker<EventMission>;
extern template class MissionMarker<HideMission>;

class Com_EventMission final : public MissionMarker<EventMission> {};
class Com_HideMission final : public MissionMarker<HideMission> {};

/// The badge that counts the event missions and hidden missions of a place, and leads there. Without any it is hidden.
class Com_EventMissionInfo final : public UIBase {
public:
    static void Describe(Fields& fields);

private:
    void OnCreate() override;

    EventMissionType Place() const { return inDormitory_ ? EventMissionType::DORMITORY : EventMissionType::SANDTABLE; }
    void Refresh();
    void GoThere() const;

    View<Text> num{this, "num"};
    /// The layout sets both: which missions the badge counts, and whether it stands on the chapter map.
    bool inDormitory_ = false, inSandTable_ = false;
    /// In the city the badge shows only while the main view is in sight.
    bool mayShow_ = false;
};

} // namespace game
