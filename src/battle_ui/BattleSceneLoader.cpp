/*
 * Takes a fight's scene through three stages. Init turns the fight on the blackboard into a
 * preload list, OnAllSceneLoaded gives the fight its view and starts it through Page_Battle, and
 * Release takes everything apart again. The preload helpers feed one another: cards and monsters
 * lead to skills, skills to effects, and effects to bundles, where empty table cells are dropped.
 * When one fight follows another, the new loader marks the outgoing one through followed_, so that
 * its Release spares what the blackboard already holds for the new fight.
 */
#include "battle_ui/BattleSceneLoader.h"

#include "battle/BattleManager.h"
#include "battle/BattlePreload.h"
#include "battle/BattleTest.h"
#include "battle/record/BattleCaches.h"
#include "battle/server/BattleNetManager.h"
#include "battle_ui/hud/Page_Battle.h"
#include "battle_ui/hud/TotalHurtUpdate.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "battle_ui/stage/BattleCamera.h"
#include "battle_ui/stage/BattleEffect.h"
#include "battle_ui/stage/BattleLayerUtil.h"
#include "battle_ui/stage/StageBattleView.h"
#include "battle_ui/stage/StageManager.h"
#include "battle_ui/units/HpAnimController.h"
#include "common/model/PlayerGuideManager.h"
#include "framework/audio/GameAudioMgr.h"
#include "player/model/PlayerDataManager.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardGrowth.h"
#include "tables/fights/BattleCardSound.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"
#include "tables/system/Tutorial.h"

