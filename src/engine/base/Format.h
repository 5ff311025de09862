#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

/// Texts with numbers in them, as the tables and the translators write them. Never throws, and the language of the
/// device never matters.
namespace engine {

/// One value for a placeholder. A text is not copied, so the value must not outlive it.
class FormatValue {
public:
    template <class T>
        requires std::integral<T> || std::is_enum_v<T>
    FormatValue(T value) {
        if constexpr (std::is_same_v<T, bool>) {
            value_ = std::string_view(value ? "True" : "False");
        } else if constexpr (std::is_same_v<T, char>) {
            letter_ = value;
        } else if constexpr (std::is_enum_v<T>) {
            *this = FormatValue(static_cast<std::underlying_type_t<T>>(value));
        } else {
            value_ =
                Whole{value < 0, value < 0 ? 0 - static_cast<std::uint64_t>(value) : static_cast<std::uint64_t>(value),
                      static_cast<std::make_unsigned_t<T>>(value)};
        }
    }
    FormatValue(float value) : value_(value) {}
    FormatValue(double value) : value_(value) {}
    FormatValue(std::string_view text) : value_(text) {}
    FormatValue(const std::string& text) : value_(std::string_view(text)) {}
    FormatValue(const char* text) : value_(std::string_view(text ? text : "")) {}

    /// How placeholders write the value; see Format.
    void AppendTo(std::string& text, std::string_view style) const;

private:
    struct Whole {
        bool negative;
        std::uint64_t size, bits;
    };
    std::variant<std::string_view, Whole, float, double> value_;
    char letter_ = 0;
};

/// Fills the placeholders of a text with values, counted from 0. A placeholder without a value and a brace without a
/// partner stay as they are; "{{" and "}}" stand for one brace.
///
///   {0}              a number in as few digits as tell it apart: 6, 0.99
///   {0:D2}, {0:X8}   at least so many digits, decimal or hexadecimal ({0:x8} in small letters)
///   {0:F1}, {0:N1}   exactly so many decimals; N groups the digits before the point by three
///   {0:00}  {0:0.##} {0:#,##0}   a digit for each 0, one for each # where there is one, and groups where there is ","
///
/// Halves are rounded away from 0, as one would do with the number written out.
std::string FormatWith(std::string_view pattern, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view pattern, const Values&... values) {
    return FormatWith(pattern, std::array<FormatValue, sizeof...(Values)>{FormatValue(values)...});
}

/// Writes one value as "{0}" does, or in the style that stands behind the ":".
inline std::string ToText(const FormatValue& value, std::string_view style = {}) {
    std::string text;
    value.AppendTo(text, style);
    return text;
}

} // namespace engine
