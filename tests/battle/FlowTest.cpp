/*
 * Plays fights from start to end and checks their phases, turns, points, deaths, record and
 * messages to the server. Most tests let the headless view of FightTest run by itself. Those that
 * need control over timing move madeView_ into Start or Begin; that ManualView can hold back its
 * answers until AnswerAll, or hand a skill's performance to the test, which then reports hits and
 * endings itself. The last tests put a FakeServer at the other end. Expected numbers rest on the
 * defaults of FightTest: 100 attack, 10000 health, 10 points and a cost of 1.
 */
#include "FakeServer.h"
#include "RecordedPrompts.h"
#include "battle/BattleClock.h"
#include "battle/BattlePorts.h"
#include "battle/BattleUtil.h"
#include "battle/ConnectBattle.h"
#include "battle/FightDriver.h"
#include "battle/FightTest.h"
#include "battle/record/BattleCaches.h"
#include "battle/record/BattleResultManager.h"
#include "battle/server/BattleNetManager.h"
#include "battle/skills/SkillPlayer.h"
#include "battle/stage/ShownHealth.h"
#include "battle/stage/SkillPerformance.h"
#include "net/platform/QXBridge.h"

namespace game {
namespace {

using enum BattleStatePhase;

const pb::MsgBattleRecord& Record() { return BattleResultManager::Instance().battleRecord; }

/// Answers nothing that a test wants to answer by itself.
struct ManualView : FightDriver::View {
    struct Figure : HeadlessUnitView {
        Figure(ManualView& view, const EntityTemplateEx& unit) : view_(view), unit_(unit) {}
        void ShowCure(int amount, const SkillDataEx*) override { view_.cures.push_back(amount); }
        void OnHurt() override { view_.flinching.insert(&unit_); }
        ManualView& view_;
        const EntityTemplateEx& unit_;

        // If set, it takes the place of the headless performance. The skill then stays open until
        // the test reports its end.
        std::function<void(std::shared_ptr<SkillPerformance>)> play;
        void OnSkill(std::shared_ptr<SkillPerformance> performance) override {
            play ? play(performance) : HeadlessUnitView::OnSkill(performance);
        }
    };

    bool holdsStage = false, holdsCards = false, holdsCutins = false;
    std::vector<Action> held;
    Ints cures; // all that was shown as healing
    std::set<const EntityTemplateEx*> flinching;
    bool focused = false;

    void Answer(bool holds, Action answer) { holds ? held.push_back(std::move(answer)) : answer(); }
    void AnswerAll() {
        // The list is emptied before the answers run. An answer may ask the view for something
        // new, and that is held for the next call instead of changing the list in the middle of
        // the loop.
        for (const auto& answer : std::exchange(held, {})) answer();
    }
    void LoadStage(const StageCSVDataInfo&, Action done) override { Answer(holdsStage, std::move(done)); }
    void LoadCard(CardDataEx& card, std::function<void(std::unique_ptr<UnitView>)> done) override {
        // Keeps a reference to the card, so the answer has to be given while the fight still
        // exists.
        Answer(holdsCards, [this, &card, done] { View::LoadCard(card, done); });
    }
    void PlayCutin(SkillDataEx& skill) override {
        Answer(holdsCutins, [this, &skill] { View::PlayCutin(skill); });
    }
    void Focus(std::span<EntityTemplateEx* const>, bool) override { focused = true; }
    // Hiding the mask ends the focus; showing it doesn't set one.
    void ShowMask(bool shown) override { focused &= shown; }
    std::unique_ptr<UnitView> MakeFigure(EntityTemplateEx& unit) override {
        return std::make_unique<Figure>(*this, unit);
    }
};

class FlowTest : public FightTest {
protected:
    int& Count(std::string_view event) {
        // The listener keeps this reference. Adding further events to a std::map doesn't move the
        // entry, so it stays valid.
        int& count = counts_[event];
        EventManager::Instance().RegisterEventMsg(event, &count, [&count](const Event&) { ++count; });
        return count;
    }
    // The cast holds for figures made by ManualView alone: use it after madeView_ has been moved
    // into Begin.
    static auto& PlayOf(EntityTemplateEx& unit) { return static_cast<ManualView::Figure&>(*unit.View).play; }
    /// The second card joins each strike of the first one twice.
    void BeginWithTwoSupportSkills() {
        for (const int id : {1, 2})
            Buff(id, {{"Attribute", "Double"},
                      {"buffdescType", "RandomDouble"},
                      {"Target", "selfrandom"},
                      {"EffectiveType", "1"}});
        Card({}, {{"Buff", "1;2"}});
        Card({{pb::AP, 30}});
        Enemy();
        Begin(std::move(madeView_));
    }
    void Pass(int seconds) {
        for (int frame = 0; frame < 10 * seconds; ++frame) engine_.Step(0.1);
    }

