/*
 * Plays one clip over a node. The constructor looks up once which objects the curves move. Advance
 * then adds to the time, gathers the events passed, wraps or ends the clip and has Show write the
 * values of that moment.
 */
#include "engine/motion/ClipRun.h"

#include "engine/Engine.h"

namespace engine {

// The curve pointers in moved_ lead into the clip, so clip_ has to be held as long as they are.
ClipRun::ClipRun(std::shared_ptr<const AnimationClip> clip, const Node& node) : clip_(std::move(clip)) {
    for (const auto& curve : clip_->curves) {
        const auto moved = node.Find(curve.path);
        if (!moved) continue;
        Ref<Object> target = moved;
        if (curve.component) target = moved->Get(curve.component->Name());
        if (target) moved_.emplace_back(&curve, target);
    }
    if (clip_->skeleton.empty()) return;
    if (const auto figures = node.GetBelow<PoseTarget>(); !figures.empty()) skeleton_ = figures.front();
}

void ClipRun::Show() const {
    const auto time = static_cast<float>(time_);
    for (const auto& [curve, target] : moved_) {
        if (!target) continue;
        Vec4 all, moved = curve->line.At(time);
        // Reads the whole value first, so that the numbers outside the curve's range are written
        // back unchanged.
        curve->get(*target, Numbers(all));
        std::ranges::copy(Numbers(moved).first(curve->count), Numbers(all).begin() + curve->first);
        curve->set(*target, Numbers(all));
    }
    // Its data may still be on their way.
    if (skeleton_ && skeleton_->HasAnimation(clip_->skeleton)) skeleton_->PoseAt(clip_->skeleton, time);
}

size_t ClipRun::EventsUntil(double time) const {
    const auto later = std::ranges::upper_bound(clip_->events, time + kTimeRounding, {}, &AnimationClip::Event::time);
    return static_cast<size_t>(later - clip_->events.begin());
}

std::vector<AnimationClip::Event> ClipRun::Advance(double seconds) {
    const double length = clip_->length;
    const size_t first = passed_;
    time_ += seconds;
    passed_ = EventsUntil(time_);
    std::vector<AnimationClip::Event> events;
    const auto pass = [&](size_t from, size_t to) {
        for (size_t i = from; i < to; ++i) events.push_back(clip_->events[i]);
    };
    pass(first, passed_);

    if (time_ >= length - kTimeRounding) {
        if (clip_->loop && length > 0) {
            const double rounds = std::floor((time_ + kTimeRounding) / length);
            // The rounding can count a round just before it is full, which would leave a time
            // slightly below 0.
            time_ = std::clamp(time_ - rounds * length, 0.0, length);
            passed_ = EventsUntil(time_);
            // The first pass gave the events after the old position. With length 2, 2.4 seconds
            // from 1.5 lead to 1.9, so the new round stops at 1.5.
            pass(0, rounds > 1 ? first : std::min(first, passed_));
        } else {
            time_ = length;
            over_ = true;
        }
    }
    Show();
    return events;
}

} // namespace engine
