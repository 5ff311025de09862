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

/// The rectangle of the node in pixels, before masks and the edges of the screen cut it. None when nothing shows it.
std::optional<Rect> ScreenRect(const Node& node);
/// Returns what masks and the edges of the screen leave of that rectangle. A rectangle without size leaves a point.
std::optional<Rect> VisiblePart(const Node& node);
/// Does the same for a piece of what the node draws, given in the units of the node.
std::optional<Rect> VisiblePart(const Node& node, const Rect& piece);
/// Whether it takes up so much of the screen that it is a background, or the shade of a panel over its own page.
bool IsBackdrop(const Node& node);
/// Points of the screen at which to try a thing: the middle of what can be seen of it first, then outwards.
std::vector<Vec2> PointsOn(const Node& node);
/// Whether a component on this very node answers a tap.
bool TakesTaps(const Node& node);

/// The texts that can be read on the node and below it, in the order of the hierarchy.
std::vector<std::string> Texts(const Node& node);

/// Whether a touch may go to something on the node, like a row of a list that is dragged, or is for the node itself, if
/// there is a place for that.
enum class Aim { Anywhere, Itself };

/// A point of the screen at which a finger gets hold of the node, as near to its middle as possible; else `why` says
/// what hinders it.
std::optional<Vec2> PointOf(const Node& node, Aim aim, std::string& why);

/// Returns an outline of the names that lead to all that can be read or tapped now. When one thing, such as the wait
/// mask, keeps the fingers off the whole screen, the last line names it.
std::string Outline();

} // namespace engine::sight
