/*
 * Adds to the track a fill that spans from its start to the value, and renews it whenever the
 * track shows itself.
 */
#include "engine/ui/Slider.h"

namespace engine {

ENGINE_COMPONENT(Slider);

void Slider::SetFill(Ref<Node> fill) {
    fill_ = fill;
    Show();
}

void Slider::Show() {
    Track::Show();
    Span(fill_, 0, Value());
}

void Slider::Describe(Fields& fields) {
    Track::Describe(fields);
    fields.Add<Slider>("fill", &Slider::Fill, &Slider::SetFill);
}

} // namespace engine
