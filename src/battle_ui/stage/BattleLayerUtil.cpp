/*
 * Keeps a shared list of the renderers in focus. Noting a unit doesn't change it; raising saves
 * its sorting layer and moves it to the high one, and ResetLayer restores the saved layers and
 * empties the list.
 */
#include "battle_ui/stage/BattleLayerUtil.h"

#include "framework/base/Singleton.h"

namespace game::BattleLayerUtil {
namespace {

struct Noted {
    Ref<Renderable> renderer;
    /// From when it is raised.
    std::optional<std::string> home{};
};

struct Focus : Singleton<Focus> {
    std::vector<Noted> units;
};

// A renderer has one entry, however often it is noted. The pointer holds until the list next
// changes.
Noted* Note(Ref<AnimationController> role) {
    if (!role || !role->Renderer) return nullptr;
    auto& units = Focus::Instance().units;
    const auto found = std::ranges::find(units, role->Renderer, &Noted::renderer);
    return found != units.end() ? &*found : &units.emplace_back(Noted{role->Renderer});
}

void Raise(Noted& unit) {
    // A unit already raised is skipped, or the high layer would be saved as its home.
    if (!unit.renderer || unit.home) return;
    unit.home = unit.renderer->SortingLayer();
    unit.renderer->SetSortingLayer(kHighLayer);
}

} // namespace

void AddController(Ref<AnimationController> role, bool clear) {
    if (clear) ResetLayer();
    Note(role);
}

void ChangeLayer() { std::ranges::for_each(Focus::Instance().units, Raise); }

void Append(Ref<AnimationController> role) {
    if (auto* unit = Note(role)) Raise(*unit);
}

void ResetLayer() {
    for (const auto& [renderer, home] : std::exchange(Focus::Instance().units, {}))
        if (renderer && home) renderer->SetSortingLayer(*home);
}

} // namespace game::BattleLayerUtil
