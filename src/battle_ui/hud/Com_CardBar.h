#pragma once
#include <map>

#include "battle_ui/hud/BattleTips.h"
#include "battle_ui/hud/CardControllerEx.h"

namespace game {

/// The cards along the lower edge, from which the player fires skills, and the tip that they share.
class Com_CardBar final : public UIBase {
public:
    /// Adds an item for each card of the fight and slides them in. `halfway` is called when the first three are in.
    void Build(Action halfway);
    /// Adds a closed item in the next slot. The tutorial lends cards this way.
    Ref<CardControllerEx> AddCardController(CardDataEx& card);
    /// Returns an absent reference when no card has this position.
    Ref<CardControllerEx> ItemAt(int pos) const;

    /// See BattleView::ShowCards.
    void ShowCards(bool shown, float speed, bool fresh);
    /// Redraws which skills can be used.
    void UpdateAp();

    void ShowTip(const SkillDataEx& skill, Vec2 screenPoint);
    void HideTip() { tips->Active(false); }

    void OnLateFrame() override;

private:
    void OnCreate() override;
    void SlideIn(Action halfway);
    void ForEach(void (CardControllerEx::*operation)());

    View<Node> Tran_CardList{this, "Tran_CardList"};
    View<Com_BattleSkillTips> tips{this, "GO_SkillTips"};
    /// The items by the position of their card.
    std::map<int, Ref<CardControllerEx>> items_;
    /// A skill that plays alone has sent the bar away in the middle of a turn.
    bool hiddenBySkill_ = false;
    /// The cards were last told that their turn has ended, not that it has begun.
    bool turnEnded_ = false;
};

} // namespace game
