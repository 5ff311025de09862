/*
 * Plays fights from start to finish, on the sample content and on randomly drawn rows, and checks
 * that they end, that their records agree with the board and that the sample stages are as hard as
 * meant. The sample tests turn a stage and a team into an init and hand it to FightDriver with a
 * seed, except where a fight is broken off halfway. The random tests build their rows in the
 * constructor, then step the fight and tap between the steps. Both kinds can use a view that takes
 * time, and environment variables choose the fight to tell and the number of random seeds.
 */
#include <iostream>
#include <sstream>

#include "battle/BattlePorts.h"
#include "battle/FightDriver.h"
#include "battle/FightTest.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/SkillPerformance.h"
#include "framework/base/DataModel.h"
#include "framework/util/Chance.h"
#include "tables/ConnectTables.h"
#include "tables/CsvDataManager.h"
#include "tables/fights/Stage.h"

namespace game {
namespace {

/// Takes its time for everything, as animations do, so that skills overlap.
class PacedView final : public FightDriver::View {
    struct Figure final : UnitView {
        void OnEnter(Action done) override { Battle().DelayTimeAction(std::move(done), 0.7f); }
        void OnSkill(std::shared_ptr<SkillPerformance> performance) override {
            Battle().StartRoutine(Play(performance));
        }
        // Static and with the pointer by value, so the coroutine's frame owns the performance
        // through its waits and needs nothing from the figure. Three hits fall at 0.4, 0.8 and 1.2
        // seconds, SkillOver at 1.5 and EventOver at 2.0.
        static Routine Play(std::shared_ptr<SkillPerformance> performance) {
            for (int hit = 0; hit < performance->Hits(); ++hit) {
                co_await Seconds(0.4f);
                performance->Atk();
            }
            co_await Seconds(0.3f);
            performance->SkillOver();
            co_await Seconds(0.5f);
            performance->EventOver();
        }
    };

    std::unique_ptr<UnitView> MakeFigure(EntityTemplateEx&) override { return std::make_unique<Figure>(); }
    void PlayCutin(SkillDataEx& skill) override {
        // The qualified call reaches the base class. A plain PlayCutin would start this delay
        // again without end. The skill is held by reference and must outlive the 1.5 seconds.
        Battle().DelayTimeAction([this, &skill] { View::PlayCutin(skill); }, 1.5f);
    }
};

class SampleFightTest : public GameTest {
protected:
    SampleFightTest() {
        ConnectTables();
        InstallContent();
        // Comes last because it fills the tables from the content installed before.
        CsvDataManager::Instance().LoadAll();
    }

