#pragma once
#include "framework/base/MonoSingleton.h"

namespace game {

/// Keys for filming and trying out fights, which only builds for development know: Q hides the interface, and then 1
/// and 2 play the skills of the first card.
class BattleTest final : public GlobalMonoSingleton<BattleTest> {
public:
    static constexpr std::string_view kHideUI = "BattleTest_EnterKey_Q"; // with IsHideBattleUI
    static constexpr std::string_view kFirstCardUp = "BattleTest_FirstCard_Up";
    static constexpr std::string_view kFirstCardDown = "BattleTest_FirstCard_Down";

    bool IsHideBattleUI = false;
    bool IsStart = false;

    /// Switches the keys on when the constant "F1" is 1.
    void InitBattleTest();
    void Release() { IsStart = false; }

    void OnFrame() override;
};

} // namespace game
