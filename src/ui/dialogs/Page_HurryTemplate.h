#pragma once
#include <deque>
#include <string>

#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// One toast.
class Com_HurryTemplate final : public UIBase {
public:
    void SetDefaultParam() override { SetUIType(eUIType::TopUI); }

    /// Shows the text in full. Nothing of the last one goes on.
    void refreshUI(std::string text);
    /// Calls the action after one fixed step and so many seconds, in place of any that still waits.
    void DelayCall(float time, std::function<void(Ref<Com_HurryTemplate>)> action);
    void StopRoutinef() { delay_.Stop(); }
    /// Fades out.
    void Vary();

private:
    Routine OnDelayCall(float time, std::function<void(Ref<Com_HurryTemplate>)> action);

    View<Text> hurry{this, "hurry"};
    Tween fade_;
    RoutineHandle delay_;
};

/// Shows the toasts of DialogTipsMgr: each for a second, and half a second in which it fades. A fourth pushes out the
/// oldest. With the last one it closes.
class Page_HurryTemplate final : public UIBase {
public:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::TopUI); }

    void RefreshData(const Event& event) { NewHurryText(event.Data<std::string>()); }
    void NewHurryText(std::string text);
    /// Takes the oldest away.
    void RemoveHurry();

private:
    void FadeOut(Ref<Com_HurryTemplate> row);
    void Remove(Ref<Com_HurryTemplate> row);

    View<Node> Tran_HurryTemplate{this, "Tran_HurryTemplate"};
    /// The oldest first.
    std::deque<Ref<Com_HurryTemplate>> shown_, idle_;
};

} // namespace game
