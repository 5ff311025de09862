#pragma once
#include "engine/scene/Node.h"
#include "framework/Namespace.h"

namespace game {

/// A rectangle by its middle and its size.
struct ScreenBox {
    Vec2 middle, size;
};

/// The middle of a bubble that belongs to an icon, on a screen whose middle is the origin. The bubble hangs below the
/// icon, or stands above it where there is no room. Their left edges line up, or their right edges near the right
/// margin.
Vec2 BubblePosition(ScreenBox icon, Vec2 bubble, Vec2 screen);
/// Puts a bubble there. Its parent covers the screen, and its pivot is its middle. Without an icon it is centred.
void PlaceBeside(Node& bubble, Ref<Node> icon);

} // namespace game
