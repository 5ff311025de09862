/*
 * Plays small battles on the BuffTest fixture to check how buffs compute their strength, land,
 * stack, act, run out and come from passive skills. A test describes its buffs with Timed, and its
 * units where they matter, before Begin or BeginWithAll starts the battle. Buffs then reach units
 * through Land, Lay, AddBuff or passive skills, and RoundOf, EndTurn or the CheckEntity calls move
 * time on. The outcome is read from attributes, health, the manager's lists, message counters and
 * the log. State carries over from step to step, so the expected numbers depend on the order of
 * the calls.
 */
#include "battle/BuffTest.h"
#include "battle/buffs/ConculationToolEx.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/ShownHealth.h"

namespace game {
namespace {

using enum BattleProperty;
using ConculationToolEx::CanTakeEffect;
using ConculationToolEx::InfluenceResult;

// --- Formulas --------------------------------------------------------------------------------------------------------

using BuffFormulaTest = BuffTest;

TEST_F(BuffFormulaTest, NamesAreReplacedWhereTheyStand) {
    // The fraction in AP and the negative Ev are deliberate inputs: AP1 has to come out rounded as
    // 1235, and -Ev1-Ev1 has to survive the double minus, since -(-3)-(-3) is 6.
    Card({{pb::AP, 1234.6f}, {pb::HPP, 5000}, {pb::Ev, -3}});
    Enemy({{pb::MaxHP, 20000}, {pb::AP, 1000}});
    Begin();
    const Unit *card = &CardAt(1), *enemy = &EnemyAt(1);
    SettleHealth(CardAt(1), -6000);
    // The health of an enemy is read from curShowHp, so (MaxHP2-HP2)/2 gives (20000-8000)/2 =
    // 6000.
    EnemyAt(1).curShowHp = 8000;
    // The suffix 1 reads the caster and 2 the target, and a null caster makes AP1 count as 0. With
    // enemy as both caster and target, a nonzero skillP takes the place of a number in the
    // formula: AP1*0.5 gives 1000*0.8 = 800 instead of 500, and a bare 2000 becomes 0.8. The first
    // row keeps its own 1.5 despite the same skillP, because there the target is a card.
    const struct {
        std::string_view formula;
        const Unit *caster, *target;
        float skillP, result;
    } cases[] = {
        {"AP1*1.5", enemy, card, 0.8f, 1500},
        {"AP1*1.5", nullptr, card, 0, 0},
        {"AP1", card, enemy, 0, 1235},
        {"MaxHP2*0.3", card, enemy, 0, 6000},
        {"MaxHP2*0.3", enemy, card, 0, 3000},
        {"HP2*0.05", enemy, card, 0, 300},
        {"(MaxHP2-HP2)/2", card, enemy, 0, 6000},
        {"AP3+.5+7", card, enemy, 0, 7},
        {"-Ev1-Ev1", card, enemy, 0, 6},
        {"AP1*0.5", enemy, enemy, 0.8f, 800},
        {"AP1*0.5", enemy, enemy, 0, 500},
        {"0.5*AP1*0.5", enemy, enemy, -0.00001f, -0.005f},
        {"2000", enemy, enemy, 0.8f, 0.8f},
    };
    for (const auto& c : cases)
        EXPECT_FLOAT_EQ(InfluenceResult(c.formula, c.skillP, c.caster, c.target), c.result) << c.formula;
    // A malformed formula has to throw rather than yield 0. Names are case-sensitive here, so hp1
    // is rejected, and so is a division by zero.
    for (const auto* wrong : {"hp1", "AP1*", "1/0*1", "", "2*AP1"})
        EXPECT_ANY_THROW(InfluenceResult(wrong, 0.8f, enemy, enemy)) << wrong;
}

TEST_F(BuffFormulaTest, OneConditionMustHoldAndAnExecutionSeesOnlyTheTargetOfItsCaster) {
    Timed(1, "Break", "0", "0");
    Timed(2, "IncreaseDamage", "ExecuteDamage", "0");
    BeginWithAll();
    // SetData adds to the value instead of replacing it, which leaves the enemy 4000 health, less
    // than half of its maximum.
    EnemyAt(1).SetData(HP, -6000);
    const BuffPtr plain = BuffDataEx::Make(&CardAt(1), 1, &EnemyAt(1), 0);
    // Alternatives are separated by semicolons and one true one is enough. AP1>100 is false at the
    // fixture's AP of 100, so the last two rows hold only through their other half. Unlike in
    // InfluenceResult, a lower-case hp2 is accepted.
    for (const auto* holds : {"0", "HP2<MaxHP2*0.5", "hp2==4000;AP1>100", "AP1>100;HP1==MaxHP1"})
        EXPECT_TRUE(CanTakeEffect(holds, *plain, nullptr)) << holds;
    // Both halves of the first row are false: 4000 is not above 5000 and 100 is not above 100. A
    // formula without a comparison does not count as true either.
    for (const auto* fails : {"HP2>MaxHP2*0.5;AP1>100", "AP1"})
        EXPECT_FALSE(CanTakeEffect(fails, *plain, nullptr)) << fails;

    const BuffPtr execution = BuffDataEx::Make(&CardAt(1), 2, &EnemyAt(1), 0);
    SkillResultDataEx result;
    // The enemy does have health left, so it is the missing skill result that makes this fail. The
    // loop below supplies one for each card, and only the result of the buff's own caster
    // satisfies the condition.
    EXPECT_FALSE(CanTakeEffect("HP2>0", *execution, nullptr));
    for (auto* card : Battle().CardData) {
        result.Skill = card->GetSkill(true);
        EXPECT_EQ(CanTakeEffect("HP2>0", *execution, &result), card == &CardAt(1));
    }
}

// --- Landing ---------------------------------------------------------------------------------------------------------

using BuffManagerTest = BuffTest;

TEST_F(BuffManagerTest, TheOddsCountFettersAndResistance) {
    // Rates are in ten-thousandths. Hit and resistance matter only in rows with IsStandEv set: the
    // second row stays at 0 despite a full hit bonus, while the last reaches certainty with
    // 5000+7500-2500 = 10000. A fetter of 1 lands a buff of rate 0, but 0.9 does not. For an even
    // chance about 100 of 200 are expected, and the margin of 30 is over four standard deviations,
    // so chance hardly ever fails the test.
    const struct {
        std::string rate, resisted;
        float fetter, nerfHit, nerfResist;
        int least, most; // of 200
    } cases[] = {
        {"9999", "false", 0, 0, 0, 200, 200},      {"0", "false", 0, 10000, 0, 0, 0},
        {"5000", "false", 0, 0, 0, 70, 130},       {"0", "false", 0.9f, 0, 0, 0, 0},
        {"0", "false", 1, 0, 0, 200, 200},         {"10000", "true", 0, 0, 10000, 0, 0},
        {"5000", "true", 0, 7500, 2500, 200, 200},
    };
    // Ids are handed out in row order starting at 1. The second loop counts the same way, which is
    // what ties each row to its buff.
    for (int id = 0; const auto& c : cases)
        Timed(++id, "Break", "0", "0", {{"TriggerRate", c.rate}, {"IsStandEv", c.resisted}});
    BeginWithAll();
    SkillDataEx& skill = *CardAt(1).GetSkill(true);
    for (int id = 0; const auto& c : cases) {
        skill.effectUp = {0, c.fetter};
        CardAt(1).ResetData(IncreaseNerfHit, c.nerfHit / 10000);
        EnemyAt(1).ResetData(IncreaseNerfResist, c.nerfResist / 10000);
        const BuffPtr buff = BuffDataEx::Make(&CardAt(1), ++id, &EnemyAt(1), 0);
        int landed = 0;
        for (int i = 0; i < 200; ++i) landed += Buffs().AddBuff(*buff, &skill) != nullptr;
        EXPECT_TRUE(landed >= c.least && landed <= c.most) << id << ": " << landed;
    }
}

TEST_F(BuffManagerTest, ArmourImmunityAndDeathKeepBuffsOff) {
    Timed(1, "SuperArmor", "0", "0");
    // An entry with an underscore names kind and attribute together: ChangeHP_Poison stops buff 5
    // but lets the recovery of buff 6 through. The plain Stun entry does not stop buff 4; buff 3
    // is turned away because it is deviant and the card wears SuperArmor.
    Timed(2, "ImmunityBuff", "0", "0", {{"ImmunityAttribute", "Stun;Expose_0;ChangeHP_Poison"}});
    Timed(3, "Stun", "0", "0", {{"isDeviant", "true"}});
    Timed(4, "Stun", "0", "0");
    Timed(5, "ChangeHP", "Poison", "0");
    Timed(6, "ChangeHP", "HpRecovery", "0");
    // Kept off by its condition alone, as the target's AP is 100 and not above it.
    Timed(7, "Break", "0", "0", {{"Condition", "AP2>100"}});
    BeginWithAll();
    auto &card = CardAt(1), &other = CardAt(2);
    Lay(1, card, card);
    Lay(2, card, card);
    for (const int id : {3, 4, 5, 6, 7}) EXPECT_EQ(Land(id, other, card) != nullptr, id == 4 || id == 6) << id;
    // With the armour and the immunity cleared, the same two buffs land, which proves that the
    // refusals came from those buffs and not from the rows themselves.
    Buffs().ClearBuff(card);
    EXPECT_TRUE(Land(3, other, card) && Land(5, other, card));

    EXPECT_FALSE(Buffs().AddBuff(*BuffDataEx::Make(&card, 4, nullptr, 0)));
    // Cards share the one health total on the board, while an enemy has its own, so this
    // assignment puts both sides at zero health.
    EnemyAt(1).curShowHp = Board().CurTotalHP = 0;
    EXPECT_FALSE(Land(4, card, EnemyAt(1)));
    EXPECT_FALSE(Land(4, card, other));
}

TEST_F(BuffManagerTest, NeitherAnUnknownKindNorAWrongConditionLands) {
    Timed(1, "Sparkle", "0", "999");
    // The first alternative is true, yet the unknown attribute in the second spoils the whole
    // condition, and the log names the buff and the attribute.
    Timed(2, "Break", "0", "0", {{"Condition", "1==1;Luck2>0"}});
    BeginWithAll();
    EXPECT_FALSE(Land(2, CardAt(1), EnemyAt(1)));
    EXPECT_NE(TakeLog().find("buff 2: \"Luck\" is no attribute"), std::string::npos);
    EXPECT_FALSE(Land(1, CardAt(1), EnemyAt(1)));
    EXPECT_NE(TakeLog().find("Sparkle"), std::string::npos);
}

// --- Stacks ----------------------------------------------------------------------------------------------------------

TEST_F(BuffManagerTest, OnlyTimedBuffsStackAndBeginAnew) {
    Timed(1, "DP", "0", "10");
    Timed(2, "Ev", "0", "10", {{"Recover", "false"}});
    BeginWithAll();
    auto& enemy = EnemyAt(1);
    // Held by reference, so the checks at the end see what the counters have grown to by then.
    const int &added = Count(msg::MgrToUI_AddBuffIcon), &refreshed = Count(msg::MgrToUI_FreshBuffIcon);
    // The fourth pass expects 3 again because the stack is full by then. Buff 2 stays at 10
    // throughout, since with Recover off it does not stack.
    for (const int stacks : {1, 2, 3, 3}) {
        Lay(2, CardAt(1), enemy);
        const BuffPtr buff = Lay(1, CardAt(stacks == 1 ? 1 : 2), enemy);
        // Lay has already let the stack act, so firing again must not add another 10.
        Buffs().Fire(buff);
        EXPECT_EQ(enemy.GetData(DP), 10 * stacks);
        EXPECT_EQ(enemy.GetData(Ev), 10);
        EXPECT_EQ(buff->TriggerEntity->Pos, stacks == 1 ? 1 : 2);
        RoundOf(eCamp::Player);
        // The base duration is 2 and each player round takes one off. Reading 1 after every pass
        // shows that each new stack, even one beyond the limit, starts the duration anew and
        // passes the buff to its latest caster.
        EXPECT_EQ(buff->BuffDuration, 1);
    }
    Lay(2, CardAt(1), enemy);
    // The manager's list and the lists of the bearer hold the same buffs in different orders, so
    // an index into one says nothing about the other.
    EXPECT_EQ(IdsOf(Buffs().bufflist), (Ints{2, 1}));
    EXPECT_EQ(IdsOf(enemy.curEntityBuff), (Ints{1, 2}));
    EXPECT_EQ(IdsOf(enemy.DeBuffLis), (Ints{1, 2}));
    EXPECT_EQ(added, 2);
    // Buff 1 was laid four times: one new icon and three refreshes. Buff 2 adds the other icon and
    // refreshes none.
    EXPECT_EQ(refreshed, 3);
}

TEST_F(BuffManagerTest, ExactlyWhatWasGivenIsTakenBack) {
    Timed(1, "DP", "0", "AP1");
    BeginWithAll();
    auto& enemy = EnemyAt(1);
    // Land only puts the buff on, whereas Lay also lets it act. Hence the first stack has
    // contributed nothing when DP is read as 100.
    Land(1, CardAt(1), enemy);
    Lay(1, CardAt(1), enemy);
    EXPECT_EQ(enemy.GetData(DP), 100) << "not the stack that had not acted yet";
    // AP rises from 100 to 1000, so the next stack gives 1000 and the sum is 1100. Recovery has to
    // return these recorded amounts; recomputing from the current AP would take back too much. The
    // Fire after it must not bring a recovered buff back to work.
    CardAt(1).SetData(AP, 900);
    const BuffPtr buff = Lay(1, CardAt(1), enemy);
    EXPECT_EQ(enemy.GetData(DP), 1100);
    Buffs().RecoverBuff(buff);
    Buffs().Fire(buff);
    EXPECT_EQ(enemy.GetData(DP), 0);
}

TEST_F(BuffManagerTest, OnlyGoodBuffsThatRunOutAreLengthened) {
    Timed(1, "BuffAddDuration", "0", "2");
    Timed(2, "Break", "0", "0", {{"IsBuff", "true"}});
    Timed(3, "Break", "0", "0");
    Timed(4, "Break", "0", "0", {{"IsBuff", "true"}, {"Duration", "999"}});
    BeginWithAll();
    Lay(1, CardAt(1), CardAt(1));
    // The base of 2 becomes 4 for a good buff, and landing it again gives 4 once more instead of
    // adding up to 6. Buff 3 is not marked as good and buff 4 has the duration 999, so both keep
    // theirs.
    for (const auto& [id, duration] : {std::pair{2, 4}, {2, 4}, {3, 2}, {4, 999}})
        EXPECT_EQ(Land(id, CardAt(1), CardAt(1))->BuffDuration, duration) << id;
}

TEST_F(BuffManagerTest, BuffsWithoutDurationShowNeitherIconNorMark) {
    Timed(1, "DP", "0", "10", {{"Duration", "0"}});
    Timed(2, "DP", "0", "10", {{"Duration", "999"}});
    BeginWithAll();
    const std::array counts{&Count(msg::MgrToUI_AddBuffIcon), &Count(msg::MgrToUI_FreshBuffIcon),
                            &Count(msg::MgrToUI_RemoveBuffIcon), &Count(msg::MgrToData_AddDeBuffEff)};
    // Each id is laid twice to reach both the add and the refresh path; RecoverAllBuff then covers
    // removal.
    for (const int id : {1, 2, 1, 2}) Lay(id, CardAt(1), CardAt(1));
    Buffs().RecoverAllBuff();
    for (const int* count : counts) EXPECT_EQ(*count, 0);
}

// --- Rounds ----------------------------------------------------------------------------------------------------------

TEST_F(BuffManagerTest, DurationsCountInTheRoundsOfTheCasterAndIntervalsInThoseOfTheEnemies) {
    Timed(1, "Break", "0", "0");
    Timed(2, "Break", "0", "0");
    Timed(3, "Break", "0", "0", {{"Recover", "false"}, {"IntervalBuff", "1"}, {"Interval", "1"}});
    Timed(4, "Break", "0", "0", {{"Recover", "false"}});
    Timed(5, "Break", "0", "0", {{"EffectiveType", "6"}});
    BeginWithAll();
    for (const int id : {1, 3, 4, 5}) Lay(id, CardAt(1), CardAt(1));
    Lay(2, EnemyAt(1), CardAt(1));
    const int& iconsGone = Count(msg::MgrToUI_RemoveBuffIcon);
    // Buff 3 goes in the first enemy round through its interval, although a card cast it. Buff 1
    // goes in the second player round and buff 2, cast by an enemy, in the second enemy round,
    // each after two rounds of its caster's side. Buffs 4 and 5 do not run out by rounds, so three
    // icons vanish in all.
    const std::pair<eCamp, Ints> rounds[] = {{eCamp::Player, {1, 3, 4, 5, 2}},
                                             {eCamp::Enemy, {1, 4, 5, 2}},
                                             {eCamp::Player, {4, 5, 2}},
                                             {eCamp::Enemy, {4, 5}}};
    for (const auto& [side, left] : rounds) {
        RoundOf(side);
        EXPECT_EQ(IdsOf(Buffs().bufflist), left);
    }
    EXPECT_EQ(iconsGone, 3);
}

TEST_F(BuffManagerTest, EachActsAtItsOwnTime) {
    // The losses of 1, 10 and 100 show up in separate digits, so a total such as 111 tells which
    // buffs have acted. Type 3 acts in the player round, 5 in the enemy round and 6 before the
    // bearer's first action.
    Timed(3, "ChangeHP", "Poison", "0-1", {{"EffectiveType", "3"}});
    Timed(5, "ChangeHP", "Poison", "0-10", {{"EffectiveType", "5"}});
    Timed(6, "ChangeHP", "Poison", "0-100", {{"EffectiveType", "6"}});
    BeginWithAll();
    auto& enemy = EnemyAt(1);
    for (const int id : {3, 5, 6}) Land(id, CardAt(1), enemy);
    const auto lost = [&] { return kFullHealth - enemy.curShowHp; };
    RoundOf(eCamp::Enemy);
    EXPECT_EQ(lost(), 10);
    RoundOf(eCamp::Player);
    Buffs().CheckEntityBeforeFirstActBuff(EnemyAt(2).EntityId);
    EXPECT_EQ(lost(), 11);
    Buffs().CheckEntityBeforeFirstActBuff(enemy.EntityId);
    EXPECT_EQ(lost(), 111);
    // The two calls together cost only another 100, and the card in the set, which bears nothing,
    // does no harm.
    for (int i = 0; i < 2; ++i) Buffs().CheckEntitySetBeforeFirstActBuff({CardAt(1).EntityId, enemy.EntityId});
    EXPECT_EQ(lost(), 211);
}

TEST_F(BuffManagerTest, ABuffOfTheFirstActionActsInEachTurn) {
    Timed(6, "ChangeHP", "Poison", "0-100", {{"EffectiveType", "6"}});
    BeginWithAll();
    Land(6, CardAt(1), EnemyAt(1));
    for (int turn = 0; turn < 2; ++turn) EndTurn();
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 200);
}

// The values read as points and turns: 3;1 pays 3 points once after one turn, and 2;2 pays 2
// points in every second turn.
TEST_F(BuffManagerTest, DelayedActionPointsComeOnceAndPeriodicOnesEverySoManyTurns) {
    Timed(1, "APRecovery", "AddApReduce", "3;1");
    Timed(2, "APRecovery", "ADDAp", "2;2");
    BeginWithAll();
    for (const int id : {1, 2}) Lay(id, CardAt(1), CardAt(1));
    Ints points;
    for (int turn = 0; turn < 4; ++turn) {
        // Emptying the points first makes each entry show the income of one turn alone.
        Board().CurAp = 0;
        EndTurn();
        points.push_back(Board().CurAp);
    }
    EXPECT_EQ(points, (Ints{5 + 3, 5 + 2, 5, 5 + 2})); // 5 come back in each turn
}

TEST_F(BuffManagerTest, FurtherTapsOnTheEndOfATurnDoNothing) {
    // The long duration keeps the poison alive, so a turn run by a second or third tap would show
    // as another 100 lost.
    Timed(6, "ChangeHP", "Poison", "0-100", {{"EffectiveType", "6"}, {"Duration", "9"}});
    BeginWithAll();
    Play(CardAt(1));
    Land(6, EnemyAt(1), CardAt(1));
    auto& skill = *CardAt(2).GetSkill(true);
    skill.Operation = eBattleOperation::Manual;
    Battle().SkillPlayer().TriggerSkillHandle(skill);
    for (int tap = 0; tap < 3; ++tap) PostBattleEvent(msg::MgrToState_EndTurn);
    EXPECT_EQ(Board().CurTotalHP, kFullHealth - 100);
}

TEST_F(BuffManagerTest, ADeathInTheMiddleOfAWalkSkipsNobodyElse) {
    Timed(1, "ChangeHP", "Poison", "0-MaxHP2", {{"EffectiveType", "5"}});
    Timed(2, "APRecovery", "AddImmediately", "1", {{"EffectiveType", "5"}});
    Timed(3, "ChangeHP", "Poison", "0-MaxHP2", {{"EffectiveType", "6"}});
    Timed(4, "APRecovery", "AddImmediately", "5", {{"EffectiveType", "6"}});
    BeginWithAll();
    Board().CurAp = 0;
    // Enemy 1 holds buff 4 ahead of the deadly buff 1 and buff 2 behind it, so its death removes
    // entries on both sides of the walk's position. The buff 2 of enemy 2 must still act, giving 1
    // point; a point from the dead enemy as well would make it 2.
    for (const int id : {4, 1, 2}) Land(id, CardAt(1), EnemyAt(1));
    for (const int id : {2, 3, 4}) Land(id, CardAt(1), EnemyAt(2));
    RoundOf(eCamp::Enemy);
    EXPECT_EQ(Board().CurAp, 1);
    const int& countedDown = Count(msg::MgrToUI_ReduceBuffCount);
    // Here buff 3 kills its own bearer, so the 5 points of buff 4 behind it must not be paid and
    // nothing may be counted down for the dead.
    Buffs().CheckEntityBeforeFirstActBuff(EnemyAt(2).EntityId);
    EXPECT_EQ(Board().CurAp, 1);
    EXPECT_EQ(countedDown, 0);
    EXPECT_TRUE(EnemyAt(1).IsDead && EnemyAt(2).IsDead && Buffs().bufflist.empty());
}

// --- Passive skills --------------------------------------------------------------------------------------------------

class PassiveBuffTest : public BuffTest {
protected:
    static TestRow Passive(const std::string& buffs) { return {{"SkillUseType", "3"}, {"Buff", buffs}}; }

