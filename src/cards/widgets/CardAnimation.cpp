/*
 * Creates the flip sequence at start and leaves it paused until Play.
 */
#include "cards/widgets/CardAnimation.h"

namespace game {

ENGINE_COMPONENT(CardAnimation);

void CardAnimation::OnStart() {
    flip_ = Sequence();
    InitAnimation();
}

void CardAnimation::InitAnimation() { flip_.Keep().Pause(); }

} // namespace game
