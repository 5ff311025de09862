#pragma once
#include <vector>

#include "proto/battle.pb.h"
#include "tables/Protocol.h"

namespace game {

struct CardEffPointCSVDataInfo;
struct SceneResCSVDataInfo;

/// Returns the effect points that a skill names. There are none when the table lacks the skill, which is logged.
std::vector<int> EffectsOfSkill(int skill, int lv);
/// Returns the rows that may be played for these points, each once. A sequence is replaced by its members.
std::vector<const CardEffPointCSVDataInfo*> PlayedEffectPoints(const std::vector<int>& effects);

/// Finds the bundles that a fight will need, so that they are loaded behind the loading screen.
namespace DynamicAssetPreLoadUtil {

/// Forgets the bundles of the fight before, and notes those of the stage and of the enemies. The stage may be missing.
void FreshBattleInfo(const SceneResCSVDataInfo* sceneRes, const pb::MsgDefenrFormation& monsterInfo);

// These add bundles to those of the current fight.
void PreLoadSkill(int skill, int lv);
void PreLoadBattleEffect(int effect);
void PreLoadBattleEffect(const std::vector<int>& effects);

} // namespace DynamicAssetPreLoadUtil
} // namespace game
