/*
 * Registers the text table and looks up texts by key, with a visible substitute for a missing one.
 */
#include "tables/system/Localization.h"

namespace game {

static const bool kLocalizationTables = RegisterTables<LocalizationCSVData>();

namespace LocalizationManager {
namespace {

std::string TextOf(std::string_view key, bool needError) {
    const auto* row = LocalizationCSVData::Instance().getInfoByID(key, needError);
    return row ? row->LocalTxt : fmt::format("#{}#", key);
}

} // namespace

std::string GetLocalString(std::string_view key) { return TextOf(key, false); }

// The lookup here asks for an error on a missing key, unlike GetLocalString.
std::string GetFormatLocalString(std::string_view key, std::span<const FormatValue> values) {
    // The values go in first, so the later replacements reach them too. "\\t" is a backslash and a
    // t, not a tab.
    return Replaced(Replaced(FormatWith(TextOf(key, true), values), "@", "\n"), "\\t", "\t");
}

std::string FixedText(std::string_view text) {
    const auto* translated = LocalizationCSVData::Instance().Lookup(text);
    return translated ? translated->LocalTxt : std::string(text);
}

} // namespace LocalizationManager
} // namespace game
