#pragma once
#include <string>

#include "engine/motion/Routine.h"
#include "framework/Namespace.h"
#include "startup/update/GameEnterStateMachine.h"

namespace game {

struct VersionData;

/// Asks the version service what is current. A package that is too old goes no further and offers the new one; any
/// other learns which resources to reach, tries to get them as one archive, and goes on to START with or without it.
class GameEnterStateVersionUpdate final : public GameEnterState {
public:
    using GameEnterState::GameEnterState;

    void OnEnter() override;
    void RequestInfo();
    /// Quits.
    static void OnClickCancle();

private:
    Routine CheckPackage(VersionData reply);
    void InstallPackage(const std::string& url);
    Routine FetchArchive();
    void ShowChecking();
    /// Asks whether to begin again.
    void ShowFailure(int code);
    void ShowFailure(const std::string& text);
};

} // namespace game
