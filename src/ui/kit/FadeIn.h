#pragma once
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "ui/kit/Scope.h"

namespace game {

/// Makes a widget and all below it appear out of nothing: the entrance of the parts of a page.
inline void FadeIn(Scope& scope, Node& widget, float seconds, float delay = 0) {
    const auto group = widget.GetOrAdd<FadeGroup>();
    group->SetAlpha(0);
    scope.Own(FadeTo(group, 1, seconds).Delay(delay));
}

} // namespace game
