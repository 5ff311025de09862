#include "ui/dialogs/DialogTip.h"

namespace game {

ENGINE_COMPONENT(DialogTip);

void DialogTip::ShowTip(std::string text, Action onSure, Action onCancle) {
    onSure_ = std::move(onSure);
    onCancle_ = std::move(onCancle);
    Active(true);
    info->SetText(std::move(text));
    cancle->SetActive(static_cast<bool>(onCancle_));
    sure->SetAnchoredPosition({onCancle_ ? -300.f : 0.f, 100});
}

void DialogTip::OnCreate() {
    PlainTap(sure, [this] { Answer(onSure_); });
    PlainTap(cancle, [this] { Answer(onCancle_); });
}

void DialogTip::Answer(Action& chosen) {
    Active(false);
    if (const auto action = std::exchange(chosen, {})) action();
}

} // namespace game
