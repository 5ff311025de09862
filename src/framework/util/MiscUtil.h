#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Math.h"
#include "framework/Namespace.h"

/// Small helpers that everybody uses. Here are those for texts and numbers; others stand in Chance.h, TimeTexts.h,
/// PlayerPreferences.h, objects/SceneObjects.h and, for rewards, with the tables.
namespace game::MiscUtil {

// --- Splitting -------------------------------------------------------------------------------------------------------

inline constexpr std::string_view leve1split = ",", leve2split = ";", leve3split = "-", leve4split = ":",
                                  leve5split = "~", leve6split = "\\|", leve7split = "_", level8split = "\\n",
                                  level9split = "&", level10split = "||", level11split = "{", level12split = "}",
                                  level13split = "\"", level14split = "=", level15split = "|";

/// Cuts at each character of the separator, after dropping one separator at the end. An empty text has no parts; "0"
/// is one like any other.
std::vector<std::string> ToArray(std::string_view text, std::string_view split);
// Cut a text into numbers in the same way. Blanks alone are no part, an empty part is 0, and one that is no number
// throws std::invalid_argument. Without a separator the text is one number.
std::vector<int> ToIntArray(std::string_view text, std::string_view split = {});
std::vector<std::int64_t> ToLongArray(std::string_view text, std::string_view split = {});
std::vector<float> ToFloatArray(std::string_view text, std::string_view split = {});
std::vector<double> ToDoubleArray(std::string_view text, std::string_view split = {});
/// The number behind the last separator. Throws when it is none.
float GetSplitValue(std::string_view text, char split);

/// The values with the separator, which may be empty, between them: BuildKey(";", 1001, 5) is "1001;5".
template <class... Rest>
std::string BuildKey(std::string_view split, const FormatValue& first, const Rest&... rest) {
    std::string key = ToText(first);
    (FormatValue(rest).AppendTo(key.append(split), {}), ...);
    return key;
}

// --- Texts for the player --------------------------------------------------------------------------------------------

inline bool IsEmpty(std::string_view text) { return text.empty(); }
/// A number rounded to a whole one, in groups of three digits: "1,234,568". Throws when the text is none.
std::string NumFormat(std::string_view number);
/// A fraction with exactly so many decimals: 0.1234 with 1 is "12.3 %".
std::string ToPercent(double fraction, int decimals);
/// "I" to "IX"; empty for any other number.
std::string NumberToRoma(int number);
/// A sprite tag for each digit.
std::string EmojiToNum(std::int64_t number);
/// Full-width letters, digits and signs as the plain ones.
std::string ToDBC(std::string_view text);

// Colours are six hexadecimal digits without "#".
std::string TextToColorText(std::string_view text, std::string_view hex);
inline std::string GetContentColor(std::string_view hex, std::string_view text) { return TextToColorText(text, hex); }
/// Reads a colour. A text that is no colour is clear.
Color ParseHexToColor(std::string_view hex);

// --- Others ----------------------------------------------------------------------------------------------------------

/// `part` divided by `whole`, or 0 when there is no whole.
inline float Share(double part, double whole) { return whole > 0 ? static_cast<float>(part / whole) : 0; }

/// A copy of any list, such as a repeated field of a message.
template <class List>
auto AsList(const List& array) {
    return std::vector(std::begin(array), std::end(array));
}

/// An id for something that the client makes itself: one more with each call.
std::int64_t Id1();

/// Whether the folder is there or could be made.
bool CreateDirectory(const std::string& path);
/// Makes the folder of the file on the way; false for a name without one.
bool FileExists(const std::string& path);

} // namespace game::MiscUtil
