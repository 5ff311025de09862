#pragma once
#include <cstdint>

#include "engine/motion/Routine.h"
#include "startup/update/GameEnterStateMachine.h"
#include "startup/update/UpdateWidgets.h"

namespace game {

class HttpFileRequest;

/// The component on the template of the game that is played during a long download.
class IUpdateBGGame {
public:
    /// Whether it takes touches; told in every frame.
    virtual void CheckTouchable(bool touchable) = 0;

protected:
    ~IUpdateBGGame() = default;
};

/// Runs the update scene: it starts the machine, hosts the routines of its states and gives them the widgets. While it
/// is disabled it doesn't start, so a test can run the machine into any state.
class UpdateResTool final : public Component {
public:
    /// A download of so many MiB or more comes with the mini-game. With a negative number none does.
    int NeedUpdateBGGameSizeM = -1;

    GameEnterStateMachine& Machine() { return machine_; }
    game::UpdateDownloadTip& UpdateDownloadTip() const { return *tip_; }
    game::UpdateProgress& UpdateProgress() const { return *progress_; }

    /// Takes the sizes in bytes. Never shows more than the total.
    void UpdateProgressBySize(std::int64_t curSize, std::int64_t totalSize);
    void UpdateProgressByHttpFileRequest(const HttpFileRequest& request);

    /// Starts the mini-game if a download of so many bytes is long enough, and tells whether it did.
    bool CheckStartUpdateBGGame_Assets(std::int64_t totalSize);
    /// Marks bundles as in use from now on. The game takes the place of the background in the next frame.
    void StartUpdateBGGame();
    void StopUpdateBGGame();

    /// Hands over to the application loader.
    void EnterGame();

    void OnStart() override;
    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    Routine ShowMiniGame();

    Ref<Node> background_, loader_, miniGame_;
    Ref<game::UpdateDownloadTip> tip_;
    Ref<game::UpdateProgress> progress_;
    RoutineHandle miniGameComing_;
    GameEnterStateMachine machine_{*this};
};

} // namespace game
