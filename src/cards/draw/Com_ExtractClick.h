#pragma once
#include "cards/draw/CardRecruitManager.h"
#include "cards/draw/DrawWidgets.h"

namespace game {

/// Where a ball lies on the ring of a draw of ten.
struct RingPlace {
    Vec2 position;
    float scale = 1;
    /// 1 at the front of the ring, 0 at its back.
    float nearness = 1;
};
/// The angle is in degrees, from the back of the ring.
RingPlace PlaceOnRing(float angle);

/// A drawn card: a glowing ball at first, and the card's face once that has burst.
class Com_ExtractClick final : public UIBase {
public:
    void Load(const CardViewData& info, bool asBall);
    const CardViewData& Info() const { return info_; }
    /// Whether it is still a ball.
    bool IsClosed() const { return closed_; }
    /// Sets what a tap on the ball does: the page counts the ball and bursts it.
    void OnTap(Action burst) { burst_ = std::move(burst); }
    /// An event of an animation may call these two: the first lets the ball take taps, the second also taps it.
    void SetCanClick() { canClick_ = true; }
    void Play();
    /// Bursts the ball within the scope. `revealed` is called when the face appears, `over` at the end.
    void Burst(Scope& scope, Action revealed, Action over);
    /// Shows how the burst leaves it, without the animation.
    void ShowOpen();

private:
    void OnCreate() override;
    void Click();
    void Reveal(Scope& scope);
    void ShowGlow();

    View<Com_ListCard> card{this, "card"};
    View<Node> ball{this, "ball"}, GO_New{this, "GO_New"};
    View<Image> boom{this, "boom"}, front{this, "front"}, Img_Glow{this, "Img_Glow"}, Img_Aura{this, "Img_Aura"};
    CardViewData info_;
    Action burst_;
    /// A ball takes no taps before it has been laid out for the first time.
    bool canClick_ = false, closed_ = false;
};

} // namespace game
