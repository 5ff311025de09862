/*
 * Reads "#" with six or eight hexadecimal digits as a colour, and gives none for other texts.
 */
#include "engine/base/ParseColor.h"

#include <charconv>
#include <cstdint>

namespace engine {

std::optional<Color> ParseColor(std::string_view text) {
    std::uint32_t bits = 0;
    const char* end = text.data() + text.size();
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#' ||
        std::from_chars(text.data() + 1, end, bits, 16).ptr != end)
        return {};
    // Without alpha digits the colour is opaque: "#ff8000" becomes 0xff8000ff.
    if (text.size() == 7) bits = bits << 8 | 0xff;
    const auto part = [bits](int shift) { return static_cast<float>(bits >> shift & 0xff) / 255.f; };
    return Color{part(24), part(16), part(8), part(0)};
}

} // namespace engine
