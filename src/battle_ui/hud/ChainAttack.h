#pragma once
#include <deque>

#include "battle/BattleTypes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "ui/pages/UIBase.h"

namespace game {

struct CardCSVDataInfo;

/// One entry of the strip: a card, and the card that strikes after it.
class LinkageAttack final : public UIBase {
public:
    /// Slides in and stays for a moment. `onFade` is called when it begins to go, `onComplete` when it is gone.
    void Play(const CardCSVDataInfo& triggerCard, const CardCSVDataInfo& targetCard, Action onFade, Action onComplete);

private:
    View<FadeGroup> canvasGroup{this, "canvasGroup"};
    View<Image> trigger{this, "trigger"}, target{this, "target"};
};

/// The strip that announces a chain of support skills. It answers BuffToUI_SupportSkillAnim with MgrToData_CutinUIEnd.
class ChainAttack final : public UIBase {
public:
    /// Adds an entry below those that are still shown, and calls back when it has gone.
    void Show(const CardCSVDataInfo& trigger, const CardCSVDataInfo& target, Action done = {});

private:
    void OnCreate() override;
    void PlaySupportAnim(SkillDataEx& skill);
    void BringInBackground();
    void StackEntries();
    void OnFade();

    View<Image> bg{this, "bg"};
    View<Node> root{this, "root"};
    /// The oldest first.
    std::deque<Ref<LinkageAttack>> linkageAttacks_;
    Tween background_;
};

} // namespace game
