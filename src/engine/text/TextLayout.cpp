#include "engine/text/TextLayout.h"

#include "engine/base/ParseColor.h"
#include "engine/base/Text.h"
#include "engine/text/Font.h"
#include "engine/text/TextTag.h"

namespace engine {
namespace {

using Kind = TextCharacter::Kind;

/// Larger ones come from mistakes or mischief in texts that players write.
constexpr float kLargestSize = 1000;
/// Rooms are computed in other steps than the width of a line; that must not wrap a text that just fits.
constexpr float kSlack = 0.05f;

float CheckedSize(float size) { return std::clamp(Finite(size), 0.f, kLargestSize); }

Kind KindOf(char32_t code) {
    if (code == ' ' || code == '\t' || code == U'\u3000') return Kind::Blank;
    return code == '\n' ? Kind::Break : Kind::Plain;
}

/// Scripts that are written without blanks between words.
bool BreaksAnywhere(char32_t c) {
    return (c >= 0x2E80 && c <= 0x9FFF) || (c >= 0xAC00 && c <= 0xD7AF) || (c >= 0xF900 && c <= 0xFAFF) ||
           (c >= 0xFE30 && c <= 0xFE4F) || (c >= 0xFF00 && c <= 0xFFEF) || (c >= 0x20000 && c <= 0x3FFFF);
}
bool IsOpening(char32_t c) {
    return std::u32string_view(U"([{“‘《〈「『【〔〖（［｛").find(c) != std::u32string_view::npos;
}
bool IsClosing(char32_t c) {
    constexpr std::u32string_view kMarks = U"!%),.:;?]}”’…—·、。》〉」』】〕〗～！％），．：；？］｝";
    return kMarks.find(c) != std::u32string_view::npos;
}

/// Whether a line may end between two characters that are shown.
bool MayBreak(const TextCharacter& before, const TextCharacter& after) {
    if (after.kind == Kind::Blank) return false;
    if (before.kind == Kind::Blank) return true;
    return (BreaksAnywhere(before.code) || BreaksAnywhere(after.code)) && !IsOpening(before.code) &&
           !IsClosing(after.code);
}

/// What the tags that are open at one place add up to. An end mark ends the last one of its kind.
class OpenTags {
public:
    explicit OpenTags(const TextStyle& style) : bold_(style.bold), sizes_{CheckedSize(style.size)} {}

    /// One whose value can't be read changes nothing, but its end mark still belongs to it.
    void Take(const TextTag& tag) {
        switch (tag.kind) {
            case TextTag::Kind::Bold:
                bold_ = std::max(0, bold_ + (tag.closing ? -1 : 1));
                break;
            case TextTag::Kind::Italic:
                italic_ = std::max(0, italic_ + (tag.closing ? -1 : 1));
                break;
            case TextTag::Kind::Size:
                Take(tag, sizes_, CheckedSize(tag.Number(sizes_.back())));
                break;
            case TextTag::Kind::Color: {
                const auto color = ParseColor(tag.value);
                Take(tag, colors_, color ? color : colors_.back());
                break;
            }
            case TextTag::Kind::Material:
            case TextTag::Kind::Quad:
                break;
        }
    }

    TextRun Run() const { return {sizes_.back(), bold_ > 0, italic_ > 0, colors_.back()}; }

private:
    template <class Value>
    static void Take(const TextTag& tag, std::vector<Value>& open, Value value) {
        if (!tag.closing)
            open.push_back(value);
        else if (open.size() > 1)
            open.pop_back();
    }

