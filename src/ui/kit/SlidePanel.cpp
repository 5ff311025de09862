/*
 * Moves a panel between its home position and an offset from it, by a tween or at once. Each move
 * first ends the scope that holds the last tween, then takes its target from Goal.
 */
#include "ui/kit/SlidePanel.h"

#include "engine/testing/Meant.h"

namespace game {

SlidePanel::SlidePanel(UIBase* page, const char* name, Slide slide) : page_(*page), panel_(page, name), slide_(slide) {}

void SlidePanel::SlideTo(bool shown, Action done) {
    sliding_.End();
    shown_ = shown;
    const Vec2 goal = Goal();
    tween_ = sliding_.Own(MoveAnchoredTo(panel_, goal, slide_.seconds).Ease(slide_.ease).OnComplete(std::move(done)));
    // The next End expires this guard, so closing the page never applies an outdated goal.
    page_.WhileOpen().AtEnd(sliding_.Guard([this, panel = Ref<Node>(panel_), goal] {
        sliding_.End();
        if (panel) panel->SetAnchoredPosition(goal);
    }));
}

void SlidePanel::JumpTo(bool shown) {
    sliding_.End();
    shown_ = shown;
    panel_->SetAnchoredPosition(Goal());
}

void SlidePanel::Toggle() {
    if (!Slides()) SlideTo(!shown_);
}

void SlidePanel::Fold() {
    if (shown_) Toggle();
}

Vec2 SlidePanel::Goal() {
    // Read before the first move, while the panel is still at home. With home y 50, away.y 1 and
    // height 200, the hidden y is 250.
    if (!home_) {
        home_ = panel_->AnchoredPosition();
        panel_->Add<Meant>()->flaws = {Flaw::Offscreen};
    }
    return shown_ ? *home_ : *home_ + Vec2{slide_.away.x * panel_->Width(), slide_.away.y * panel_->Height()};
}

} // namespace game
