#pragma once
#include "engine/ui/Graphic.h"

namespace engine {

/// Draws a line around each letter of the text on its node.
class TextOutline final : public MeshEffect {
public:
    Color GetColor() const { return color_; }
    void SetColor(Color color);
    /// The width in canvas units, outwards from the edge of the letter. Above a sixth of the text size the outline
    /// covers the letter before.
    float Width() const { return width_; }
    void SetWidth(float width);

    void Change(Mesh& mesh) override;
    static void Describe(Fields& fields);

private:
    Color color_ = kBlack;
    float width_ = 2;
};

/// The step that TextOutline takes, for effects that do more than that: widens each quad on all sides, so that the
/// letter keeps its place and its outline has room, and notes what is to be drawn there.
void OutlineLetters(Mesh& mesh, Color color, float width);

} // namespace engine
