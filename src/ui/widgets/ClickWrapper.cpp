#include "ui/widgets/ClickWrapper.h"

#include "engine/motion/TweenValue.h"
#include "framework/motion/UIAnimation.h"

namespace game {
namespace {

/// Multiplies the scale of its node, which may be mirrored, made to fit a slot, or still on its way in.
class PressFactor final : public Component {
public:
    void BlendTo(float factor) {
        constexpr float kSeconds = 0.2f;
        blend_.Kill();
        if (factor == factor_) return;
        blend_ = TweenValue(*this, factor_, factor, kSeconds, [this](float now) { Show(now); }).Ease(Ease::OutQuad);
    }

private:
    void Show(float factor) {
        // Whatever somebody else has set meanwhile is the node's own scale from now on.
        if (Owner().LocalScale() != Shown()) own_ = Owner().LocalScale();
        factor_ = factor;
        Owner().SetLocalScale(Shown());
    }
    Vec3 Shown() const { return own_ * Vec3{factor_, factor_, 1}; }

    Vec3 own_{1, 1, 1};
    float factor_ = 1;
    Tween blend_;
};

} // namespace

void ClickWrapper::Click(const PointerEventPtr& event, Ref<Node> node) const {
    if (action_) action_(event, node);
}

void ClickWrapper::ClickDown(const PointerEventPtr& event, Ref<Node> node) const {
    ShowPressed(node, true);
    Click(event, node);
}

void ClickWrapper::ClickUp(const PointerEventPtr& event, Ref<Node> node) const {
    ShowPressed(node, false);
    Click(event, node);
}

void ClickWrapper::Exit(const PointerEventPtr&, Ref<Node> node) const { ShowPressed(node, false); }

void ClickWrapper::ShowPressed(Ref<Node> node, bool pressed) const {
    if (!node) return;
    if (const auto animation = node->Get<UIAnimation>(); animation && useUIAnimation_)
        return animation->Play(0, pressed);
    if (pressed) return node->GetOrAdd<PressFactor>()->BlendTo(pressScale_);
    if (const auto factor = node->Get<PressFactor>()) factor->BlendTo(1);
}

} // namespace game
