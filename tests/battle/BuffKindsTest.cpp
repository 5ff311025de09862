/*
 * Lays buffs on cards and enemies in a headless fight and checks what they change, and what is
 * left when they end. A table of cases covers the kinds one by one; the tests after it cover how
 * buffs act on each other, on hits, shields, summons and on the end of a fight. Timed writes a
 * buff's row and has to come before the fight begins; Lay then puts the buff on a bearer, and
 * RecoverBuff ends it. The cards share health, shield and action points on the Board, while an
 * enemy has its own health and shield.
 */
#include "battle/BuffTest.h"
#include "battle/record/BattleResultManager.h"
#include "battle/stage/HeadlessBattleView.h"
#include "battle/stage/ShownHealth.h"

namespace game {
namespace {

using enum BattleProperty;
using Unit = EntityTemplateEx;

// --- Each kind -------------------------------------------------------------------------------------------------------

using Probe = std::function<double(Unit& caster, Unit& bearer)>;

// A probe is read twice or more, so it takes the property along and looks up the value at the time
// of the call.
Probe Of(BattleProperty property) {
    return [=](Unit&, Unit& bearer) { return bearer.GetData(property); };
}
template <class T>
Probe Of(T Unit::* field) {
    return [=](Unit&, Unit& bearer) { return static_cast<double>(bearer.*field); };
}
// These values belong to the whole team, so both units are ignored.
template <class T>
Probe Of(T FightValues::* field) {
    return [=](Unit&, Unit&) { return static_cast<double>(Board().*field); };
}
// Indexing a map adds a missing key with 0, so the reading before the buff is laid is 0 and not an
// error.
Probe At(std::map<int, float> Unit::* table, int key) {
    return [=](Unit&, Unit& bearer) { return (bearer.*table)[key]; };
}
// Passes the caster in the place of the bearer, which lets the probes above read the other unit
// unchanged.
template <class What>
Probe OfCaster(What what) {
    return [probe = Of(what)](Unit& caster, Unit&) { return probe(caster, caster); };
}

/// By how much a value differs while the buff is borne, and after its end.
struct Effect {
    Probe probe;
    // Both are differences from the value before the buff. "ended" is 0 unless given: the buff is
    // expected to take back what it did.
    double borne, ended = 0;
};
// For changes that outlive the buff, such as healing, damage or action points already granted.
Effect Stays(Probe probe, double change) { return {std::move(probe), change, change}; }

// The values double as positions: the test passes them to EnemyAt, so the enemies must stay in the
// order 1, 2, 3.
enum Bearer { OnCard, OnCommon, OnElite, OnBoss };

/// The first card lays it, with two stacks. Everybody has half of its health, and no action point is left.
struct KindCase {
    std::string kind, subKind, influence;
    std::vector<Effect> effects;
    Bearer bearer = OnCard;
    // Further columns of the buff's row. A "Stack" given here is overwritten by the test.
    TestRow row{};
};
// GoogleTest finds this by argument type and uses it to name the case in a failure.
void PrintTo(const KindCase& kind, std::ostream* out) {
    *out << kind.kind << ' ' << kind.subKind << ' ' << kind.influence;
}

// Most rates are in ten-thousandths and count per stack: 1500 is 0.15, with two stacks 0.3. Where
// the fraction is cut differs: "1500.9" for NerfResist gives 0.3, but "1500.5" for SuckHP2 gives
// 1500.5 * 2 = 3001, so 0.3001. Some kinds ignore the stacks, such as Unite (0.15) and RoundAddApp
// (0.1). Of a pair such as "1500;5" the second number is a limit, a count or a key and isn't
// multiplied.
std::vector<KindCase> KindCases() {
    using Fight = FightValues;
    // Health is lost or gained for good, in the total and in the shown value alike. With a full
    // health of 10000 and an attack of 100, "MaxHP2*0.03" heals 300 * 2 = 600 and "0-AP1*3" costs
    // 600. "9000" stops at the missing 5000, and "AP1*0.0001" comes to less than one point and
    // heals nothing.
    const auto team = [](int change) {
        return std::vector{Stays(Of(&Fight::CurTotalHP), change), Stays(Of(&Fight::CurShowHP), change)};
    };
    // The same pair for an enemy, read from the bearer instead of the Board.
    const auto enemy = [](int change) {
        return std::vector{Stays(Of(HP), change), Stays(Of(&Unit::curShowHp), change)};
    };
    // Some kinds depend on who bears them. "Boss" raises the caster's value against a boss and
    // does nothing against an elite enemy; "RoundAddApp" acts at half health with a bound of 5000,
    // but not with 4999. An empty list of effects still checks that the buff is laid and ended
    // without an entry in the log.
    const Probe stunned = [](Unit&, Unit& bearer) { return bearer.IsStun.Value(); };
    const Probe boost = [](Unit&, Unit& bearer) { return static_cast<int>(bearer.AsCard()->CurBoost()); };
    const Probe immunities = [](Unit&, Unit& bearer) { return static_cast<double>(bearer.curImmunityBuff.size()); };
    // clang-format off
    return {
        {"DP", "0", "30", {{Of(DP), 60}}},
        {"NerfResist", "0", "1500.9", {{Of(NerfResist), 0.3}}},
        {"100", "0", "1500", {{Of(ReduceDamage), 0.3}}},
        {"AP", "0", "30", {{Of(AP), 0}}},
        {"IncreaseCooldownTime", "0", "1", {}},
        {"Break", "0", "1", {}},

        {"ChangeHP", "HpRecovery", "MaxHP2*0.03", team(600)},
        {"ChangeHP", "HpRecovery", "9000", team(5000)},
        {"ChangeHP", "HpRecovery", "0", team(0)},
        {"ChangeHP", "HpRecovery", "AP1*0.0001", team(0)},
        {"ChangeHP", "HpRecovery", "250", enemy(500), OnCommon},
        {"ChangeHP", "SupportCure", "250", team(500)},
        {"ChangeHP", "SupportCure", "250", enemy(500), OnCommon},
        {"ChangeHP", "Poison", "0-AP1*3", team(-600)},
        {"ChangeHP", "Poison", "0-AP1*3", enemy(-600), OnCommon},
        {"ChangeHP", "SuckHP", "100", team(0)},
        {"ChangeHP", "SuckHP1", "0.15", {Stays(Of(&Fight::DamageHpPer), 0.3)}},
        {"ChangeHP", "SuckHP2", "1500.5", {Stays(Of(&Fight::DamagePassiveHpPer), 0.3001)}},
        {"ChangeHP", "Unite", "1500", {Stays(Of(&Unit::UnitePer), 0.15), Stays(Of(&Unit::IsUnite), 1)}, OnBoss},
        {"ChangeHP", "Strike", "1500", {Stays(Of(&Unit::EnemyDiePer), 0.3)}, OnCommon},
        {"Brand", "0", "0-AP1*3", team(-600)},
        {"Brand", "0", "0-AP1*3", enemy(-600), OnCommon},

        {"Shield", "0", "300", {{Of(&Fight::CurShield), 600}, {Of(&Fight::CurShowShield), 600},
                                {Of(&Fight::MaxShield), 600}, {Of(&Fight::isShield), 1}}},
        {"Shield", "0", "300", {{Of(&Unit::CurShield), 600}, {Of(&Unit::UIShieldShow), 600},
                                {Of(&Unit::hudun), 600}, {Of(&Unit::isShield), 1}}, OnCommon},
        {"ShieldEffect", "ShieldIncreaseInjury", "1500", {{Of(ShieldIncreaseInjury), 0}}},
        {"ShieldEffect", "ShieldDPP", "1500", {{Of(ShieldDPP), 0.3}}},
        {"ShieldEffect", "EquipReduce", "1500", {{Of(ShildReduceInjury), 0.3}}},
        {"StrengthenShieldDamage", "0", "1", {{OfCaster(&Unit::StrengthenShieldDamage), 2}}, OnCommon},

        {"APRecovery", "AddImmediately", "3", {Stays(Of(&Fight::CurAp), 6)}},
        {"APRecovery", "AddImmediately", "30", {Stays(Of(&Fight::CurAp), 10)}},
        {"APRecovery", "AddContinuity", "3", {{Of(&Fight::ExtrApRecover), 6}}},
        {"APRecovery", "AddApReduce", "0-1;3", {Stays(Of(&Fight::APReduce), -2), Stays(Of(&Fight::RoundNum), 3),
                                                Stays(Of(&Fight::IsAddAPReduceBuff), 1)}},
        {"APRecovery", "ADDAp", "1;3", {Stays(Of(&Fight::ApValue), 1), Stays(Of(&Fight::RoundApNum), 3)}},
        {"APDamage", "0", "5", {{Of(&Unit::IsApSuper), 1}, {OfCaster(&Unit::IsApSuper), 0}, {Of(APDamage), 0}}},
        {"APDamage", "0", "5", {{Of(&Unit::IsApSuper), 0}, {OfCaster(&Unit::IsApSuper), 1}}, OnCommon},

        {"APP", "App", "1500", {{Of(APP), 0.3}}},
        {"APP", "0", "0-1500", {{Of(APP), -0.3}}},
        {"APP", "App", "1500", {Stays(Of(APP), 0.3)}, OnCard, {{"isInfluenceCompute", "false"}}},
        {"APP", "App", "1500", {Stays(Of(APP), 0.3)}, OnCard, {{"Count", "true"}}},
        {"APP", "passiveApp1", "1500;7", {Stays(At(&Unit::PassiveAppPer, 7), 0.3)}},
        {"APP", "passiveApp2", "1500;7", {Stays(At(&Unit::PassiveAppPer1, 7), 0.3)}},
        {"APP", "RoundAddApp", "1000;5000", {Stays(Of(APP), 0.1)}, OnCommon},
        {"APP", "RoundAddApp", "1000;4999", {{Of(APP), 0}}, OnCommon},
        {"DPP", "DPP", "1500", {{Of(DPP), 0.3}}},
        {"DPP", "DPP", "1500", {{Of(DPP), 0}, {Of(&Unit::Dpp), 0.3}, {Of(&Unit::TriggerId), 1}}, OnCommon,
         {{"Count", "true"}}},
        {"DPP", "passiveDpp1", "1500;7", {Stays(At(&Unit::PassiveDppPer, 7), 0.3)}},
        {"DPP", "passiveDpp2", "1500;7", {Stays(At(&Unit::PassiveDppPer1, 7), 0.3)}},
        {"ChangeHit", "SkillHit", "500", {{Of(Hit), 1000}}},
        {"ChangeHit", "EffectHit", "500", {{Of(Hit), 1000}}},
        {"MustHit", "0", "1", {{Of(MustHit), 2}}},
        {"Ev", "0", "500", {{Of(Ev), 1000}}},
        {"IncreaseFireDamage", "0", "1500", {{Of(IncreaseFireDamage), 0.3}}},
        {"IncreaseWindDamage", "0", "1500", {{Of(IncreaseWindDamage), 0.3}}},
        {"IncreaseWaterDamage", "0", "1500", {{Of(IncreaseWaterDamage), 0.3}}},
        {"IncreaseEarthDamage", "0", "1500", {{Of(IncreaseEarthDamage), 0.3}}},

        {"IncreaseInjury", "Common", "1500", {{OfCaster(IncreaseInjury), 0.3}, {Of(IncreaseInjury), 0}}, OnCommon},
        {"IncreaseInjury", "Elite", "1500", {{OfCaster(IncreaseInjury), 0.3}, {Of(IncreaseInjury), 0}}, OnElite},
        {"IncreaseInjury", "Boss", "1500", {{OfCaster(IncreaseInjury), 0.3}, {Of(IncreaseInjury), 0}}, OnBoss},
        {"IncreaseInjury", "Boss", "1500", {{OfCaster(IncreaseInjury), 0}, {Of(IncreaseInjury), 0}}, OnElite},
        {"IncreaseInjury", "TargetIncreaseInjury", "1500", {{Of(IncreaseInjury), 0.3}}},
        {"IncreaseInjury", "ComBoIncreaseInjury", "1500;5", {{Of(ComBoIncreaseInjury), 0.3},
                                                             Stays(Of(&Fight::ComboNumToIncreaseInjury), 5)}},
        {"IncreaseInjury", "ApCostIncreaseInjury", "1500;5", {{Of(ApCostIncreaseInjury), 0.3},
                                                              Stays(Of(&Fight::ApCostNumToIncreaseInjury), 5)}},
        {"IncreaseInjury", "ApIncreaseInjury", "100;500", {Stays(Of(&Fight::ApPerValue), 0.01),
                                                           Stays(Of(&Fight::ApLimiteValue), 0.05)}},
        {"IncreaseInjury", "BuffIncreaseInjury", "1500;5000", {{Of(BuffIncreaseInjury), 0.3},
                                                               Stays(Of(&Fight::BuffLimitValue), 0.5)}},
        {"IncreaseInjury", "DeathIncreaseInjury", "1500", {Stays(Of(&Fight::EnemyDieAppPer), 3000)}},
        {"IncreaseDamage", "DeBuffDamage", "500", {{Of(IncreaseDamage), 0.05}}, OnCommon, {{"isDeviant", "true"}}},
        {"IncreaseDamage", "ExecuteDamage", "1500", {{Of(IncreaseDamageExecute), 0.3}}},
        {"IncreaseDamage", "3", "1500", {{Of(IncreaseDamageExecute), 0}, {Of(IncreaseDamage), 0}}},
        {"IncreaseDamageExecute", "Execute", "1500", {{Of(IncreaseDamageExecute), 0.3}}},
        {"BuffReduceInjury", "ComReduce", "1500", {{Of(ReduceInjury), 0.3}}},
        {"BuffReduceInjury", "ComboReduce", "1500;5", {{Of(ComBoReduceInjury), 0.3},
                                                       Stays(Of(&Fight::ComboNumToReduce), 5)}},
        {"Tearing", "0", "1500;5", {{Of(Tearing), 0.3}, {Of(&Unit::CurDebuffLimiteValue), 5}}},
        {"SummonIncreaseInjury", "0", "1500", {{Of(&Unit::SummonIncreaseInjury), 3000}}, OnBoss},
        {"SummonReduceInjury", "0", "1500", {{Of(&Unit::SummonReduceInjury), 3000}}, OnBoss},
        {"StrengthenPosion", "0", "1500", {{Of(PosionDamagePer), 0.3}}},
        {"SuitSpoison", "SuitPoison", "201", {Stays(Of(&Unit::SuitPoisonBuffId), 201)}},
        {"SuitSpoison", "PoisonStrengthen", "1500", {Stays(Of(&Fight::SuitPoisonStrengthen), 0.3)}},
        {"Crystal", "0", "1500", {{Of(&Fight::ComboAddHitPer), 3000}}},

        {"Stun", "0", "0", {{stunned, 1}}},
        {"Expose", "0", "0", {{Of(&Unit::Expose), 1}}, OnCommon},
        {"WeakElemix", "0", "3", {Stays(Of(&Unit::WeakElemix), 3)}, OnCommon},
        {"SuperArmor", "0", "0", {{Of(&Unit::IsSuperArmor), 1}}},
        {"ForbidCure", "0", "0", {{Of(&Unit::IsForBidSure), 1}}},
        {"TailWind", "0", "500", {{Of(&Unit::IsTailWind), 1}, {Of(Ev), 1000}}},
        {"Boost", "0", "0", {Stays(boost, 3)}},
        {"Boost", "0", "0", {Stays(boost, 4)}, OnCard, {{"EffectiveType", "4"}}},
        {"Boost", "0", "0", {}, OnCommon},
        {"BuffAddDuration", "0", "2", {Stays(Of(&Unit::IsAddBuffDuration), 1), Stays(Of(&Unit::BuffDurationAddCount), 2)}},
        {"BuffAddDuration", "0", "2", {{Of(&Unit::IsAddBuffDuration), 0}}, OnCommon},
        {"ImmunityBuff", "0", "0", {{immunities, 1}}},
        {"Double", "SelfDouble", "0", {}},
        {"SummonExit", "0", "0", {{Of(&Unit::IsDead), 0, 1}}, OnCommon},
    };
    // clang-format on
}

class EachBuffKindTest : public BuffTest, public testing::WithParamInterface<KindCase> {};

TEST_P(EachBuffKindTest, ActsAndIsTakenBack) {
    const KindCase& kind = GetParam();
    TestRow row = kind.row;
    // Set after the case's own columns are copied, so the figures of the table can rely on two
    // stacks.
    row["Stack"] = "2";
    Timed(1, kind.kind, kind.subKind, kind.influence, row);
    BeginWithAll();
    Unit& caster = CardAt(1);
    Unit& bearer = kind.bearer == OnCard ? static_cast<Unit&>(CardAt(2)) : EnemyAt(kind.bearer);
    // Half health leaves room for healing as well as damage, and no action points leave room for a
    // gain. Both have to be set before the first readings, or they would count as effects of the
    // buff.
    SettleHealth(bearer, -kFullHealth / 2);
    Board().CurAp = 0;
    std::vector<double> before;
    for (const Effect& effect : kind.effects) before.push_back(effect.probe(caster, bearer));
    // The pointer to member picks the column to compare, "borne" or "ended". The tolerance absorbs
    // the rounding of float fields read as double.
    const auto expect = [&](double Effect::* change) {
        for (size_t i = 0; i < before.size(); ++i)
            EXPECT_NEAR(kind.effects[i].probe(caster, bearer) - before[i], kind.effects[i].*change, 1e-6)
                << "effect " << i;
    };

    const BuffPtr buff = Lay(1, caster, bearer);
    ASSERT_TRUE(buff);
    expect(&Effect::borne);
    Buffs().RecoverBuff(buff);
    // Ending a buff a second time must do nothing; a value taken back twice would fall below where
    // it began.
    Buffs().RecoverBuff(buff);
    expect(&Effect::ended);
    EXPECT_TRUE(Buffs().bufflist.empty());
    EXPECT_FALSE(bearer.CheckContainBuff(1));
    EXPECT_EQ(TakeLog(), "");
}

INSTANTIATE_TEST_SUITE_P(All, EachBuffKindTest, testing::ValuesIn(KindCases()));

using BuffKindsTest = BuffTest;

TEST_F(BuffKindsTest, AWrongRowIsOneLineInTheLogAndChangesNothing) {
    // Each row fails in its own way: a missing or unknown sub kind, an unknown name in a formula,
    // a division by zero, a missing or unreadable second number, an unknown kind.
    const std::vector<std::array<std::string, 3>> wrong{
        {"ChangeHP", "0", "100"},       {"Double", "0", "0"},
        {"APP", "Sharper", "100"},      {"APP", "App", "Luck1*2"},
        {"APP", "App", "5/0"},          {"APP", "passiveApp1", "100"},
        {"Tearing", "0", "100;many"},   {"APRecovery", "AddApReduce", "1"},
        {"WeakElemix", "0", "77"},      {"500", "0", "100"},
        {"BuffAddDuration", "0", "AP1"}};
    for (int id = 0; const auto& [kind, subKind, influence] : wrong) Timed(++id, kind, subKind, influence);
    BeginWithAll();
    for (int id = 1; id <= std::ssize(wrong); ++id) {
        // Laying and ending together may write one line. A second line would mean that the bad row
        // was handled again when the buff ended.
        Buffs().RecoverBuff(Lay(id, CardAt(1), CardAt(1)));
        const std::string log = TakeLog();
        EXPECT_EQ(std::ranges::count(log, '\n'), 1) << id << ": " << log;
    }
    EXPECT_EQ(CardAt(1).GetData(APP), 0);
    EXPECT_FALSE(Board().IsAddAPReduceBuff || CardAt(1).IsAddBuffDuration);
    EXPECT_EQ(Board().CurTotalHP, kFullHealth);
}

// --- Health ----------------------------------------------------------------------------------------------------------

TEST_F(BuffKindsTest, PoisonAndBrandsOnAnEnemyAreStrengthenedAndLimited) {
    // Two stacks of 3% of 10000 make 600. Poison is strengthened by 0.5 and 0.25: 600 * 1.75 =
    // 1050. A brand isn't, and stays at 600. A limit of 10 cuts a share of the maximum health to a
    // tenth (105 and 60), a limit of 1000 doesn't touch it, and the fixed "0-300" isn't limited.
    const struct {
        std::string kind, influence;
        std::optional<int> limit;
        int lost;
    } cases[] = {
        {"ChangeHP", "0-MaxHP2*0.03", {}, 1050}, {"ChangeHP", "0-MaxHP2*0.03", 1000, 1050},
        {"ChangeHP", "0-MaxHP2*0.03", 10, 105},  {"ChangeHP", "MaxHP2*-0.03", 10, 105},
        {"ChangeHP", "0-300", 10, 1050},         {"Brand", "0-MaxHP2*0.03", 1000, 600},
        {"Brand", "0-MaxHP2*0.03", 10, 60},
    };
    for (int id = 0; const auto& c : cases) Timed(++id, c.kind, "Poison", c.influence, {{"Stack", "2"}});
    BeginWithAll();
    auto& enemy = EnemyAt(1);
    enemy.SetData(PosionDamagePer, 5000);
    Board().SuitPoisonStrengthen = 0.25f;
    for (int id = 0; const auto& c : cases) {
        // The limit is set before laying, because the poison acts at once. The loss is measured
        // from the current health, since the cases hit the same enemy one after another.
        Battle().DamageLimit = c.limit;
        const int before = enemy.curShowHp;
        Lay(++id, CardAt(1), enemy);
        EXPECT_EQ(before - enemy.curShowHp, c.lost) << id;
    }
}

TEST_F(BuffKindsTest, AShieldKeepsPoisonOffAndABanHealing) {
    Timed(1, "Shield", "0", "10");
    Timed(2, "ChangeHP", "Poison", "0-300");
    Timed(3, "ForbidCure", "0", "0");
    Timed(4, "ChangeHP", "SupportCure", "100", {{"IsBuff", "true"}});
    BeginWithAll();
    Lay(2, EnemyAt(1), CardAt(2));
    Lay(1, CardAt(1), CardAt(1));
    // The same poison that cost 300 before the shield now takes nothing, neither from the health
    // nor from the shield of 10, although another card holds that shield.
    Lay(2, EnemyAt(1), CardAt(2));
    Lay(3, EnemyAt(1), CardAt(2));
    // Count returns a reference that goes on counting. The banned heal still shows its mark once;
    // only the health stays as it is.
    const int& marks = Count(msg::MgrToData_AddBuffEff);
    Lay(4, CardAt(1), CardAt(2));
    EXPECT_EQ(Board().CurTotalHP, kFullHealth - 300);
    EXPECT_EQ(Board().CurShield, 10);
    EXPECT_EQ(marks, 1);
}

TEST_F(BuffKindsTest, AnEnemyWithoutAFigureIsHurtAllTheSame) {
    Timed(1, "ChangeHP", "Poison", "0-300");
    BeginWithAll();
    // The figure is just the display, so the damage must not depend on it.
    EnemyAt(1).View.reset();
    Lay(1, CardAt(1), EnemyAt(1));
    EXPECT_EQ(EnemyAt(1).GetData(HP), kFullHealth - 300);
}

TEST_F(BuffKindsTest, PoisonThatFellsTheCardsLosesTheFight) {
    Timed(1, "ChangeHP", "Poison", "0-MaxHP2");
    BeginWithAll();
    // The poison is on the first card, but the health is shared, so the second card dies as well.
    Lay(1, EnemyAt(1), CardAt(1));
    EXPECT_TRUE(CardAt(2).IsDead);
    EXPECT_FALSE(FightToTheEnd());
}

// Three hits at 100.6 make 301.8, cut to 301. The first two hits heal 100 each and the last one
// 101, so the fractions aren't lost hit by hit.
TEST_F(BuffKindsTest, TheHitsOfADrainAddUpToTheWhole) {
    Timed(1, "ChangeHP", "SuckHP", "100.6", {{"EffectiveType", "4"}, {"StackNumber", "1"}});
    Card({}, {{"Buff", "1"}, {"InjuriesNum", "3"}});
    BeginWithAll();
    // Healing stops at full health, so there has to be a gap larger than the drain.
    SettleHealth(CardAt(1), -1000);
    Ints healed;
    EventManager::Instance().RegisterEventMsg(msg::MgrToUI_UpdateHp, &healed,
                                              [&](const Event& event) { healed.push_back(event.Data<int>()); });
    Play(CardAt(1));
    EXPECT_EQ(healed, (Ints{100, 100, 101}));
    // The handler writes to a local vector and must be gone before that vector is.
    EventManager::Instance().RemoveEventMsg(msg::MgrToUI_UpdateHp, &healed);
}

TEST_F(BuffKindsTest, TheDrainOfAnEnemyIsBookedByItsAmount) {
    Timed(1, "ChangeHP", "SuckHP", "30", {{"EffectiveType", "4"}, {"StackNumber", "1"}});
    Card();
    Enemy({}, {{{"Buff", "1"}}});
    Begin();
    SettleHealth(EnemyAt(1), -100);
    PostBattleEvent(msg::MgrToState_EndTurn);
    StepUntil([] { return Board().Turn == 2; });
    // The drained 30 are added to the 100 lost, although they heal the enemy.
    EXPECT_EQ(BattleResultManager::Instance().EnemyHurt(), 100 + 30);
}

// Land puts the buff down without letting it act, and Lay then adds a second stack and fires. One
// stack of -0.2 leaves 0.8 of the attack; counting both would leave 0.6.
TEST_F(BuffKindsTest, ABuffLaidTwiceBeforeItActsCountsOnlyTheNewStack) {
    Timed(1, "APP", "App", "0-2000");
    BeginWithAll();
    const float attack = CardAt(1).GetData(BattleProperty::AP);
    Land(1, EnemyAt(1), CardAt(1));
    Lay(1, EnemyAt(1), CardAt(1));
    EXPECT_FLOAT_EQ(CardAt(1).GetData(BattleProperty::AP), 0.8f * attack);
}

TEST_F(BuffKindsTest, ABrandIsUsedUp) {
    Timed(1, "Brand", "0", "0-AP1*3", {{"EffectiveType", "4"}, {"Target", "target"}});
    Card({}, {{"Buff", "1"}});
    BeginWithAll();
    Play(CardAt(1));
    // The hit takes 100 and the brand 100 * 3 = 300. The brand must then leave the caster's own
    // list too, not just the common one.
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 100 - 300);
    EXPECT_TRUE(Buffs().bufflist.empty());
    EXPECT_TRUE(CardAt(1)._mBeforeUseSkillBuffList.empty());
}

TEST_F(BuffKindsTest, ABrandBurstsOnceAfterTheLastOfSeveralHits) {
    Timed(1, "Brand", "0", "0-HP2*0.5", {{"EffectiveType", "4"}, {"Target", "target"}});
    Card({}, {{"Buff", "1"}, {"InjuriesNum", "2"}});
    BeginWithAll();
    Play(CardAt(1));
    // The brand takes half of what both hits have left: (10000 - 100) / 2 = 4950. A burst between
    // the hits would reckon with a higher health and give another result.
    EXPECT_EQ(EnemyAt(1).curShowHp, (kFullHealth - 100) / 2);
}

TEST_F(BuffKindsTest, WhatComesWithAHitStaysAwayWithAMiss) {
    Timed(1, "Stun", "0", "0", {{"EffectiveType", "4"}, {"Target", "target"}});
    for (int card = 0; card < 2; ++card) Card({}, {{"Buff", "1"}});
    BeginWithAll();
    // An evasion of 10000 makes the first card miss, and 0 lets the second one hit. Each card is
    // played once, so the stun can only come from the hit.
    EnemyAt(1).ResetData(Ev, 10000);
    Play(CardAt(1));
    EXPECT_FALSE(EnemyAt(1).IsStun);
    EnemyAt(1).ResetData(Ev, 0);
    Play(CardAt(2));
    EXPECT_TRUE(EnemyAt(1).IsStun);
}

TEST_F(BuffKindsTest, ASuitPoisonsWithEachAttack) {
    // The value of this kind is the id of the buff that an attack brings along, here the poison in
    // the next row.
    Timed(1, "SuitSpoison", "SuitPoison", "2");
    Timed(2, "ChangeHP", "Poison", "0-300");
    BeginWithAll();
    Lay(1, CardAt(1), CardAt(1));
    Play(CardAt(1));
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 100 - 300);
}

