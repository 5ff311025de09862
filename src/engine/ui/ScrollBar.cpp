/*
 * Limits the part in view to 0..1 and shows it as the length of the handle.
 */
#include "engine/ui/ScrollBar.h"

namespace engine {

ENGINE_COMPONENT(ScrollBar);

void ScrollBar::SetSize(float size) {
    size_ = std::clamp(Finite(size), 0.f, 1.f);
    Show();
}

void ScrollBar::Describe(Fields& fields) {
    Track::Describe(fields);
    fields.Add<ScrollBar>("size", &ScrollBar::Size, &ScrollBar::SetSize);
}

} // namespace engine
