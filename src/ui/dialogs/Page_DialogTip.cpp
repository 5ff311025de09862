#include "ui/dialogs/Page_DialogTip.h"

#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_DialogTip);

void Page_DialogTip::Show(std::string text, Action onSure, Action onCancle) {
    UIManagerEx::Instance().OpenUI<Page_DialogTip>([=](auto& page) { page.ShowTip(text, onSure, onCancle); });
}

void Page_DialogTip::ShowTip(std::string text, Action onSure, Action onCancle) {
    onSure_ = std::move(onSure);
    onCancle_ = std::move(onCancle);
    info->SetText(std::move(text));
    cancle->SetActive(static_cast<bool>(onCancle_));
    sure->SetAnchoredPosition({onCancle_ ? -300.f : 0.f, 100});
}

void Page_DialogTip::OnCreate() {
    PlainTap(sure, [this] { OnClickSure(); });
    PlainTap(cancle, [this] { OnClickCancle(); });
}

void Page_DialogTip::Answer(Action chosen) {
    onSure_ = onCancle_ = {};
    Close();
    if (chosen) chosen();
}

} // namespace game
