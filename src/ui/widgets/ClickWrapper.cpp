#include "ui/widgets/ClickWrapper.h"

#include "framework/motion/UIAnimation.h"

namespace game {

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
    constexpr float kSeconds = 0.2f;
    if (!node) return;
    if (const auto animation = node->Get<UIAnimation>(); animation && useUIAnimation_)
        return animation->Play(0, pressed);
    const float scale = pressed ? pressScale_ : 1;
    ScaleTo(node, {scale, scale, 1}, kSeconds).Ease(Ease::OutQuad);
}

} // namespace game
