/*
 * Empties SDL's event queue in the Arrivals phase and turns the events into calls to Touches,
 * Keyboard, Screen and the engine. While the engine is paused, WaitForForeground feeds the same
 * handler instead. Places are first converted to pixels from the bottom left. Fingers and the left
 * mouse button share one list of slots, and the index of a slot is the id under which Touches
 * knows the finger.
 */
#include "engine/input/HostEvents.h"

#include <SDL.h>
#include <cctype>

#include "engine/draw/Screen.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointer.h"
#include "engine/input/Touches.h"

namespace engine {
namespace {

/// From 0..1 counted from the top left to pixels counted from the bottom left.
Vec2 ToScreen(float x, float y) {
    const Vec2 size = Screen::Get().Size();
    return {x * size.x, (1 - y) * size.y};
}

/// The mouse is told in units of the window, which need not be pixels.
Vec2 ToScreen(Uint32 windowId, int x, int y) {
    // The pixels of the screen stand in when the window is not found or has no size. In a window
    // of 400 x 300 units on a screen of 800 x 600 pixels, (100, 75) is a quarter of the way across
    // and down and becomes (200, 450).
    auto [width, height] = Screen::Get().Size();
    if (auto* window = SDL_GetWindowFromID(windowId)) {
        int w = 0, h = 0;
        SDL_GetWindowSize(window, &w, &h);
        if (w > 0 && h > 0) width = static_cast<float>(w), height = static_cast<float>(h);
    }
    return ToScreen(static_cast<float>(x) / width, static_cast<float>(y) / height);
}

void Paste() {
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
    // An empty text must not be typed: Keyboard takes a stroke without text for a key, and the
    // default key is Backspace.
    if (text && *text) Keyboard::Get().Type(text.get());
}

void HandleKey(const SDL_KeyboardEvent& event) {
    static constexpr std::pair<SDL_Keycode, Key> kKeys[] = {
        {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete}, {SDLK_RETURN, Key::Enter},
        {SDLK_KP_ENTER, Key::Enter},      {SDLK_LEFT, Key::Left},     {SDLK_RIGHT, Key::Right},
        {SDLK_HOME, Key::Home},           {SDLK_END, Key::End}};
    const SDL_Keycode code = event.keysym.sym;
    if (code == SDLK_PASTE || (code == SDLK_v && (event.keysym.mod & (KMOD_CTRL | KMOD_GUI)))) return Paste();
    for (const auto& [known, key] : kKeys)
        if (code == known) Keyboard::Get().Press(key);
    // A held key repeats for Press above, but not here. Letters are told as capitals, so WentDown
    // has to be asked for 'A' and not for 'a'.
    if (!event.repeat && code > ' ' && code < 127) Keyboard::Get().Down(static_cast<char>(std::toupper(code)));
}

} // namespace

HostEvents::HostEvents() {
    Engine::Get().During(Phase::Arrivals, [this] {
        SDL_Event event;
        while (SDL_PollEvent(&event)) Handle(event);
    });
}

void HostEvents::WaitForForeground() {
    // Handling an event can change both conditions, so they are looked at again before the next
    // wait. A wait that fails ends the loop too.
    SDL_Event event;
    while (Engine::Get().Paused() && !Engine::Get().Quitting() && SDL_WaitEvent(&event)) Handle(event);
}

void HostEvents::Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            return HandleFinger(event);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEMOTION:
        case SDL_MOUSEBUTTONUP:
            return HandleMouse(event);
        case SDL_MOUSEWHEEL:
            return TurnWheel(mouse_, event.wheel.preciseY);
        case SDL_TEXTINPUT:
            return Keyboard::Get().Type(event.text.text);
        case SDL_KEYDOWN:
            return HandleKey(event.key);
        case SDL_WINDOWEVENT:
            return HandleWindow(event);
        case SDL_APP_WILLENTERBACKGROUND:
            return LeaveForeground();
        case SDL_APP_DIDENTERFOREGROUND:
            return Engine::Get().SetPaused(false);
        case SDL_APP_TERMINATING:
        case SDL_QUIT:
            return Engine::Get().Quit();
        default:
            break;
    }
}

