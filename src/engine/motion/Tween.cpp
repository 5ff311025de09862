/*
 * Keeps the running tweens in one list and moves them forward once per Phase::Tweens. A Tween
 * handle holds nothing but an id; its operations look the movement up by that id and do nothing
 * when it is gone. Start hands out rising ids and appends, which keeps the list sorted for binary
 * search. Steering and stepping both go through Tweens::Do, which fences callbacks and puts off
 * the destruction of ended movements until the outermost call has returned. A sequence takes its
 * parts out of the list and owns them from then on.
 */
#include "engine/motion/Tween.h"

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/motion/Movement.h"
#include "engine/scene/Node.h"

namespace engine {
namespace {

/// Never used again, so that an old handle leads to no newer tween, not even to one of another engine.
std::int64_t lastId = 0;

/// Lets all tweens run, in the order in which they were made.
class Tweens final : public System {
public:
    static Tweens& Get() { return Engine::Get().Part<Tweens>(); }

    Tweens() {
        Engine::Get().During(Phase::Tweens, [this] { Step(); });
    }

    // Appending keeps all_ sorted because Start gives out rising ids just before. An insertion in
    // any other order would break the binary search in Find and Take.
    void Add(std::unique_ptr<Movement> movement) {
        const auto id = movement->id;
        all_.push_back({id, std::move(movement)});
    }

    /// Returns null when it is over.
    Movement* Find(std::int64_t id) const {
        // The search yields the first id that is not smaller, so the id must still be compared:
        // with 3, 5 and 9 in the list, looking for 7 lands on 9. The entry may also be an empty
        // one that Take left behind.
        const auto found = std::ranges::lower_bound(all_, id, {}, &Entry::id);
        const bool lives = found != all_.end() && found->id == id && found->movement && !found->movement->Gone();
        return lives ? found->movement.get() : nullptr;
    }

    // Empties the entry but leaves it in the list, so that a DoAll under way keeps its indices.
    // Returns null for an unknown id and for one already taken.
    std::unique_ptr<Movement> Take(std::int64_t id) {
        const auto found = std::ranges::lower_bound(all_, id, {}, &Entry::id);
        return found != all_.end() && found->id == id ? std::move(found->movement) : nullptr;
    }

    /// Runs a callback of the game. A tween whose callback throws is ended. Ended tweens are destroyed after their own
    /// code has returned.
    template <class Action>
    void Do(Movement& movement, Action&& action) {
        // Counts nesting: a callback that steers another tween comes in here again, and the
        // movements of the outer calls must outlive the inner one.
        ++inside_;
        if (!Fenced("tween", [&] { action(movement); })) movement.killed = true;
        --inside_;
        if (movement.Gone() || (movement.over && !movement.kept)) {
            movement.killed = true;
            // The movement stays alive in leaving_, so the reference is still good for outer
            // calls. If an inner call already took it, Take gives null and it isn't queued twice.
            if (auto taken = Take(movement.id)) leaving_.push_back(std::move(taken));
        }
        // The list is swapped out before it is cleared, because a destructor may steer tweens and
        // so push to leaving_ while the old ones are being destroyed.
        if (inside_ == 0) std::exchange(leaving_, {}).clear(); // what they release may do anything
    }

    template <class Action>
    void DoAll(Action&& action) {
        // Goes by index, since callbacks may start tweens and make the vector reallocate. The end
        // is fixed beforehand, so those new tweens are not part of this pass.
        for (size_t i = 0, end = all_.size(); i < end; ++i)
            if (auto* movement = all_[i].movement.get()) Do(*movement, action);
    }

    std::int64_t Steps() const { return steps_; }

private:
    // The id is kept beside the pointer so that an emptied entry still holds its place in the
    // order.
    struct Entry {
        std::int64_t id;
        std::unique_ptr<Movement> movement;
    };

