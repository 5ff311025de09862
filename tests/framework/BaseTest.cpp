/*
 * Checks singletons, component hooks, data models, watched values and the log by letting objects
 * write down what happens to them. They pass words to Tell, which appends each to one shared text
 * and then runs the action Upon stored for that word, so a test can make a constructor sleep or a
 * hook throw. Told hands over the text and empties it, so an expectation covers just the words
 * since the previous Told, in the order of events.
 */
#include <future>

#include "GameTest.h"
#include "engine/assets/Scenes.h"
#include "framework/base/AppRoutine.h"
#include "framework/base/DataModel.h"
#include "framework/base/DataWacher.h"
#include "framework/base/LogUtil.h"
#include "framework/base/MonoSingleton.h"
#include "framework/base/Singleton.h"

namespace game {
namespace {

/// What the objects of a test have been through, and what they are to do besides.
struct Story : Singleton<Story> {
    std::string text;
    std::map<std::string, Action> upon;
};

// The word is written before its action runs, so a hook that throws has still left its word.
void Tell(const std::string& what) {
    auto& story = Story::Instance();
    story.text += what + " ";
    if (story.upon.contains(what)) story.upon[what]();
}
std::string Told() { return std::exchange(Story::Instance().text, {}); }
void Upon(const std::string& what, Action action) { Story::Instance().upon[what] = std::move(action); }
void Throw() { throw std::runtime_error("boom"); }

// --- Singletons ------------------------------------------------------------------------------------------------------

struct Plain final : TSingleton<Plain> {
    Plain() { Tell("made"); }
    void OnDelete() override { Tell("deleted"); }
    int number = 0;
};

template <template <class> class Kind>
struct Telling final : Kind<Telling<Kind>> {
    void BeforeStart() override { Tell("start"); }
    void OnDelete() override { Tell("delete"); }
};
using Global = Telling<GlobalMonoSingleton>;
using Local = Telling<MonoSingleton>;

struct EarlyBird final : Component {
    void OnWake() override { Global::Instance(); }
};

using SingletonTest = GameTest;

TEST_F(SingletonTest, ThreadsThatAskAtOnceGetTheSameOne) {
    // The sleep holds the constructor open so that the other thread is likely to ask meanwhile; a
    // single "made" then shows that one object served both.
    Upon("made", [] { std::this_thread::sleep_for(std::chrono::milliseconds(20)); });
    auto other = std::async(std::launch::async, [] { return &Plain::Instance(); });
    const Plain* own = &Plain::Instance();
    EXPECT_EQ(own, other.get());
    EXPECT_EQ(Told(), "made ");
}

TEST_F(SingletonTest, AfterAFailedOrADisposedOneComesANewOne) {
    Upon("made", Throw);
    EXPECT_THROW(Plain::Instance(), std::runtime_error);
    Upon("made", [] {});
    Plain::Instance().number = 1;
    Plain::Instance().Dispose();
    EXPECT_EQ(Plain::Instance().number, 0);
    EXPECT_EQ(Told(), "made made deleted made ");
}

TEST(SingletonEndTest, TheNextEngineFindsNothingOfTheLastOne) {
    // The first run leaves number at 1, so the 0 in the second needs a new object. The engine is
    // local to the loop body and is destroyed between the runs.
    for (int run = 0; run < 2; ++run) {
        Engine engine{{.draw = false}};
        EXPECT_EQ(Plain::Instance().number++, 0);
        Global::Instance();
        EXPECT_EQ(Told(), "made start ");
    }
}

TEST_F(SingletonTest, OnlyTheGlobalOneAndTheRoutinesOfTheAppOutliveTheScene) {
    const Ref global(&Global::Instance());
    const Ref local(&Local::Instance());
    EXPECT_EQ(local->Owner().Name(), "_" + local->Type().Name());
    const auto routine = StartAppRoutine(MonoExtension::DelayTimeRoutine([] {}, 5));
    ASSERT_TRUE(Scenes::Get().Load(0));
    EXPECT_TRUE(global && routine && !local);
    Local::Instance();
    EXPECT_EQ(Told(), "start start delete start ");
}

TEST_F(SingletonTest, FurtherGlobalOnesEndThemselvesAndLeaveTheFirstAlone) {
    const Ref first(&Global::Instance());
    first->Owner().SetActive(false); // no search would find it again
    for (int i = 0; i < 2; ++i) {
        const auto node = Node::Create("Copy");
        // The copy takes its whole node along, already during Add, since no frame passes before
        // the check. It tells neither a start nor a delete.
        node->Add<Global>();
        EXPECT_FALSE(node);
    }
    EXPECT_EQ(&Global::Instance(), first.Get());
    EXPECT_EQ(Told(), "start ");
}

TEST_F(SingletonTest, AGlobalOneThatIsAskedForBeforeItWokeStartsAllTheSame) {
    const auto node = Node::Create("App");
    // With the node inactive, both components are in place before EarlyBird asks. Instance must
    // then find the one that has not woken yet: making another would fail the address check, and a
    // second start would add a word.
    node->SetActive(false);
    node->Add<EarlyBird>();
    const auto placed = node->Add<Global>();
    node->SetActive(true);
    EXPECT_EQ(&Global::Instance(), placed.Get());
    EXPECT_TRUE(node->SurvivesScenes());
    EXPECT_EQ(Told(), "start ");
}

TEST_F(SingletonTest, AReleasedGlobalOneTakesItsNodeAlong) {
    const Ref node(&Global::Instance().Owner());
    Global::Instance().OnRelease();
    EXPECT_FALSE(node);
    Global::Instance();
    EXPECT_EQ(Told(), "start delete start ");
}

TEST_F(SingletonTest, ASecondOneOfASceneComesAndGoesBesideTheFirst) {
    const Ref first(&Local::Instance());
    first->Owner().SetActive(false);
    Destroy(Node::Create("Copy")->Add<Local>());
    EXPECT_EQ(&Local::Instance(), first.Get());
    EXPECT_EQ(Told(), "start start delete ");
}

// --- MonoExtension ---------------------------------------------------------------------------------------------------

struct Hooked final : MonoExtension {
    void OnAwake() override { Tell("awake"); }
    void OnBecameEnable() override { Tell("enable"); }
    void OnStart() override { Tell("start"); }
    void OnPause(bool isPause) override { Tell(isPause ? "pause" : "resume"); }
    void OnBecameDisable() override { Tell("disable"); }
    void OnRelease() override { Tell("release"); }
};

class MonoExtensionTest : public GameTest {
protected:
    static Action Says(const char* what) { return std::bind(Tell, what); }