    static int Wins(int stage, const FightDriver::Team& team, int fights) {
        const auto init = FightDriver::InitOf(stage, team);
        int wins = 0;
        // The seeds run from 0 upwards, so the same team meets the same fights in each run and the
        // count is repeatable.
        for (int seed = 0; seed < fights; ++seed) wins += FightDriver::Run(init, {.seed = std::uint64_t(seed)}).won;
        return wins;
    }
};

int Asked(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    // Text that doesn't begin with a number, also an empty one, makes stoi throw. The default
    // applies just to an unset variable.
    return text ? std::stoi(text) : otherwise;
}

TEST_F(SampleFightTest, AFightIsTold) {
    std::ostringstream story;
    FightDriver::Team team{.level = Asked("LEVEL", 2), .role = Asked("LEADER", 1)};
    // The cards are written like a list in a table cell and replace the team's own.
    if (const char* cards = std::getenv("CARDS")) team.cards = *Cell<Ints>(cards);
    const auto init = FightDriver::InitOf(FightDriver::StageOf(Asked("MISSION", 10010002)), team);
    const auto outcome = FightDriver::Run(init, {.seed = std::uint64_t(Asked("SEED", 1)), .story = &story});
    // The story is printed when a stage was asked for, so ordinary runs stay quiet.
    if (std::getenv("MISSION")) std::cout << story.str();
    for (const char* line : {"wave 1\n  turn 1: ", " at 1 plays ", outcome.won ? "\nwon\n" : "\nlost\n"})
        EXPECT_NE(story.str().find(line), std::string::npos) << line;
}

TEST_F(SampleFightTest, ARestartInAFightLeavesNoOldRowToTheNextFight) {
    const auto init = FightDriver::InitOf(FightDriver::StageOf(10010002), {.level = 2});
    ASSERT_TRUE(Board().ReceivBattleInfo(init));
    // Nobody taps in this test, so the fight must choose its skills itself.
    Board().CurOperation = eBattleOperation::Auto;
    // The slow view ensures that the break comes while a skill is still under way.
    Battle().Init(std::make_unique<PacedView>());
    Battle().StartBattle();
    player_.WaitUntil("the first round", [] { return Board().FightStart; });
    player_.Wait(2); // into the first skill

    // The restart, the update and the log-in scene do this.
    Battle().Release();
    // The old rows outlast the reload until DropEarlierRows. The fight is released and the models
    // are cleared before that call, so that neither still refers to a row that goes.
    CsvDataManager::Instance().LoadAll();
    DataModelManager::Clear();
    CsvDataManager::Instance().DropEarlierRows();
    EXPECT_NO_THROW(FightDriver::Run(init, {}));
}

TEST_F(SampleFightTest, EveryStageAndEveryCardFightsToTheEndAndTheRecordAddsUp) {
    int first = 0;
    for (const auto& stage : StageCSVData::Instance().mDataInfoList()) {
        if (stage.EnemyFormationInts().empty()) continue; // only a backdrop
        for (const bool paced : {false, true}) {
            SCOPED_TRACE(fmt::format("stage {}, paced {}", stage.ID, paced));
            // The counter moves on after each fight, so the two paces of a stage get different
            // teams and the levels run through 1 to 12.
            FightDriver::Team team{.level = 1 + first % 12, .cards = {}, .role = 1 + first % 3};
            // Steps of 3 within 20 give five different cards: a counter of 10 gives 1011, 1014,
            // 1017, 1020 and 1003.
            for (int i = 0; i < 5; ++i) team.cards.push_back(1001 + (first + 3 * i) % 20);
            ++first;
            const auto [won, record] = FightDriver::Run(
                FightDriver::InitOf(stage.ID, team),
                {.view = paced ? std::make_unique<PacedView>() : nullptr, .frameSeconds = paced ? 0.1 : 1});

            EXPECT_EQ(TakeLog(), "");
            // Holds in both directions: a win leaves no recorded enemy with health, and a loss
            // leaves at least one.
            EXPECT_EQ(won, std::ranges::all_of(record.enemy_record(), [](auto& enemy) { return enemy.cur_hp() == 0; }));
            EXPECT_EQ(record.atker_hp().huihe_hp_size(), record.turn());
            EXPECT_LE(record.low_hp(), Board().CurShowHP);
            // A fight is lost for one of two reasons, no health left or the last turn reached. Any
            // other end means that it broke off.
            EXPECT_TRUE(won || Board().CurShowHP == 0 || Board().Turn == BattleDataBorad::MAX_TURN);
        }
    }
}

TEST_F(SampleFightTest, TheSeedAloneDecidesTheRecord) {
    const auto init = FightDriver::InitOf(3012, {.level = 10, .cards = {1001, 1006, 1010, 1013, 1017, 1020}});
    const auto fight = [&](std::uint64_t seed) {
        return FightDriver::Run(init, {.seed = seed}).record.ShortDebugString();
    };
    const std::string first = fight(5);
    // The other seed runs between the two equal ones, so state left behind by a fight would show
    // in the last comparison.
    EXPECT_NE(fight(6), first);
    EXPECT_EQ(fight(5), first);
}

TEST_F(SampleFightTest, TheStoryIsWonAtItsLevelsButItsBossesAskForMore) {
    const auto teamOf = [](int cards, int level) {
        FightDriver::Team team{.level = level, .cards = {1014, 1009, 1010, 1008, 1003, 1004}};
        // Keeps the first cards of the list. A count above its six would append cards with the id
        // 0.
        team.cards.resize(cards);
        return team;
    };
    for (int stage = 3001; stage <= 3003; ++stage) EXPECT_EQ(Wins(stage, teamOf(4, 1), 4), 4) << stage;
    for (int stage = 3004; stage <= 3005; ++stage) EXPECT_EQ(Wins(stage, teamOf(6, 4), 4), 4) << stage;
    for (int stage = 3007; stage <= 3011; ++stage) EXPECT_EQ(Wins(stage, teamOf(6, 10), 4), 4) << stage;

    // Four cards at level 4 lose each of the four fights, and five at level 7 win them all.
    EXPECT_EQ(Wins(3006, teamOf(4, 4), 4), 0);
    EXPECT_EQ(Wins(3006, teamOf(5, 7), 4), 4);
    // Near the boss's strength chance decides single fights, so this asks for bounds over twelve
    // seeds instead of an exact count.
    EXPECT_LE(Wins(3012, teamOf(6, 8), 12), 2);
    EXPECT_GE(Wins(3012, teamOf(6, 13), 12), 10);
}

/// Rows that no designer would put together, and a player who taps whatever the screens allow. SEEDS=2000 tries more.
class WildFightTest : public FightTest, public testing::WithParamInterface<int> {
protected:
    WildFightTest() {
        // Must come before the first draw, since the rows below and the taps depend on it. A
        // failing seed can then be repeated.
        MiscUtil::SeedRandom(GetParam());
        guideBoost.Set([] { return 0; });
        Team({{pb::MaxHP, 3000}, {pb::HP, 3000}});
        for (int id = 1; id <= kBuffs; ++id) Buff(id, AnyBuff());
        // Made before the enemies because their skills name its row as the one to summon. Its own
        // skill gets no summon, so summoned units don't summon in turn.
        const int imp = EnemyRow({AnySkill()}, {{"MaxHP", "150"}});
        // The draw is made once, at the start of the loop, and gives one to four cards.
        for (int i = MiscUtil::RandInt(4); i >= 0; --i) Card({{pb::Hit, 9000}}, AnySkill(), AnySkill());
        Role({AnySkill(), {{"SkillUseType", "3"}, {"Buff", AnyBuffId()}}});
        for (int wave = 0; wave < 2; ++wave) {
            if (wave > 0) NextWave();
            for (int i = MiscUtil::RandInt(3); i >= 0; --i)
                Enemy({{pb::MaxHP, 400}}, {AnySkill(imp), AnySkill(), {{"SkillUseType", "3"}, {"Buff", AnyBuffId()}}},
                      {{"Type", OneOf({"1", "3"})}});
        }
    }