    /// The uids of those who bear it.
    static std::set<std::int64_t> BearersOf(int id) {
        // A set, so a bearer counts once even if the buff were listed for it twice; DP totals are
        // what reveal double application.
        std::set<std::int64_t> uids;
        for (const BuffPtr& buff : Buffs().bufflist)
            if (buff->BuffId == id) uids.insert(buff->_EffectEntity->EntityId);
        return uids;
    }
    using Uids = std::set<std::int64_t>;

    // Writes into the opening message init_, so it has to run before the battle begins.
    void Send(int id, int num) {
        auto& sent = *init_.add_buffs();
        sent.set_buff_id(id);
        sent.set_num(num);
    }
};

TEST_F(PassiveBuffTest, TheyFindTheirBearersOnce) {
    for (int id = 0;
         const char* target : {"targetall", "selfall", "self", "target", "selfrandom", "selfall", "targetall"})
        Timed(++id, "DP", "0", "10", {{"Target", target}, {"Recover", "false"}});
    Card();
    Card();
    // Buffs 1 to 5 belong to the first enemy and 6 and 7 to the role, so the same target word is
    // tried from both sides: selfall means the enemies for the former and the cards for the
    // latter.
    Enemy({}, {{}, Passive("1;2;3;4;5")});
    Enemy();
    Role({Passive("6;7")});
    Begin();
    EXPECT_NE(TakeLog().find("被动技能不支持: selfrandom"), std::string::npos);
    // Both calls repeat work done at the start and must change nothing. The entries stay at
    // 2+2+1+1+0+2+2 = 10, and card 1 keeps 10 from buff 1 plus 10 from buff 6.
    Buffs().GetCurEntityPassiveSkillBuff(EnemyAt(1));
    Buffs().AddPassiveSkillBuff();
    const Uids cards{1, 2}, enemies{2001, 2002};
    for (int id = 0; const Uids& bearers : {cards, enemies, Uids{2001}, Uids{2001}, Uids{}, cards, enemies})
        EXPECT_EQ(BearersOf(++id), bearers);
    EXPECT_EQ(Buffs().PassivebuffDatalist.size(), 10u);
    EXPECT_EQ(CardAt(1).GetData(DP), 20);
}

TEST_F(PassiveBuffTest, ThoseOfRoundsWaitForThemAndStackOnlyWhenTheyCan) {
    Timed(1, "DP", "0", "10", {{"Target", "selfall"}, {"EffectiveType", "5"}, {"Duration", "5"}});
    // The stack limit of 1 is what separates this buff from buff 1, which is free to grow.
    Timed(2, "Ev", "0", "10",
          {{"Target", "targetall"}, {"EffectiveType", "3"}, {"Duration", "5"}, {"StackNumber", "1"}});
    Timed(3, "Break", "0", "0", {{"Target", "selfall"}, {"Duration", "1"}});
    Role({Passive("1;2;3")});
    BeginWithAll();
    EXPECT_EQ(IdsOf(Buffs().bufflist), (Ints{3, 3, 1, 1})) << "nothing counts down in the first round";
    EXPECT_EQ(std::ranges::count(IdsOf(Buffs().PassivebuffDatalist), 3), 0);
    RoundOf(eCamp::Enemy);
    EXPECT_EQ(CardAt(1).GetData(DP), 10);
    for (int turn = 0; turn < 2; ++turn) RoundOf(eCamp::Player);
    EXPECT_EQ(CardAt(1).GetData(DP), 30);
    // Buff 1 has meanwhile stacked to 30, but this one is full. Its duration has fallen from 5 to
    // 3 over the two player rounds, so the passive does not renew it either.
    EXPECT_EQ(EnemyAt(1).GetData(Ev), 10);
    EXPECT_EQ(EnemyAt(1).curEntityBuff.at(0)->BuffDuration, 3);
}

TEST_F(PassiveBuffTest, TheBuffsOfTheFightGoToSoManyOfASide) {
    for (int id = 0; const char* target : {"selfall", "target", "self", "targetall"})
        Timed(++id, "Break", "0", "0", {{"Target", target}});
    // The unknown id 99 comes first to show that it does not stop those after it. A count of 0
    // means the whole side, 7 is cut down to the two cards there are, and -1 gives the buff to
    // nobody.
    for (const auto& [id, num] : {std::pair{99, 0}, {1, 0}, {2, 2}, {3, 7}, {4, -1}}) Send(id, num);
    BeginWithAll();
    EXPECT_EQ(BearersOf(1), (Uids{1, 2}));
    EXPECT_EQ(BearersOf(2).size(), 2u);
    // The set is sorted, so if its smallest uid is an enemy's, both are.
    EXPECT_GE(*BearersOf(2).begin(), 2001);
    EXPECT_EQ(BearersOf(3), (Uids{1, 2}));
    EXPECT_EQ(BearersOf(4), Uids{});
}

TEST_F(PassiveBuffTest, HalosOfTheRoleReachAllCardsOrAllEnemies) {
    for (int id = 0; const char* target : {"selfall", "targetall", "self"})
        Timed(++id, "DP", "0", "10", {{"Target", target}});
    // Without passive skills on the role, any bearer found below must come from the halo list.
    Role({});
    BeginWithAll();
    auto* role = Battle().RoleData;
    for (const int id : {1, 2, 3}) role->_mhaloSkillBuffList.push_back(BuffDataEx::Make(role, id, nullptr, 0));
    Buffs().AddCardHaloBuffs();
    Buffs().AddPassiveSkillBuff();
    EXPECT_EQ(BearersOf(1), (Uids{1, 2}));
    EXPECT_EQ(BearersOf(2), (Uids{2001, 2002, 2003}));
    EXPECT_EQ(EnemyAt(3).GetData(DP), 10);
    // The entire log is compared, so the two supported targets must pass silently and self may be
    // reported only once.
    EXPECT_EQ(TakeLog(), "error: 关环技能目前生效目标类型只实现了targetall\n");
}

} // namespace
} // namespace game
