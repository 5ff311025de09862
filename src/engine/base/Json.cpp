#include "engine/base/Json.h"

namespace engine {
namespace {

/// No sound file is nested deeper. Recursion over a deeper one could run out of stack.
constexpr int kDeepest = 200;

/// Whether the objects and lists of a valid text lie too deep in each other. The library could count them while it
/// parses, but takes very long then for a list of many objects.
bool IsTooDeep(std::string_view text) {
    int depth = 0;
    bool quoted = false;
    for (size_t at = 0; at < text.size() && depth <= kDeepest; ++at) {
        const char c = text[at];
        if (c == '"') quoted = !quoted;
        if (quoted && c == '\\') ++at; // the next character has no meaning here
        if (!quoted && (c == '{' || c == '[')) ++depth;
        if (!quoted && (c == '}' || c == ']')) --depth;
    }
    return depth > kDeepest;
}

} // namespace

Json ParseJson(std::string_view text) {
    if (IsTooDeep(text)) throw std::invalid_argument("nested too deep");
    try {
        return Json::parse(text);
    } catch (const Json::parse_error& error) {
        // Without the name of the library before it.
        const std::string_view reason = error.what();
        throw std::invalid_argument(std::string(reason.substr(reason.find(']') + 2)));
    }
}

} // namespace engine
