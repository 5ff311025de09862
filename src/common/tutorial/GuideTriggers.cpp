// The functions of PlayerGuideUtil that tell whether a step of the tutorial is due.
#include "activities/Open.h"
#include "activities/model/ActivityManager.h"
#include "battle/BattleManager.h"
#include "battle/BattleUtil.h"
#include "battle/phases/BattleStateMachine.h"
#include "battle/record/BattleCaches.h"
#include "battle/record/BattleResultManager.h"
#include "cards/model/CardManager.h"
#include "common/model/ModelManager.h"
#include "common/model/PlayerGuideManager.h"
#include "common/tutorial/PlayerGuideUtil.h"
#include "missions/model/DungeonManager.h"
#include "player/Open.h"
#include "player/model/PlayerDataManager.h"

namespace game::PlayerGuideUtil {
namespace {

// The first number of a condition. PlayersRound and EnemiesRound must stay 2 and 3, since
// CheckWellen compares that number with the camp plus one.
enum class Trigger {
    NoSkillPlays = 1,
    PlayersRound,
    EnemiesRound,
    AnyRound,
    MapMission,
    CardLevel,
    CityTakesTouches,
    TrialIsOpen,
    PlayerLevel,
    NoCardIsJoining,
    PageValue,
    FeatureIsOpen,
    ActivityRuns,
    LineFight,
    MazeFight,
    DailyFight,
};

int NumberAt(const Ints& trigger, size_t place, int otherwise) {
    return place < trigger.size() ? trigger[place] : otherwise;
}

// The phase is asked only of a battle that runs.
bool RoundIsRunning() { return Battle().Running() && Battle().StateMachine().Phase() == BattleStatePhase::CIRCLE; }

// Reads trigger[1] unchecked, so callers first make sure that there is a second number. The third
// is the status wanted, and finished when it is left out. The status has to match exactly, and an
// unknown mission fails.
bool MissionHasStatus(pb::DungeonType dungeon, const Ints& trigger) {
    const auto mission = DungeonManager::GetMission(dungeon, trigger[1]);
    return mission && mission->Status == NumberAt(trigger, 2, pb::MISSION_STATUS_FINISH);
}

bool IsFoughtMission(int missionId) { return BattleGlobalCacheManager::Instance().MissionId == missionId; }

// {15, id} asks only that this maze mission is the one in the cache. {15, id, 2} also asks for a
// win, and any other third number is the same as none.
bool IsMazeFight(const Ints& trigger) {
    constexpr int kMustBeWon = 2;
    return BattleGlobalCacheManager::Instance().DungeonType == pb::DUNGEON_MARZE && IsFoughtMission(trigger[1]) &&
           (NumberAt(trigger, 2, 1) != kMustBeWon || BattleResultManager::Instance().isWin);
}

bool TriggerHolds(const Ints& trigger, Ref<UIBase> ui) {
    if (trigger.empty()) return false;
    const bool hasValue = trigger.size() > 1;
    const int value = NumberAt(trigger, 1, 0);
    switch (static_cast<Trigger>(trigger[0])) {
        case Trigger::NoSkillPlays:
            // Outside a battle this holds at once.
            return !Battle().Running() || BattleUtil::CheckNoneSkillPlay();
        case Trigger::PlayersRound:
        case Trigger::EnemiesRound:
            return CheckWellen(trigger);
        case Trigger::AnyRound:
            // Without a second number any wave will do. A 0 is compared like other values here,
            // while CheckWellen takes it as any wave.
            return RoundIsRunning() && (!hasValue || Board().CurWellenIndex == value);
        case Trigger::MapMission:
            return hasValue && MissionHasStatus(pb::DUNGEON_SANDTABLE, trigger);
        case Trigger::CardLevel:
            return trigger.size() > 2 && CardManager::Instance().CheckCardLevel(value, trigger[2]);
        case Trigger::CityTakesTouches:
            return CityTakesTouches();
        case Trigger::TrialIsOpen:
            return MoveToOpenTrial();
        case Trigger::PlayerLevel:
            return hasValue && PlayerDataManager::Instance().Level >= value;
        case Trigger::NoCardIsJoining:
            return PlayerGuideManager::Instance().ConstructCard == 0;
        case Trigger::PageValue:
            // Fails when there is no window to ask.
            return hasValue && ui && ui->GetGuideConditionValue() == value;
        case Trigger::FeatureIsOpen:
            return hasValue && pb::ModelType_IsValid(value) &&
                   ModelManager::Instance().Check(static_cast<pb::ModelType>(value), false);
        case Trigger::ActivityRuns:
            // A missing or zero ID holds without an activity.
            return value == 0 || ActivityManager::Instance().GetActivity(value);
        case Trigger::LineFight:
            // The mission must be the one noted for the fight and also have the status asked for.
            return hasValue && IsFoughtMission(value) && MissionHasStatus(pb::DUNGEON_LINE, trigger);
        case Trigger::MazeFight:
            return hasValue && IsMazeFight(trigger);
        case Trigger::DailyFight:
            return hasValue && IsFoughtMission(value) && MissionHasStatus(pb::DUNGEON_DAILY, trigger);
    }
    // Reached by numbers that have no entry in Trigger. Such a condition holds no step back.
    return true;
}

} // namespace

// Every condition must hold, so a step without conditions is due at once. A condition that is
// itself empty fails.
bool CheckTriggerCondition(const PlayerGuideCSVDataInfo& info, Ref<UIBase> ui) {
    return std::ranges::all_of(info.TriggerConditions(), [&](const Ints& each) { return TriggerHolds(each, ui); });
}

// The numbers are camp plus one, wave and turn, where 0 or a missing one fits any. {2, 3} holds
// all through wave 3 while the camp is 1, and {3, 0, 2} in turn 2 of any wave while the camp is 2.
bool CheckWellen(const Ints& condition) {
    if (!RoundIsRunning() || NumberAt(condition, 0, 0) != static_cast<int>(Board().CurCamp) + 1) return false;
    const int wave = NumberAt(condition, 1, 0), turn = NumberAt(condition, 2, 0);
    return (wave == 0 || wave == Board().CurWellenIndex) && (turn == 0 || turn == Board().Turn.Value());
}

} // namespace game::PlayerGuideUtil
