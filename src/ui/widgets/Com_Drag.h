#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// Whether the tutorial keeps fingers off maps and scenes at the moment. Set by PlayerGuideManager.
inline Port<bool()> tutorialStopsSceneTouch;

/// Tells how the first finger moves, wherever on the screen it came down. Positions are pixels of the screen.
class Com_Drag : public UIBase {
public:
    /// The way since the last report. The first report of a drag, when the finger comes down, has none.
    std::function<void(Vec2 movement)> OnDragAction;
    /// The same by its two ends; it comes first.
    std::function<void(Vec2 position, Vec2 previous)> OnFreshDragAction;
    /// Asked when a finger comes down. Without it every one drags.
    std::function<bool()> OnCheckEnable;

    bool CheckEnable() const { return !OnCheckEnable || OnCheckEnable(); }
    void HandleMobile();
    void FreshDrag(Vec2 position);

    void OnEnabled() override { press_ = false; }
    void OnFrame() override;

private:
    bool press_ = false;
    Vec2 previous_;
};

} // namespace game
