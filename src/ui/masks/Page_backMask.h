#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Canvas.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The wipe behind which the city makes way for another place. Whoever opens it closes it.
class Page_backMask final : public UIBase {
public:
    /// Covers the screen, and then runs the action.
    void PlayEnter(Action action);
    /// Uncovers the screen, and then runs the action. The tutorial is hidden until the wipe begins to open.
    void PlayOut(Action action);

    void OnCreate() override { mIsMaskUI = true; }
    void SetDefaultParam() override { SetUIType(eUIType::MaskUI); }

private:
    void PlayOnce(std::string_view animation, Action then);
    void Uncover(Action action);
    Routine Delay(Action action);
    void ShowWipe(bool shown);

    View<Node> GO_root{this, "GO_root"}, GO_zc{this, "GO_zc"};
    View<SkeletonGraphic> SkeG_zc{this, "SkeG_zc"};
    View<FadeGroup> GO_Center{this, "GO_Center"};
};

} // namespace game
