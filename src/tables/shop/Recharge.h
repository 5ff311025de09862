#pragma once
#include "tables/core/CsvTable.h"
#include "tables/rewards/Resource.h"

namespace game {

/// Rewards for all that a player has paid so far.
struct CumulativeRechargeCSVDataInfo {
    int ID{};
    LocalText Name;
    RewardCell Rewards;
    std::string ConditionType;
    std::string Params; // the amount to reach, as the server counts it
    TABLE_COLUMNS(ID, Name, Rewards, ConditionType, Params)

    const std::optional<Resource>& ImmediateRewards() const { return *Rewards; }
};
class CumulativeRechargeCSVData final : public CsvTable<CumulativeRechargeCSVData, CumulativeRechargeCSVDataInfo> {};

/// What is offered for a first payment.
struct FirstRechargeCSVDataInfo {
    int ID{};
    std::string Name;
    std::string BundleCardImg, CardImg;       // the moving figure
    std::string BundleConductImg, ConductImg; // the picture behind it
    RewardCell Reward;
    int MoneyValue{};
    TABLE_COLUMNS(ID, Name, BundleCardImg, CardImg, BundleConductImg, ConductImg, Reward, MoneyValue)

    const std::optional<Resource>& RewardRes() const { return *Reward; }
};
class FirstRechargeCSVData final : public CsvTable<FirstRechargeCSVData, FirstRechargeCSVDataInfo> {};

/// What the weekly cards give on each day.
struct WeeklyCardCSVDataInfo {
    int ID{}, Day{};
    int FuncId{}; // the kind of card
    RewardCell Rewards;
    TABLE_COLUMNS(ID, Day, FuncId, Rewards)

    const std::optional<Resource>& Award() const { return *Rewards; }
};
class WeeklyCardCSVData final : public CsvTable<WeeklyCardCSVData, WeeklyCardCSVDataInfo> {};

// What diamonds buy gets dearer each time: the row with Count n is the n-th purchase of a period and costs Consume
// diamonds. After the last row no more can be bought.

struct DiamondBuyExecutionCSVDataInfo {
    int Count{}, Consume{}, Execution{};
    TABLE_COLUMNS(Count, Consume, Execution)
};
class DiamondBuyExecutionCSVData final : public CsvTable<DiamondBuyExecutionCSVData, DiamondBuyExecutionCSVDataInfo> {};

struct DiamondBuyGoldCSVDataInfo {
    int Count{}, Consume{}, Gold{};
    TABLE_COLUMNS(Count, Consume, Gold)
};
class DiamondBuyGoldCSVData final : public CsvTable<DiamondBuyGoldCSVData, DiamondBuyGoldCSVDataInfo> {};

/// Stamina.
struct DiamondBuyPhyiscalCSVDataInfo {
    int Count{}, Consume{};
    TABLE_COLUMNS(Count, Consume)
};
class DiamondBuyPhyiscalCSVData final : public CsvTable<DiamondBuyPhyiscalCSVData, DiamondBuyPhyiscalCSVDataInfo> {};

} // namespace game