    Ref<MonoExtension> runner_ = Node::Create("Runner")->Add<MonoExtension>();
};

TEST_F(MonoExtensionTest, WhatHooksThrowIsReportedEvenWhenOnlyErrorsAreKept) {
    LogUtil::Init();
    for (const char* hook : {"awake", "enable", "start", "pause", "disable", "release"}) Upon(hook, Throw);
    const auto hooked = Node::Create("Lamp")->Add<Hooked>();
    player_.Frames();
    engine_.SetPaused(true), engine_.SetPaused(false);
    Destroy(hooked);
    EXPECT_EQ(Told(), "awake enable start pause resume disable release ");
    EXPECT_EQ(log_.Count(log::Level::Error) + log_.Count(log::Level::Exception), 6);
    EXPECT_TRUE(
        TakeLog().starts_with("error: <Exception> [Description]: boom \n[StackTrace]: Hooked.OnAwake of Lamp\n"));
}

TEST_F(MonoExtensionTest, DelaysInFramesCountFromTheFrameThatAsks) {
    const auto lamp = Node::Create("Lamp");
    // The requests are made in the start hook, within the first frame. A delay of 0 and an empty
    // condition are served in that frame, and so is hiding, though only after this hook has ended.
    // A delay of 1 waits for the next frame.
    Upon("start", [&] {
        runner_->DelayAction(Says("later"), 1);
        runner_->DelayHide(lamp, Says("hidden"));
        runner_->DelayAction(Says("now"), 0);
        runner_->ConditionAction({}, Says("too"));
        EXPECT_TRUE(lamp->Active());
    });
    lamp->Add<Hooked>();
    player_.Frames();
    EXPECT_EQ(Told(), "awake enable start now too disable hidden ");
    player_.Frames();
    EXPECT_EQ(Told(), "later ");
}

TEST_F(MonoExtensionTest, AConditionIsAskedBetweenTwoWaitsOfGameTime) {
    // At scale 2 the player's waits count double. After 0.45 game time is 0.9, short of the first
    // wait of 1; after 0.95 it is 1.9, past the 1.6 but not past both waits; after 1.15 it is 2.3
    // and "met" is due.
    engine_.SetTimeScale(2);
    int asked = 0;
    runner_->ConditionAction([&] { return ++asked == 3; }, Says("met"), 1, 1);
    runner_->DelayTimeAction(Says("timed"), 1.6f);
    runner_->DelayTimeAction(Says("never"), 4);
    player_.Wait(0.45);
    EXPECT_EQ(asked, 0);
    player_.Wait(0.5);
    EXPECT_EQ(Told(), "timed ");
    player_.Wait(0.2);
    EXPECT_EQ(asked, 3);
    Destroy(runner_);
    // This takes game time to about 6.3, past the delay of 4, so the missing "never" shows that
    // destroying the runner ended it.
    player_.Wait(2);
    EXPECT_EQ(Told(), "met ");
}

// --- Data models -----------------------------------------------------------------------------------------------------

template <char Name, bool Keeps = false>
struct Model final : DataModel<Model<Name, Keeps>> {
    void Init() override { Tell({'+', Name}); }
    void Clear() override {
        Tell({'-', Name});
        if (!Keeps) IDataModel::Clear();
    }
    int number = 0;
};
using A = Model<'a'>;
using B = Model<'b'>;
using Kept = Model<'k', true>;

using DataModelTest = GameTest;

TEST_F(DataModelTest, ModelsAreClearedInTheOrderOfTheirFirstUseAndMadeAnew) {
    // Instance is called again from within Init, so the object must already be reachable by then,
    // or the call would not end at the same object.
    Upon("+b", [] { ++B::Instance().number; });
    B::Instance(), A::Instance().number = 5;
    EXPECT_EQ(B::Instance().number, 1);
    DataModelManager::Clear(), DataModelManager::Clear();
    EXPECT_EQ(A::Instance().number, 0);
    EXPECT_EQ(Told(), "+b +a -b -a +a ");
}

TEST_F(DataModelTest, OneThatKeepsItsObjectIsReachedByEveryClearAndStartsAgain) {
    Kept::Instance().number = 5, A::Instance();
    DataModelManager::Clear(), DataModelManager::Clear();
    // The kept model starts again after the others are cleared, hence "+k" behind "-a". It is
    // still the same object, so its number stays 5.
    EXPECT_EQ(Told(), "+k +a -k -a +k -k +k ");
    EXPECT_EQ(Kept::Instance().number, 5);
}

TEST_F(DataModelTest, AClearThatThrowsLeavesNothingOfTheOldPlayer) {
    A::Instance().number = B::Instance().number = Kept::Instance().number = 5;
    // The throw in B comes before IDataModel::Clear is reached, and Kept does not call it at all,
    // yet the old objects of both must go.
    Upon("-k", Throw), Upon("-b", Throw);
    DataModelManager::Clear();
    EXPECT_EQ(A::Instance().number + B::Instance().number + Kept::Instance().number, 0);
    EXPECT_EQ(log_.Count(log::Level::Exception), 2);
}

TEST_F(DataModelTest, OneThatIsBroughtBackMeanwhileIsClearedAgainButNotForEver) {
    A::Instance(), B::Instance();
    Upon("-b", [] { A::Instance().number = 5; });
    DataModelManager::Clear();
    EXPECT_EQ(Told(), "+a +b -a -b +a -a ");
    EXPECT_EQ(TakeLog(), "");

    // Now clearing either model brings the other back, which could go on without end. The clear
    // has to stop with one error and still leave neither with its 5.
    Upon("-a", [] { B::Instance().number = 5; });
    A::Instance();
    DataModelManager::Clear();
    EXPECT_EQ(log_.Count(log::Level::Error), 1);
    EXPECT_EQ(A::Instance().number + B::Instance().number, 0);
}

TEST_F(DataModelTest, AnInitThatThrowsReachesTheFirstReaderOnly) {
    Upon("+a", Throw);
    EXPECT_THROW(A::Instance(), std::runtime_error);
    A::Instance();
    DataModelManager::Clear();
    EXPECT_EQ(Told(), "+a -a ");
}

// --- Watched values and the log --------------------------------------------------------------------------------------

using DataWacherTest = GameTest;

TEST_F(DataWacherTest, OnlyChangesAndRefreshesAreTold) {
    DataWacher<int> turn(3);
    turn.OnChange.Add([](int value, int before) { Tell(fmt::format("{}>{}", before, value)); });
    turn.SetValue(5), turn.SetValue(5);
    // Init sets the value silently, and writing 7 over 7 is no change. Fresh tells 7 as both old
    // and new; given a handler, it calls that one alone.
    turn.Init(7), turn.SetValue(7);
    turn.Fresh();
    turn.Fresh([](int value, int before) { Tell(fmt::format("{}={}", before, value)); });
    EXPECT_EQ(Told(), "3>5 7>7 7=7 ");
    EXPECT_EQ(turn.ToString() + DataWacher(true).ToString(), "7True");
}

TEST_F(DataWacherTest, AHandlerMayThrowOrWriteAgainAndTheOthersStillHearEachChange) {
    DataWacher<std::string> name("a");
    // Writing "c" nests inside the change to "b", so the second handler hears b to c before a to
    // b. The nested call reaches this handler too, but there "c" replaces "c", which is no change
    // and ends the recursion.
    name.OnChange.Add([&](auto&&...) { name.SetValue("c"), Throw(); });
    name.OnChange.Add([](const auto& value, const auto& before) { Tell(before + value); });
    name.SetValue("b");
    EXPECT_EQ(Told(), "bc ab ");
    EXPECT_EQ(name.Value(), "c");
}

using LogUtilTest = GameTest;

TEST_F(LogUtilTest, AfterInitOnlyErrorsAreWrittenAndBracesAsTheyAre) {
    DLog::LogError("a", 1, true), DLog::Log("b"), DLog::LogWarning("c");
    EXPECT_EQ(TakeLog(), "info: a, 1, True\n");
    LogUtil::Init();
    DLog::LogError("a"), log::Warning("b");
    LogUtil::Log(R"({"code":{0}} {{)");
    // The argument "{0}" lands in the place of {1} and is not read as a placeholder again, which
    // gives "{0} of 2".
    LogUtil::LogFormat("{1} of {0}", 2, "{0}");
    EXPECT_EQ(TakeLog(), "error: {\"code\":{0}} {{\nerror: {0} of 2\n");
}

} // namespace
} // namespace game
