#include "engine/motion/Routine.h"

#include <limits>

#include "engine/base/Log.h"
#include "engine/scene/Life.h"

namespace engine {
namespace {

constexpr double kFixedStep = 0.02;
constexpr auto kUntilWoken = std::numeric_limits<std::int64_t>::max();

/// Never used again, so that an old handle leads to no newer routine, not even to one of another engine.
std::int64_t lastRoutineId = 0;

} // namespace

/// Keeps all running routines in the order in which they were started, and lets them go on when their waits are over.
class Routines final : public System {
public:
    static Routines& Get() { return Engine::Get().Part<Routines>(); }

    Routines() {
        auto& life = Life::Get();
        life.nodesDeactivated.Add(
            [this] { StopWhere([](const Component& owner) { return !owner.Owner().Active(); }); });
        life.componentDestroyed.Add([this](const Component& component) { StopAll(component); });

        auto& engine = Engine::Get();
        engine.During(Phase::FixedWaits, [this] { RunFixedSteps(); });
        engine.During(Phase::Routines, [this] {
            std::erase_if(running_, [](const Running& routine) { return !routine.frame; });
            Run(Phase::Routines);
        });
        engine.During(Phase::FrameEnd, [this] {
            ++frameEnds_;
            Run(Phase::FrameEnd);
        });
    }

    RoutineHandle Start(Component& owner, Routine routine) {
        if (!owner.Alive() || !owner.Owner().Active()) {
            log::Warning("{} on {} is not active and can't run a routine", owner.Type().Name(), owner.Owner().Name());
            return {};
        }
        routine.frame_.promise().owner_ = &owner;
        const RoutineHandle handle(++lastRoutineId);
        running_.push_back({handle.id_, &owner, std::exchange(routine.frame_, {})});
        Continue(running_.size() - 1);
        return handle;
    }

    /// Where the routine stands in the list; none when it has ended.
    std::optional<size_t> Find(std::int64_t id) const {
        const auto found = std::ranges::lower_bound(running_, id, {}, &Running::id);
        if (found == running_.end() || found->id != id || !found->frame) return std::nullopt;
        return static_cast<size_t>(found - running_.begin());
    }
    bool Stopped(size_t at) const { return running_[at].frame.promise().stopped_; }

    void Stop(size_t at) {
        if (running_[at].inside)
            running_[at].frame.promise().stopped_ = true;
        else
            End(at, false);
    }
    void StopAll(const Component& owner) {
        StopWhere([&owner](const Component& other) { return &other == &owner; });
    }

    /// How often the phase has come so far, as far as waits are concerned.
    std::int64_t Count(Phase phase) const {
        if (phase == Phase::FixedWaits) return fixedSteps_;
        return phase == Phase::FrameEnd ? frameEnds_ : Engine::Get().FrameCount();
    }

private:
    struct Running {
        std::int64_t id;
        const Component* owner;
        Routine::Frame frame;
        Routine::Wait wait{};
        /// Its code runs at this moment.
        bool inside = false;
        /// Another one waits for its end.
        bool awaited = false;
    };

    /// Lets all go on whose waits are over in this phase. Tells whether there was one.
    bool Run(Phase phase) {
        const auto count = Count(phase);
        const double time = Engine::Get().Time() + kTimeRounding;
        bool any = false;
        // Routines may start others, which stand behind the end, and end any.
        for (size_t i = 0, end = running_.size(); i < end; ++i) {
            const auto& wait = running_[i].wait;
            if (!running_[i].frame || running_[i].inside) continue;
            if (wait.phase != phase || wait.after >= count || time < wait.until) continue;
            if (wait.here && !*wait.here) continue;
            any = true;
            Continue(i);
        }
        return any;
    }

    void RunFixedSteps() {
        const auto due = static_cast<std::int64_t>((Engine::Get().Time() + kTimeRounding) / kFixedStep);
        while (fixedSteps_ < due) {
            ++fixedSteps_;
            if (!Run(Phase::FixedWaits)) fixedSteps_ = due;
        }
    }

    void Continue(size_t at) {
        const auto frame = running_[at].frame;
        running_[at].inside = true;
        frame.resume();
        running_[at].inside = false;
        if (frame.done() || frame.promise().stopped_) return End(at, true);
        const auto& wait = running_[at].wait = frame.promise().wait_;
        if (const auto other = Find(wait.routine)) running_[*other].awaited = true;
    }

    /// Those who wait for its end go on at once when it came to it by itself.
    void End(size_t at, bool wake) {
        const auto id = running_[at].id;
        std::exchange(running_[at].frame, {}).destroy(); // what it releases may do anything
        if (!running_[at].awaited) return;
        for (size_t i = 0; i < running_.size(); ++i) {
            if (!running_[i].frame || running_[i].wait.routine != id) continue;
            running_[i].wait = {};
            if (wake) Continue(i);
        }
    }

    template <class Condition>
    void StopWhere(Condition condition) {
        for (size_t i = 0, end = running_.size(); i < end; ++i)
            if (running_[i].frame && condition(*running_[i].owner)) Stop(i);
    }

    std::vector<Running> running_;
    std::int64_t fixedSteps_ = static_cast<std::int64_t>((Engine::Get().Time() + kTimeRounding) / kFixedStep);
    std::int64_t frameEnds_ = 0;
};

// --- Handle and component -------------------------------------------------------------------------------------------

RoutineHandle::operator bool() const {
    if (!id_ || !Engine::Exists()) return false;
    const auto& routines = Routines::Get();
    const auto at = routines.Find(id_);
    return at && !routines.Stopped(*at);
}

void RoutineHandle::Stop() const {
    if (!id_ || !Engine::Exists()) return;
    auto& routines = Routines::Get();
    if (const auto at = routines.Find(id_)) routines.Stop(*at);
}

RoutineHandle Component::StartRoutine(Routine routine) { return Routines::Get().Start(*this, std::move(routine)); }
void Component::StopRoutines() { Routines::Get().StopAll(*this); }

// --- Waits ----------------------------------------------------------------------------------------------------------

void Routine::promise_type::unhandled_exception() const noexcept {
    log::Exception(fmt::format("routine of {} on {}", owner_->Type().Name(), owner_->Owner().Name()),
                   std::current_exception());
}

Routine::Pause Routine::promise_type::WaitFor(Phase phase) {
    wait_ = {.phase = phase, .after = Routines::Get().Count(phase)};
    return {};
}

Routine::Pause Routine::promise_type::await_transform(NextFrame) { return WaitFor(Phase::Routines); }
Routine::Pause Routine::promise_type::await_transform(EndOfFrame) { return WaitFor(Phase::FrameEnd); }
Routine::Pause Routine::promise_type::await_transform(FixedStep) { return WaitFor(Phase::FixedWaits); }

Routine::Pause Routine::promise_type::await_transform(Seconds seconds) {
    WaitFor(Phase::Routines);
    wait_.until = Engine::Get().Time() + seconds.value;
    return {};
}

Routine::Pause Routine::promise_type::await_transform(const RoutineHandle& other) {
    wait_ = {.after = kUntilWoken, .routine = other.id_};
    return {!Routines::Get().Find(other.id_) && !stopped_};
}

} // namespace engine
