#pragma once
#include "engine/scene/Ref.h"
#include "tables/core/Derived.h"

namespace engine {
class Text;
}

namespace game {

/// The columns that say when an entry of the handbook about a card or a role is unlocked. All conditions must hold, and
/// an entry without any stays locked.
struct UnlockColumns {
    Cell<Strings> ActiveConditionTypes; // names of pb::ConditionType
    Cell<Strings> ActiveParams;         // for each of them its numbers, with commas between

    const Strings& ConditionPaser() const { return *ActiveConditionTypes; }
    const Strings& ParamPaser() const { return *ActiveParams; }
};

/// A line of the facts about a unit.
struct UnitInfoCSVDataInfo : UnlockColumns {
    int ID{};       // of the card or role
    int InfoType{}; // the number of the line, from 1
    LocalText Title, Content;
    TABLE_COLUMNS(ID, InfoType, Title, Content, ActiveConditionTypes, ActiveParams)
    std::string RowKey() const { return CompositeKey(ID, InfoType); }
};
class UnitInfoCSVData final : public CsvTable<UnitInfoCSVData, UnitInfoCSVDataInfo> {};

/// A short story about a unit.
struct UnitRecordCSVDataInfo : UnlockColumns {
    int ID{}, OfUnitID{};
    LocalText Name, Desc;
    TABLE_COLUMNS(ID, OfUnitID, Name, Desc, ActiveConditionTypes, ActiveParams)
};
class UnitRecordCSVData final : public CsvTable<UnitRecordCSVData, UnitRecordCSVDataInfo> {
public:
    GroupBy<&UnitRecordCSVDataInfo::OfUnitID> GetRecordOfUnitID{*this};
};

/// Something that a unit says aloud.
struct UnitVoiceCSVDataInfo : UnlockColumns {
    int ID{}, OfUnitID{};
    LocalText Title;
    std::string Bundle, AssetName; // the sound is found by its name alone
    TABLE_COLUMNS(ID, OfUnitID, Title, Bundle, AssetName, ActiveConditionTypes, ActiveParams)
};
class UnitVoiceCSVData final : public CsvTable<UnitVoiceCSVData, UnitVoiceCSVDataInfo> {
public:
    GroupBy<&UnitVoiceCSVDataInfo::OfUnitID> GetVoiceOfUnitID{*this};
};

/// A phrase of the figure on a page, such as the keeper of a shop.
struct UnitInteractCSVDataInfo {
    int ID{};
    int Type{};    // who speaks
    int SayType{}; // on what occasion
    LocalText Content;
    TABLE_COLUMNS(ID, Type, SayType, Content)
};
class UnitInteractCSVData final : public CsvTable<UnitInteractCSVData, UnitInteractCSVDataInfo> {
public:
    /// Returns any one of the phrases that fit, or null when none does.
    const UnitInteractCSVDataInfo* GetInfo(int type, int sayType) const;
    /// Writes such a phrase into the widget, when there are both.
    void Show(Ref<Text> text, int type, int sayType) const;

private:
    GroupBy<&UnitInteractCSVDataInfo::Type, &UnitInteractCSVDataInfo::SayType> phrases_{*this};
};

struct UnitTypeCSVDataInfo {
    int UnitType{}; // a pb::UnitType
    LocalText Name;
    TABLE_COLUMNS(UnitType, Name)
};
class UnitTypeCSVData final : public CsvTable<UnitTypeCSVData, UnitTypeCSVDataInfo> {};

} // namespace game