    std::unique_ptr<ManualView> madeView_ = std::make_unique<ManualView>();
    // Stays usable after madeView_ has been moved away, as long as the fight keeps the view. In a
    // test that doesn't move it, the view isn't part of the fight and notes nothing.
    ManualView& view_ = *madeView_;

private:
    std::map<std::string_view, int> counts_;
};

// --- Phases ----------------------------------------------------------------------------------------------------------

TEST_F(FlowTest, AWonFightGoesThroughItsPhasesAndLeavesARecord) {
    // The 3 shows in huihe_hp of the record, where 10000 health is written as 10003 and 9900 as
    // 9903. low_hp and end_battle_hp are plain.
    init_.set_rand(3);
    Card({{pb::AP, 600}});
    Enemy({{pb::MaxHP, 1000}});
    NextWave();
    Enemy({{pb::MaxHP, 500}});
    Board().CurOperation = eBattleOperation::Auto;
    const int& banners = Count(msg::MgrToUI_BattleStart);
    Start();
    std::vector<BattleStatePhase> phases;
    // The condition is asked once a frame, which makes it a place to watch the phases. One that
    // begins and ends within a single step wouldn't be seen.
    StepUntil([&] {
        if (phases.empty() || phases.back() != Phase()) phases.push_back(Phase());
        return won_.has_value();
    });

    // Each CIRCLE with its DELAY is one side's round. The first wave has 1000 health and takes two
    // strikes of 600 with one reply between them; the second has 500 and falls to one strike.
    EXPECT_EQ(phases, (std::vector{CARD_ENTER, CARD_RUN, MONSTER_ENTER, CIRCLE, DELAY, CIRCLE, DELAY, CIRCLE, DELAY,
                                   CLEAR, CARD_RUN, MONSTER_ENTER, CIRCLE, DELAY, OVER}));
    EXPECT_EQ(won_, true);
    EXPECT_EQ(banners, 1);
    // Hurt counts the whole strikes, beyond the health that was left: 2 * 600 = 1200 for an enemy
    // with 1000. Parsing the expected text and printing it again makes both sides use the same
    // layout.
    EXPECT_EQ(Record().ShortDebugString(), FakeServer::Parse<pb::MsgBattleRecord>(R"(
        enemy_record {uid: 2001 monster_id: 2001 cur_hp: 0 hurt: 1200}
        enemy_record {uid: 2002 monster_id: 2002 cur_hp: 0 hurt: 600}
        turn: 3 turn_huihe: [2, 1] low_hp: 9900 player_max_hurt: -100 one_player_hurt: 100
        combo {combo: 1 num: 3} skill {skill_id: 10000011 lv: 1 num: 3} ap {use_ap: 3 left_ap: 9}
        one_enemy_max_hurt: 600 turn_enemy_hurt: [600, 600, 600] hurts {uid: 1 hurt: 600}
        atker_hp {
            end_battle_hp: 9900
            huihe_hp {start_hp: 10003 end_hp: 9903 max_combo_hurt_ratio: 300}
            huihe_hp {start_hp: 9903 end_hp: 9903 max_combo_hurt_ratio: 300}
            huihe_hp {start_hp: 9903 end_hp: -1 max_combo_hurt_ratio: 300}
        })")
                                               .ShortDebugString());
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(FlowTest, ItIsLostWithTheHealthOfTheCardsAndAllWavesAreReported) {
    Card();
    // Two strikes of 6000 empty the 10000 of the cards, so the card gets in two strikes of 100
    // first. The second wave never comes, and still stands in the record with its full 70.
    Enemy({{pb::AP, 6000}});
    NextWave();
    Enemy({{pb::MaxHP, 70}});
    Begin();
    EXPECT_FALSE(FightToTheEnd());
    EXPECT_TRUE(CardAt(1).IsDead);
    EXPECT_EQ(Record().low_hp(), 0);
    ASSERT_EQ(Record().enemy_record_size(), 2);
    EXPECT_EQ(Record().enemy_record(0).cur_hp(), kFullHealth - 200);
    EXPECT_EQ(Record().enemy_record(1).cur_hp(), 70);
}

TEST_F(FlowTest, ItIsLostAfterThirtyTurnsWithoutAReplyToTheLast) {
    Card();
    Enemy();
    Begin();
    EXPECT_FALSE(FightToTheEnd());
    EXPECT_EQ(Record().turn(), 30);
    // The player's thirtieth round is the last, so the enemy has struck 29 times.
    EXPECT_EQ(Board().CurTotalHP, kFullHealth - 29 * 100);
}

// Both cards bear the poison, but they share one health. The first poison to act empties it, and
// the second mustn't end the fight again.
TEST_F(FlowTest, PoisonEndsItOutsideTheChecksOfARoundAndOnlyOnce) {
    Buff(1, {{"Attribute", "ChangeHP"},
             {"buffdescType", "Poison"},
             {"Influence", "0-MaxHP2*1"},
             {"Target", "targetall"},
             {"EffectiveType", "3"}});
    Card();
    Card();
    Enemy({}, {{{"Buff", "1"}}});
    const int& ends = Count(msg::MgrToUI_BattleOver);
    Begin();
    EXPECT_FALSE(FightToTheEnd());
    // Leaves time for a second ending to turn up before the events are counted.
    Pass(5);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Record().turn(), 2);
}

TEST_F(FlowTest, EachWaveHasItsPassiveSkillsAndItsOwnCountOfTurnsWhileCooldownsGoOn) {
    Buff(1, {{"Attribute", "Break"}});
    Card({{pb::AP, kFullHealth}}, {}, {{"PreCD", "1"}});
    Enemy();
    NextWave();
    // The second skill is the passive one: its buff is on the enemy as soon as the wave fights,
    // without a turn of the enemy.
    Enemy({}, {{}, {{"SkillUseType", "3"}, {"Buff", "1"}}});
    Begin();
    Play(CardAt(1));
    StepUntil([] { return Board().CurWellenIndex == 2 && Board().FightStart; });
    EXPECT_TRUE(EnemyAt(1).CheckContainBuff(1));
    EXPECT_EQ(Board().Turn, 1);
    // PreCD was 1 at the start. The turn counter begins again at 1 with the new wave, but the
    // cooldown has gone on counting and reached 0.
    EXPECT_EQ(CardAt(1).GetSkill(false)->CD, 0);
}

TEST_F(FlowTest, AWaveWithoutEnemiesIsBeatenAtOnceEvenWhenPausedOnTheWalk) {
    Card();
    Start();
    StepUntil([] { return Phase() == CARD_ENTER; });
    BattleClock::Instance().Pause(BattleClock::Holder::PauseMenu);
    // Entering the walk mustn't set time going again while the pause menu holds the clock. Once
    // it's released, the wave without enemies is won.
    Battle().StateMachine().SetPhase(CARD_RUN);
    EXPECT_EQ(engine_.TimeScale(), 0);
    BattleClock::Instance().Resume(BattleClock::Holder::PauseMenu);
    StepUntil([this] { return won_.has_value(); });
    EXPECT_EQ(won_, true);
}

TEST_F(FlowTest, ItWaitsForItsStageButNotForACardWhichEntersWhenItComes) {
    Card();
    Enemy();
    view_.holdsStage = view_.holdsCards = true;
    const int &landings = Count(msg::MgrToState_JumpEnd), &allLanded = Count(msg::DataToUI_AllCardEnter);
    Start(std::move(madeView_));
    Pass(5);
    EXPECT_EQ(Phase(), INIT);
    // Lets the stage come. A card load that this answer sets off stays held, since AnswerAll
    // emptied the list beforehand.
    view_.AnswerAll();
    StepUntil([] { return Phase() == CARD_RUN; });
    EXPECT_EQ(allLanded, 1);
    view_.AnswerAll();
    // The late card lands now, but all cards were already announced as landed, and that mustn't
    // happen twice.
    EXPECT_EQ(landings, 1);
    EXPECT_EQ(allLanded, 1);
}

TEST_F(FlowTest, DramasPlayWhereTheStageSaysAndHoldTheFight) {
    stage_["Drama"] = "1,1;2,0,501;2,0,599;7,0,502,1,1,2;8,0,503,2,0;8,0,504,2,1;6,0,598,9,1";
    Card({{pb::AP, 4000}});
    Enemy();
    Ints told;
    Action end;
    playDrama.Set([&](int story, Action done) {
        // Story and turn in one number: 502 told in turn 2 becomes 5022.
        told.push_back(story == 502 ? story * 10 + Board().Turn : story);
        end = std::move(done);
    });
    Board().CurOperation = eBattleOperation::Auto;
    Start();
    Pass(5);
    // Nobody has ended the first drama, so after five seconds the fight still stands in it.
    EXPECT_EQ(Phase(), DRAMMA);
    StepUntil([&] {
        // end is emptied before it's called, because the call can lead straight into the next
        // drama, which stores a new one.
        if (end) std::exchange(end, {})();
        return won_.has_value();
    });
    // 501 and 599 name the same place, and just the first is told. 503 and 504 differ in their
    // last cell, and 504 is the one that fits.
    EXPECT_EQ(told, (Ints{501, 5022, 504}));
}

TEST_F(FlowTest, NothingOfAReleasedFightReachesTheNext) {
    stage_["Drama"] = "2,0,501";
    Card({}, {{"Classification", "2"}});
    Enemy();
    Action lateEnd;
    playDrama.Set([&](int, Action done) { lateEnd = std::move(done); });
    Start();
    Battle().Release();
    // Comes from a fight that has been released and mustn't move the phase on.
    lateEnd();
    EXPECT_EQ(Phase(), DRAMMA);

    // The stage row still asks for a drama, and Begin has nobody to end one.
    Board().IsPlayDrama = false;
    view_.holdsCutins = true;
    Begin(std::move(madeView_));
    // The same late answer once more, now while another fight is running.
    lateEnd();
    CardAt(1).GetSkill(true)->Operation = eBattleOperation::Manual;
    Battle().SkillPlayer().TriggerSkillHandle(*CardAt(1).GetSkill(true));
    EXPECT_TRUE(Board().ClickRole);
    // Released in the middle of a cut-in that the view still holds back. The flags of the tapped
    // card and the speed of time have to be reset although the skill never ended.
    Battle().Release();
    EXPECT_FALSE(Board().ClickRole || Board().FightStart || Board().IsFighting);
    EXPECT_EQ(engine_.TimeScale(), 1);
    Pass(5);
    EXPECT_EQ(TakeLog(), "");
}

// --- Turns -----------------------------------------------------------------------------------------------------------

TEST_F(FlowTest, PointsComeBackEachTurnAndCooldownsSkipTheirFirstCount) {
    Team({{pb::CurAp, 2}});
    Card({}, {{"AP", "6"}, {"CD", "2"}});
    Card();
    Enemy();
    Begin();
    // The first turn already gives points: 2 + 5 = 7.
    EXPECT_EQ(Board().CurAp, 7);
    Play(CardAt(1));
    Ints points, cooldowns;
    for (int turn = 0; turn < 3; ++turn) {
        EndTurn();
        points.push_back(Board().CurAp);
        cooldowns.push_back(CardAt(1).GetSkill(true)->CD);
    }
    // 7 - 6 leaves 1, and 5 more make 6. The next 5 would make 11 and stop at the maximum of 10.
    EXPECT_EQ(points, (Ints{6, 10, 10}));
    // The turn right after the skill doesn't count, so a CD of 2 keeps it closed for two further
    // turns and opens it on the third.
    EXPECT_EQ(cooldowns, (Ints{2, 1, 0}));
}

TEST_F(FlowTest, TheLeaderStrikesAgainAfterItsCooldown) {
    Role({{{"CD", "1"}}});
    Card();
    Enemy();
    Begin();
    SkillDataEx& skill = *Battle().RoleData->ActiveSkill;
    Play(skill);
    std::vector<bool> ready;
    for (int turn = 0; turn < 2; ++turn) {
        EndTurn();
        ready.push_back(skill.CheckCanUse());
    }
    // The same rule for the role: with a CD of 1 it's still closed in the next turn and ready in
    // the one after.
    EXPECT_EQ(ready, (std::vector{false, true}));
}

TEST_F(FlowTest, OnlyThePointsSpentInTheSameTurnStrengthenAHit) {
    Card({}, {{"AP", "3"}});
    Card();
    Enemy();
    Begin();
    CardAt(2).SetData(BattleProperty::ApCostIncreaseInjury, 5000);
    // Each 2 points spent add 5000 of 10000, that is one half.
    Board().ApCostNumToIncreaseInjury = 2;
    Play(CardAt(1));
    Play(CardAt(2));
    // Card 1 has spent 3 points, one full step of 2, so card 2 strikes with 100 * 1.5 = 150. Its
    // own point doesn't count: 4 points would be two steps and 200.
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 100 - 150);
    EndTurn();
    Play(CardAt(2));
    // Nothing has been spent yet in the new turn, so it's back to 100.
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 100 - 150 - 100);
}

