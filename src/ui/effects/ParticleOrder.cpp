// setParticleOrder of UIManagerEx.
#include "engine/base/Log.h"
#include "engine/scene/Layers.h"
#include "engine/ui/Canvas.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

// A layer is a band of ten orders, counted from the order of the root's canvas. All renderers get
// the same shift, so their order among themselves stays.
void UIManagerEx::setParticleOrder(int layer, AnyNode parent, AnyNode root, AnyNode particle) {
    constexpr int kStep = 10, kLowestLayer = -9, kParentLift = -kLowestLayer * kStep;
    if (layer < kLowestLayer) return log::Error("设置的特效层级<-9，不允许");
    if (layer == 0 || !particle) return;

    particle->SetLayerBelow(kUiLayer);
    auto renderers = particle->GetBelow<Renderable>();
    // Canvases inside the effect keep their order and don't count for the lowest and highest.
    std::erase_if(renderers, [](const auto& renderer) { return dynamic_cast<Canvas*>(renderer.Get()); });
    int lowest = 100000, highest = 0;
    for (const auto& renderer : renderers) {
        lowest = std::min(lowest, renderer->Order());
        highest = std::max(highest, renderer->Order());
    }

    const auto rootCanvas = root ? root->Get<Canvas>() : nullptr;
    const int base = rootCanvas ? rootCanvas->Order() : 0;
    // Above the page they begin at the bottom of their step; below it they end at its top.
    int shift = base + kStep * layer + (layer > 0 ? -lowest : kStep - 1 - highest);
    // With base 100, layer 2 and a lowest order of 3, the shift is 117 and that renderer lands on
    // 120. Layer -1 with a highest order of 5 gives 94, so it ends at 99, just under the page.
    if (layer < 0 && parent) {
        const auto canvas = parent->GetOrAdd<Canvas>();
        canvas->SetOverridesOrder(true);
        canvas->SetOrder(base + kParentLift);
        parent->GetOrAdd<RayCaster>();
        // The effect rises by the same 90 as the parent's canvas, so it stays below the parent,
        // while even the top of layer -9 comes out above the base.
        shift += kParentLift;
    }
    for (const auto& renderer : renderers) renderer->SetOrder(renderer->Order() + shift);
}

} // namespace game
