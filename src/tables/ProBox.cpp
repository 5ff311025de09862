/*
 * Turns cell texts into attribute values and does the arithmetic on whole boxes. All readers end
 * in ParsePair(), which throws on a malformed pair, so no half-read value is ever assigned. A cell
 * that counts as empty leaves its target untouched.
 */
#include "tables/ProBox.h"

#include "framework/util/MiscUtil.h"

namespace game {
namespace {

ProVal ParsePair(std::string_view text) {
    const auto parts = MiscUtil::ToArray(text, MiscUtil::leve1split);
    // Parts after the second are ignored.
    if (parts.size() >= 2) {
        const auto pro = pb::ParseEnum<pb::Property>(parts[0]);
        const auto value = ParseNumber<float>(parts[1]);
        // ParseEnum() accepts any number, so the check for a real member has to happen here,
        // before the number serves as a place in a box.
        if (value && pro && pb::Property_IsValid(*pro)) return {*pro, *value};
    }
    throw std::invalid_argument(fmt::format("<{}> is not an attribute and its value", text));
}

std::vector<ProVal> ParsePairs(std::string_view text) {
    std::vector<ProVal> pairs;
    for (const auto& pair : MiscUtil::ToArray(text, MiscUtil::leve2split)) pairs.push_back(ParsePair(pair));
    return pairs;
}

} // namespace

ProBox ProBox::ToBox(std::string_view text) {
    // The box starts with zeros, so attributes that the text doesn't name stay 0.
    ProBox box;
    for (const auto& [pro, value] : ParsePairs(text)) box.Set(pro, value);
    return box;
}

void ProBox::mul(float factor) {
    // With a factor of 0.5, a value of 200 becomes 200 + 100 = 300; a factor of 0 changes nothing.
    for (float& value : pros_) value += value * factor;
}

void ProBox::Merge(const ProBox& other) { std::ranges::transform(pros_, other.pros_, pros_.begin(), std::plus()); }

void ReadCell(const CellText& cell, ProBox& value) {
    if (!StringUtil::IsEmpty(cell.text)) value = ProBox::ToBox(cell.text);
}

void ReadCell(const CellText& cell, ProVal& value) {
    if (!StringUtil::IsEmpty(cell.text)) value = ParsePair(cell.text);
}

void ReadCell(const CellText& cell, std::vector<ProVal>& values) {
    if (!StringUtil::IsEmpty(cell.text)) values = ParsePairs(cell.text);
}

ProInfo NonZeroPros(std::initializer_list<std::pair<pb::Property, int>> columns) {
    ProInfo info;
    for (const auto& [pro, value] : columns)
        if (value != 0) info.Pros.push_back({pro, static_cast<float>(value)});
    return info;
}

} // namespace game
