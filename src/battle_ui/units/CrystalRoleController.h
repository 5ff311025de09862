#pragma once
#include "engine/scene/Component.h"
#include "framework/Namespace.h"

namespace game {

/// On the figure that stands with the cards while the buff of the crystal lasts.
class CrystalRoleController final : public Component {
public:
    /// Fades in.
    void OnEnter();
    /// Fades out, and is gone.
    void OnExit();
};

} // namespace game
