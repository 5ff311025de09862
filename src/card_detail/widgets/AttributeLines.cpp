/*
 * Turns a box of attributes into named lines of text, in the order of pb::Property, leaving out
 * those that are zero.
 */
#include "card_detail/widgets/AttributeLines.h"

#include "cards/model/ProBoxes.h"
#include "tables/system/Property.h"

namespace game {

std::vector<AttributeLine> AttributeLines(const ProBox& box, ValueStyle style) {
    std::vector<AttributeLine> lines;
    // A property's number is its index in Pros(), so the box needs a value for each.
    for (int index = 0; index < pb::Property_ARRAYSIZE; ++index) {
        const float value = box.Pros()[index];
        if (value == 0) continue;
        const auto property = static_cast<pb::Property>(index);
        lines.push_back({PropertyCSVData::Instance().NameOf(property),
                         style == ValueStyle::Shown ? ProUtil::ProToString(property, value) : Format("+{0}", value)});
    }
    return lines;
}

} // namespace game
