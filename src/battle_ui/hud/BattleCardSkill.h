#pragma once
#include "battle/BattleTypes.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// One of the two skill buttons of a card. A short press fires its skill, a long one asks for its tip.
class BattleCardSkill final : public UIBase {
public:
    // Set by the card item.
    Action OnFire;
    std::function<void(Vec2 screenPoint)> OnShowTip;
    Action OnHideTip;

    /// Shows the skill, or hides the button when there is none.
    void Init(const SkillDataEx* skill);
    void SetCost(int ap) { value->SetText(ToText(ap)); }
    void SetState(bool usable, bool boosted);
    bool Usable() const { return curState_; }
    /// Plays the flash of a skill that was fired.
    void PlayTouch(bool boosted);

private:
    void OnCreate() override;
    void Release(const PointerEvent& event);
    void CancelPress();

    View<Image> normal{this, "normal"}, icon{this, "icon"}, touch{this, "touch"};
    View<Node> border{this, "border"};
    View<Text> value{this, "value"};
    bool curState_ = false, isPress_ = false;
    Scope flash_;
};

/// One letter of the label of a boosted card. The letters are siblings, and light up one after the other.
class BoostChar final : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override { motion_.End(); }

private:
    void Play();

    View<Text> ch{this, "ch"};
    Scope motion_;
};

} // namespace game
