#pragma once
#include <optional>

#include "engine/input/Touches.h"
#include "engine/ui/Align.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Lets one finger move a large content behind a border, and two zoom it, so that it always covers the border, also
/// when the window is resized. The content hangs by its middle in the middle of the border. Until both are set nothing
/// moves.
class Com_DragScaleLimit : public UIBase {
public:
    Ref<Node> border, content;
    float maxScale = 2, minScale = 0.5f;

    virtual bool CheckCanDrag() { return true; }
    /// Returns whether a finger that has just come down may drag.
    virtual bool CheckPressValid() { return true; }
    /// Runs after each step of a pinch.
    virtual void OnScaleChaned(float /*scale*/) {}
    /// Runs when the border has changed its size.
    virtual void OnBorderResized() { Fresh(content->AnchoredPosition()); }

    /// Whether the finger that is down has dragged, so that its release is no tap.
    bool Dragged() const { return drag_; }

    /// Returns how far the anchored position of the content can go at its present scale. Along an axis on which the
    /// content is smaller than the border, max is below min.
    Rect FreshBordLimit() const;
    /// Moves the content to this anchored position, or as near as it may go.
    void Fresh(Vec2 position);
    /// Moves the content with a finger that is now at this point of the screen.
    void FreshDrag(Vec2 position);
    /// Adds to the scale, within its limits.
    void FreshScale(float delta);
    /// Moves the content so that this part of it lies in the border.
    void LocateSpriteAlignmentPos(Align alignment);

    void HandleMobile();
    void OnFrame() override;
    void OnDisabled() override { spread_.reset(); }
    static void Describe(Fields& fields);

private:
    void Follow(Touch touch);
    void Pinch(Touch first, Touch second);

    bool press_ = false, drag_ = false;
    Vec2 previous_;
    /// As it was in the last frame, if there was one.
    std::optional<Vec2> borderSize_;
    /// The square of the distance of the two fingers, when there were two in the frame before.
    std::optional<float> spread_;
};

} // namespace game
