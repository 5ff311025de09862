#include <SDL.h>
#include <chrono>
#include <fmt/format.h>
#include <thread>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "app/Client.h"
#include "app/Options.h"
#include "app/Tour.h"
#include "engine/Engine.h"
#include "engine/draw/Gl.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/files/Files.h"
#include "engine/input/HostEvents.h"

namespace app {
namespace {

using namespace engine;
using Clock = std::chrono::steady_clock;

/// Opens the display, so that the window comes there and nowhere else. Where there is none, SDL may still open a
/// window, which nobody sees.
bool OpenDisplay() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver != "offscreen" && driver != "dummy") return true;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return false;
}

void UseDevice(const files::Path& folder) {
    files::SetPersistent(folder / "files");
    files::SetTemporary(folder / "temporary");
}

/// Lets frames pass in real time, no more of them than the client asks for.
void RunInWindow(const Options& options) {
    Engine engine({.screenWidth = options.width, .screenHeight = options.height, .window = true});
    if (!gl::Ready()) throw std::runtime_error("no window can be opened; try --headless");
    SDL_SetWindowTitle(gl::TheWindow(), "The Lantern Isles");
    StartClient();
    auto& host = HostEvents::Get();
    auto last = Clock::now();
    while (!engine.Quitting()) {
        if (engine.Paused()) {
            host.WaitForForeground();
            last = Clock::now(); // the pause does not count
        }
        std::this_thread::sleep_until(last +
                                      std::chrono::duration<double>(1.0 / std::max(engine.TargetFrameRate(), 1)));
        Renderer::Get().SetDrawsFrames(!host.Minimised());
        const auto now = Clock::now();
        engine.Step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    }
}

/// Plays the tour, and draws only the frames that it keeps as pictures.
void RunHeadless(const Options& options) {
    // Always a first start, on a device that knows nothing but the server.
    const auto netFile = files::Persistent("net");
    const auto device = files::Temporary("first-start");
    remove_all(device);
    UseDevice(device);
    if (files::Exists(netFile)) files::Write(files::Persistent("net"), files::Read(netFile));

    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // nobody would read the event that an interrupt becomes
    const Engine engine({.screenWidth = options.width, .screenHeight = options.height});
    Renderer::Get().SetDrawsFrames(false);
    StartClient();

    std::filesystem::create_directories(options.pictures);
    Tour tour([&, count = 0](const std::string& station) mutable {
        const auto file = (options.pictures / fmt::format("{}-{}.png", ++count, station)).string();
        Renderer::Get().Draw();
        if (!Screen::Get().Picture().SavePng(file)) throw std::runtime_error("can't write " + file);
        fmt::print("{}\n", file);
    });
    tour.Play(options.until);
}

void Run(const Options& options) {
    if (!options.device.empty()) UseDevice(absolute(options.device));
    if (options.headless) return RunHeadless(options);
    if (OpenDisplay()) return RunInWindow(options);
    fmt::print("There is no display, so the client plays by itself and leaves a picture of each station:\n");
    RunHeadless(options);
}

} // namespace
} // namespace app

#ifdef SANITIZED
/// The desktop's own library keeps what it read at its start.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
#endif

int main(int count, char** words) {
#ifdef __GLIBC__
    // So that the room of each decoded picture is given back, and not kept for the next one.
    mallopt(M_MMAP_THRESHOLD, 256 << 10);
#endif
    try {
        const auto options = app::Options::Read(count, words);
        options.help ? fmt::print("{}", app::Options::kHelp) : app::Run(options);
        return 0;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 2;
    }
}
