#pragma once
#include <array>

#include "engine/base/Json.h"
#include "engine/scene/Fields.h"

/// How a layout says where a node lies: by its distances to the edges of its parent, and by its size.
namespace pack::placing {

/// The members that place a node along one axis.
struct Axis {
    /// `low` is the edge at which the engine's coordinates begin.
    const char *low, *high, *length, *offset;
    size_t index;
};
inline constexpr Axis kAcross{"left", "right", "width", "x", 0}, kUpright{"bottom", "top", "height", "y", 1};
inline constexpr std::array kAxes{kAcross, kUpright};

/// Replaces "size" by "width" and "height", and "margin" by the edges that the node doesn't name.
void SpellOut(engine::Json& node);

/// Removes from a piece the placing that contradicts what its user says.
void GiveWay(engine::Json& piece, const engine::Json& user);

/// Whether the node says anything about this axis.
bool IsPlaced(const engine::Json& node, const Axis& axis);

/// Replaces the placing of the node by the "rect" of the engine, and a length "fit" by a ContentFitter.
void ToRect(engine::Json& node);

} // namespace pack::placing
