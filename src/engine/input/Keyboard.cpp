/*
 * Gathers what is typed and hands it to the focused component, in the order it came, when the
 * pointer phase begins. Strokes that find no focus then are dropped. The keyboard on the screen
 * opens and closes with the focus.
 */
#include "engine/input/Keyboard.h"

#include <SDL.h>

#include "engine/base/Log.h"

namespace engine {
namespace {

#ifdef NDEBUG
constexpr bool kForPlayers = true;
#else
constexpr bool kForPlayers = false;
#endif

/// Opens or closes the keyboard on the screen. Tests run without one.
void ShowKeyboard(bool show) {
    if (!SDL_WasInit(SDL_INIT_VIDEO) || show == static_cast<bool>(SDL_IsTextInputActive())) return;
    show ? SDL_StartTextInput() : SDL_StopTextInput();
}

} // namespace

Keyboard::Keyboard() {
    Engine::Get().During(Phase::Pointer, [this] { BeginFrame(); });
}

Keyboard::~Keyboard() { ShowKeyboard(false); }

void Keyboard::SetFocus(Ref<Component> component, Ref<TakesKeys> taker) {
    if (component && component == focused_) return;
    // The new focus is in place before the loser hears of it, so a focus that is set within
    // OnFocusLost is not overwritten here.
    const auto loser = std::exchange(taker_, taker);
    focused_ = component;
    ShowKeyboard(static_cast<bool>(component));
    if (loser) Fenced("OnFocusLost", [&] { loser->OnFocusLost(); });
}

void Keyboard::OnPressed(const Ref<Node>& node) {
    if (!focused_) return;
    const Node& owner = focused_->Owner();
    if (!node || (node.Get() != &owner && !node->IsBelow(owner))) DropFocus();
}

bool Keyboard::WentDown(char key) const { return !kForPlayers && down_.find(key) != std::string::npos; }

void Keyboard::Type(std::string_view text) { strokes_.push_back({std::string(text)}); }
void Keyboard::Press(Key key) { strokes_.push_back({{}, key}); }
void Keyboard::Down(char key) { reportedDown_ += key; }

void Keyboard::BeginFrame() {
    down_ = std::exchange(reportedDown_, {});
    if (!focused_ || !focused_->ActiveAndEnabled()) DropFocus();
    // The list is emptied first, so what a handler types waits for the next frame. If a handler
    // gives up the focus, the remaining strokes are lost.
    for (const auto& stroke : std::exchange(strokes_, {})) {
        if (!taker_) return;
        Fenced("key", [&] { stroke.text.empty() ? taker_->OnKey(stroke.key) : taker_->OnText(stroke.text); });
    }
}

} // namespace engine
