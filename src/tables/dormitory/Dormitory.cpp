/*
 * Registers the dormitory tables and holds the row lookups that need more than a cell: the level
 * that opens a room, a random status, and the condition of a memory.
 */
#include "tables/dormitory/Dormitory.h"

#include "framework/util/Chance.h"

namespace game {

static const bool kDormitoryTables =
    RegisterTables<DormitoryLevelExpCSVData, DormitoryRoomCSVData, ExperienceCSVData>();

const DormitoryLevelExpCSVDataInfo* DormitoryLevelExpCSVData::GetUnlock(int roomId) const {
    return Find([&](const auto& level) { return std::ranges::count(level.UnlockRoomIDInts(), roomId) > 0; });
}

std::string DormitoryRoomCSVDataInfo::RandStatus() const { return MiscUtil::RandomOf(*Status); }

std::optional<ICondition> ExperienceCSVDataInfo::Condition() const {
    // CONDITION_ALL counts as no condition, just like an empty cell, so callers get none for both.
    if (ActiveConditionTypes.IsEmpty() || *ActiveConditionTypes == pb::CONDITION_ALL) return {};
    // As a list of a table, "0" would be empty.
    return ICondition{*ActiveConditionTypes, ActiveParams.Text() == "0" ? Ints{0} : *ActiveParams};
}

} // namespace game
