#pragma once
#include "tables/TaskParams.h"
#include "tables/core/CsvTable.h"
#include "tables/rewards/Resource.h"

/// The small things that those who live in the dormitory ask of the player each day.
namespace game {

struct DailyQuestCSVDataInfo {
    int ID{}, Type{}, SubType{}, Rank{};
    std::string ActiveConditionTypes, ActiveParams;
    Cell<pb::ConditionType> CompleteConditionType; // COMPLETE_DRAMA makes it a visit
    Cell<TaskParams, ','> ConditionParams;         // those of a visit begin with unit type, unit, room and story
    LocalText Name, Desc;
    Cell<Ints> LikingReward; // for a role, for a card
    int ProsperityValue{};
    RewardCell Rewards;
    int JumpTo{};       // the ModelType where it can be done
    std::string Params; // for that jump
    bool Off{};
    std::string CloseConditionType, CloseConditionParams;
    TABLE_COLUMNS(ID, Type, SubType, Rank, ActiveConditionTypes, ActiveParams, CompleteConditionType, ConditionParams,
                  Name, Desc, LikingReward, ProsperityValue, Rewards, JumpTo, Params, Off, CloseConditionType,
                  CloseConditionParams)

    /// Returns an empty list for "0".
    Strings GetCondition() const { return ConditionParams.As<Strings, ','>(); }
    const Ints& LikingRewardInts() const { return *LikingReward; }
    const std::optional<Resource>& Award() const { return *Rewards; }
};
class DailyQuestCSVData final : public CsvTable<DailyQuestCSVData, DailyQuestCSVDataInfo> {};

/// The pictures for the quests of a type and a rank.
struct DailyQuestQualityCSVDataInfo {
    int Type{};
    std::string Desc;
    int Rank{};
    std::string BundleImg, Img, BundleTipImg, TipImg;
    TABLE_COLUMNS(Type, Desc, Rank, BundleImg, Img, BundleTipImg, TipImg)

    std::string RowKey() const { return CompositeKey(Type, Rank); }
    /// Returns the picture that takes the place of Img on the page of the quest.
    std::string Img2() const { return Replaced(Img, "13_rw_bg01", "13_rw_bg02"); }
};
class DailyQuestQualityCSVData final : public CsvTable<DailyQuestQualityCSVData, DailyQuestQualityCSVDataInfo> {};

/// How one unit goes about one kind of quest. Its texts are shown as they stand.
struct DailyQuestScenarioCSVDataInfo {
    int ID{}, QuestType{}, QuestSubType{}, NPCType{}, NPCID{};
    int UnlockLikingLevel{}, lockLikingLevel{}; // both belong to the range
    int DramaStageID{};                         // the story when the unit offers the quest
    int AskDramaId{};                           // and when the player asks for one
    Cell<Strings> ShortSentence;
    // The caption of each button, and the story that follows it.
    std::string AcceptQuest;
    int AcceptDrama{};
    std::string AbandonQuest;
    int AbandonDrama{};
    std::string SubmitTask;
    int SubmitDrama{};
    std::string Back;
    TABLE_COLUMNS(ID, QuestType, QuestSubType, NPCType, NPCID, UnlockLikingLevel, lockLikingLevel, DramaStageID,
                  AskDramaId, ShortSentence, AcceptQuest, AcceptDrama, AbandonQuest, AbandonDrama, SubmitTask,
                  SubmitDrama, Back)

    const Strings& ShortSentences() const { return *ShortSentence; }
};
class DailyQuestScenarioCSVData final : public CsvTable<DailyQuestScenarioCSVData, DailyQuestScenarioCSVDataInfo> {};

} // namespace game
