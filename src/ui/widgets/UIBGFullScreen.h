#pragma once
#include "engine/scene/Component.h"
#include "framework/Namespace.h"

namespace game {

/// Lets a background that was drawn for the design screen cover its parent on any screen, without being distorted.
class UIBGFullScreen final : public Component {
public:
    void OnStart() override;
};

} // namespace game
