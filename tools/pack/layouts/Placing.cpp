/*
 * Turns the placing that a layout writes per axis into the one "rect" that the engine knows.
 * SpanOf does the sums for an axis, and ToRect calls it for both axes before it removes the
 * members it was read from. GiveWay, IsPlaced and ToRect look only at the members of an Axis and
 * at "rect", so "size" and "margin" have to go through SpellOut first. Nodes are changed in place,
 * and values that contradict each other or can't be read throw std::invalid_argument.
 */
#include "pack/layouts/Placing.h"

#include <fmt/format.h>

namespace pack::placing {
namespace {

using engine::Json;

/// How far something lies from an edge of its parent: a part of the parent's length, and units on top of that.
struct Distance {
    float part = 0, units = 0;
};

float NumberOf(const Json& value, std::string_view member) {
    if (!value.is_number())
        throw std::invalid_argument(fmt::format("{}: a number wanted, found {}", member, value.dump()));
    return value.get<float>();
}

/// From 32, "50%" or "50%+16".
std::optional<Distance> DistanceOf(const Json& node, const char* edge) {
    if (!node.contains(edge)) return {};
    const Json& value = node.at(edge);
    if (!value.is_string()) return Distance{0, NumberOf(value, edge)};
    const std::string_view text = value.get_ref<const std::string&>();
    const auto sign = text.find('%');
    // A text without a percent sign gets a rest that is no number, so "50" ends in the error below
    // instead of passing for units.
    auto rest = sign == text.npos ? "?" : text.substr(sign + 1);
    // Only a plus is taken off. The minus of "50%-8" stays with its number.
    if (rest.starts_with('+')) rest.remove_prefix(1);
    const auto percent = engine::ParseNumber<float>(text.substr(0, sign));
    const auto units = rest.empty() ? 0.f : engine::ParseNumber<float>(rest);
    if (!percent || !units)
        throw std::invalid_argument(fmt::format(R"({}: 32, "50%" or "50%+16" wanted, found "{}")", edge, text));
    return Distance{*percent / 100, *units};
}

bool Fits(const Json& node, const Axis& axis) { return node.contains(axis.length) && node.at(axis.length) == "fit"; }

/// The rect of the engine along one axis.
struct Span {
    float min, max, pivot, delta, at;
};

// The box is as long as the stretch from min to max, plus delta, and "at" is where its pivot lies
// from there. Left 10 and right 20 around a pivot of 0.5 give a delta of -30 and an "at" of 10 -
// 15 = -5.
Span SpanOf(const Json& node, const Axis& axis) {
    const auto low = DistanceOf(node, axis.low), high = DistanceOf(node, axis.high);
    const bool sized = node.contains(axis.length), fits = Fits(node, axis);
    if (sized && low && high)
        throw std::invalid_argument(fmt::format("{} and {} leave no choice of {}", axis.low, axis.high, axis.length));
    if (node.contains(axis.offset) && (low || high))
        throw std::invalid_argument(fmt::format("{} counts from the middle, so it goes with no edge", axis.offset));

    // What is pressed shrinks towards its pivot, so that is the middle. What grows must keep its edge instead.
    const float usualPivot = fits && low ? 0 : fits && high ? 1 : 0.5f;
    const float pivot = node.contains("pivot") ? NumberOf(node.at("pivot").at(axis.index), "pivot") : usualPivot;
    const float offset = node.contains(axis.offset) ? NumberOf(node.at(axis.offset), axis.offset) : 0;
    if (!sized) {
        // An edge that isn't named counts as 0, so a node without any placing fills its parent.
        const Distance from = low.value_or(Distance()), to = high.value_or(Distance());
        const float delta = -from.units - to.units;
        return {from.part, 1 - to.part, pivot, delta, offset + from.units + pivot * delta};
    }
    // The ContentFitter from ToRect sets a fitted length later. With left 10 the pivot is 0 and
    // "at" is 10, whatever the length becomes.
    const float length = fits ? 0 : NumberOf(node.at(axis.length), axis.length);
    // Left 10 and width 100 around the middle give 10 + 50 = 60; right 10 gives -10 - 50 = -60
    // from the other edge.
    if (low) return {low->part, low->part, pivot, length, low->units + pivot * length};
    if (high) return {1 - high->part, 1 - high->part, pivot, length, -high->units - (1 - pivot) * length};
    return {0.5f, 0.5f, pivot, length, offset + (pivot - 0.5f) * length};
}

} // namespace

void SpellOut(Json& node) {
    if (node.contains("size")) {
        const Json size = node.at("size");
        if (size.is_array() && size.size() != 2) throw std::invalid_argument("size: one number or two wanted");
        // Emplace leaves an existing member alone, so a "width" beside "size" wins.
        for (const Axis& axis : kAxes) node.emplace(axis.length, size.is_array() ? size.at(axis.index) : size);
        node.erase("size");
    }
    if (node.contains("margin")) {
        const Json margin = node.at("margin");
        if (margin.is_array() && margin.size() != 2) throw std::invalid_argument("margin: one number or two wanted");
        for (const Axis& axis : kAxes) {
            // Two edges and a length would be refused by SpanOf, so an axis with a length takes no
            // margin. This is why "size" is spelt out first.
            if (node.contains(axis.length)) continue;
            for (const char* edge : {axis.low, axis.high})
                node.emplace(edge, margin.is_array() ? margin.at(axis.index) : margin);
        }
        node.erase("margin");
    }
}

void GiveWay(Json& piece, const Json& user) {
    for (const auto& [low, high, length, offset, index] : kAxes) {
        const bool raw = user.contains("rect");
        const bool stretched = piece.contains(low) && piece.contains(high);
        // One word of the user about the position removes both edges and the offset of the piece.
        // Its length stays unless the user names both edges: left 10 and width 100, used with
        // right 5, becomes right 5 and width 100.
        if (raw || user.contains(low) || user.contains(high) || user.contains(offset) ||
            (stretched && user.contains(length)))
            for (const char* member : {low, high, offset}) piece.erase(member);
        if (raw || (user.contains(low) && user.contains(high))) piece.erase(length);
    }
}

bool IsPlaced(const Json& node, const Axis& axis) {
    return std::ranges::any_of(std::array{axis.low, axis.high, axis.length, axis.offset, "rect"},
                               [&](const char* member) { return node.contains(member); });
}

void ToRect(Json& node) {
    if (node.contains("rect")) return; // a placing that is left beside it is an unknown member to the engine
    const Span x = SpanOf(node, kAcross), y = SpanOf(node, kUpright);
    // Has to come before the loop that erases the lengths, since Fits reads them.
    if (const bool wide = Fits(node, kAcross), high = Fits(node, kUpright); wide || high)
        node["ContentFitter"] = {{"width", wide}, {"height", high}};
    for (const auto& [low, high, length, offset, index] : kAxes)
        for (const char* member : {low, high, length, offset, "pivot"}) node.erase(member);

    const auto put = [&](const char* member, float Span::* value, float usual) {
        // The member is written for both axes as soon as one of them differs from the usual value.
        if (x.*value != usual || y.*value != usual) node["rect"][member] = {x.*value, y.*value};
    };
    node["rect"]["delta"] = {x.delta, y.delta};
    put("min", &Span::min, 0.5f);
    put("max", &Span::max, 0.5f);
    put("pivot", &Span::pivot, 0.5f);
    put("at", &Span::at, 0);
}

} // namespace pack::placing