// --- Shields and damage ----------------------------------------------------------------------------------------------

TEST_F(BuffKindsTest, TheStrongerShieldHolds) {
    Timed(1, "Shield", "0", "500");
    Timed(2, "Shield", "0", "300");
    Timed(3, "Shield", "0", "800");
    BeginWithAll();
    auto& boss = EnemyAt(3);
    const int &raised = Count(msg::MgrToData_AddShieldEff), &lowered = Count(msg::MgrToData_RemoveShieldEff);
    Lay(1, boss, boss);
    // The weaker shield comes and goes without touching the 500 of the stronger one.
    Buffs().RecoverBuff(Lay(2, boss, boss));
    EXPECT_EQ(boss.CurShield, 500);

    // Counting starts after the weaker shield has gone, so the one icon removed is that of the 500
    // shield when 800 replaces it.
    const int& iconsGone = Count(msg::MgrToUI_RemoveBuffIcon);
    Lay(3, boss, boss);
    EXPECT_EQ(boss.CurShield, 800);
    // The fight, the bearer and its list of debuffs keep the buff separately, and a replaced
    // shield has to leave all three.
    for (const BuffList& list : {Buffs().bufflist, boss.curEntityBuff, boss.DeBuffLis}) EXPECT_EQ(IdsOf(list), Ints{3});
    EXPECT_EQ(iconsGone, 1);
    // The shield is shown being raised for 500 and 800, not for the weaker 300. A replacement
    // isn't a lowering; that comes when 900 damage breaks the 800.
    EXPECT_EQ(raised, 2);
    EXPECT_EQ(lowered, 0);

    SettleHealth(boss, -900);
    EXPECT_TRUE(Buffs().bufflist.empty());
    EXPECT_EQ(lowered, 1);
}

