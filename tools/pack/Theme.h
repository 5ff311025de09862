#pragma once
#include <string>
#include <string_view>

#include "engine/base/Json.h"
#include "pack/Content.h"

namespace pack {

/// Components that look like the rest of the content: by the sprites of art/kit/ and the colours of the palette. For
/// content without those they are plain.
class Theme {
public:
    explicit Theme(const Content& content) : content_(content) {}

    /// A sliced image.
    engine::Json Image(std::string_view sprite) const;
    engine::Json Plain(std::string_view colour) const;
    /// One line, which fingers pass through.
    engine::Json Text(std::string_view text, float size, std::string_view colour, std::string_view align) const;

    std::string Sprite(std::string_view name) const;
    std::string Colour(std::string_view name) const;

private:
    const Content& content_;
};

} // namespace pack
