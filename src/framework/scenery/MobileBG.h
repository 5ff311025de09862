#pragma once
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Node.h"
#include "framework/base/Port.h"

namespace game {

/// The stage of the fight; absent while there is none. Set by the manager of the stages.
inline Port<Ref<Node>()> currentStage;

/// A layer of the background that scrolls while the fighters run: the first sprite on its node or below, and copies of
/// it on the sides from which it comes. Sideways it has no end; up or down it lasts for one copy.
///
/// A layer with "Cloud" in the name of its node never stands still.
class MobileBG final : public Component {
public:
    bool m_bPlayOnAwake = true;
    /// World units in a second: while the fighters run, and for clouds while they stand.
    Vec2 m_vecSpeed, m_CloudSpeed;

    /// Makes all layers of the current stage scroll, those that were stopped too.
    static void AllStart();
    /// Makes all layers stop after their next step.
    static void AllStop();

    /// Scrolls from where it first stood.
    void Play();
    void Stop();
    void Pause() { Stop(); }

    /// Puts the target edge to edge with the reference, at depth 0: on its left for a layer that moves to the right
    /// (`isPositive`), else on its right.
    static void SetPos(SpriteRenderer& target, const SpriteRenderer& reference, bool isPositive);

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    /// Another sprite in the same place, which hangs on the first.
    Ref<SpriteRenderer> AddCopy();
    void Wrap(float way);

    Ref<SpriteRenderer> sprite_, beside_;
    Vec2 home_;
    /// How far to the right of its home the sprite is: less than its width to either side.
    float offset_ = 0;
    bool cloud_ = false, moves_ = false;
};

} // namespace game
