#pragma once
#include "battle/BattleTypes.h"

namespace game {

/// The attributes of a unit as a plain record. Fights do not use it; they keep attributes in EntityTemplateEx.
struct AttributeBaseData {
    int ID{};
    float BaseAP{}, BaseDP{};
    float APP = 1, DPP = 1;
    float AP{}, DP{}, MaxHP{}, HP{}, Pos{}, Hit{}, Ev{}, Crit{}, CriticalDamage{};
    int Lv{}, TargetCnt{};
    float SkillDamage{};
    eCamp Camp = eCamp::Player;
    float CP{}, BoostAtkEnhance{}, Boost{}, ZXCNCombo{}, ZXCNComboTime{}, CooldownTime{};
};

} // namespace game
