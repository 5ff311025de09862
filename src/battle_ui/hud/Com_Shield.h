#pragma once
#include "battle_ui/hud/Com_EffectProgressBar.h"
#include "engine/ui/Canvas.h"

namespace game {

/// The bar of a shield, which is shown beside a health bar for as long as the shield holds.
class Com_Shield final : public UIBase {
public:
    /// Hides it until the next shield.
    void Init();
    void Fresh(int current, int maximum);

private:
    void OnCreate() override;
    void Appear();
    void FadeOut();

    View<FadeGroup> group{this, "group"};
    View<Com_EffectProgressBar> playerShield{this, "playerShield"};
    int curValue_ = 0, maxValue_ = 0;
    bool shown_ = false;
    Tween fade_;
};

/// A shield bar with animations of its own for rising, draining and breaking, for scenes that show a shield by itself.
class ShieldManager final : public Component, public OwnsWidgets {
public:
    /// Selects the geometry of the boss's bar.
    bool isEnemyBoss = false;

    void ShieldShow();
    /// Drains the bar from `used` to `used - taken`, both of `total`, and calls back when the marker has faded.
    void ReDuceShield(float used, float taken, float total, Action callback);
    void HideShield();

private:
    View<Image> bg{this, "bg"}, icon{this, "Tran_shield_icon"}, icon_hight{this, "Tran_shield_icon_hight"};
    View<Image> bar{this, "Img_shield_bar"};
    View<Image> bar_hight{this, "Tran_Shield_bar_hight"}, move_bar{this, "Tran_move_bar"};
    View<Node> barAnim{this, "Tran_Baranim"};
};

} // namespace game