TEST_F(FlowTest, TwoCardsPlayedBeforeEitherIsPaidLeaveNoDebt) {
    Card({}, {{"AP", "7"}});
    Card({}, {{"AP", "7"}});
    Enemy();
    Begin();
    CardAt(1).GetSkill(true)->Operation = eBattleOperation::Manual;
    Battle().SkillPlayer().TriggerSkillHandle(*CardAt(1).GetSkill(true));
    // The first skill isn't paid yet, but its 7 points are already set aside from the 10.
    EXPECT_EQ(Battle().SkillPlayer().FreeAp(), 3);
    Play(CardAt(2));
    // Both skills together cost 14 of 10 points. The points stop at 0 instead of falling to -4,
    // while the record keeps the full 14.
    EXPECT_EQ(Board().CurAp, 0);
    EXPECT_EQ(Record().ap().use_ap(), 14);
}

TEST_F(FlowTest, ASkillIsPaidOnceAlsoWhileItStarts) {
    Card({}, {{"AP", "3"}});
    Enemy();
    Begin();
    Ints free;
    EventManager::Instance().RegisterEventMsg(msg::MgrToUI_RecoverAp, &free,
                                              [&](const Event&) { free.push_back(Battle().SkillPlayer().FreeAp()); });
    Play(CardAt(1));
    // At the moment of payment the cost must be either set aside or taken off. Counted both ways,
    // it would leave 4 instead of 10 - 3 = 7.
    EXPECT_EQ(free, (Ints{7}));
}

