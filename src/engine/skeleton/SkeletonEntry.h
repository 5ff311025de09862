#pragma once
#include <memory>
#include <string>

#include "engine/base/Signal.h"
#include "engine/skeleton/SkeletonData.h"

namespace engine {

/// One animation on a track of a skeleton, from Skeleton::Play or Queue. Where nothing could be played it is absent:
/// it reads as false, and handlers added to it are never called.
class SkeletonEntry {
public:
    SkeletonEntry() : state_(std::make_shared<State>()) {}

    /// It plays, waits for its turn, or stands at its end. False once another animation took its place.
    explicit operator bool() const { return state_->onTrack; }
    friend bool operator==(const SkeletonEntry&, const SkeletonEntry&) = default;

    /// The name of the animation; empty for an absent entry.
    std::string Name() const { return state_->animation ? state_->animation->name : std::string(); }
    float Length() const { return state_->animation ? state_->animation->length : 0; }
    /// The time since the animation began, or since its last round began.
    float Time() const { return state_->time; }
    bool Loops() const { return state_->loop; }

    /// Called after each round, and once for an animation that does not loop. Never called after another animation has
    /// taken its place.
    Signal<>& Completed() const { return state_->completed; }
    /// Called for each event that the animation marks, with its name and at its time. All are told, also in a long
    /// frame, and before the completion.
    Signal<const std::string&>& Events() const { return state_->events; }

private:
    friend class Skeleton;
    struct State {
        std::shared_ptr<const SkeletonData> data;
        const SkeletonData::Animation* animation = nullptr;
        float time = 0;
        size_t eventsPassed = 0;
        bool loop = false, onTrack = false, over = false;
        /// When this is set, other code moves the time.
        bool held = false;
        Signal<> completed;
        Signal<const std::string&> events;
    };
    explicit SkeletonEntry(std::shared_ptr<State> state) : state_(std::move(state)) {}

    std::shared_ptr<State> state_;
};

} // namespace engine