    void Step() {
        // Done before the walk starts, as removing entries during it would shift the indices. The
        // order of the rest is unchanged.
        std::erase_if(all_, [](const Entry& entry) { return !entry.movement; });
        ++steps_;
        const auto& engine = Engine::Get();
        const float scaled = engine.DeltaTime(), unscaled = engine.UnscaledDeltaTime();
        // With a time scale of 0 and a frame of 0.016 seconds, scaled tweens are not advanced at
        // all, not even by 0. If both times are 0, they are advanced by 0.
        const bool timeStands = scaled == 0 && unscaled > 0;
        DoAll([&](Movement& movement) {
            // A tween set going by a callback in this step waits for the next, wherever it stands
            // in the list: if one steers a later one in step 8, that one is passed over now and
            // moves in step 9.
            if (!movement.playing || movement.playedInStep == steps_ || movement.Gone()) return;
            if (movement.unscaled || !timeStands) movement.Advance(movement.unscaled ? unscaled : scaled);
        });
    }

    /// By id. Those that left stay as empty entries until the next step.
    std::vector<Entry> all_;
    std::vector<std::unique_ptr<Movement>> leaving_;
    int inside_ = 0;
    std::int64_t steps_ = 0;
};

// Id 0 is the empty handle; Start begins at 1. The engine is checked first because a handle may
// outlive it.
Movement* Find(std::int64_t id) { return id && Engine::Exists() ? Tweens::Get().Find(id) : nullptr; }

// Value is deduced from the member alone, so that {} or anything convertible can be passed as the
// wanted value.
template <class Value>
void Set(std::int64_t id, Value Movement::* value, std::type_identity_t<Value> wanted) {
    if (auto* movement = Find(id)) movement->*value = std::move(wanted);
}

template <class Action>
void Steer(std::int64_t id, Action&& action) {
    if (auto* movement = Find(id)) Tweens::Get().Do(*movement, action);
}

// Steering towards an end where it already stands makes it over at once, and Do then drops it
// unless it is kept.
void GoOn(Movement& movement, bool backwards) {
    movement.backwards = backwards;
    movement.over = backwards ? movement.AtStart() : movement.AtEnd();
    movement.playing = !movement.over;
    movement.playedInStep = Tweens::Get().Steps();
}

void Finish(Movement& movement) {
    // Endless rounds have no end to go to. A backwards tween ends at its start, so it is advanced
    // by the whole length, the most that can still lie ahead.
    if (movement.rounds < 0)
        movement.killed = true;
    else if (movement.backwards)
        movement.Advance(movement.Total());
    else
        movement.Seek(movement.Total());
}

} // namespace

Tween Start(std::unique_ptr<Movement> movement) {
    // The id must be set and copied into the handle before the move, which leaves the pointer
    // empty.
    const Tween tween(movement->id = ++lastId);
    Tweens::Get().Add(std::move(movement));
    return tween;
}

Tween::operator bool() const { return Find(id_); }
bool Tween::Playing() const {
    // A kept tween that is over is still found, so being found isn't enough.
    const auto* movement = Find(id_);
    return movement && movement->playing;
}

// --- How it moves, and what it tells --------------------------------------------------------------------------------

Tween Tween::Ease(engine::Ease ease) const {
    // Drops a curve function set earlier, so that it doesn't stay beside the chosen ease.
    Set(id_, &Movement::curve, {});
    return Set(id_, &Movement::ease, ease), *this;
}
Tween Tween::Ease(std::function<float(float)> curve) const {
    return Set(id_, &Movement::curve, std::move(curve)), *this;
}
Tween Tween::Delay(float seconds) const { return Set(id_, &Movement::delay, std::max(0.f, Finite(seconds))), *this; }
Tween Tween::Loops(int rounds, Loop how) const {
    // Finish and CompleteAllTweens take any negative number as endless.
    Set(id_, &Movement::rounds, rounds);
    return Set(id_, &Movement::loop, how), *this;
}
Tween Tween::Relative() const { return Set(id_, &Movement::relative, true), *this; }
Tween Tween::FullTurns() const { return Set(id_, &Movement::fullTurns, true), *this; }
Tween Tween::Unscaled() const { return Set(id_, &Movement::unscaled, true), *this; }
Tween Tween::Keep() const { return Set(id_, &Movement::kept, true), *this; }
Tween Tween::Owner(Ref<Object> owner) const { return Set(id_, &Movement::owner, owner), *this; }

Tween Tween::OnStart(std::function<void()> action) const {
    return Set(id_, &Movement::onStart, std::move(action)), *this;
}
Tween Tween::OnStep(std::function<void()> action) const {
    return Set(id_, &Movement::onStep, std::move(action)), *this;
}
Tween Tween::OnComplete(std::function<void()> action) const {
    return Set(id_, &Movement::onComplete, std::move(action)), *this;
}
Tween Tween::OnPause(std::function<void()> action) const {
    return Set(id_, &Movement::onPause, std::move(action)), *this;
}
Tween Tween::OnRewound(std::function<void()> action) const {
    return Set(id_, &Movement::onRewound, std::move(action)), *this;
}

// --- Steering -------------------------------------------------------------------------------------------------------

Tween Tween::Play() const {
    Steer(id_, [](Movement& movement) { GoOn(movement, false); });
    return *this;
}

Tween Tween::PlayBackwards() const {
    Steer(id_, [](Movement& movement) { GoOn(movement, true); });
    return *this;
}

Tween Tween::Pause() const {
    Steer(id_, [](Movement& movement) {
        // The flag is cleared before the call, so a Play inside the callback lasts. Pausing twice
        // calls once.
        if (std::exchange(movement.playing, false)) Movement::Call(movement.onPause);
    });
    return *this;
}

Tween Tween::Rewind() const {
    Steer(id_, [](Movement& movement) {
        // Do would drop a tween that is over and not kept, so the mark has to go.
        movement.over = false;
        movement.Rewind();
    });
    return *this;
}

Tween Tween::Restart() const {
    Steer(id_, [](Movement& movement) {
        // Must come before GoOn, which works out from the new place whether the tween is over.
        movement.Seek(-1);
        GoOn(movement, false);
    });
    return *this;
}

void Tween::Complete() const { Steer(id_, Finish); }
void Tween::Kill() const {
    Steer(id_, [](Movement& movement) { movement.killed = true; });
}

void KillTweens(Ref<Object> object) {
    if (!object) return;
    // For a node this matches the node and its components; for a component just itself, since an
    // owner is a node. The pointer is compared, not followed.
    const auto moves = [wanted = object.Get()](const Object& moved) {
        if (&moved == wanted) return true;
        const auto* component = dynamic_cast<const Component*>(&moved);
        return component && &component->Owner() == wanted;
    };
    Tweens::Get().DoAll([&](Movement& movement) { movement.KillWhere(moves); });
}

void CompleteAllTweens() {
    auto& tweens = Tweens::Get();
    // A pass of its own, so that a completion callback in the second pass can't wake a paused
    // tween and have it finished too.
    tweens.DoAll([](Movement& movement) { movement.killed |= !movement.playing || movement.rounds < 0; });
    tweens.DoAll([](Movement& movement) {
        if (!movement.Gone()) Finish(movement);
        movement.killed = true;
    });
}

// --- Sequences ------------------------------------------------------------------------------------------------------

TweenSequence Sequence() { return TweenSequence(Start(std::make_unique<SequenceMovement>())); }

template <class When>
TweenSequence TweenSequence::Add(Tween part, When when) const {
    // The cast holds because a TweenSequence that isn't empty comes from Sequence(), and its id
    // stays the same.
    auto* sequence = static_cast<SequenceMovement*>(Find(id_));
    // A sequence can't own itself. The start time is worked out before the part is added: after
    // Append of 0.2 seconds and Join of 0.3, both begin at 0 and the next Append at 0.3.
    if (sequence && part.id_ != id_)
        if (auto movement = Tweens::Get().Take(part.id_)) sequence->Add(when(*sequence), std::move(movement));
    return *this;
}

TweenSequence TweenSequence::Append(Tween part) const {
    return Add(part, [](const SequenceMovement& sequence) { return sequence.Length(); });
}
TweenSequence TweenSequence::Join(Tween part) const {
    return Add(part, [](const SequenceMovement& sequence) { return sequence.LastStart(); });
}
TweenSequence TweenSequence::Insert(float time, Tween part) const {
    // A negative time becomes 0.
    return Add(part, [time](const SequenceMovement&) { return std::max(0.f, Finite(time)); });
}

TweenSequence TweenSequence::Interval(float seconds) const {
    if (auto* sequence = static_cast<SequenceMovement*>(Find(id_))) sequence->AddInterval(Finite(seconds));
    return *this;
}

} // namespace engine
