#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Covers everything while the platform works on a payment. It outlasts a switch of scenes, but not the log-out.
class Page_SDKPayMask final : public UIBase {
public:
    /// Takes "flag;seconds;message". With the flag 1 the mask stays after the seconds. A text without ";" is ignored.
    void OnSDKPayMask(std::string_view text);

private:
    void SetDefaultParam() override;
    void OnOpenUI() override;
    void OnFrame() override;
    void CountDown(float elapsed);

    View<Node> GO_CountDown{this, "GO_CountDown"};
    View<Text> Txt_CountDown{this, "Txt_CountDown"}, Txt_Info{this, "Txt_Info"};
    float countDown_ = 0;
    bool countDownShow_ = false;
};

} // namespace game
