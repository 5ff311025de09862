#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The portrait of a unit with the liking that it has just gained.
class Com_LikingUpMove final : public UIBase {
public:
    void Refresh(int unitId, int likingVal);

private:
    View<Text> likingUp{this, "Txt_LikingUp"};
    View<Image> likingHead{this, "Img_LikingHead"};
};

namespace LikingMoveController {

/// Lets such a portrait rise from the origin of `parent` and fade. Several can be on their way at once.
void Move(Ref<Node> parent, int unitId, int likingAdd);

} // namespace LikingMoveController

} // namespace game
