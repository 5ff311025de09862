#pragma once
#include "ui/pages/UIBase.h"

namespace game {

struct Slide {
    /// Where it goes to be out of the way, in widths and heights of its own: {0, 1} is up by its height.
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

    /// From wherever it is. `done` comes at the goal, unless it was sent elsewhere or the page has closed meanwhile.
    void SlideTo(bool shown, Action done = {});
    void JumpTo(bool shown);
    /// These two answer taps, and so do nothing while it slides.
    void Toggle();
    void Fold();

    /// Or on its way there.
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
