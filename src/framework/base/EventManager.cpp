/*
 * Delivers named events to registered handlers, within the call that posts them. Each name has a
 * list sorted by registration number, and Post finds its place by number, so handlers may add or
 * remove entries while it runs.
 */
#include "framework/base/EventManager.h"

#include "engine/base/Text.h"

namespace game {

void Event::ThrowIsNo(const std::type_info& wanted) const {
    throw std::invalid_argument(fmt::format("{} carries {}, not {}", name_, PlainName(*type_), PlainName(wanted)));
}

void EventBus::RegisterEventMsg(std::string_view msgId, Listener listener, CallBackHandler handler) {
    if (!handler || ContainIndex(msgId, listener) >= 0) return;
    auto& entries = entries_[std::string(msgId)];
    // Kept until the list is whole again, since what a handler holds may use the bus while it goes.
    const Entries before = entries;
    // Entries of listeners that are gone stay until the next registration under the same name;
    // Post passes over them.
    std::erase_if(entries, [](const auto& entry) { return !entry->listener.Alive(); });
    entries.push_back(std::make_shared<const Entry>(Entry{nextNumber_++, std::move(listener), std::move(handler)}));
}

void EventBus::RemoveEventMsg(std::string_view msgName, const Listener& listener) {
    const int index = ContainIndex(msgName, listener);
    if (index < 0) return;
    auto& entries = entries_.find(msgName)->second;
    const auto removed = entries[index]; // kept, as above
    entries.erase(entries.begin() + index);
}

int EventBus::ContainIndex(std::string_view msgId, const Listener& listener) const {
    const auto found = entries_.find(msgId);
    if (found == entries_.end()) return -1;
    const auto& entries = found->second;
    // Equality requires both listeners to be alive, so a new object at the address of a dead one
    // isn't taken for it.
    const auto place = std::ranges::find(entries, listener, &Entry::listener);
    return place == entries.end() ? -1 : static_cast<int>(place - entries.begin());
}

void EventBus::Clear() {
    // Empties the lists but keeps the names, because Post holds a reference to its list.
    for (auto& [name, entries] : entries_) std::exchange(entries, {});
}

void EventBus::Post(const Event& event) {
    const auto found = entries_.find(event.Name());
    if (found == entries_.end()) return;
    const auto& entries = found->second;
    for (auto last = nextNumber_;;) {
        // Searches anew after each handler. With entries 0, 1 and 2, the post starts below 3 and
        // calls 2; if that removes 1 and adds 3, the next search below 2 finds 0.
        const auto place = std::ranges::lower_bound(entries, last, {}, &Entry::number);
        if (place == entries.begin()) return;
        const auto entry = *(place - 1); // a handler may remove itself
        last = entry->number;
        if (entry->listener.Alive()) entry->handler(event);
    }
}

} // namespace game
