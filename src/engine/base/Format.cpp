/*
 * Fills placeholders such as "{0:F1}" with values. FormatWith walks the pattern, PlaceholderAt
 * splits a placeholder, and FormatValue::AppendTo chooses how to write by the kind of value.
 * Numbers with a style, except whole ones in hexadecimal, become a Decimal; AppendNumber turns the
 * style into a Layout, by which Append rounds and writes. Working on written digits lets whole
 * numbers and reals share this path. An unknown style or a placeholder without a value is no
 * error: the number is shown in full, or the braces stay.
 */
#include "engine/base/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <optional>

#include "engine/base/Numbers.h"

namespace engine {
namespace {

/// Texts come from outside, so the number of digits that they can ask for has a limit.
constexpr int kMostDigits = 99;

/// A number written out: its digits, and how many of them stand before the point (fewer than none for 0.001).
struct Decimal {
    bool negative = false;
    std::string digits;
    // 12.5 has the digits "125" and 2 before the point; 0.001 has "1" and -2.
    int before = 0;

    // Places outside the digits read as 0 on both sides, so that padding and dropped zeros needn't
    // be stored.
    char At(int place) const {
        return place >= 0 && place < static_cast<int>(digits.size()) ? digits[static_cast<size_t>(place)] : '0';
    }

