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

/// Shows the toasts of DialogTipsMgr. Each stays for a second and then fades for half a second. A fourth one pushes out
/// the oldest. The page closes after the last one.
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
    /// The toasts on the screen, the oldest first, and the parts that can show the next ones.
    std::deque<Ref<Com_HurryTemplate>> shown_, idle_;
};

} // namespace game
