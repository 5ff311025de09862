#pragma once
#include "WalkTest.h"
#include "engine/draw/Renderer.h"

namespace game {

/// The whole client with a local server, logged in as the veteran, who has something on every page. It reads all
/// pictures, and draws when Renderer is told to.
class Veteran final : public WalkTest {
public:
    Veteran() : WalkTest({}) {
        Renderer::Get().SetDrawsFrames(false);
        EnterCity();
    }

    using WalkTest::Settle, WalkTest::Roam, WalkTest::Tap, WalkTest::player_, WalkTest::engine_, WalkTest::pages_;

private:
    void TestBody() override {}
};

} // namespace game
