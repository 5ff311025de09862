/*
 * Turns texts into numbers and numbers into texts for the player, makes ids and prepares folders.
 * The list readers share one path: ToNumbers lets ToArray do the cutting and NumberOf read each
 * part, so they agree on separators and empty parts. A part that is no number ends the whole call
 * with an exception, and no partial list comes back.
 */
#include "framework/util/MiscUtil.h"

#include "engine/base/Dates.h"
#include "engine/base/Numbers.h"
#include "engine/base/ParseColor.h"
#include "engine/files/Files.h"

namespace game::MiscUtil {
namespace {

template <class Number>
Number NumberOf(std::string_view text) {
    if (const auto number = ParseNumber<Number>(text)) return *number;
    throw std::invalid_argument(fmt::format("\"{}\" is no number", text));
}

template <class Number>
std::vector<Number> ToNumbers(std::string_view text, std::string_view split) {
    std::vector<Number> numbers;
    if (Trimmed(text).empty()) return numbers;
    // An empty part is caught before NumberOf, which would throw: "1,,3" gives 1, 0 and 3.
    for (const auto& part : ToArray(text, split)) numbers.push_back(part.empty() ? 0 : NumberOf<Number>(part));
    return numbers;
}

} // namespace

std::vector<std::string> ToArray(std::string_view text, std::string_view split) {
    if (text.empty()) return {};
    // Only one separator goes: "1,2," has two parts, while "1,," still has "1" and an empty one.
    if (text.ends_with(split)) text.remove_suffix(split.size());
    const auto parts = Split(text, split);
    return {parts.begin(), parts.end()};
}

std::vector<int> ToIntArray(std::string_view text, std::string_view split) { return ToNumbers<int>(text, split); }

std::vector<std::int64_t> ToLongArray(std::string_view text, std::string_view split) {
    return ToNumbers<std::int64_t>(text, split);
}

std::vector<float> ToFloatArray(std::string_view text, std::string_view split) { return ToNumbers<float>(text, split); }

std::vector<double> ToDoubleArray(std::string_view text, std::string_view split) {
    return ToNumbers<double>(text, split);
}

// Without the separator the whole text is the last part and is read as the number.
float GetSplitValue(std::string_view text, char split) { return NumberOf<float>(Split(text, {&split, 1}).back()); }

std::string NumFormat(std::string_view number) {
    // A double would lose the last digits of a long whole number.
    if (const auto whole = ParseNumber<std::int64_t>(number)) return ToText(*whole, "#,##0");
    // Reached by fractions and by whole numbers too big for 64 bits.
    return ToText(NumberOf<double>(number), "#,##0");
}

std::string ToPercent(double fraction, int decimals) {
    // Negative decimals count as 0, which keeps the pattern valid: "N0" rather than "N-1".
    return ToText(fraction * 100, fmt::format("N{}", std::max(decimals, 0))) + " %";
}

std::string NumberToRoma(int number) {
    constexpr std::array kNumerals{"I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"};
    // The range is tested before the index is used; 4 reads index 3, "IV".
    return number >= 1 && number <= std::ssize(kNumerals) ? kNumerals[number - 1] : "";
}

std::string EmojiToNum(std::int64_t number) {
    std::string tags;
    for (const char digit : ToText(number)) tags += fmt::format("<sprite={}>", digit);
    return tags;
}

std::string ToDBC(std::string_view text) {
    auto letters = utf8::Decode(text);
    for (char32_t& letter : letters) {
        if (letter == 0x3000) letter = U' ';
        // The full-width signs stand in the same order as the ASCII ones, so one shift serves them
        // all: 0xFF21 less 0xFEE0 is 0x41, "A". The wide blank lies outside that range and is
        // handled on its own above.
        if (letter >= 0xFF01 && letter <= 0xFF5E) letter -= 0xFEE0;
    }
    return utf8::Encode(letters);
}

std::string TextToColorText(std::string_view text, std::string_view hex) {
    return fmt::format("<color=#{}>{}</color>", hex, text);
}

Color ParseHexToColor(std::string_view hex) { return ParseColor(fmt::format("#{}", hex)).value_or(kClear); }

std::int64_t Id1() {
    // The clock is read at the first call only, and later calls count on from there. The factor
    // leaves 100000 ids for each tick, so a later start of the program begins above the earlier
    // ids unless more were used or the clock was set back.
    static std::int64_t next = DeviceTime() * 100000;
    return next++;
}

bool CreateDirectory(const std::string& path) {
    std::error_code error;
    std::filesystem::create_directories(path, error);
    // The folder itself is asked, because create_directories also returns false when the folder
    // was there already. With the error code, a failure becomes false instead of an exception.
    return std::filesystem::is_directory(path, error);
}

bool FileExists(const std::string& path) {
    return CreateDirectory(files::Path(path).parent_path()) && files::Exists(path);
}

} // namespace game::MiscUtil
