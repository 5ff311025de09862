/*
 * Preloads the card models of both line-ups and the strike and hit effects, then starts the replay
 * once the scene stands. Init reads the line-ups from SinglePvpDataBord, so the fight has to be
 * there before it. Release silences the battle audio and has SinglePvpBattleManager clear the
 * replay.
 */
#include "battle_ui/arena/SinglePvpSceneLoader.h"

#include "battle_ui/BattleSceneLoader.h"
#include "battle_ui/arena/Page_SinglePvpBattle.h"
#include "battle_ui/arena/SinglePvpBattleManager.h"
#include "battle_ui/stage/StageManager.h"
#include "framework/audio/GameAudioMgr.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/cards/Card.h"
#include "tables/fights/Stage.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

void SinglePvpSceneLoader::Init() {
    using Fight = SinglePvpDataBord;
    // Units whose id has no entry in the card table are passed over and preload nothing.
    for (const eCamp camp : {eCamp::Enemy, eCamp::Player})
        for (const auto& lane : Fight::Instance().FormationOf(camp))
            for (const auto& unit : lane)
                if (const auto* card = CardCSVData::Instance().Lookup(unit.card_id()))
                    BattleSceneLoader::PreLoadModel(card->asset());
    AddBundle(std::string(Fight::AttackBundle), std::string(Fight::AttackAsset), PreloadKind::NONE);
    AddBundle(std::string(Fight::HitBundle), std::string(Fight::HitAsset), PreloadKind::NONE);
}

void SinglePvpSceneLoader::OnAllSceneLoaded() {
    GameSceneManager::Instance().CurrentScene = SceneType::BATTLE;
    // A fight without a stage entry starts no music here.
    if (const auto* stage = SinglePvpDataBord::Instance().CurSceneConfig) StageManager::PlayMusic(stage->StageBGM);
    // Without the page that starts the replay, only its result is left to show.
    SinglePvpBattleManager::Instance().Init([] {
        if (!UIManagerEx::Instance().OpenUI<Page_SinglePvpBattle>()) SinglePvpBattleManager::Instance().Skip();
    });
}

void SinglePvpSceneLoader::Release() {
    GameAudioMgr::Instance().ClearBattleAudioSource();
    // This also releases the fight data and the stage, so both have to be set up again before
    // another replay.
    SinglePvpBattleManager::Instance().Release();
}

} // namespace game
