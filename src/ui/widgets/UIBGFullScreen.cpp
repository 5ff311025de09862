/*
 * Centres its node at the design size and leaves the covering to an AspectFitter; with both
 * anchors at one point the size delta is the whole size.
 */
#include "ui/widgets/UIBGFullScreen.h"

#include "engine/draw/Screen.h"
#include "engine/ui/AspectFitter.h"

namespace game {

ENGINE_COMPONENT(UIBGFullScreen);

void UIBGFullScreen::OnStart() {
    constexpr Vec2 kMiddle{0.5f, 0.5f};
    Owner().SetAnchors(kMiddle, kMiddle);
    Owner().SetPivot(kMiddle);
    Owner().SetSizeDelta(kDesignSize);
    Owner().GetOrAdd<AspectFitter>()->SetCoversParent(true);
}

} // namespace game
