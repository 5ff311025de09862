/*
 * Puts a canvas of the highest order below the node and a text into it, with anchors and pivot at
 * zero so that the place applies directly.
 */
#include "engine/ui/ScreenLabel.h"

#include "engine/ui/Canvas.h"

namespace engine {

Ref<Text> AddScreenLabel(const Ref<Node>& node, const Rect& place) {
    const auto screen = Node::Create("ScreenLabel", node);
    screen->Add<Canvas>()->SetOrder(std::numeric_limits<int>::max());
    const auto label = Node::Create("Text", screen);
    label->SetAnchors({}, {});
    label->SetPivot({});
    label->SetSizeDelta(place.Size());
    label->SetAnchoredPosition(place.min);
    return label->Add<Text>();
}

} // namespace engine