TEST_F(BuffKindsTest, TheCardsShareAShieldThatLastsAsLongAsOneOfThemHoldsIt) {
    Timed(1, "Shield", "0", "500");
    Timed(2, "Shield", "0", "300");
    BeginWithAll();
    const BuffPtr first = Lay(1, CardAt(1), CardAt(1));
    SettleHealth(CardAt(1), -100);
    // The smaller shield joins in without changing the strength. When the first holder's buff
    // ends, the 400 left of 500 remain, and they go with the last holder.
    const BuffPtr second = Lay(2, CardAt(2), CardAt(2));
    EXPECT_EQ(Board().MaxShield, 500);
    Buffs().RecoverBuff(first);
    EXPECT_EQ(Board().CurShield, 400);
    Buffs().RecoverBuff(second);
    EXPECT_EQ(Board().CurShield, 0);

    for (const int pos : {1, 2}) Lay(pos, CardAt(pos), CardAt(pos));
    // Damage for the full 500 breaks the shared shield, which ends the buffs of both holders at
    // once.
    SettleHealth(CardAt(1), -500);
    EXPECT_TRUE(Buffs().bufflist.empty()) << "it broke for all";
}

TEST_F(BuffKindsTest, WhatAShieldAddsFollowsTheShield) {
    Timed(1, "Shield", "0", "500");
    Timed(2, "ShieldEffect", "ShieldIncreaseInjury", "2500");
    BeginWithAll();
    auto& boss = EnemyAt(3);
    const BuffPtr shield = Lay(1, boss, boss), bonus = Lay(2, boss, boss);
    // Firing again works the bonus out afresh: it stays 0.25 with the shield up instead of adding
    // up, and becomes 0 once the shield is gone.
    Buffs().Fire(bonus);
    EXPECT_EQ(boss.GetData(ShieldIncreaseInjury), 0.25f);
    Buffs().RecoverBuff(shield);
    Buffs().Fire(bonus);
    EXPECT_EQ(boss.GetData(ShieldIncreaseInjury), 0);
}

