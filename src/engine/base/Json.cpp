#include "engine/base/Json.h"

namespace engine {
namespace {

/// No sound file is nested deeper. Recursion over a deeper one could run out of stack.
constexpr int kDeepest = 200;

} // namespace

Json ParseJson(std::string_view text) {
    try {
        return Json::parse(text, [](int depth, Json::parse_event_t, const Json&) {
            if (depth > kDeepest) throw std::invalid_argument("nested too deep");
            return true;
        });
    } catch (const Json::parse_error& error) {
        // Without the name of the library before it.
        const std::string_view reason = error.what();
        throw std::invalid_argument(std::string(reason.substr(reason.find(']') + 2)));
    }
}

} // namespace engine
