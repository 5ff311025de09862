#pragma once
#include <span>
#include <string_view>
#include <utility>

namespace game {

/// The attributes of a unit. Formulas name them, so they stay as they are spelled.
// clang-format off
enum class BattleProperty {
    // These have the numbers of pb::Property.
    PROPERTY_DEFAULT = 0, AP = 1, DP = 2, MaxHP = 3, Hit = 4, Ev = 5, APP = 6, DPP = 7, CP = 8, Boost = 9,
    BoostAtkEnhance = 10, NerfResist = 11, IncreaseInjury = 12, ReduceInjury = 13, IncreaseAddDamage = 14,
    ReduceAddDamage = 15, IncreaseBoostInjury = 16, ReduceBoostInjury = 17, IncreaseNerfHit = 18, APUp = 19,
    IncreaseNerfResist = 20, AtkEnhance = 21, IncreaseRestraintInjury = 22, ReduceRestraintInjury = 23, HP = 24,
    HPP = 25, InitApAdd = 26, PhysicalAdd = 27, PlayerExpAdd = 28, CardExpAdd = 29, CardStrenghthenAdd = 30,
    CardStrenghthenSucessRatio = 31, GoldDropAdd = 32, RoleLikingItemEffectAdd = 33, CardLikingItemEffectAdd = 34,
    ItemDropAdd = 35, EquipDropAdd = 36, IncreaseSkillInjury = 37, CurAp = 38, MaxAp = 39,
    // Only fights know these.
    ReduceDamage = 100, IncreaseDamage = 101, ReduceBoostDamage = 102, IncreaseBoostDamage = 103,
    ReduceRestraintDamage = 104, IncreaseRestraintDamage = 105, ReduceNerfHit = 106, ReduceNerfResist = 107,
    IncreaseFireDamage = 108, IncreaseWaterDamage = 109, IncreaseEarthDamage = 110, IncreaseWindDamage = 111,
    APDamage = 112, MustHit = 113, Brand = 114, Damage = 115, PosionDamagePer = 116, IncreaseDamageExecute = 117,
    ShieldDPP = 118, ComBoReduceInjury = 119, ShildReduceInjury = 120, ComBoIncreaseInjury = 121,
    ApCostIncreaseInjury = 122, BuffIncreaseInjury = 123, PassiveApp1 = 124, PassiveApp2 = 125,
    SummonIncreaseInjury = 126, SummonReduceInjury = 127, ShieldIncreaseInjury = 128, PassiveDpp1 = 129,
    PassiveDpp2 = 130, Tearing = 131,
};
// clang-format on
inline constexpr int kBattlePropertyCount = static_cast<int>(BattleProperty::Tearing) + 1;

std::span<const std::pair<std::string_view, BattleProperty>> EnumNames(BattleProperty);

/// Returns false for rates, which tables and messages give in parts of 10000.
bool IsWholeNumber(BattleProperty property);

} // namespace game