void HostEvents::LeaveForeground() {
    // The system doesn't tell the end of touches that go on in another application.
    Touches::Get().CancelAll();
    // A late movement or release of these fingers now finds no slot and is dropped.
    down_.clear();
    Engine::Get().SetPaused(true);
}

void HostEvents::HandleWindow(const SDL_Event& event) {
    const auto change = event.window.event;
    if (change == SDL_WINDOWEVENT_MINIMIZED) minimised_ = true;
    if (change == SDL_WINDOWEVENT_RESTORED || change == SDL_WINDOWEVENT_MAXIMIZED) minimised_ = false;
    if (change != SDL_WINDOWEVENT_SIZE_CHANGED) return;

    int width = event.window.data1, height = event.window.data2;
    // The event gives the size in units of the window, which stays in use just when the window is
    // not found.
    if (auto* window = SDL_GetWindowFromID(event.window.windowID)) SDL_GetWindowSizeInPixels(window, &width, &height);
    Screen::Get().Resize(width, height);
}

void HostEvents::HandleFinger(const SDL_Event& event) {
    const auto& finger = event.tfinger;
    if (finger.touchId == SDL_MOUSE_TOUCHID) return; // the mouse has events of its own
    const Pointer pointer{finger.touchId, finger.fingerId};
    const Vec2 position = ToScreen(finger.x, finger.y);
    if (event.type == SDL_FINGERDOWN) Down(pointer, position);
    if (event.type == SDL_FINGERMOTION) Move(pointer, position);
    if (event.type == SDL_FINGERUP) Up(pointer, position);
}

void HostEvents::HandleMouse(const SDL_Event& event) {
    // HandleFinger turns this device away, so no finger can be mistaken for the mouse.
    constexpr Pointer kMouse{SDL_MOUSE_TOUCHID, 0};
    if (event.type == SDL_MOUSEMOTION) {
        const auto& motion = event.motion;
        // SDL also makes mouse events of touches, and taking them would tell the same finger
        // twice.
        if (motion.which == SDL_TOUCH_MOUSEID) return;
        // Kept even while no button is down, since the wheel turns what lies under this place.
        mouse_ = ToScreen(motion.windowID, motion.x, motion.y);
        return Move(kMouse, mouse_);
    }
    const auto& button = event.button;
    if (button.which == SDL_TOUCH_MOUSEID || button.button != SDL_BUTTON_LEFT) return;
    const Vec2 position = ToScreen(button.windowID, button.x, button.y);
    event.type == SDL_MOUSEBUTTONDOWN ? Down(kMouse, position) : Up(kMouse, position);
}

void HostEvents::Down(Pointer pointer, Vec2 position) {
    // A pointer that is already down keeps its slot; otherwise it gets the first empty one, or a
    // new one at the end. With A in slot 0 and B in slot 1, A lifts and C then gets 0.
    auto place = std::ranges::find(down_, pointer);
    if (place == down_.end()) place = std::ranges::find(down_, std::optional<Pointer>());
    if (place == down_.end()) place = down_.emplace(down_.end());
    *place = pointer;
    Touches::Get().Down(static_cast<int>(place - down_.begin()), position);
}

void HostEvents::Move(Pointer pointer, Vec2 position) {
    const auto place = std::ranges::find(down_, pointer);
    if (place != down_.end()) Touches::Get().Move(static_cast<int>(place - down_.begin()), position);
}

void HostEvents::Up(Pointer pointer, Vec2 position) {
    const auto place = std::ranges::find(down_, pointer);
    if (place == down_.end()) return;
    Touches::Get().Up(static_cast<int>(place - down_.begin()), position);
    // Emptied but not erased, or the fingers behind it would change their index in the middle of a
    // touch.
    place->reset();
}

} // namespace engine
