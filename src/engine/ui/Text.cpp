/*
 * Turns a styled text into a mesh of glyph quads and remembers what was measured on the way. The
 * setters only store values, drop stale measurements and mark the mesh dirty; the layout itself
 * happens when BuildMesh runs. That step also renews the character count, the glyph texture and
 * the generated positions, so these describe the last build and not the latest setter call.
 */
#include "engine/ui/Text.h"

#include "engine/text/TextFields.h"
#include "engine/ui/Ellipsis.h"

namespace engine {

ENGINE_COMPONENT(Text);

void Text::SetText(std::string text) {
    // The same text keeps its measurements and its layout; only a typing under way is brought to
    // its end.
    if (text == text_) return SetTypedPart(1);
    text_ = std::move(text);
    typedPart_ = 1;
    ContentChanged();
}

void Text::SetStyle(const TextStyle& style) {
    if (style == style_) return;
    style_ = style;
    ContentChanged();
}

void Text::ContentChanged() {
    preferredWidth_.reset();
    preferredHeight_.reset();
    MarkDirty();
    Owner().Tell(NodeChange::Content);
}

void Text::SetAlign(Align align) {
    if (align == align_) return;
    align_ = align;
    MarkDirty();
}

// Works with the character count of the last build. The product is cut to a whole number, so with
// 10 characters 0.25 and 0.29 both show 2 and no new mesh is needed.
void Text::SetTypedPart(float part) {
    part = std::clamp(Finite(part), 0.f, 1.f);
    const int before = TypedCharacters();
    typedPart_ = part;
    if (TypedCharacters() != before) MarkDirty();
}

void Text::LayOut(TextLayout& layout) const {
    const Vec2 room = Owner().LocalRect().Size();
    if (const auto ellipsis = Owner().Get<Ellipsis>(); ellipsis && ellipsis->Enabled())
        layout.Set(style_, room.x, Shortened(style_, room, text_));
    else
        layout.Set(style_, room.x, text_);
}

float Text::PreferredWidth() {
    if (!preferredWidth_) preferredWidth_ = Measure(style_, TextLayout::kEndless, text_).width;
    return *preferredWidth_;
}

float Text::PreferredHeight() {
    const float width = Owner().Width();
    // Wrapping depends on the width, so a measured height holds only for the width it was taken
    // at.
    if (!preferredHeight_ || heightFor_ != width) {
        preferredHeight_ = Measure(style_, width, text_).height;
        heightFor_ = width;
    }
    return *preferredHeight_;
}

void Text::BuildMesh(Mesh& mesh) {
    static TextLayout layout;
    LayOut(layout);
    // Has to precede BuildTextMesh, as TypedCharacters takes its share of this count.
    characters_ = static_cast<int>(std::ranges::count(layout.Characters(), false, &TextCharacter::IsTag));
    BuildTextMesh(layout, Owner().LocalRect(), align_, MeshColor(), mesh, TypedCharacters());
    texture_ = GlyphAtlas::Get().GetTexture();

    generated_.lines.clear();
    for (const TextLine& line : layout.Lines()) generated_.lines.push_back(line.first);
    generated_.vertices.clear();
    for (const Vertex& vertex : mesh.Vertices()) generated_.vertices.push_back(vertex.position.XY());
}

void Text::Paint(Painter& painter) {
    // First the mesh, which decides on the texture.
    const Mesh& mesh = GetMesh();
    if (mesh.QuadCount()) painter.Draw(mesh, painter.ToPixels(Owner().ToWorld()), texture_, GetMaterial());
}

void Text::Describe(Fields& fields) {
    Graphic::Describe(fields);
    DescribeText<Text>(fields);
}

Ref<Text> AddText(Node& parent, float margin) {
    const auto node = Node::Create("Text", parent);
    node->FillParent();
    node->SetOffsetMin({margin, 0});
    node->SetOffsetMax({-margin, 0});
    const auto text = node->Add<Text>();
    text->SetAlign(Align::Left);
    return text;
}

} // namespace engine
