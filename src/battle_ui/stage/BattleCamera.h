#pragma once
#include "battle_ui/stage/StageManager.h"
#include "battle_ui/units/AnimationController.h"
#include "engine/motion/Tween.h"

namespace game {

struct CardEffPointCSVDataInfo;

namespace CameraUtil {

/// Where the camera is at home.
inline constexpr Vec3 OrigeCameraPos{0, 0, -630};
inline constexpr float CameraSize = StageManager::CameraSize;

/// Moves the camera home. Unless a chain of support skills is running, it also ends the focus.
void ResetCamera();
void CamerScale(float size, float time);

} // namespace CameraUtil

/// Lets a clip lead the camera. It hangs on a unit; the clip moves its child `bone` and its `OrthographicSize`, and
/// calls the marks. However the motion ends, the camera is then back where it was.
class CameraBone final : public Component {
public:
    Ref<Node> bone;
    float OrthographicSize = CameraUtil::CameraSize;

    /// Plays the motion of an effect point that has one. While another plays it is dropped, with a line in the log.
    static void Play(Ref<AnimationController> controller, const CardEffPointCSVDataInfo& row);
    /// Breaks the motion off without telling the fight.
    static void Clear();

    // --- The marks ---------------------------------------------------------------------------------------------------

    /// The mark "OnStart": from now on the camera is where the bone is.
    void Follow() { follows_ = true; }
    /// These move the camera to where the bone is now, and back.
    void OnFix(float time);
    void OnRecover(float time);
    void OnEnd();

    void OnFrame() override;
    void OnDestroyed() override;
    static void Describe(Fields& fields);

private:
    void Run(Ref<AnimationController> controller, const CardEffPointCSVDataInfo& row);
    Vec3 AtBone() const;
    void Glide(Vec3 position, float size, float time);
    void GiveCameraBack();

    /// The effect point whose motion runs, or null.
    const CardEffPointCSVDataInfo* row_ = nullptr;
    Ref<ClipPlayer> motion_;
    Ref<AnimationController> controller_;
    Ref<Camera> camera_;
    Ref<Node> cameraRoot_, cutinBg_;
    Vec3 originPosition_;
    float originSize_ = 0;
    bool follows_ = false;
    Tween glide_;
};

} // namespace game
