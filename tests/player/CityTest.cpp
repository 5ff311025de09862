/*
 * Checks when the buildings of the city show a red point, and then the ways from the city to the
 * dormitory and the maps and back. CityManager holds the scene while the page fades on its own, so
 * the tests look at both: a city is usable only when its page is opaque and takes hits and its
 * scene takes touches. Several tests break into a way at a chosen second, by a release, a return
 * or a failing page, and check that nothing is left half done.
 */
#include "WalkTest.h"
#include "common/model/ModelManager.h"
#include "dormitory/Open.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/SceneText.h"
#include "engine/ui/Canvas.h"
#include "engine/video/Film.h"
#include "framework/assets/AssetFolders.h"
#include "framework/assets/AssetPoolManager.h"
#include "missions/model/SandTableManager.h"
#include "player/city/CityManager.h"
#include "player/city/CityPopups.h"
#include "player/city/CityRedPoints.h"

namespace game {
namespace {

TEST(CityRedPointsTest, TheDormitoryIsRedWhenThereIsSomethingToDo) {
    // Each case holds just the facts that decide it. Status 4 is red by itself, while 1 and 2 need
    // an execution point as well, and 3 and 5 stay dark even with one. A letter counts only while
    // the rest room is open, and an experience only if it is not done and has its partner.
    const struct {
        const char* what;
        DormitoryFacts facts;
        bool red;
    } cases[]{
        {"nothing", {}, false},
        {"a finished task", {.taskStatuses = {3, 4}}, true},
        {"tasks without points", {.taskStatuses = {1, 2}}, false},
        {"a new task", {.taskStatuses = {1}, .executionPoints = 1}, true},
        {"a task that was read", {.taskStatuses = {2}, .executionPoints = 1}, true},
        {"running and old tasks", {.taskStatuses = {3, 5}, .executionPoints = 1}, false},
        {"a letter", {.unreadLetter = true, .restRoomOpen = true}, true},
        {"a letter out of reach", {.unreadLetter = true}, false},
        {"a mission", {.eventMission = true}, true},
        {"a reward", {.canPick = true}, true},
        {"experiences done or without partner", {.experiences = {{true, true}, {false, false}}}, false},
        {"an experience", {.experiences = {{false, true}}}, true},
    };
    for (const auto& [what, facts, red] : cases) EXPECT_EQ(DormitoryIsRed(facts), red) << what;
}

TEST(CityRedPointsTest, ApplicationsConcernOnlyThoseWhoDecide) {
    // Of the access values 0 to 3 only 1 and 2 see applications, whereas a possible donation is
    // shown to all four.
    for (int access = 0; access <= 3; ++access) {
        EXPECT_EQ(GuildIsRed({.hasApplications = true, .access = access}), access == 1 || access == 2);
        EXPECT_FALSE(GuildIsRed({.access = access}));
        EXPECT_TRUE(GuildIsRed({.access = access, .canApplyDonate = true}));
    }
}

// Stands for a page that is registered but can't be built, for the test of the wipe below.
class Page_WithoutTemplate final : public UIBase {};
ENGINE_COMPONENT(Page_WithoutTemplate);

/// The ways between the city and the places around it.
class CityTest : public WalkTest {
protected:
    /// Until the entry is over.
    void Arrive(const std::string& account = kVeteran) {
        EnterCity(account);
        player_.Wait(4.5);
    }
    static CityManager& City() { return CityManager::Instance(); }
    static Ref<Node> Part(std::string_view name) { return City().MainScene()->FindBelow(name); }
    static std::string Playing() { return Part("Animation")->Get<Skeleton>()->Current().Name(); }
    static bool IsGrey(std::string_view name) { return Part(name)->Get<SpriteRenderer>()->GetMaterial()->Get().grey; }
    // A hidden city is scaled to zero and not switched off or released, so its scene must exist
    // when this is asked.
    static bool CityIsHidden() { return City().MainScene()->LocalScale() == Vec3(); }
    Ref<FadeGroup> Page() { return pages_.GetContextByName("Page_MainCity")->page->Owner().Get<FadeGroup>(); }
    bool CityIsUsable() { return Page()->Alpha() == 1 && Page()->BlocksHits() && City().SceneMgr()->CanTouch; }
    // The scene arrives some time after OpenCity, so this waits for its manager. The entry has
    // only begun then and still has to be played.
    void Reload() {
        City().Release();
        City().OpenCity();
        player_.WaitUntil("the city", [] { return static_cast<bool>(City().SceneMgr()); });
    }
};

TEST_F(CityTest, TheEntryIsPlayedUntilItWasSeenToItsEnd) {
    Arrive();
    // Once the entry has run out, opening the city again goes straight to idle. After a reload the
    // same call comes two seconds into the entry and must not cut it short: two seconds later it
    // is still playing.
    City().OpenCity();
    EXPECT_EQ(Playing(), "idle");
    EXPECT_TRUE(CityIsUsable());

    Reload();
    player_.Wait(2);
    City().OpenCity();
    player_.Wait(2);
    EXPECT_EQ(Playing(), "into");
    player_.Wait(2.5);
    EXPECT_TRUE(CityIsUsable());
}

TEST_F(CityTest, ACityThatArrivesTooLateOrIsAskedForTwiceShowsOnce) {
    Arrive();
    City().Release();
    // This load is still under way when Reload releases the city and starts another, and the call
    // after it asks a second time for a city that is there. Only one root may remain.
    City().OpenCity();
    Reload();
    City().OpenCity();
    player_.Wait(4.5);
    EXPECT_EQ(std::ranges::count_if(RootNodes(), [](auto root) { return root->Name() == "MainScene"; }), 1);
}

TEST_F(CityTest, BuildingsFollowTheirFeatures) {
    Arrive("ann");
    EXPECT_TRUE(IsGrey("dormitoryimg") && IsGrey("guildimg"));
    EXPECT_EQ(Part("guildname")->Get<SceneText>()->GetText(), "Guild Hall");
    EXPECT_EQ(Part("dormitorylock")->Get<SceneText>()->GetText(), ModelManager::OpenTxt(pb::DORMITORY_MODEL));
    Tap("dormitoryimg");
    EXPECT_EQ(TakeToasts().size(), 1u);
    // A tap on a locked building may only bring its toast; it must not mark the city as being
    // left.
    EXPECT_FALSE(City().closeCity);

    pb::S2CNotifyDormitoryTaskInit finishedTask;
    finishedTask.add_tasks()->set_task_id(1);
    finishedTask.mutable_tasks(0)->set_status(pb::TASK_FINISH);
    // The finished task is put in before the level opens the dormitory, so the red point has its
    // reason as soon as the building is unlocked.
    DormitoryManager::Instance().SetAll(finishedTask);
    Gm("level 2");
    EXPECT_TRUE(!IsGrey("dormitoryimg") && IsGrey("guildimg"));
    EXPECT_FALSE(Part("dormitorylock")->Active());
    EXPECT_TRUE(Part("guildlock")->Active());
    EXPECT_TRUE(Part("dormitory_red")->Active());
}

TEST_F(CityTest, TheDormitoryOpensBehindTheSecondCloudAndTheWayBackEndsInAUsableCity) {
    Arrive();
    WriteFilm(SharedGlobalConstants::AssetLoadPath() / "way.mp4");
    pages_.OpenUI<Page_Transition>([](auto& page) { page.file = "way.mp4"; });
    City().LeaveForDormitory();
    EXPECT_FALSE(Page()->BlocksHits());
    player_.WaitUntil("the video", [] { return static_cast<bool>(FindActive("vedio")); });
    // The scene is exchanged under cover: the city is still there when the video appears, and when
    // it goes the transition is still open above it.
    EXPECT_FALSE(CityIsHidden());
    player_.WaitUntil("the dormitory", CityIsHidden);
    EXPECT_TRUE(IsOpen("Page_Transition"));
    ExpectClosed("Page_Transition");

    pages_.closeUIInRoot("Page_Dormitory");
    City().BackCity();
    EXPECT_FALSE(CityIsHidden() || City().closeCity);
    EXPECT_EQ(Page()->Alpha(), 0);
    player_.Wait(1.6);
    EXPECT_TRUE(CityIsUsable());
}

TEST_F(CityTest, ATransitionEndsAlsoWithoutVideoAndCloud) {
    struct Target final : Component, ITransition {
        std::string heard;
        void OnTransitionIn() override { heard += "in "; }
        void OnTransitionOut() override { heard += "out "; }
        void OnComplete() override { heard += "complete "; }
    };
    Arrive();
    const auto target = Node::Create("Target")->Add<Target>();
    for (const bool hasCloud : {true, false}) {
        pages_.OpenUI<Page_Transition>([&](Page_Transition& page) {
            // Without its data the skeleton has no cloud to play, and the target must still hear
            // all three steps in the same order.
            if (!hasCloud) page.Owner().FindBelow("skeleton")->Get<Skeleton>()->SetData(nullptr);
            page.Play(target);
        });
        ExpectClosed("Page_Transition");
        EXPECT_EQ(std::exchange(target->heard, {}), "in out complete ");
    }
}

TEST_F(CityTest, FromTheMailTheCitySinksBeforeTheClouds) {
    Arrive();
    pages_.OpenUI("Page_Mail");
    City().LeaveForDormitory();
    player_.Wait(1.2);
    // From another page the city first fades and sinks. After 1.2 seconds the clouds have not come
    // yet, and by 1.6 seconds they have.
    EXPECT_EQ(Page()->Alpha(), 0);
    EXPECT_LT(City().MainScene()->Position().y, 0);
    EXPECT_FALSE(IsOpen("Page_Transition"));
    player_.Wait(0.4);
    EXPECT_TRUE(IsOpen("Page_Transition"));
    player_.WaitUntil("the dormitory", CityIsHidden);
}

TEST_F(CityTest, TheSecondWayToTheDormitoryIsAWipe) {
    Arrive();
    // Having been in the dormitory before is what replaces the clouds with the wipe. The city
    // stays until the wipe covers it.
    DormitoryManager::Instance().HadEnterDormitory = true;
    City().LeaveForDormitory();
    EXPECT_TRUE(IsOpen("Page_backMask"));
    EXPECT_FALSE(CityIsHidden() || IsOpen("Page_Dormitory"));
    ExpectClosed("Page_backMask");
    EXPECT_TRUE(CityIsHidden() && IsOpen("Page_Dormitory"));
}

TEST_F(CityTest, AReleaseEndsTheWayToTheDormitory) {
    Arrive();
    pages_.OpenUI("Page_Mail");
    City().LeaveForDormitory();
    // At 0.7 seconds the city is still sinking and the clouds are yet to come, so the release has
    // to call off everything that would follow.
    player_.Wait(0.7);
    City().Release();
    player_.Wait(4);
    EXPECT_FALSE(IsOpen("Page_Transition") || IsOpen("Page_Dormitory"));
}

TEST_F(CityTest, ItsPageComesAlsoWithoutTheScene) {
    Arrive();
    City().Release();
    // The pool is emptied before the bundle is deleted, since a scene kept there would let the
    // city open after all.
    AssetPoolManager::Instance().Reset();
    std::filesystem::remove(SharedGlobalConstants::AssetLoadPath() / "uiprefab/maincity.bundle");
    City().OpenCity();
    Settle();
    AllowErrors("maincity");
    EXPECT_FALSE(City().MainScene());
    Tap("Tran_Task");
    ExpectPage("Page_Task");
    Tap("Tran_back");
    City().BackCity();
    player_.Wait(2);
    EXPECT_EQ(Page()->Alpha(), 1);
}

TEST_F(CityTest, WhoLeavesDuringTheEntryDoesNotSeeThePageComeUp) {
    Arrive();
    Reload();
    City().LeaveForDormitory();
    player_.Wait(4.5);
    // Played to its end, the entry would have brought the page up by now.
    EXPECT_EQ(Page()->Alpha(), 0);
}

TEST_F(CityTest, AReturnToTheCityEndsTheWayToTheDormitoryWhereverItIs) {
    Arrive();
    // The moments are spread over the way, so that the return meets it in different stages. The
    // position is checked because sinking moves the scene, and a return that only showed it again
    // would leave it too low.
    for (const double seconds : {0.2, 1.0, 1.5, 2.0}) {
        SCOPED_TRACE(seconds);
        City().LeaveForDormitory();
        player_.Wait(seconds);
        City().ReturnCity();
        player_.Wait(4);
        EXPECT_EQ(City().MainScene()->Position(), Vec3());
        EXPECT_TRUE(CityIsUsable() && !CityIsHidden());
    }
}

TEST_F(CityTest, ThePopupsOfTheDayWaitForThePlayerWhoLeavesForTheDormitory) {
    Arrive();
    CityPopups::Instance().muted = false;
    City().ReturnCity();
    City().LeaveForDormitory();
    player_.WaitUntil("the dormitory", CityIsHidden);
    // The scene is asked for again every 0.4 seconds, five times over, and the popups that
    // ReturnCity queued must hold back all the while. They come with the next return.
    for (int i = 0; i < 5; ++i) { // as if the courtyard took two seconds to load
        player_.Wait(0.4);
        OpenDormitoryScene();
    }
    EXPECT_FALSE(IsOpen("Page_WeeklyCard"));
    ExpectPage("Page_Dormitory");
    City().ReturnCity();
    ExpectPage("Page_WeeklyCard");
}

TEST_F(CityTest, TheShortWaysAreTakenOnlyOnce) {
    Arrive();
    auto& gate = ModelManager::Instance();
    DormitoryManager::Instance().HadEnterDormitory = true;
    // A cleared flag lets one trip go without loading or wipe, and that trip sets it again, so the
    // next one is covered as usual.
    gate.NeedDormitoryLoading = gate.NeedSandTableLoading = false;
    City().LeaveForDormitory();
    EXPECT_TRUE(CityIsHidden() && gate.NeedDormitoryLoading);
    City().ReturnCity();

    // Any number that the map would not choose by itself will do: it shows that opening the map
    // drops the old selection.
    SandTableManager::Instance().CurSelectMissionId = 7;
    City().OpenSandTable();
    EXPECT_NE(SandTableManager::Instance().CurSelectMissionId, 7);
    EXPECT_TRUE(gate.NeedSandTableLoading);
    EXPECT_FALSE(IsOpen("Page_backMask"));
}

TEST_F(CityTest, TheWipeHidesWhatHappensAndAlwaysLifts) {
    Arrive();
    std::string steps;
    // Every step notes whether the wipe was open when it ran, so one string proves both the order
    // and the cover.
    const auto note = [&](const char* step) { steps += fmt::format("{}:{} ", step, IsOpen("Page_backMask")); };
    City().MoveBack("Page_MainCity", [&](Ref<Node>) { note("enter"); }, [&] { note("after"); });
    ExpectClosed("Page_backMask");
    EXPECT_EQ(std::exchange(steps, {}), "enter:true after:true ");

    // The step behind the wipe throws here. The closing step must run all the same, still covered,
    // and the error must reach the log.
    City().MoveBack(
        7, [](int area) { throw std::runtime_error(fmt::format("no area {}", area)); }, [&] { note("after"); }, 1);
    player_.WaitUntil("the end of the wipe", [&] { return !IsOpen("Page_backMask"); });
    EXPECT_EQ(steps, "after:true ");
    ExpectError("no area 7");
}

TEST_F(CityTest, TheWipeLiftsWhenThePageBehindItCanNotBeMade) {
    Arrive();
    bool lifted = false;
    // Set as if the player were on his way out, to see that the failed page clears it. The enter
    // step must not be called, as there is no page to hand to it.
    City().closeCity = true;
    City().MoveBack("Page_WithoutTemplate", [](Ref<Node>) { FAIL(); }, [&] { lifted = true; });
    ExpectClosed("Page_backMask");
    EXPECT_TRUE(lifted);
    EXPECT_FALSE(City().closeCity) << "the dormitory would stay out of reach";
    ExpectError("faild to load prefab file");
    ExpectError("Page_WithoutTemplate");
}

TEST_F(CityTest, ThereIsNoWipeForAPageThatIsLockedOrMissing) {
    Arrive("ann");
    for (const auto* page : {"Page_Talent", "Page_Nowhere"}) {
        City().MoveBack(page, {}, {});
        EXPECT_FALSE(IsOpen("Page_backMask"));
        Settle();
        // One toast for each page: the locked one and the unknown one are both turned down before
        // any wipe begins.
        EXPECT_EQ(TakeToasts().size(), 1u) << page;
    }
}

} // namespace
} // namespace game
