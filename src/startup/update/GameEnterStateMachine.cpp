/*
 * Builds the five state objects once and keeps them; after that a state drives the start-up on by
 * calling Run with the code of another one.
 */
#include "startup/update/GameEnterStateMachine.h"

#include "startup/update/FileList.h"
#include "startup/update/GameEnterStateVersionUpdate.h"
#include "startup/update/ResourceStates.h"
#include "startup/update/UpdateResTool.h"

namespace game {
namespace {

class GameEnterStateEnterGame final : public GameEnterState {
public:
    using GameEnterState::GameEnterState;

    void OnEnter() override {
        machine_.PublishLocalList();
        ui_.EnterGame();
    }
};

} // namespace

void GameEnterState::OnEnter() { machine_.Run(GameEnterStateCode::VERSION_UPDATE); }

// In the order of GameEnterStateCode, since Current() takes the code as the index.
GameEnterStateMachine::GameEnterStateMachine(UpdateResTool& ui)
    : states_{
          std::make_unique<GameEnterState>(*this, ui),
          std::make_unique<GameEnterStateVersionUpdate>(*this, ui),
          std::make_unique<GameEnterStateStart>(*this, ui),
          std::make_unique<GameEnterStateUpdate>(*this, ui),
          std::make_unique<GameEnterStateEnterGame>(*this, ui),
      } {}

void GameEnterStateMachine::Run(GameEnterStateCode state) {
    Current().OnExit();
    // Changed before OnEnter, which may call Run itself, as NONE does, and must then be the state
    // that is left.
    code_ = state;
    Current().OnEnter();
}

void GameEnterStateMachine::PublishLocalList() const { FileListUtil::SetLocalParser(LocalParser); }

} // namespace game
