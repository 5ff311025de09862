/*
 * Picks a random hint for a player's level, and searches texts for forbidden words. Both the words
 * and the text go through Lower, so that case makes no difference to the search.
 */
#include "tables/system/Words.h"

#include <locale>

#include "engine/base/Text.h"
#include "framework/util/Chance.h"

namespace game {

static const bool kWordsTables = RegisterTables<TipsCSVData, SensitiveWordCSVData, RandomNameCSVData>();

const TipsCSVDataInfo* TipsCSVData::Rand(int level) const {
    Rows fitting;
    for (const auto& tip : mDataInfoList()) {
        const Ints& range = tip.levelRange();
        // Both ends count, so a cell of 10_20 fits the levels 10 and 20 too. A hint with fewer
        // than two numbers fits nobody.
        if (range.size() >= 2 && range[0] <= level && level <= range[1]) fitting.push_back(&tip);
    }
    return MiscUtil::RandomOf(fitting);
}

/// The text in lower case, in every alphabet that has two cases.
static std::string Lower(std::string_view text) {
    static const std::locale kUnicode("C.UTF-8");
    // Works on whole code points, since a letter outside ASCII takes several bytes in UTF-8.
    auto letters = utf8::Decode(text);
    for (auto& letter : letters) letter = static_cast<char32_t>(std::tolower(static_cast<wchar_t>(letter), kUnicode));
    return utf8::Encode(letters);
}

bool SensitiveWordCSVData::OccursIn(std::string_view text) const {
    const auto& words = lowered_.Get([this] {
        Strings all;
        for (const auto& row : mDataInfoList())
            if (!row.Word.empty()) all.push_back(Lower(row.Word)); // an empty one would be part of every text
        return all;
    });
    // The text is lowered once, as the lambda is made, and not again for each word. A match within
    // a longer word counts: "cat" is found in "Concatenate".
    const auto occurs = [lower = Lower(text)](const auto& word) { return lower.find(word) != lower.npos; };
    return std::ranges::any_of(words, occurs);
}

} // namespace game
