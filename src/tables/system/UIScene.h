#pragma once
#include "engine/scene/Component.h"
#include "framework/Namespace.h"

namespace game {

/// Loads the localisation table by itself, for a scene that shows texts before all tables are loaded.
class UIScene final : public Component {
public:
    void OnWake() override;
};

} // namespace game
