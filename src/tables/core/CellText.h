#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "framework/util/StringUtil.h"
#include "tables/Protocol.h"

/// How the text of a cell becomes a value. Another type joins by a ReadCell of its own; what is wrong with a text it
/// logs, or throws to leave the value empty.
namespace game {

using Ints = std::vector<int>;
using Floats = std::vector<float>;
using Strings = std::vector<std::string>;
using Bools = std::vector<bool>;

struct CellText {
    /// The column or the constant, for error lines.
    std::string_view field;
    std::string_view text;
    /// The separators, one for each level of lists, from the outside in. The last one serves all further levels.
    std::string_view separators = ";,";

    char Separator() const { return separators.front(); }
    /// Returns one of its parts, with the separators that are left.
    CellText Inner(std::string_view part) const { return {field, part, separators.substr(separators.size() > 1)}; }
};

void ReadCell(const CellText& cell, int& value);
void ReadCell(const CellText& cell, float& value);
// Reads a list by the rules of StringUtil: an empty text or "0" has no parts.
void ReadCell(const CellText& cell, Ints& values);
void ReadCell(const CellText& cell, Floats& values);
void ReadCell(const CellText& cell, Strings& values);
void ReadCell(const CellText& cell, Bools& values);
void ReadCell(const CellText& cell, Vec2& value);
void ReadCell(const CellText& cell, Vec3& value);
void ReadCell(const CellText& cell, Vec4& value);

void ComplainOfEnum(const std::type_info& type, std::string_view text);

/// Reads a member by its name or its number. One of our own enumerations lists its names in EnumNames, as for
/// templates.
template <class E>
    requires std::is_enum_v<E>
void ReadCell(const CellText& cell, E& value) {
    if constexpr (pb::Enumeration<E>) {
        if (const auto member = pb::ParseEnum<E>(cell.text)) return void(value = *member);
    } else {
        for (const auto& [name, member] : EnumNames(E{}))
            if (name == Trimmed(cell.text)) return void(value = member);
        if (const auto number = ParseNumber<int>(cell.text)) return void(value = static_cast<E>(*number));
    }
    ComplainOfEnum(typeid(E), cell.text);
}

/// Lists of anything else, such as lists of lists: "1,2;3,4".
template <class T>
void ReadCell(const CellText& cell, std::vector<T>& values) {
    for (const auto& part : StringUtil::ToStringArray(cell.text, cell.Separator()))
        ReadCell(cell.Inner(part), values.emplace_back());
}

/// The element nearest to the index; the default only when there is none at all.
template <class T>
T GetValueByIndex(const std::vector<T>& values, int index, std::type_identity_t<T> defaultValue = {}) {
    return values.empty() ? defaultValue : values[std::clamp(index, 0, static_cast<int>(values.size()) - 1)];
}

} // namespace game
