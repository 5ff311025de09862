#pragma once
#include "engine/testing/Driver.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

/// Touches a part of a unit at full length, such as "Page_DormitoryRole/Area_Belly". The figure is no widget that takes
/// hits, so this goes by the place of the part.
inline void TouchFigure(Driver& player, const Thing& part) {
    const auto found = part.Find();
    if (found.empty()) part.FailAsMissing();
    const auto corners = found.front()->WorldCorners();
    const Vec3 middle = (corners[0] + corners[2]) * 0.5f + Vec3{0, 0.3f, 0};
    player.Down(UIManagerEx::Instance().UICamera()->WorldToScreen(middle).XY());
    player.Frames();
    player.Up();
}

} // namespace game
