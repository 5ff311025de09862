/*
 * Connects the buttons for speed, automatic play and pause with the saved preferences, the battle
 * board and the clock. Both button types keep a state, redraw when it changes and pass it to a
 * callback, and their Init calls that callback at once, so saved settings take effect while the
 * controls are being created. Speed and pause reach the clock through two methods that combine the
 * button's state with the in-charge flag. They can therefore be called again whenever either side
 * changes.
 */
#include "battle_ui/hud/Com_BattleControls.h"

#include "battle/BattleClock.h"
#include "battle/BattleDataBorad.h"
#include "battle/BattleEvents.h"
#include "battle/server/BattleNetManager.h"
#include "battle_ui/hud/HudAssets.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "battle_ui/model/FightPreferences.h"
#include "common/model/ModelManager.h"
#include "framework/util/PlayerPreferences.h"

namespace game {
namespace {

constexpr std::array kSpeeds{1.5f, 2.f, 4.f};
constexpr int kSpeedSteps = kSpeeds.size();

} // namespace

ENGINE_COMPONENT(Com_SpeedButton);
ENGINE_COMPONENT(Com_SelectButton);
ENGINE_COMPONENT(Com_BattleControls);

// --- Com_SpeedButton -------------------------------------------------------------------------------------------------

void Com_SpeedButton::Init(int state, std::function<void(int)> callback) {
    // A saved step outside the range is pulled in, for example 7 to 2. The state is set directly
    // and not through SetState, so that the first drawing and callback happen whatever the value
    // is.
    state_ = std::clamp(state, 0, kSpeedSteps - 1);
    onStateChange_ = std::move(callback);
    Tap(Owner(), kPlain, [this] { Step(); });
    ChangeState();
}

void Com_SpeedButton::SetState(int state) {
    state = std::clamp(state, 0, kSpeedSteps - 1);
    // The exchange hands back the old state, so setting the same step again neither redraws nor
    // calls back.
    if (std::exchange(state_, state) != state) ChangeState();
}

// Before Init the state is -1, which counts as the first step here.
float Com_SpeedButton::Speed() const { return kSpeeds[std::max(state_, 0)]; }

void Com_SpeedButton::Step() {
    // While SPEED_UP is closed two steps are usable and taps go 0, 1, 0; once it is open they go
    // 0, 1, 2, 0.
    const int usable = ModelManager::Instance().Check(pb::SPEED_UP, false) ? kSpeedSteps : kSpeedSteps - 1;
    SetState(state_ + 1 < usable ? state_ + 1 : 0);
}

void Com_SpeedButton::ChangeState() {
    ShowSprite(icon, kBattleAtlas, Format("09_speed{0}", state_ + 1));
    Txt_Speed->SetText(Format("×{0}", Speed()));
    if (onStateChange_) onStateChange_(state_);
}

// --- Com_SelectButton ------------------------------------------------------------------------------------------------

void Com_SelectButton::Init(bool flag, std::function<void(bool)> callback) {
    flag_ = flag;
    onStateChange_ = std::move(callback);
    Tap(Owner(), kPlain, [this] { SetState(!flag_); });
    ChangeState();
}

void Com_SelectButton::SetState(bool flag) {
    if (std::exchange(flag_, flag) != flag) ChangeState();
}

void Com_SelectButton::ChangeState() {
    select->SetActive(flag_);
    unselect->SetActive(!flag_);
    if (onStateChange_) onStateChange_(flag_);
}

// --- Com_BattleControls ----------------------------------------------------------------------------------------------

void Com_BattleControls::SetInCharge(bool inCharge) {
    inCharge_ = inCharge;
    ApplySpeed();
    ApplyPause();
}

void Com_BattleControls::OnCreate() {
    // Has to come before InitAuto, which reads the operation saved here and so starts with
    // automatic play on.
    if (BattleContinuousfighting::Instance().IsFighting()) {
        MiscUtil::SetInt(FightPreferences::kOperation, static_cast<int>(eBattleOperation::Auto));
        MiscUtil::SetFloat(FightPreferences::kSpeed, kSpeeds.front());
    }
    InitMultiple();
    InitAuto();
    InitPause();
}

void Com_BattleControls::InitMultiple() {
    multiple->Init(MiscUtil::GetInt(FightPreferences::kSpeedStep, 0), [this](int step) {
        MiscUtil::SetInt(FightPreferences::kSpeedStep, step);
        // CurTime holds the chosen speed factor, not a time. The button has already taken its new
        // step when this callback runs, so Speed() gives the new value.
        Board().CurTime = multiple->Speed();
        ApplySpeed();
    });
}

void Com_BattleControls::InitAuto() {
    using enum eBattleOperation;
    // With nothing saved the fight starts in manual mode.
    autoFight->Init(MiscUtil::GetInt(FightPreferences::kOperation, static_cast<int>(Manual)) == static_cast<int>(Auto),
                    [](bool on) {
                        Board().CurOperation = on ? Auto : Manual;
                        MiscUtil::SetInt(FightPreferences::kOperation, static_cast<int>(Board().CurOperation));
                        // Also posted during creation when automatic play was saved as on.
                        // Switching it off posts nothing and only changes the board.
                        if (on) PostBattleEvent(msg::MgrToState_AutoFight);
                    });
}

void Com_BattleControls::InitPause() {
    // The first callback, with false, hides the menu and releases the clock's pause.
    pause->Init(false, [this](bool on) {
        GO_Tool->SetActive(on);
        ApplyPause();
    });
    // Resume goes through the switch, so the button's look, the menu and the clock change
    // together.
    Tap(GO_Continue, [this] { Resume(); });
    Tap(GO_ToolClose, [] { BattleNetManager::Instance().SendNotifyExitBattle(); });

    auto& application = EventManagerEx::Instance();
    // A lost connection opens the pause menu, but only while these controls are in charge. The
    // reconnection closes the menu whoever opened it, and does nothing if it is already closed.
    WhileAlive().Listen(application, msg::Mgr_SOCKET_SERVER_FAIL, [this] {
        if (inCharge_) pause->SetState(true);
    });
    WhileAlive().Listen(application, msg::Mgr_SOCKET_RECONECT_SUCCESS_IN_BATTLE, [this] { Resume(); });
}

// Out of charge the clock runs at 1, while CurTime keeps the player's choice for when charge
// returns.
void Com_BattleControls::ApplySpeed() const { BattleClock::Instance().SetSpeed(inCharge_ ? Board().CurTime : 1); }

void Com_BattleControls::ApplyPause() const {
    constexpr auto kHolder = BattleClock::Holder::PauseMenu;
    auto& clock = BattleClock::Instance();
    // Losing charge with the menu open lets the clock run on without touching the switch, so
    // regaining charge pauses it again.
    inCharge_ && pause->IsOn() ? clock.Pause(kHolder) : clock.Resume(kHolder);
}

} // namespace game
