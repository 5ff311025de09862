#pragma once
#include <cstdint>
#include <limits>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// How a text is set. Lengths are canvas units.
struct TextStyle {
    float size = 32;
    /// The distance from one line to the next. 0 takes what suits the size.
    float lineHeight = 0;
    bool bold = false;
    /// Off, only the line breaks in the text end a line.
    bool wrap = true;
    /// Off, tags are shown as they are written.
    bool tags = true;

    float LineHeight() const { return lineHeight > 0 ? lineHeight : size * 1.2f; }
    bool operator==(const TextStyle&) const = default;
};

/// How characters look between two tags.
struct TextRun {
    float size = 0;
    bool bold = false, italic = false;
    /// Replaces the colour of the text.
    std::optional<Color> color;
};

/// One code point of the source; tags, blanks and breaks are there too.
struct TextCharacter {
    enum class Kind : std::uint8_t {
        Plain,
        Blank,
        Break, ///< ends its line
        Quad,  ///< the "<" of a quad tag, which stands for the whole picture
        Rest,  ///< the other characters of that tag
        Tag,   ///< any character of another tag
    };
    char32_t code = 0;
    Kind kind = Kind::Plain;
    std::uint32_t run = 0;
    /// Where the pen stands, from the start of the line, and how far this character moves it.
    float x = 0, advance = 0;

    bool IsTag() const { return kind == Kind::Tag || kind == Kind::Rest; }
};

struct TextLine {
    /// The line goes on to the first character of the next one.
    int first = 0;
    /// The width of the line without the blanks at which it was wrapped.
    float width = 0;
};

struct TextSize {
    float width = 0, height = 0;
    int lines = 0;
};

/// Where each character of a text stands. Depends on nothing but what is given, so a text is as large on every screen.
///
/// Lines are wrapped at blanks, between Chinese, Japanese and Korean characters, and inside a word only when it is
/// wider than the line. The blank stays the last character of its line. Closing marks don't begin a line, opening ones
/// don't end it.
class TextLayout {
public:
    static constexpr float kEndless = std::numeric_limits<float>::infinity();

    /// A width of 0 or less doesn't wrap either. Storage is kept for the next text.
    void Set(const TextStyle& style, float width, std::string_view text);

    std::span<const TextCharacter> Characters() const { return characters_; }
    std::span<const TextRun> Runs() const { return runs_; }
    const TextRun& RunOf(const TextCharacter& character) const { return runs_[character.run]; }
    /// The lines. There is always at least one.
    std::span<const TextLine> Lines() const { return lines_; }
    /// The characters of a line.
    std::span<const TextCharacter> Line(int index) const;

    /// Tell the line of a caret, and where it stands in it. A caret stands before a character or behind the last one.
    int LineOfCaret(int caret) const;
    float CaretInLine(int caret) const;
    /// The place for a caret that is nearest to a point of the line.
    int CaretAt(int line, float x) const;

    float LineHeight() const { return lineHeight_; }
    /// The widest line, and the lines times their height.
    TextSize Size() const;

private:
    void Read(const TextStyle& style, std::string_view text);
    void Wrap(float width);
    int NextLineStart(int first, int overflowing) const;
    void EndLine(int first, int end, bool wrapped);

    std::vector<TextCharacter> characters_;
    std::vector<TextRun> runs_;
    std::vector<TextLine> lines_;
    float lineHeight_ = 0;
};

/// How much room a text takes when its lines may be so wide.
TextSize Measure(const TextStyle& style, float width, std::string_view text);

} // namespace engine
