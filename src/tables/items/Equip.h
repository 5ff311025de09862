#pragma once
#include "tables/ProBox.h"
#include "tables/core/Derived.h"

namespace game {

/// A piece that a role wears.
struct EquipCSVDataInfo {
    int ID{};
    LocalText Name, Desc;
    int EquipType{}; // a pb::EquipType
    int EquipPart{}; // a pb::EquipPart
    int Quality{};
    int Level{};       // its tier, which strengthening doesn't change
    int WearLevel{};   // the level of liking that the role needs
    int LimitRoleId{}; // the only role that may wear it
    bool Sale{};
    int ValidTimeType{};
    std::int64_t ValidTime{};
    /// Rows of EquipSecondAttribute, and the rising levels of strengthening from which each counts.
    Cell<Ints> SecondAttributes, SecondUnlockLv;
    int UpLevel{}; // the highest level of strengthening
    int SuitId{};
    std::string BundleEquipPic, EquipPic;
    int BackpackType{};
    Cell<Ints> Source; // where to get it
    TABLE_COLUMNS(ID, Name, Desc, EquipType, EquipPart, Quality, Level, WearLevel, LimitRoleId, Sale, ValidTimeType,
                  ValidTime, SecondAttributes, SecondUnlockLv, UpLevel, SuitId, BundleEquipPic, EquipPic, BackpackType,
                  Source)

    int DefId() const { return ID; }
    const Ints& SecondAttributesInts() const { return *SecondAttributes; }
    const Ints& SecondUnlockLvInts() const { return *SecondUnlockLv; }
    const Ints& SourceInts() const { return *Source; }
    /// It has no small icon.
    operator ItemInfo() const;
};
class EquipCSVData final : public CsvTable<EquipCSVData, EquipCSVDataInfo> {};

/// A piece at one level of strengthening, from 0 up.
struct EquipLevelAttributeCSVDataInfo {
    int EquipId{};
    int GetExp{}; // what it gives when it is used up, besides the experience that it has gathered
    RewardCell SaleReward;
    int Level{};
    Cell<ProVal, ','> MainAttribute;
    TABLE_COLUMNS(EquipId, GetExp, SaleReward, Level, MainAttribute)
    std::string RowKey() const { return CompositeKey(EquipId, Level); }

    pb::Property MainAttributeAttr() const { return MainAttribute->Pro; }
    int MainAttributeValue() const { return Cut(MainAttribute->Val); }
};
class EquipLevelAttributeCSVData final : public CsvTable<EquipLevelAttributeCSVData, EquipLevelAttributeCSVDataInfo> {
public:
    const EquipLevelAttributeCSVDataInfo* GetEquipLevelAttributeCSVData(int defId, int level) const {
        return getInfoByID(CompositeKey(defId, level));
    }
};

/// What strengthening costs. Pieces of a suit go by its EffectTypeLevel, the others by their quality.
struct EquipLevelExpCSVDataInfo {
    int ID{}, Quality{}, Level{};
    int Exp{};             // all that was gathered up to the level
    float Gold{};          // for each point of experience that is added at it
    int EffectTypeLevel{}; // 0 for pieces of no suit
    TABLE_COLUMNS(ID, Quality, Level, Exp, Gold, EffectTypeLevel)
};
class EquipLevelExpCSVData final : public CsvTable<EquipLevelExpCSVData, EquipLevelExpCSVDataInfo> {
    using Row = EquipLevelExpCSVDataInfo;

public:
    // Returns null, without a line in the log, when there is no such level.
    const Row* getInfoByEffectTypeLevelAndLevel(int effectTypeLevel, int level) const {
        return effectTypeLevel == 0 ? nullptr : ofSuits_.First(effectTypeLevel, level);
    }
    const Row* getInfoByEffectQualityAndLevel(int quality, int level, int effectTypeLevel) const {
        return ofQualities_.First(quality, level, effectTypeLevel);
    }

private:
    GroupBy<&Row::EffectTypeLevel, &Row::Level> ofSuits_{*this};
    GroupBy<&Row::Quality, &Row::Level, &Row::EffectTypeLevel> ofQualities_{*this};
};

/// A further attribute that strengthening unlocks.
struct EquipSecondAttributeCSVDataInfo {
    int ID{};
    Cell<std::vector<ProVal>> Attribute; // all count, the first is shown
    std::string Desc;
    TABLE_COLUMNS(ID, Attribute, Desc)
};
class EquipSecondAttributeCSVData final
    : public CsvTable<EquipSecondAttributeCSVData, EquipSecondAttributeCSVDataInfo> {};

/// Where a piece is worn, with the icons of its toggle. Part 0 stands for all of them.
struct EquipPartCSVDataInfo {
    int EquipPart{};
    LocalText Name;
    std::string Bundle, HighLightAsset, DarkLightAsset;
    TABLE_COLUMNS(EquipPart, Name, Bundle, HighLightAsset, DarkLightAsset)
};
class EquipPartCSVData final : public CsvTable<EquipPartCSVData, EquipPartCSVDataInfo> {};

/// What it takes to forge a piece.
struct EquipForgeCSVDataInfo {
    int ID{};                          // the piece
    Cell<std::vector<Ints>> Materials; // kind, id and count of each; the forge has room for two
    int EquipId{};                     // another piece that has to be given up
    int Gold{};
    TABLE_COLUMNS(ID, Materials, EquipId, Gold)

    const std::vector<Ints>& MaterialsParser() const { return *Materials; }
};
class EquipForgeCSVData final : public CsvTable<EquipForgeCSVData, EquipForgeCSVDataInfo> {
public:
    /// The toggles of the forge in their order; the first is for all parts.
    static constexpr std::array EquipParts{pb::EQUIP_PART_DEFAULT,     pb::EQUIP_PART_HELMET, pb::EQUIP_PART_NECKLACE,
                                           pb::EQUIP_PART_SCAPULAR,    pb::EQUIP_PART_BELT,   pb::EQUIP_PART_GLOVE,
                                           pb::EQUIP_PART_BREASTPLATE, pb::EQUIP_PART_RING,   pb::EQUIP_PART_LEGGUARDS,
                                           pb::EQUIP_PART_BOOTS,       pb::EQUIP_PART_SPECIAL};

    /// The pieces that can be forged, in the order of Sort. Suit 0 and part 0 stand for all.
    EquipCSVData::Rows GetEquipDatas(int suitId, pb::EquipPart equipPart) const;
    /// The place of a pb::EquipPart in EquipParts; one past the last for what is no part.
    static int GetEquipPartOrder(int equipPart);
    /// Whether the first comes first: the higher suit, then the earlier part.
    static bool Sort(const EquipCSVDataInfo* first, const EquipCSVDataInfo* second);
};

} // namespace game
