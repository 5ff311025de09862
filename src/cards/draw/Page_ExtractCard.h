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
    void Move(int step);
    void Select(int index);

    Strip<Com_ExtractCardTap> taps_{this, "Rect_Content"};
    View<Node> GO_left{this, "GO_left"}, GO_right{this, "GO_right"};
    std::vector<CardPoolPtr> pools_;
    int index_ = 0, defaultPoolId_ = 0;
    Tween slide_;
};

} // namespace game
