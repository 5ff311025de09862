#pragma once
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Texture.h"

namespace engine {

/// A component whose mesh shows glyphs of the atlas.
class ShowsGlyphs {
public:
    /// The glyphs moved to another texture: the mesh has to be built anew.
    virtual void OnGlyphsMoved() = 0;

protected:
    ~ShowsGlyphs() = default;
};

/// The one texture that holds the glyphs of all texts, drawn as large as they appear on the screen.
///
/// When it is full, or the screen changes, it starts anew with another texture. Texts keep the old one until they are
/// built again in the next frame, so nothing flickers.
class GlyphAtlas final : public System {
public:
    static GlyphAtlas& Get() { return Engine::Get().Part<GlyphAtlas>(); }
    GlyphAtlas();

    struct Glyph {
        /// The rectangle in pixels, from the pen on the baseline. It is empty for blanks.
        Rect place;
        Rect uv;
    };
    /// `pixels` is the size of the text. `shift` is the part of a pixel by which the pen stands right of a whole one;
    /// of a text at an infinite place it counts as 0.
    Glyph Find(char32_t character, bool bold, float pixels, float shift);

    /// A place in the texture where nothing is.
    Rect Blank() const;
    const std::shared_ptr<Texture>& GetTexture() const { return texture_; }

private:
    /// Glyphs of about the same height, side by side.
    struct Shelf {
        int top, height, used;
    };
    void Renew(int side);
    void TellOfMove();
    /// The upper left corner of a free area, or none.
    std::optional<std::pair<int, int>> Place(int width, int height);

    std::shared_ptr<Texture> texture_;
    std::unordered_map<std::uint64_t, Glyph> glyphs_;
    std::vector<Shelf> shelves_;
    std::int64_t renewedAt_ = 0;
    bool moved_ = false;
};

} // namespace engine
