// The functions of Tween.h that each change one value of a node or a component.
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/TweenValue.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

namespace engine {
namespace {

/// The operations may be those of a base class.
template <class T, class Base, class Value>
Tween ValueTo(Ref<T> target, Value to, float seconds, Value (Base::*get)() const, void (Base::*set)(Value)) {
    // The closures copy the target and both method pointers, since they run long after this call.
    // Value must match exactly in all three places: a getter that returns a reference or a setter
    // that takes one would not fit.
    return TweenValue(
        target, [=] { return (*target.*get)(); }, to, seconds, [=](Value value) { (*target.*set)(value); });
}

/// Moves one axis and leaves the others to whoever else moves them.
template <class Value>
Tween AxisTo(Ref<Node> node, float Value::* axis, float to, float seconds, Value (Node::*get)() const,
             void (Node::*set)(Value)) {
    // The tween itself moves a plain float; the whole value is touched just to read or replace
    // that one member.
    return TweenValue(
        node, [=] { return (*node.*get)().*axis; }, to, seconds,
        [=](float part) {
            // Read anew at each step, not kept from the start. With the node at (10, 5, 0), an x
            // tween writes (12, 5, 0), and a y tween after it reads that and writes (12, 6, 0). A
            // value kept from the start would undo the other's work.
            Value value = (*node.*get)();
            value.*axis = part;
            (*node.*set)(value);
        });
}

/// For all that has a material of its own.
template <class T>
Tween MaterialTo(Ref<T> target, std::string property, Color to, float seconds) {
    // The material is asked for at each read and write, so no reference to it is held between
    // steps. Each closure has its own copy of the property name.
    return TweenValue(
        target, [=] { return target->OwnMaterial().GetColor(property); }, to, seconds,
        [=](Color color) { target->OwnMaterial().SetColor(property, color); });
}

} // namespace

// --- Places ---------------------------------------------------------------------------------------------------------

Tween MoveTo(Ref<Node> node, Vec3 position, float seconds) {
    // Writes all three axes in each step. If a MoveYTo runs on the same node, the one made later
    // decides y, because tweens run in the order in which they were made.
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
    // The axis is a member of Vec2 here, so both methods must deal in Vec2 as well.
    return AxisTo(node, &Vec2::x, x, seconds, &Node::AnchoredPosition, &Node::SetAnchoredPosition);
}
Tween MoveAnchoredYTo(Ref<Node> node, float y, float seconds) {
    return AxisTo(node, &Vec2::y, y, seconds, &Node::AnchoredPosition, &Node::SetAnchoredPosition);
}

Tween MoveInWorldTo(Ref<Node> node, Vec3 position, float seconds) {
    return ValueTo(node, position, seconds, &Node::Position, &Node::SetPosition);
}
Tween MoveInWorldXTo(Ref<Node> node, float x, float seconds) {
    // Works on Position, not LocalPosition: y and z are read and written back in world terms,
    // whatever the parent does meanwhile.
    return AxisTo(node, &Vec3::x, x, seconds, &Node::Position, &Node::SetPosition);
}
Tween MoveInWorldYTo(Ref<Node> node, float y, float seconds) {
    return AxisTo(node, &Vec3::y, y, seconds, &Node::Position, &Node::SetPosition);
}

Tween ScaleTo(Ref<Node> node, Vec3 scale, float seconds) {
    return ValueTo(node, scale, seconds, &Node::LocalScale, &Node::SetLocalScale);
}
// The braces choose the Vec3 overload. All axes head for the same number even from an uneven
// start: from (1, 2, 1) to 0.5, a linear tween stands at (0.75, 1.25, 0.75) halfway.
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
    // The degrees are wrapped in Turn so that they are treated as a rotation and not as three
    // plain numbers: on one axis, 350 to 10 is then 20 degrees onward, where plain numbers would
    // run 340 back. FullTurns asks for the long way.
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
    // ValueTo doesn't fit, because the alpha is read as part of a colour but set by itself. A
    // ColorTo on the same graphic also writes alpha, so of the two the one made later decides it.
    return TweenValue(
        graphic, [=] { return graphic->GetColor().a; }, alpha, seconds, [=](float value) { graphic->SetAlpha(value); });
}
Tween FadeTo(Ref<SpriteRenderer> sprite, float alpha, float seconds) {
    return TweenValue(
        sprite, [=] { return sprite->GetColor().a; }, alpha, seconds, [=](float value) { sprite->SetAlpha(value); });
}
Tween FadeTo(Ref<Node> node, float alpha, float seconds) {
    // The empty tween has id 0, so anything chained to it does nothing: an OnComplete given to it
    // will not run. Callers can't rely on that callback when the node may be gone.
    if (!node) return {};
    // The group comes first, so a node with both fades the group and leaves the graphic's own
    // alpha alone. The choice is made at this call, not when the tween begins to move.
    if (const auto group = node->Get<FadeGroup>()) return FadeTo(group, alpha, seconds);
    if (const auto graphic = node->Get<Graphic>()) return FadeTo(graphic, alpha, seconds);
    log::Warning("{} has nothing that can fade", node->Name());
    return {};
}

Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds) {
    // Moves all four channels, alpha included. To leave a fade alone, the target colour would have
    // to carry the right alpha.
    return ValueTo(graphic, color, seconds, &Graphic::GetColor, &Graphic::SetColor);
}
Tween ColorTo(Ref<SpriteRenderer> sprite, Color color, float seconds) {
    return ValueTo(sprite, color, seconds, &SpriteRenderer::GetColor, &SpriteRenderer::SetColor);
}
Tween ColorTo(Ref<Graphic> graphic, std::string property, Color color, float seconds) {
    // The name is taken by value and moved on, so the caller's string may be gone by the time the
    // tween runs.
    return MaterialTo(graphic, std::move(property), color, seconds);
}
Tween ColorTo(Ref<Renderable> renderer, std::string property, Color color, float seconds) {
    return MaterialTo(renderer, std::move(property), color, seconds);
}

// --- Other values ---------------------------------------------------------------------------------------------------

Tween FillTo(Ref<Image> image, float amount, float seconds) {
    return ValueTo(image, amount, seconds, &Image::Fill, &Image::SetFill);
}
Tween SlideTo(Ref<Slider> slider, float value, float seconds) {
    return ValueTo(slider, value, seconds, &Slider::Value, &Slider::SetValue);
}
Tween ZoomTo(Ref<Camera> camera, float size, float seconds) {
    return ValueTo(camera, size, seconds, &Camera::Size, &Camera::SetSize);
}
Tween VolumeTo(Ref<AudioSource> source, float volume, float seconds) {
    return ValueTo(source, volume, seconds, &AudioSource::Volume, &AudioSource::SetVolume);
}

Tween TypeText(Ref<Text> label, std::string text, float seconds) {
    // The tween runs over the shown part of the text, from 0 to 1, and not over letters: linear
    // over 2 seconds, it stands at 0.25 after half a second.
    return TweenValue(
        label,
        [=] {
            // Reading the start value is used to put the text in. That happens when the tween
            // begins to move, so during a delay, or while earlier parts of a sequence run, the
            // label keeps its old text.
            label->SetText(text);
            return 0.f;
        },
        1.f, seconds, [=](float part) { label->SetTypedPart(part); });
}

} // namespace engine
