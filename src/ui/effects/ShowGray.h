#pragma once
#include "ui/effects/UIGray.h"

namespace game {

/// Makes all that is below a node grey, or gives it its colours back.
inline void ShowGray(AnyNode node, bool gray) {
    gray ? UIGray::SetSceneObjectGraphicGray(node) : UIGray::RecoverySceneObject(node);
}

} // namespace game
