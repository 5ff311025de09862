/*
 * Multiplies the scale that the node woke with by the screen's factor, at once and after each
 * resize.
 */
#include "framework/scenery/GrowingScenery.h"

#include "engine/draw/Screen.h"

namespace game {

ENGINE_COMPONENT(GrowingScenery);

void GrowingScenery::OnWake() {
    scale_ = Owner().LocalScale();
    Screen::Get().resized.Add(Ref(this), [this] { Fit(); });
    Fit();
}

// Starts from the kept scale and not the present one, or repeated resizes would pile up.
void GrowingScenery::Fit() { Owner().SetLocalScale(scale_ * Screen::Get().Heightening()); }

} // namespace game
