/*
 * Registers the tables of locked features and jump targets, and parses the numbers of a jump.
 */
#include "tables/system/Features.h"

#include "framework/util/StringUtil.h"

namespace game {

static const bool kFeaturesTables = RegisterTables<ModelConditionCSVData, SourceCSVData>();

Ints SourceCSVDataInfo::Arguments() const {
    std::string numbers = Params;
    std::ranges::replace(numbers, ';', ',');
    // Only the whole text "0" means none; "0;5" still yields 0 and 5.
    return numbers == "0" ? Ints() : StringUtil::ToIntArray(numbers, ',');
}

} // namespace game
