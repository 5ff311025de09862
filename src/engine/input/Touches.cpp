/*
 * Queues what the screen reports for each finger id and turns it into touches, frame by frame.
 * BeginFrame runs in the Pointer phase: it drops touches that were over, advances the rest from
 * their queues, begins new ones and then picks the primary pointer. A beginning or an end stops
 * the reading of a queue for that frame, so a tap reported at once shows Began first and Ended in
 * the next frame.
 */
#include "engine/input/Touches.h"

namespace engine {

Touches::Touches() {
    Engine::Get().During(Phase::Pointer, [this] { BeginFrame(); });
}

void Touches::Down(int id, Vec2 position) { reported_[id].push_back({TouchPhase::Began, position}); }
void Touches::Move(int id, Vec2 position) { reported_[id].push_back({TouchPhase::Moved, position}); }
void Touches::Up(int id, Vec2 position) { reported_[id].push_back({TouchPhase::Ended, position}); }

void Touches::CancelAll() {
    // Makes an entry for each listed touch even when it has no reports waiting, so that the loop
    // below reaches it too.
    for (const auto& touch : touches_) reported_[touch.id];
    for (auto& [id, reports] : reported_) reports.push_back({TouchPhase::Cancelled, {}});
}

void Touches::BeginFrame() {
    std::erase_if(touches_, [](const Touch& touch) { return touch.Over(); });
    for (auto& touch : touches_) Advance(touch, reported_[touch.id]);

    for (auto& [id, reports] : reported_) {
        if (std::ranges::find(touches_, id, &Touch::id) != touches_.end()) continue;
        // Reports about a finger that never came down are ignored.
        while (!reports.empty() && reports.front().phase != TouchPhase::Began) reports.pop_front();
        if (reports.empty()) continue;
        touches_.push_back({id, reports.front().position, {}, TouchPhase::Began});
        reports.pop_front();
    }
    std::erase_if(reported_, [](const auto& entry) { return entry.second.empty(); });
    FollowPrimary();
}

void Touches::Advance(Touch& touch, Reports& reports) {
    const Vec2 before = touch.position;
    touch.phase = TouchPhase::Stationary;
    while (!reports.empty() && !touch.Over()) {
        const Report report = reports.front();
        if (report.phase == TouchPhase::Began) { // its end got lost; the new one begins in the next frame
            touch.phase = TouchPhase::Cancelled;
            break;
        }
        reports.pop_front();
        touch.phase = report.phase;
        if (report.phase != TouchPhase::Cancelled) touch.position = report.position;
    }
    touch.delta = touch.position - before;
    // Moves that cancel out within a frame, such as from 10 to 12 and back, leave no delta and
    // count as standing still.
    if (touch.phase == TouchPhase::Moved && touch.delta == Vec2{}) touch.phase = TouchPhase::Stationary;
}

void Touches::FollowPrimary() {
    // The touch that ended last frame has been erased from touches_ by now, so its id must go
    // before the lookup below, which relies on finding it.
    if (released_) primary_.reset();
    pressed_ = released_ = false;
    if (!primary_) {
        const auto began = std::ranges::find(touches_, TouchPhase::Began, &Touch::phase);
        if (began == touches_.end()) return;
        primary_ = began->id;
        pressed_ = true;
    }
    const auto touch = std::ranges::find(touches_, *primary_, &Touch::id);
    position_ = touch->position;
    released_ = touch->Over();
}

} // namespace engine
