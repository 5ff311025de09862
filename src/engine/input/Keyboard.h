#pragma once
#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Engine.h"
#include "engine/scene/Node.h"

namespace engine {

enum class Key { Backspace, Delete, Enter, Left, Right, Home, End };

/// A component that can be typed into.
class TakesKeys {
public:
    /// UTF-8, one character or many.
    virtual void OnText(std::string_view text) = 0;
    virtual void OnKey(Key key) = 0;
    /// Another component took the focus, a finger came down elsewhere, or this one was switched off.
    virtual void OnFocusLost() = 0;

protected:
    ~TakesKeys() = default;
};

/// Hands what is typed to the one component that has the focus, and opens the phone's keyboard for it.
///
/// A finger that comes down outside the component's node takes the focus away before its press is told to anybody.
class Keyboard final : public System {
public:
    static Keyboard& Get() { return Engine::Get().Part<Keyboard>(); }
    Keyboard();
    ~Keyboard() override;

    template <std::derived_from<Component> T>
        requires std::derived_from<T, TakesKeys>
    void Focus(T& component) {
        SetFocus(component, Ref<TakesKeys>(&component, component));
    }
    /// Takes the focus from whoever has it.
    void DropFocus() { SetFocus({}, {}); }
    /// The component that has the focus; absent when none has it.
    Ref<Component> Focused() const { return focused_; }

    /// Whether the key of this character went down in this frame. This is for testing by hand, and always false in a
    /// build for players.
    bool WentDown(char key) const;

    // --- What the host or a test reports; it is told at the beginning of the next pointer phase ----------------------
    void Type(std::string_view text);
    void Press(Key key);
    void Down(char key);

    /// A finger came down on this node, or on none.
    void OnPressed(const Ref<Node>& node);

private:
    struct Stroke {
        std::string text;
        Key key{};
    };
    void SetFocus(Ref<Component> component, Ref<TakesKeys> taker);
    void BeginFrame();

    Ref<Component> focused_;
    Ref<TakesKeys> taker_;
    std::vector<Stroke> strokes_;
    std::string reportedDown_, down_;
};

} // namespace engine
