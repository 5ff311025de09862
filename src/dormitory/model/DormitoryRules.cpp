/*
 * Works out what the dormitory pages show from the tables, the player's data and the records of
 * DormitoryManager. The functions keep no state and change none, so each call reflects the present
 * moment. HeadsOfRoom builds on FirstTaskOfRoom, WithTaskCount on TaskTarget, and PhraseOfUnit on
 * IsRoleUnit.
 */
#include "dormitory/model/DormitoryRules.h"

#include <algorithm>

#include "dormitory/model/DormitoryManager.h"
#include "engine/base/Numbers.h"
#include "framework/util/Chance.h"
#include "player/model/PlayerDataManager.h"
#include "tables/roles/Role.h"
#include "tables/system/Discrete.h"

namespace game {

std::string DormitoryConstant(std::string_view key) {
    const auto* row = DiscreteCSVData::Instance().getInfoByID(key);
    return row ? row->Value : "";
}

// A text that is not a number also gives 0, so the result does not tell a missing value from a
// real 0.
int DormitoryNumber(std::string_view key) { return ParseNumber<int>(DormitoryConstant(key)).value_or(0); }

std::array<DailyQuestRatioData, 5> TaskOdds(const DormitoryLevelExpCSVDataInfo& level,
                                            const DormitoryLevelExpCSVDataInfo* before) {
    const auto ratiosOf = [](const DormitoryLevelExpCSVDataInfo& row) {
        // The table lists qualities 5 to 2, and quality 1 gets what is left of 10000. Rates of
        // 500, 1000, 2000 and 3000 add up to 6500 and leave 3500.
        const int listed = row.MissionRateRank5 + row.MissionRateRank4 + row.MissionRateRank3 + row.MissionRateRank2;
        return std::array{row.MissionRateRank5, row.MissionRateRank4, row.MissionRateRank3, row.MissionRateRank2,
                          MiscUtil::RANDOM_DENOMINATOR - listed};
    };
    const auto now = ratiosOf(level), old = before ? ratiosOf(*before) : std::array<int, 5>{};
    std::array<DailyQuestRatioData, 5> odds;
    for (int i = 0; i < 5; ++i) odds[i] = {5 - i, now[i], now[i] - old[i]};
    return odds;
}

float LevelProgress::Share() const { return top ? 1 : std::clamp(MiscUtil::Share(gathered, span), 0.f, 1.f); }

LevelProgress ProsperityProgress(int level) {
    const auto& levels = DormitoryLevelExpCSVData::Instance();
    const auto* row = levels.getInfoByID(level);
    if (!row) return {};
    // A missing next row is the normal sign of the highest level.
    const auto* next = levels.Lookup(level + 1);
    if (!next) return {.top = true};
    const int prosperity = PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_PROSPERITY);
    // Exp counts from the start, not from the level before. With 250 points and rows at 100 and
    // 300, 150 of 200 are gathered. Exp is widened before it is negated, so the negation cannot
    // overflow.
    return {ClampedSum(prosperity, -std::int64_t{row->Exp}), next->Exp - row->Exp};
}

int TaskTarget(const DormitoryTask& task) {
    const auto* row = DailyQuestCSVData::Instance().Lookup(task.TaskId);
    return row ? row->ConditionParams->target : 0;
}

std::string WithTaskCount(std::string_view text, const DormitoryTask& task) {
    using MiscUtil::GetContentColor;
    const int target = TaskTarget(task);
    return task.Status == pb::TASK_FINISH
               ? GetContentColor("47ba55", fmt::format("{}({}/{})", text, task.Progress, target))
               : fmt::format("{}({}/{})", text, GetContentColor("ff5a5a", std::to_string(task.Progress)), target);
}

std::optional<DormitoryTask> FirstTaskOfRoom(int roomId) {
    // The sorted list puts the highest status first and then the highest quality, so the first
    // match is the one to show.
    for (const auto& task : DormitoryManager::Instance().TaskList(true))
        if (task.RoomId == roomId) return task;
    return {};
}

RoomHeads HeadsOfRoom(int roomId) {
    const auto& dormitory = DormitoryManager::Instance();
    const auto* room = dormitory.GetDormitoryRoom(roomId);
    RoomHeads heads;
    if (room && room->UnitId) heads.station = RoomHead{room->UnitId, true};
    // The room's task is shown even while the room is locked. If its unit is also stationed here,
    // the task joins that head instead of showing the unit twice.
    if (const auto task = FirstTaskOfRoom(roomId); task && task->UnitId) {
        if (heads.station && heads.station->unitId == task->UnitId)
            heads.station->task = task;
        else
            heads.guests.push_back({task->UnitId, false, task});
    }
    if (room)
        for (const Npc& visitor : dormitory.GetNpcs(roomId)) heads.guests.push_back({visitor.UnitId});
    return heads;
}

float TurnAngle(DormitoryStatus from, DormitoryStatus to) {
    // Takes the short way round the ring of four. From 1 to 4 is 3 steps, which becomes -1 and so
    // -90 degrees instead of 270. Half turns that start from an even area change their sign: 1 to
    // 3 gives 180, but 2 to 4 gives -180.
    int steps = static_cast<int>(to) - static_cast<int>(from);
    if (std::abs(steps) == 3)
        steps /= -3;
    else if (std::abs(steps) == 2 && static_cast<int>(from) % 2 == 0)
        steps = -steps;
    return 90.f * static_cast<float>(steps);
}

bool IsRoleUnit(int unitId) { return RoleCSVData::Instance().Lookup(unitId); }

const DialogueCSVDataInfo* PhraseOfUnit(DialogType type, int unitId) {
    // Any id without a role row is taken for a card here.
    const auto unitType = IsRoleUnit(unitId) ? pb::UNIT_TYPE_ROLE : pb::UNIT_TYPE_CARD;
    const auto* phrase = DialogueCSVData::Instance().randPhrase(type, unitType, unitId);
    if (!phrase)
        log::Error("DialogueCSVDataInfo not exsit, type={},unittype={},unitId={}", static_cast<int>(type),
                   pb::EnumName(unitType), unitId);
    return phrase;
}

} // namespace game
