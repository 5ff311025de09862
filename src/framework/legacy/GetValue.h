#pragma once
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/base/Dates.h"
#include "engine/base/Numbers.h"
#include "framework/Namespace.h"

namespace game::MiscUtil {

/// Warns that the text is no value of the type.
void LogWarning(std::string_view text, const std::type_info& type);

namespace values {

std::optional<bool> ReadBool(std::string_view text);
std::optional<Date> ReadDate(std::string_view text);
/// Throws when the text has the form of a number, so that only its size can be why it wasn't read.
void RefuseIfNumber(std::string_view text, bool whole);

template <class E>
E ReadEnum(std::string_view text) {
    if (const auto number = ParseNumber<std::underlying_type_t<E>>(text)) return static_cast<E>(*number);
    for (const auto& [name, meaning] : EnumNames(E{}))
        if (Trimmed(text) == name) return meaning;
    throw std::invalid_argument(std::string(text) + " is no " + PlainName(typeid(E)));
}

} // namespace values

/// The text as a string, bool, char, number, Date ("2024-03-09" with or without " 15:04:05") or, by number or by its
/// EnumNames, enumeration. A text of another form gives a warning and none. A number that doesn't fit throws, and so
/// does an unknown name. Any other type gives none.
template <class T>
std::optional<T> GetValue(std::string_view text) {
    std::optional<T> value;
    if constexpr (std::is_same_v<T, std::string>) {
        value = text;
    } else if constexpr (std::is_enum_v<T>) {
        value = values::ReadEnum<T>(text);
    } else if constexpr (std::is_same_v<T, bool>) {
        value = values::ReadBool(text);
    } else if constexpr (std::is_same_v<T, char>) {
        if (text.size() == 1) value = text.front();
    } else if constexpr (std::is_arithmetic_v<T>) {
        value = ParseNumber<T>(text);
        if (!value) values::RefuseIfNumber(text, std::integral<T>);
    } else if constexpr (std::is_same_v<T, Date>) {
        value = values::ReadDate(text);
    } else {
        return value;
    }
    if (!value) LogWarning(text, typeid(T));
    return value;
}

} // namespace game::MiscUtil
