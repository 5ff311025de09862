/*
 * Keeps the colour, material and mesh of something a canvas draws, and builds the mesh only when
 * it is asked for. Changes of looks are told to the node, and those that touch the mesh also raise
 * a dirty flag. Paint() then calls GetMesh(), which lets the derived class build and the enabled
 * effects change the result.
 */
#include "engine/ui/Graphic.h"

#include "engine/base/Log.h"

namespace engine {

// Green must be 1, and red and blue exactly 0 or 1 but not both 1, so white stays white. Alpha
// plays no part.
bool IsDimmed(Color color) {
    const Color c = color.Clamped();
    return c.g == 1 && (c.r == 0 || c.b == 0) && (c.r == 0 || c.r == 1) && (c.b == 0 || c.b == 1);
}

void Graphic::SetColor(Color color) {
    if (color_ == color) return;
    color_ = color;
    MarkDirty();
}

void Graphic::SetMaterial(std::shared_ptr<const Material> material) {
    if (material_.Get() == material) return;
    material_.Set(std::move(material));
    Owner().Tell(NodeChange::Looks);
}

Material& Graphic::OwnMaterial() {
    // Holds the old pointer, as Own() may put another material into the slot; only then is there
    // news to tell.
    const auto before = material_.Get();
    Material& own = material_.Own();
    if (material_.Get() != before) Owner().Tell(NodeChange::Looks);
    return own;
}

void Graphic::MarkDirty() {
    if (dirty_) return; // the canvas knows
    dirty_ = true;
    Owner().Tell(NodeChange::Looks);
}

const Mesh& Graphic::GetMesh() {
    const Rect rect = Owner().LocalRect();
    // A resize raises no flag here, so the rectangle is compared as well.
    if (!dirty_ && rect == builtFor_) return mesh_;
    // First, so that an effect that changes the graphic asks for the next rebuild.
    dirty_ = false;
    builtFor_ = rect;
    ++version_;
    mesh_.Clear();
    Fenced("mesh", [&] { BuildMesh(mesh_); });
    for (const auto& effect : Owner().GetAll<MeshEffect>())
        if (effect && effect->Enabled()) Fenced("mesh effect", [&] { effect->Change(mesh_); });
    return mesh_;
}

Color Graphic::MeshColor() const {
    const Color color = color_.Clamped();
    constexpr float kDimmedBrightness = 0.6f;
    return DrawnGrey() ? Color{kDimmedBrightness, kDimmedBrightness, kDimmedBrightness, color.a} : color;
}

void Graphic::Paint(Painter& painter) {
    if (const auto texture = GetTexture()) painter.Draw(GetMesh(), Owner().ToWorld(), texture, GetMaterial());
}

void Graphic::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Graphic>("color", &Graphic::GetColor, &Graphic::SetColor)
        .Add<Graphic>("material", &Graphic::GetMaterial,
                      [](Graphic& self, const std::shared_ptr<const Material>& material) {
                          self.material_.SetCopy(material);
                          self.Owner().Tell(NodeChange::Looks);
                      })
        .Add<Graphic>("takesHits", &Graphic::TakesHits, &Graphic::SetTakesHits);
}

void MeshEffect::MarkDirty() {
    for (const auto& graphic : Owner().GetAll<Graphic>()) graphic->MarkDirty();
}

} // namespace engine
