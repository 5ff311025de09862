/*
 * Works out which asset bundles a fight needs. A skill gives the ids of its effects, these are
 * resolved to the rows that are really played, and the bundles named there are added to the
 * current set. FreshBattleInfo starts that set anew and fills it from the stage and the enemies of
 * all waves.
 */
#include "battle/BattlePreload.h"

#include <set>

#include "engine/base/Log.h"
#include "framework/assets/AssetPreLoadUtil.h"
#include "tables/fights/BattleCardSound.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Skill.h"
#include "tables/fights/Stage.h"

namespace game {
namespace {

/// `seen` ends the walk through a sequence that contains itself.
void CollectPoints(const Ints& effects, std::set<int>& seen, std::vector<const CardEffPointCSVDataInfo*>& points) {
    for (const int effect : effects) {
        // An id is looked up only the first time it is met. Say 1 is a sequence of 2 and 3, and 3
        // is a sequence of 1: row 2 is collected, the second visit to 1 is skipped, and the result
        // is row 2 alone, because sequences themselves are not added.
        const auto* row = seen.insert(effect).second ? CardEffPointCSVData::Instance().getInfoByID(effect) : nullptr;
        if (!row) continue;
        for (const auto& step : row->SeqIDs()) CollectPoints(step, seen, points);
        if (row->SeqIDs().empty()) points.push_back(row);
    }
}

} // namespace

Ints EffectsOfSkill(int skill, int lv) {
    const auto* row = SkillCSVData::Instance().getInfoByID(CompositeKey(skill, lv));
    if (!row) {
        log::Error("PreLoadSkill Error : skill {}, lv {}", skill, lv);
        return {};
    }
    Ints effects;
    // An id that stands in several lists is repeated here; PlayedEffectPoints drops the repeats.
    for (const Ints* list : {&row->SkillEffects(), &row->CutinEffects(), &row->AtkEffects(), &row->BottomEffects()})
        effects.insert(effects.end(), list->begin(), list->end());
    return effects;
}

std::vector<const CardEffPointCSVDataInfo*> PlayedEffectPoints(const Ints& effects) {
    std::set<int> seen;
    std::vector<const CardEffPointCSVDataInfo*> points;
    CollectPoints(effects, seen, points);
    return points;
}

} // namespace game

namespace game::DynamicAssetPreLoadUtil {
namespace {

void AddNamed(std::string_view bundle) {
    if (!StringUtil::IsEmpty(bundle)) AddBundle(bundle);
}

void AddStage(const SceneResCSVDataInfo& scene) {
    AddNamed(scene.BundleStageRes);
    if (scene.JumpEffect > 0) PreLoadBattleEffect(scene.JumpEffect);
    if (!scene.EffectsArr().empty()) AddNamed(scene.BundleEffectsRes);
}

void AddMonster(const pb::MsgMonsterFighter& monster) {
    // Sounds are found by the model, so enemies that share one share its bundle. When either row
    // is missing only the sounds are left out, and the skills are still preloaded.
    if (const auto* enemy = EnemyCSVData::Instance().getInfoByID(monster.enemy_id()))
        if (const auto* sounds = BattleCardSoundCSVData::Instance().Lookup(enemy->ModelID))
            AddNamed(sounds->bundleName);
    for (const auto& skill : monster.skill()) PreLoadSkill(skill.skill_id(), skill.level());
}

} // namespace

void FreshBattleInfo(const SceneResCSVDataInfo* sceneRes, const pb::MsgDefenrFormation& monsterInfo) {
    BeginBattleBundles();
    if (sceneRes) AddStage(*sceneRes);
    for (const auto& wave : monsterInfo.turn())
        for (const auto& unit : wave.unit())
            if (unit.has_monster_fighter()) AddMonster(unit.monster_fighter());
    EndBattleBundles();
}

void PreLoadSkill(int skill, int lv) { PreLoadBattleEffect(EffectsOfSkill(skill, lv)); }

// The braces matter: they make a list holding this one id, where parentheses would make a list of
// that many zeros.
void PreLoadBattleEffect(int effect) { PreLoadBattleEffect(Ints{effect}); }

void PreLoadBattleEffect(const std::vector<int>& effects) {
    for (const auto* point : PlayedEffectPoints(effects)) {
        AddNamed(point->Bundle);
        AddNamed(point->CameraBoneBundle);
    }
}

} // namespace game::DynamicAssetPreLoadUtil
