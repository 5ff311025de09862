/*
 * Reads the texts of tables into numbers, lists and vectors, and writes numbers and filled-in
 * formats back as text. The lists all run through ReadParts, which treats "0" as no list at all
 * and otherwise keeps one value for each part. A bad number is logged and becomes 0, so the values
 * behind it keep their positions.
 */
#include "framework/util/StringUtil.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace game {
namespace StringUtil {
namespace {

template <class Read>
auto ReadParts(std::string_view text, char separator, Read read) {
    std::vector<decltype(read(text))> values;
    // "0" gives an empty list, but "0,0" gives two zeros.
    if (IsEmpty(text)) return values;
    for (const auto part : Split(text, {&separator, 1})) values.push_back(read(part));
    return values;
}

template <class Number>
Number NumberOrZero(std::string_view text, std::string_view complaint) {
    const auto number = ParseNumber<Number>(text);
    if (!number) log::Error("<{}> {}", text, complaint);
    return number.value_or(0);
}

} // namespace

bool IsEmpty(std::string_view text) { return text.empty() || Trimmed(text) == "0"; }

int ToInt(std::string_view text) { return NumberOrZero<int>(text, "Parse Int Error"); }

float ToFloat(std::string_view text) { return NumberOrZero<float>(text, "Parse Float Error, Set To 0."); }

std::vector<std::string> ToStringArray(std::string_view text, char separator) {
    return ReadParts(text, separator, [](auto part) { return std::string(part); });
}

std::vector<int> ToIntArray(std::string_view text, char separator) {
    return ReadParts(text, separator, [](auto part) { return NumberOrZero<int>(part, "Parse Int Error, Set To 0."); });
}

std::vector<float> ToFloatArray(std::string_view text, char separator) { return ReadParts(text, separator, ToFloat); }

std::vector<bool> ToBools(std::string_view text, char separator) {
    // Parts are compared as they stand, without trimming; any other text, such as "2" or "yes", is
    // false.
    return ReadParts(text, separator, [](auto part) { return part == "1" || EqualIgnoringCase(part, "TRUE"); });
}

Vec2 ToVector2(std::string_view text, char separator) { return ToVector3(text, separator).XY(); }

Vec3 ToVector3(std::string_view text, char separator) {
    const Vec4 all = ToVector4(text, separator);
    return {all.x, all.y, all.z};
}

Vec4 ToVector4(std::string_view text, char separator) {
    auto numbers = ToFloatArray(text, separator);
    // Makes the four indexes below valid whatever the length: "1,2" becomes 1, 2, 0, 0, and a
    // fifth number is cut off.
    numbers.resize(4);
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

std::string Format(std::string_view format, const FormatValue& effect, const FormatValue& trigger) {
    if (IsEmpty(format)) return {};
    // The effect goes in first, so a "{TRIGGER}" inside its text is replaced as well.
    return Replaced(Replaced(format, "{EFFECT}", ToText(effect)), "{TRIGGER}", ToText(trigger));
}

std::string FloatToString(float value, int maxBit) {
    // Cut as written out: 0.29 is stored as a little less, and would lose its last digit to arithmetic.
    std::array<char, 64> buffer;
    // 64 characters hold any float written out: the largest has 39 digits before the point, and
    // the smallest need fewer than 60 characters.
    const auto end = std::to_chars(buffer.begin(), buffer.end(), value, std::chars_format::fixed).ptr;
    std::string text(buffer.begin(), end);
    if (const auto point = text.find('.'); point != text.npos) {
        // Keeps the point and up to `maxBit` digits behind it: 3.14159 with 2 is cut to 4
        // characters, "3.14".
        text.resize(std::min(text.size(), point + 1 + static_cast<size_t>(std::max(maxBit, 0))));
        // Runs only when there is a point, so "100" keeps its zeros. 3.04 with 1 goes from "3.0"
        // to "3.", and the next line takes the point away.
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.') text.pop_back();
    }
    // A small negative number can lose all its digits: -0.04 with 1 ends as "-0".
    return text == "-0" ? "0" : text;
}

} // namespace StringUtil

std::string StringSetting::SubStr(std::string_view text, int startIndex, int endIndex) {
    return std::string(utf8::Part(text, startIndex, endIndex - startIndex));
}

std::string Replaced(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    // Each round moves past the match, so text just put in is not searched again and `to` may
    // contain `from`. An empty `from` would match at 0 for ever, hence the test.
    for (size_t at; !from.empty() && (at = text.find(from)) != text.npos; text.remove_prefix(at + from.size()))
        result.append(text.substr(0, at)).append(to);
    return result.append(text);
}

} // namespace game
