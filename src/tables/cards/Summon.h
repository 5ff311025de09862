#pragma once
#include "engine/base/OrderedMap.h"
#include "tables/core/CsvTable.h"
#include "tables/rewards/Resource.h"

namespace game {

/// A card of a pool with its weight.
struct CardRatio {
    int CardId{}, Ratio{};
    /// Whether the chance has been raised.
    bool Up{};
    bool operator==(const CardRatio&) const = default;
};
/// The cards by their quality, in the order of the text: "5:1001,10;1002,10|4:2001,80".
using CardRatios = OrderedMap<int, std::vector<CardRatio>>;
void ReadCell(const CellText& cell, CardRatios& ratios);

/// A card on the banner of a pool: "1001,120,-40,1".
struct PreviewCard {
    int CardId{};
    Vec2 Position{};
    bool IsLimit{};
    bool operator==(const PreviewCard&) const = default;
};
void ReadCell(const CellText& cell, PreviewCard& card);

/// The ways to pay for a draw, of which the first that the player can afford is taken: "3,141,1;1,3,100".
using DrawCosts = std::vector<Resource>;
void ReadCell(const CellText& cell, DrawCosts& costs);

/// The pools from which cards are drawn.
struct SummonCSVDataInfo {
    int ID{};
    int CardPoolType{}; // a pb::CardPoolType
    LocalText TabName;
    int Tab{}; // its place among the tabs
    Cell<DrawCosts> SingleConsumes, TenConsumes;
    int FloorsQuality{}, FloorsNum{};
    std::string FloorsCardList;
    int FloorsExtractCount{};
    std::string SingleReward, TenReward;
    Cell<CardRatios> CardRatio;
    Cell<std::vector<PreviewCard>> Preview;
    std::string BundleConductImg, ConductImg; // the banner
    std::string OneCardRatio;
    int CircleDay{}, ActivityId{}, FreeCount{};
    std::string FreeHours, ConditionType, ConditionParams;
    Cell<Ints> UpRatios, Advertments;
    TABLE_COLUMNS(ID, CardPoolType, TabName, Tab, SingleConsumes, TenConsumes, FloorsQuality, FloorsNum, FloorsCardList,
                  FloorsExtractCount, SingleReward, TenReward, CardRatio, Preview, BundleConductImg, ConductImg,
                  OneCardRatio, CircleDay, ActivityId, FreeCount, FreeHours, ConditionType, ConditionParams, UpRatios,
                  Advertments)

    /// Returns an empty list when the pool has no such draw.
    const DrawCosts& OneConsumesRes() const { return *SingleConsumes; }
    const DrawCosts& TenConsumesRes() const { return *TenConsumes; }
    const Ints& UpCards() const { return *UpRatios; }
    const Ints& AdvertParams() const { return *Advertments; }
    const std::vector<PreviewCard>& Previews() const { return *Preview; }

    struct Chances {
        /// The cards, with the marks of UpCards.
        CardRatios cards;
        /// The sums of the weights, by quality and of all.
        OrderedMap<int, int> qualities;
        int total = 0;
    };
    const Chances& parseData() const;
    const CardRatios& Dics() const { return parseData().cards; }
    const OrderedMap<int, int>& Qdics() const { return parseData().qualities; }
    int TotalRatio() const { return parseData().total; }

private:
    Lazy<Chances> chances_;
};
class SummonCSVData final : public CsvTable<SummonCSVData, SummonCSVDataInfo> {};

/// The draws that are bought with money.
struct PayExtractCSVDataInfo {
    int ID{}; // also that of the goods
    LocalText Name;
    std::string CardRatio;
    std::string BundleConductImg, ConductImg;
    std::string FloorsCardList;
    int FloorsQuality{}, FloorsNum{};
    int ExtractCount{}, ResetTime{};
    int MoneyType{};
    float MoneyNum{}; // the price that is shown
    int MoneyValue{}, FloorCount{};
    TABLE_COLUMNS(ID, Name, CardRatio, BundleConductImg, ConductImg, FloorsCardList, FloorsQuality, FloorsNum,
                  ExtractCount, ResetTime, MoneyType, MoneyNum, MoneyValue, FloorCount)
};
class PayExtractCSVData final : public CsvTable<PayExtractCSVData, PayExtractCSVDataInfo> {};

} // namespace game
