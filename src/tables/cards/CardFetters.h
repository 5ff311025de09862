#pragma once
#include "tables/ProBox.h"
#include "tables/core/Derived.h"

/// Fetters bind a card to partners in numbered slots, of which slot 0 is the card itself. Their level rises with copies
/// of the card.
namespace game {

/// The partner that belongs in one slot of a card.
struct CardFettersCSVDataInfo {
    int CardId{}, Position{}, FettersCardId{};
    LocalText Relation;
    std::string Line;
    std::string TxtColor;
    std::string EffectBundle, Effect;
    TABLE_COLUMNS(CardId, Position, FettersCardId, Relation, Line, TxtColor, EffectBundle, Effect)

    std::string RowKey() const { return CompositeKey(CardId, Position); }
};
class CardFettersCSVData final : public CsvTable<CardFettersCSVData, CardFettersCSVDataInfo> {
public:
    GroupBy<&CardFettersCSVDataInfo::CardId> GetFetters{*this};
};

/// What a slot gives, from a level of the card in it on.
struct CardFettersAttributeCSVDataInfo {
    int Position{}, Level{};
    Cell<ProBox> Attribute;
    TABLE_COLUMNS(Position, Level, Attribute)

    std::string RowKey() const { return CompositeKey(Position, Level); }
};
class CardFettersAttributeCSVData final
    : public CsvTable<CardFettersAttributeCSVData, CardFettersAttributeCSVDataInfo> {
public:
    /// The rows of a slot, sorted by rising level.
    GroupBy<&CardFettersAttributeCSVDataInfo::Position> OfPosition{*this};
};

/// A fetter level, and what it costs to reach it.
struct CardFettersLevelCSVDataInfo {
    int Level{};
    LocalText Name;
    int CardConsumeNum{};
    Cell<Ints> GoldConsume;   // by quality from 1; the last one serves all higher ones
    float AttributePercent{}; // scales what each slot gives
    std::string BigIcon, Icon;
    LocalText Desc;
    std::string OtherDesc, IconBundle;
    TABLE_COLUMNS(Level, Name, CardConsumeNum, GoldConsume, AttributePercent, BigIcon, Icon, Desc, OtherDesc,
                  IconBundle)

    const Ints& GoldConsumesIntParsers() const { return *GoldConsume; }
};
class CardFettersLevelCSVData final : public CsvTable<CardFettersLevelCSVData, CardFettersLevelCSVDataInfo> {};

/// The share that each card in a slot adds to the whole bonus.
struct CardFettersQualityAdditionCSVDataInfo {
    int Quality{}, FettersLevel{};
    float AllPercent{};
    TABLE_COLUMNS(Quality, FettersLevel, AllPercent)

    std::string RowKey() const { return CompositeKey(Quality, FettersLevel); }
};
class CardFettersQualityAdditionCSVData final
    : public CsvTable<CardFettersQualityAdditionCSVData, CardFettersQualityAdditionCSVDataInfo> {};

/// What a fetter level does for the card itself.
struct CardFettersUpCSVDataInfo {
    int CardId{}, Level{};
    LocalText Des;
    Cell<ProBox> Attr; // HPP, DPP and APP
    /// A group for each skill of the card: a text for the skill and one for its boosted variant. In "0.1,500" the
    /// effect grows by a tenth, and the chance by 500 in 10000.
    Cell<std::vector<Strings>, '|', ';'> SkillEffects;
    TABLE_COLUMNS(CardId, Level, Des, Attr, SkillEffects)

    std::string RowKey() const { return CompositeKey(CardId, Level); }
    const ProBox& GetPro() const { return *Attr; }
    Strings DesArray() const { return StringUtil::ToStringArray(Des.Text(), ';'); }
    const std::vector<Strings>& SkillEffectsArray() const { return *SkillEffects; }
};
class CardFettersUpCSVData final : public CsvTable<CardFettersUpCSVData, CardFettersUpCSVDataInfo> {};

} // namespace game
