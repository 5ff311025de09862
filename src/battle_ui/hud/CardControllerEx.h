#pragma once
#include "battle_ui/hud/BattleCardSkill.h"

namespace game {

class Com_CardBar;

enum class CardControllerState { NONE, OPEN, CLOSE };

/// A card of the card bar: its portrait and its two skill buttons. It fires at most one skill in a turn.
class CardControllerEx final : public UIBase {
public:
    /// The state that was asked for last, and the one that its movement has reached.
    CardControllerState ShowState = CardControllerState::NONE, IsShow = CardControllerState::NONE;
    /// The player has fired one of its skills in this turn.
    bool IsUse = false;

    /// Shows a card. The item begins closed.
    void InitData(CardDataEx& card, Com_CardBar& bar);
    CardDataEx& CardData() const { return *cardData_; }

    /// Slides up or down. With `fresh` the end of the movement begins or ends the turn of the card.
    void PlayState(bool show, float speed, bool fresh);
    /// Fires the upper or the lower skill, or tells the player why that can't be done.
    void OnEndDrag(bool up);

    /// These redraw a part of the card: which skills can be used, their costs, and the mark that an enemy is weak to
    /// the card.
    void UpdateAp();
    void FreshAp();
    void UpdateWeakElement();

private:
    BattleCardSkill& Button(bool up) const { return up ? *upSkill : *downSkill; }
    void InitButton(bool up);
    void OnShowEnd(bool fresh);
    void OnHideEnd(bool fresh);
    void PrepareFight();
    void StopFight();

    bool CanUse(bool up) const;
    void UpdateSkillState();
    void SetHeadState(bool usable);
    void SetBoost(bool flag);
    void Fire(SkillDataEx& skill, bool up);

    View<Node> body{this, "body"};
    View<BattleCardSkill> upSkill{this, "upSkill"}, downSkill{this, "downSkill"};
    View<Image> portrait{this, "portrait"}, element{this, "element"}, boostBirth{this, "boostBirth"};
    View<Text> atkValue{this, "atkValue"};
    View<Node> weakElement{this, "weakElement"}, boostHeadBoder{this, "boostHeadBoder"};
    CardDataEx* cardData_ = nullptr;
    Com_CardBar* bar_ = nullptr;
    /// Whether the card's turn has begun and it has not acted yet.
    bool useFlag_ = false;
    /// The effect with which a boost appears was played in this turn.
    bool boostAnnounced_ = false;
    Scope movement_, birth_;
};

} // namespace game
