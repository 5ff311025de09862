#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

/// Shows a texture, or what a camera draws into a target, in the rectangle of its node.
class RawImage : public Graphic {
public:
    void SetTexture(std::shared_ptr<const Texture> texture);
    std::shared_ptr<const Texture> GetTexture() const override { return texture_; }
    /// The part of the texture that is shown, 0..1 from the bottom left. What lies outside repeats.
    const Rect& UV() const { return uv_; }
    void SetUV(const Rect& uv);
    /// Makes the rectangle as large as the part of the texture.
    void SetNativeSize();

    static void Describe(Fields& fields);

protected:
    void BuildMesh(Mesh& mesh) override { mesh.AddQuad(Owner().LocalRect(), uv_, MeshColor()); }

private:
    std::shared_ptr<const Texture> texture_;
    Rect uv_{{0, 0}, {1, 1}};
};

} // namespace engine
