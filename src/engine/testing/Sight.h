#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Node.h"

/// What a player sees of the client and can touch, for tests.
namespace engine::sight {

/// Whether something of the node or below it is drawn on the screen, be it behind other things. What draws nothing at
/// all counts by its rectangle.
bool Sees(const Node& node);

/// The texts that can be read on the node and below it, in the order of the hierarchy.
std::vector<std::string> Texts(const Node& node);

/// A point of the screen at which a finger gets hold of the node; else `why` says what hinders it.
std::optional<Vec2> PointOf(const Node& node, std::string& why);

/// All that can be read or tapped now, as an outline of the names that lead there.
std::string Outline();

} // namespace engine::sight
