/*
 * Moves values along a time with delay, rounds and ease. Advance and Rewind both lead to Seek,
 * which keeps the time, calls the actions and has ShowNow turn the time into a round and a part of
 * it for Show. A sequence is itself such a movement: its Show seeks its parts, each on a time of
 * its own. Any action may kill or move the movement, so the state is checked again after the
 * calls.
 */
#include "engine/motion/Movement.h"

#include <limits>

#include "engine/Engine.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

namespace engine {

double Movement::Total() const {
    const double length = Length();
    // Without length even endless rounds end with the delay. ShowNow then comes only at the end
    // and never divides by 0.
    if (length <= 0) return delay;
    return rounds < 0 ? std::numeric_limits<double>::infinity() : delay + length * rounds;
}

// An unset target or owner doesn't count; one that was set and no longer exists does.
bool Movement::Gone() const { return killed || (target && !*target) || (owner && !*owner); }

void Movement::KillWhere(const std::function<bool(const Object&)>& condition) {
    for (const auto& object : {target, owner})
        if (object && *object && condition(**object)) killed = true;
}

void Movement::Advance(double seconds) {
    if (!backwards) return Seek(std::max(time_, 0.0) + seconds);
    if (time_ > seconds) return Seek(time_ - seconds);
    // Set before Rewind, so that onRewound already finds it over.
    over = true;
    Rewind();
}

void Movement::Rewind() {
    const bool moved = time_ > 0;
    playing = false;
    Seek(-1);
    if (moved && !killed) Call(onRewound);
}

void Movement::Seek(double time) {
    if (time < 0) {
        if (time_ < 0) return;
        time_ = -1;
        complete_ = false;
        // begun_ stays set, so a second run calls neither onStart nor Begin.
        if (begun_) ShowStart();
        return;
    }
    const double total = Total();
    const bool atEnd = time >= total - kTimeRounding;
    // Standing at the end already, it doesn't call onComplete again.
    if (atEnd && complete_) return;
    complete_ = false;
    const double before = std::exchange(time_, atEnd ? total : time);
    if (time_ < delay) {
        // Seeking back from a round into the delay has to undo what was shown.
        if (before > delay) ShowStart();
        return;
    }
    if (!begun_) {
        const double now = time_;
        Call(onStart);
        // If onStart moved it, the inner Seek has already shown the right moment.
        if (killed || time_ != now) return;
        begun_ = true;
        Begin();
    }
    ShowNow(atEnd);
    if (!killed) Call(onStep);
    if (killed || time_ < total) return;
    // All is settled before onComplete, so that what the action changes is not overwritten.
    complete_ = over = true;
    playing = false;
    Call(onComplete);
}

void Movement::ShowNow(bool atEnd) {
    const double length = Length();
    // At the end the division would give the start of a round too many, so the last round and part
    // 1 are set directly.
    int round = std::max(rounds, 1) - 1;
    double part = 1;
    if (!atEnd) {
        // With delay 1 and length 2, time 4.5 gives 1.75: round 1, part 0.75, or 0.25 when it goes
        // back and forth.
        const double done = (time_ - delay) / length, whole = std::floor(done);
        round = Cut(whole);
        part = done - whole;
    }
    if (loop == Loop::BackAndForth && round % 2 == 1) part = 1 - part;
    if (curve)
        part = curve(static_cast<float>(part));
    else if (ease != Ease::Linear)
        part = Eased(ease, static_cast<float>(part));
    Show(part, round);
}

// The action is taken out while it runs, so a Seek from inside it can't call it again.
void Movement::Call(std::function<void()>& action) {
    if (!action) return;
    // It may set another one in its place.
    auto running = std::exchange(action, {});
    running();
    if (!action) action = std::move(running);
}

// --- Sequences ------------------------------------------------------------------------------------------------------

void SequenceMovement::Add(double start, std::unique_ptr<Movement> part) {
    if (part->rounds < 0) {
        log::Warning("an endless tween runs once in a sequence");
        part->rounds = 1;
    }
    const double end = start + part->Total();
    for (const double edge : {start, end}) edges_.insert(std::ranges::upper_bound(edges_, edge), edge);
    // Among equal starts the new part goes last, so parts keep the order in which they were added.
    parts_.insert(std::ranges::upper_bound(parts_, start, {}, &Part::start), Part{start, std::move(part)});
    lastStart_ = start;
    length_ = std::max(length_, end);
}

void SequenceMovement::AddInterval(double seconds) {
    lastStart_ = length_;
    length_ += std::max(seconds, 0.0);
}

bool SequenceMovement::Gone() const {
    if (Movement::Gone()) return true;
    // A sequence of intervals alone has no parts to lose and isn't gone.
    return !parts_.empty() && std::ranges::all_of(parts_, [](const Part& part) { return part.movement->Gone(); });
}

void SequenceMovement::KillWhere(const std::function<bool(const Object&)>& condition) {
    Movement::KillWhere(condition);
    for (const auto& part : parts_) part.movement->KillWhere(condition);
}

void SequenceMovement::Show(double part, int round) {
    if (round_ < round) {
        // First the round before comes to its end.
        if (loop == Loop::BackAndForth) {
            GoTo(round_ % 2 == 0 ? length_ : 0);
        } else {
            GoTo(length_);
            // Sets at_ to -1, so that the edge at 0 counts again in the new round.
            ShowStart();
        }
    }
    round_ = round;
    GoTo(std::clamp(part, 0.0, 1.0) * length_);
}

void SequenceMovement::ShowStart() {
    round_ = 0;
    at_ = -1;
    // Backwards, so that of two parts that move the same value the first one decides.
    for (size_t i = parts_.size(); i-- > 0;) parts_[i].movement->Seek(-1);
}

void SequenceMovement::GoTo(double time) {
    if (time < at_) {
        at_ = time;
        for (size_t i = parts_.size(); i-- > 0;)
            if (!parts_[i].movement->Gone()) parts_[i].movement->Seek(time - parts_[i].start);
        return;
    }
    // From edge to edge, so that also in a long frame each part begins where the one before has ended.
    const double from = at_;
    // Going from 0.9 to 1.5 with an edge at 1 stops at 1 first: the first part ends there before
    // the second moves on.
    for (size_t i = 0; i < edges_.size(); ++i)
        if (edges_[i] > from && edges_[i] < time && !SeekAll(edges_[i])) return;
    SeekAll(time);
}

/// Tells whether it still stands there: what the parts call may kill it or move it elsewhere.
bool SequenceMovement::SeekAll(double time) {
    at_ = time;
    // The parts are sorted by start, so the first one that starts later ends the loop.
    for (size_t i = 0; i < parts_.size() && parts_[i].start <= time; ++i) {
        auto& movement = *parts_[i].movement;
        if (!movement.Gone()) movement.Seek(time - parts_[i].start);
        if (killed || at_ != time) return false;
    }
    return true;
}

} // namespace engine
