#pragma once
#include <nlohmann/json.hpp>
#include <optional>
#include <string_view>

#include "engine/base/Numbers.h"

/// Records from JSON texts that others write. A record tells its members once:
///
///     struct Token {
///         std::int64_t code = 0;
///         std::string msg;
///     };
///     void from_json(const Json& json, Token& token) {
///         JsonMembers(json).Take("code", token.code).Take("msg", token.msg);
///     }
///     if (const auto token = ReadJson<Token>(text)) ...
namespace engine {

using Json = nlohmann::json;

/// Reads a JSON text; no other code parses JSON. Throws when the text is not valid, with the place of the fault, or
/// when it is nested deeper than any sound file.
Json ParseJson(std::string_view text);

/// Takes the members of an object by name. What is missing or null keeps the value it has; what is of another kind
/// makes the whole text malformed.
class JsonMembers {
public:
    explicit JsonMembers(const Json& object) : object_(object) {
        if (!object.is_object()) throw std::invalid_argument("not a JSON object");
    }

    template <class T>
    const JsonMembers& Take(const char* name, T& value) const {
        const auto found = object_.find(name);
        if (found == object_.end() || found->is_null()) return *this;
        if constexpr (std::integral<T> && !std::is_same_v<T, bool>) {
            // Without this, the library would cut off the upper bits of a number that doesn't fit.
            if (!found->is_number()) throw std::invalid_argument(std::string("no number: ") + name);
            value = found->is_number_float()      ? Cut<T>(found->template get<double>())
                    : found->is_number_unsigned() ? Clamped<T>(found->template get<std::uint64_t>())
                                                  : Clamped<T>(found->template get<std::int64_t>());
        } else {
            found->get_to(value);
        }
        return *this;
    }

private:
    template <class T, class Wide>
    static T Clamped(Wide value) {
        if (std::cmp_greater(value, std::numeric_limits<T>::max())) return std::numeric_limits<T>::max();
        if (std::cmp_less(value, std::numeric_limits<T>::min())) return std::numeric_limits<T>::min();
        return static_cast<T>(value);
    }

    const Json& object_;
};

/// Reads a record. Returns none when the text is no JSON, or not that of such a record.
template <class T>
std::optional<T> ReadJson(std::string_view text) {
    try {
        return ParseJson(text).get<T>();
    } catch (const std::exception&) {
        return {};
    }
}

} // namespace engine
