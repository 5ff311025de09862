/*
 * Draws a text from a mesh that is kept between frames. Paint lays the text out and builds the
 * mesh only when the texture was reset or the rectangle of the node is another one.
 */
#include "engine/text/SceneText.h"

#include "engine/draw/Screen.h"
#include "engine/scene/Node.h"
#include "engine/text/TextFields.h"

namespace engine {

ENGINE_COMPONENT(SceneText);

void SceneText::Paint(Painter& painter) {
    const Rect rect = Owner().LocalRect();
    if (!texture_ || rect != builtFor_) {
        static TextLayout layout;
        const Rect area{rect.min * kUnitsPerWorld, rect.max * kUnitsPerWorld};
        layout.Set(style_, area.Width(), text_);
        BuildTextMesh(layout, area, align_, color_.Clamped(), mesh_);
        // Fetched after the building, which can itself make the atlas begin another texture.
        texture_ = GlyphAtlas::Get().GetTexture();
        builtFor_ = rect;
    }
    const Matrix toUnits = Matrix::Of(0, 0, 0, {}, Vec3{1, 1, 1} / kUnitsPerWorld);
    painter.Draw(mesh_, painter.ToPixels(Owner().ToWorld()) * toUnits, texture_, GetMaterial());
}

void SceneText::Describe(Fields& fields) {
    Renderable::Describe(fields);
    DescribeText<SceneText>(fields);
    fields.Add<SceneText>("color", &SceneText::GetColor, &SceneText::SetColor);
}

} // namespace engine
