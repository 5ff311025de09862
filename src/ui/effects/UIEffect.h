#pragma once
#include <string>
#include <vector>

#include "engine/draw/Renderable.h"
#include "framework/Namespace.h"

namespace game {

/// A renderer, and how far above its page it is drawn.
struct RendererOrder {
    Ref<Renderable> Renderer;
    int Order = 0;

    RendererOrder() = default;
    /// Keeps the order that the renderer has now.
    explicit RendererOrder(Ref<Renderable> renderer) : Renderer(renderer), Order(renderer ? renderer->Order() : 0) {}

    void FreshOrder(int baseOrder) const;
    void Members(auto&& member) { member("renderer", Renderer), member("order", Order); }
};

/// Sits on an effect inside a page, whose particles are no part of the canvas and so have to be told its order.
///
///     {"type": "UIEffect", "rendererOrders": [{"renderer": "ref:./Sparks", "order": 2}]}
///     void FreshCanvas() override { Eff_Glow->FreshOrder(UIOrder()); }
class UIEffect final : public Component {
public:
    std::vector<RendererOrder> rendererOrders;

    void FreshOrder(int baseOrder) const;
    /// Fades that colour of each renderer's material to the alpha.
    void DoShaderAlpha(float target, float time, const std::string& propertyName) const;

    static void Describe(Fields& fields);
};

} // namespace game
