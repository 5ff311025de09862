/*
 * Reads and writes UTF-8 one code point at a time, with helpers for blanks, ASCII case, splitting
 * and class names. Decode, IsValid, Count, First and, through it, Part step through a text with
 * Take, so they agree on what a broken piece is and where the next one starts. Append goes the
 * other way and serves Encode. Functions that return views copy nothing, so the text has to
 * outlive the result.
 */
#include "engine/base/Text.h"

#include <algorithm>
#include <cstdlib>
#include <cxxabi.h>
#include <memory>

namespace engine::utf8 {
namespace {

constexpr bool IsCodePoint(char32_t c) { return c < 0xD800 || (c > 0xDFFF && c <= 0x10FFFF); }

/// Bytes that the first byte announces, and the range of the second one that keeps the value short and valid.
struct Lead {
    int length;
    int low, high;
};

// A length of 0 marks a byte that can't begin anything: 0x80 to 0xBF only continue, 0xC0 and 0xC1
// would spell ASCII in two bytes, and above 0xF4 the value would pass 0x10FFFF.
constexpr Lead LeadOf(unsigned char byte) {
    if (byte < 0x80) return {1, 0, 0};
    if (byte < 0xC2 || byte > 0xF4) return {0, 0, 0};
    if (byte < 0xE0) return {2, 0x80, 0xBF};
    // After 0xE0 a second byte below 0xA0 would spell a value that fits two bytes, and after 0xED
    // one above 0x9F would give a surrogate.
    if (byte < 0xF0) return {3, byte == 0xE0 ? 0xA0 : 0x80, byte == 0xED ? 0x9F : 0xBF};
    return {4, byte == 0xF0 ? 0x90 : 0x80, byte == 0xF4 ? 0x8F : 0xBF};
}

} // namespace

char32_t Take(std::string_view& rest) {
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(rest[i]); };
    auto [length, low, high] = LeadOf(byte(0));
    if (length < 2) {
        const char32_t value = length ? byte(0) : kReplacement;
        rest.remove_prefix(1);
        return value;
    }
    // Keeps the value bits of the first byte, by the mask 0x1F, 0x0F or 0x07 for two, three or
    // four bytes. E2 82 AC starts as 2, becomes 0x82 and ends as 0x20AC.
    char32_t value = byte(0) & (0x7F >> length);
    for (size_t i = 1; i < static_cast<size_t>(length); ++i) {
        if (i >= rest.size() || byte(i) < low || byte(i) > high) {
            // Drops only the bytes that fitted, since the one that didn't may begin the next
            // character: E2 82 41 reads as kReplacement and then A.
            rest.remove_prefix(i);
            return kReplacement;
        }
        value = value << 6 | (byte(i) & 0x3F);
        low = 0x80, high = 0xBF;
    }
    rest.remove_prefix(static_cast<size_t>(length));
    return value;
}

void Append(std::string& text, char32_t c) {
    if (!IsCodePoint(c)) c = kReplacement;
    const auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
    if (c < 0x80) return add(c);
    if (c < 0x800) {
        add(0xC0 | c >> 6);
    } else if (c < 0x10000) {
        add(0xE0 | c >> 12);
        add(0x80 | (c >> 6 & 0x3F));
    } else {
        add(0xF0 | c >> 18);
        add(0x80 | (c >> 12 & 0x3F));
        add(0x80 | (c >> 6 & 0x3F));
    }
    add(0x80 | (c & 0x3F));
}

std::u32string Decode(std::string_view text) {
    std::u32string codePoints;
    codePoints.reserve(text.size());
    while (!text.empty()) codePoints += Take(text);
    return codePoints;
}

std::string Encode(std::u32string_view codePoints) {
    std::string text;
    text.reserve(codePoints.size());
    for (const auto codePoint : codePoints) Append(text, codePoint);
    return text;
}

bool IsValid(std::string_view text) {
    while (!text.empty()) {
        const auto before = text;
        // A kReplacement properly written in the text decodes to the same value, so only its bytes
        // tell it from a broken piece.
        if (Take(text) == kReplacement && !before.starts_with("\uFFFD")) return false;
    }
    return true;
}

int Count(std::string_view text) {
    int count = 0;
    for (; !text.empty(); ++count) Take(text);
    return count;
}

std::string_view First(std::string_view text, int count) {
    auto rest = text;
    while (count-- > 0 && !rest.empty()) Take(rest);
    return text.substr(0, text.size() - rest.size());
}

std::string_view Part(std::string_view text, int start, int count) {
    // The places before the text use up the count: start -2 with count 5 leaves the first 3.
    if (start < 0) {
        // In wide numbers, since callers pass "all the rest" as the largest int.
        count = static_cast<int>(std::max<long long>(0, 0LL + count + start));
        start = 0;
    }
    return First(text.substr(First(text, start).size()), count);
}

} // namespace engine::utf8

namespace engine {
namespace {

char ToLower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }

} // namespace

std::string_view Trimmed(std::string_view text) {
    const auto isBlank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
    return text;
}

std::string_view WithoutByteOrderMark(std::string_view text) {
    constexpr std::string_view kMark = "\xEF\xBB\xBF";
    return text.starts_with(kMark) ? text.substr(kMark.size()) : text;
}

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    std::ranges::transform(lower, lower.begin(), ToLower);
    return lower;
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, ToLower, ToLower);
}

std::vector<std::string_view> Split(std::string_view text, std::string_view separators) {
    std::vector<std::string_view> parts;
    // "a,,b" split at commas gives a, an empty part and b. What follows the last separator is
    // added after the loop, even when it is empty.
    for (size_t end; (end = text.find_first_of(separators)) != text.npos; text.remove_prefix(end + 1))
        parts.push_back(text.substr(0, end));
    parts.push_back(text);
    return parts;
}

std::string PlainName(const std::type_info& type) {
    const std::unique_ptr<char, void (*)(void*)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                      std::free);
    std::string name = full ? full.get() : type.name();
    // Namespaces end before the arguments of a template begin.
    const auto colons = name.rfind("::", name.find('<'));
    // a::B<c::D> becomes B<c::D>.
    return colons == std::string::npos ? name : name.substr(colons + 2);
}

} // namespace engine
