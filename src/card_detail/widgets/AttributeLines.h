#pragma once
#include <vector>

#include "roles/widgets/Com_EquipAttribute.h"
#include "tables/ProBox.h"

namespace game {

/// How a value is written.
enum class ValueStyle {
    Shown, ///< as ProUtil::ProToString does, with rates in per cent
    Gain,  ///< after a plus, with the decimals that it has
};

/// A line for each attribute that is not 0, in the order of pb::Property.
std::vector<AttributeLine> AttributeLines(const ProBox& box, ValueStyle style = ValueStyle::Shown);

} // namespace game
