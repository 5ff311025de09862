#pragma once
#include "tables/core/Derived.h"
#include "tables/rewards/Resource.h"

namespace game {

/// A tab of the story page.
struct StoryTypeCSVDataInfo {
    int Type{};
    LocalText Name;
    std::string BundleSidePic, SidePic;
    TABLE_COLUMNS(Type, Name, BundleSidePic, SidePic)
};
class StoryTypeCSVData final : public CsvTable<StoryTypeCSVData, StoryTypeCSVDataInfo> {};

struct StoryChapterCSVDataInfo {
    int ChapterId{};
    LocalText Name, Title;
    int Type{};   // a StoryType; the chapters of 2 and 3 belong to a unit
    int RoleId{}; // the card or role whose portrait it shows
    TABLE_COLUMNS(ChapterId, Name, Title, Type, RoleId)
};
class StoryChapterCSVData final : public CsvTable<StoryChapterCSVData, StoryChapterCSVDataInfo> {
public:
    GroupBy<&StoryChapterCSVDataInfo::Type> FindChater{*this};
};

/// A scene of a chapter, which the player may read once it is unlocked.
struct StoryCSVDataInfo {
    int ID{}, ChapterId{};
    LocalText Name, DetailName; // shown one right after the other
    int PreId{};
    std::string ConditionType; // the name of a pb::ConditionType, in any case
    Cell<std::vector<Ints>> Params;
    RewardCell Reward;
    std::string Attribute;
    int DramaId{}; // the scene in the story script
    TABLE_COLUMNS(ID, ChapterId, Name, DetailName, PreId, ConditionType, Params, Reward, Attribute, DramaId)

    const std::vector<Ints>& ParamsParser() const { return *Params; }
    const std::optional<Resource>& reward() const { return *Reward; }
};
class StoryCSVData final : public CsvTable<StoryCSVData, StoryCSVDataInfo> {
public:
    GroupBy<&StoryCSVDataInfo::ChapterId> FindStoryList{*this};
};

} // namespace game
