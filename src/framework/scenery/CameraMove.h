#pragma once
#include "engine/draw/Camera.h"
#include "framework/Namespace.h"

namespace game {

/// Moves a camera over a map so that its view stays inside it. The map reaches from the origin of its root to its width
/// and height, in the units of that node, in which the camera hangs too.
class CameraMove final : public Component {
public:
    Ref<Camera> mMapCamera;
    Ref<Node> mMapRoot;
    /// The size of the map. At the start it becomes that of the camera's picture, in pixels.
    float mMapWidth = 0, mMapHeight = 0;

    /// Glides as near to the point as the edges allow, in so many seconds.
    void MoveCameraToPosition(Vec3 pos, float time);
    /// Puts the camera back inside, and tells whether it stands at an edge.
    bool VerifyPosition();

    void OnStart() override;
    static void Describe(Fields& fields);

private:
    /// Returns where the middle of the view may be. Along a side that is shorter than the view, max is less than min.
    Rect Room() const;
};

} // namespace game
