#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "framework/Namespace.h"

namespace game {

/// The flip of a card from its back to its front, which a template may carry. Its sequence has no steps, so playing it
/// changes nothing on the screen.
class CardAnimation final : public Component {
public:
    void OnStart() override;
    /// Pauses the sequence, and keeps it when it has played.
    void InitAnimation();
    void Play() { flip_.Play(); }
    void SetAnimationObj(Ref<Node> /*front*/, Ref<Node> /*back*/) {}

    void OnDestroyed() override { flip_.Kill(); }

private:
    TweenSequence flip_;
};

} // namespace game
