/*
 * Keeps a width and a height that code sets and gives them to the node in the fitting steps of a
 * pass; a setter only stores the number and tells the node.
 */
#include "engine/ui/LayoutElement.h"

namespace engine {
namespace {

ENGINE_COMPONENT(LayoutElement);

} // namespace

void LayoutElement::Set(Axis axis, float length) {
    size_.*axis = Finite(length);
    Changed();
}

void LayoutElement::Fit(Axis axis) {
    // 0 is a real length here and is applied; only a negative one leaves the node alone.
    if (size_.*axis >= 0) Resize(axis, size_.*axis);
}

void LayoutElement::Describe(Fields& fields) {
    LayoutPart::Describe(fields);
    fields
        .Add<LayoutElement>(
            "width", [](const LayoutElement& self) { return self.size_.x; }, &LayoutElement::SetPreferredWidth)
        .Add<LayoutElement>(
            "height", [](const LayoutElement& self) { return self.size_.y; }, &LayoutElement::SetPreferredHeight);
}

} // namespace engine
