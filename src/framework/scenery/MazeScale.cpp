/*
 * Compares the distance of two touches with the one at which the second began, and changes the
 * node's scale by that in each frame.
 */
#include "framework/scenery/MazeScale.h"

#include "engine/input/Touches.h"

namespace game {

ENGINE_COMPONENT(MazeScale);

void MazeScale::OnFrame() {
    const auto& touches = Touches::Get().All();
    if (touches.size() != 2) return;
    const float distance = (touches[0].position - touches[1].position).Length();
    if (touches[1].phase == TouchPhase::Began) beginDistance_ = distance;
    // At 0 no beginning has been measured, and the division below would fail.
    if (beginDistance_ == 0 || distance == beginDistance_) return;

    const float spread = distance / beginDistance_;
    // Fingers 1.1 times as far apart add 0.21 in a frame, those at half the distance take 0.75
    // away. The upper limit is applied last.
    const float scale = std::min(std::max(Owner().LocalScale().x + spread * spread - 1, minScale), maxScale);
    Owner().SetLocalScale({scale, scale, 1});
}

void MazeScale::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<MazeScale>("maxScale", &MazeScale::maxScale).Add<MazeScale>("minScale", &MazeScale::minScale);
}

} // namespace game
