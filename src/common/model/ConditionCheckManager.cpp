/*
 * Decides whether conditions from the tables are met, such as a passed mission or an owned unit.
 * CheckCondition pairs type names with parameter texts, Parse turns each text into numbers, and
 * Check hands these to the matching entry of kCheckers. That table is the one place that ties a
 * type to its test and to how many numbers it needs. The tests keep no state of their own and ask
 * the managers afresh each time.
 */
#include "common/model/ConditionCheckManager.h"

#include "card_detail/model/HandBookManager.h"
#include "cards/model/CardManager.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/util/MiscUtil.h"
#include "missions/model/DungeonManager.h"
#include "missions/model/SandTableManager.h"
#include "missions/model/StoryManager.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/RoleManager.h"

namespace game::ConditionCheckManager {
namespace {

// Kinds other than these four are refused before the cast. A mission that is not found counts as
// not passed.
bool PassedMission(int kind, int missionId) {
    if (kind != pb::DUNGEON_SANDTABLE && kind != pb::DUNGEON_DAILY && kind != pb::DUNGEON_LINE &&
        kind != pb::DUNGEON_EXP_DUNGEON)
        return false;
    const auto mission = DungeonManager::GetMission(static_cast<pb::DungeonType>(kind), missionId);
    return mission && mission->Status == pb::MISSION_STATUS_FINISH;
}

bool OwnsUnit(int unitType, int unitId) {
    if (unitType == pb::UNIT_TYPE_ROLE) return RoleManager::Instance().GetRoleByDefId(unitId) != nullptr;
    return unitType == pb::UNIT_TYPE_CARD && CardManager::Instance().ExitCard(unitId);
}

// A role that the player does not own fails at any level, even 0. For a card there is no test of
// ownership here: the level that GetCardLiking reports decides.
bool LikingReached(int unitType, int unitId, int level) {
    if (unitType == pb::UNIT_TYPE_CARD) return CardManager::Instance().GetCardLiking(unitId).LikingLv >= level;
    if (unitType != pb::UNIT_TYPE_ROLE) return level <= -1; // what has no liking counts as -1
    const auto role = RoleManager::Instance().GetRoleByDefId(unitId);
    return role && role->LikingLv >= level;
}

bool CompletedExperience(int experienceId) {
    const auto* experience = DormitoryManager::Instance().GetExperience(experienceId);
    return experience && experience->Complete;
}

bool CompletedStory(int storyId) {
    const auto* story = StoryManager::Instance().GetStory(storyId);
    return story && story->Status == pb::STORY_STATUS_COMPLETE;
}

// Either record is enough. The handbook is asked by id alone, and `unitType` matters only for what
// is owned now.
bool EverOwnedUnit(int unitType, int unitId) {
    return HandBookManager::Instance().GetHistoryUnitByUnitId(unitId) || OwnsUnit(unitType, unitId);
}

// `holds` reads its numbers by index without checking, so `numbers` must be at least the highest
// index used plus one. Check compares the count before it calls.
struct Checker {
    pb::ConditionType type;
    /// How many numbers it reads.
    size_t numbers;
    bool (*holds)(const Ints& n);
};

constexpr Checker kCheckers[] = {
    {pb::PASS_MISSION, 2, [](const Ints& n) { return PassedMission(n[0], n[1]); }},
    {pb::GET_UNIT, 2, [](const Ints& n) { return OwnsUnit(n[0], n[1]); }},
    {pb::UNIT_LIKING_TO_LEVEL, 3, [](const Ints& n) { return LikingReached(n[0], n[1], n[2]); }},
    {pb::UNIT_DORMITORY_TO_LEVEL, 1,
     [](const Ints& n) { return DormitoryManager::Instance().PrrosperityLv() >= n[0]; }},
    {pb::PLAYER_TO_LEVEL, 1, [](const Ints& n) { return PlayerDataManager::Instance().Level >= n[0]; }},
    {pb::EXPERIENCE_COMPLETE, 1, [](const Ints& n) { return CompletedExperience(n[0]); }},
    {pb::PASS_CHAPTER, 1, [](const Ints& n) { return SandTableManager::Instance().ChapterPassed(n[0]); }},
    {pb::CARD_LEVEL_UP_HISTORY, 2,
     [](const Ints& n) { return HandBookManager::Instance().CheckCardLevelUpCondition(n[0], n[1]); }},
    {pb::COMPLETE_STORY, 1, [](const Ints& n) { return CompletedStory(n[0]); }},
    {pb::CARD_FETTER_RANK_HISTORY, 2,
     [](const Ints& n) { return HandBookManager::Instance().CheckCardFetterLvCondtion(n[0], n[1]); }},
    {pb::GIVE_GIFT_COUNT_HISTORY, 2,
     [](const Ints& n) { return HandBookManager::Instance().CheckGiftCountCondition(n[0], n[1]); }},
    {pb::GET_UNIT_HISTORY, 2, [](const Ints& n) { return EverOwnedUnit(n[0], n[1]); }},
};

// Null means that the type has no test, which Parse and Check each handle in their own way.
const Checker* CheckerOf(pb::ConditionType type) {
    const auto* found = std::ranges::find(kCheckers, type, &Checker::type);
    return found == std::end(kCheckers) ? nullptr : found;
}

} // namespace

// For PASS_MISSION the text "2,105" gives the numbers 2 and 105. With "2" alone the second is
// missing, so an error is logged and nothing is returned. Pieces beyond the needed count are
// ignored. A type without a checker yields a condition with no numbers, not a failure.
std::optional<ICondition> Parse(pb::ConditionType type, std::string_view param) {
    ICondition condition{type};
    const Checker* checker = CheckerOf(type);
    const Strings pieces = MiscUtil::ToArray(param, ",");
    for (size_t i = 0; checker && i < checker->numbers; ++i) {
        auto number = i < pieces.size() ? ParseNumber<int>(pieces[i]) : std::nullopt;
        // For this type alone a blank piece means level 0. A piece that is absent altogether still
        // fails.
        if (type == pb::UNIT_DORMITORY_TO_LEVEL && i < pieces.size() && pieces[i].empty()) number = 0;
        if (!number) {
            log::Error("the condition {} needs {} numbers, and has \"{}\"", pb::EnumName(type), checker->numbers,
                       param);
            return {};
        }
        condition.Params.push_back(*number);
    }
    return condition;
}

// Parse already delivers the right count, but an ICondition can also be filled by hand, and too
// few numbers then mean not met. A type without a checker is logged and counts as met, so it does
// not block the player.
bool Check(const ICondition& condition) {
    if (const Checker* checker = CheckerOf(condition.Type))
        return condition.Params.size() >= checker->numbers && checker->holds(condition.Params);
    log::Error("条件判断{}还没有实现", pb::EnumName(condition.Type));
    return true;
}

// All parameters must hold, and the first that fails ends the check. The loop runs over `param`:
// with two conditions and one parameter just the first condition is tested, while a parameter
// without a condition gives false. If either list is empty the answer is false, so callers must
// treat "no condition" themselves.
bool CheckCondition(const Strings& condition, const Strings& param) {
    if (condition.empty() || param.empty()) return false;
    for (size_t i = 0; i < param.size(); ++i) {
        pb::ConditionType type{};
        if (i >= condition.size() || !pb::ConditionType_Parse(condition[i], &type)) {
            log::Error("the numbers \"{}\" belong to no known condition", param[i]);
            return false;
        }
        // A text that cannot be parsed counts as not met, in contrast to a known type that has no
        // checker.
        if (const auto parsed = Parse(type, param[i]); !parsed || !Check(*parsed)) return false;
    }
    return true;
}

} // namespace game::ConditionCheckManager
