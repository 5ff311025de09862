#pragma once
#include "tables/Descriptions.h"
#include "tables/core/CsvTable.h"

namespace game {

/// How fond of the player a card is.
struct CardLikingLevelExpCSVDataInfo {
    int Level{};
    int Exp{}; // all that it takes to get there
    LocalText Des;
    TABLE_COLUMNS(Level, Exp, Des)

    operator IUnitUpgrade() const { return {Des}; }
    operator ILikingInfo() const { return {Exp}; }
};
class CardLikingLevelExpCSVData final : public CsvTable<CardLikingLevelExpCSVData, CardLikingLevelExpCSVDataInfo> {};

/// What a level of liking gives to one card, and to the player.
struct CardLikingLevelExpAttributeCSVDataInfo {
    int ID{}, Level{};
    int MaxHP{}, AP{}, DP{}, Hit{}, Ev{}, BoostAtkEnhance{}, AtkEnhance{};
    RewardCell Awards;
    TABLE_COLUMNS(ID, Level, MaxHP, AP, DP, Hit, Ev, BoostAtkEnhance, AtkEnhance, Awards)

    std::string RowKey() const { return CompositeKey(ID, Level); }
    const std::optional<Resource>& Award() const { return *Awards; }

    operator ILikingConf() const { return {.LikingLv = Level, .LikingReward = Award(), .UnitId = ID}; }
    operator ProInfo() const;
};
class CardLikingLevelExpAttributeCSVData final
    : public CsvTable<CardLikingLevelExpAttributeCSVData, CardLikingLevelExpAttributeCSVDataInfo> {};

} // namespace game
