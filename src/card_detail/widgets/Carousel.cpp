/*
 * Slides a small set of reused views along one axis and hands a view that runs off one end to the
 * other end with the next entry. Create fills items_ in rising order of v, and the wrapping,
 * Current and Settle rely on that order. A drag moves the row through Slide, and its end leaves a
 * distance in glide_ that OnFrame spends through the same Slide. OnLateFrame then orders the
 * siblings by the scale that Place stored.
 */
#include "card_detail/widgets/Carousel.h"

#include <cmath>

#include "engine/Engine.h"

namespace game {

ENGINE_COMPONENT(Carousel);

namespace {

constexpr float kSlotSpacing = 0.1f, kFirstSlot = 0.1f, kMiddleSlot = 0.5f;
/// A glide that ends on the last slot reaches it, however its steps were rounded.
constexpr float kSlotTolerance = 1e-4f;
/// In `v` per second.
constexpr float kGlideSpeed = 1;
constexpr float kCarouselViewWidth = 668;

} // namespace

void Carousel::Create(Ref<Node> parent, int count, const MakeItem& make, Axis axis, float length, int views) {
    axis_ = axis;
    count_ = count;
    // The floor of 1 keeps the division by length_ in OnPointer valid.
    length_ = std::max(length, 1.f);
    glide_ = 0;

    const int shown = std::max(std::min(count, views), 0);
    for (; std::ssize(items_) > shown; items_.pop_back()) Destroy(items_.back()->rect);
    while (std::ssize(items_) < shown) {
        ScrollItem& item = *items_.emplace_back(make());
        item.rect = item.Create();
    }
    for (const auto& item : items_) {
        item->rect->SetParent(parent, Node::Keep::Local);
        item->rect->ResetPlace();
    }

    // The row is centred, unless the parent has more children than there are to be views.
    const int children = parent->ChildCount();
    // Five children start at 0.5 - 0.1 * 2 = 0.3, which puts the third on 0.5. With eight children
    // and seven views the row starts at 0.1 and vMax_ is 0.8, one slot past the last view.
    const float start = children <= views ? kMiddleSlot - kSlotSpacing * (children / 2) : kFirstSlot;
    vMax_ = children <= views ? 1 : start + kSlotSpacing * (children - 1);
    for (int index = 0; index < shown; ++index) {
        items_[index]->index = index;
        Place(*items_[index], start + kSlotSpacing * index);
        items_[index]->Refresh();
    }
}

ScrollItem* Carousel::Current() const {
    ScrollItem* current = nullptr;
    // The items rise in v, so the last one below 0.55 wins: of 0.3, 0.4, 0.5 and 0.6 it is 0.5.
    // The first item is taken even when it lies beyond that.
    for (const auto& item : items_)
        if (!current || item->v < kMiddleSlot + kSlotSpacing / 2) current = item.get();
    return current;
}

bool Carousel::Handles(PointerKind kind) const {
    using enum PointerKind;
    return kind == PotentialDrag || kind == BeginDrag || kind == Drag || kind == EndDrag;
}

void Carousel::OnPointer(PointerKind kind, const PointerEventPtr& event) {
    if (kind == PointerKind::BeginDrag) {
        dragStart_ = event->position;
        glide_ = 0;
    } else if (kind == PointerKind::Drag) {
        Slide(Along(event->delta) / length_);
    } else if (kind == PointerKind::EndDrag) {
        // The direction comes from the whole way since BeginDrag, not from the last movement.
        Settle(Along(event->position - dragStart_) >= 0);
    }
}

void Carousel::OnFrame() {
    if (glide_ == 0) return;
    const float reach = Engine::Get().DeltaTime() * kGlideSpeed;
    // The last step equals what is left, so glide_ ends at exactly 0 and the test above stops the
    // work.
    const float step = std::clamp(glide_, -reach, reach);
    glide_ -= step;
    Slide(step);
}

void Carousel::OnLateFrame() {
    std::vector<const ScrollItem*> inSight;
    for (const auto& item : items_)
        if (item->v >= 0 && item->v <= 1) inSight.push_back(item.get());
    // The largest item gets the highest sibling index. Equal scales keep their order of v.
    std::ranges::stable_sort(inSight, {}, &ScrollItem::scale);
    for (int order = 0; const auto* item : inSight) item->rect->SetSiblingIndex(order++);
}

void Carousel::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Carousel>("positionCurve", &Carousel::PositionCurve);
    fields.Add<Carousel>("scaleCurve", &Carousel::ScaleCurve);
    fields.Add<Carousel>("alphaCurve", &Carousel::ApaCurve);
}

// Sets only the coordinate along the axis, so the other one stays as ResetPlace left it in Create.
void Carousel::Place(ScrollItem& item, float v) const {
    item.v = v;
    item.scale = ScaleCurve.At(v);
    item.alpha = ApaCurve.At(v);
    Vec3 position = item.rect->LocalPosition();
    (axis_ == Axis::Across ? position.x : position.y) = PositionCurve.At(v) * length_;
    item.rect->SetLocalPosition(position);
    item.rect->SetWidth(kCarouselViewWidth * item.scale);
}

void Carousel::Slide(float step) {
    for (const auto& item : items_) Place(*item, item->v + step);
    // Counts before wrapping, because each wrap reorders items_. Going back, an item is gone below
    // 0.05, half a slot before the first.
    const auto gone = std::ranges::count_if(items_, [&](const auto& item) {
        return step < 0 ? item->v < kFirstSlot - kSlotSpacing / 2 : step > 0 && item->v >= vMax_ - kSlotTolerance;
    });
    for (int wrapped = 0; wrapped < gone; ++wrapped) step < 0 ? WrapToBack() : WrapToFront();
}

void Carousel::WrapToBack() {
    ScrollItem& item = *items_.front();
    item.index = (items_.back()->index + 1) % count_;
    // Must come before the rotation, while back() is still the neighbour to line up with. The
    // reference stays good afterwards, since only the owning pointers move.
    Place(item, items_.back()->v + kSlotSpacing);
    std::rotate(items_.begin(), items_.begin() + 1, items_.end());
    item.Refresh();
}

void Carousel::WrapToFront() {
    ScrollItem& item = *items_.back();
    // Adding count_ first keeps the remainder from going negative: before entry 0 of 10 comes (0 +
    // 9) % 10 = 9.
    item.index = (items_.front()->index + count_ - 1) % count_;
    Place(item, items_.front()->v - kSlotSpacing);
    std::rotate(items_.begin(), items_.end() - 1, items_.end());
    item.Refresh();
}

void Carousel::Settle(bool forwards) {
    const auto first = std::ranges::find_if(items_, [](const auto& item) { return item->v >= kFirstSlot; });
    if (first == items_.end()) return;
    // With the first item at 0.13 the row is 0.03 past a slot, so it glides by 0.07 forwards or by
    // -0.03 back.
    const float pastSlot = std::fmod((*first)->v - kFirstSlot, kSlotSpacing);
    AnimToEnd(forwards ? kSlotSpacing - pastSlot : -pastSlot);
}

} // namespace game