    int bold_ = 0, italic_ = 0;
    std::vector<float> sizes_;
    std::vector<std::optional<Color>> colors_{std::nullopt};
};

} // namespace

void TextLayout::Set(const TextStyle& style, float width, std::string_view text) {
    lineHeight_ = style.LineHeight();
    Read(style, text);
    Wrap(style.wrap && width > 0 ? width + kSlack : kEndless);
}

void TextLayout::Read(const TextStyle& style, std::string_view text) {
    characters_.clear();
    OpenTags tags(style);
    runs_.assign(1, tags.Run());
    const auto add = [this](char32_t code, Kind kind, float advance) {
        characters_.push_back({code, kind, static_cast<std::uint32_t>(runs_.size() - 1), 0, advance});
    };
    const auto addTag = [&](const TextTag& tag) {
        const bool quad = tag.kind == TextTag::Kind::Quad;
        if (quad) {
            // The picture has a run of its own, which knows its height.
            runs_.push_back(tags.Run());
            runs_.back().size = CheckedSize(tag.Attribute("size", runs_.back().size));
            add('<', Kind::Quad, CheckedSize(runs_.back().size * tag.Attribute("width", 1)));
        }
        for (int i = quad; i < utf8::Count(tag.source); ++i) add(0, quad ? Kind::Rest : Kind::Tag, 0);
        tags.Take(tag);
        runs_.push_back(tags.Run());
    };

    while (!text.empty()) {
        if (text[0] == '<' && style.tags) {
            if (const auto tag = ReadTag(text)) {
                addTag(*tag);
                text.remove_prefix(tag->source.size());
                continue;
            }
        }
        const char32_t code = utf8::Take(text);
        const TextRun& run = runs_.back();
        const Font& font = Font::Get(run.bold);
        add(code, KindOf(code), run.size * (code == '\t' ? 4 * font.Advance(' ') : font.Advance(code)));
    }
}

void TextLayout::Wrap(float width) {
    lines_.clear();
    int first = 0;
    float pen = 0;
    const auto endLine = [&](int end, bool wrapped) {
        EndLine(first, end, wrapped);
        first = end;
        pen = 0;
    };
    const int count = static_cast<int>(characters_.size());
    for (int i = 0; i < count; ++i) {
        TextCharacter& character = characters_[i];
        // Blanks may hang out of the line, since nobody sees them, and with them what takes no room.
        const bool seen = character.kind != Kind::Blank && character.advance > 0;
        if (seen && pen + character.advance > width) {
            const int next = NextLineStart(first, i);
            if (next > first) {
                endLine(next, true);
                i = next - 1;
                continue;
            }
        }
        character.x = pen;
        pen += character.advance;
        if (character.kind == Kind::Break) endLine(i + 1, false);
    }
    EndLine(first, count, false);
}

/// Where the next line begins when this character has no room any more; the start of this line when it must stay.
int TextLayout::NextLineStart(int first, int overflowing) const {
    int insideWord = first;
    const TextCharacter* after = &characters_[overflowing];
    for (int i = overflowing - 1; i >= first; --i) {
        const TextCharacter& before = characters_[i];
        if (before.IsTag()) continue;
        // Tags between the two go to the next line, so that a line ends with something that is shown.
        int start = i + 1;
        while (characters_[start].kind == Kind::Rest) ++start;
        if (MayBreak(before, *after)) return start;
        if (insideWord == first) insideWord = start;
        after = &before;
    }
    return insideWord;
}

void TextLayout::EndLine(int first, int end, bool wrapped) {
    const auto hangs = [&](int i) { return characters_[i].kind == Kind::Blank || characters_[i].IsTag(); };
    int last = end - 1;
    while (wrapped && last > first && hangs(last)) --last;
    const float width = last < first ? 0 : characters_[last].x + characters_[last].advance;
    lines_.push_back({first, width});
}

std::span<const TextCharacter> TextLayout::Line(int index) const {
    const int first = lines_[index].first;
    const size_t end = static_cast<size_t>(index) + 1 < lines_.size() ? lines_[index + 1].first : characters_.size();
    return std::span(characters_).subspan(first, end - first);
}

int TextLayout::LineOfCaret(int caret) const {
    const auto next = std::ranges::upper_bound(lines_, caret, {}, &TextLine::first);
    return std::max(0, static_cast<int>(next - lines_.begin()) - 1);
}

float TextLayout::CaretInLine(int caret) const {
    const auto line = Line(LineOfCaret(caret));
    if (caret < static_cast<int>(characters_.size())) return characters_[caret].x;
    return line.empty() ? 0 : line.back().x + line.back().advance;
}

int TextLayout::CaretAt(int line, float x) const {
    const auto characters = Line(line);
    const auto stop = std::ranges::find_if(characters, [x](const TextCharacter& character) {
        return character.kind == Kind::Break || x < character.x + character.advance / 2;
    });
    return lines_[line].first + static_cast<int>(stop - characters.begin());
}

TextSize TextLayout::Size() const {
    const auto widest = std::ranges::max_element(lines_, {}, &TextLine::width);
    const int lines = static_cast<int>(lines_.size());
    return {widest == lines_.end() ? 0 : widest->width, static_cast<float>(lines) * lineHeight_, lines};
}

TextSize Measure(const TextStyle& style, float width, std::string_view text) {
    static TextLayout scratch;
    scratch.Set(style, width, text);
    return scratch.Size();
}

} // namespace engine
