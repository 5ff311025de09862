#pragma once
#include "tables/Descriptions.h"
#include "tables/core/CsvTable.h"

namespace game {

/// The stores, whose goods the server draws anew from time to time.
struct ShopCSVDataInfo {
    int ID{};
    LocalText Name;
    Cell<Ints> MoneyType; // the currencies shown above it, each a pb::SpecialID
    std::string FlushTime;
    RewardCell FlushConsume; // the price of new goods before their time
    int FlushNum{}, FlushType{};
    TABLE_COLUMNS(ID, Name, MoneyType, FlushTime, FlushConsume, FlushNum, FlushType)

    const Ints& MoneyTypeArray() const { return *MoneyType; }
    const std::optional<Resource>& FlushConsumes() const { return *FlushConsume; }
};
class ShopCSVData final : public CsvTable<ShopCSVData, ShopCSVDataInfo> {};

struct ShopGoodsCSVDataInfo {
    int ID{};
    LocalText Name, Desc;
    int ShopId{};
    RewardCell BuyResource, Consume;
    std::string ConditionType, Param;
    int LimitBuy{}; // 0 is no limit
    bool LimitForever{};
    int Ratio{};
    bool Off{};
    int Position{};
    std::string CloseConditionType, CloseCondititionParam;
    TABLE_COLUMNS(ID, Name, Desc, ShopId, BuyResource, Consume, ConditionType, Param, LimitBuy, LimitForever, Ratio,
                  Off, Position, CloseConditionType, CloseCondititionParam)

    const std::optional<Resource>& Resources() const { return *BuyResource; }
    const std::optional<Resource>& Consumes() const { return *Consume; }

    // Describes goods that are a skin: the first thing given is the skin, the first thing taken its price.
    operator ISkinInfo() const;
    operator ICardSkinGoods() const;
};
class ShopGoodsCSVData final : public CsvTable<ShopGoodsCSVData, ShopGoodsCSVDataInfo> {};

struct MysteryTraderLevelExpCSVDataInfo {
    int Level{}, Exp{};
    TABLE_COLUMNS(Level, Exp)
};
class MysteryTraderLevelExpCSVData final
    : public CsvTable<MysteryTraderLevelExpCSVData, MysteryTraderLevelExpCSVDataInfo> {};

} // namespace game
