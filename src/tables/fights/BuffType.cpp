/*
 * Pairs each kind of buff with its name as text, so that a name can be matched to its value and
 * back. The pairs sit in one constant array, in the order of the enum, and callers get a view of
 * it.
 */
#include "tables/fights/BuffType.h"

namespace game {

// The unnamed parameter only selects the overload for this enum; its value is not read. The array
// is static because the returned span does not own it, and a local array would be gone once the
// function returns. Search the pairs by name or value and do not index them by number, since the
// enum has gaps: CP is 8 but stands at index 4. A new enumerator needs a pair here as well,
// spelled the same, because nothing makes the compiler check that the two lists agree.
std::span<const std::pair<std::string_view, BuffType>> EnumNames(BuffType) {
    using enum BuffType;
    // clang-format off
    static constexpr std::pair<std::string_view, BuffType> kNames[] = {
        {"None", None}, {"DP", DP}, {"MaxHP", MaxHP}, {"Hit", Hit}, {"CP", CP}, {"BoostAtkEnhance", BoostAtkEnhance},
        {"NerfResist", NerfResist}, {"ReduceInjury", ReduceInjury}, {"IncreaseAddDamage", IncreaseAddDamage},
        {"ReduceAddDamage", ReduceAddDamage}, {"IncreaseBoostInjury", IncreaseBoostInjury},
        {"ReduceBoostInjury", ReduceBoostInjury}, {"IncreaseNerfHit", IncreaseNerfHit}, {"APUp", APUp},
        {"IncreaseNerfResist", IncreaseNerfResist}, {"AtkEnhance", AtkEnhance},
        {"IncreaseRestraintInjury", IncreaseRestraintInjury}, {"ReduceRestraintInjury", ReduceRestraintInjury},
        {"HP", HP}, {"HPP", HPP}, {"InitApAdd", InitApAdd}, {"PhysicalAdd", PhysicalAdd},
        {"PlayerExpAdd", PlayerExpAdd}, {"CardExpAdd", CardExpAdd}, {"CardStrenghthenAdd", CardStrenghthenAdd},
        {"CardStrenghthenSucessRatio", CardStrenghthenSucessRatio}, {"GoldDropAdd", GoldDropAdd},
        {"RoleLikingItemEffectAdd", RoleLikingItemEffectAdd}, {"CardLikingItemEffectAdd", CardLikingItemEffectAdd},
        {"ItemDropAdd", ItemDropAdd}, {"EquipDropAdd", EquipDropAdd}, {"IncreaseSkillInjury", IncreaseSkillInjury},
        {"CurAp", CurAp}, {"MaxAp", MaxAp}, {"APRecovery", APRecovery}, {"ChangeHP", ChangeHP},
        {"ChangeHit", ChangeHit}, {"MustHit", MustHit}, {"IncreaseInjury", IncreaseInjury},
        {"BuffReduceInjury", BuffReduceInjury}, {"Boost", Boost}, {"APP", APP}, {"AP", AP}, {"DPP", DPP}, {"Ev", Ev},
        {"Stun", Stun}, {"Expose", Expose}, {"IncreaseCooldownTime", IncreaseCooldownTime}, {"WeakElemix", WeakElemix},
        {"SuperArmor", SuperArmor}, {"Break", Break}, {"APDamage", APDamage}, {"Double", Double}, {"Shield", Shield},
        {"Brand", Brand}, {"IncreaseDamage", IncreaseDamage}, {"IncreaseDamageExecute", IncreaseDamageExecute},
        {"IncreaseFireDamage", IncreaseFireDamage}, {"IncreaseWindDamage", IncreaseWindDamage},
        {"IncreaseWaterDamage", IncreaseWaterDamage}, {"IncreaseEarthDamage", IncreaseEarthDamage},
        {"StrengthenPosion", StrengthenPosion}, {"StrengthenShieldDamage", StrengthenShieldDamage},
        {"ForbidCure", ForbidCure}, {"TailWind", TailWind}, {"Rush", Rush},
        {"SummonIncreaseInjury", SummonIncreaseInjury}, {"SummonReduceInjury", SummonReduceInjury},
        {"ShieldEffect", ShieldEffect}, {"ImmunityBuff", ImmunityBuff}, {"BuffAddDuration", BuffAddDuration},
        {"SuitSpoison", SuitSpoison}, {"SummonExit", SummonExit}, {"Tearing", Tearing}, {"Crystal", Crystal},
    };
    // clang-format on
    return kNames;
}

} // namespace game
