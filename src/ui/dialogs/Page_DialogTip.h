#pragma once
#include <string>

#include "ui/dialogs/DialogTip.h"

namespace game {

/// The message box of the log-in and the connection, above all pages and masks. A later message takes the place of one
/// that is shown. Each action runs at most once, after the box has closed.
class Page_DialogTip final : public DialogTip {
public:
    /// Shows the box. It has a second button only when there is an `onCancle`.
    static void Show(std::string text, Action onSure, Action onCancle);
    /// The second button only closes.
    static void Show(std::string text, Action onSure, std::same_as<bool> auto showCancle) {
        Show(std::move(text), std::move(onSure), OnlyClosing(showCancle));
    }
    /// These two change the box that is open.
    using DialogTip::ShowTip;
    void ShowTip(std::string text, Action onSure, std::same_as<bool> auto showCancle) {
        ShowTip(std::move(text), std::move(onSure), OnlyClosing(showCancle));
    }

private:
    static Action OnlyClosing(bool shown) {
        return shown ? [] {} : Action();
    }
    void Dismiss() override { Close(); }
};

} // namespace game
