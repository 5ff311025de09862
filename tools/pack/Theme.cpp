/*
 * Builds the JSON of image and text components, passing sprite and colour names through lookups
 * that give a plain value when the content lacks them.
 */
#include "pack/Theme.h"

#include <nlohmann/json.hpp>

namespace pack {

using engine::Json;

Json Theme::Image(std::string_view sprite) const {
    return {{"type", "Image"}, {"sprite", Sprite(sprite)}, {"kind", "sliced"}};
}

Json Theme::Plain(std::string_view colour) const {
    return {{"type", "Image"}, {"sprite", "white"}, {"color", Colour(colour)}};
}

Json Theme::Text(std::string_view text, float size, std::string_view colour, std::string_view align) const {
    return {{"type", "Text"}, {"text", text},  {"size", size},      {"color", Colour(colour)},
            {"align", align}, {"wrap", false}, {"takesHits", false}};
}

std::string Theme::Sprite(std::string_view name) const {
    const auto sprite = fmt::format("art/kit.bundle:{}", name);
    // Only the check needs the source, so a missing sprite shows as "white" and is not reported
    // from here.
    return content_.Find({}, engine::AssetKind::Sprite, sprite).source ? sprite : "white";
}

std::string Theme::Colour(std::string_view name) const {
    const auto found = content_.Palette().find(name);
    // An unknown colour name gives this grey instead of an error.
    return found == content_.Palette().end() ? "#808080" : found->second;
}

} // namespace pack
