#include "engine/text/TextMesh.h"

#include "engine/draw/Screen.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

using Kind = TextCharacter::Kind;

/// The middle of letters and of Chinese characters lies so high above the baseline, for a size of 1.
constexpr float kMiddle = 0.38f;
/// Slanted letters lean by this much of their height.
constexpr float kSlant = 0.2f;
/// Larger glyphs are drawn this large and stretched.
constexpr float kLargestPixels = 256;

class Builder {
public:
    Builder(const TextLayout& layout, Color color, Mesh& mesh)
        : layout_(layout), color_(color), mesh_(mesh), atlas_(GlyphAtlas::Get()), factor_(Screen::Get().Factor()) {}

    /// `pen` is the start of the character on the baseline.
    void Add(const TextCharacter& character, Vec2 pen, bool visible) {
        const TextRun& run = layout_.RunOf(character);
        Rect place{pen, pen}, uv = blank_;
        if (character.kind == Kind::Quad) {
            place.max = pen + Vec2{character.advance, run.size};
        } else if (character.kind == Kind::Plain && run.size > 0) {
            const float pixels = std::min(run.size * factor_, kLargestPixels);
            const float scale = run.size / pixels;
            // Whole pixels up and down, quarters of one along the line: so letters are sharp and evenly spaced.
            const float x = pen.x / scale, whole = std::floor(x);
            const auto glyph = atlas_.Find(character.code, run.bold, pixels, x - whole);
            const Vec2 origin = Vec2{whole, std::round(pen.y / scale)} * scale;
            place = {origin + glyph.place.min * scale, origin + glyph.place.max * scale};
            if (visible) uv = glyph.uv;
        }
        const Color color = run.color ? *run.color * kWhite.WithAlpha(color_.a) : color_;
        const float lean = run.italic && character.kind == Kind::Plain ? kSlant : 0;
        AddQuad(place, uv, color, lean * (place.max.y - pen.y), lean * (place.min.y - pen.y));
    }

private:
    void AddQuad(const Rect& place, const Rect& uv, Color color, float leanTop, float leanBottom) {
        const auto set = [&](Vertex& vertex, float x, float y, float u, float v) {
            vertex.position = {x, y};
            vertex.color = color;
            vertex.uv0 = {u, v, 0, 0};
        };
        set(quad_[0], place.min.x + leanTop, place.max.y, uv.min.x, uv.max.y);
        set(quad_[1], place.max.x + leanTop, place.max.y, uv.max.x, uv.max.y);
        set(quad_[2], place.max.x + leanBottom, place.min.y, uv.max.x, uv.min.y);
        set(quad_[3], place.min.x + leanBottom, place.min.y, uv.min.x, uv.min.y);
        mesh_.AddQuad(quad_);
    }

    const TextLayout& layout_;
    Color color_;
    Mesh& mesh_;
    GlyphAtlas& atlas_;
    float factor_;
    Rect blank_ = atlas_.Blank();
    std::array<Vertex, 4> quad_;
};

} // namespace

Rect LineRoom(const TextLayout& layout, int line, const Rect& area, Align align) {
    const float width = layout.Lines()[line].width, lineHeight = layout.LineHeight();
    const float height = static_cast<float>(layout.Lines().size()) * lineHeight;
    const Vec2 before = SpareBefore(align) * (area.Size() - Vec2{width, height});
    const float left = area.min.x + before.x;
    const float top = area.max.y - before.y - static_cast<float>(line) * lineHeight;
    return {{left, top - lineHeight}, {left + width, top}};
}

void BuildTextMesh(const TextLayout& layout, const Rect& area, Align align, Color color, Mesh& mesh, int shown) {
    const auto texture = GlyphAtlas::Get().GetTexture();
    mesh.Clear();
    Builder builder(layout, color, mesh);
    int left = shown;
    for (int line = 0; line < static_cast<int>(layout.Lines().size()); ++line) {
        const Rect room = LineRoom(layout, line, area, align);
        const Vec2 start{room.min.x, room.Center().y - kMiddle * layout.Runs()[0].size};
        for (const TextCharacter& character : layout.Line(line)) {
            builder.Add(character, start + Vec2{character.x, 0}, left > 0);
            if (!character.IsTag()) --left;
        }
    }
    // The glyphs moved while they were looked up: the first ones are elsewhere now.
    if (texture != GlyphAtlas::Get().GetTexture()) BuildTextMesh(layout, area, align, color, mesh, shown);
}

} // namespace engine
