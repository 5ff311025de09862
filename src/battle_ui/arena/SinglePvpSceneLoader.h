#pragma once
#include "startup/scenes/SceneLoader.h"

namespace game {

/// Brings up the replay of the fight in SinglePvpDataBord, and tears it down when the next switch begins.
class SinglePvpSceneLoader final : public SceneLoader {
public:
    SinglePvpSceneLoader()
        : SceneLoader(eGameSceneType::PvpBattle, "scenes/battle_singlepvp.bundle", "Battle_SinglePvp") {}

    void Init() override;
    void OnAllSceneLoaded() override;
    void Release() override;
};

} // namespace game
