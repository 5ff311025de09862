#pragma once
#include "engine/files/Files.h"
#include "startup/update/BaseResources.h"
#include "startup/update/GameEnterStateMachine.h"
#include "startup/update/ResourceUpdate.h"

/// The two states that see to the resources. Each shows in the update scene what a worker of its own does.
namespace game {

class GameEnterStateStart final : public GameEnterState {
public:
    GameEnterStateStart(GameEnterStateMachine& machine, UpdateResTool& ui);

    /// The archive of all resources that VERSION_UPDATE has fetched and unpacked; empty when there is none.
    static const files::Path& ExternalZipPath();
    static void SetExternalZipPath(files::Path archive);

    void OnEnter() override;

private:
    void UpdateProgress(float fraction) const;
    void OnBaseline(BaseResources::List baseline) const;

    BaseResources resources_;
};

class GameEnterStateUpdate final : public GameEnterState, private ResourceUpdate::Screen {
public:
    GameEnterStateUpdate(GameEnterStateMachine& machine, UpdateResTool& ui);

    void OnEnter() override;

private:
    void ShowChecking() override;
    void AskToDownload(std::int64_t totalSize, Action begin) override;
    void ShowDownload(std::int64_t totalSize) override;
    void ShowProgress(std::int64_t doneSize, std::int64_t totalSize) override;
    void ShowFailure(std::string_view key, int code, Action retry) override;
    void OnUpdateEnd(ResourceUpdate::List reached) override;
    static void OnClickCancle();

    ResourceUpdate update_;
};

} // namespace game
