/*
 * Keeps a map camera inside its map. Room works out where the centre of the view may lie,
 * MoveCameraToPosition clamps the goal to that before it starts the tween, and VerifyPosition
 * clamps where the camera is now. OnStart must have run before, or the map size must have been set
 * through the fields.
 */
#include "framework/scenery/CameraMove.h"

#include "engine/draw/Screen.h"
#include "engine/motion/Tween.h"

namespace game {

ENGINE_COMPONENT(CameraMove);

void CameraMove::MoveCameraToPosition(Vec3 pos, float time) {
    if (!mMapCamera) return;
    const Rect room = Room();
    Vec2 goal = pos.XY();
    for (const Axis axis : {&Vec2::x, &Vec2::y})
        goal.*axis = std::min(std::max(goal.*axis, room.min.*axis), room.max.*axis);
    Node& camera = mMapCamera->Owner();
    MoveTo(camera, {goal, camera.LocalPosition().z}, time);
    // Corrects the present position; the goal was clamped above.
    VerifyPosition();
}

bool CameraMove::VerifyPosition() {
    if (!mMapCamera) return false;
    const Rect room = Room();
    Node& camera = mMapCamera->Owner();
    Vec2 at = camera.LocalPosition().XY();
    bool atEdge = false;
    for (const Axis axis : {&Vec2::x, &Vec2::y}) {
        const float low = room.min.*axis, high = room.max.*axis;
        at.*axis = at.*axis < low ? low : std::min(at.*axis, high);
        // Standing exactly on a limit counts as well, so a camera just pushed back reports the
        // edge.
        atEdge |= at.*axis <= low || at.*axis >= high;
    }
    camera.SetLocalPosition({at, camera.LocalPosition().z});
    return atEdge;
}

void CameraMove::OnStart() {
    if (!mMapCamera) return;
    // Replaces the described size whenever there is a camera.
    const Rect picture = mMapCamera->GetProjection().pixels;
    mMapWidth = picture.Width();
    mMapHeight = picture.Height();
}

Rect CameraMove::Room() const {
    const Vec2 screen = Screen::Get().Size();
    // Half the view in world units: a 1920 by 1080 screen and size 5 give about 8.89 by 5. Without
    // a root, a map of 100 by 50 then leaves 8.89 to 91.11 across and 5 to 45 up.
    Vec2 half = Vec2{screen.x / screen.y, 1} * mMapCamera->Size();
    if (mMapRoot) half = mMapRoot->PointFromWorld(half).XY();
    return {half, Vec2{mMapWidth, mMapHeight} - half};
}

void CameraMove::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<CameraMove>("mMapCamera", &CameraMove::mMapCamera)
        .Add<CameraMove>("mMapRoot", &CameraMove::mMapRoot)
        .Add<CameraMove>("mMapWidth", &CameraMove::mMapWidth)
        .Add<CameraMove>("mMapHeight", &CameraMove::mMapHeight);
}

} // namespace game
