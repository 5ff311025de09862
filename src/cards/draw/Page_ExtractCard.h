#pragma once
#include "cards/draw/Com_ExtractCardTap.h"

namespace game {

/// The open pools side by side, one on the screen at a time.
class Page_ExtractCard final : public UIBase {
public:
    /// The pool to show when the page opens. For one that is not open it shows the first.
    void Refresh(int defaultPoolId) { defaultPoolId_ = defaultPoolId; }

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;
    void OnCloseUI() override;

    void StopTaps();
    /// Lets no draw be tapped for a moment: another one has come to lie under the finger of who was about to pay.
    void Rest();
    void Move(int step);
    void Select(int index);

    Strip<Com_ExtractCardTap> taps_{this, "Rect_Content"};
    View<Node> GO_left{this, "GO_left"}, GO_right{this, "GO_right"};
    std::vector<CardPoolPtr> pools_;
    int index_ = 0, defaultPoolId_ = 0;
    Tween slide_;
    /// Whether other pools have moved into sight by themselves since the last answer to a draw.
    bool replaced_ = false;
    Scope rest_;
};

} // namespace game
