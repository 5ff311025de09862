#pragma once
#include <optional>
#include <string_view>

namespace engine {

/// A mark between "<" and ">" that changes the look of what follows in a text, up to its end mark.
struct TextTag {
    enum class Kind {
        Bold,     ///< <b>
        Italic,   ///< <i>
        Size,     ///< <size=24>
        Color,    ///< <color=#rrggbb> or <color=#rrggbbaa>
        Material, ///< <material=1>; only takes no room, since a text is drawn with one material
        Quad,     ///< <quad size=40 width=1.5>: an empty place for a picture, as high as its size; has no end mark
    };
    Kind kind;
    bool closing = false;
    /// The text behind the "="; for a quad, its attributes.
    std::string_view value;
    /// The whole tag, from "<" to ">".
    std::string_view source;

    /// The value as a number; `missing` when it is none.
    float Number(float missing) const;
    /// An attribute of a quad as a number; `missing` when it isn't there or is none.
    float Attribute(std::string_view name, float missing) const;
};

/// The tag at the start of the text, in any letter case. Whatever else begins with "<" is no tag and stays text.
std::optional<TextTag> ReadTag(std::string_view text);

} // namespace engine
