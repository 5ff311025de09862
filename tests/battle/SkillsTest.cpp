/*
 * Builds small battles from a few table rows and checks single rules of the fight: damage, hitting
 * and combos, healing, targets, buffs, boosts and the choice of skills. A test declares its
 * constants, buffs, team, role, cards and enemies first and then calls Begin, after which it
 * changes the live units and the board directly. Most damage tests stop at the calculated result,
 * while others play a skill or end a turn to see its effect. The damage table runs one fixed setup
 * through many cases that differ in a skill row, a change made after Begin, or both.
 */
#include "battle/BattlePorts.h"
#include "battle/FightTest.h"
#include "battle/agents/BehaviorTreeManager.h"
#include "battle/buffs/BuffDataEx.h"
#include "battle/record/BattleResultManager.h"
#include "battle/skills/SkillManager.h"
#include "battle/skills/SkillTargets.h"
#include "framework/assets/AssetFolders.h"

namespace game {
namespace {

using enum BattleProperty;
using Unit = EntityTemplateEx;

class SkillsTest : public FightTest {
protected:
    /// Works it out without playing it.
    static SkillResultDataEx Resolve(SkillDataEx& skill) {
        // The handler leaves its result in the skill. The exchange takes it out, so the skill
        // holds none when the same one is resolved again, and the caller gets a copy that doesn't
        // depend on the skill.
        SkillManager::Instance().SkillHander(skill);
        return *std::exchange(skill.SkillResult, nullptr);
    }
    // Looks at the first target alone. A skill that found no target makes at(0) throw, which fails
    // the test instead of comparing an empty list.
    static Ints Hits(SkillDataEx& skill) { return Each(Resolve(skill).TargetData.at(0).Damage, &DamageData::damage); }
    // Asks the card anew at each call, so after a boost the same expression yields the boosted
    // variant. Don't keep the reference across turns.
    static SkillDataEx& Upper(int pos = 1) { return *CardAt(pos).GetSkill(true); }
    static Ints Positions(const std::vector<Unit*>& units) {
        Ints positions;
        for (const auto* unit : units) positions.push_back(unit->Pos);
        return positions;
    }
    static Ints Ids(const std::vector<SkillDataEx*>& skills) {
        Ints ids;
        // The last two digits tell the skills of a small battle apart: 1 for the role's, position
        // and slot for a card's, such as 22, and the index from 0 for an enemy's, so 200100
        // becomes 0.
        for (const auto* skill : skills) ids.push_back(skill->SkillData.ID % 100);
        return ids;
    }
};

// --- Damage ----------------------------------------------------------------------------------------------------------

/// A card with 1000 attack strikes an enemy with 200 defence and 10000 health. The figures are worked out by hand.
struct DamageCase {
    // Becomes part of the test's name, so it must be unique and consist of letters and digits.
    const char* name;
    Ints hits;
    // Runs after Begin, when the units exist. Left empty, the case uses the units as their rows
    // made them.
    std::function<void(Unit& card, Unit& enemy)> prepare{};
    TestRow skill{};
};

// Replaces the value. Rates count in ten-thousandths, so an APP of 5000 turns 1000 attack into
// 1500, while flat parts such as IncreaseAddDamage count as they are.
void Give(Unit& unit, BattleProperty property, float value) { unit.SetData(property, value); }

// A match of the attacker's element with the target's weak one multiplies by 1.5, so the plain 800
// becomes 1200.
void Restrain(Unit& card, Unit& enemy) { card.ATKElemix = enemy.WeakElemix = pb::Fire; }

// clang-format off
const DamageCase kDamageCases[] = {
    {"Plain", {800}},
    {"Percentages", {1200}, [](Unit& c, Unit& e) { Give(c, APP, 5000), Give(e, DPP, 5000); }}, // 1500 - 300
    {"SplitIntoHits", {300, 300, 300, 300}, {}, {{"InjuriesNum", "4"}, {"MultiDmg", "1.5"}}},
    {"NoShareForFurtherHits", {800, 1}, {}, {{"InjuriesNum", "2"}, {"MultiDmg", "0"}}},
    {"Fetters", {1000}, [](Unit& c, Unit&) { c.SkillList()[0]->effectUp[0] = 0.25f; }},
    {"ShareOfTheTargetsHealth", {2050}, {}, {{"SkillP", "0.125"}}},
    {"ShareOfTheOwnHealth", {1300}, [](Unit&, Unit&) { Board().MaxHP = 4000; }, {{"SkillP", "0.125"}, {"SKillPCaster", "Self"}}},
    {"FixedPart", {700, 400}, {}, {{"InjuriesNum", "2"}, {"FixDmgType", "Common"}, {"FixDmg", "500;150"}}},
    {"FlatParts", {830}, [](Unit& c, Unit& e) { Give(c, IncreaseAddDamage, 50), Give(e, ReduceAddDamage, 20); }},
    {"Injury", {600}, [](Unit& c, Unit& e) { Give(c, IncreaseInjury, 5000), Give(e, ReduceInjury, 10000); }}, // * 1.5 / 2
    {"TakenAndWeakened", {250}, [](Unit& c, Unit& e) { Give(e, IncreaseDamage, 2500), Give(c, ReduceDamage, 30000); }}, // * 1.25 / 4
    {"OnlyItsOwnElement", {1000}, [](Unit& c, Unit& e) { c.ATKElemix = pb::Wind, Give(e, IncreaseWindDamage, 2500), Give(e, IncreaseFireDamage, 5000); }},
    {"ExecutionNeedsAMark", {800}, [](Unit&, Unit& e) { Give(e, IncreaseDamageExecute, 5000); }},
    {"Execution", {1200}, [](Unit& c, Unit& e) { Give(e, IncreaseDamageExecute, 5000), e.curEntityBuff = {BuffDataEx::Make(&c, 1, &e, 0)}; }},
    {"SkillFactorSparesTheFlatPart", {1300}, [](Unit& c, Unit&) { Give(c, IncreaseSkillInjury, 5000), Give(c, IncreaseAddDamage, 100); }},
    {"EnhancementSparesTheFlatPart", {1100}, [](Unit& c, Unit&) { Give(c, AtkEnhance, 250), Give(c, IncreaseAddDamage, 100); }}, // 900 + 0.25 * 800
    {"Restraint", {1200}, Restrain},
    {"RestraintAttributes", {500}, [](Unit& c, Unit& e) { // (1.5 + 0.5) / 2 * 1.25 / 2
         // The factor is 0.625, and 800 * 0.625 = 500. Both values of 10000 halve the damage, and
         // the 1.25 comes from the enemy's ReduceRestraintDamage, which raises what it takes.
         Restrain(c, e), Give(c, IncreaseRestraintInjury, 5000), Give(e, ReduceRestraintInjury, 10000);
         Give(e, ReduceRestraintDamage, 2500), Give(c, IncreaseRestraintDamage, 10000); }},
    {"Combo", {1000}, [](Unit&, Unit&) { Board().ComboCnt = 2; }},
    {"ComboKeepsItsLastStep", {1200}, [](Unit&, Unit&) { Board().ComboCnt = 9; }},
    {"Burst", {4400}, [](Unit& c, Unit&) { c.IsApSuper = true, Give(c, APDamage, 0.5f); }}, // * 0.5 * (10 + 1)
    {"DefenceForOneAttack", {900}, [](Unit&, Unit& e) { e.TriggerId = 1, e.Dpp = -0.5f; }},
    {"DefenceOfAShield", {700}, [](Unit&, Unit& e) { e.isShield = true, Give(e, ShieldDPP, 5000); }},
    {"NearestThresholdAboveTheHealth", {900}, [](Unit& c, Unit&) { Give(c, MaxHP, 100), Give(c, HP, 25), c.PassiveDppPer = {{2000, -1}, {3000, -0.5f}, {5000, 1}}; }},
    {"ThresholdBelowTheHealthWins", {600}, [](Unit& c, Unit&) { Give(c, MaxHP, 100), Give(c, HP, 25), c.PassiveDppPer = {{3000, -0.5f}}, c.PassiveDppPer1 = {{1000, 3}, {2000, 1}}; }},
    {"BuffsThatHold", {2400}, [](Unit& c, Unit& e) { // 1 + 0.25 + 0.25 + 0.25 + 0.5 (of 0.75) + 0.25 + 2 * 0.25
         // The shares are added up before they multiply: they make 3, and 800 * 3 = 2400.
         // Multiplying them one after another would give another figure.
         Give(c, ComBoIncreaseInjury, 2500), Give(c, ApCostIncreaseInjury, 2500), Board().APCost = 1, Board().ApIncreasejury = 0.25f;
         // Three buffs at 0.25 would add 0.75, but BuffLimitValue stops them at 0.5.
         Give(c, BuffIncreaseInjury, 2500), Board().BuffLimitValue = 0.5f, c.IsBuffList.assign(3, BuffDataEx::Make(&c, 1, &c, 0));
         // The enemy bears three debuffs, of which CurDebuffLimiteValue lets two count for
         // Tearing.
         Give(c, SummonIncreaseInjury, 2500), Give(c, Tearing, 2500), c.CurDebuffLimiteValue = 2, e.DeBuffLis = c.IsBuffList; }},
    {"BuffsThatDoNotHoldYet", {400}, [](Unit& c, Unit& e) {
         // The combo is still below both thresholds of 1 and no AP cost is set. What remains is
         // the enemy's SummonReduceInjury: 800 * (1 - 0.5) = 400.
         Give(c, ComBoIncreaseInjury, 2500), Board().ComboNumToIncreaseInjury = 1, Give(c, ApCostIncreaseInjury, 2500);
         Give(e, ComBoReduceInjury, 5000), Board().ComboNumToReduce = 1, Give(e, SummonReduceInjury, 5000); }},
    {"Floor", {17, 17, 17}, [](Unit&, Unit& e) { Give(e, DP, 5000); }, {{"InjuriesNum", "3"}}}, // 50 / 3
    {"OtherTypesDealTheFloor", {50}, {}, {{"DmgType", "0"}}},
    {"StrongerAgainstAShield", {1600}, [](Unit& c, Unit& e) { c.StrengthenShieldDamage = 1, e.CurShield = 2000; }},
    {"ThroughAShield", {1300}, [](Unit& c, Unit& e) { c.StrengthenShieldDamage = 1, e.CurShield = 1000; }}, // 1000 + 600 / 2
    {"TooMuchForAnInt", {INT_MAX}, [](Unit& c, Unit&) { Give(c, AP, 1e20f); }},
};
// clang-format on

class DamageTest : public SkillsTest, public testing::WithParamInterface<DamageCase> {};

// The starting point of the cases is 1000 - 200 = 800. The rows must be declared before Begin
// builds the units from them, and the case's own changes must follow it.
TEST_P(DamageTest, IsAsWorkedOutByHand) {
    // A combo of 2 takes the second entry, 800 * 1.25 = 1000. A combo of 9 lies past the end and
    // takes the last one, 800 * 1.5 = 1200.
    Constant("COMBO_TIMES", "1;1.25;1.5");
    // This is the mark for the Execution case: with it on the enemy, IncreaseDamageExecute raises
    // 800 to 1200, and without it the damage stays at 800.
    Buff(1, {{"Attribute", "Break"}, {"buffdescType", "ExecuteDamage"}});
    Card({{pb::AP, 1000}}, GetParam().skill);
    Enemy({{pb::DP, 200}});
    Begin();
    // Calling an empty std::function would throw, hence the check.
    if (GetParam().prepare) GetParam().prepare(CardAt(1), EnemyAt(1));
    EXPECT_EQ(Hits(Upper()), GetParam().hits);
    // Wrong skill settings are reported in the log and not by an exception, so a right figure
    // alone would not show them.
    EXPECT_EQ(TakeLog(), "");
}
INSTANTIATE_TEST_SUITE_P(Steps, DamageTest, testing::ValuesIn(kDamageCases), [](auto& c) { return c.param.name; });

TEST_F(SkillsTest, EachStepIsRoundedAsAFloat) {
    // This factor goes into the recorded ratio: 1.2f * 100 * 7 comes out slightly above 840 and is
    // rounded up to the 841 below.
    init_.set_rand(7);
    Constant("COMBO_TIMES", "1.2");
    Card();
    Enemy();
    Begin();
    Board().ComboCnt = 1;
    // Damage to an enemy is rounded up, so the tiny surplus of the float costs a whole point. In
    // double precision the figure could come out differently.
    EXPECT_EQ(Hits(Upper()), Ints{121}); // 100 * 1.2f is 120.00001
    EXPECT_EQ(BattleResultManager::Instance().battleRecord.atker_hp().huihe_hp(0).max_combo_hurt_ratio(0), 841);
}

TEST_F(SkillsTest, AnEnemyTakesAllItsHitsFromTheSideAtOnceShieldFirst) {
    // The team's defence counts for both cards. The first faces 1000 attack with 5000 defence and
    // takes the floor of 50 in three hits, the second is left with 500 defence.
    Team({{pb::DP, 5000}});
    Card();
    Card({{pb::DP, -4500}});
    Enemy({{pb::AP, 1000}}, {{{"TargetCount", "0"}, {"InjuriesNum", "3"}, {"MultiDmg", "1.5"}}});
    Begin();
    Board().CurShield = 100;
    // The enemy is at full health and so above the threshold of 5000, which adds half its attack.
    // The second card takes (1500 - 500) * 1.5 = 1000 * 1.5 = 1500.
    EnemyAt(1).PassiveAppPer1 = {{5000, 0.5f}};
    Resolve(*EnemyAt(1).SkillList()[0]);
    EXPECT_EQ(Board().CurTotalHP, kFullHealth + 100 - 3 * 16 - 1500); // the floor is cut for cards
    // Resolving changes the calculated health at once. The shown health follows when the hits are
    // played, which does not happen here.
    EXPECT_EQ(Board().CurShowHP, kFullHealth);
}

TEST_F(SkillsTest, AMissBreaksTheComboUnlessTheHitIsCertain) {
    Card({{pb::Hit, 0}});
    Enemy({{pb::Ev, 2000}});
    Begin();
    const auto misses = [] { return Resolve(Upper()).TargetData.at(0).IsMissing; };
    Board().ComboCnt = 3;
    EXPECT_TRUE(misses());
    EXPECT_EQ(std::pair(Board().ComboCnt, Board().ComBoOnShow()), std::pair(0, -1));
    // The boost makes one attack certain and is used up by it, so the next one misses again.
    CardAt(1).TriggerBoost(false);
    EXPECT_FALSE(misses());
    EXPECT_TRUE(misses());
    CardAt(1).SetData(MustHit, 1);
    // The miss before left the combo at 0, so the 2 expected below is the work of a single hit.
    Board().ComboAddHitPer = 9999;
    EXPECT_FALSE(misses());
    EXPECT_EQ(Board().ComboCnt, 2);
    CardAt(1).SetData(MustHit, 1);
    EXPECT_TRUE(misses());
    // The guide's answer goes before the calculated chance: the card that has just missed now
    // hits.
    guideSkillRate.Set([] { return GuideSkillRate::HIT; });
    EXPECT_FALSE(misses());
}

TEST_F(SkillsTest, TheRoleNeitherLengthensNorBreaksTheCombo) {
    Role({{}});
    Card();
    Enemy();
    Begin();
    Board().ComboCnt = 3;
    Resolve(*Battle().RoleData->ActiveSkill);
    EXPECT_EQ(Board().ComboCnt, 3);
    // Forces the miss that sets a card's combo back to 0, so the second check doesn't depend on
    // chance.
    guideSkillRate.Set([] { return GuideSkillRate::MISS; });
    Resolve(*Battle().RoleData->ActiveSkill);
    EXPECT_EQ(Board().ComboCnt, 3);
}

TEST_F(SkillsTest, HealingCountsForEachCardThatMayBeHealedAlsoWhenTheRoleGivesIt) {
    const TestRow heal{{"SkillType", "Friend"}, {"CalcuProcess", "2"}, {"SkillP", "0.0625"}, {"TargetCount", "0"}};
    // Starts low enough that the full health of 10000 doesn't cut the healing, which would hide a
    // wrong sum.
    Team({{pb::HP, 1000}});
    Role({heal});
    Card({{pb::CP, 10000}}, heal);
    Card();
    Card();
    Enemy();
    Begin();
    // Leaves two of the three cards to count. A share of 0.0625 of 10000 is 625 for each, and the
    // first card's CP of 10000 doubles its own to 1250, so the result is 4750.
    CardAt(3).IsForBidSure = true;
    Play(CardAt(1));
    Play(*Battle().RoleData->ActiveSkill);
    EXPECT_EQ(Board().CurTotalHP, 1000 + 2 * 1250 + 2 * 625);
    EXPECT_EQ(Board().CurShowHP, Board().CurTotalHP);
}

TEST_F(SkillsTest, ASkillThatDoesNotFitItsSideIsPlayedWithoutEffect) {
    // Process 2 heals, which needs the SkillType Friend, and this row leaves that out.
    Card({}, {{"CalcuProcess", "2"}});
    Enemy();
    Begin();
    Play(CardAt(1));
    EXPECT_EQ(TakeLog(), "error: 技能类型配置错误\n");
    // The skill must reach its end in spite of the error, or the fight would wait for it.
    EXPECT_EQ(CardAt(1).SkillPlayState(), SkillPlayState::OVER);
}

// --- Targets ---------------------------------------------------------------------------------------------------------

TEST_F(SkillsTest, TargetsAreTheLivingWithTheMainOneFirst) {
    Card();
    for (const float health : {50.f, 20.f, 90.f, 20.f}) Enemy({{pb::MaxHP, 100}, {pb::HP, health}});
    Begin();
    // Health below zero counts as dead just as zero does, so the first enemy drops out of the
    // choices below.
    EnemyAt(1).SetData(HP, -50);
    EXPECT_EQ(Positions(ChooseTargets(Upper())), Ints{2});
    // Enemies 2 and 4 are equally low at 20 of 100. The attack above takes 2, the healing takes 4.
    EXPECT_EQ(GetHealTarget(), &EnemyAt(4));
    // A count of -1 asks for all the living. The main target leads and the others follow by
    // position.
    EXPECT_EQ(Positions(GetSkillEnemyTarget(&EnemyAt(4), -1)), (Ints{4, 2, 3}));
    std::set<Ints> pairs;
    // The second target is drawn from the two others. If both are equally likely, 20 draws miss
    // one of the pairs about twice in a million runs.
    for (int draw = 0; draw < 20; ++draw) pairs.insert(Positions(GetSkillEnemyTarget(&EnemyAt(3), 2)));
    EXPECT_EQ(pairs, (std::set<Ints>{{3, 2}, {3, 4}}));
}

TEST_F(SkillsTest, BuffsAreFiledForTheirBearers) {
    const std::vector<std::pair<std::string, Ints>> cases{
        {"self", {1}},      {"selfall", {1, 2, 3}},      {"selfrandom", {3}},
        {"target", {2001}}, {"targetall", {2001, 2002}}, {"nobody", {}}};
    // The buff ids follow the order of the cases, from 1 to 6, and the check at the end counts in
    // the same way.
    for (int id = 1; const auto& [target, bearers] : cases) Buff(id++, {{"Attribute", "Break"}, {"Target", target}});
    // This type goes to the list for before the skill. The skill names the buff twice, yet it is
    // filed once.
    Buff(7, {{"Attribute", "Break"}, {"EffectiveType", "1"}});
    Card({}, {{"Buff", "1;2;3;4;5;6;7;7"}});
    Card();
    Card();
    Enemy();
    Enemy();
    Begin();
    // Leaves card 3 as the one expected for selfrandom, while selfall still includes the stunned
    // card.
    CardAt(2).IsStun.SetValue(true);
    GetCurSkillBuff(Upper(), ChooseTargets(Upper()));
    std::map<int, Ints> filed;
    for (const auto& buff : CardAt(1)._mAfterUsedSkillBuffList)
        filed[buff->BuffId].push_back(static_cast<int>(buff->_EffectEntity->EntityId));
    // Indexing the map creates an empty list for a buff that was not filed, which is what the case
    // "nobody" expects.
    for (int id = 1; const auto& [target, bearers] : cases) EXPECT_EQ(filed[id++], bearers) << target;
    EXPECT_EQ(CardAt(1)._mBeforeUseSkillBuffList.size(), 1);
}

// --- Units and their choices -----------------------------------------------------------------------------------------

TEST_F(SkillsTest, ACardIsBoostedInItsThirdTurnAtTheLatestAndThenPlaysTheVariant) {
    // Together with the guide's 0 this rules out a boost by chance, so the one in the third turn
    // comes from the waiting.
    Constant("BAP", "-10000");
    guideBoost.Set([] { return 0; });
    Card();
    Enemy();
    Begin();
    Ints ids;
    // The quotient is 1 for the plain skill and 2 for the boosted variant. The turn ends after the
    // id is noted, so the first entry belongs to the first turn.
    for (int turn = 1; turn <= 4; ++turn, EndTurn()) ids.push_back(Upper().SkillData.ID / kBoostedOffset);
    EXPECT_EQ(ids, (Ints{1, 1, 2, 1}));
}

TEST_F(SkillsTest, ABoostByAPassiveSkillHoldsInTheTurnThatFollows) {
    Constant("BAP", "-10000");
    guideBoost.Set([] { return 0; });
    // With chance ruled out, this buff of the role's passive skill is the one source of the boost.
    Buff(1, {{"Attribute", "Boost"}, {"EffectiveType", "4"}, {"Target", "selfall"}});
    Role({{{"SkillUseType", "3"}, {"Buff", "1"}}});
    Card();
    Enemy();
    Begin();
    EXPECT_TRUE(CardAt(1).IsBoost());
    EndTurn();
    EXPECT_FALSE(CardAt(1).IsBoost());
}

TEST_F(SkillsTest, AnEnemyChoosesItsMostUrgentSkillThatCanBeUsed) {
    Card();
    Enemy({}, {{{"Priority", "3"}},
               {{"Priority", "0"}, {"PreCD", "2"}},
               {{"Priority", "0"}, {"Condition", "2,5;1,300"}},
               {{"SkillUseType", "3"}},
               {{"Priority", "1"}},
               {{"Priority", "1"}}});
    Begin();
    // The lowest number is the most urgent. Skill 1 still waits for its PreCD, skill 2 fails its
    // condition and skill 3 is passive, so 4 wins, being ahead of 5 at the same priority.
    EXPECT_EQ(Ids(BehaviorTreeManager::Instance().ChooseEnemySkills(EnemyAt(1))), Ints{4});

    MonsterAgent agent;
    agent.Entity = &EnemyAt(1);
    // The range may begin before the first skill, and the same skill may be chosen more than once.
    agent.SelectSkills(-5, 5, 3);
    EXPECT_EQ(Ids(agent.UseSkills), (Ints{0, 4, 0}));
    agent.SelectSkills(0, 99, INT_MAX);
    // A huge count must stop early instead of filling the memory.
    EXPECT_LT(agent.UseSkills.size(), 100);
    // Index 6 lies behind the six skills and is reported as cooling down, so a tree that names it
    // can't use it.
    EXPECT_TRUE(agent.CheckSkillInCD(1) && agent.CheckSkillInCD(3) && agent.CheckSkillInCD(6) &&
                !agent.CheckSkillInCD(0));
    agent.SelectSkill(1, 4);
    EXPECT_EQ(EnemyAt(1).SkillPlayState(), SkillPlayState::OVER);
}

TEST_F(SkillsTest, ATreeReadsForWhomItChoosesAndWhatItHasChosen) {
    // Plays the skill twice, but only for the enemy 2001, and only when the first choice was the skill 200100.
    files::Write(SharedGlobalConstants::AssetLoadPath() / "BehaviorTree/Reader.xml", R"(
        <sequence>
            <compare is="2001"><call name="Entity"/></compare>
            <call name="SelectSkill" args="0,0"/>
            <compare is="1"><call name="UseSkills"/></compare>
            <compare is="200100"><call name="UseSkills[]" args="0"/></compare>
            <compare is="0"><call name="UseSkills[]" args="1"/></compare>
            <call name="SelectSkills" args="0,0,2"/>
        </sequence>)");
    Card();
    for (int enemy = 0; enemy < 2; ++enemy) Enemy({}, {{}}, {{"BehaviorTree", "Reader"}});
    Begin();
    // It is 2 and not 3 because SelectSkills replaces what SelectSkill chose. The second enemy is
    // 2002, fails the first comparison and ends the sequence with nothing chosen.
    EXPECT_EQ(BehaviorTreeManager::Instance().ChooseEnemySkills(EnemyAt(1)).size(), 2);
    EXPECT_TRUE(BehaviorTreeManager::Instance().ChooseEnemySkills(EnemyAt(2)).empty());
}

TEST_F(SkillsTest, ATreeThatWasDownloadedWhileBundlesWereInUseCountsAtOnce) {
    // The test puts this tree into the temporary folder alone, so a choice below proves that the
    // folder is searched after the switch.
    files::Write(SharedGlobalConstants::AssetLoadPathTemp() / "BehaviorTree/Late.xml",
                 files::Read(SharedGlobalConstants::AssetLoadPath() / "BehaviorTree/Monst.xml"));
    AssetBundleLoadManager::SetUseAssetsTemp(true);
    Card();
    Enemy({}, {{}}, {{"BehaviorTree", "Late"}});
    Begin();
    EXPECT_EQ(BehaviorTreeManager::Instance().ChooseEnemySkills(EnemyAt(1)).size(), 1);
}

TEST_F(SkillsTest, AnEnemyInARushPlaysItsSkillTwice) {
    Card();
    Enemy();
    Begin();
    EnemyAt(1).IsRush = true;
    EndTurn();
    // One default attack takes 100, so 200 means two.
    EXPECT_EQ(Board().CurTotalHP, kFullHealth - 200);
}

TEST_F(SkillsTest, TheAutomaticFightSavesTheLeadersHealingUntilAllOfItCounts) {
    Role({{{"SkillType", "Friend"}, {"CalcuProcess", "2"}, {"SkillP", "0.25"}}});
    Card();
    Enemy();
    Begin();
    // The healing is 0.25 * 10000 = 2500. At 7501 one point would be lost, so the role waits, and
    // at 7500 the whole of it counts.
    for (const auto& [health, skills] : {std::pair{7501, Ints{11}}, {7500, Ints{1, 11}}}) {
        Board().CurTotalHP = health;
        EXPECT_EQ(Ids(BehaviorTreeManager::Instance().ChoosePlayerSkills()), skills);
    }
}

TEST_F(SkillsTest, TheAutomaticFightHealsWhenLowAndPlaysItsBestAttackLast) {
    const TestRow heal{{"SkillType", "Friend"}, {"CalcuProcess", "2"}, {"SkillP", "0.25"}, {"AP", "3"}};
    Team({{pb::HP, 2999}});
    Role({{}});
    Card({}, {{"AP", "3"}}, heal);
    Card({{pb::AP, 500}}, {{"AP", "3"}}, heal);
    // The second skill strikes both enemies with 300 and so outweighs the 100 of card 1, which is
    // why 32 comes last.
    Card({{pb::AP, 300}}, {}, {{"TargetCount", "0"}, {"AP", "3"}});
    Card({{pb::AP, 50}}, {{"AP", "2"}}, {{"MultiDmg", "2"}, {"AP", "2"}});
    Enemy();
    Enemy();
    Begin();
    auto& trees = BehaviorTreeManager::Instance();
    // The role, the better healer, and the attacks of cards 1 and 3. For card 4 no points are left.
    EXPECT_EQ(Ids(trees.ChoosePlayerSkills()), (Ints{1, 22, 11, 32}));

    Board().CurTotalHP = 3000;
    // Two points rule out the rows that cost 3: both skills of cards 1 and 2 and the second of
    // card 3. That leaves skill 31 and those of card 4.
    Board().CurAp = 2;
    EXPECT_EQ(Ids(trees.ChoosePlayerSkills()), (Ints{1, 31}));
    // With card 3 out, the choice falls to card 4, and the boost below moves it from its first
    // skill to its second.
    CardAt(3).IsStun.SetValue(true);
    EXPECT_EQ(Ids(trees.ChoosePlayerSkills()), (Ints{1, 41}));
    CardAt(4).TriggerBoost(false);
    EXPECT_EQ(Ids(trees.ChoosePlayerSkills()), (Ints{1, 42}));
}

} // namespace
} // namespace game
