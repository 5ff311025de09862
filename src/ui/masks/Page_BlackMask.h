#pragma once
#include "engine/ui/Image.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Fades the screen to black, and keeps all touches off while it is open. A new fade takes the place of one that runs.
class Page_BlackMask final : public UIBase {
public:
    /// Fades to black and back, and closes the page. The action runs while the screen is black.
    void Play(float inTime, float outTime, Action action);
    /// Fades to black and runs the action. The page stays open.
    void FadeOut(float outTime, Action action);

    void SetDefaultParam() override { SetUIType(eUIType::MaskUI); }

private:
    View<Image> Img_Mask{this, "Img_Mask"};
    /// The fade. It goes on when the page is closed early, since somebody waits for the action.
    Tween fade_;
};

} // namespace game