TEST_F(FlowTest, TheAutomaticFightLeavesThePointsOfATappedSkill) {
    for (int card = 0; card < 2; ++card) Card({}, {{"AP", "7"}}, {{"AP", "7"}});
    Enemy();
    Begin();
    CardAt(1).GetSkill(true)->Operation = eBattleOperation::Manual;
    Battle().SkillPlayer().TriggerSkillHandle(*CardAt(1).GetSkill(true));
    Board().CurOperation = eBattleOperation::Auto;
    PostBattleEvent(msg::MgrToState_AutoFight);
    StepUntil([] { return Board().CurCamp == eCamp::Enemy; });
    // The tapped skill holds 7 of the 10 points. The 3 that are free don't pay for another skill
    // at 7, so the automatic fight plays none this turn.
    EXPECT_EQ(Record().ap().use_ap(), 7);
}

TEST_F(FlowTest, TheAutomaticFightPaysCostsThatHaveGrown) {
    // A PreCD of 99 outlasts the thirty turns of a wave, so the lower skill never plays and the
    // sum comes from the upper one alone. Other tests use it in the same way.
    Card({}, {{"APGrowth", "3"}}, {{"PreCD", "99"}});
    Enemy();
    Begin();
    FightToTheEnd();
    EXPECT_EQ(Record().ap().use_ap(), 1 + 4 + 7 + 10); // the next use would cost 13 of 10 points
}

TEST_F(FlowTest, ACardThatSpendsAllPointsPlaysAfterTheOthers) {
    Card({{pb::AP, 500}}, {{"AP", "3"}}, {{"PreCD", "99"}});
    Card({}, {{"AP", "3"}}, {{"PreCD", "99"}});
    Enemy();
    Begin();
    CardAt(2).IsApSuper = true;
    Board().CurOperation = eBattleOperation::Auto;
    PostBattleEvent(msg::MgrToState_AutoFight);
    StepUntil([] { return Board().CurCamp == eCamp::Enemy; });
    // Two skills at their plain cost of 3 would come to 6; 10 shows that the rest was spent as
    // well.
    EXPECT_EQ(Record().ap().use_ap(), 10);
}

TEST_F(FlowTest, EndingTheTurnWaitsForASkillThatIsStillAnnounced) {
    Card({}, {{"Classification", "2"}});
    Card();
    Enemy();
    view_.holdsCutins = true;
    Begin(std::move(madeView_));
    CardAt(1).GetSkill(true)->Operation = eBattleOperation::Manual;
    Battle().SkillPlayer().TriggerSkillHandle(*CardAt(1).GetSkill(true));
    // The cut-in is held back, so the skill has been tapped but hasn't struck. The round must stay
    // open until it has, or the strike would be lost.
    PostBattleEvent(msg::MgrToState_EndTurn);
    EXPECT_EQ(Phase(), CIRCLE);
    view_.AnswerAll();
    StepUntil([] { return Board().CurCamp == eCamp::Enemy; });
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 100);
    EXPECT_FALSE(Board().IsPlayCutin);
}

TEST_F(FlowTest, ALimitedSkillKeepsItsUsesAndItsGrownCostFromFightToFight) {
    Card({}, {{"SkillUseCount", "4"}, {"APGrowth", "1"}}, {{"PreCD", "99"}});
    // As if the skill had been used once in an earlier fight, which raised its cost from 1 to 2.
    auto& skill = *init_.mutable_atker()->mutable_cart_units(0)->mutable_card_fighter()->mutable_skill(0);
    skill.set_count(1);
    skill.set_ap(2);
    Enemy();
    Begin();
    FightToTheEnd();
    // Three of the four uses are left, at 2, 3 and 4 points. That makes 300 damage, and the next
    // cost in the record is 5.
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 300);
    ASSERT_EQ(Record().rst_count_ap_size(), 2);
    EXPECT_EQ(Record().rst_count_ap(0).ShortDebugString(), "skill_id: 20000011 count: 4 ap: 5");
}

