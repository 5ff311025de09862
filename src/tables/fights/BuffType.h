#pragma once
#include <span>
#include <string_view>
#include <utility>

namespace game {

/// What a buff does. The table of buffs names these, so they stay as they are spelled.
// clang-format off
enum class BuffType {
    /// Dispels other buffs.
    None = 0,
    // Each of these changes the attribute that has its name and number.
    DP = 2, MaxHP = 3, Hit = 4, CP = 8, BoostAtkEnhance = 10, NerfResist = 11, ReduceInjury = 13,
    IncreaseAddDamage = 14, ReduceAddDamage = 15, IncreaseBoostInjury = 16, ReduceBoostInjury = 17,
    IncreaseNerfHit = 18, APUp = 19, IncreaseNerfResist = 20, AtkEnhance = 21, IncreaseRestraintInjury = 22,
    ReduceRestraintInjury = 23, HP = 24, HPP = 25, InitApAdd = 26, PhysicalAdd = 27, PlayerExpAdd = 28, CardExpAdd = 29,
    CardStrenghthenAdd = 30, CardStrenghthenSucessRatio = 31, GoldDropAdd = 32, RoleLikingItemEffectAdd = 33,
    CardLikingItemEffectAdd = 34, ItemDropAdd = 35, EquipDropAdd = 36, IncreaseSkillInjury = 37, CurAp = 38, MaxAp = 39,
    // These have rules of their own, also where an attribute has the same name.
    APRecovery = 40, ChangeHP = 41, ChangeHit = 42, MustHit = 43, IncreaseInjury = 44, BuffReduceInjury = 45,
    Boost = 46, APP = 47, AP = 48, DPP = 49, Ev = 50, Stun = 51, Expose = 52, IncreaseCooldownTime = 53,
    WeakElemix = 54, SuperArmor = 55, Break = 56, APDamage = 57, Double = 58, Shield = 59, Brand = 60,
    IncreaseDamage = 61, IncreaseDamageExecute = 62, IncreaseFireDamage = 63, IncreaseWindDamage = 64,
    IncreaseWaterDamage = 65, IncreaseEarthDamage = 66, StrengthenPosion = 67, StrengthenShieldDamage = 68,
    ForbidCure = 69, TailWind = 70, Rush = 71, SummonIncreaseInjury = 72, SummonReduceInjury = 73, ShieldEffect = 74,
    ImmunityBuff = 75, BuffAddDuration = 76, SuitSpoison = 77, SummonExit = 78, Tearing = 79, Crystal = 80,
};
// clang-format on

std::span<const std::pair<std::string_view, BuffType>> EnumNames(BuffType);

} // namespace game
