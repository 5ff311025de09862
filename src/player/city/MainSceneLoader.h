#pragma once
#include "startup/scenes/SceneLoader.h"

namespace game {

/// Leads to the city, and from there on to where the player had set out from: the map, the dormitory, or the page that
/// began the fight.
class MainSceneLoader final : public SceneLoader {
public:
    /// The action runs on arrival, once the player is back there.
    explicit MainSceneLoader(Action action = {})
        : SceneLoader(eGameSceneType::MainCity, "scenes/maincity.bundle", "MainCity"), action_(std::move(action)) {}

    void Init() override;
    void OnAllSceneLoaded() override;
    void Release() override;

private:
    Action action_;
};

} // namespace game
