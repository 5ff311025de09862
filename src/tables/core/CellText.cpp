/*
 * Turns the text of a table cell into numbers, lists and vectors. Single numbers go through
 * ParseNumber and fall back to 0 with an error line, while lists and vectors go to StringUtil with
 * the outermost separator of the cell. A list of lists, read by the template in the header, drops
 * one separator for each level until it ends at one of these overloads.
 */
#include "tables/core/CellText.h"

#include "engine/base/Log.h"

namespace game {
namespace {

template <class Number>
Number NumberOf(const CellText& cell) {
    const auto number = ParseNumber<Number>(cell.text);
    if (!number) log::Error("{} <{}> Parse Int Error, Set To 0.", cell.field, cell.text);
    return number.value_or(0);
}

} // namespace

void ReadCell(const CellText& cell, int& value) { value = NumberOf<int>(cell); }
void ReadCell(const CellText& cell, float& value) { value = NumberOf<float>(cell); }
// With the separators ";," this splits at ';', so a plain list is written "1;2;3". The ',' has its
// turn only in the inner lists of a nested one.
void ReadCell(const CellText& cell, Ints& values) { values = StringUtil::ToIntArray(cell.text, cell.Separator()); }
void ReadCell(const CellText& cell, Floats& values) { values = StringUtil::ToFloatArray(cell.text, cell.Separator()); }
void ReadCell(const CellText& cell, Strings& values) {
    values = StringUtil::ToStringArray(cell.text, cell.Separator());
}
void ReadCell(const CellText& cell, Bools& values) { values = StringUtil::ToBools(cell.text, cell.Separator()); }
void ReadCell(const CellText& cell, Vec2& value) { value = StringUtil::ToVector2(cell.text, cell.Separator()); }
void ReadCell(const CellText& cell, Vec3& value) { value = StringUtil::ToVector3(cell.text, cell.Separator()); }
void ReadCell(const CellText& cell, Vec4& value) { value = StringUtil::ToVector4(cell.text, cell.Separator()); }

// The enum reader assigns only on a match, so after this line is logged the value is still what it
// was before.
void ComplainOfEnum(const std::type_info& type, std::string_view text) {
    log::Error("{} TryParse <{}> Error!", PlainName(type), text);
}

} // namespace game