TEST_F(BuffKindsTest, NoCasterKeepsAnythingWhenAnotherHasLaidTheBuffAnew) {
    Timed(1, "IncreaseInjury", "Boss", "2500");
    Timed(2, "StrengthenShieldDamage", "0", "1");
    Timed(3, "APDamage", "0", "1");
    BeginWithAll();
    // These kinds change the caster, and the cards lay them on the same boss in turn. The second
    // card ends up with both stacks, 2 * 0.25 = 0.5, and the one before it must not keep a share
    // that nobody would take back.
    for (auto* card : Battle().CardData)
        for (const int id : {1, 2, 3}) Lay(id, *card, EnemyAt(3));
    EXPECT_EQ(CardAt(2).GetData(IncreaseInjury), 0.5f);
    Buffs().RecoverAllBuff();
    for (const auto* card : Battle().CardData) {
        EXPECT_EQ(card->GetData(IncreaseInjury), 0);
        EXPECT_EQ(card->StrengthenShieldDamage, 0);
        EXPECT_FALSE(card->IsApSuper);
    }
}

TEST_F(BuffKindsTest, DebuffsAreCountedOnlyWhenTheStacksChange) {
    Timed(1, "IncreaseDamage", "DeBuffDamage", "2500");
    for (const int id : {2, 3, 4}) Timed(id, "Break", "0", "0", {{"isDeviant", "true"}});
    BeginWithAll();
    auto& enemy = EnemyAt(1);
    for (const int id : {2, 3}) Lay(id, CardAt(1), enemy);
    const BuffPtr buff = Lay(1, CardAt(1), enemy);
    // A third debuff arrives after the count was taken, so firing again still gives 2 * 0.25 =
    // 0.5. Laying the buff anew changes its stacks, and ending it must take back the whole sum.
    Lay(4, CardAt(1), enemy);
    Buffs().Fire(buff);
    EXPECT_EQ(enemy.GetData(IncreaseDamage), 0.5f);
    Buffs().RecoverBuff(Lay(1, CardAt(1), enemy));
    EXPECT_EQ(enemy.GetData(IncreaseDamage), 0);
}

