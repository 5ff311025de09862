#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "framework/Namespace.h"

namespace game {

/// Texts as the tables write them, where "0" means nothing. Nothing here throws: a number that is none is logged and
/// counts as 0. MiscUtil splits by other rules.
namespace StringUtil {

/// True for an empty text, and for "0" with or without blanks around it.
bool IsEmpty(std::string_view text);

int ToInt(std::string_view text);
float ToFloat(std::string_view text);

// An empty text has no parts. Otherwise every separator makes one more, also at the end.
std::vector<std::string> ToStringArray(std::string_view text, char separator);
std::vector<int> ToIntArray(std::string_view text, char separator);
std::vector<float> ToFloatArray(std::string_view text, char separator);
/// Reads a list of truth values. "1" is true, and so is "true" in any case.
std::vector<bool> ToBools(std::string_view text, char separator);
// Missing numbers are 0, further ones are dropped.
Vec2 ToVector2(std::string_view text, char separator);
Vec3 ToVector3(std::string_view text, char separator);
Vec4 ToVector4(std::string_view text, char separator);

/// Texts and numbers, one after the other.
template <class... Values>
std::string Add(const Values&... values) {
    std::string text;
    (FormatValue(values).AppendTo(text, {}), ...);
    return text;
}
/// The beginning of a text, to which the caller appends the rest.
inline std::string Append(const FormatValue& value) { return ToText(value); }

/// Puts the values in the places of "{EFFECT}" and "{TRIGGER}". An empty format gives an empty text.
std::string Format(std::string_view format, const FormatValue& effect, const FormatValue& trigger);
/// Writes a number with at most so many decimals. The rest is cut off, not rounded.
std::string FloatToString(float value, int maxBit);

} // namespace StringUtil

namespace StringSetting {

/// The characters from the start up to the end, which may lie past that of the text.
std::string SubStr(std::string_view text, int startIndex, int endIndex);

} // namespace StringSetting

/// The text with every `from` in it replaced.
std::string Replaced(std::string_view text, std::string_view from, std::string_view to);

} // namespace game
