#pragma once
#include "engine/scene/Component.h"
#include "framework/Namespace.h"

namespace game {

/// Starts the game once all files are up to date: in the frame after its node was activated, it sets up the services
/// and switches to the login scene. An error on the way is logged and stops nothing.
class Apploader final : public Component {
public:
    void OnStart() override;
};

} // namespace game
