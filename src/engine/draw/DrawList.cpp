/*
 * Sorts the enabled cameras and renderables afresh at each question, so a changed depth, order or
 * position needs no notice. OnScreen joins the other two queries: it walks the sorted cameras and
 * appends what SeenBy returns for each.
 */
#include "engine/draw/DrawList.h"

#include "engine/draw/HierarchyOrder.h"
#include "engine/draw/Renderer.h"

namespace engine {

// The renderer has to exist as soon as there is something to draw.
DrawList::DrawList() { Engine::Get().Part<Renderer>(); }

std::vector<Ref<Camera>> DrawList::Cameras() const {
    auto sorted = cameras_;
    // Ids break ties between equal depths, so the order does not depend on when a camera was last
    // enabled.
    std::ranges::sort(sorted, {}, [](const Ref<Camera>& camera) { return std::pair(camera->Depth(), camera->Id()); });
    return sorted;
}

std::vector<Ref<Renderable>> DrawList::SeenBy(const Ref<Camera>& camera) const {
    struct Place {
        int layer, order;
        float nearness;
        Renderable* renderable;
    };
    const Matrix projection = camera ? camera->GetProjection().fromWorld : Matrix();
    std::vector<Place> places;
    for (const auto& renderable : renderables_) {
        if (!renderable || !renderable->SeenBy(camera.Get())) continue;
        const float z = projection.Point(renderable->Owner().Position()).z;
        // The sign is turned so that an ascending sort puts the farther first: z 10 and 2 become
        // -10 and -2, and 10 is drawn before 2.
        places.push_back({renderable->SortingLayerIndex(), renderable->Order(), -z, renderable.Get()});
    }
    // Made anew for each sort, because its remembered indexes go stale when nodes move. It is
    // asked last, as it has to climb the tree.
    HierarchyOrder hierarchy;
    std::ranges::stable_sort(places, [&](const Place& a, const Place& b) {
        if (a.layer != b.layer) return a.layer < b.layer;
        if (a.order != b.order) return a.order < b.order;
        if (a.nearness != b.nearness) return a.nearness < b.nearness;
        return hierarchy(a.renderable->Owner(), b.renderable->Owner());
    });
    std::vector<Ref<Renderable>> sorted;
    sorted.reserve(places.size());
    for (const auto& place : places) sorted.emplace_back(place.renderable);
    return sorted;
}

std::vector<DrawList::Entry> DrawList::OnScreen() const {
    std::vector<Entry> entries;
    auto cameras = Cameras();
    std::erase_if(cameras, [](const Ref<Camera>& camera) { return camera->Target() != nullptr; });
    // The empty reference makes SeenBy ask for what has no camera.
    cameras.emplace_back(); // what is drawn without one comes last
    for (const auto& camera : cameras)
        for (const auto& seen : SeenBy(camera)) entries.push_back({seen, camera});
    return entries;
}

} // namespace engine
