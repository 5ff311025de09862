/*
 * Connects the payment ports to a mask page and runs its countdown. One port opens the mask, the
 * other passes a text to it if it is open. OnSDKPayMask reads the text and sets the time, then
 * OnFrame takes the unscaled frame time off it until the mask closes or holds.
 */
#include "shop/stores/Page_SDKPayMask.h"

#include <cmath>

#include "engine/Engine.h"
#include "framework/base/AtStart.h"
#include "net/platform/PayPorts.h"
#include "net/platform/QXBridge.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_SDKPayMask);

namespace {

const AtStart kConnectPayMask([] {
    openPayMask.Set([] { UIManagerEx::Instance().TryOpenUI<Page_SDKPayMask>(); });
    tellPayMask.Set([](const std::string& text) {
        if (const auto mask = UIManagerEx::Instance().GetUI<Page_SDKPayMask>(); mask && mask->IsOpen())
            mask->OnSDKPayMask(text);
    });
});

} // namespace

void Page_SDKPayMask::OnSDKPayMask(std::string_view text) {
    const size_t flagEnd = text.find(';');
    if (flagEnd == text.npos) return;
    // For "0;5;Wait" the rest is "5;Wait": the mask shows 5 and Wait, and closes after 5 seconds.
    const std::string_view rest = text.substr(flagEnd + 1);
    const size_t secondsEnd = rest.find(';');
    const float seconds = ParseNumber<float>(rest.substr(0, secondsEnd)).value_or(0);
    countDownShow_ = text.substr(0, flagEnd) == "1";
    // A NaN would pass the test below and an infinity would never run down, so both become 0.
    countDown_ = std::isfinite(seconds) ? seconds : 0;
    if (countDown_ <= 0 && !countDownShow_) return Close();

    Txt_CountDown->SetText("");
    Txt_Info->SetText(std::string(secondsEnd == rest.npos ? "" : rest.substr(secondsEnd + 1)));
    GO_CountDown->SetActive(true);
    CountDown(0);
}

void Page_SDKPayMask::SetDefaultParam() {
    SetUIType(eUIType::MaskUI);
    mIsMaskUI = true;
    isSwichSceneDestroy = false;
}

void Page_SDKPayMask::OnOpenUI() {
    UIBase::OnOpenUI();
    countDown_ = 0;
    countDownShow_ = false;
    GO_CountDown->SetActive(false);
}

void Page_SDKPayMask::OnFrame() {
    if (IsOpen()) CountDown(Engine::Get().UnscaledDeltaTime());
}

void Page_SDKPayMask::CountDown(float elapsed) {
    if (countDown_ <= 0) return;
    countDown_ -= elapsed;
    // Rounding up shows 5 for 4.2 left, so 0 never appears. With the flag 1 the last number stays.
    if (countDown_ > 0) return Txt_CountDown->SetText(fmt::format("{:.0f}", std::ceil(countDown_)));
    if (!countDownShow_) Close();
}

} // namespace game
