/*
 * Gives the listed renderers their order relative to a base, and fades a colour of their
 * materials. Entries without a renderer are skipped.
 */
#include "ui/effects/UIEffect.h"

#include "ui/widgets/ColorAnim.h"

namespace game {

ENGINE_COMPONENT(UIEffect);

void RendererOrder::FreshOrder(int baseOrder) const {
    // The order is set from the stored offset and not added to the present one, so repeated calls
    // don't pile up: offset 2 on base 100 gives 102 each time.
    if (Renderer) Renderer->SetOrder(baseOrder + Order);
}

void UIEffect::FreshOrder(int baseOrder) const {
    for (const auto& entry : rendererOrders) entry.FreshOrder(baseOrder);
}

void UIEffect::DoShaderAlpha(float target, float time, const std::string& propertyName) const {
    for (const auto& entry : rendererOrders) {
        if (!entry.Renderer) continue;
        // The fade starts from the present colour and changes only its alpha.
        const Color color = entry.Renderer->OwnMaterial().GetColor(propertyName);
        ColorAnim::Start(entry.Renderer, time, color, color.WithAlpha(target), propertyName);
    }
}

void UIEffect::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add("rendererOrders", &UIEffect::rendererOrders);
}

} // namespace game
