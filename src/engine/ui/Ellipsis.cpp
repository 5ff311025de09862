#include "engine/ui/Ellipsis.h"

#include "engine/base/Text.h"
#include "engine/text/Font.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

ENGINE_COMPONENT(Ellipsis);

/// A text that was measured to fit must not be cut because of rounding.
constexpr float kRounding = 0.05f;

void RedrawText(Node& node) {
    if (const auto text = node.Get<Text>()) text->MarkDirty();
}

/// The line that has to end in the mark; none when all fits.
std::optional<int> LineToCut(const TextLayout& layout, Vec2 room) {
    const int count = static_cast<int>(layout.Lines().size());
    for (int line = 0; line < count; ++line) {
        const bool nextFits = line + 1 == count || static_cast<float>(line + 2) * layout.LineHeight() <= room.y;
        if (layout.Lines()[line].width > room.x || !nextFits) return line;
    }
    return {};
}

} // namespace

void Ellipsis::OnEnabled() { RedrawText(Owner()); }
void Ellipsis::OnDisabled() { RedrawText(Owner()); }

std::string Shortened(const TextStyle& style, Vec2 room, std::string_view text) {
    static TextLayout layout;
    layout.Set(style, room.x, text);
    const auto cut = LineToCut(layout, room + Vec2{kRounding, kRounding});
    if (!cut) return std::string(text);

    const auto canBeLast = [&](const TextCharacter& character) {
        const TextRun& run = layout.RunOf(character);
        const float end = character.x + character.advance + 3 * run.size * Font::Get(run.bold).Advance('.');
        return character.kind == TextCharacter::Kind::Plain && end <= room.x;
    };
    auto line = layout.Line(*cut);
    while (!line.empty() && !canBeLast(line.back())) line = line.first(line.size() - 1);
    // Three full stops, since the font has its own ellipsis in the middle of the line.
    return std::string(utf8::First(text, layout.Lines()[*cut].first + static_cast<int>(line.size()))) + "...";
}

} // namespace engine
