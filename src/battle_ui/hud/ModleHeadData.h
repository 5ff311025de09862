#pragma once
#include "battle_ui/hud/BuffIcons.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The small health bar of an enemy that has no boss panel.
class EnemyHpData final : public Component, public OwnsWidgets {
public:
    /// Draws the shown health of the enemy.
    void SetHpData(const EntityTemplateEx& enemy);

private:
    View<Node> bar{this, "bar"};
    View<Text> hp{this, "hp"};
    View<Image> atkElemix{this, "atkElemix"};
};

/// The head anchor of a unit. It follows the model over the screen, and carries its health bar, buff icons and numbers.
class ModleHeadData final : public UIBase {
public:
    /// The boss of the panel has only its numbers here.
    void InitHeadIcon(const EntityTemplateEx& unit, bool hasPanel);

    const EntityTemplateEx& Unit() const { return *curEntity_; }
    BuffIconController& Icons() const { return *BuffIcon; }
    Ref<Node> TapArea() const { return HpAndBuff; }

    /// Redraws the bar, which goes when no health is left.
    void FreshHp();
    /// Hides bar and icons for good.
    void OnDeath() { HpAndBuff->SetActive(false); }
    /// Hides bar and icons while a skill has the stage.
    void ShowOverlays(bool shown) { HpAndBuff->SetLocalScale(shown ? 1.f : 0.f); }

    void OnLateFrame() override;

private:
    void FindModel();

    View<Node> HpAndBuff{this, "HpAndBuff"}, HurtBg{this, "HurtBg"};
    View<EnemyHpData> HpBar{this, "HpBar"};
    View<BuffIconController> BuffIcon{this, "BuffIcon"};
    const EntityTemplateEx* curEntity_ = nullptr;
    Ref<Node> modleWorldTrans_;
    float yoffset_ = 0;
};

} // namespace game
