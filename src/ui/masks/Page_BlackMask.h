#pragma once
#include "engine/ui/Image.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Fades the screen to black, and keeps all touches off while it is open. A new fade takes the place of one that runs.
class Page_BlackMask final : public UIBase {
public:
    /// To black and back, then it closes. The action comes while the screen is black.
    void Play(float inTime, float outTime, Action action);
    /// To black, then the action. It stays open.
    void FadeOut(float outTime, Action action);

    void SetDefaultParam() override { SetUIType(eUIType::MaskUI); }

private:
    View<Image> Img_Mask{this, "Img_Mask"};
    /// Goes on when the page is closed early, since somebody waits for the action.
    Tween fade_;
};

} // namespace game
