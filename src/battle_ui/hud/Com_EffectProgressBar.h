#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A bar that glides to its new value. A loss stays visible as a trailing bar, which drains afterwards.
class Com_EffectProgressBar final : public UIBase {
public:
    /// Tells the shown fraction when a movement ends. `finished` is false while the trailing bar has yet to follow.
    Signal<bool, float> OnValueChage;

    /// These two jump to the value and tell nobody. Init also stops all movement and hides the handle.
    void Init(float current, float maximum);
    void SetValue(float current, float maximum);
    /// Moves to the value. When there is nothing to move, "finished" is told at once.
    void UpdateValue(float current, float maximum);

    float ShownFraction() const { return showValue_; }
    Ref<Image> FillImage() const { return Img_Fill; }

private:
    void Show(float fraction);
    void OnCompleteValueSlider();
    void OnCompleteReduceSlider();
    void HandleShow();
    void HandleHide();

    View<Slider> value{this, "value"}, reduce{this, "reduce"};
    View<Image> Img_Fill{this, "Img_Fill"}, handle{this, "handle"};
    float showValue_ = 0, targetValue_ = 0;
    bool isReduce_ = false;
    Tween valueTween_, reduceTween_, handleTween_;
};

} // namespace game
