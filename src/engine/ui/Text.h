#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextMesh.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ShowsText.h"

namespace engine {

/// Where a text stood when its mesh was last built, before any effect. Right after a change they are still the old
/// data.
struct GeneratedText {
    /// The first character of each line.
    std::vector<int> lines;
    /// Four for every character of the source, tags, blanks and breaks included: top left, top right, bottom right,
    /// bottom left. In canvas units around the pivot.
    std::vector<Vec2> vertices;

    int CharacterCount() const { return static_cast<int>(vertices.size() / 4); }
};

/// Shows a text in its rectangle. What is higher or wider than that is not cut.
///
/// Tags change pieces of it: <b>, <i>, <size=24>, <color=#rrggbb>, and <quad size=40> for the place of a picture. See
/// TextTag.h.
class Text : public Graphic, public WantsRoom, public ShowsText, public ShowsGlyphs {
public:
    const std::string& GetText() const { return text_; }
    void SetText(std::string text);

    const TextStyle& Style() const { return style_; }
    void SetStyle(const TextStyle& style);
    float Size() const { return style_.size; }
    void SetSize(float size) { Change(&TextStyle::size, size); }
    void SetBold(bool bold) { Change(&TextStyle::bold, bold); }
    void SetTags(bool tags) { Change(&TextStyle::tags, tags); }
    Align GetAlign() const { return align_; }
    void SetAlign(Align align);

    /// Shows only the beginning, as if it were being typed: this part of the characters, 0 to 1, tags not counted. Text
    /// and layout are whole all the while. A text that is set anew is shown whole.
    void SetTypedPart(float part);
    float TypedPart() const { return typedPart_; }

    const GeneratedText& Generated() const { return generated_; }
    /// Lays the text out as the mesh shows it, so without what an Ellipsis leaves out.
    void LayOut(TextLayout& layout) const;

    /// The widest line when nothing wraps.
    float PreferredWidth() override;
    float PreferredHeight() override;

    std::string ShownText() const override { return text_; }
    std::shared_ptr<const Texture> GetTexture() const override { return texture_; }
    void Paint(Painter& painter) override;
    void OnGlyphsMoved() override {
        texture_.reset(); // a hidden text may not be built again for long
        MarkDirty();
    }
    static void Describe(Fields& fields);

protected:
    void BuildMesh(Mesh& mesh) override;
    bool CanBeDimmed() const override { return false; }

private:
    template <class Value>
    void Change(Value TextStyle::* value, Value wanted) {
        TextStyle style = style_;
        style.*value = wanted;
        SetStyle(style);
    }
    void ContentChanged();
    int TypedCharacters() const { return static_cast<int>(typedPart_ * static_cast<float>(characters_)); }

    std::string text_;
    TextStyle style_;
    Align align_ = Align::TopLeft;
    float typedPart_ = 1;
    /// Tags left out, when the mesh was last built.
    int characters_ = 0;
    GeneratedText generated_;
    /// The one that the mesh was built for.
    std::shared_ptr<const Texture> texture_;
    /// What was measured since the last change; the height belongs to a width.
    std::optional<float> preferredWidth_, preferredHeight_;
    float heightFor_ = 0;
};

/// Adds a text that fills a node but for a margin on the left and on the right.
Ref<Text> AddText(Node& parent, float margin);

} // namespace engine
