/*
 * Finds the place of a bubble beside its icon; PlaceBeside converts the icon's corners to the
 * parent's coordinates, and BubblePosition does the arithmetic.
 */
#include "common/widgets/Placement.h"

#include "framework/objects/SceneObjects.h"

namespace game {

Vec2 BubblePosition(ScreenBox icon, Vec2 bubble, Vec2 screen) {
    constexpr float kRightMargin = 100, kGap = 12;
    // Held at 0 or more, since std::clamp needs its low bound not above its high one. A bubble
    // larger than the screen is thus centred.
    const Vec2 limit{std::max(0.f, (screen.x - bubble.x) / 2 - kGap), std::max(0.f, (screen.y - bubble.y) / 2 - kGap)};
    // With a bubble 400 wide and an icon 100 wide, across is 150: for an icon at 0 both left edges
    // lie at -50.
    const float across = (bubble.x - icon.size.x) / 2, upright = (bubble.y + icon.size.y) / 2 + kGap;

    Vec2 middle{icon.middle.x + across, icon.middle.y - upright};
    if (middle.x > (screen.x - bubble.x) / 2 - kRightMargin) middle.x = icon.middle.x - across;
    if (middle.y < -limit.y) middle.y = icon.middle.y + upright;
    return {std::clamp(middle.x, -limit.x, limit.x), std::clamp(middle.y, -limit.y, limit.y)};
}

void PlaceBeside(Node& bubble, Ref<Node> icon) {
    if (!icon) return bubble.SetAnchoredPosition({});
    const auto corners = icon->WorldCorners();
    const Vec2 low = MiscUtil::WorldPointToLocalPointInRectangle(corners[0], bubble.Parent());
    const Vec2 high = MiscUtil::WorldPointToLocalPointInRectangle(corners[2], bubble.Parent());
    bubble.SetAnchoredPosition(
        BubblePosition({(low + high) * 0.5f, high - low}, bubble.Size(), bubble.Parent()->Size()));
}

} // namespace game