TEST_F(FlowTest, ASideThatHasNoHealthLeftDiesBeforeItsTurnWhateverItShows) {
    Card();
    Enemy();
    Begin();
    // Empties the counted health without a strike, while the shown health isn't touched. The enemy
    // has to die before its round all the same, and an error about the health is logged.
    EnemyAt(1).SetData(BattleProperty::HP, -kFullHealth);
    EndTurn();
    EXPECT_EQ(won_, true);
    EXPECT_TRUE(TakeLog().starts_with("error: HP Error : Enemy => 1 "));
}

// --- No skill stays open ---------------------------------------------------------------------------------------------

TEST_F(FlowTest, AnEnemyThatDiesOrIsStunnedByItsFirstActionDoesNotPlay) {
    Buff(1, {{"Attribute", "ChangeHP"},
             {"buffdescType", "Poison"},
             {"Influence", "0-MaxHP2*1"},
             {"Target", "target"},
             {"EffectiveType", "6"},
             {"Duration", "2"}});
    // The poison kills the first enemy and the stun stops the second one, both when their round
    // comes. Neither strikes, and the round still has to end by itself for turn 2 to begin.
    Buff(2, {{"Attribute", "Stun"}, {"Target", "targetall"}, {"EffectiveType", "6"}, {"Duration", "2"}});
    Card({}, {{"Buff", "1;2"}});
    Enemy();
    Enemy();
    Begin();
    Play(CardAt(1));
    EndTurn();
    EXPECT_TRUE(EnemyAt(1).IsDead);
    EXPECT_EQ(Board().CurTotalHP, kFullHealth);
    EXPECT_EQ(Board().Turn, 2);
}

TEST_F(FlowTest, NeitherAMissingFigureNorOneThatThrowsNorAMissingTreeHoldsTheFight) {
    Card();
    Card();
    Card({{pb::AP, 5000}});
    // The third of the faults: there is no tree at this path, so the enemy never acts and the
    // cards keep all their health.
    Enemy({}, {{}}, {{"BehaviorTree", "../Monst"}});
    Begin(std::move(madeView_));
    CardAt(1).View.reset();
    // The exception must not leave the fight. It ends this skill and its text goes to the log.
    PlayOf(CardAt(2)) = [](auto) { throw std::runtime_error("no clip"); };
    EXPECT_TRUE(FightToTheEnd());
    EXPECT_EQ(Board().CurTotalHP, kFullHealth);
    EXPECT_NE(TakeLog().find("no clip,添加技能错误,"), std::string::npos);
}

TEST_F(FlowTest, MarksThatAreMissingAreMadeUpForAndFurtherOnesDoNothing) {
    Card({}, {{"InjuriesNum", "4"}});
    Card();
    Enemy();
    Begin(std::move(madeView_));
    PlayOf(CardAt(1)) = [](auto performance) {
        // One of four hits, a quarter of 100.
        performance->Atk();
        EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 25);
        // Three hits haven't been reported. Ending the skill makes up for their 75, so a figure
        // with too few marks still does its full damage.
        performance->EventOver();
        // The skill is over; neither this nor the second ending may change anything.
        performance->Atk();
        performance->EventOver();
    };
    Play(CardAt(1));
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 100);
    EXPECT_EQ(CardAt(1).SkillPlayState(), SkillPlayState::OVER);
}

TEST_F(FlowTest, TheShownComboCountsAttacksAndNotTheirHits) {
    Card({}, {{"InjuriesNum", "4"}});
    Card();
    Enemy();
    Begin();
    for (const int pos : {1, 2}) Play(CardAt(pos));
    // Four hits and one hit make two attacks.
    EXPECT_EQ(Board().ComBoOnShow(), 2);
}

TEST_F(FlowTest, TheRoleStrikesHitByHitAndIsFinishedWhenItsTargetIsGone) {
    Role({{{"InjuriesNum", "2"}}});
    Card({{pb::AP, kFullHealth}});
    Enemy();
    Enemy();
    Begin();
    SkillDataEx& skill = *Battle().RoleData->ActiveSkill;
    Play(skill);
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 100);

    skill.Operation = eBattleOperation::Manual;
    Battle().SkillPlayer().TriggerSkillHandle(skill);
    // The target dies by other means after the skill has been started and before it has struck.
    // The skill has to come to its end without turning to the second enemy.
    SettleHealth(EnemyAt(1), -kFullHealth);
    StepUntil([] { return Battle().SkillPlayer().IsEnd(); });
    EXPECT_EQ(EnemyAt(2).curShowHp, kFullHealth);
}

TEST_F(FlowTest, ASupportSkillIsFreeAndLeavesItsCasterItsOwnTurn) {
    Buff(1,
         {{"Attribute", "Double"}, {"buffdescType", "RandomDouble"}, {"Target", "selfrandom"}, {"EffectiveType", "1"}});
    Card({}, {{"Buff", "1"}});
    // May be used just once in the fight, so a support skill that counted as a use would leave it
    // closed below.
    Card({{pb::AP, 30}}, {{"SkillUseCount", "1"}});
    Enemy();
    const int& announced = Count(msg::BuffToUI_SupportSkillAnim);
    Begin();
    Play(CardAt(1));
    EXPECT_EQ(announced, 1);
    // 100 from the first card and 30 from the second. One point is paid for both.
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 130);
    EXPECT_EQ(Board().CurAp, 9);
    EXPECT_TRUE(CardAt(2).GetSkill(true)->CheckCanUse());
    EXPECT_FALSE(Battle().IsEnterSupporState);
}

