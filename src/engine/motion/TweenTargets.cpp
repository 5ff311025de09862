#include "engine/draw/Material.h"
#include "engine/motion/TweenValue.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

template <class T, class Value>
Tween ValueTo(Ref<T> target, Value to, float seconds, Value (T::*get)() const, void (T::*set)(Value)) {
    return TweenValue(
        target, [=] { return (*target.*get)(); }, to, seconds, [=](Value value) { (*target.*set)(value); });
}

/// Moves one axis and leaves the others to whoever else moves them.
template <class Value>
Tween AxisTo(Ref<Node> node, float Value::*axis, float to, float seconds, Value (Node::*get)() const,
             void (Node::*set)(Value)) {
    return TweenValue(
        node, [=] { return (*node.*get)().*axis; }, to, seconds,
        [=](float part) {
            Value value = (*node.*get)();
            value.*axis = part;
            (*node.*set)(value);
        });
}

} // namespace

// --- Places ---------------------------------------------------------------------------------------------------------

Tween MoveTo(Ref<Node> node, Vec3 position, float seconds) {
    return ValueTo(node, position, seconds, &Node::LocalPosition, &Node::SetLocalPosition);
}
Tween MoveXTo(Ref<Node> node, float x, float seconds) {
    return AxisTo(node, &Vec3::x, x, seconds, &Node::LocalPosition, &Node::SetLocalPosition);
}
Tween MoveYTo(Ref<Node> node, float y, float seconds) {
    return AxisTo(node, &Vec3::y, y, seconds, &Node::LocalPosition, &Node::SetLocalPosition);
}
Tween MoveZTo(Ref<Node> node, float z, float seconds) {
    return AxisTo(node, &Vec3::z, z, seconds, &Node::LocalPosition, &Node::SetLocalPosition);
}

Tween MoveAnchoredTo(Ref<Node> node, Vec2 position, float seconds) {
    return ValueTo(node, position, seconds, &Node::AnchoredPosition, &Node::SetAnchoredPosition);
}
Tween MoveAnchoredXTo(Ref<Node> node, float x, float seconds) {
    return AxisTo(node, &Vec2::x, x, seconds, &Node::AnchoredPosition, &Node::SetAnchoredPosition);
}
Tween MoveAnchoredYTo(Ref<Node> node, float y, float seconds) {
    return AxisTo(node, &Vec2::y, y, seconds, &Node::AnchoredPosition, &Node::SetAnchoredPosition);
}

Tween MoveInWorldTo(Ref<Node> node, Vec3 position, float seconds) {
    return ValueTo(node, position, seconds, &Node::Position, &Node::SetPosition);
}
Tween MoveInWorldXTo(Ref<Node> node, float x, float seconds) {
    return AxisTo(node, &Vec3::x, x, seconds, &Node::Position, &Node::SetPosition);
}
Tween MoveInWorldYTo(Ref<Node> node, float y, float seconds) {
    return AxisTo(node, &Vec3::y, y, seconds, &Node::Position, &Node::SetPosition);
}

Tween ScaleTo(Ref<Node> node, Vec3 scale, float seconds) {
    return ValueTo(node, scale, seconds, &Node::LocalScale, &Node::SetLocalScale);
}
Tween ScaleTo(Ref<Node> node, float scale, float seconds) { return ScaleTo(node, {scale, scale, scale}, seconds); }
Tween ScaleXTo(Ref<Node> node, float x, float seconds) {
    return AxisTo(node, &Vec3::x, x, seconds, &Node::LocalScale, &Node::SetLocalScale);
}
Tween ScaleYTo(Ref<Node> node, float y, float seconds) {
    return AxisTo(node, &Vec3::y, y, seconds, &Node::LocalScale, &Node::SetLocalScale);
}
Tween ScaleZTo(Ref<Node> node, float z, float seconds) {
    return AxisTo(node, &Vec3::z, z, seconds, &Node::LocalScale, &Node::SetLocalScale);
}

Tween TurnTo(Ref<Node> node, Vec3 degrees, float seconds) {
    return TweenValue(
        node, [=] { return Turn{node->LocalRotation()}; }, Turn{degrees}, seconds,
        [=](Turn turn) { node->SetLocalRotation(turn); });
}

Tween SizeTo(Ref<Node> node, Vec2 size, float seconds) {
    return ValueTo(node, size, seconds, &Node::Size, &Node::SetSize);
}

// --- Looks ----------------------------------------------------------------------------------------------------------

Tween FadeTo(Ref<FadeGroup> group, float alpha, float seconds) {
    return ValueTo(group, alpha, seconds, &FadeGroup::Alpha, &FadeGroup::SetAlpha);
}
Tween FadeTo(Ref<Graphic> graphic, float alpha, float seconds) {
    return TweenValue(
        graphic, [=] { return graphic->GetColor().a; }, alpha, seconds, [=](float value) { graphic->SetAlpha(value); });
}
Tween FadeTo(Ref<Node> node, float alpha, float seconds) {
    if (!node) return {};
    if (const auto group = node->Get<FadeGroup>()) return FadeTo(group, alpha, seconds);
    if (const auto graphic = node->Get<Graphic>()) return FadeTo(graphic, alpha, seconds);
    log::Warning("{} has nothing that can fade", node->Name());
    return {};
}

Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds) {
    return ValueTo(graphic, color, seconds, &Graphic::GetColor, &Graphic::SetColor);
}
Tween ColorTo(std::shared_ptr<Material> material, std::string property, Color color, float seconds) {
    return Start(MakeValueMovement([=] { return material->GetColor(property); }, color, seconds,
                                   [=](Color value) { material->SetColor(property, value); }));
}

Tween FillTo(Ref<Image> image, float amount, float seconds) {
    return ValueTo(image, amount, seconds, &Image::Fill, &Image::SetFill);
}

Tween TypeText(Ref<Text> label, std::string text, float seconds) {
    return TweenValue(
        label,
        [=] {
            label->SetText(text);
            return 0.f;
        },
        1.f, seconds, [=](float part) { label->SetTypedPart(part); });
}

} // namespace engine
