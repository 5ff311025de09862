#pragma once
#include <string>

#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A message box that only hides when it is answered, and stays with who opened it. The game's own is Page_DialogTip.
class DialogTip : public UIBase {
public:
    /// Shows the box. It has a second button only when there is an `onCancle`. Each action runs at most once.
    void ShowTip(std::string text, Action onSure, Action onCancle);

    void OnClickSure() { Answer(onSure_); }
    void OnClickCancle() { Answer(onCancle_); }

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::TopUI); }

private:
    /// Takes the box away, before the action runs.
    virtual void Dismiss() { Active(false); }
    void Answer(Action chosen);

    View<Text> info{this, "info"};
    View<Node> sure{this, "sure"}, cancle{this, "cancle"};
    Action onSure_, onCancle_;
};

} // namespace game