// Remembers the last call, so that a test can see whether the crystal is on show.
struct CrystalView : HeadlessBattleView {
    bool shown = false;
    void ShowCrystal(bool isShown) override { shown = isShown; }
};

TEST_F(BuffKindsTest, TheCrystalComesAndGoesWithItsBuff) {
    Timed(1, "Crystal", "0", "1500");
    Card();
    Enemy();
    Begin(std::make_unique<CrystalView>());
    const BuffPtr buff = Lay(1, CardAt(1), CardAt(1));
    // The cast holds because Begin was given a CrystalView.
    EXPECT_TRUE(static_cast<CrystalView&>(Battle().View()).shown);
    Buffs().RecoverBuff(buff);
    EXPECT_FALSE(static_cast<CrystalView&>(Battle().View()).shown);
}

// --- Summons ---------------------------------------------------------------------------------------------------------

TEST_F(BuffKindsTest, ASummonThatDiesIsCountedOffOnce) {
    Timed(1, "SummonIncreaseInjury", "0", "2500");
    BeginWithAll();
    auto& boss = EnemyAt(3);
    // The link goes both ways: the boss lists its summons, and a summon points back to the boss so
    // that its death can be counted off.
    for (const int pos : {1, 2}) boss.Summons.emplace_back(&EnemyAt(pos))->Summon = &boss;
    const BuffPtr buff = Lay(1, boss, boss);
    EXPECT_EQ(boss.GetData(SummonIncreaseInjury), 0.5f);
    SettleHealth(EnemyAt(1), -kFullHealth);
    EXPECT_EQ(boss.GetData(SummonIncreaseInjury), 0.25f);
    // The death has already lowered the bonus from 0.5 to 0.25; firing must not count it off a
    // second time.
    Buffs().Fire(buff);
    EXPECT_EQ(boss.GetData(SummonIncreaseInjury), 0.25f);
    Buffs().RecoverBuff(buff);
    // With the buff ended, a later death must not push the bonus below 0.
    SettleHealth(EnemyAt(2), -kFullHealth);
    EXPECT_EQ(boss.GetData(SummonIncreaseInjury), 0);
}

