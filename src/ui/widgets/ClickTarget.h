#pragma once
#include "engine/ui/Graphic.h"
#include "framework/Namespace.h"

namespace game {

/// Draws nothing, and can be hit all over its rectangle.
class ClickTarget final : public Graphic {
    void BuildMesh(Mesh&) override {}
};

} // namespace game
