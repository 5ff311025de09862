#pragma once
#include "engine/ui/Slider.h"
#include "ui/widgets/Com_DragScaleLimit.h"

namespace game {

/// Returns where on the chapter map the player's figure stands, or to where it walks. Returns nothing while that page
/// is not open. The chapter map answers.
inline Port<std::optional<Vec2>()> chapterMapFocus;

/// The view of a map: its own node is the content, its parent the border. It zooms between the full size and the
/// smallest that still covers the border, also by two buttons and a slider. On a screen that is higher than the map it
/// is larger, so that it always covers the border.
class ChapterDrag final : public Com_DragScaleLimit, public PointerHandler {
public:
    /// Any of them may be absent. Without `enlarge` it does not zoom.
    void Init(AnyNode enlarge, AnyNode narrow, Ref<Slider> slider);
    void InitNoScale() { Init({}, {}, {}); }
    bool HasScale() const { return offset_ != 0; }

    /// Makes itself the only listener of the slider.
    void SetSliderEvent();
    /// Zooms to a value of the slider: 0 is the largest scale, 1 the smallest.
    void SetDragScale(float value);
    /// Zooms to a scale, and moves the slider.
    void SetScale(float scale);
    /// These two zoom to the largest and to the smallest scale. The first also brings the player's figure into view.
    void OnEnlarge();
    void OnNarrow();
    /// Brings a point of the map as near to the middle of the border as it can go.
    void FreshPosition(Vec2 position);

    bool CheckCanDrag() override;
    /// Returns true only for a finger that hits something on the map.
    bool CheckPressValid() override;
    void OnScaleChaned(float scale) override;
    void OnBorderResized() override;

    /// It takes the drags only so that a finger which has dragged the map doesn't also tap what it began on.
    bool Handles(PointerKind kind) const override {
        return kind == PointerKind::PotentialDrag || kind == PointerKind::Drag;
    }
    void OnPointer(PointerKind, const PointerEventPtr&) override {}

private:
    /// Works out the scales for the present size of the border.
    void LimitScales();
    void JumpToScale(float scale);

    Ref<Slider> slider_;
    bool zooms_ = false;
    /// The difference between the smallest scale and the largest.
    float offset_ = 0;
};

} // namespace game
