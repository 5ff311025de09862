#pragma once
#include "ui/kit/UnitPicture.h"

namespace game {

/// The unit that stands on the city page. It answers touches, and hands over the gift of stamina while one waits.
class CityAssistant {
public:
    explicit CityAssistant(UIBase* page);

    /// Binds the taps. The page calls this in its OnCreate.
    void Init();
    /// Draws the unit that the player has chosen, until the page closes.
    void Show();

private:
    void OfferReward();
    void SayRewardLine();

    UIBase& page_;
    UnitPicture picture_;
    View<Node> bubble_, rewardButton_;
    View<Text> line_;
};

} // namespace game
