#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/motion/Tween.h"

namespace engine {

/// What stands behind a Tween: something that changes over a time of its own. Games use Tween.
class Movement {
public:
    Movement() = default;
    virtual ~Movement() = default;
    Movement(const Movement&) = delete;
    Movement& operator=(const Movement&) = delete;

    // --- What the game sets -----------------------------------------------------------------------------------------
    engine::Ease ease = engine::Ease::Linear;
    std::function<float(float)> curve;
    double delay = 0;
    int rounds = 1;
    Loop loop = Loop::Again;
    bool relative = false, fullTurns = false, unscaled = false, kept = false;
    std::function<void()> onStart, onStep, onComplete, onPause, onRewound;
    std::optional<Ref<Object>> target, owner;

    // --- Where it stands --------------------------------------------------------------------------------------------
    bool playing = true, backwards = false;
    /// It came to one of its ends; a kept one can go on from there.
    bool over = false;
    /// It has no effect any more, but one of its operations may still be running.
    bool killed = false;
    std::int64_t id = 0, playedInStep = 0;
    bool AtStart() const { return time_ <= 0; }
    bool AtEnd() const { return complete_; }

    /// The length of one round.
    virtual double Length() const = 0;
    /// The length of all rounds with the delay. It is infinite for an endless movement.
    double Total() const;
    /// Killed, or without the object that it moves or belongs to.
    virtual bool Gone() const;
    /// Kills it when the condition holds for its target or owner; a sequence checks part by part.
    virtual void KillWhere(const std::function<bool(const Object&)>& condition);

    // --- For what lets it run. The actions that it calls may throw, kill it and move it. ----------------------------
    void Advance(double seconds);
    /// Shows the value that belongs to this time, in seconds from its start. Below 0 it stands as if it had never run.
    void Seek(double time);
    void Rewind();
    static void Call(std::function<void()>& action);

protected:
    /// Comes once, when it first begins to move.
    virtual void Begin() {}
    /// This part of the round is done. The ease is in it already, so it may lie outside 0..1.
    virtual void Show(double part, int round) = 0;
    virtual void ShowStart() { Show(0, 0); }

private:
    void ShowNow(bool atEnd);

    double time_ = -1;
    bool begun_ = false, complete_ = false;
};

/// Parts that run in turn or together.
class SequenceMovement final : public Movement {
public:
    void Add(double start, std::unique_ptr<Movement> part);
    void AddInterval(double seconds);
    double LastStart() const { return lastStart_; }

    double Length() const override { return length_; }
    bool Gone() const override;
    void KillWhere(const std::function<bool(const Object&)>& condition) override;

private:
    struct Part {
        double start;
        std::unique_ptr<Movement> movement;
    };
    void Show(double part, int round) override;
    void ShowStart() override;
    void GoTo(double time);
    bool SeekAll(double time);

    /// The parts, sorted by their start.
    std::vector<Part> parts_;
    /// All moments at which a part begins or ends.
    std::vector<double> edges_;
    double length_ = 0, lastStart_ = 0, at_ = -1;
    int round_ = 0;
};

/// Lets it run by itself from the next tween step on.
Tween Start(std::unique_ptr<Movement> movement);

} // namespace engine
