#pragma once
#include "tables/ProBox.h"
#include "tables/core/Derived.h"

namespace game {

/// Pieces of equipment that give more when they are worn together.
struct SuitCSVDataInfo {
    int ID{};
    /// The family of the suit, a pb::SuitEffectType, and its level in it. Worn pieces are counted by both.
    int EffectType{}, EffectTypeLevel{};
    LocalText Name, Desc;
    std::string SuitImg;
    TABLE_COLUMNS(ID, EffectType, EffectTypeLevel, Name, Desc, SuitImg)
};
class SuitCSVData final : public CsvTable<SuitCSVData, SuitCSVDataInfo> {
public:
    /// Returns the row with the highest level of all that have this id. Null when there is none, which is logged.
    const SuitCSVDataInfo* GetMaxEffectTypeLevel(int suitId) const;
};

/// What so many pieces of a suit give.
struct SuitAttributeCSVDataInfo {
    int ID{};         // the suit
    int ActiveItem{}; // how many pieces
    LocalText Desc;   // with ";" between its lines
    Cell<ProBox> Attribute;
    std::string BuffAttribute;
    TABLE_COLUMNS(ID, ActiveItem, Desc, Attribute, BuffAttribute)
    std::string RowKey() const { return CompositeKey(ID, ActiveItem); }
};
class SuitAttributeCSVData final : public CsvTable<SuitAttributeCSVData, SuitAttributeCSVDataInfo> {
public:
    GroupBy<&SuitAttributeCSVDataInfo::ID> SuitItems{*this};
};

} // namespace game
