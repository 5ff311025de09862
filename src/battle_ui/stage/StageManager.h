#pragma once
#include <array>

#include "battle/BattleTypes.h"
#include "engine/draw/Camera.h"
#include "engine/motion/ClipPlayer.h"

namespace game {

struct SceneResCSVDataInfo;
struct StageCSVDataInfo;

/// The places of one side, by position - 1.
struct Formation {
    std::array<Ref<Node>, kPositions> nodes;
    std::array<Vec3, kPositions> positions;
};

/// What the scene of a fight offers to stand on. What it lacks is absent. Positions are those in the world when the
/// stage was built.
struct Stage {
    /// The scenery.
    Ref<Node> CurStage;

    Ref<Camera> BattleCamera;
    /// Moves the camera within its root, by the clips that effect points name.
    Ref<ClipPlayer> CameraAnimation;
    Ref<Node> CameraRoot, CameraBindingPos;
    Vec3 InitialPos;

    Ref<Node> BattleRoot, BuffIconRoot;
    Ref<Node> LeftTran, RightTran, CenterTran;
    Vec3 _LeftPos, _RightPos, _CenterPos;

    /// The cards, and the enemies.
    Formation Left, Right;
    Ref<Node> bossNode, CrystalNode;
};

/// Builds the stage in the scene "Battle_new", and knows where everything stands on it.
namespace StageManager {

inline constexpr float CameraSize = 5;

/// Returns the stage of this fight. It is empty between fights.
const Stage& Current();

/// Puts up the scenery, finds the anchors and starts the music. Calls back also when there is no scenery, but not after
/// Release.
void LoadSceneTemplate(const StageCSVDataInfo& stage, Action done);
/// Fades in the music of a stage, if it has some.
void PlayMusic(std::string_view clip);
/// Forgets the stage. Its objects go with the scene.
void Release();

/// Returns the place of a unit. An enemy that fills the screen has the place of the boss. Absent when there is no such
/// place, which is logged.
Ref<Node> GetNode(eCamp camp, int pos, bool isfullScreen);
Ref<Node> GetCrystalNode();
/// Returns where a side stands, or the middle of the field for no side.
Vec3 GetSidePosition(eCamp camp);

// The steps of LoadSceneTemplate.
void Init();
void InitEff(Ref<Node> parent, const SceneResCSVDataInfo& res);
void LoadCameraAnimation();
/// Takes the first six children.
Formation InitNode(Ref<Node> parent);

} // namespace StageManager
} // namespace game
