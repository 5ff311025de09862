#pragma once
#include "engine/scene/Component.h"
#include "framework/Namespace.h"

namespace game {

/// Makes a running game of files that are up to date, in the frame after its node was activated, and switches to the
/// login scene. It gets there whatever goes wrong on the way.
class Apploader final : public Component {
public:
    void OnStart() override;
};

} // namespace game
