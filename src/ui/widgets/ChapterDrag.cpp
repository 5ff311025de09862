/*
 * Keeps the scale of a map between two limits worked out from the border, and places the map anew
 * when the scale changes. Init must run first, since it sets the nodes that LimitScales reads.
 * Requests for a scale pass through OnScaleChaned, which turns them into a slider value; the
 * slider's event, or a direct call when there is no slider, then brings that value to
 * SetDragScale.
 */
#include "ui/widgets/ChapterDrag.h"

namespace game {

ENGINE_COMPONENT(ChapterDrag);

namespace {

/// Where the full size of a map doesn't cover the border, it zooms from the size that does to so many times that.
constexpr float kZoomOnNarrowScreens = 1.1f;

float ScaleThatCovers(const Node& border, const Node& content) {
    const Vec2 size = content.Size();
    // The larger ratio covers both sides: a border of 1000 by 800 and a map of 2000 by 1000 give
    // max(0.5, 0.8) = 0.8. A map without a size counts as 1, which avoids dividing by zero.
    return size.x > 0 && size.y > 0 ? std::max(border.Width() / size.x, border.Height() / size.y) : 1;
}

} // namespace

void ChapterDrag::Init(AnyNode enlarge, AnyNode narrow, Ref<Slider> slider) {
    slider_ = slider;
    content = Owner();
    border = Owner().Parent();
    zooms_ = static_cast<bool>(enlarge);
    LimitScales();

    Tap(enlarge, [this] { OnEnlarge(); });
    Tap(narrow, [this] { OnNarrow(); });
    SetSliderEvent();
    JumpToScale(maxScale);
}

void ChapterDrag::SetSliderEvent() {
    if (!slider_) return;
    slider_->changed.Clear();
    WhileAlive().Listen(slider_->changed, [this](float value) { SetDragScale(value); });
}

void ChapterDrag::SetDragScale(float value) {
    Owner().SetLocalScale(minScale + (1 - value) * offset_);
    Fresh(Owner().AnchoredPosition());
}

void ChapterDrag::SetScale(float scale) {
    if (HasScale()) OnScaleChaned(scale);
}

void ChapterDrag::OnEnlarge() {
    JumpToScale(maxScale);
    if (const auto focus = chapterMapFocus()) FreshPosition(*focus);
}

void ChapterDrag::OnNarrow() {
    JumpToScale(minScale);
    Fresh({0, 0});
}

void ChapterDrag::FreshPosition(Vec2 position) {
    if (!border) return;
    // Moves the map against the point's offset in the border: a point seen at (120, -30) shifts it
    // by (-120, 30).
    Fresh(Owner().AnchoredPosition() - border->PointFromWorld(Owner().PointToWorld(position)).XY());
}

bool ChapterDrag::CheckCanDrag() {
    if (!HasScale()) return border && border->Size() != Owner().Size();
    // Where even the smallest scale enlarges the map, much of it lies beyond the sides of the border.
    return Owner().LocalScale().x > minScale || minScale > 1;
}

bool ChapterDrag::CheckPressValid() {
    const auto hits = RayCast(Touches::Get().Position());
    // Only the first hit counts, and it must be the map itself or a node below it in the tree.
    return !hits.empty() && (hits.front().node == Ref(Owner()) || hits.front().node->IsBelow(Owner()));
}

void ChapterDrag::OnScaleChaned(float scale) {
    // Without a range offset_ is 0 and can't be a divisor; SetDragScale then arrives at minScale
    // whatever it is given.
    if (!HasScale()) return SetDragScale(scale);
    // With limits 0.8 and 1, a scale of 0.85 becomes 0.75, which SetDragScale turns back into
    // 0.85.
    const float value = 1 - (scale - minScale) / offset_;
    if (slider_)
        slider_->SetValue(value);
    else
        SetDragScale(value);
}

void ChapterDrag::OnBorderResized() {
    // The zoom is saved as a share of the old range, before LimitScales overwrites it: 0.9 between
    // 0.8 and 1 is 0.5, which becomes 0.95 between 0.9 and 1.
    const float zoomed = HasScale() ? (Owner().LocalScale().x - minScale) / offset_ : 1;
    LimitScales();
    JumpToScale(minScale + std::clamp(zoomed, 0.f, 1.f) * offset_);
    const auto focus = chapterMapFocus();
    focus ? FreshPosition(*focus) : Fresh(Owner().AnchoredPosition());
}

void ChapterDrag::LimitScales() {
    const float covering = ScaleThatCovers(*border, *content);
    // When zooming, a covering scale of 0.8 gives limits of 0.8 and 1, and one of 1.2 gives 1.2
    // and 1.32. Without zooming both limits are equal, so HasScale is false.
    minScale = zooms_ ? covering : std::max(covering, 1.f);
    maxScale = std::max(covering, 1.f);
    if (zooms_ && covering > 1) maxScale *= kZoomOnNarrowScreens;
    offset_ = maxScale - minScale;
}

void ChapterDrag::JumpToScale(float scale) {
    // Set directly as well, because a slider that already stands at the value may report no
    // change.
    Owner().SetLocalScale({scale, scale, 1});
    OnScaleChaned(scale);
}

} // namespace game
