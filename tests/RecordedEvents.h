#pragma once
#include <string>
#include <utility>
#include <vector>

#include "framework/base/EventManager.h"

namespace game {

/// Keeps the names of some events in the order in which they are posted on a bus.
class RecordedEvents {
public:
    using Names = std::vector<std::string_view>;

    explicit RecordedEvents(Names names, EventBus& bus = EventManager::Instance())
        : names_(std::move(names)), bus_(bus) {
        for (const auto name : names_)
            bus_.RegisterEventMsg(name, this, [this, name](const Event&) { heard_.push_back(name); });
    }
    RecordedEvents(const RecordedEvents&) = delete;
    ~RecordedEvents() {
        for (const auto name : names_) bus_.RemoveEventMsg(name, this);
    }

    /// Returns the events that were posted since the last call.
    Names Take() { return std::exchange(heard_, {}); }

private:
    Names names_, heard_;
    EventBus& bus_;
};

} // namespace game
