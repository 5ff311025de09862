/*
 * Picks the element badge from its table row, and keeps tips within their parent.
 */
#include "battle_ui/hud/HudAssets.h"

#include "engine/ui/Image.h"
#include "tables/fights/Stage.h"

namespace game {

void ShowElementBadge(Ref<Image> image, pb::AtkElement element) {
    const auto* row = AtkElementCSVData::Instance().Lookup(static_cast<int>(element));
    row ? ShowSprite(image, row->BattleStreBundle, row->BattleStreImg) : image->Owner().SetActive(false);
}

void PlaceTipAt(Node& tip, Vec2 screenPoint, Vec2 offset) {
    const auto parent = tip.Parent();
    const auto point = ScreenToLocal(*parent, screenPoint, UIManagerEx::Instance().UICamera());
    if (!point) return;
    // Positions count from the parent's middle. With room 1000, size 200 and pivot 0.5 the limits
    // are -400 and 400, so 450 becomes 400. A tip too large for its parent keeps its lower or left
    // edge inside.
    const Vec2 room = parent->Size(), size = tip.Size(), pivot = tip.Pivot();
    const auto inside = [](float at, float room, float size, float pivot) {
        return std::max(std::min(at, room / 2 - size * (1 - pivot)), size * pivot - room / 2);
    };
    tip.SetLocalPosition(
        {inside(point->x + offset.x, room.x, size.x, pivot.x), inside(point->y + offset.y, room.y, size.y, pivot.y)});
}

} // namespace game
