#pragma once
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

struct Hit;

/// A place that answers touches without being a graphic: the head of a drawn figure, a house in the scene. Below a
/// canvas it gets no pointer events and is only found with At. Elsewhere it also gets pointer events where nothing of
/// the interface covers it.
class HitArea final : public Component {
public:
    /// Corners in units of the node. Without them the rectangle of the node counts.
    const std::vector<Vec2>& Polygon() const { return polygon_; }
    void SetPolygon(std::vector<Vec2> corners) { polygon_ = std::move(corners); }

    /// The active area at a point of the world, seen from the front. Of several the one drawn last.
    static Ref<HitArea> At(Vec2 world);
    /// Returns the areas outside of all canvases that lie under a point of the screen, topmost first.
    static std::vector<Hit> InScene(Vec2 screen);

    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    bool Contains(Vec2 local) const;

    std::vector<Vec2> polygon_;
};

} // namespace engine
