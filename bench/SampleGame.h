#pragma once
#include "engine/Engine.h"
#include "engine/files/TestFolder.h"

namespace game {

/// The client with the tables and pages of the sample game, as it is once it has started, but without stories. It draws
/// nothing unless told.
struct SampleGame {
    explicit SampleGame(const Engine::Options& options = {.draw = false});

    /// For what has to fill a page, but no pixels: a screen so small that the time of the driver doesn't count.
    static constexpr Engine::Options kTinyScreen{.screenWidth = 78, .screenHeight = 36};

    TestFolder folder;
    Engine engine;
};

} // namespace game
