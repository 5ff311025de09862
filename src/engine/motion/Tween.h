#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/Math.h"
#include "engine/motion/Ease.h"
#include "engine/scene/Ref.h"

namespace engine {

class AudioSource;
class Camera;
class FadeGroup;
class Graphic;
class Image;
class Node;
class Renderable;
class Slider;
class SpriteRenderer;
class Text;

inline constexpr int kEndless = -1;

/// How a tween goes on after its first round.
enum class Loop {
    Again,        ///< from the start
    BackAndForth, ///< every other round backwards
    Onward,       ///< each round begins where the one before ended; a sequence starts again
};

/// Leads to a value that moves over time, or to several as a TweenSequence. It runs by itself from the next tween step
/// on:
///
///     MoveTo(node, {0, 40}, 0.3f).Ease(Ease::OutBack).OnComplete([=] { ... });
///
/// The start value is read when it begins to move, after the delay, and kept. It ends silently when the object that it
/// moves or its owner is gone; deactivating them doesn't stop it. Once it ended, all operations do nothing.
class Tween {
public:
    Tween() = default;

    /// True until the tween is over: while it runs, pauses or is kept.
    explicit operator bool() const;
    bool Playing() const;

    // --- How it moves -----------------------------------------------------------------------------------------------
    /// Sets how the movement spreads over its time. It is linear at first.
    Tween Ease(engine::Ease ease) const;
    /// Sets a function that gives for each part of the time, 0..1, the part of the way.
    Tween Ease(std::function<float(float)> curve) const;
    /// Waits before the first round.
    Tween Delay(float seconds) const;
    /// Sets how many rounds there are, or kEndless.
    Tween Loops(int rounds, Loop how = Loop::Again) const;
    /// The end value is counted from the start value.
    Tween Relative() const;
    /// A rotation goes all the way in place of the shortest.
    Tween FullTurns() const;
    /// The time scale does not matter.
    Tween Unscaled() const;
    /// It stays after its end, so that it can be played again, until it is killed.
    Tween Keep() const;
    /// It also ends when this object is gone.
    Tween Owner(Ref<Object> owner) const;

    // --- What it tells. An exception ends the tween. ----------------------------------------------------------------
    /// Runs the action once, when the tween begins to move: after its delay, before its start value is read.
    Tween OnStart(std::function<void()> action) const;
    /// Runs the action after each change of the value.
    Tween OnStep(std::function<void()> action) const;
    /// Runs the action once at the end, after the last value.
    Tween OnComplete(std::function<void()> action) const;
    /// Runs the action when Pause has stopped the tween.
    Tween OnPause(std::function<void()> action) const;
    /// Runs the action when the tween has come back to its start, played backwards or by Rewind.
    Tween OnRewound(std::function<void()> action) const;

    // --- Steering ---------------------------------------------------------------------------------------------------
    /// Forwards from where it stands.
    Tween Play() const;
    /// Backwards from where it stands. At its start it is over at once, without a call.
    Tween PlayBackwards() const;
    Tween Pause() const;
    /// Stops at the start: start value, and the delay still to come.
    Tween Rewind() const;
    /// Plays from the start, delay included.
    Tween Restart() const;
    /// Goes to its end at once, with all calls on the way. An endless one is killed.
    void Complete() const;
    /// Ends it where it stands, without a call.
    void Kill() const;

private:
    friend class TweenSequence;
    friend Tween Start(std::unique_ptr<class Movement> movement);
    explicit Tween(std::int64_t id) : id_(id) {}

    std::int64_t id_ = 0;
};

/// Several tweens in one, in turn or at the same time. The parts belong to it: their own handles lead nowhere then.
///
///     Sequence().Append(FadeTo(title, 1, 0.2f)).Join(MoveXTo(line, 0, 0.3f)).Interval(0.1f).Append(...);
class TweenSequence : public Tween {
public:
    TweenSequence() = default;

    /// Begins when all so far is over.
    TweenSequence Append(Tween part) const;
    /// Begins together with what was appended last.
    TweenSequence Join(Tween part) const;
    /// Begins so many seconds after the start of the sequence.
    TweenSequence Insert(float time, Tween part) const;
    /// Appends a pause.
    TweenSequence Interval(float seconds) const;

private:
    friend TweenSequence Sequence();
    explicit TweenSequence(Tween tween) : Tween(tween) {}
    template <class When>
    TweenSequence Add(Tween part, When when) const;
};
TweenSequence Sequence();

/// Kills all that move this object or belong to it; for a node also those that move its components. Parts of sequences
/// end alone.
void KillTweens(Ref<Object> object);

/// Brings each running tween to its end, calls included, and kills all that pause or are endless. Tweens that those
/// calls start live on. Scenes calls it when the scene changes.
void CompleteAllTweens();

// --- What can be moved. Any other value: TweenValue.h ---------------------------------------------------------------

/// Relative to the parent's pivot.
Tween MoveTo(Ref<Node> node, Vec3 position, float seconds);
Tween MoveXTo(Ref<Node> node, float x, float seconds);
Tween MoveYTo(Ref<Node> node, float y, float seconds);
Tween MoveZTo(Ref<Node> node, float z, float seconds);

Tween MoveAnchoredTo(Ref<Node> node, Vec2 position, float seconds);
Tween MoveAnchoredXTo(Ref<Node> node, float x, float seconds);
Tween MoveAnchoredYTo(Ref<Node> node, float y, float seconds);

Tween MoveInWorldTo(Ref<Node> node, Vec3 position, float seconds);
Tween MoveInWorldXTo(Ref<Node> node, float x, float seconds);
Tween MoveInWorldYTo(Ref<Node> node, float y, float seconds);

Tween ScaleTo(Ref<Node> node, Vec3 scale, float seconds);
Tween ScaleTo(Ref<Node> node, float scale, float seconds);
Tween ScaleXTo(Ref<Node> node, float x, float seconds);
Tween ScaleYTo(Ref<Node> node, float y, float seconds);
Tween ScaleZTo(Ref<Node> node, float z, float seconds);

/// Degrees, relative to the parent. The shortest way, unless FullTurns is set.
Tween TurnTo(Ref<Node> node, Vec3 degrees, float seconds);
Tween SizeTo(Ref<Node> node, Vec2 size, float seconds);

/// Changes the alpha.
Tween FadeTo(Ref<FadeGroup> group, float alpha, float seconds);
Tween FadeTo(Ref<Graphic> graphic, float alpha, float seconds);
Tween FadeTo(Ref<SpriteRenderer> sprite, float alpha, float seconds);
/// Fades the fade group on the node, or the graphic when there is no group. With neither it logs a warning and there is
/// no tween.
Tween FadeTo(Ref<Node> node, float alpha, float seconds);

Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds);
Tween ColorTo(Ref<SpriteRenderer> sprite, Color color, float seconds);
/// Moves one of the colours of the graphic's own material, such as "_OverColor"; see Material.h.
Tween ColorTo(Ref<Graphic> graphic, std::string property, Color color, float seconds);
Tween ColorTo(Ref<Renderable> renderer, std::string property, Color color, float seconds);

Tween FillTo(Ref<Image> image, float amount, float seconds);
Tween SlideTo(Ref<Slider> slider, float value, float seconds);
Tween ZoomTo(Ref<Camera> camera, float size, float seconds);
Tween VolumeTo(Ref<AudioSource> source, float volume, float seconds);
/// Shows the text letter by letter. Tags take no time.
Tween TypeText(Ref<Text> label, std::string text, float seconds);

} // namespace engine
