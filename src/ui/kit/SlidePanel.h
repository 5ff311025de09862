#pragma once
#include "ui/pages/UIBase.h"

namespace game {

struct Slide {
    /// How far the panel moves to be out of the way, in its own widths and heights. {0, 1} is up by its height.
    Vec2 away{0, 1};
    float seconds = 0.5f;
    Ease ease = Ease::Linear;
};

/// A panel that slides out of the way and back. The template has it where it is shown. Closing the page ends a slide at
/// its goal.
///
///     SlidePanel odds_{this, "Tran_Odds"};
///
///     Tap(Btn_Odds, [this] { odds_.Toggle(); });
///     WhileOpen(SharedEventMsg::MsgHidenDomritoryUI, [this] { odds_.Fold(); }); // after a tap on anything else
class SlidePanel {
public:
    SlidePanel(UIBase* page, const char* name, Slide slide = {});

    /// Lets the panel slide from wherever it is. `done` is called when it arrives. It isn't when the panel was sent
    /// elsewhere or the page has closed meanwhile.
    void SlideTo(bool shown, Action done = {});
    void JumpTo(bool shown);
    /// These two are for taps. They do nothing while the panel slides.
    void Toggle();
    void Fold();

    /// Returns true also while the panel slides into view.
    bool Shown() const { return shown_; }
    bool Slides() const { return static_cast<bool>(tween_); }

private:
    Vec2 Goal();

    UIBase& page_;
    View<Node> panel_;
    Slide slide_;
    std::optional<Vec2> home_;
    bool shown_ = true;
    Tween tween_;
    Scope sliding_;
};

} // namespace game
