/*
 * OnFrame counts the time down and ShowNext steps through the sprites, while Run and OnEnabled go
 * back to the first step. `index_` counts steps in either direction of play; only SetSprite turns
 * it round for `reserve_`.
 */
#include "ui/effects/SpriteFrame.h"

#include "engine/Engine.h"

namespace game {

ENGINE_COMPONENT(SpriteFrame);

float SpriteFrame::DeltaTime() const {
    constexpr float kWithoutFrames = 0.06f;
    // Three frames in 0.3 seconds get 0.1 each. The fallback avoids a division by zero.
    return frames_.empty() ? kWithoutFrames : totalTime_ / static_cast<float>(frames_.size());
}

void SpriteFrame::Run(Action action, bool reserve) {
    Owner().SetActive(true);
    onComplete_ = std::move(action);
    running_ = !frames_.empty();
    reserve_ = reserve;
    index_ = 0;
    SetSprite();
}

void SpriteFrame::SetSprite() {
    if (image_ && index_ < frames_.size()) image_->SetSprite(frames_[reserve_ ? frames_.size() - 1 - index_ : index_]);
}

void SpriteFrame::ShowNext() {
    if (++index_ >= frames_.size()) {
        index_ = 0;
        running_ = loop_;
        // The new state is set and the action taken out before the call, so the action may call
        // Run again and what it starts is not overwritten.
        if (const Action action = std::exchange(onComplete_, {})) action();
    }
    if (running_) SetSprite();
}

void SpriteFrame::OnWake() {
    if (!image_) image_ = Owner().Get<Image>();
    running_ = autoStart_;
}

void SpriteFrame::OnEnabled() {
    index_ = 0;
    SetSprite();
}

void SpriteFrame::OnFrame() {
    if (frames_.empty()) running_ = false;
    if (!running_) return;
    untilNext_ -= Engine::Get().DeltaTime();
    if (untilNext_ > 0) return;
    // Time beyond the due moment is dropped, so a long engine frame still moves on by one sprite
    // only.
    untilNext_ = DeltaTime();
    ShowNext();
}

void SpriteFrame::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add("image", &SpriteFrame::image_)
        .Add("frames", &SpriteFrame::frames_)
        .Add("totalTime", &SpriteFrame::totalTime_)
        .Add("loop", &SpriteFrame::loop_)
        .Add("autoStart", &SpriteFrame::autoStart_)
        .Add("reserve", &SpriteFrame::reserve_);
}

} // namespace game
