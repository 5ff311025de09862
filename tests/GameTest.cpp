#include "GameTest.h"

namespace game {

GameTest::GameTest(const Engine::Options& options) : engine_(options) {
    files::SetPackaged({}); // what the build has packed
}

std::string GameTest::TakeLog() {
    const auto all = log_.Text();
    return all.substr(std::exchange(taken_, all.size()));
}

} // namespace game
