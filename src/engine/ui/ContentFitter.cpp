/*
 * Asks the components on a node how much room they want and resizes the node to the winning wish,
 * separately for width and height so that either can be switched off.
 */
#include "engine/ui/ContentFitter.h"

#include "engine/ui/Graphic.h"

namespace engine {
namespace {

ENGINE_COMPONENT(ContentFitter);

/// The largest wish of the highest priority; below 0 when no component has one.
float Wish(const Node& node, float (WantsRoom::*length)()) {
    float best = -1;
    int priority = std::numeric_limits<int>::min();
    for (const auto& component : node.GetAll<Component>()) {
        auto* const wanting = dynamic_cast<WantsRoom*>(component.Get());
        if (!wanting || !component->Enabled() || wanting->RoomPriority() < priority) continue;
        const float wish = Finite((wanting->*length)());
        // A negative wish means none, and is skipped before it can raise the priority and push
        // aside a real wish.
        if (wish < 0) continue;
        // A wish of 80 at priority 0 loses to one of 50 at priority 1, but at equal priority 80
        // wins.
        best = wanting->RoomPriority() > priority ? wish : std::max(best, wish);
        priority = wanting->RoomPriority();
    }
    return best;
}

} // namespace

void ContentFitter::SetFitsWidth(bool fits) {
    fitsWidth_ = fits;
    Changed();
}

void ContentFitter::SetFitsHeight(bool fits) {
    fitsHeight_ = fits;
    Changed();
}

void ContentFitter::FitWidth() {
    // Below 0 means switched off or without a wish, and leaves the width alone. A wish of 0 does
    // count and shrinks the node to nothing.
    const float wish = fitsWidth_ ? Wish(Owner(), &WantsRoom::PreferredWidth) : -1;
    if (wish >= 0) Resize(&Vec2::x, wish);
}

void ContentFitter::FitHeight() {
    const float wish = fitsHeight_ ? Wish(Owner(), &WantsRoom::PreferredHeight) : -1;
    if (wish >= 0) Resize(&Vec2::y, wish);
}

void ContentFitter::Describe(Fields& fields) {
    LayoutPart::Describe(fields);
    fields.Add<ContentFitter>("width", &ContentFitter::FitsWidth, &ContentFitter::SetFitsWidth)
        .Add<ContentFitter>("height", &ContentFitter::FitsHeight, &ContentFitter::SetFitsHeight);
}

} // namespace engine
