#pragma once
#include "tables/ProBox.h"
#include "tables/core/Derived.h"

/// Grain prints are the gems that are laid into a card, one in each position. Their level grows with experience, their
/// stars with other prints.
namespace game {

struct GrainPrintCSVDataInfo {
    int ID{}; // also that of the item
    LocalText Name, Desc;
    int GPType{}; // a pb::GrainPrintType
    int Quality{}, InitStar{}, MaxStar{};
    bool Sale{};
    Cell<pb::AtkElement> AtkElement;
    int Position{};
    Cell<ProBox> SecondAttributes; // what it adds whatever its level and stars
    int AddExp{};                  // what it gives as material
    std::string BundlePic, Pic;
    int BackpackType{};
    Cell<Ints> Source;
    TABLE_COLUMNS(ID, Name, Desc, GPType, Quality, InitStar, MaxStar, Sale, AtkElement, Position, SecondAttributes,
                  AddExp, BundlePic, Pic, BackpackType, Source)

    pb::AtkElement ele() const { return *AtkElement; }
    const Ints& SourceInts() const { return *Source; }
    const ProBox& GetPro() const { return *SecondAttributes; }

    operator ItemInfo() const;
};
class GrainPrintCSVData final : public CsvTable<GrainPrintCSVData, GrainPrintCSVDataInfo> {};

/// The prints of one quality and position at one level.
struct GrainPrintLevelExpCSVDataInfo {
    int ID{}, Quality{}, Position{}, Level{};
    int Exp{}; // all that it takes to get there
    Cell<ProBox> Attributes;
    TABLE_COLUMNS(ID, Quality, Position, Level, Exp, Attributes)

    const ProBox& GetPro() const { return *Attributes; }
};
class GrainPrintLevelExpCSVData final : public CsvTable<GrainPrintLevelExpCSVData, GrainPrintLevelExpCSVDataInfo> {
    using Row = GrainPrintLevelExpCSVDataInfo;

public:
    /// Returns how many levels there are.
    int GetGrainPrintQualtyLen(int quality, int position) const { return std::ssize(levels_(quality, position)); }
    const Row* GetGrainPrintLvExpConf(int quality, int position, int level) const {
        return level_.First(quality, position, level);
    }

private:
    GroupBy<&Row::Quality, &Row::Position> levels_{*this};
    GroupBy<&Row::Quality, &Row::Position, &Row::Level> level_{*this};
};

/// What the next star costs.
struct GrainPrintStarLevelCSVDataInfo {
    int Level{};                 // the stars before
    int MStarLv{}, Num{}, MLv{}; // the stars, number and level of the prints that are used up
    int Gold{};
    TABLE_COLUMNS(Level, MStarLv, Num, MLv, Gold)
};
class GrainPrintStarLevelCSVData final : public CsvTable<GrainPrintStarLevelCSVData, GrainPrintStarLevelCSVDataInfo> {};

/// What the prints of one quality and position add with so many stars.
struct GrainPrintStarLevelAttrCSVDataInfo {
    int ID{}, Quality{}, Position{}, Level{};
    Cell<ProBox> Attribute;
    TABLE_COLUMNS(ID, Quality, Position, Level, Attribute)

    const ProBox& GetPro() const { return *Attribute; }
};
class GrainPrintStarLevelAttrCSVData final
    : public CsvTable<GrainPrintStarLevelAttrCSVData, GrainPrintStarLevelAttrCSVDataInfo> {
    using Row = GrainPrintStarLevelAttrCSVDataInfo;

public:
    const Row* GetGrainPrintStarLvAttrConf(int quality, int star, int position) const {
        return star_.First(quality, star, position);
    }

private:
    GroupBy<&Row::Quality, &Row::Level, &Row::Position> star_{*this};
};

} // namespace game