TEST_F(FlowTest, ASupportSkillDoesNotRaiseItsCostAgain) {
    Buff(1,
         {{"Attribute", "Double"}, {"buffdescType", "RandomDouble"}, {"Target", "selfrandom"}, {"EffectiveType", "1"}});
    Card({}, {{"Buff", "1"}});
    Card({}, {{"APGrowth", "3"}});
    Enemy();
    Begin();
    // Raises the cost of this skill from 1 to 4.
    Play(CardAt(2));
    EndTurn();
    Play(CardAt(1));
    // 100 from the first play, 100 from card 1 and 100 from the support skill. The cost stays at 4
    // and doesn't go to 7.
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 300);
    EXPECT_EQ(CardAt(2).GetSkill(true)->CurAP, 4);
}

TEST_F(FlowTest, NobodyStaysInFocusAfterTwoSupportSkills) {
    BeginWithTwoSupportSkills();
    Play(CardAt(1));
    // One strike of 100 and two support strikes of 30.
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 160);
    EXPECT_FALSE(view_.focused);
}

TEST_F(FlowTest, NobodyStaysInFocusWhenAnotherSkillOutlastsTheSupportSkills) {
    BeginWithTwoSupportSkills();
    SkillDataEx &strike = *CardAt(1).GetSkill(true), &other = *CardAt(1).GetSkill(false);
    strike.mIsSupportSkill = false; // a chain that was not announced lets others play
    std::vector<std::shared_ptr<SkillPerformance>> supports, others;
    // These performances don't end by themselves, so the test decides which skill outlasts which.
    PlayOf(CardAt(2)) = [&](auto performance) { supports.push_back(performance); };
    const auto trigger = [](SkillDataEx& skill) {
        skill.Operation = eBattleOperation::Manual;
        Battle().SkillPlayer().TriggerSkillHandle(skill);
    };
    trigger(strike);
    StepUntil([&] { return supports.size() == 1; });
    supports[0]->EventOver();
    StepUntil([&] { return supports.size() == 2; });
    // Set after the strike has played, which is why that one went by itself and just the other
    // skill is held.
    PlayOf(CardAt(1)) = [&](auto performance) { others.push_back(performance); };
    trigger(other);
    StepUntil([&] { return others.size() == 1; });
    supports[1]->EventOver();
    // The last support skill is over, but another skill is still playing, so the focus has to wait
    // for it.
    EXPECT_TRUE(view_.focused);
    others[0]->EventOver();
    EXPECT_FALSE(view_.focused);
}

TEST_F(FlowTest, AnEnemyWhoIsFreedOnlyAfterTheTreesHaveChosenStillGetsItsTurn) {
    const int imp = EnemyRow();
    Card();
    Enemy({}, {{{"CalcuProcess", "3"}, {"SummonMonsterID", std::to_string(imp)}}});
    Begin(std::move(madeView_));
    std::shared_ptr<SkillPerformance> summoning;
    PlayOf(EnemyAt(1)) = [&](auto performance) { summoning = performance; };
    PostBattleEvent(msg::MgrToState_EndTurn);
    StepUntil([&] { return summoning != nullptr; });
    // Lets the summoned enemy come in while the summoner's own performance is still open.
    summoning->SkillOver();
    EnemyAt(2).BeginSupport(); // it joins a strike while it comes in
    // The newcomer is busy while the others choose their skills, and would lose its turn if nobody
    // asked it again later.
    EnemyAt(2).SetSkillState(SkillPlayState::PLAY);
    StepUntil([] { return Battle().SummonsCache.empty(); });
    EnemyAt(2).EndSupport();
    summoning->EventOver();
    StepUntil([] { return Board().Turn == 2; });
    // The summoning itself does no damage, so the 100 come from the newcomer's strike.
    EXPECT_EQ(Board().CurTotalHP, kFullHealth - 100);
}

// --- Shown health and deaths -----------------------------------------------------------------------------------------

TEST(ShownHealthTest, DamageGoesToTheShieldFirstAndHealingStopsAtFullHealth) {
    struct Case {
        int hp, shield, change, hpAfter, shieldAfter;
        bool broke, fell;
    };
    // With a shield of 30, a hit of 150 leaves 120 for the 100 health, which stops at 0. Healing
    // goes up to 3000 and leaves the shield alone. INT_MIN and INT_MAX check that adding the
    // change doesn't overflow.
    for (const Case& c : {Case{100, 0, -40, 60, 0, false, false},
                          {100, 30, -29, 100, 1, false, false},
                          {100, 30, -30, 100, 0, true, false},
                          {100, 30, -150, 0, 0, true, true},
                          {2900, 30, 500, 3000, 30, false, false},
                          {100, 30, 0, 100, 30, false, false},
                          {1, 0, INT_MIN, 0, 0, false, true},
                          {1, 0, INT_MAX, 3000, 0, false, false}}) {
        const auto outcome = Book({c.hp, 3000, c.shield}, c.change);
        EXPECT_EQ(std::tuple(outcome.after.hp, outcome.after.shield, outcome.shieldBroke, outcome.fell),
                  std::tuple(c.hpAfter, c.shieldAfter, c.broke, c.fell))
            << c.change;
    }
}

TEST_F(FlowTest, TheShieldOfAnyEnemyIsShownAndEndsWithItsBuff) {
    Buff(1, {{"Attribute", "Shield"}, {"Influence", "150"}, {"Duration", "9"}});
    Card();
    Card();
    Enemy({}, {{{"Buff", "1"}, {"CD", "9"}}});
    Begin();
    // The enemy lays the shield on itself in its own round, and the CD of 9 keeps it from renewing
    // it.
    EndTurn();
    Play(CardAt(1));
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth);
    Play(CardAt(2));
    // The first strike took 100 of the 150. This one takes the last 50 and then 50 health, and the
    // buff ends with its shield, long before its duration of 9.
    EXPECT_EQ(EnemyAt(1).curShowHp, kFullHealth - 50);
    EXPECT_FALSE(EnemyAt(1).isShield || EnemyAt(1).CheckContainBuff(1));
}

