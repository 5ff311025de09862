#pragma once
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

/// All texts are UTF-8, and everything that counts characters counts code points. Broken bytes never stop anything:
/// each broken piece counts and reads as one kReplacement.
namespace engine::utf8 {

inline constexpr char32_t kReplacement = 0xFFFD;

/// Takes the first code point off the text, which must not be empty.
char32_t Take(std::string_view& rest);
void Append(std::string& text, char32_t codePoint);

std::u32string Decode(std::string_view text);
/// What is no code point becomes kReplacement.
std::string Encode(std::u32string_view codePoints);

/// Whether there is no broken piece in it.
bool IsValid(std::string_view text);

int Count(std::string_view text);
/// Returns the first `count` code points, or all when there are fewer.
std::string_view First(std::string_view text, int count);
/// Returns `count` code points, beginning with number `start`. What lies outside the text is left out.
std::string_view Part(std::string_view text, int start, int count);

} // namespace engine::utf8

namespace engine {

/// Returns the text without the blanks, tabs and line breaks around it.
std::string_view Trimmed(std::string_view text);

/// Returns the text without the mark that some editors write before its first character.
std::string_view WithoutByteOrderMark(std::string_view text);

/// Returns the text with its ASCII letters in lower case.
std::string LowerCase(std::string_view text);
/// Compares ASCII letters without their case, everything else as it is.
bool EqualIgnoringCase(std::string_view a, std::string_view b);

/// Returns the parts between any of the separating characters, empty ones included, so there is at least one. They
/// refer to the text and must not outlive it.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators);

/// The name of a class without its namespaces.
std::string PlainName(const std::type_info& type);

} // namespace engine