    static void Tap() {
        auto& board = Board();
        const bool manual = board.CurOperation == eBattleOperation::Manual;
        // About one step in 60 switches between manual and automatic. The event is posted on the
        // way to automatic, and "manual" still holds the mode from before the switch.
        if (MiscUtil::RandInt(60) == 0) {
            board.CurOperation = manual ? eBattleOperation::Auto : eBattleOperation::Manual;
            if (manual) PostBattleEvent(msg::MgrToState_AutoFight);
            return;
        }
        // Outside the player's own turn, or while the role is being used, the screens take no tap,
        // so none is made.
        if (!manual || !board.FightStart || board.CurCamp != eCamp::Player || board.ClickRole) return;
        if (MiscUtil::RandInt(30) == 0) return PostBattleEvent(msg::MgrToState_EndTurn);
        SkillDataEx* skill = MiscUtil::RandInt(6) == 0
                                 ? Battle().RoleData->ActiveSkill
                                 : MiscUtil::RandomOf(Battle().CardData)->GetSkill(MiscUtil::RandInt(2) == 0);
        // The handler is given what a button would let through: no cut-in running, no stun, a
        // usable skill and enough points.
        if (board.IsPlayCutin || skill->CurEntity.IsStun || !skill->CheckCanUse() || !board.CheckAp(skill->CurAP))
            return;
        skill->Operation = eBattleOperation::Manual;
        Battle().SkillPlayer().TriggerSkillHandle(*skill);
    }

private:
    static constexpr int kBuffs = 12;

    static std::string OneOf(const std::vector<std::string>& texts) { return MiscUtil::RandomOf(texts); }
    // Stays within 1 to kBuffs, the ids for which the constructor makes rows.
    static std::string AnyBuffId() { return std::to_string(1 + MiscUtil::RandInt(kBuffs)); }