TEST_F(FlowTest, SummonsTakeTheFreePositionsActAtOnceAndDieWithTheirSummoner) {
    const int imp = EnemyRow({{}}, {{"AP", "40"}, {"MaxHP", "70"}});
    Card({{pb::AP, kFullHealth}});
    // Seven ids of the imp and one, 4711, that has no row. The unknown one is passed over and
    // takes no position.
    Enemy({}, {{{"CalcuProcess", "3"}, {"SummonMonsterID", fmt::format("{0};4711;{0};{0};{0};{0};{0};{0}", imp)}}});
    Begin();
    EndTurn();
    EXPECT_EQ(BattleUtil::GetEmptyPos(eCamp::Enemy), -1);
    // The summoner stands on one of six positions, so five imps fit, and each strikes for 40 in
    // the round in which it came.
    EXPECT_EQ(Board().CurTotalHP, kFullHealth - 5 * 40);
    EXPECT_EQ(EnemyAt(6).EntityId, 6); // the same in each run, and not that of the card
    EXPECT_TRUE(FightToTheEnd());
    // One strike of 10000 kills the summoner. The imps die with it, and their health of 70 each
    // counts as damage done.
    EXPECT_EQ(BattleResultManager::Instance().EnemyHurt(), kFullHealth + 5 * 70);
}

TEST_F(FlowTest, TheHitsOfASummonHealItsSummoner) {
    const int imp = EnemyRow();
    Card();
    // Starts far below its full health, so that there is room for healing.
    Enemy({{pb::HP, 1000}}, {{{"CalcuProcess", "3"}, {"SummonMonsterID", std::to_string(imp)}}});
    Begin();
    Board().DamagePassiveHpPer = 0.5f;
    EndTurn();
    // Half of the summon's 100 damage goes to the one who called it.
    EXPECT_EQ(EnemyAt(1).curShowHp, 1050);
}

TEST_F(FlowTest, ADeathHurtsAUnitedBossStrengthensItAndStrikesBack) {
    Card();
    Card();
    Enemy({{pb::MaxHP, 100}});
    Enemy({}, {{}}, {{"Type", "3"}});
    Begin(std::move(madeView_));
    EnemyAt(1).EnemyDiePer = 0.1f;
    EnemyAt(2).IsUnite = true;
    EnemyAt(2).UnitePer = 0.25f;
    Board().EnemyDieAppPer = 5000;
    Play(CardAt(1));
    // The death of the other enemy costs the boss a quarter of its 10000 health.
    EXPECT_EQ(EnemyAt(2).curShowHp, 7500);
    // 5000 of 10000 is written here as 0.5.
    EXPECT_EQ(EnemyAt(2).GetData(BattleProperty::IncreaseInjury), 0.5f);
    Play(CardAt(2));
    // The dead enemy strikes back with 0.1 of the cards' 10000 health.
    EXPECT_EQ(Board().CurShowHP, 9000);
    EXPECT_EQ(Board().CurTotalHP, 9000);
    EXPECT_EQ(view_.flinching, (std::set<const EntityTemplateEx*>{&EnemyAt(2)})) << "only the boss";
}

TEST_F(FlowTest, NobodyStrikesBackOnceTheLastWaveShowsNoHealth) {
    Card();
    Enemy({{pb::MaxHP, 100}});
    Enemy();
    Begin();
    // A strike back would take all the health of the cards, so it couldn't go unnoticed.
    EnemyAt(1).EnemyDiePer = 1;
    ShownHealthOf::Enemy(EnemyAt(2), -kFullHealth, true); // it stands until the last hit of a skill
    Play(CardAt(1));
    EXPECT_TRUE(FightToTheEnd());
    EXPECT_EQ(Board().CurShowHP, kFullHealth);
}

TEST_F(FlowTest, CardsStealLifeUpToTheirFullHealth) {
    Team({{pb::HP, kFullHealth - 70}});
    Card();
    Card();
    Card();
    Enemy();
    Begin(std::move(madeView_));
    Board().DamageHpPer = 0.5f;
    Play(CardAt(1));
    // Half of 100 is stolen: 9930 + 50 = 9980.
    EXPECT_EQ(Board().CurTotalHP, kFullHealth - 20);
    Play(CardAt(2));
    // The second theft has room for 20 of its 50, so 70 were really healed.
    EXPECT_EQ(Record().player_max_hurt(), 70);
    EXPECT_EQ(view_.cures, (Ints{50, 50})); // the numbers show the whole amounts
}

// --- What is kept of a fight -----------------------------------------------------------------------------------------

TEST_F(FlowTest, TheRecordKeepsTheLowestHealthAndTheStrongestHit) {
    Team({{pb::HP, kFullHealth - 70}});
    Card({{pb::AP, 500}});
    Card();
    Enemy();
    Begin();
    // The first hit of 500 heals far more than the missing 70. From then on the health is full, so
    // the lowest value can come from the start of the fight alone.
    Board().DamageHpPer = 1; // the first hit heals all
    Play(CardAt(1));
    Play(CardAt(2));
    EXPECT_EQ(Record().low_hp(), kFullHealth - 70);
    EXPECT_EQ(Record().one_enemy_max_hurt(), 500);
}

TEST_F(FlowTest, TheResultComparesTheCardsWithHowTheyWereBeforeThisFight) {
    Card();
    Start();
    // The second pass stands for a later fight. The cache has to take the new value and not keep
    // the first one.
    for (const int experience : {100, 250}) {
        cardProgress.Set([=](std::int64_t uid) { return CardCache{uid, 1, experience}; });
        BattleCacheManager::Instance().DoCache();
        EXPECT_EQ(BattleCacheManager::Instance().GetCards(1)->oldExp, experience);
    }
}

