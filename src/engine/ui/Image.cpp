/*
 * Turns a sprite, the colour and the fill settings into quads for the mesh that Graphic keeps. The
 * property setters go through Change(), which marks the mesh dirty only when the value differs;
 * BuildMesh() later reads the fields and picks the routine for the kind. A sprite of another size
 * is also told as changed content, since layouts ask the image for its preferred size.
 */
#include "engine/ui/Image.h"

#include "engine/ui/ImageMesh.h"

namespace engine {

ENGINE_COMPONENT(Image);

template <class T>
void Image::Change(T& value, T wanted) {
    if (value == wanted) return;
    value = std::move(wanted);
    MarkDirty();
}

void Image::SetSprite(std::shared_ptr<const Sprite> sprite) {
    // Both sizes are taken before the sprite is moved away. A missing sprite counts as (-1, -1),
    // so gaining or losing one is a change of size too.
    const Vec2 before = sprite_ ? sprite_->Size() : Vec2{-1, -1}, now = sprite ? sprite->Size() : Vec2{-1, -1};
    Change(sprite_, std::move(sprite));
    if (before != now) Owner().Tell(NodeChange::Content);
}

void Image::SetKind(Kind kind) { Change(kind_, kind); }
// Finite() goes first, because a NaN would pass through the clamp unchanged.
void Image::SetFill(float amount) { Change(fill_, std::clamp(Finite(amount), 0.f, 1.f)); }
void Image::SetFillWay(Way way) { Change(way_, way); }
void Image::SetFillsBackwards(bool backwards) { Change(backwards_, backwards); }

void Image::SetNativeSize() {
    if (sprite_) Owner().SetSize(sprite_->Size());
}

void Image::BuildMesh(Mesh& mesh) {
    if (!sprite_) return;
    const Rect place = Owner().LocalRect();
    switch (kind_) {
        case Kind::Simple:
            return mesh.AddQuad(place, sprite_->UV(), MeshColor());
        case Kind::Sliced:
            return AddSliced(mesh, place, *sprite_, MeshColor());
        case Kind::Filled:
            return AddFilled(mesh, place, sprite_->UV(), MeshColor(), way_, fill_, backwards_);
    }
}

std::span<const std::pair<std::string_view, Image::Kind>> EnumNames(Image::Kind) {
    static constexpr std::pair<std::string_view, Image::Kind> kNames[] = {
        {"simple", Image::Kind::Simple}, {"sliced", Image::Kind::Sliced}, {"filled", Image::Kind::Filled}};
    return kNames;
}

std::span<const std::pair<std::string_view, Image::Way>> EnumNames(Image::Way) {
    static constexpr std::pair<std::string_view, Image::Way> kNames[] = {
        {"horizontal", Image::Way::Horizontal}, {"vertical", Image::Way::Vertical}, {"radial", Image::Way::Radial}};
    return kNames;
}

void Image::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Add<Image>("sprite", &Image::GetSprite, &Image::SetSprite)
        .Add<Image>("kind", &Image::GetKind, &Image::SetKind)
        .Add<Image>("fill", &Image::Fill, &Image::SetFill)
        .Add<Image>("way", &Image::FillWay, &Image::SetFillWay)
        .Add<Image>("backwards", &Image::FillsBackwards, &Image::SetFillsBackwards);
}

} // namespace engine
