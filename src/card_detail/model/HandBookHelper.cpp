/*
 * Turns unlock conditions into text for the player. GetConditionDisplay pairs each condition with
 * its parameter cell, ValuesOf picks the two values that condition's text needs, and the table
 * lookups replace ids by names where a row exists.
 */
#include "card_detail/model/HandBookHelper.h"

#include "engine/base/Numbers.h"
#include "framework/util/StringUtil.h"
#include "tables/cards/Card.h"
#include "tables/dormitory/Dormitory.h"
#include "tables/items/Item.h"
#include "tables/missions/SandTable.h"
#include "tables/roles/Role.h"
#include "tables/system/Localization.h"
#include "tables/system/Story.h"

namespace game::HandBookHelper {
namespace {

// PASS_CHAPTER divides its id by this and drops the remainder: 3005 gives chapter 3.
constexpr int kIdsPerChapter = 1000;

template <class Table>
const auto* RowOf(const std::string& id) {
    // Text that isn't a number is looked up as id 0.
    return Table::Instance().Lookup(ParseNumber<int>(id).value_or(0));
}

template <class Table>
std::string NameOrId(const std::string& id) {
    const auto* row = RowOf<Table>(id);
    return row ? std::string(row->Name) : id;
}

std::string UnitName(const std::string& unitType, const std::string& id) {
    // The type is compared as text, so anything but exactly "1" or "2" leaves the id as the name.
    if (unitType == "1") return NameOrId<CardCSVData>(id);
    if (unitType == "2") return NameOrId<RoleCSVData>(id);
    return id;
}

/// The values for the two placeholders of a condition's text.
std::pair<std::string, std::string> ValuesOf(std::string_view condition, std::string_view paramText) {
    auto p = StringUtil::ToStringArray(paramText, ',');
    // Guarantees that p[0] to p[2] exist below. Missing parameters become empty strings, and those
    // after the third are dropped.
    p.resize(3);
    if (condition == "PASS_MISSION") {
        const auto* mission = RowOf<SandTableMissionCSVData>(p[1]);
        return {mission ? mission->MissionName : p[1], ""};
    }
    if (condition == "PASS_CHAPTER") return {std::to_string(ParseNumber<int>(p[0]).value_or(0) / kIdsPerChapter), ""};
    if (condition == "COMPLETE_STORY") return {NameOrId<StoryCSVData>(p[0]), ""};
    if (condition == "EXPERIENCE_COMPLETE") return {NameOrId<ExperienceCSVData>(p[0]), ""};
    if (condition == "GET_UNIT_HISTORY") return {UnitName(p[0], p[1]), ""};
    // With "1,1001,5" the values are the name of card 1001 and "5".
    if (condition == "UNIT_LIKING_TO_LEVEL") return {UnitName(p[0], p[1]), p[2]};
    if (condition == "CARD_LEVEL_UP_HISTORY" || condition == "CARD_FETTER_RANK_HISTORY")
        return {NameOrId<CardCSVData>(p[0]), p[1]};
    if (condition == "GIVE_GIFT_COUNT_HISTORY") {
        const auto* gift = RowOf<ItemCSVData>(p[1]);
        // A gift id without a row is not shown as a number here: the text for any gift takes its
        // place.
        return {gift ? std::string(gift->Name) : LocalizationManager::GetLocalString("HANDBOOK_ANY_FIFT"), p[2]};
    }
    return {p[0], ""};
}

} // namespace

std::string GetConditionDisplay(std::span<const std::string> conditions, std::span<const std::string> params) {
    std::string text;
    for (size_t i = 0; i < conditions.size(); ++i) {
        // A condition without a parameter cell gets an empty one, so the two lists may differ in
        // length.
        const auto [first, second] = ValuesOf(conditions[i], i < params.size() ? params[i] : std::string());
        if (i > 0) text += ',';
        // The text key is built from the condition's name, so a new condition type needs its own
        // "HANDBOOK_" entry.
        text += LocalizationManager::GetFormatLocalString("HANDBOOK_" + conditions[i], first, second);
    }
    return text;
}

} // namespace game::HandBookHelper
