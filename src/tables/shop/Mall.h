#pragma once
#include "framework/base/Port.h"
#include "tables/core/Derived.h"
#include "tables/rewards/Resource.h"

namespace game {

/// Set by the model of the player.
inline Port<int()> playerLevel;

enum class ShopingMallTabType { None, PAY, DIAMOND, KAC, PROP, CumulativeRecharge };

/// The goods of the mall, which are sold for currencies or for real money.
struct ShopingMallCSVDataInfo {
    int ID{};
    std::string ThirdId; // what the payment of the platform calls it
    LocalText Name;
    std::string Bundle, Asset;
    LocalText Desc;
    int TagType{};
    int TabType{};   // a ShopingMallTabType
    int Type{};      // a pb::ShopMallGoodsType
    int MoneyType{}; // a pb::SpecialID
    float MoneyNum{};
    int MoneyValue{};
    Cell<Ints> MoneyArr; // where MoneyNum is 0: the price of the first purchase, of the second and so on
    RewardCell ImmediateReward;
    std::string UnlockConditionType; // "PLAYER_TO_LEVEL" makes it the gift pack of a level
    Cell<Ints, ','> Params;          // of that condition
    int LimitBuyType{};              // a pb::ShopMallLimitType
    int LimitBuyCount{}, Sort{}, EffectTime{};
    RewardCell DailyReward;
    int NextBuyTime{}, DiamondFirst{};
    std::string StartTime, EndTime;
    int FuncType{}; // a pb::ShopMallFuncType
    std::string Param;
    int PreId{};
    bool Off{}, RedDot{}, AfterSoldOutHidden{};
    int MailId{};
    bool View{}; // is offered at all; then its ThirdId is handed to the platform at start
    TABLE_COLUMNS(ID, ThirdId, Name, Bundle, Asset, Desc, TagType, TabType, Type, MoneyType, MoneyNum, MoneyValue,
                  MoneyArr, ImmediateReward, UnlockConditionType, Params, LimitBuyType, LimitBuyCount, Sort, EffectTime,
                  DailyReward, NextBuyTime, DiamondFirst, StartTime, EndTime, FuncType, Param, PreId, Off, RedDot,
                  AfterSoldOutHidden, MailId, View)

    const Ints& MoneyArrParser() const { return *MoneyArr; }
    const std::optional<Resource>& ImmediateRewards() const { return *ImmediateReward; }
    const std::optional<Resource>& DailyRewards() const { return *DailyReward; }
    /// The level that a gift pack is for.
    int Level() const { return GetValueByIndex(*Params, 0); }
};
class ShopingMallCSVData final : public CsvTable<ShopingMallCSVData, ShopingMallCSVDataInfo> {
public:
    /// A tab without goods is logged.
    const Rows& GetDatasByType(ShopingMallTabType type) const;
    /// The gift pack of the lowest level that the player has not left behind; null when there is none. It passes over
    /// the ids for which `has` is true.
    const ShopingMallCSVDataInfo* nextLv(const std::function<bool(int)>& has = [](int) { return false; }) const;

private:
    GroupBy<&ShopingMallCSVDataInfo::TabType> ofTab_{*this};
    GroupBy<&ShopingMallCSVDataInfo::UnlockConditionType> unlockedBy_{*this};
};

} // namespace game
