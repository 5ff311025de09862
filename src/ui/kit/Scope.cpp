#include "ui/kit/Scope.h"

#include <ranges>

namespace game {

struct Scope::Owned : std::enable_shared_from_this<Owned> {
    /// A bus keeps one handler for each name and listener, and silences a listener that is gone. So each handler has a
    /// listener of its own.
    struct Ear : std::enable_shared_from_this<Ear> {};
    std::vector<std::shared_ptr<Ear>> ears;
    std::vector<Timer> timers;
    std::vector<Tween> tweens;
    std::vector<RoutineHandle> routines;
    std::vector<Action> atEnd;
};

namespace {

/// Forgets those that are over, so that a scope doesn't grow however long it lasts.
template <class Handle>
Handle Keep(std::vector<Handle>& handles, Handle handle) {
    std::erase_if(handles, [](const Handle& other) { return !other; });
    return handles.emplace_back(std::move(handle));
}

} // namespace

void Scope::Listen(std::string_view event, Handler handler) {
    Listen(EventManager::Instance(), event, std::move(handler));
}

void Scope::Listen(EventBus& bus, std::string_view event, Handler handler) {
    const auto ear = Current().ears.emplace_back(std::make_shared<Owned::Ear>());
    bus.RegisterEventMsg(event, ear.get(), std::move(static_cast<EventBus::CallBackHandler&>(handler)));
}

Timer Scope::After(float seconds, Action action) {
    return Own(SchedulerManager::Instance().WaitTime(seconds, 0, 1, false, std::move(action)));
}

Timer Scope::Every(float seconds, Action action) {
    return Own(SchedulerManager::Instance().WaitTime(seconds, seconds, 0, false, std::move(action)));
}

Timer Scope::Own(Timer timer) { return Keep(Current().timers, std::move(timer)); }

Tween Scope::Own(Tween tween) { return Keep(Current().tweens, tween); }

RoutineHandle Scope::Own(RoutineHandle routine) { return Keep(Current().routines, routine); }

void Scope::AtEnd(Action action) { Current().atEnd.push_back(std::move(action)); }

void Scope::End() {
    if (!owned_) return;
    // Taken out first: what ends may use the scope anew, or destroy it.
    Owned ended = std::move(*owned_);
    owned_.reset();
    ended.ears.clear();
    for (const auto& timer : ended.timers)
        if (timer) SchedulerManager::Instance().RemoveTimer(timer);
    for (const auto& tween : ended.tweens) tween.Kill();
    for (const auto& routine : ended.routines) routine.Stop();
    for (const auto& action : std::views::reverse(ended.atEnd)) Fenced("end of a scope", action);
}

Scope::Owned& Scope::Current() {
    if (!owned_) owned_ = std::make_shared<Owned>();
    return *owned_;
}

Scope::Life Scope::CurrentLife() { return {Current().weak_from_this()}; }

} // namespace game
