#pragma once
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

/// Gives its node a size that code sets, so that the group above makes room for it. It takes precedence over the size
/// that any other component on the node wants.
class LayoutElement final : public LayoutPart, public WantsRoom {
public:
    /// Below 0, as at first, the node keeps its own.
    float PreferredWidth() override { return size_.x; }
    void SetPreferredWidth(float width) { Set(&Vec2::x, width); }
    float PreferredHeight() override { return size_.y; }
    void SetPreferredHeight(float height) { Set(&Vec2::y, height); }

    int RoomPriority() const override { return 2; }
    void FitWidth() override { Fit(&Vec2::x); }
    void FitHeight() override { Fit(&Vec2::y); }
    static void Describe(Fields& fields);

private:
    void Set(Axis axis, float length);
    void Fit(Axis axis);
    Vec2 size_{-1, -1};
};

} // namespace engine
