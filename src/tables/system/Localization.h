#pragma once
#include <span>

#include "engine/base/Format.h"
#include "tables/core/CsvTable.h"

namespace game {

/// Every text that the player reads, by its key.
struct LocalizationCSVDataInfo {
    std::string ID;
    std::string LocalTxt;
    TABLE_COLUMNS(ID, LocalTxt)
};
class LocalizationCSVData final : public CsvTable<LocalizationCSVData, LocalizationCSVDataInfo> {};

/// A key without a text reads as itself between two "#".
namespace LocalizationManager {

std::string GetLocalString(std::string_view key);

/// For a Chinese text that stands in the code: returns its translation if the table has one, else the text itself.
std::string FixedText(std::string_view text);

/// Returns the text with the values in the places of {0}, {1} and so on. Then "@" breaks the line and \t is a tab, in
/// the values too.
std::string GetFormatLocalString(std::string_view key, std::span<const FormatValue> values);
template <std::convertible_to<FormatValue>... Values>
std::string GetFormatLocalString(std::string_view key, const Values&... values) {
    return GetFormatLocalString(key, std::array<FormatValue, sizeof...(Values)>{FormatValue(values)...});
}

} // namespace LocalizationManager
} // namespace game
