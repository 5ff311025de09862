/*
 * Keeps a node covering its parent at a fixed ratio: the setters store their value and report a
 * change, and Place turns ratio and parent size into stretched anchors plus an overhang.
 */
#include "engine/ui/AspectFitter.h"

namespace engine {
namespace {

ENGINE_COMPONENT(AspectFitter);

} // namespace

void AspectFitter::SetCoversParent(bool covers) {
    const Vec2 size = Owner().Size();
    // Only an unset ratio is taken from the rectangle, and a height of 0 leaves it unset instead
    // of dividing by it.
    if (covers && ratio_ <= 0 && size.y > 0) ratio_ = size.x / size.y;
    coversParent_ = covers;
    Changed();
}

void AspectFitter::SetRatio(float ratio) {
    ratio_ = Finite(ratio);
    Changed();
}

void AspectFitter::Place() {
    const auto parent = Owner().Parent();
    if (!coversParent_ || !parent) return;
    const Vec2 room = parent->Size();
    // The larger candidate wins on each axis: a room of 100 by 200 at ratio 1 gives 200 by 200, so
    // 100 units of width stick out.
    const Vec2 size = ratio_ > 0 ? Vec2{std::max(room.x, room.y * ratio_), std::max(room.y, room.x / ratio_)} : room;
    // Stretched, so that it hears when the parent changes its size.
    Owner().SetAnchors({0, 0}, {1, 1});
    Owner().SetSizeDelta(size - room);
    Owner().SetAnchoredPosition({0, 0});
}

void AspectFitter::Describe(Fields& fields) {
    LayoutPart::Describe(fields);
    fields.Add<AspectFitter>("ratio", &AspectFitter::Ratio, &AspectFitter::SetRatio)
        .Add<AspectFitter>("coversParent", &AspectFitter::CoversParent, &AspectFitter::SetCoversParent);
}

} // namespace engine
