#pragma once
#include <vector>

#include "battle_ui/units/AnimationController.h"

namespace game {

struct CardEffPointCSVDataInfo;

/// An effect point while it plays. It sits on the object that shows it, or on the camera when it only moves that, and
/// is gone when it has ended: by its animation, by Hide, or with the unit that it hangs on.
class BattleEffect final : public Component {
public:
    /// `count` is the number of the hit, which picks the animation. One that loops ends only by Hide. Absent when there
    /// is nothing to play or it can't be played.
    static Ref<BattleEffect> Play(const CardEffPointCSVDataInfo& info, Ref<AnimationController> attacker,
                                  Ref<AnimationController> target, int count, bool loop);
    void Hide();

    /// The object from the pool, and what draws it.
    Ref<Node> Effect() const { return effect_; }
    Ref<Renderable> Renderer() const;

    void OnDestroyed() override;

private:
    void Animate(int count, bool loop);
    void Skip(std::string_view reason);
    Routine HideAfterCameraClip();

    const CardEffPointCSVDataInfo* info_ = nullptr;
    Ref<Node> effect_;
};

/// Plays effect points by their ids.
namespace BattleEffectPlayer {

/// Gives the effect only when it is a single one: not for a sequence, nor for a point that is played on each target.
Ref<BattleEffect> Play(int id, Ref<AnimationController> attacker, int count, bool loop);
std::vector<Ref<BattleEffect>> Play(const std::vector<int>& ids, Ref<AnimationController> attacker, int count,
                                    bool loop);
/// Plays the effects of a hit of the role, who has no figure for that.
void PlayOn(const std::vector<int>& ids, Ref<AnimationController> target);
/// Hides all, while the pool still knows their objects.
void Clear();

} // namespace BattleEffectPlayer
} // namespace game
