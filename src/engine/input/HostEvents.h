#pragma once
#include <cstdint>
#include <optional>
#include <utility>
#include <vector>

#include "engine/Engine.h"

union SDL_Event;

namespace engine {

/// Hands on what the system tells the application: fingers, mouse and keys, a new size of the screen, the change to the
/// background and back, the request to end. An engine with a window has one.
class HostEvents final : public System {
public:
    static HostEvents& Get() { return Engine::Get().Part<HostEvents>(); }
    HostEvents();

    /// The window loop calls this while the engine is paused and no frames run. It sleeps until the application is back
    /// in the foreground or has to end.
    void WaitForForeground();

    /// The game goes on in a minimised window, but nothing needs to be drawn.
    bool Minimised() const { return minimised_; }

    void Handle(const SDL_Event& event);

private:
    /// Device and finger.
    using Pointer = std::pair<std::int64_t, std::int64_t>;

    void LeaveForeground();
    void HandleWindow(const SDL_Event& event);
    void HandleFinger(const SDL_Event& event);
    void HandleMouse(const SDL_Event& event);
    void Down(Pointer pointer, Vec2 position);
    void Move(Pointer pointer, Vec2 position);
    void Up(Pointer pointer, Vec2 position);

    /// The fingers on the screen. Touches knows each by its index in this list.
    std::vector<std::optional<Pointer>> down_;
    Vec2 mouse_;
    bool minimised_ = false;
};

} // namespace engine
