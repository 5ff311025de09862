#pragma once
#include <array>
#include <memory>
#include <string>

namespace game {

class FileListParser;
class GameEnterStateMachine;
class UpdateResTool;

/// The steps between the logo and the game, in their order.
enum class GameEnterStateCode { NONE = 0, VERSION_UPDATE = 1, START = 2, UPDATE = 3, ENTER_GAME = 4, MAX = 5 };

/// One of these steps; the base itself is NONE. A state runs the machine into the next one when its work is done. When
/// that fails it stays, and asks the player whether to try again.
///
/// It ends with the update scene, and so do the routines that it starts on `ui_`. Any other callback checks a Ref to
/// `ui_` first.
class GameEnterState {
public:
    GameEnterState(GameEnterStateMachine& machine, UpdateResTool& ui) : machine_(machine), ui_(ui) {}
    virtual ~GameEnterState() = default;

    virtual void OnEnter();
    virtual void OnExit() {}

protected:
    GameEnterStateMachine& machine_;
    UpdateResTool& ui_;
};

/// Walks through the steps, only ever forward, and carries what one finds out to those after it.
class GameEnterStateMachine {
public:
    /// The version of the resources to reach, like "1.2.30". Empty until VERSION_UPDATE has its reply.
    std::string Version;
    /// The list of what is on the device. It is null until START has chosen; UPDATE replaces it by the list that it has
    /// reached.
    std::shared_ptr<FileListParser> LocalParser;

    /// It stands in NONE until it is run.
    explicit GameEnterStateMachine(UpdateResTool& ui);
    GameEnterStateMachine(const GameEnterStateMachine&) = delete;
    GameEnterStateMachine& operator=(const GameEnterStateMachine&) = delete;

    GameEnterStateCode Code() const { return code_; }
    /// Leaves the current state and enters that one.
    void Run(GameEnterStateCode state);

    /// Makes the loaders find the files of bundles by LocalParser, from now on.
    void PublishLocalList() const;

private:
    GameEnterState& Current() const { return *states_.at(static_cast<size_t>(code_)); }

    GameEnterStateCode code_ = GameEnterStateCode::NONE;
    std::array<std::unique_ptr<GameEnterState>, static_cast<size_t>(GameEnterStateCode::MAX)> states_;
};

} // namespace game
