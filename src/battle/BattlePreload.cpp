#include "battle/BattlePreload.h"

#include <set>

#include "engine/base/Log.h"
#include "framework/assets/AssetPreLoadUtil.h"
#include "tables/fights/BattleCardSound.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Skill.h"
#include "tables/fights/Stage.h"

namespace game::DynamicAssetPreLoadUtil {
namespace {

void AddNamed(std::string_view bundle) {
    if (!StringUtil::IsEmpty(bundle)) AddBundle(bundle);
}

/// `seen` ends the walk through a sequence that contains itself.
void AddEffect(int effect, std::set<int>& seen) {
    const auto* row = seen.insert(effect).second ? CardEffPointCSVData::Instance().getInfoByID(effect) : nullptr;
    if (!row) return;
    for (const auto& step : row->SeqIDs())
        for (const int part : step) AddEffect(part, seen);
    if (!row->SeqIDs().empty()) return;
    AddNamed(row->Bundle);
    AddNamed(row->CameraBoneBundle);
}

void AddStage(const SceneResCSVDataInfo& scene) {
    AddNamed(scene.BundleStageRes);
    if (scene.JumpEffect > 0) PreLoadBattleEffect(scene.JumpEffect);
    if (!scene.EffectsArr().empty()) AddNamed(scene.BundleEffectsRes);
}

void AddMonster(const pb::MsgMonsterFighter& monster) {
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

void PreLoadSkill(int skill, int lv) {
    const auto* row = SkillCSVData::Instance().getInfoByID(CompositeKey(skill, lv));
    if (!row) return log::Error("PreLoadSkill Error : skill {}, lv {}", skill, lv);
    PreLoadBattleEffect(row->SkillEffects());
    PreLoadBattleEffect(row->CutinEffects());
    PreLoadBattleEffect(row->AtkEffects());
    PreLoadBattleEffect(row->BottomEffects());
}

void PreLoadBattleEffect(int effect) { PreLoadBattleEffect(Ints{effect}); }

void PreLoadBattleEffect(const std::vector<int>& effects) {
    std::set<int> seen;
    for (const int effect : effects) AddEffect(effect, seen);
}

} // namespace game::DynamicAssetPreLoadUtil