namespace game {
namespace {

/// The operation of a step of the tutorial that puts a card on the field.
constexpr int kLendCard = 11;

} // namespace

void BattleSceneLoader::Init() {
    // The manager still hands out the outgoing loader here. If that one ran a fight too, its
    // Release has yet to come and must learn that the blackboard now belongs to this fight. The
    // cast gives null for other scenes and for no loader at all.
    if (auto* before = dynamic_cast<BattleSceneLoader*>(GameSceneManager::Instance().Loader().get()))
        before->followed_ = true;

    const auto& board = Board();
    PreLoadGuide(PlayerGuideManager::Instance().StepHead);
    if (const auto* scene = board.Sent().SceneRes) {
        AddAsset(scene->BundleStageRes, scene->StageRes);
        if (scene->JumpEffect > 0) PreLoadBattleEffect(scene->JumpEffect);
        for (const auto& effect : scene->EffectsArr()) AddAsset(scene->BundleEffectsRes, effect);
    }
    for (const auto& unit : board.Sent().myDataInfo.cart_units()) PreLoadCard(unit.card_fighter().card_id());
    // Goes through all waves, not just the first, so that later ones find their voices and effects
    // loaded.
    for (const auto& wave : board.Sent().monsterInfo.turn()) {
        for (const auto& unit : wave.unit()) {
            const auto& monster = unit.monster_fighter();
            if (const auto* enemy = EnemyCSVData::Instance().getInfoByID(monster.enemy_id())) AddVoices(enemy->ModelID);
            // A monster's skills come with their own levels from the message, and are added even
            // when the enemy has no row in the table.
            for (const auto& skill : monster.skill()) PreLoadSkill(skill.skill_id(), skill.level());
        }
    }
}

void BattleSceneLoader::OnAllSceneLoaded() {
    auto& scenes = GameSceneManager::Instance();
    scenes.CurrentScene = SceneType::BATTLE;
    BattleCacheManager::Instance().DoCache();
    Battle().Init(std::make_unique<StageBattleView>());
#ifndef NDEBUG
    BattleTest::Instance().InitBattleTest();
#endif

    // The page of a run takes all taps, so a story would never end.
    if (BattleContinuousfighting::Instance().IsUnderWay()) Board().IsPlayDrama = false;
    // StartBattle doesn't run here: the action goes to the callback of Page_Battle, so the fight
    // begins only once its page is there. Battle().Init must have come before.
    const Action start = scenes.DuringThisSwitch([] { Battle().StartBattle(); });
    auto& pages = UIManagerEx::Instance();
    pages.OpenUI("Page_PlayerGuide");
    // A fight can't go on without its controls, so it is given up when they can't be made.
    if (!pages.OpenUI<Page_Battle>([start](auto&) { start(); })) BattleNetManager::Instance().SendNotifyExitBattle();
    BattleContinuousfighting::Instance().Resume();
}

void BattleSceneLoader::Release() {
    GameAudioMgr::Instance().ClearBattleAudioSource();
    // These hang on the figures and use the camera, so they go first.
    CameraBone::Clear();
    BattleEffectPlayer::Clear();
    HpAnimController::Clear();
    BattleLayerUtil::ResetLayer();

    auto& board = Board();
    // Read before Battle().Release(), because the value is written back below when another fight
    // follows.
    const bool withDrama = board.IsPlayDrama;
    Battle().Release();
    StageManager::Release();
    TotalHurtUpdate::Clear();
    BattleTest::Instance().Release();
    PlayerDataManager::Instance().mAssistData.reset();
    board.isSendBattleOver = false;
    // With a fight to follow, BattleEnd stays untouched and the drama setting survives the
    // release. Otherwise the fight is marked as ended.
    if (followed_)
        board.IsPlayDrama = withDrama;
    else
        board.BattleEnd = true;
}

void BattleSceneLoader::PreLoadGuide(int guideId) {
    // The set stops chains that lead back into themselves: with steps 7, 8 and 7 again, the second
    // 7 can't be inserted and the loop ends. An id of 0 or less ends it too.
    for (std::set<int> seen; guideId > 0 && seen.insert(guideId).second;) {
        const auto* step = PlayerGuideCSVData::Instance().getInfoByID(guideId);
        if (!step) return;
        PreLoadGuideOperation(step->PreOperations());
        PreLoadGuideOperation(step->PostOperations());
        guideId = step->Next;
    }
}

void BattleSceneLoader::PreLoadGuideOperation(const std::vector<Ints>& operations) {
    // An operation {11, 42} lends the card named in row 42 of CardConstruction. The size is tested
    // first, so shorter operations are never indexed.
    for (const Ints& operation : operations)
        if (operation.size() >= 2 && operation[0] == kLendCard)
            if (const auto* lent = CardConstructionCSVData::Instance().getInfoByID(operation[1]))
                PreLoadCard(lent->Card);
}

void BattleSceneLoader::PreLoadModel(const CardSkinCSVDataInfo* skin) {
    if (!skin) return;
    AddAsset(skin->BundleModelID, skin->ModelID);
    AddVoices(skin->ModelID);
    AddWhole(skin->BundleExtractLith, PreloadKind::SPRITE);
}

void BattleSceneLoader::PreLoadCard(int cardId) {
    const auto* card = CardCSVData::Instance().getInfoByID(cardId);
    if (!card) return;
    PreLoadModel(card->Info());
    for (const int skill : card->SkillIds()) {
        // The blackboard's level isn't used for cards: each skill and its partner are looked up at
        // level 1.
        PreLoadSkill(skill, 1);
        PreLoadSkill(PartnerSkillId(skill), 1);
    }
}

void BattleSceneLoader::PreLoadSkill(int skill, int lv) { PreLoadBattleEffect(EffectsOfSkill(skill, lv)); }

// The braces matter: Ints{effect} is a list holding this one id and picks the overload below,
// while parentheses would make a list of that many zeros.
void BattleSceneLoader::PreLoadBattleEffect(int effect) { PreLoadBattleEffect(Ints{effect}); }

void BattleSceneLoader::PreLoadBattleEffect(const Ints& effects) {
    for (const auto* point : PlayedEffectPoints(effects)) {
        AddAsset(point->Bundle, point->Asset, PreloadKind::TEMPLATE);
        AddAsset(point->CameraBoneBundle, point->CameraBoneAsset);
    }
}

void BattleSceneLoader::AddAsset(const std::string& bundle, const std::string& asset, PreloadKind kind) {
    if (!StringUtil::IsEmpty(bundle) && !StringUtil::IsEmpty(asset)) AddBundle(bundle, asset, kind);
}

void BattleSceneLoader::AddWhole(const std::string& bundle, PreloadKind kind) {
    // An empty asset name asks for the bundle as a whole, which is why AddAsset must turn empty
    // names away.
    if (!StringUtil::IsEmpty(bundle)) AddBundle(bundle, "", kind);
}

void BattleSceneLoader::AddVoices(const std::string& model) {
    if (const auto* sounds = BattleCardSoundCSVData::Instance().Lookup(model)) AddWhole(sounds->bundleName);
}

} // namespace game
