#pragma once
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/motion/KeyLine.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "framework/Namespace.h"

namespace game {

enum class UIAnimType { Scale = 1, Alpha = 2, Position = 3 };
enum class UIAnimAxial { X = 0, Y = 1, Z = 2, ALL = 3 };
std::span<const std::pair<std::string_view, UIAnimType>> EnumNames(UIAnimType);
std::span<const std::pair<std::string_view, UIAnimAxial>> EnumNames(UIAnimAxial);

struct ObjectActiveInfo {
    Ref<Node> Obj;
    bool Active = false;

    void Members(auto&& member) { member("obj", Obj), member("active", Active); }
};

/// How one value of an element moves.
struct UIAnimParam {
    /// The alpha is that of the fade group, else of the graphic, and the first number of the values below.
    UIAnimType Type = UIAnimType::Alpha;
    UIAnimAxial Axial = UIAnimAxial::X;
    /// The anchored position in place of the local one.
    bool PositionIsAnchors = false;
    /// The value from which it starts. All zeros stand for the value that the element has, which really holds only for
    /// the local position on all axes.
    Vec3 OriginalValue{};
    Vec3 TargetValue{};
    /// A position is counted from its start.
    bool IsOffset = false;
    float Delay = 0, Duration = 0;
    /// The ease of a scale or position; linear without keys.
    KeyLine<float> Curve{};
    /// Objects that the page may look up. The animation doesn't switch them.
    std::vector<ObjectActiveInfo> ActiveObjects{};

    void Members(auto&& member) {
        member("type", Type), member("axial", Axial), member("anchored", PositionIsAnchors);
        member("from", OriginalValue), member("to", TargetValue), member("offset", IsOffset);
        member("delay", Delay), member("duration", Duration), member("curve", Curve);
        member("activeObjects", ActiveObjects);
    }
};

/// What moves together.
struct UIAnimArray {
    std::vector<UIAnimParam> Anims;

    void Members(auto&& member) { member("anims", Anims); }
};

/// The animations that a template gives its element, which pages play by their numbers:
///
///     {"type": "UIAnimation", "animations": [{"anims": [
///         {"type": "alpha", "from": [0.2, 0, 0], "to": [1, 0, 0], "duration": 0.3},
///         {"type": "position", "axial": "y", "anchored": true, "offset": true, "to": [0, 40, 0], "duration": 0.3}
///     ]}]}
///
/// Each starts from the same values whenever it is played: those of its first time.
class UIAnimation final : public Component {
public:
    /// Called with the number of the animation, and the direction of the last Play.
    Signal<int, bool> OnComplete;
    /// Called when an animation that was running was paused, or played again.
    Signal<int> OnPuse;

    const std::vector<UIAnimArray>& Animations() const { return animations_; }
    /// Ends those that run.
    void SetAnimations(std::vector<UIAnimArray> animations);
    /// When this is on, playing backwards puts the element back to the start at once and never completes. When it is
    /// off, it plays forwards.
    void SetCloseBack(bool closeBack) { closeBack_ = closeBack; }

    /// Plays an animation from its start. Nothing happens while the node itself is hidden. What is wrong with the
    /// animation is logged.
    void Play(int index, bool isForward);
    /// Stops it and puts the element back to the start.
    void Pause(int index);
    void OnCompleteCallback(int index) { OnComplete(index, isForward_); }
    void OnPuseCallback(int index) { OnPuse(index); }

    /// Play, for one that may be absent.
    static void PlayAnim(Ref<UIAnimation> anim, int index, bool isForward);
    /// Does the same after so many seconds of the game. The group gets its alpha at once.
    static void PlayAnim(Ref<UIAnimation> anim, int index, bool isForward, Ref<FadeGroup> cg, float defaultAlpha,
                         float delayTime);

    static void Describe(Fields& fields);

private:
    /// The way to the value that an entry moves. Writing touches only its axes.
    struct Value {
        Ref<Object> holder;
        std::function<Vec3()> read;
        std::function<void(Vec3)> write;
    };
    struct Track {
        UIAnimParam param;
        Value value;
        Vec3 start;
    };
    /// The tracks outlive the sequence, which ends at each switch of scenes like all tweens.
    struct Built {
        std::vector<Track> tracks;
        Tween sequence;
    };

    /// Returns an absent tween when the animation can't be played.
    Tween SequenceOf(int index);
    std::optional<std::vector<Track>> MakeTracks(int index);
    /// Returns none for an entry that moves nothing.
    std::optional<Value> ValueOf(const UIAnimParam& param);
    Tween MakeSequence(int index, const std::vector<Track>& tracks);

    std::vector<UIAnimArray> animations_;
    bool closeBack_ = false, isForward_ = false;
    std::map<int, Built> built_;
};

} // namespace game
