#pragma once
#include <vector>

#include "proto/battle.pb.h"
#include "tables/Protocol.h"

namespace game {

struct CardEffPointCSVDataInfo;
struct SceneResCSVDataInfo;

/// The effect points that a skill names. None, with a line in the log, when the table lacks it.
std::vector<int> EffectsOfSkill(int skill, int lv);
/// The rows that may be played for these points, each once: in the place of a sequence, its members.
std::vector<const CardEffPointCSVDataInfo*> PlayedEffectPoints(const std::vector<int>& effects);

/// Finds the bundles that a fight will need, so that they are loaded behind the loading screen.
namespace DynamicAssetPreLoadUtil {

/// Those of the stage, which may be missing, and of the enemies, in the place of those of the fight before.
void FreshBattleInfo(const SceneResCSVDataInfo* sceneRes, const pb::MsgDefenrFormation& monsterInfo);

// Each adds to those of the current fight.
void PreLoadSkill(int skill, int lv);
void PreLoadBattleEffect(int effect);
void PreLoadBattleEffect(const std::vector<int>& effects);

} // namespace DynamicAssetPreLoadUtil
} // namespace game
