#pragma once
#include "tables/core/Derived.h"
#include "tables/rewards/Resource.h"

/// How cards grow, and the labels that they carry.
namespace game {

/// All the experience that a card of each quality needs for a level. One row for each level, from 1 up to the highest.
struct CardLevelExpCSVDataInfo {
    int Level{};
    int Rank1{}, Rank2{}, Rank3{}, Rank4{}, Rank5{};
    TABLE_COLUMNS(Level, Rank1, Rank2, Rank3, Rank4, Rank5)
};
class CardLevelExpCSVData final : public CsvTable<CardLevelExpCSVData, CardLevelExpCSVDataInfo> {};

/// A card at one level.
struct CardLevelAttributeCSVDataInfo {
    int ID{}, Level{};
    int Exp{}, Money{}; // what it gives as material, and the gold that this costs
    int MaxHP{}, AP{}, DP{}, Hit{}, Ev{}, BoostAtkEnhance{}, AtkEnhance{};
    TABLE_COLUMNS(ID, Level, Exp, Money, MaxHP, AP, DP, Hit, Ev, BoostAtkEnhance, AtkEnhance)

    std::string RowKey() const { return CompositeKey(ID, Level); }
};
class CardLevelAttributeCSVData final : public CsvTable<CardLevelAttributeCSVData, CardLevelAttributeCSVDataInfo> {
public:
    GroupBy<&CardLevelAttributeCSVDataInfo::ID> OfCard{*this};
};

/// The break-throughs of the cards of one element and quality.
struct CardBreakCSVDataInfo {
    int ID{}, Element{}, Rank{};
    int BreakLevel{};
    int MaxLevel{}; // that a card reaches without it
    int Gold{};
    RewardCell Consume;
    int MaxHP{}, AP{}, DP{};
    TABLE_COLUMNS(ID, Element, Rank, BreakLevel, MaxLevel, Gold, Consume, MaxHP, AP, DP)

    const std::optional<Resource>& Consumes() const { return *Consume; }
};
class CardBreakCSVData final : public CsvTable<CardBreakCSVData, CardBreakCSVDataInfo> {
public:
    GroupBy<&CardBreakCSVDataInfo::Element, &CardBreakCSVDataInfo::Rank> OfElementAndRank{*this};
};

/// What a card is good for in a team.
struct CardFuncTypeCSVDataInfo {
    int ID{};
    LocalText Name, explain;
    std::string Bundle, Icon, BoardImg;
    TABLE_COLUMNS(ID, Name, explain, Bundle, Icon, BoardImg)
};
class CardFuncTypeCSVData final : public CsvTable<CardFuncTypeCSVData, CardFuncTypeCSVDataInfo> {};

/// The cards that the fights of the tutorial put on the field.
struct CardConstructionCSVDataInfo {
    int ID{}; // also that of the unit in the fight
    int Card{}, Pos{};
    Cell<std::vector<Ints>> Attr; // each the number of a battle property and its value
    Cell<Ints> SkillLv;           // one for each skill of the card
    TABLE_COLUMNS(ID, Card, Pos, Attr, SkillLv)

    const std::vector<Ints>& Attrs() const { return *Attr; }
    const Ints& SkillLvs() const { return *SkillLv; }
};
class CardConstructionCSVData final : public CsvTable<CardConstructionCSVData, CardConstructionCSVDataInfo> {};

struct RaceCSVDataInfo {
    std::string Race;
    LocalText Desc;
    std::string Img;
    TABLE_COLUMNS(Race, Desc, Img)
};
class RaceCSVData final : public CsvTable<RaceCSVData, RaceCSVDataInfo> {};

struct JobCSVDataInfo {
    std::string Job;
    LocalText Desc;
    std::string Img;
    TABLE_COLUMNS(Job, Desc, Img)
};
class JobCSVData final : public CsvTable<JobCSVData, JobCSVDataInfo> {};

} // namespace game
