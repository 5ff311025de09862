#pragma once
#include <string>

#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The message box of the log-in and the connection, above all pages and masks. A later message takes the place of one
/// that is shown. Each action runs at most once, after the box has closed.
class Page_DialogTip final : public UIBase {
public:
    /// Without `onCancle` there is no second button.
    static void Show(std::string text, Action onSure, Action onCancle);
    /// The second button only closes.
    static void Show(std::string text, Action onSure, std::same_as<bool> auto showCancle) {
        Show(std::move(text), std::move(onSure), OnlyClosing(showCancle));
    }
    /// The same two on the open page.
    void ShowTip(std::string text, Action onSure, Action onCancle);
    void ShowTip(std::string text, Action onSure, std::same_as<bool> auto showCancle) {
        ShowTip(std::move(text), std::move(onSure), OnlyClosing(showCancle));
    }

    void OnClickSure() { Answer(onSure_); }
    void OnClickCancle() { Answer(onCancle_); }

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::TopUI); }

private:
    static Action OnlyClosing(bool shown) {
        return shown ? [] {} : Action();
    }
    void Answer(Action chosen);

    View<Text> info{this, "info"};
    View<Node> sure{this, "sure"}, cancle{this, "cancle"};
    Action onSure_, onCancle_;
};

} // namespace game
