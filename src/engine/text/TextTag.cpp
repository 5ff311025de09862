/*
 * Recognises a tag at the start of a text and reads the values in it. What doesn't fit the table
 * of names gives none, and TextLayout then takes the "<" as a plain character. A tag holds views
 * into the given text, which has to outlive it.
 */
#include "engine/text/TextTag.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

struct Name {
    std::string_view text;
    TextTag::Kind kind;
    /// What stands between the name and the value; 0 when there is no value.
    char before;
};
constexpr Name kNames[] = {
    {"b", TextTag::Kind::Bold, 0},      {"i", TextTag::Kind::Italic, 0},
    {"size", TextTag::Kind::Size, '='}, {"color", TextTag::Kind::Color, '='},
    {"quad", TextTag::Kind::Quad, ' '}, {"material", TextTag::Kind::Material, '='},
};

std::string_view Unquoted(std::string_view value) {
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"') return value.substr(1, value.size() - 2);
    return value;
}

} // namespace

std::optional<TextTag> ReadTag(std::string_view text) {
    // The caller has checked that the text begins with "<". Another one or a line break before the
    // ">" means no tag, so in "<3 <b>" the first "<" is text.
    const size_t end = text.find_first_of("<>\n", 1);
    if (end == std::string_view::npos || text[end] != '>') return {};

    std::string_view inside = text.substr(1, end - 1);
    const bool closing = inside.starts_with('/');
    if (closing) inside.remove_prefix(1);
    // In "size=40" the word is "size" and the rest "=40", whose first character is cut off below.
    const std::string_view word = inside.substr(0, inside.find_first_of("= "));
    for (const Name& name : kNames) {
        if (!EqualIgnoringCase(word, name.text)) continue;
        const std::string_view rest = inside.substr(word.size());
        if (closing || !name.before) {
            if (!rest.empty() || (closing && name.kind == TextTag::Kind::Quad)) return {};
        } else if (!rest.starts_with(name.before)) {
            // A quad needs a blank after its name, so "<quad>" alone is no tag.
            return {};
        }
        return TextTag{name.kind, closing, Unquoted(rest.substr(rest.empty() ? 0 : 1)), text.substr(0, end + 1)};
    }
    return {};
}

float TextTag::Number(float missing) const { return ParseNumber<float>(value).value_or(missing); }

float TextTag::Attribute(std::string_view name, float missing) const {
    for (std::string_view rest = value; !rest.empty();) {
        const std::string_view part = rest.substr(0, rest.find(' '));
        // The blank goes with its part; the last part has none, hence the minimum. Two blanks in a
        // row give an empty part, which is passed over.
        rest.remove_prefix(std::min(part.size() + 1, rest.size()));
        const size_t equals = part.find('=');
        if (equals != std::string_view::npos && EqualIgnoringCase(part.substr(0, equals), name))
            return ParseNumber<float>(Unquoted(part.substr(equals + 1))).value_or(missing);
    }
    return missing;
}

} // namespace engine
