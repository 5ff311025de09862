#pragma once
#include "startup/scenes/SceneLoader.h"

namespace game {

/// Leads to the login scene, opens the bundles that are kept for the whole run, and forgets the player who was there.
class LoginSceneLoader final : public SceneLoader {
public:
    LoginSceneLoader() : SceneLoader(eGameSceneType::Login, "scenes/loginscene.bundle", "LoginScene") {}

    void Init() override;
    void OnAllSceneLoaded() override;
};

} // namespace game