    // Rounds halves away from zero, as the sign is kept apart: 2.5 without decimals gives 3. For
    // 1.99 with one decimal, kept is 2 and the 9 there rounds up; the 9 before it is dropped and
    // the 1 becomes 2, with At supplying the 0 of 2.0.
    void Round(int decimals) {
        const int kept = before + decimals;
        if (kept >= static_cast<int>(digits.size())) return;
        const bool up = At(kept) >= '5';
        digits.resize(static_cast<size_t>(std::max(kept, 0)));
        if (!up) return;
        while (!digits.empty() && digits.back() == '9') digits.pop_back();
        if (!digits.empty()) {
            ++digits.back();
        } else {
            // 9.99 becomes 10.0, and 0.006 becomes 0.01
            digits.push_back('1');
            ++before;
        }
    }
};

// Needs a finite value, as others are written without an exponent. 12.5 comes as "1.25e+01", which
// gives the digits "125", exponent 1 and so 2 before the point. to_chars writes the shortest
// digits for the type, so a float 0.1 yields just "1".
template <class Real>
Decimal WrittenOut(Real value) {
    char text[64];
    const auto end = std::to_chars(text, text + sizeof text, std::abs(value), std::chars_format::scientific).ptr;
    const std::string_view all(text, static_cast<size_t>(end - text));
    const auto exponentAt = all.find('e');
    Decimal number{std::signbit(value), std::string(all.substr(0, exponentAt))};
    std::erase(number.digits, '.');
    auto exponent = all.substr(exponentAt + 1);
    // from_chars accepts no plus sign.
    if (exponent.starts_with('+')) exponent.remove_prefix(1);
    std::from_chars(exponent.data(), exponent.data() + exponent.size(), number.before);
    ++number.before;
    return number;
}

/// Where digits stand in a text.
struct Layout {
    int before = 1, leastDecimals = 0, mostDecimals = 0;
    bool groups = false;
};

void Append(std::string& text, Decimal number, const Layout& layout) {
    number.Round(layout.mostDecimals);
    // Zeros at the end go, down to leastDecimals: 1.5 with "0.##" is left with one decimal.
    int decimals = layout.mostDecimals;
    while (decimals > layout.leastDecimals && number.At(number.before + decimals - 1) == '0') --decimals;
    // Tested after rounding, so that -0.001 with two decimals becomes "0.00" without a minus.
    if (number.negative && number.digits.find_first_not_of('0') != std::string::npos) text += '-';

    // A 0 in front of the point stands only where the layout wants it.
    const bool whole = number.before > 0 && number.digits.find_first_not_of('0') != std::string::npos;
    const int before = std::max(whole ? number.before : 0, layout.before);
    for (int left = before; left > 0; --left) {
        text += number.At(number.before - left);
        // `left` counts the digits up to the point, this one included: 1234567 gets commas at 7
        // and 4, but none at 1.
        if (layout.groups && left % 3 == 1 && left > 1) text += ',';
    }
    if (decimals > 0) text += '.';
    for (int i = 0; i < decimals; ++i) text += number.At(number.before + i);
}

/// "0.##" and its like; what stands around the digits is kept.
void AppendByPattern(std::string& text, Decimal number, std::string_view style) {
    constexpr std::string_view kMarks = "0#,.";
    // The style must contain a 0 or a #, or both would be npos; AppendNumber makes sure of it.
    const auto first = style.find_first_of("0#"), last = style.find_last_of("0#");
    auto start = first;
    while (start > 0 && kMarks.find(style[start - 1]) != kMarks.npos) --start;
    const auto digits = style.substr(start, last + 1 - start);
    const auto point = digits.find('.');
    const auto whole = digits.substr(0, point);
    const auto decimals = point == digits.npos ? std::string_view() : digits.substr(point + 1);

    Layout layout;
    const auto firstZero = whole.find('0');
    // Counts from the first 0 on, without commas: "#,##0" wants at least one digit, "0,000" four.
    layout.before =
        firstZero == whole.npos
            ? 0
            : static_cast<int>(std::ranges::count_if(whole.substr(firstZero), [](char c) { return c != ','; }));
    layout.groups = whole.find(',') != whole.npos;
    layout.mostDecimals = std::min(kMostDigits, static_cast<int>(decimals.size()));
    // Without a 0, rfind gives npos, and the + 1 wraps it around to 0.
    layout.leastDecimals = std::min(kMostDigits, static_cast<int>(decimals.rfind('0') + 1));
    text += style.substr(0, start);
    Append(text, std::move(number), layout);
    text += style.substr(last + 1);
}

/// Splits "D2" into its letter and its number. No letter when it is nothing of that kind.
std::pair<char, int> LetterStyle(std::string_view style) {
    if (style.empty() || std::string_view("DdFfNnXx").find(style[0]) == std::string_view::npos) return {};
    // Stays -1 for a letter alone, so that callers can choose their own default. "D2x", or a
    // number too large for an int, counts as no letter style.
    int digits = -1;
    const char* end = style.data() + style.size();
    if (style.size() > 1) {
        const auto parsed = std::from_chars(style.data() + 1, end, digits);
        if (parsed.ec != std::errc() || parsed.ptr != end || digits < 0) return {};
    }
    return {style[0], std::min(digits, kMostDigits)};
}

void AppendNumber(std::string& text, const Decimal& number, std::string_view style) {
    const auto [letter, digits] = LetterStyle(style);
    switch (letter) {
        case 'D':
        case 'd':
            return Append(text, number, {.before = std::max(digits, 1)});
        case 'F':
        case 'f':
        case 'N':
        case 'n': {
            const int decimals = digits < 0 ? 2 : digits;
            return Append(text, number, {1, decimals, decimals, letter == 'N' || letter == 'n'});
        }
        default:
            if (style.find_first_of("0#") != style.npos) return AppendByPattern(text, number, style);
            // An unknown style shows all digits.
            const int decimals = std::max(0, static_cast<int>(number.digits.size()) - number.before);
            return Append(text, number, {1, 0, decimals, false});
    }
}

struct Placeholder {
    size_t index = 0;
    std::string_view style;
    size_t length = 0;
};

/// The placeholder that the text begins with: "{", digits, perhaps ":" and a style, "}".
std::optional<Placeholder> PlaceholderAt(std::string_view text) {
    // In "{0:F1} left" the brace closes at 5, which gives index 0, style "F1" and length 6. The
    // text must not be empty.
    const auto close = text.find('}');
    if (text[0] != '{' || close == text.npos) return {};
    const auto inner = text.substr(1, close - 1);
    const auto colon = inner.find(':');
    const auto index = ParseNumber<size_t>(inner.substr(0, colon));
    if (!index) return {};
    return Placeholder{*index, colon == inner.npos ? std::string_view() : inner.substr(colon + 1), close + 1};
}

} // namespace

void FormatValue::AppendTo(std::string& text, std::string_view style) const {
    if (letter_) {
        text += letter_;
    } else if (const auto* part = std::get_if<std::string_view>(&value_)) {
        text += *part;
    } else if (const auto* whole = std::get_if<Whole>(&value_)) {
        const auto [letter, digits] = LetterStyle(style);
        // Hexadecimal is written from `bits`; the other styles use `size`, with the sign from
        // `negative`.
        if (letter == 'X' || letter == 'x') {
            text += letter == 'X' ? fmt::format("{:0{}X}", whole->bits, std::max(digits, 1))
                                  : fmt::format("{:0{}x}", whole->bits, std::max(digits, 1));
        } else if (style.empty()) {
            text += fmt::format("{}{}", whole->negative ? "-" : "", whole->size);
        } else {
            const auto all = fmt::format("{}", whole->size);
            AppendNumber(text, {whole->negative, all, static_cast<int>(all.size())}, style);
        }
    } else {
        const auto append = [&](auto value) {
            // Infinity and NaN have no digits to lay out, so they ignore the style. The comparison
            // with 0 below takes the minus from -0.0.
            if (style.empty() || !std::isfinite(value)) {
                text += fmt::format("{}", value == 0 ? 0 : value);
            } else {
                AppendNumber(text, WrittenOut(value), style);
            }
        };
        if (const auto* single = std::get_if<float>(&value_)) return append(*single);
        append(std::get<double>(value_));
    }
}

std::string FormatWith(std::string_view pattern, std::span<const FormatValue> values) {
    std::string text;
    while (!pattern.empty()) {
        const auto brace = pattern.find_first_of("{}");
        text += pattern.substr(0, brace);
        if (brace == pattern.npos) break;
        pattern.remove_prefix(brace);
        // Doubled braces are tested before placeholders, so "{{0}}" gives "{0}" and no value.
        if (pattern.size() > 1 && pattern[1] == pattern[0]) {
            text += pattern[0];
            pattern.remove_prefix(2);
            continue;
        }
        const auto placeholder = PlaceholderAt(pattern);
        if (placeholder && placeholder->index < values.size()) {
            values[placeholder->index].AppendTo(text, placeholder->style);
            pattern.remove_prefix(placeholder->length);
        } else {
            // Keeps the brace and goes on right behind it: with 3 as the only value, "{0} of {5}"
            // becomes "3 of {5}".
            text += pattern[0];
            pattern.remove_prefix(1);
        }
    }
    return text;
}

} // namespace engine
