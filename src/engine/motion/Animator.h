#pragma once
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/AnimatorData.h"
#include "engine/motion/PlaysClips.h"

namespace engine {

/// Plays the clip of the state in which it is, and goes from state to state as its data say: by triggers, flags and the
/// ends of clips. States change in its next update, in the Clips phase, never inside the calls that set them off.
/// Without data every call is harmless, and what was set counts once they are there.
class Animator final : public PlaysClips {
public:
    const std::shared_ptr<const AnimatorData>& Data() const { return data_; }
    /// Begins in the start state.
    void SetData(std::shared_ptr<const AnimatorData> data);

    void SetFlag(std::string_view name, bool on);
    bool Flag(std::string_view name) const { return flags_.contains(name); }
    /// Stays set until a transition uses it.
    void SetTrigger(std::string_view name);
    /// Goes to the state at once, from its start. An unknown one logs a warning.
    void Play(std::string_view state);

    float Speed() const { return speed_; }
    void SetSpeed(float speed) { speed_ = std::max(0.f, Finite(speed)); }

    /// The name of the current state; empty without data.
    std::string_view State() const { return state_ ? std::string_view(state_->name) : std::string_view(); }
    /// The clip of the current state, also when it has come to its end. None when the state has no clip.
    std::shared_ptr<const AnimationClip> Playing() const { return state_ ? state_->clip : nullptr; }
    /// The clips of all states.
    std::vector<std::shared_ptr<const AnimationClip>> Clips() const;

    void OnEnabled() override;
    static void Describe(Fields& fields);

private:
    bool Update(float seconds) override;
    void Enter(const AnimatorData::State& state);
    /// Takes the first transition that is due. False when it stays where it is.
    bool Switch();
    bool Due(const AnimatorData::Transition& transition) const;
    /// A name that the data don't know is most likely a fault in the art, and somebody may wait for its clip.
    void Check(std::string_view name, std::vector<std::string> AnimatorData::* known, const char* kind) const;

    std::shared_ptr<const AnimatorData> data_;
    const AnimatorData::State* state_ = nullptr;
    std::set<std::string, std::less<>> flags_, triggers_;
    float speed_ = 1;
};

} // namespace engine