// --- The server ------------------------------------------------------------------------------------------------------

class ServerFightTest : public FightTest {
protected:
    ServerFightTest() {
        ConnectBattle();
        // Set after ConnectBattle, so that these counters stand whatever it connects. No scene is
        // loaded in these tests.
        enterBattleScene.Set([this] { ++entered_; });
        leaveBattleScene.Set([this] { ++left_; });
        server_.Connect();
        // Strong enough to win with a single strike, so the record below has one turn.
        Card({{pb::AP, kFullHealth}});
        Enemy();
    }

    RecordedPrompts prompts_;
    FakeServer server_;
    int entered_ = 0, left_ = 0;
};

TEST_F(ServerFightTest, TheResultIsSentAndItsSettlementShown) {
    // The board checks the message against the tables as it arrives, so they have to be loaded
    // first.
    LoadTables();
    server_.Send(init_);
    ASSERT_EQ(entered_, 1);
    // Not Start, which would hand init_ to the board a second time, and not its default view,
    // which keeps the result from being sent.
    Battle().Init(std::make_unique<HeadlessBattleView>());
    Battle().StartBattle();
    FightToTheEnd();
    const auto result = server_.Take<pb::C2SNotifyBattleResult>();
    EXPECT_TRUE(result.IsInitialized()) << result.InitializationErrorString();
    EXPECT_TRUE(result.win() && result.fight_id() == 77 && result.record().turn() == 1);

    int shown = 0;
    showBalance.Set([&](const auto&) { ++shown; });
    server_.Send<pb::S2CNotifyBalance>("win: true chest: true");
    EXPECT_TRUE(Board().BattleEnd);
    EXPECT_EQ(shown, 1);
    EXPECT_EQ(prompts_.boxes.size(), 1);
}

TEST_F(ServerFightTest, WhoWinsStaysLoggedInAlsoWhenTheServerDoubtsTheRecord) {
    QXBridge::Instance().Init(std::make_unique<QXEditor>());
    QXEditor::SetAccountId("ann");
    for (const bool win : {true, false}) {
        QXBridge::Instance().Logon();
        server_.Send<pb::S2CNotifyBalance>(fmt::format("win: {} chest: true", win));
        prompts_.boxes.back().confirm();
        // Confirming the box logs out after a balance with win: false and leaves the player logged
        // in otherwise.
        EXPECT_EQ(QXBridge::Instance().IsLogon(), win);
    }
}

TEST_F(ServerFightTest, AFightThatTheTablesDoNotKnowIsGivenBack) {
    LoadTables();
    const std::vector<std::function<void(pb::S2CNotifyPveBattleInit&)>> faults{
        [](auto& init) { init.set_stage_id(2); }, [](auto& init) { init.mutable_defenr()->clear_turn(); },
        [](auto& init) { init.mutable_atker()->mutable_role_unit()->mutable_role_fighter()->set_role_id(2); },
        [](auto& init) { init.mutable_atker()->add_cart_units(); },
        [](auto& init) { init.mutable_defenr()->add_turn()->add_unit(); }};
    for (const auto& fault : faults) {
        // A fresh copy for each fault, so that they are met one at a time.
        auto init = init_;
        fault(init);
        TakeLog();
        server_.Send(init);
        EXPECT_TRUE(TakeLog().starts_with("error: "));
        // Giving the fight back names its id, so that the server can close it.
        EXPECT_EQ(server_.Take<pb::C2SNotifyExitBattle>().fight_id(), 77);
        server_.Send<pb::S2CNotifyExitBattle>();
    }
    EXPECT_EQ(prompts_.toasts.size(), faults.size());
    // The scene was never entered, so the server's answer mustn't make the game leave one either.
    EXPECT_EQ(entered_ + left_, 0);
    EXPECT_TRUE(Board().BattleEnd);
}

TEST_F(ServerFightTest, WrongPositionsSkillsAndConstantsAreLeftOut) {
    Constant("APR", "many");
    Constant("DamageLimit", "");
    // Position 1 is taken by the enemy of the constructor, and 0 and 7 lie outside the six
    // positions. All three are left out, and the one enemy remains.
    for (const int pos : {1, 0, 7}) {
        Enemy();
        init_.mutable_defenr()->mutable_turn(0)->mutable_unit()->rbegin()->mutable_monster_fighter()->set_pos(pos);
    }
    auto& card = *init_.mutable_atker()->mutable_cart_units(0)->mutable_card_fighter();
    // The tables know this skill at level 1 only, so the card goes without its upper skill.
    card.mutable_skill(0)->set_level(9);
    card.mutable_skill(1)->clear_up();
    init_.add_buffs()->set_buff_id(4711);
    Begin();
    EXPECT_EQ(Battle().EnemyData.size(), 1);
    EXPECT_EQ(CardAt(1).GetSkill(true), nullptr);
    EXPECT_FALSE(Battle().DamageLimit);
    // With the upper skill gone, the card can win just with the lower one, which therefore works
    // without its up entry.
    EXPECT_TRUE(FightToTheEnd());
}

TEST_F(ServerFightTest, AFightThatIsGivenUpGoesOnUntilTheServerAgrees) {
    Begin();
    BattleNetManager::Instance().SendNotifyExitBattle();
    BattleNetManager::Instance().SendNotifyExitBattle();
    // Each request is sent, and asking neither blocks the screen nor stops the fight. Just the
    // server's answer makes the game leave.
    EXPECT_EQ(server_.Ids(), std::vector<std::uint32_t>(2, pb::C2SNotifyExitBattle::ID));
    EXPECT_FALSE(prompts_.masked);
    EXPECT_TRUE(Battle().Running());
    EXPECT_EQ(left_, 0);
    server_.Send<pb::S2CNotifyExitBattle>();
    EXPECT_EQ(left_, 1);
}

} // namespace
} // namespace game
