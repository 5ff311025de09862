#pragma once
#include "tables/core/Derived.h"

namespace game {

/// A hint on the loading screen.
struct TipsCSVDataInfo {
    int ID{};
    LocalText Text;
    Cell<Ints, '_'> Level; // the lowest and the highest level of the players who see it
    TABLE_COLUMNS(ID, Text, Level)

    const Ints& levelRange() const { return *Level; }
};
class TipsCSVData final : public CsvTable<TipsCSVData, TipsCSVDataInfo> {
public:
    /// Returns any one of the hints for a player of that level, or null when there is none.
    const TipsCSVDataInfo* Rand(int level) const;
};

/// A word that players may not write.
struct SensitiveWordCSVDataInfo {
    std::string Word;
    TABLE_COLUMNS(Word)
};
class SensitiveWordCSVData final : public CsvTable<SensitiveWordCSVData, SensitiveWordCSVDataInfo> {
public:
    /// Whether any of the words stands anywhere in the text, in upper or lower case.
    bool OccursIn(std::string_view text) const;

private:
    Derived<Strings> lowered_{*this};
};

/// Parts of names for players.
struct RandomNameCSVDataInfo {
    int ID{};
    std::string FirstName, LastName;
    TABLE_COLUMNS(ID, FirstName, LastName)
};
class RandomNameCSVData final : public CsvTable<RandomNameCSVData, RandomNameCSVDataInfo> {};

} // namespace game
