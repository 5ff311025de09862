#pragma once
#include <array>
#include <initializer_list>

#include "tables/Descriptions.h"

namespace game {

/// A value for each attribute. Rates are in the unit of the tables, where 10000 is the whole.
class ProBox {
public:
    /// The number of a pb::Property is its place.
    using Values = std::array<float, pb::Property_ARRAYSIZE>;

    /// Reads a text like "MaxHP,500;Hit,250". An attribute may also be given by its number, and one that comes twice
    /// keeps its last value. Throws std::invalid_argument when anything is malformed.
    static ProBox ToBox(std::string_view text);

    // A number that is no attribute throws std::out_of_range.
    float Get(pb::Property pro) const { return pros_.at(pro); }
    void Set(pb::Property pro, float value) { pros_.at(pro) = value; }
    /// Both return the new value.
    float Add(pb::Property pro, float value) { return pros_.at(pro) += value; }
    float Sub(pb::Property pro, float value) { return pros_.at(pro) -= value; }

    /// Raises all values by this share of themselves: 0.5 adds a half.
    void mul(float factor);
    void Merge(const ProBox& other);
    void Clear() { pros_ = {}; }

    const Values& Pros() const { return pros_; }
    bool operator==(const ProBox&) const = default;

private:
    Values pros_{};
};

/// "0" is a box without anything.
void ReadCell(const CellText& cell, ProBox& value);
/// Reads one pair, such as "AP,20".
void ReadCell(const CellText& cell, ProVal& value);
/// The text of a box, pair by pair as it is written.
void ReadCell(const CellText& cell, std::vector<ProVal>& values);

/// Returns the columns of a level that are not 0.
ProInfo NonZeroPros(std::initializer_list<std::pair<pb::Property, int>> columns);

} // namespace game
