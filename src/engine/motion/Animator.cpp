/*
 * Runs a state machine over clips. SetFlag and SetTrigger only record names and call GoOn; Update
 * then lets Switch take at most one due transition before it advances the clip. SetData, Play and
 * Switch go into a state through Enter. state_ points into the states that data_ owns, so it must
 * never outlast them.
 */
#include "engine/motion/Animator.h"

#include "engine/base/Log.h"

namespace engine {

ENGINE_COMPONENT(Animator);

void Animator::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Animator>("data", &Animator::Data, &Animator::SetData)
        .Add<Animator>("speed", &Animator::Speed, &Animator::SetSpeed);
}

void Animator::SetData(std::shared_ptr<const AnimatorData> data) {
    data_ = std::move(data);
    // The old state may be gone with its data by now. Flags and triggers are kept and count for
    // the new data.
    state_ = nullptr;
    Begin(nullptr);
    if (data_) Enter(*data_->start);
}

void Animator::SetFlag(std::string_view name, bool on) {
    Check(name, &AnimatorData::flags, "flag");
    if (on)
        flags_.emplace(name);
    else if (const auto known = flags_.find(name); known != flags_.end())
        flags_.erase(known);
    GoOn();
}

void Animator::SetTrigger(std::string_view name) {
    Check(name, &AnimatorData::triggers, "trigger");
    triggers_.emplace(name);
    GoOn();
}

void Animator::Check(std::string_view name, std::vector<std::string> AnimatorData::* known, const char* kind) const {
    // Only warns: the callers store the name all the same.
    if (data_ && std::ranges::count((*data_).*known, name) == 0)
        log::Warning("animator {} has no {} {}", data_->Name(), kind, name);
}

void Animator::Play(std::string_view name) {
    if (!data_) return;
    if (const auto* state = data_->Find(name))
        Enter(*state);
    else
        log::Warning("animator {} has no state {}", data_->Name(), name);
}

std::vector<std::shared_ptr<const AnimationClip>> Animator::Clips() const {
    std::vector<std::shared_ptr<const AnimationClip>> clips;
    if (!data_) return clips;
    for (const auto& state : data_->states)
        if (state.clip && std::ranges::count(clips, state.clip) == 0) clips.push_back(state.clip);
    return clips;
}

void Animator::OnEnabled() {
    PlaysClips::OnEnabled();
    // Begins the clip that Enter held back while this was disabled; if there is a newest clip
    // already, it isn't begun anew.
    if (state_ && !Newest()) Begin(state_->clip);
}

bool Animator::Update(float seconds) {
    const bool switched = Switch();
    // Read after Switch, so the speed of a new state counts from its first update: 0.1 seconds at
    // speed 2 and state speed 1.5 advance the clip by 0.3.
    const float speed = state_ ? speed_ * state_->speed : 0;
    // Once nothing moves and nothing is due it sleeps, until something is set.
    return Advance(static_cast<double>(seconds) * speed) || switched;
}

void Animator::Enter(const AnimatorData::State& state) {
    state_ = &state;
    // While it is disabled, its template may still be being built or its clone filled, so the clip begins when it is
    // enabled.
    Begin(ActiveAndEnabled() ? state.clip : nullptr);
    GoOn();
}

bool Animator::Switch() {
    if (!data_) return false;
    const auto due = std::ranges::find_if(data_->transitions, [this](const auto& way) { return Due(way); });
    if (due == data_->transitions.end()) return false;
    const bool byFlag = due->on == AnimatorData::On::FlagOn || due->on == AnimatorData::On::FlagOff;
    // The search ended at this transition, so those after it in the list get no turn, and the clip
    // doesn't restart in each update while the flag stays as it is. A trigger or an end may lead
    // back to the same state and begins it again.
    if (byFlag && due->to == state_) return false;
    if (due->on == AnimatorData::On::Trigger) triggers_.erase(due->name);
    Enter(*due->to);
    return true;
}

bool Animator::Due(const AnimatorData::Transition& transition) const {
    if (transition.from && transition.from != state_) return false;
    switch (transition.on) {
        case AnimatorData::On::Trigger:
            return triggers_.contains(transition.name);
        case AnimatorData::On::FlagOn:
            return Flag(transition.name);
        case AnimatorData::On::FlagOff:
            return !Flag(transition.name);
        case AnimatorData::On::End:
            return Over();
    }
    return false;
}

} // namespace engine
