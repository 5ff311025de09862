#pragma once
#include "engine/ui/Graphic.h"
#include "framework/Namespace.h"

namespace game {

/// Colours the simple image on its node: the upper quarter in one colour, from which the rest blends down to another.
/// They take the place of the image's own colour. Of a sliced image only the first piece is left.
class GradientImg final : public MeshEffect {
public:
    Color TopColor() const { return top_; }
    void SetTopColor(Color color);
    Color BottomColor() const { return bottom_; }
    void SetBottomColor(Color color);

    void Change(Mesh& mesh) override;
    static void Describe(Fields& fields);

private:
    Color top_{1 / 255.f, 0, 0, 1}, bottom_ = kWhite;
};

} // namespace game
