/*
 * Stores the sorting layer as an index into a table of names, and keeps the object in the draw
 * list while it is enabled. Describe offers layer, order and material as fields, on top of those
 * of Component.
 */
#include "engine/draw/Renderable.h"

#include "engine/base/Log.h"
#include "engine/draw/DrawList.h"

namespace engine {
namespace {

// The position is the rank in sorting, lowest first, and 0 is where each renderable starts. Moving
// a name changes what covers what.
const std::array<std::string, 4> kSortingLayers{"Default", "Role", "RoleEff", "HightRole"};

} // namespace

const std::string& Renderable::SortingLayer() const { return kSortingLayers[static_cast<size_t>(sortingLayer_)]; }

void Renderable::SetSortingLayer(std::string_view name) {
    const auto found = std::ranges::find(kSortingLayers, name);
    if (found == kSortingLayers.end()) return log::Warning("no sorting layer is named {}", name);
    sortingLayer_ = static_cast<int>(found - kSortingLayers.begin());
}

bool Renderable::SeenBy(const Camera* camera) const {
    // Layer 5 needs bit 32 in the camera's mask. Null gives false, so a class that wants to be
    // drawn without a camera has to override this.
    return camera && (static_cast<unsigned>(camera->LayerMask()) >> Owner().Layer() & 1);
}

void Renderable::OnEnabled() { DrawList::Get().Add(*this); }
void Renderable::OnDisabled() { DrawList::Get().Remove(*this); }

void Renderable::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Renderable>("sortingLayer", &Renderable::SortingLayer, &Renderable::SetSortingLayer)
        .Add<Renderable>("order", &Renderable::Order, &Renderable::SetOrder)
        .Add<Renderable>("material", &Renderable::GetMaterial,
                         [](Renderable& self, const std::shared_ptr<const Material>& material) {
                             self.material_.SetCopy(material);
                         });
}

} // namespace engine
