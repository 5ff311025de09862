// The functions of Pointer.h that tell what lies under a point of the screen.
#include "engine/draw/DrawList.h"
#include "engine/input/HitArea.h"
#include "engine/input/Pointer.h"
#include "engine/input/Touches.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace engine {
namespace {

/// The nearest ray caster decides, so that a page can switch off a part of itself.
bool LetsHit(const Node& node) {
    const auto caster = node.GetInParents<RayCaster>();
    return caster && caster->ActiveAndEnabled();
}

void AddUiHits(const std::vector<DrawList::Entry>& onScreen, Vec2 screen, std::vector<Hit>& hits) {
    for (auto entry = onScreen.rbegin(); entry != onScreen.rend(); ++entry) {
        const auto* canvas = dynamic_cast<const Canvas*>(entry->what.Get());
        if (!canvas) continue;
        for (const auto& graphic : canvas->Under(screen))
            if (LetsHit(graphic->Owner())) hits.push_back({graphic->Owner(), entry->camera});
    }
}

} // namespace

std::vector<Hit> RayCast(Vec2 screen) {
    const auto onScreen = DrawList::Get().OnScreen();
    std::vector<Hit> hits;
    AddUiHits(onScreen, screen, hits);
    std::ranges::copy(HitArea::InScene(screen), std::back_inserter(hits));
    return hits;
}

bool PointerOverUi() {
    const auto& touches = Touches::Get();
    if (!touches.Held() && !touches.Released()) return false;
    const auto hits = RayCast(touches.Position());
    return !hits.empty() && hits.front().ui;
}

} // namespace engine
