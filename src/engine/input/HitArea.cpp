/*
 * Finds the hit areas under a point, either of the world seen from the front or of the screen
 * through the cameras. Both searches walk the list of active areas, which a component joins and
 * leaves as it is enabled and disabled, bring the point into the plane of the area's node and test
 * it there against the polygon or the rectangle. The hits are then sorted by what the draw list
 * has on the screen, and by the hierarchy where that makes no difference.
 */
#include "engine/input/HitArea.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/HierarchyOrder.h"
#include "engine/input/Pointer.h"
#include "engine/scene/ActiveList.h"
#include "engine/ui/Canvas.h"

namespace engine {

ENGINE_COMPONENT(HitArea);

namespace {

/// Sees the world from the front and puts no pixel between its units.
Projection FromTheFront() {
    Projection projection;
    projection.pixels = {{-1, -1}, {1, 1}};
    return projection;
}

/// How high up in the drawing a node stands: by the nearest thing on the screen that it hangs on, else that hangs on
/// it.
size_t Height(const Node& node, const std::vector<DrawList::Entry>& onScreen) {
    // Searches from the back, so the result is one more than the index of the last match: index 3
    // of 5 entries gives 4. What is not on the screen gives 0, which makes the loop below look
    // further up.
    const auto heightOf = [&](const Ref<Renderable>& what) {
        const auto found =
            std::find_if(onScreen.rbegin(), onScreen.rend(), [&](const auto& entry) { return entry.what == what; });
        return static_cast<size_t>(onScreen.rend() - found);
    };
    for (Ref<Node> above = const_cast<Node&>(node); above; above = above->Parent())
        for (const auto& renderable : above->GetAll<Renderable>())
            if (const size_t height = heightOf(renderable)) return height;
    size_t height = 0;
    for (const auto& renderable : node.GetBelow<Renderable>()) height = std::max(height, heightOf(renderable));
    return height;
}

/// Puts what is drawn last first.
void SortByDrawing(std::vector<Hit>& hits) {
    if (hits.size() < 2) return;
    const auto onScreen = DrawList::Get().OnScreen();
    std::vector<std::pair<size_t, Hit>> placed;
    for (const auto& hit : hits) placed.emplace_back(Height(*hit.node, onScreen), hit);
    HierarchyOrder hierarchy;
    std::ranges::sort(placed, [&](const auto& a, const auto& b) {
        // The nodes are swapped here, which turns the order of the hierarchy round just as that of
        // the heights.
        return a.first != b.first ? a.first > b.first : hierarchy(*b.second.node, *a.second.node);
    });
    std::ranges::transform(placed, hits.begin(), [](const auto& entry) { return entry.second; });
}

} // namespace

Ref<HitArea> HitArea::At(Vec2 world) {
    std::vector<Hit> hits;
    for (const auto& area : ActiveList<HitArea>::All()) {
        const auto canvas = Canvas::Of(area->Owner());
        if (canvas && !canvas->ActiveAndEnabled()) continue;
        const auto point = FromTheFront().OnPlane(area->Owner().ToWorld(), world);
        if (point && area->Contains(*point)) hits.push_back({area->Owner(), {}});
    }
    SortByDrawing(hits);
    return hits.empty() ? Ref<HitArea>() : hits.front().node->Get<HitArea>();
}

std::vector<Hit> HitArea::InScene(Vec2 screen) {
    std::vector<Hit> hits;
    const auto& areas = ActiveList<HitArea>::All();
    if (areas.empty()) return hits;
    const auto cameras = DrawList::Get().Cameras();
    for (const auto& area : areas) {
        const Node& node = area->Owner();
        if (Canvas::Of(node)) continue;
        const auto sees = [&](const Ref<Camera>& camera) {
            const Projection projection = camera->GetProjection();
            // The shift comes before the &, so layer 3 turns a mask of 8 into 1 and is seen.
            if (camera->Target() || !(camera->LayerMask() >> node.Layer() & 1) || !projection.pixels.Contains(screen))
                return false;
            const auto point = projection.OnPlane(node.ToWorld(), screen);
            return point && area->Contains(*point);
        };
        // From the back, so of several cameras that see the point the last in the list goes into
        // the hit.
        const auto camera = std::find_if(cameras.rbegin(), cameras.rend(), sees);
        if (camera != cameras.rend()) hits.push_back({area->Owner(), *camera, false});
    }
    SortByDrawing(hits);
    return hits;
}

bool HitArea::Contains(Vec2 local) const {
    if (polygon_.empty()) return Owner().LocalRect().Contains(local);
    // A ray to the right crosses the outline an odd number of times from inside.
    bool inside = false;
    // The first edge starts at the last corner, which closes the outline.
    for (size_t i = 0, before = polygon_.size() - 1; i < polygon_.size(); before = i++) {
        const Vec2 a = polygon_[before], b = polygon_[i];
        // The first test also keeps level edges away from the division, where b.y - a.y would be
        // 0. In a square from 0 to 4 the ray from (1, 2) crosses just the edge at x = 4, so the
        // point is inside.
        if ((a.y > local.y) != (b.y > local.y) && local.x < a.x + (b.x - a.x) * (local.y - a.y) / (b.y - a.y))
            inside = !inside;
    }
    return inside;
}

void HitArea::OnEnabled() { ActiveList<HitArea>::Add(*this); }
void HitArea::OnDisabled() { ActiveList<HitArea>::Remove(*this); }

void HitArea::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<HitArea>("polygon", &HitArea::Polygon, &HitArea::SetPolygon);
}

} // namespace engine
