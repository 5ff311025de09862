#pragma once
#include "ui/pages/UIBase.h"

namespace game {

/// Returns whether the tutorial keeps fingers off maps and scenes at the moment. PlayerGuideManager answers.
inline Port<bool()> tutorialStopsSceneTouch;

/// Tells how the first finger moves, wherever on the screen it came down. Positions are pixels of the screen.
class Com_Drag : public UIBase {
public:
    /// Gets the movement since the last call. It is 0 in the first call of a drag, when the finger comes down.
    std::function<void(Vec2 movement)> OnDragAction;
    /// Gets the two ends of that movement. It is called before OnDragAction.
    std::function<void(Vec2 position, Vec2 previous)> OnFreshDragAction;
    /// Returns whether a finger that comes down may drag. Without it every finger may.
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
