/*
 * Assembles the attributes of cards, roles, enemies and the player's side from table rows, and
 * turns them into rows of text and a power figure. Table values are added first, percentages
 * multiply what MaxHP, AP and DP hold at that moment, and the Merge that takes a list of sources
 * comes last, because it turns rates into fractions. The role view reads such finished boxes,
 * while ProToString takes values still in table units, so the stage a box has reached decides what
 * may read it.
 */
#include "cards/model/ProBoxes.h"

#include "cards/model/Card.h"
#include "framework/util/MiscUtil.h"
#include "roles/model/Role.h"
#include "tables/cards/CardFetters.h"
#include "tables/cards/CardGrowth.h"
#include "tables/cards/CardLiking.h"
#include "tables/fights/Enemy.h"
#include "tables/roles/Role.h"
#include "tables/system/Property.h"

namespace game {
namespace {

/// The whole, in the unit of the tables.
constexpr float kWhole = 10000;

// clang-format off
/// The rates that a finished box holds as fractions.
constexpr std::array kFractions{
    pb::Hit, pb::Ev, pb::CP, pb::Boost, pb::NerfResist, pb::IncreaseInjury, pb::ReduceInjury, pb::IncreaseBoostInjury,
    pb::ReduceBoostInjury, pb::IncreaseNerfHit, pb::IncreaseNerfResist, pb::IncreaseRestraintInjury,
    pb::ReduceRestraintInjury, pb::IncreaseSkillInjury};
/// What is counted in pieces. All others are rates, but for the few that ProToString leaves plain.
constexpr std::array kAmounts{
    pb::AP, pb::DP, pb::MaxHP, pb::IncreaseAddDamage, pb::ReduceAddDamage, pb::APUp, pb::AtkEnhance, pb::HP,
    pb::InitApAdd, pb::PhysicalAdd};
// The role page gets its rows in this order. A rate listed here must also be in kFractions,
// because proCalc formats it as a fraction.
constexpr std::array kRoleRows{
    pb::MaxHP, pb::AP, pb::DP, pb::Hit, pb::Ev, pb::Boost, pb::AtkEnhance, pb::IncreaseNerfResist, pb::IncreaseNerfHit,
    pb::ReduceInjury, pb::IncreaseInjury, pb::IncreaseRestraintInjury, pb::ReduceRestraintInjury, pb::CP,
    pb::IncreaseSkillInjury};
constexpr std::array kPlayerTalents{
    pb::APUp, pb::InitApAdd, pb::PlayerExpAdd, pb::CardExpAdd, pb::CardStrenghthenAdd, pb::GoldDropAdd,
    pb::RoleLikingItemEffectAdd, pb::CardLikingItemEffectAdd, pb::ItemDropAdd, pb::EquipDropAdd};
// clang-format on
constexpr std::array kCardRows{pb::MaxHP, pb::AP, pb::DP};

bool IsAmount(pb::Property pro) { return std::ranges::find(kAmounts, pro) != kAmounts.end(); }

std::string WholeNumber(float value) { return MiscUtil::NumFormat(std::to_string(Cut(value))); }

// `values` is a copy, so zeroing the left-out entries does not touch the source box. Nothing is
// converted here: both boxes must hold their rates in the same unit.
void AddAllBut(UnitProBox& box, ProBox::Values values, std::initializer_list<pb::Property> leftOut) {
    for (const pb::Property pro : leftOut) values[pro] = 0;
    for (int pro = 0; pro < UnitProBox::Count(); ++pro) box.Add(static_cast<pb::Property>(pro), values[pro]);
}

// The row types share no base, so `auto` makes one instance for each of them. They need only have
// members called MaxHP, AP and DP.
void AddMainThree(UnitProBox& box, const auto* row) {
    if (!row) return;
    box.Add(pb::MaxHP, row->MaxHP);
    box.Add(pb::AP, row->AP);
    box.Add(pb::DP, row->DP);
}

} // namespace

void UnitProBox::Merge(std::initializer_list<ProBox> sources) {
    for (const ProBox& source : sources) AddAllBut(*this, source.Pros(), {pb::APP, pb::DPP, pb::HPP});
    // This divides what the box held before the call as well as what was just added. A Hit of 500
    // becomes 0.05, and a second Merge would make it 0.000005.
    for (const pb::Property pro : kFractions) Set(pro, Get(pro) / kWhole);
}

// The percentages are read from the argument, not from this box, whose own HPP, APP and DPP play
// no part. With a MaxHP of 2000 and an HPP of 1500 the factor is 1.15, and MaxHP becomes 2300.
// What is added afterwards is not raised.
void UnitProBox::ApplyPercents(const ProBox& percentPro) {
    for (const auto& [amount, percent] : {std::pair{pb::MaxHP, pb::HPP}, {pb::AP, pb::APP}, {pb::DP, pb::DPP}})
        Set(amount, Get(amount) * (percentPro.Get(percent) / kWhole + 1));
}

void RoleProBox::ValueOf(const RoleLevelAttributeCSVDataInfo& level) {
    AddMainThree(*this, &level);
    Add(pb::Hit, level.Hit);
    Add(pb::Ev, level.Ev);
    Add(pb::Boost, level.Boost);
    Add(pb::BoostAtkEnhance, level.BoostAtkEnhance);
    Add(pb::AtkEnhance, level.AtkEnhance);
}

ProAttributes RoleProBox::proCalc(const RoleProBox& now) const {
    ProAttributes rows;
    for (const pb::Property pro : kRoleRows) {
        const float before = now.Get(pro), after = Get(pro);
        if (IsAmount(pro)) {
            rows.push_back({pro, WholeNumber(before), WholeNumber(after), after != before});
        } else {
            const bool changes = Cut(after * kWhole) != Cut(before * kWhole);
            rows.push_back({pro, MiscUtil::ToPercent(before, 1), MiscUtil::ToPercent(after, 1), changes});
        }
    }
    return rows;
}

ProAttributes RoleProBox::ToView(const Role& role) const { return proCalc(role.Pro()); }

void CardProBox::ValueOf(const CardLevelAttributeCSVDataInfo* level) { AddMainThree(*this, level); }

void CardProBox::ValueOf(const CardBreakCSVDataInfo* breakThrough) { AddMainThree(*this, breakThrough); }

void CardProBox::ValueOf(const CardLikingLevelExpAttributeCSVDataInfo* liking) { AddMainThree(*this, liking); }

void CardProBox::ValueOf(const game::ProBox* box) {
    if (!box) return;
    for (const pb::Property pro : kCardRows) Add(pro, box->Get(pro));
}

// This multiplies instead of adding, so call it after the overloads whose values the fetters
// should raise. On an empty box it has no effect.
void CardProBox::ValueOf(const CardFettersUpCSVDataInfo* fettersUp) {
    if (fettersUp) ApplyPercents(fettersUp->GetPro());
}

// Unlike the Merge with a list, this one does not divide. The rates of the leader are added as
// they stand, so both boxes must be at the same stage. AP does pass from the leader to the card.
void CardProBox::Merge(const RoleProBox& leader) {
    AddAllBut(*this, leader.Pros(), {pb::DP, pb::MaxHP, pb::APP, pb::DPP, pb::HPP});
}

// From 100 to 130, UpVal reads 130 with `upall` and 30 without it. The mark depends on the two
// values alone, not on `upall`.
ProAttributes CardProBox::proCalc(const CardProBox& now, bool upall) const {
    ProAttributes rows;
    for (const pb::Property pro : kCardRows) {
        const float before = now.Get(pro), after = Get(pro);
        rows.push_back({pro, WholeNumber(before), WholeNumber(upall ? after : after - before), after != before});
    }
    return rows;
}

ProAttributes CardProBox::ToView(const Card& card, bool upall) const { return ToView(card, upall, {}); }

// The current values are calculated afresh from the card's own level and liking. Of `sources`,
// just the fetter cards and the skin are passed on, so that nothing else planned for the card
// slips into the column for now.
ProAttributes CardProBox::ToView(const Card& card, bool upall, const CardProSources& sources) const {
    // The cards that are about to be used up still count for what the card has now.
    const CardProSources present{.fettercardInfo = sources.fettercardInfo, .CurCardSkinId = sources.CurCardSkinId};
    return proCalc(Card::ProBoxCalc(card, card.Level, Card::kOwnLiking, present), upall);
}

// `now` holds nothing but the gift of the fetter level, without level, break or liking. This box
// must therefore be built from a fetter level alone too, or the rows would compare different
// things.
ProAttributes CardProBox::ToFettersView(const Card& card) const {
    CardProBox now;
    now.Merge({Card::cardFetterPro(card, card.FetterLv).Pro});
    return proCalc(now, true);
}

// The clamp is applied on reading, and the stored sum may stay negative. After adding -50 and 30
// this returns 0, and a further 40 brings it to 20.
float PlayerProBox::Get(pb::Property pro) const { return std::max(ProBox::Get(pro), 0.0f); }

void PlayerProBox::Merge(const UnitProBox& unit) {
    for (const pb::Property pro : {pb::MaxHP, pb::APUp, pb::DP, pb::InitApAdd}) Add(pro, unit.Get(pro));
}

void PlayerProBox::Merge(const ProBox& talents) {
    for (const pb::Property pro : kPlayerTalents) Add(pro, talents.Get(pro));
}

// This overwrites where the Merge methods add, so sums gathered earlier are lost. Merge after
// cloning, not before.
void PlayerProBox::Clone(const RoleProBox* role) {
    for (int pro = 0; pro < UnitProBox::Count(); ++pro)
        Set(static_cast<pb::Property>(pro), role ? role->Pros()[pro] : 0);
}

// The values are added, so the box must be empty at the start; a second call would double them. HP
// starts equal to MaxHP.
void EnemyProBox::ValueOf(const EnemyCSVDataInfo& enemy) {
    Add(pb::MaxHP, enemy.MaxHP);
    Add(pb::HP, enemy.MaxHP);
    Add(pb::AP, enemy.AP);
    Add(pb::DP, enemy.DP);
    Add(pb::CP, enemy.CP);
    Add(pb::Hit, enemy.Hit);
    Add(pb::Ev, enemy.Ev);
    Add(pb::NerfResist, enemy.NerfResist);
}

// A rate of 1250 is divided to 0.125 and shown as 12.5 percent. Do not pass a fraction from a
// finished box, as it would be divided once more. Properties outside the range tested first are
// printed as plain numbers.
std::string ProUtil::ProToString(pb::Property pro, float value, int digits) {
    if (pro <= pb::PROPERTY_DEFAULT || pro >= pb::CurAp) return ToText(value);
    if (IsAmount(pro)) return MiscUtil::NumFormat(ToText(value));
    return MiscUtil::ToPercent(value / double{kWhole}, digits);
}

// Each weighted property adds value * Value / UnitVal, and the sum is scaled by the skills. An AP
// of 300 with a Value of 2 and a UnitVal of 10 gives 60, or 20 with an `apDivisor` of 3; a
// `skillPower` of 12000 then makes that 24. Without skill power the result is 0.
int ProUtil::Power(const UnitProBox& box, int skillPower, float apDivisor) {
    // The result is rounded up, so the last bit matters: keep to floats, and to this order.
    float sum = 0;
    for (const auto& row : PropertyCSVData::Instance().mDataInfoList()) {
        // Such a row carries no weight, and dividing by its UnitVal would spoil the whole sum.
        if (row.UnitVal == 0) continue;
        const pb::Property pro = row.GetProperty();
        sum += box.Get(pro) * row.Value / (pro == pb::AP ? apDivisor * row.UnitVal : row.UnitVal);
    }
    return RoundUp(sum * (skillPower / kWhole));
}

} // namespace game
