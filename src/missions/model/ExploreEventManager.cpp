/*
 * Holds the explore events as shared objects and updates them in place, so whoever holds one sees
 * its status change. Additions and removals post an event, while the initial list and a change of
 * status post none.
 */
#include "missions/model/ExploreEventManager.h"

#include "framework/base/EventManager.h"

namespace game {

// The caller shares ownership, so an event it still holds outlives its removal from the map.
std::vector<std::shared_ptr<ExploreEvent>> ExploreEventManager::GetExploreEvent(int chapter) const {
    std::vector<std::shared_ptr<ExploreEvent>> found;
    for (const auto& [id, event] : events_)
        if (event->Config->PositionChapteterId == chapter) found.push_back(event);
    return found;
}

void ExploreEventManager::S2CNotifyExpolreEventInit(const pb::S2CNotifyExpolreEventInit& push) {
    // Drops the old objects, so the records below get new ones. An event fetched before this push
    // no longer receives changes and must be fetched again.
    events_.Clear();
    for (const auto& info : push.events()) AddExploreEvent(info);
}

void ExploreEventManager::S2CNotifyAddExpolreEvent(const pb::S2CNotifyAddExpolreEvent& push) {
    for (const auto& info : push.events()) AddExploreEvent(info);
    EventManagerEx::Instance().PostNotification(SharedEventMsg::EXPLORE_EVENT_FRESH);
}

void ExploreEventManager::S2CNotifyDeleteExpolreEvent(const pb::S2CNotifyDeleteExpolreEvent& push) {
    for (const int id : push.id()) events_.Remove(id);
    EventManagerEx::Instance().PostNotification(SharedEventMsg::EXPLORE_EVENT_FRESH);
}

void ExploreEventManager::S2CNotifyExpolreEventChange(const pb::S2CNotifyExpolreEventChange& push) {
    for (const auto& info : push.events()) {
        if (const auto* event = events_.Find(info.id()))
            (*event)->ExploreEventStatus.SetValue(info.status());
        else
            log::Error("The explore event {} has changed, but is not held", info.id());
    }
}

void ExploreEventManager::AddExploreEvent(const pb::MsgExploreEventInfo& info) {
    const auto* row = ExploreEventCSVData::Instance().getInfoByID(info.id());
    // Leaves before an entry is created. This keeps Config from ever being null, which
    // GetExploreEvent relies on when it reads the area.
    if (!row) return;
    auto& event = events_[info.id()];
    // An id that is held already keeps its object, and with it those who watch the status. Only a
    // new id, whose entry starts as a null pointer, gets a fresh one.
    if (!event) event = std::make_shared<ExploreEvent>();
    event->ID = info.id();
    event->Config = row;
    event->ExploreEventStatus.SetValue(info.status());
}

} // namespace game
