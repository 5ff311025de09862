#pragma once
#include "battle_ui/hud/BossInfo.h"
#include "battle_ui/hud/ModleHeadData.h"

namespace game {

/// Keeps a head anchor for each unit and the panel for the boss, and passes the events of the fight on to them.
class Com_UnitHeads final : public UIBase {
public:
    /// Set by the page, which shows the tip: the player has tapped the icons of these buffs.
    std::function<void(const std::vector<int>& buffIds, Vec2 screenPoint, Vec2 offset)> OnBuffsTapped;

    /// Gives the unit its anchor, unless it has one.
    void AddHead(const EntityTemplateEx& unit);

private:
    void OnCreate() override;
    /// Returns the anchor of a unit. Absent while the unit has none.
    Ref<ModleHeadData> HeadOf(const EntityTemplateEx& unit) const;
    void ListenToBuffs();
    void InitEnemyHp(const std::vector<EnemyDataEx*>& wave);
    void UpdateEnemyHp(int pos);
    void ShowOverlays(bool shown);
    /// Returns the icons in the boss panel or on the head anchor. Null when the unit has neither.
    BuffIconController* IconsOf(const EntityTemplateEx* unit) const;
    void OpenBuffTip(const EntityTemplateEx* unit, Vec2 screenPoint, Vec2 offset);

    View<Node> Tran_BuffIcon{this, "Tran_BuffIcon"};
    View<BossInfo> bossInfo{this, "uAuto_GO_Boss"};
    std::vector<Ref<ModleHeadData>> heads_;
};

} // namespace game
