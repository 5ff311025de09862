#pragma once
#include "framework/base/Port.h"

/// What a fight asks of the floors above it, besides its view.
namespace game {

enum class GuideSkillRate { NONE, HIT, MISS };

/// Whether all attacks hit, or all miss. Set by the tutorial.
inline Port<GuideSkillRate()> guideSkillRate;
/// Who is boosted: 0 leaves it to chance, 1 is nobody, 2 everybody, any other number the id of a card. Set by the
/// tutorial.
inline Port<int()> guideBoost;

/// Plays a story and then calls `done`. Set by the stories; while it is not set, fights have no dramas.
inline Port<void(int storyId, Action done)> playDrama;

/// Switch to the scene of the fight that the blackboard holds, and back to the city. Set by the screens.
inline Port<void()> enterBattleScene, leaveBattleScene;

} // namespace game
