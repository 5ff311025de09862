/*
 * Registers the attribute table and resolves a row's attribute name to its enum value lazily.
 */
#include "tables/system/Property.h"

namespace game {

static const bool kPropertyTables = RegisterTables<PropertyCSVData>();

pb::Property PropertyCSVDataInfo::GetProperty() const {
    return property_.Get([this] { return *Cell<pb::Property>(Property); });
}

} // namespace game
