/*
 * Runs numbered meters that gather the time of the frames and call back when a period is full.
 * Startup adds a meter and enables the manager, whose OnFrame hands the frame's time to each Tick;
 * Stop takes a meter out, drops its callbacks, and disables the manager after the last one. The
 * mutex guards only the callbacks: the counters, the pause flags and the list of meters belong to
 * the thread that ticks.
 */
#include "framework/time/TimeMeter.h"

namespace game::Tarnex::UtilityTools {

TimeMeter::TimeMeter(int id, eTimeUnitType type, Action onTick) : id_(id), type_(type) { AddOnTick(std::move(onTick)); }

void TimeMeter::Tick(float deltaTime) {
    if (pausing_) return;
    // Leaves before any time is gathered, so both counters stay at 0.
    if (type_ == eTimeUnitType::MS) return OnTick();
    gathered_ += deltaTime;
    if (!Passed(type_ == eTimeUnitType::HMS ? 0.1 : 1)) return;
    if (type_ == eTimeUnitType::HMS) return OnTick();
    ++seconds_;
    // S must leave before the wrap at 60, as its seconds run through the whole byte. For M and H
    // the 60th second sets them to 0 and adds a minute.
    if (type_ == eTimeUnitType::S) return OnTick();
    if (seconds_ < 60) return;
    seconds_ = 0;
    if (++minutes_ == 60) minutes_ = 0;
}

bool TimeMeter::Passed(double period) {
    if (gathered_ <= period) return false;
    // The rest is kept, so no time gets lost: 2.5 seconds at once give S one call and leave 1.5,
    // enough for another at the next tick.
    gathered_ -= static_cast<float>(period);
    return true;
}

Token TimeMeter::AddOnTick(Action onTick) {
    const std::lock_guard lock(mutex_);
    // An empty callback isn't added, and gives the token 0.
    return onTick ? onTick_.Add(std::move(onTick)) : 0;
}

void TimeMeter::RemoveOnTick(Token token) {
    const std::lock_guard lock(mutex_);
    onTick_.Remove(token);
}

void TimeMeter::OnTick() const {
    // The mutex is recursive, so a callback may add or remove callbacks of its own meter. Other
    // threads wait until all have returned.
    const std::lock_guard lock(mutex_);
    onTick_();
}

void TimeMeter::Dispose() {
    const std::lock_guard lock(mutex_);
    onTick_.Clear();
}

ENGINE_COMPONENT(TimeMeterMgr);

int TimeMeterMgr::Startup(eTimeUnitType type, Action onTick) {
    meters_.push_back(std::make_shared<TimeMeter>(++lastId_, type, std::move(onTick)));
    SetEnabled(true);
    return lastId_;
}

// Taken by value, so the meter outlives its removal from the list and can still be disposed of.
void TimeMeterMgr::Stop(std::shared_ptr<TimeMeter> meter) {
    if (!meter) return;
    std::erase(meters_, meter);
    meter->Dispose();
    Disable();
}

void TimeMeterMgr::Stop(eTimeUnitType type) {
    // Goes through a copy of the list, because each Stop erases from the original.
    for (const auto& meter : std::vector(meters_))
        if (meter->TimeType() == type) Stop(meter);
    Disable();
}

void TimeMeterMgr::Pause() {
    // A second Pause does nothing, so a meter that was resumed by its id in the meantime keeps
    // running.
    if (std::exchange(pausing_, true)) return;
    for (const auto& meter : meters_) meter->Pause();
}

void TimeMeterMgr::Resume() {
    // Without a Pause of the whole before it this does nothing, and meters paused by id stay
    // paused.
    if (!std::exchange(pausing_, false)) return;
    for (const auto& meter : meters_) meter->Resume();
}

void TimeMeterMgr::Pause(int id) {
    if (const auto meter = Find(id)) meter->Pause();
}

void TimeMeterMgr::Resume(int id) {
    if (const auto meter = Find(id)) meter->Resume();
}

void TimeMeterMgr::Disable() {
    if (meters_.empty()) SetEnabled(false);
}

void TimeMeterMgr::OnFrame() {
    // By place, and each held while it ticks: callbacks start and stop meters.
    for (size_t i = 0; i < meters_.size(); ++i) std::shared_ptr(meters_[i])->Tick(Engine::Get().DeltaTime());
}

std::shared_ptr<TimeMeter> TimeMeterMgr::Find(int id) const {
    const auto found = std::ranges::find(meters_, id, &TimeMeter::ID);
    return found == meters_.end() ? nullptr : *found;
}

} // namespace game::Tarnex::UtilityTools