TEST_F(BuffKindsTest, ASummonDiesOnceWhetherItsTimeIsUpOrItIsKilled) {
    Timed(1, "SummonExit", "0", "0", {{"isDeviant", "true"}, {"Duration", "1"}});
    BeginWithAll();
    for (const int pos : {1, 2}) Lay(1, EnemyAt(3), EnemyAt(pos));
    const int& deaths = Count(msg::MgrToUI_UpdateEnemyHpWithEnemyDie);
    // The first summon is killed before its time is up. When the round ends the buffs, only the
    // second may die, which brings the count to 2 and not 3.
    SettleHealth(EnemyAt(1), -kFullHealth);
    EXPECT_EQ(deaths, 1);

    const int booked = BattleResultManager::Instance().EnemyHurt();
    RoundOf(eCamp::Enemy);
    EXPECT_EQ(deaths, 2);
    // A summon whose time is up is booked with its full health, as if it had been killed.
    EXPECT_EQ(BattleResultManager::Instance().EnemyHurt() - booked, kFullHealth);
    EXPECT_EQ(Battle().EnemyData, std::vector{&EnemyAt(3)});
}

// --- States, dispels and double hits ---------------------------------------------------------------------------------

TEST_F(BuffKindsTest, AStateLastsUntilItsLastBuffHasEnded) {
    for (const int id : {1, 2}) Timed(id, "Stun", "0", "0");
    for (const int id : {3, 4}) Timed(id, "Expose", "0", "0");
    BeginWithAll();
    auto& enemy = EnemyAt(1);
    const int &exposed = Count(msg::MgrToUI_ExposeWeakElemix), &hidden = Count(msg::MgrToUI_HideWeakElemix);
    for (const int id : {1, 2, 3, 4}) Lay(id, CardAt(1), enemy);
    for (const bool last : {false, true}) {
        // One call ends one buff of the kind, so the state holds after the first round and falls
        // after the second.
        for (const BuffType kind : {BuffType::Stun, BuffType::Expose}) Buffs().RecoverAssignBuff(kind, enemy);
        EXPECT_EQ(enemy.IsStun, !last);
        EXPECT_EQ(enemy.Expose, !last);
    }
    // The events mark the change of the state, not the coming and going of single buffs.
    EXPECT_EQ(exposed, 1);
    EXPECT_EQ(hidden, 1);
}