    static TestRow AnyBuff() {
        // The third text is the influence, a number or a formula. "0-MaxHP2*0.3" comes out
        // negative and takes health.
        static const std::vector<std::array<std::string, 3>> kKinds{{"ChangeHP", "Poison", "0-MaxHP2*0.3"},
                                                                    {"ChangeHP", "HpRecovery", "60"},
                                                                    {"ChangeHP", "SuckHP", "20"},
                                                                    {"ChangeHP", "Unite", "5000"},
                                                                    {"ChangeHP", "Strike", "2000"},
                                                                    {"Brand", "0", "0-MaxHP2*0.3"},
                                                                    {"Shield", "0", "120"},
                                                                    {"Stun", "0", "0"},
                                                                    {"None", "0", "999"},
                                                                    {"Double", "SelfDouble", "0"},
                                                                    {"Double", "RandomDouble", "0"},
                                                                    {"SummonExit", "0", "0"},
                                                                    {"APRecovery", "AddImmediately", "0-4"}};
        const auto& [kind, subKind, influence] = MiscUtil::RandomOf(kKinds);
        // The entries of a braced list are evaluated from left to right, so a seed draws the same
        // row each time. Double is tied to the EffectiveType 1, while the other kinds may get any
        // of the six.
        return {{"Attribute", kind},
                {"buffdescType", subKind},
                {"Influence", influence},
                {"Target", OneOf({"self", "selfall", "selfrandom", "target", "targetall", "targetrandom"})},
                {"EffectiveType", kind == "Double" ? "1" : OneOf({"1", "2", "3", "4", "5", "6"})},
                {"TriggerRate", "7000"},
                {"Duration", "2"},
                {"Recover", "true"},
                {"isDeviant", OneOf({"false", "true"})},
                {"IsBuff", OneOf({"false", "true"})}};
    }

    static TestRow AnySkill(int summon = 0) {
        // A repeated entry is drawn more often: process 1 comes up in three of five draws.
        const std::string process = OneOf({"1", "1", "1", "2", "3"});
        // Process and type are drawn as a pair, since healing that isn't meant for friends is
        // logged as an error and would fail the test for its rows. Without a summon both choices
        // for SummonMonsterID are 0.
        return {{"CalcuProcess", process},
                {"SkillType", process == "2" ? "Friend" : "Enemy"},
                {"SkillP", process == "2" ? "0.01" : "0"},
                {"TargetCount", OneOf({"0", "1", "2"})},
                {"InjuriesNum", OneOf({"1", "3"})},
                {"Classification", OneOf({"1", "1", "2"})},
                {"CD", OneOf({"0", "1"})},
                {"Buff", AnyBuffId() + ";" + AnyBuffId()},
                {"SummonMonsterID", OneOf({"0", std::to_string(summon)})}};
    }
};

TEST_P(WildFightTest, NoTurnHangs) {
    // One seed in four runs without the pauses, the others with overlapping skills.
    Start(GetParam() % 4 == 0 ? nullptr : std::make_unique<PacedView>());
    // A fatal failure inside StepUntil merely returns from it. Without this check the loop would
    // go on forever with a fight that hangs.
    while (!won_ && !HasFatalFailure()) {
        // The turn is captured anew in each round of the loop, so the waiting is measured for one
        // turn and not for the whole fight.
        StepUntil([this, turn = Board().Turn.Value()] {
            Tap();
            return won_ || Board().Turn != turn;
        });
    }
    // Passive skills can't have every target, and a shield or a healing may come between the two changes of health.
    for (const std::string log = TakeLog(); const std::string_view line : Split(log, "\n"))
        EXPECT_TRUE(!line.starts_with("error") || line.find("被动技能不支持") != line.npos ||
                    line.starts_with("error: HP Error"))
            << line;
}

// The end is not included, so the default gives the seeds 0 to 23.
INSTANTIATE_TEST_SUITE_P(Seeds, WildFightTest, testing::Range(0, Asked("SEEDS", 24)));

} // namespace
} // namespace game
