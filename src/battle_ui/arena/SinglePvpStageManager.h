#pragma once
#include "battle/BattleTypes.h"
#include "engine/draw/Camera.h"

namespace game {

/// The camera of the arena's scene, and the places on which cards stand.
namespace SinglePvpStageManager {

/// The places of a lane. Its first card appears on kEntry, all others on kWaiting; from there they walk to kFighting.
inline constexpr int kEntry = 0, kWaiting = 1, kFighting = 2, kPlaces = 3;

/// Finds the camera and the places in the scene.
void Init();
void Release();

/// These two are absent outside a replay.
Ref<Camera> BattleCamera();
Ref<Node> CameraRoot();
/// Logs an error and returns an absent reference when the scene has no such lane. Throws for a place that no lane has.
Ref<Node> GetNode(eCamp camp, int lineIndex, int pos);

} // namespace SinglePvpStageManager

} // namespace game