TEST_F(BuffKindsTest, ARushNeedsAndUsesUpTheTailWindOfItsOwnBearer) {
    Timed(1, "TailWind", "0", "500");
    Timed(2, "Rush", "0", "0");
    BeginWithAll();
    auto &other = CardAt(1), &card = CardAt(2);
    Lay(1, other, other);
    // The other card's tail wind doesn't help: without one on its own bearer the rush isn't laid,
    // and Lay returns null.
    EXPECT_FALSE(Lay(2, card, card));
    Lay(1, card, card);
    const BuffPtr rush = Lay(2, card, card);
    // The rush ends the tail wind it used, and the evasion of 500 goes with it. While the rush
    // lasts, no new tail wind can be laid on that card.
    EXPECT_TRUE(card.IsRush && !card.IsTailWind && other.IsTailWind);
    EXPECT_EQ(card.GetData(Ev), 0);
    EXPECT_FALSE(Lay(1, card, card));
    Buffs().RecoverBuff(rush);
    EXPECT_FALSE(card.IsRush);
}

TEST_F(BuffKindsTest, ADispelTakesTheGoodFromAnOpponentAndTheBadFromTheWholeOwnSide) {
    // The "isDeviant" column makes a buff removable and "IsBuff" makes it a good one. kFirm has
    // neither and has to survive every case.
    constexpr int kGood = 1, kBad = 2, kFirm = 3, kDispel = 4;
    Timed(kGood, "Break", "0", "0", {{"isDeviant", "true"}, {"IsBuff", "true"}});
    Timed(kBad, "Break", "0", "0", {{"isDeviant", "true"}});
    Timed(kFirm, "Break", "0", "0");
    Timed(kDispel, "None", "0", "999");
    BeginWithAll();
    const std::array<Unit*, 4> units{&CardAt(1), &CardAt(2), &EnemyAt(1), &EnemyAt(2)};
    const struct {
        // Indexes into "units", where 0 and 1 are cards and 2 and 3 are enemies. From the other
        // side, the bearer alone loses its good buff; from the own side, both units lose their bad
        // one. A 0 in "lost" matches no id, so nothing is missing there.
        int caster, bearer;
        Ints lost; // by each unit
    } cases[] = {
        {2, 0, {kGood, 0, 0, 0}}, {2, 2, {0, 0, kBad, kBad}}, {0, 0, {kBad, kBad, 0, 0}}, {0, 2, {0, 0, kGood, 0}}};
    for (const auto& c : cases) {
        // Laid again before each case, to restore what the dispel of the case before has taken.
        for (auto* unit : units)
            for (const int id : {kGood, kBad, kFirm}) Lay(id, *unit, *unit);
        Lay(kDispel, *units[c.caster], *units[c.bearer]);
        for (size_t i = 0; i < units.size(); ++i)
            for (const int id : {kGood, kBad, kFirm})
                EXPECT_EQ(units[i]->CheckContainBuff(id), id != c.lost[i]) << c.caster << c.bearer << i << id;
    }
}

