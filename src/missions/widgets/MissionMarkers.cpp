/*
 * Puts tappable markers at the places of missions and keeps a badge with their number. The badge
 * counts again when it is created, at either mission event and whenever the city reports its view.
 * That report also decides whether the badge may show, and a count of 0 hides it in any case.
 */
#include "missions/widgets/MissionMarkers.h"

#include "missions/Open.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/SandTableManager.h"
#include "player/Open.h"
#include "player/widgets/CityShown.h"

namespace game {

ENGINE_COMPONENT(Com_EventMission);
ENGINE_COMPONENT(Com_HideMission);
ENGINE_COMPONENT(Com_EventMissionInfo);

template <class Mission>
void MissionMarker<Mission>::Init(const Mission& mission) {
    data_ = mission;
    // A mission without a place leaves the marker where it is.
    if (const auto* place = mission.Place()) Owner().SetLocalPosition({place->Position().x, place->Position().y, 0});
}

template <class Mission>
void MissionMarker<Mission>::OnCreate() {
    Tap(Owner(), kPlain, [this] {
        OpenMissionEntry(data_);
        if (onEntered) onEntered(Owner().LocalPosition().XY());
    });
}

// The bodies of the template are in this source file, so the extern declarations in the header
// need these instantiations to link.
template class MissionMarker<EventMission>;
template class MissionMarker<HideMission>;

void Com_EventMissionInfo::Describe(Fields& fields) {
    UIBase::Describe(fields);
    fields.Add("inDormitory", &Com_EventMissionInfo::inDormitory_)
        .Add("inSandTable", &Com_EventMissionInfo::inSandTable_);
}

void Com_EventMissionInfo::OnCreate() {
    // On the chapter map the badge may show from the start. Elsewhere it stays hidden until the
    // city reports a view.
    mayShow_ = inSandTable_;
    Tap(Owner(), kPlain, [this] { GoThere(); });
    WhileAlive(SharedEventMsg::EVENT_MISSION_FRESH, [this] { Refresh(); });
    WhileAlive(SharedEventMsg::HIDE_MISSION_REFRESH, [this] { Refresh(); });
    WhileAlive().Listen(EventManagerEx::Instance(), SharedEventMsg::MsgMainCityShow, [this](const Event& shown) {
        mayShow_ = shown.Data<CityShown>().view != CityShown::View::ToTheLeft;
        Refresh();
    });
    Refresh();
}

void Com_EventMissionInfo::Refresh() {
    const int count = EventMissionManager::Instance().EventCount(Place());
    num->SetText(std::to_string(count));
    Active(mayShow_ && count > 0);
}

void Com_EventMissionInfo::GoThere() const {
    if (inDormitory_) return GoToDormitory();
    // Set before the move, so that the flag is already up when the map opens.
    SandTableManager::Instance().IsLocationEnentOrHideMission = true;
    GoToSandTable();
}

} // namespace game
