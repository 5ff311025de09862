#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A heart that shows a liking level, and is full at the highest. It is 128 square unless its layout says otherwise.
class Com_LikingInfo final : public UIBase {
public:
    /// Shows the present level of a role or a card.
    void Fresh(int unitId);
    void Fresh(int nowLv, int maxLv);

private:
    View<Text> likingLv{this, "Txt_LikingLv"};
    View<Image> liking{this, "Img_Liking"};
};

/// Shows the portrait of a role, or of the skin that a card wears.
void ShowUnitPortrait(Ref<Image> image, int unitId);
/// Shows the picture of a role or a card, and the frame that goes with it.
void ShowUnitCard(Ref<Image> frame, Ref<Image> picture, int unitId);

} // namespace game
