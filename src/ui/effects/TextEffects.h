#pragma once
#include "engine/ui/Graphic.h"
#include "framework/Namespace.h"

namespace game {

/// Spreads the letters of the text on its node.
class TextSpacing : public MeshEffect {
public:
    /// The room that is added between letters, in hundredths of the size of the text.
    float Spacing() const { return spacing_; }
    void SetSpacing(float spacing);

    void Change(Mesh& mesh) override;
    static void Describe(Fields& fields);

private:
    float spacing_ = 1;
};

/// Spreads the letters of the text on its node, and draws a line around each.
class OutlineEx final : public TextSpacing {
public:
    Color OutlineColor() const { return color_; }
    void SetOutlineColor(Color color);
    /// The width in canvas units on the design screen. It is multiplied by the scale of the player's screen.
    float OutlineWidth() const { return width_; }
    void SetOutlineWidth(float width);

    void Change(Mesh& mesh) override;
    static void Describe(Fields& fields);

private:
    Color color_ = kBlack.WithAlpha(0.5f);
    float width_ = 1;
};

/// Slants the letters of the text on its node.
class FontItalic final : public MeshEffect {
public:
    /// How many canvas units the top of a letter moves to the right, however high it is.
    float Slope() const { return slope_; }
    void SetSlope(float slope);

    void Change(Mesh& mesh) override;
    static void Describe(Fields& fields);

private:
    float slope_ = 2;
};

} // namespace game
