#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/motion/AnimationClip.h"

namespace engine {

/// The states of an animator, each with a clip, and the ways between them. Written by hand, as JSON:
///
///     {
///       "flags": ["Walk", "Death"], "triggers": ["Hurt"],
///       "start": "idle",
///       "states": {
///         "idle": {"clip": "idle"},
///         "walk": {"clip": "walk", "speed": 1.5},
///         "hit": {"clip": {"length": 0.4, "skeleton": "hit"}},
///         "death": {"clip": "death"}
///       },
///       "transitions": [
///         {"from": "*", "to": "death", "on": "Death"},
///         {"from": "*", "to": "hit", "on": "Hurt"},
///         {"from": "hit", "to": "idle", "on": "end"},
///         {"from": "idle", "to": "walk", "on": "Walk"},
///         {"from": "walk", "to": "idle", "on": "!Walk"}
///       ]
///     }
///
/// A clip is an asset, or written out right here; then it bears the name of its state. A state may have none.
///
/// Transitions leave a state, or with "*" any. "on" is a trigger, a flag that is on, one that is off (with "!" before
/// it), or the end of the clip. The first one in the list that is due is taken, so the most important ones stand first.
/// A transition by a flag that leads to the current state holds the animator there.
class AnimatorData final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Animator;

    struct State {
        std::string name;
        std::shared_ptr<const AnimationClip> clip;
        float speed = 1;
    };
    enum class On { Trigger, FlagOn, FlagOff, End };
    struct Transition {
        /// The state that is left. Null stands for any state.
        const State* from = nullptr;
        const State* to = nullptr;
        On on = On::End;
        /// The name of the trigger or flag.
        std::string name;
    };

    std::vector<std::string> flags, triggers;
    std::vector<State> states;
    const State* start = nullptr;
    std::vector<Transition> transitions;

    /// Returns null when there is no state of that name.
    const State* Find(std::string_view name) const;
};

} // namespace engine
