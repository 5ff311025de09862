#pragma once
#include "engine/scene/Node.h"
#include "framework/Namespace.h"

namespace game {

/// Sits on the stage of a fight. Makes it begin with its layers at rest, and looks after its effects a moment later,
/// when all of them have begun.
class StageCallback final : public Component {
public:
    /// Freezes the figures as they stand and takes the particles away, if the player has switched effects off.
    void ControllEffect();

    void OnStart() override;
};

} // namespace game
