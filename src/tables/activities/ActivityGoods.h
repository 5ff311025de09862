#pragma once
#include "tables/core/CsvTable.h"
#include "tables/rewards/Resource.h"

namespace game {

/// Gifts that are sold while an activity lasts, and the tabs that they are listed under.
struct ActivityLimitGiftCSVDataInfo {
    int ID{};
    int PreId{}; // the row of its tab; 0 makes this row a tab, which sells all its gifts at once
    LocalText TapName, GoodsName;
    int MoneyType{};
    float MoneyNum{};
    int MoneyValue{};
    RewardCell Rewards;
    int ActivityId{};
    TABLE_COLUMNS(ID, PreId, TapName, GoodsName, MoneyType, MoneyNum, MoneyValue, Rewards, ActivityId)

    const std::optional<Resource>& Award() const { return *Rewards; }
};
class ActivityLimitGiftCSVData final : public CsvTable<ActivityLimitGiftCSVData, ActivityLimitGiftCSVDataInfo> {};

/// What an activity hands out for nothing.
struct ActivityResourceGiveCSVDataInfo {
    int ActivityId{};
    RewardCell Reward;
    TABLE_COLUMNS(ActivityId, Reward)

    const std::optional<Resource>& Rewards() const { return *Reward; }
};
class ActivityResourceGiveCSVData final
    : public CsvTable<ActivityResourceGiveCSVData, ActivityResourceGiveCSVDataInfo> {};

/// The goods of the activity shops.
struct ActivityShopGoodsCSVDataInfo {
    int ID{};
    LocalText Name, Desc;
    RewardCell BuyResource, Consume;
    int LimitBuy{}; // 0 is no limit
    int ActivityId{};
    TABLE_COLUMNS(ID, Name, Desc, BuyResource, Consume, LimitBuy, ActivityId)

    const std::optional<Resource>& Resources() const { return *BuyResource; }
    const std::optional<Resource>& Consumes() const { return *Consume; }
};
class ActivityShopGoodsCSVData final : public CsvTable<ActivityShopGoodsCSVData, ActivityShopGoodsCSVDataInfo> {};

/// The weekly cards that activities sell.
struct ActivityWeeklyCardCSVDataInfo {
    int ID{};
    int FuncId{}; // the kind of card, as in WeeklyCard
    LocalText Name;
    int MoneyType{};
    float MoneyNum{};
    int MoneyValue{}, ActivityId{};
    TABLE_COLUMNS(ID, FuncId, Name, MoneyType, MoneyNum, MoneyValue, ActivityId)
};
class ActivityWeeklyCardCSVData final : public CsvTable<ActivityWeeklyCardCSVData, ActivityWeeklyCardCSVDataInfo> {};

} // namespace game
