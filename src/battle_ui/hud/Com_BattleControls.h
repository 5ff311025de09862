#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Steps through the speeds of a fight. The fastest is left out until the feature SPEED_UP has opened.
class Com_SpeedButton final : public UIBase {
public:
    /// The callback gets the first step at once, and each new one.
    void Init(int state, std::function<void(int state)> callback);
    void SetState(int state);
    float Speed() const;

private:
    void Step();
    void ChangeState();

    View<Image> icon{this, "icon"};
    View<Text> Txt_Speed{this, "Txt_Speed"};
    int state_ = -1;
    std::function<void(int)> onStateChange_;
};

/// A switch with a look for on and one for off.
class Com_SelectButton final : public UIBase {
public:
    /// The callback gets the first state at once, and each new one.
    void Init(bool flag, std::function<void(bool flag)> callback);
    void SetState(bool flag);
    bool IsOn() const { return flag_; }

private:
    void ChangeState();

    View<Node> select{this, "select"}, unselect{this, "unselect"};
    bool flag_ = false;
    std::function<void(bool)> onStateChange_;
};

/// The buttons for speed, automatic play and pause, and the pause menu. Speed and automatic play are remembered for the
/// next fight.
class Com_BattleControls final : public UIBase {
public:
    /// Whether speed and pause act on the clock. While they don't, time runs normally.
    void SetInCharge(bool inCharge);
    /// Closes the pause menu.
    void Resume() { pause->SetState(false); }

private:
    void OnCreate() override;
    void InitMultiple();
    void InitAuto();
    void InitPause();
    void ApplySpeed() const;
    void ApplyPause() const;

    View<Com_SpeedButton> multiple{this, "Img_Multiple"};
    View<Com_SelectButton> autoFight{this, "Tran_AutoFight"}, pause{this, "Tran_Pause"};
    View<Node> GO_Tool{this, "GO_Tool"}, GO_Continue{this, "GO_Continue"}, GO_ToolClose{this, "GO_ToolClose"};
    bool inCharge_ = true;
};

} // namespace game
