#pragma once
#include "tables/core/Derived.h"
#include "tables/rewards/Resource.h"

/// Rewards for coming back day after day. Pages show the days in the order of the files.
namespace game {

struct MonthSignCSVDataInfo {
    int Day{};
    RewardCell Rewards;
    TABLE_COLUMNS(Day, Rewards)

    const std::optional<Resource>& Award() const { return *Rewards; }
};
class MonthSignCSVData final : public CsvTable<MonthSignCSVData, MonthSignCSVDataInfo> {};

/// The first week of a player.
struct SevenDayCSVDataInfo {
    int Day{};
    RewardCell Reward;
    std::string BundleIcon, Icon;
    TABLE_COLUMNS(Day, Reward, BundleIcon, Icon)

    const std::optional<Resource>& Rewards() const { return *Reward; }
    std::optional<ResourceItem> RewardItem() const { return FirstItem(*Reward); }
};
class SevenDayCSVData final : public CsvTable<SevenDayCSVData, SevenDayCSVDataInfo> {};

/// The days of the activities that last a week.
struct ActivitySevenDayCSVDataInfo {
    int ID{}, Day{};
    RewardCell Reward;
    std::string BundleIcon, Icon;
    int ActivityId{};
    std::string BundleDayBg, DayBg;
    TABLE_COLUMNS(ID, Day, Reward, BundleIcon, Icon, ActivityId, BundleDayBg, DayBg)

    const std::optional<Resource>& Rewards() const { return *Reward; }
    std::optional<ResourceItem> RewardItem() const { return FirstItem(*Reward); }
};
class ActivitySevenDayCSVData final : public CsvTable<ActivitySevenDayCSVData, ActivitySevenDayCSVDataInfo> {
public:
    GroupBy<&ActivitySevenDayCSVDataInfo::ActivityId> GetSevenDays{*this};
};

} // namespace game
