#pragma once
#include <string>

#include "engine/draw/Renderable.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextMesh.h"
#include "engine/ui/ShowsText.h"

namespace engine {

/// A text that stands in a scene, such as the caption of a building. 100 units of its style are a world unit. It is
/// aligned to the rectangle of its node; on a node without one, to its place.
class SceneText final : public Renderable, public ShowsText, public ShowsGlyphs {
public:
    const std::string& GetText() const { return text_; }
    void SetText(std::string text) { Change(text_, std::move(text)); }
    const TextStyle& Style() const { return style_; }
    void SetStyle(const TextStyle& style) { Change(style_, style); }
    Align GetAlign() const { return align_; }
    void SetAlign(Align align) { Change(align_, align); }
    Color GetColor() const { return color_; }
    void SetColor(Color color) { Change(color_, color); }

    void Paint(Painter& painter) override;
    std::string ShownText() const override { return text_; }
    void OnGlyphsMoved() override { texture_.reset(); }
    static void Describe(Fields& fields);

private:
    template <class Value>
    void Change(Value& value, Value wanted) {
        if (value == wanted) return;
        value = std::move(wanted);
        texture_.reset();
    }

    std::string text_;
    TextStyle style_;
    Align align_ = Align::Center;
    Color color_;
    Mesh mesh_;
    /// The texture of the mesh. It is null when the mesh has to be built anew.
    std::shared_ptr<const Texture> texture_;
    Rect builtFor_;
};

} // namespace engine
