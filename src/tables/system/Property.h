#pragma once
#include "tables/core/CsvTable.h"

namespace game {

/// An attribute of units: how it is called, and what it adds to their power.
struct PropertyCSVDataInfo {
    std::string Property; // the name of a pb::Property
    LocalText Name, GroupName;
    /// Each UnitVal of the attribute add Value to the power; with a UnitVal of 0 it adds nothing.
    float Value{}, UnitVal{};
    std::string EquipMainAttrPic;
    TABLE_COLUMNS(Property, Name, GroupName, Value, UnitVal, EquipMainAttrPic)

    /// PROPERTY_DEFAULT for a name that is none.
    pb::Property GetProperty() const;

private:
    Lazy<pb::Property> property_;
};
class PropertyCSVData final : public CsvTable<PropertyCSVData, PropertyCSVDataInfo> {
public:
    /// Returns null when the attribute has no row, which is logged.
    const PropertyCSVDataInfo* OfProperty(pb::Property property) const { return getInfoByID(pb::EnumName(property)); }
    /// Returns the localised name of an attribute, or nothing when it has no row.
    std::string NameOf(pb::Property property) const {
        const auto* row = OfProperty(property);
        return row ? row->Name.Text() : "";
    }
};

} // namespace game