TEST_F(BuffKindsTest, ADispelTakesSoManyAsItsValue) {
    for (int id = 1; id <= 5; ++id) Timed(id, "Break", "0", "0", {{"isDeviant", "true"}});
    Timed(6, "None", "0", "2");
    BeginWithAll();
    for (int id = 1; id <= 5; ++id) Lay(id, EnemyAt(1), CardAt(2));
    // The dispel is laid on the first card and reaches the second on the same side. It takes two
    // at a time, 5 to 3 to 1, and at the end the single one left.
    for (const size_t left : {3, 1, 0}) {
        Lay(6, CardAt(1), CardAt(1));
        EXPECT_EQ(CardAt(2).CurEffectiveBuff.size(), left);
    }
}

TEST_F(BuffKindsTest, ADoubleHitRepeatsThePlainSkillOrBringsInTheFirstOfAnother) {
    Timed(1, "Double", "SelfDouble", "0", {{"EffectiveType", "1"}});
    Timed(2, "Double", "RandomDouble", "0", {{"EffectiveType", "1"}, {"Target", "selfrandom"}});
    Card({}, {}, {{"Buff", "1;2"}});
    Card({{pb::AP, 1000}}, {}, {{"MultiDmg", "5"}});
    Enemy();
    Begin();
    CardAt(1).TriggerBoost(false);
    Play(CardAt(1), false);
    // The played skill and its repetition take 100 each, and the second card adds 1000 from its
    // own attack. Its skill with "MultiDmg" isn't the one brought in, or the damage would be
    // higher.
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 100 - 100 - 1000);
    EXPECT_EQ(Board().CurAp, 9);
    std::map<int, int> uses;
    // Indexing gives 0 for a skill that was not booked, so a missing entry fails the check below
    // instead of throwing.
    for (const auto& use : BattleResultManager::Instance().battleRecord.skill()) uses[use.skill_id()] = use.num();
    EXPECT_EQ(uses[10000012], 1);
    EXPECT_EQ(uses[10000021], 1);
}

} // namespace
} // namespace game
