#pragma once
#include <optional>

#include "engine/skeleton/Skeleton.h"
#include "player/widgets/CityShown.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Moves the city, which is one skeleton and wider than the screen: its entry, and the swipes between its two views.
class MainSceneMgr final : public UIBase {
public:
    using Shown = CityShown;

    /// The scene takes swipes while this is true.
    bool CanTouch = false;

    /// Loops the animation of the way back into the city until OnEnter.
    void BeginEnter();
    /// Plays the entry once.
    void OnEnter();
    /// Named after the way of the finger: the first leads to the left-hand view, the second back.
    void OnRight();
    void OnLeft();

    void OnWake() override;
    void OnFrame() override;

private:
    /// Plays the way to a view, where it then idles and takes swipes.
    void Move(std::string_view animation, bool toTheLeft, Action arrived = {});

    Ref<Skeleton> skeleton_;
    bool showsLeft_ = false;
    /// The place on the screen where a finger came down whose move may become a swipe.
    std::optional<float> pressedAt_;
};

} // namespace game
