#pragma once
#include <optional>

#include "engine/assets/Template.h"
#include "engine/motion/Animator.h"
#include "framework/Namespace.h"

namespace game {

/// A class of strength.
struct RefTypeCfg {
    float scale = 1;
    /// How many hits it takes, and what its end is worth.
    int hp = 1, score = 1;

    void Members(auto&& member) { member("scale", scale), member("hp", hp), member("score", score); }
};

/// A figure of the mini-game: it crosses the screen, unless it is hit often enough on the way.
class UBGGUnit {
public:
    /// Takes over a figure that stands where its way begins, and looks along it. `box` is its width and height at
    /// scale 1.
    UBGGUnit(Ref<Node> figure, const RefTypeCfg& strength, Vec2 box, bool walks, float way, float speed);

    Ref<Node> Figure() const { return figure_; }
    bool IsValid() const { return static_cast<bool>(figure_); }
    bool IsAlive() const { return hp_ > 0; }
    float PosZ() const { return figure_ ? figure_->Position().z : 0; }
    int Score() const { return score_; }

    /// Returns false once the figure has crossed the screen, or has died and faded for `fadeTime`.
    bool Update(float seconds, float fadeTime);

    /// Whether a tap on this point of the world would hit it.
    bool Covers(Vec2 point) const;
    /// The effect may be missing.
    void Hit(const Template* effect);

private:
    void ShowHit(const Template& effect);

    Ref<Node> figure_;
    Ref<Animator> animator_;
    int hp_, score_;
    Vec2 box_;
    float speed_, moveTime_;
    /// The times in real seconds at which the figure has fallen, and has faded.
    double deadTime_ = 0;
    std::optional<double> removeTime_;
};

} // namespace game
