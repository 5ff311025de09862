/*
 * Shows a part of a texture as one quad. A new texture only tells the node, while a new part marks
 * the graphic, as BuildMesh writes it into the quad.
 */
#include "engine/ui/RawImage.h"

namespace engine {

ENGINE_COMPONENT(RawImage);

void RawImage::SetTexture(std::shared_ptr<const Texture> texture) {
    if (texture_ == texture) return;
    texture_ = std::move(texture);
    Owner().Tell(NodeChange::Looks);
}

void RawImage::SetUV(const Rect& uv) {
    if (uv_ == uv) return;
    uv_ = uv;
    MarkDirty();
}

void RawImage::SetNativeSize() {
    // A texture of 256 by 128 with half its width shown gives 128 by 128.
    if (texture_)
        Owner().SetSize(Vec2{static_cast<float>(texture_->Width()), static_cast<float>(texture_->Height())} *
                        uv_.Size());
}

void RawImage::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Add<RawImage>("texture", &RawImage::texture_, &RawImage::SetTexture)
        .Add<RawImage>("uv", &RawImage::UV, &RawImage::SetUV);
}

} // namespace engine
