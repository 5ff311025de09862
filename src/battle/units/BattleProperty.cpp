/*
 * Gives each attribute its spelled name and tells whole numbers apart from rates. Both answers
 * come from constant tables, so nothing has to be set up first. The second table decides how raw
 * values are read: EntityTemplateEx::SetDataPercent divides by 10000 whatever is not listed there.
 * A new attribute therefore needs a name in the first table, and an entry in the second if it is
 * counted in whole units.
 */
#include "battle/units/BattleProperty.h"

namespace game {

using enum BattleProperty;

// The unnamed parameter only picks the overload for this enum; its value is not read. The table is
// static, so the returned span stays valid. Look entries up by their pair and not by position: the
// numbers jump from 39 to 100, so ReduceDamage, which is 100, stands at index 40.
std::span<const std::pair<std::string_view, BattleProperty>> EnumNames(BattleProperty) {
    // clang-format off
    static constexpr std::pair<std::string_view, BattleProperty> kNames[] = {
        {"PROPERTY_DEFAULT", PROPERTY_DEFAULT}, {"AP", AP}, {"DP", DP}, {"MaxHP", MaxHP}, {"Hit", Hit}, {"Ev", Ev},
        {"APP", APP}, {"DPP", DPP}, {"CP", CP}, {"Boost", Boost}, {"BoostAtkEnhance", BoostAtkEnhance},
        {"NerfResist", NerfResist}, {"IncreaseInjury", IncreaseInjury}, {"ReduceInjury", ReduceInjury},
        {"IncreaseAddDamage", IncreaseAddDamage}, {"ReduceAddDamage", ReduceAddDamage},
        {"IncreaseBoostInjury", IncreaseBoostInjury}, {"ReduceBoostInjury", ReduceBoostInjury},
        {"IncreaseNerfHit", IncreaseNerfHit}, {"APUp", APUp}, {"IncreaseNerfResist", IncreaseNerfResist},
        {"AtkEnhance", AtkEnhance}, {"IncreaseRestraintInjury", IncreaseRestraintInjury},
        {"ReduceRestraintInjury", ReduceRestraintInjury}, {"HP", HP}, {"HPP", HPP}, {"InitApAdd", InitApAdd},
        {"PhysicalAdd", PhysicalAdd}, {"PlayerExpAdd", PlayerExpAdd}, {"CardExpAdd", CardExpAdd},
        {"CardStrenghthenAdd", CardStrenghthenAdd}, {"CardStrenghthenSucessRatio", CardStrenghthenSucessRatio},
        {"GoldDropAdd", GoldDropAdd}, {"RoleLikingItemEffectAdd", RoleLikingItemEffectAdd},
        {"CardLikingItemEffectAdd", CardLikingItemEffectAdd}, {"ItemDropAdd", ItemDropAdd},
        {"EquipDropAdd", EquipDropAdd}, {"IncreaseSkillInjury", IncreaseSkillInjury}, {"CurAp", CurAp},
        {"MaxAp", MaxAp}, {"ReduceDamage", ReduceDamage}, {"IncreaseDamage", IncreaseDamage},
        {"ReduceBoostDamage", ReduceBoostDamage}, {"IncreaseBoostDamage", IncreaseBoostDamage},
        {"ReduceRestraintDamage", ReduceRestraintDamage}, {"IncreaseRestraintDamage", IncreaseRestraintDamage},
        {"ReduceNerfHit", ReduceNerfHit}, {"ReduceNerfResist", ReduceNerfResist},
        {"IncreaseFireDamage", IncreaseFireDamage}, {"IncreaseWaterDamage", IncreaseWaterDamage},
        {"IncreaseEarthDamage", IncreaseEarthDamage}, {"IncreaseWindDamage", IncreaseWindDamage},
        {"APDamage", APDamage}, {"MustHit", MustHit}, {"Brand", Brand}, {"Damage", Damage},
        {"PosionDamagePer", PosionDamagePer}, {"IncreaseDamageExecute", IncreaseDamageExecute},
        {"ShieldDPP", ShieldDPP}, {"ComBoReduceInjury", ComBoReduceInjury}, {"ShildReduceInjury", ShildReduceInjury},
        {"ComBoIncreaseInjury", ComBoIncreaseInjury}, {"ApCostIncreaseInjury", ApCostIncreaseInjury},
        {"BuffIncreaseInjury", BuffIncreaseInjury}, {"PassiveApp1", PassiveApp1}, {"PassiveApp2", PassiveApp2},
        {"SummonIncreaseInjury", SummonIncreaseInjury}, {"SummonReduceInjury", SummonReduceInjury},
        {"ShieldIncreaseInjury", ShieldIncreaseInjury}, {"PassiveDpp1", PassiveDpp1}, {"PassiveDpp2", PassiveDpp2},
        {"Tearing", Tearing},
    };
    // clang-format on
    return kNames;
}

// An attribute that is not listed counts as a rate, so one forgotten here would shrink by 10000.
// For example, a Damage of 500 stays 500, while a CP of 500 becomes 0.05.
bool IsWholeNumber(BattleProperty property) {
    static constexpr std::array kWhole{
        AP,         DP, MaxHP,     Hit,   Ev,    IncreaseAddDamage, ReduceAddDamage, APUp,
        AtkEnhance, HP, InitApAdd, CurAp, MaxAp, APDamage,          MustHit,         Damage};
    return std::ranges::find(kWhole, property) != kWhole.end();
}

} // namespace game
