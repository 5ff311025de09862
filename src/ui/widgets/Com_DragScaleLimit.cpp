/*
 * Turns touches into moves and zooms of the content and keeps its position within limits that
 * follow from both sizes and the scale. Each frame first looks for a resized border, then sends
 * one touch to Follow and two to Pinch. Both ways end in Fresh, which cuts the position to
 * FreshBordLimit.
 */
#include "ui/widgets/Com_DragScaleLimit.h"

#include "framework/objects/SceneObjects.h"
#include "ui/widgets/Com_Drag.h"

namespace game {

ENGINE_COMPONENT(Com_DragScaleLimit);

namespace {

/// Unlike std::clamp it takes limits that have crossed; the upper one wins.
float Limited(float value, float min, float max) { return std::min(std::max(value, min), max); }

} // namespace

Rect Com_DragScaleLimit::FreshBordLimit() const {
    if (!border || !content) return {};
    // Content 1000 wide behind a border of 600 gives a reach of 200, so x runs from -200 to 200.
    // At scale 0.5 the reach is -50: the limits cross, and Limited holds x at -50.
    const Vec2 reach = (content->Size() * content->LocalScale().XY() - border->Size()) / 2;
    return {-reach, reach};
}

void Com_DragScaleLimit::Fresh(Vec2 position) {
    if (!border || !content) return;
    const auto [min, max] = FreshBordLimit();
    content->SetAnchoredPosition({Limited(position.x, min.x, max.x), Limited(position.y, min.y, max.y)});
}

void Com_DragScaleLimit::FreshDrag(Vec2 position) {
    if (!border || !content || !CheckCanDrag()) return;
    // Set even when the limits then keep the content where it is, so such a release is no tap
    // either.
    drag_ = true;
    const auto camera = uiCamera();
    if (!camera) return;
    // Both points are taken into the space of the border, since the anchored position is not in
    // pixels of the screen.
    const auto from = ScreenToLocal(*border, std::exchange(previous_, position), camera);
    const auto to = ScreenToLocal(*border, position, camera);
    if (from && to) Fresh(content->AnchoredPosition() + *to - *from);
}

void Com_DragScaleLimit::FreshScale(float delta) {
    if (!border || !content) return;
    const float scale = Limited(content->LocalScale().x + delta, minScale, maxScale);
    content->SetLocalScale({scale, scale, 1});
    // The limits depend on the scale, so the old position has to be cut anew after zooming out.
    Fresh(content->AnchoredPosition());
    OnScaleChaned(scale);
}

void Com_DragScaleLimit::LocateSpriteAlignmentPos(Align alignment) {
    const auto [min, max] = FreshBordLimit();
    // To show its left the content goes to the right, to show its top it goes down.
    const Vec2 part = SpareBefore(alignment);
    // With a reach of 200, a part.x of 0 gives x 200, 0.5 gives 0 and 1 gives -200.
    Fresh({Lerp(max.x, min.x, part.x), Lerp(min.y, max.y, part.y)});
}

void Com_DragScaleLimit::HandleMobile() {
    const auto& touches = Touches::Get().All();
    if (touches.size() != 2) spread_.reset();
    if (touches.size() == 1) return Follow(touches[0]);
    // After a pinch the finger that stays down doesn't drag; a new press has to come first.
    press_ = false;
    if (touches.size() == 2) return Pinch(touches[0], touches[1]);
    drag_ = false;
}

void Com_DragScaleLimit::OnFrame() {
    if (border && content) {
        const auto before = std::exchange(borderSize_, border->Size());
        // In the first frame there is no earlier size, so nothing is told.
        if (before && before != borderSize_) OnBorderResized();
    }
    if (tutorialStopsSceneTouch())
        spread_.reset();
    else
        HandleMobile();
}

void Com_DragScaleLimit::Describe(Fields& fields) {
    UIBase::Describe(fields);
    fields.Add("border", &Com_DragScaleLimit::border)
        .Add("content", &Com_DragScaleLimit::content)
        .Add("maxScale", &Com_DragScaleLimit::maxScale)
        .Add("minScale", &Com_DragScaleLimit::minScale);
}

void Com_DragScaleLimit::Follow(Touch touch) {
    if (touch.phase == TouchPhase::Began) {
        press_ = CheckPressValid();
        drag_ = false;
        previous_ = touch.position;
    } else if (press_ && touch.phase == TouchPhase::Moved) {
        FreshDrag(touch.position);
    }
}

void Com_DragScaleLimit::Pinch(Touch first, Touch second) {
    const Vec2 between = first.position - second.position;
    const float spread = between.x * between.x + between.y * between.y;
    const float before = std::exchange(spread_, spread).value_or(0);
    // The squares are compared: from 100 to 110 pixels apart, 12100 / 10000 - 1 adds 0.21 to the
    // scale. The test for 0 leaves out the first frame of a pinch and a division by 0.
    if (before > 0 && second.phase != TouchPhase::Began) FreshScale(spread / before - 1);
}

} // namespace game
