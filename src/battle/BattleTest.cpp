/*
 * Polls the keyboard each frame and turns key presses into events, once InitBattleTest has
 * switched it on.
 */
#include "battle/BattleTest.h"

#include "battle/BattleDataBorad.h"
#include "battle/BattleEvents.h"
#include "engine/input/Keyboard.h"

namespace game {

ENGINE_COMPONENT(BattleTest);

void BattleTest::InitBattleTest() {
    IsHideBattleUI = false;
    // A missing constant compares unequal to 1, so the keys stay off.
    IsStart = BattleConstant<int>("F1") == 1;
}

void BattleTest::OnFrame() {
    if (!IsStart) return;
    const auto& keys = Keyboard::Get();
    if (keys.WentDown('q')) {
        IsHideBattleUI = !IsHideBattleUI;
        PostBattleEvent(kHideUI, IsHideBattleUI);
    }
    // The card keys need both a hidden interface and manual play.
    if (!IsHideBattleUI || Board().CurOperation != eBattleOperation::Manual) return;
    if (keys.WentDown('1')) PostBattleEvent(kFirstCardUp);
    if (keys.WentDown('2')) PostBattleEvent(kFirstCardDown);
}

} // namespace game
