/*
 * Shows a message with one or two buttons, and runs the action of the tapped one after the box is
 * gone.
 */
#include "ui/dialogs/DialogTip.h"

namespace game {

ENGINE_COMPONENT(DialogTip);

void DialogTip::ShowTip(std::string text, Action onSure, Action onCancle) {
    onSure_ = std::move(onSure);
    onCancle_ = std::move(onCancle);
    Active(true);
    info->SetText(std::move(text));
    cancle->SetActive(static_cast<bool>(onCancle_));
    // Alone the button stands at x = 0, and beside the second one at -300.
    sure->SetAnchoredPosition({onCancle_ ? -300.f : 0.f, 100});
}

void DialogTip::OnCreate() {
    Tap(sure, kPlain, [this] { OnClickSure(); });
    Tap(cancle, kPlain, [this] { OnClickCancle(); });
}

void DialogTip::Answer(Action chosen) {
    // Cleared before anything runs, so a second tap finds no action. `chosen` is a copy and
    // outlives this, and it may call ShowTip without losing the new actions.
    onSure_ = onCancle_ = {};
    Dismiss();
    if (chosen) chosen();
}

} // namespace game
