#pragma once
#include "tables/system/Tutorial.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The arrow that hints at a widget of the top page without blocking anything: after the player has been idle for a
/// while, or after a step of the tutorial. Any press hides it.
class PlayerTip {
public:
    /// It counts the seconds and listens to presses until it is destroyed.
    explicit PlayerTip(Ref<Node> arrow);

    /// Called when a page has opened or closed.
    void FreshChange();
    /// Called when a step is complete and its guide goes on.
    void FinshGuide(int guideId);
    void Reset();

private:
    void OnTimer();
    /// Chooses the tip that is due, and shows it.
    void CheckCondition();
    bool Holds(const Ints& condition) const;
    void Play();

    Ref<Node> arrow_, target_;
    Ref<UIBase> window_;
    const PlayerTipCSVDataInfo* info_ = nullptr;
    int guideId_ = 0;
    /// Seconds since the last press or change of page, and since the tip appeared.
    int timeCount_ = 0, playTimeCount_ = 0;
    Scope scope_;
};

} // namespace game
