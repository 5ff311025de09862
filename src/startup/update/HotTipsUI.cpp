/*
 * Leads through the question before a download: ShowTips keeps the size as text and opens the
 * dialog, the first button looks at the network, and Proceed closes the dialog and calls back. On
 * a carrier's network it takes the second button to get there.
 */
#include "startup/update/HotTipsUI.h"

#include "engine/device/Device.h"
#include "framework/input/EventTriggerListener.h"
#include "startup/update/LocalTextAsset.h"

namespace game {

ENGINE_COMPONENT(HotTipsUI);

void HotTipsUI::ShowTips(int kb) {
    totalSize_ = changebyte(kb);
    if (kb <= 0) return Proceed();
    bg->SetActive(true);
    Txt_Desc->SetText(EarlyText("ui_hottips_update_size", totalSize_));
}

void HotTipsUI::CheckNetwork() {
    const auto network = Device::Get().NetworkKind();
    Btn_sure->SetActive(true);
    Btn_sure1->SetActive(network != Network::None);
    switch (network) {
        case Network::Local:
            Txt_Desc->SetText(EarlyText("ui_hottips_update_size", totalSize_));
            return Proceed();
        case Network::Carrier:
            return Txt_Desc->SetText(EarlyText("ui_hottips_update_size1", totalSize_));
        case Network::None:
            Txt_Desc->SetText(EarlyText("ui_hottips_network_error"));
            return bg->SetActive(true);
    }
}

void HotTipsUI::Init_Down(int total_size) {
    UI_Loading->SetActive(true);
    totalSize_ = changebyte(total_size);
}

void HotTipsUI::SetProcess(float process, int curdownSize) {
    slider_->SetValue(process);
    Txt_Process->SetText(Format("{0}/{1}", changebyte(curdownSize), totalSize_));
}

// Whole division drops the rest: 1023 gives "1023KB", 1024 gives "1MB", and so does 2047.
std::string HotTipsUI::changebyte(int kb) {
    if (kb == 0) return "0";
    const int mb = kb / 1024;
    return mb == 0 ? Format("{0}KB", kb) : Format("{0}MB", mb);
}

void HotTipsUI::OnWake() {
    Txt_sure->SetText(EarlyText("ui_hottips_sure_btn"));
    Btn_sure1->SetActive(false);
    bg->SetActive(false);
    EventTriggerListener::Get(*Btn_sure)->onClick.Add(Ref(this), [this](const auto&) { CheckNetwork(); });
    EventTriggerListener::Get(*Btn_sure1)->onClick.Add(Ref(this), [this](const auto&) { Proceed(); });
}

void HotTipsUI::Proceed() {
    bg->SetActive(false);
    // Calls a copy, so that a callback that sets another one by Init, or destroys this component,
    // doesn't destroy the function that is still running.
    if (const auto callback = callback_) callback();
}

} // namespace game
