#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

/// The picture of one character: how much of each pixel it covers, top row first.
struct GlyphPicture {
    int width = 0, height = 0;
    /// The way from the pen to the left edge, and from the baseline up to the top edge.
    int left = 0, top = 0;
    std::vector<std::uint8_t> coverage;
};

/// The typeface of all texts, regular or bold. There are several font files: a character that the first one lacks is
/// taken from the next one that has it. Belongs to the main thread.
class Font {
public:
    /// Loads the files at the first call. Without any, one error is logged, texts keep a size and show nothing.
    static const Font& Get(bool bold);
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    /// How far the pen moves on, for a text of size 1. The same on every screen.
    float Advance(char32_t character) const { return Find(character).advance; }

    /// Draws it so many pixels large, shifted to the right by a part of a pixel.
    GlyphPicture Draw(char32_t character, float pixels, float shift) const;

private:
    struct Face;
    struct Glyph {
        const Face* face = nullptr;
        unsigned index = 0;
        float advance = 0;
    };
    using Page = std::array<Glyph, 256>;

    explicit Font(bool bold);
    const Glyph& Find(char32_t character) const;
    Glyph Search(char32_t character) const;

    std::vector<std::unique_ptr<Face>> faces_;
    /// The characters that were asked for before, by their upper bits.
    mutable std::vector<std::unique_ptr<Page>> pages_;
};

} // namespace engine
