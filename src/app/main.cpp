#include <SDL.h>
#include <chrono>
#include <fmt/format.h>
#include <thread>

#include "app/Options.h"
#include "battle/ConnectBattle.h"
#include "battle_ui/ConnectBattleUI.h"
#include "engine/Engine.h"
#include "engine/assets/Scenes.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/input/HostEvents.h"
#include "net/ConnectNet.h"
#include "player/ConnectPlayer.h"
#include "startup/ConnectStartup.h"
#include "tables/ConnectTables.h"
#include "ui/ConnectPages.h"

namespace app {
namespace {

using Clock = std::chrono::steady_clock;

/// Lets frames pass in real time, no more of them than the client asks for.
void RunInWindow(engine::Engine& engine, int frames) {
    auto& host = engine::HostEvents::Get();
    auto last = Clock::now();
    while (!engine.Quitting() && (frames == 0 || engine.FrameCount() < frames)) {
        if (engine.Paused()) {
            host.WaitForForeground();
            last = Clock::now(); // the pause does not count
        }
        std::this_thread::sleep_until(last +
                                      std::chrono::duration<double>(1.0 / std::max(engine.TargetFrameRate(), 1)));
        const auto now = Clock::now();
        engine.Step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    }
}

/// The same frames on every machine, however fast it is. Only the last one is looked at.
void RunHeadless(engine::Engine& engine, int frames) {
    auto& renderer = engine::Renderer::Get();
    renderer.SetDrawsFrames(false);
    while (!engine.Quitting() && engine.FrameCount() < frames) engine.Step(1 / 60.0);
    renderer.Draw();
}

int Run(const Options& options) {
    engine::Engine engine({.screenWidth = options.width,
                           .screenHeight = options.height,
                           .draw = !options.headless || !options.picture.empty(),
                           .window = !options.headless});
    game::ConnectTables();
    game::ConnectNet();
    game::ConnectBattle();
    game::ConnectStartup();
    game::ConnectPages();
    game::ConnectBattleUI();
    game::ConnectPlayer();
    if (!engine::Scenes::Get().Load(0)) return 1;
    options.headless ? RunHeadless(engine, options.frames) : RunInWindow(engine, options.frames);

    if (options.picture.empty() || engine::Screen::Get().Picture().SavePng(options.picture)) return 0;
    fmt::print(stderr, "can't write {}\n", options.picture);
    return 1;
}

} // namespace
} // namespace app

#ifdef __SANITIZE_ADDRESS__
/// The desktop's own library keeps what it read at its start.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
#endif

int main(int count, char** words) {
    try {
        const auto options = app::Options::Read(count, words);
        if (!options.help) return app::Run(options);
        fmt::print("{}", app::Options::kHelp);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 2;
    }
}
