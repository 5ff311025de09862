/*
 * Switches two nodes so that exactly one of them is active.
 */
#include "player/city/Com_AdertPoint.h"

namespace game {

ENGINE_COMPONENT(Com_AdertPoint);

void Com_AdertPoint::Refresh(bool select) {
    Img_PointFull->SetActive(select);
    Img_PontEmpty->SetActive(!select);
}

} // namespace game
