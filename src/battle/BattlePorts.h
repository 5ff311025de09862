#pragma once
#include "framework/base/Port.h"

/// What a fight asks of the floors above it, besides its view.
namespace game {

enum class GuideSkillRate { NONE, HIT, MISS };

/// The tutorial answers: whether all attacks hit or miss.
inline Port<GuideSkillRate()> guideSkillRate;
/// The tutorial answers who is boosted: 0 leaves it to chance, 1 is nobody, 2 everybody, all else the id of a card.
inline Port<int()> guideBoost;

/// The player of stories answers. While nobody does, fights have no dramas.
inline Port<void(int storyId, Action done)> playDrama;

/// The screens answer: they switch to the scene of the fight that the blackboard holds, and back to the city.
inline Port<void()> enterBattleScene, leaveBattleScene;

} // namespace game
