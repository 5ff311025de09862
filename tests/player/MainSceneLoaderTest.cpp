/*
 * Walks the player back into the city through MainSceneLoader and checks where the return ends. A
 * test first plants state in the singletons, such as a finished or offered mission, the source of
 * the fight or the wish to try again, then runs the loader and looks at which pages are open and
 * which state was used up. That state has to be set before the load, and it outlives a single
 * return, so the order of the loads within a test matters.
 */
#include "WalkTest.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/Open.h"
#include "common/model/ModelManager.h"
#include "dormitory/model/DormitoryManager.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/HideMissionManager.h"
#include "player/Open.h"
#include "player/city/CityPopups.h"
#include "player/city/MainSceneLoader.h"
#include "proto/system.pb.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/system/Features.h"

namespace game {
namespace {

class MainSceneLoaderTest : public WalkTest {
protected:
    MainSceneLoaderTest() { EnterCity(); }

    static EventMissionManager& Events() { return EventMissionManager::Instance(); }
    static EventMission EventIn(EventMissionType place) {
        const auto& rows = EventMissionPositionCSVData::Instance().mDataInfoList();
        const auto row = std::ranges::find(rows, static_cast<int>(place), [](const auto& one) { return one.Type; });
        return {.Uid = 1, .PositionId = row->ID};
    }
    /// As after a fight.
    void ComeBack() {
        // The callback writes to this local by reference, so the method must not return before the
        // load has finished; Until sees to that. The extra wait lets pages that open after the
        // callback appear.
        bool arrived = false;
        GameSceneManager::Instance().Load(std::make_shared<MainSceneLoader>([&] { arrived = true; }));
        Until([&] { return arrived; });
        Wait(5);
    }
    std::string TopPage() { return pages_.GetTopUI()->Type().Name(); }
};

TEST_F(MainSceneLoaderTest, AFinishedMissionOfTheDormitoryLeadsBackThere) {
    Events().FinishMission = EventIn(EventMissionType::DORMITORY);
    ModelManager::Instance().param = {7};
    ComeBack();
    EXPECT_TRUE(DormitoryManager::Instance().HadEnterDormitory);
    EXPECT_TRUE(ModelManager::Instance().param.empty());
    EXPECT_FALSE(IsOpen("Page_backMask"));
}

TEST_F(MainSceneLoaderTest, AFightOfTheMapLeadsBackToTheMap) {
    ModelManager::Instance().FightSource = pb::SAND_TABLE_MODEL;
    ComeBack();
    ExpectPage("Page_SandTable");

    // With the source back at its default, the map can only be reached through the finished
    // mission, which this second return must also use up.
    ModelManager::Instance().FightSource = pb::MODEL_TYPE_DEFAULT;
    Events().FinishMission = EventIn(EventMissionType::SANDTABLE);
    ComeBack();
    ExpectPage("Page_SandTable");
    ExpectClosed("Page_backMask");
    EXPECT_FALSE(Events().FinishMission);
}

TEST_F(MainSceneLoaderTest, AnOfferedMissionOfTheMapOpensIt) {
    Events().TriggerMission = EventIn(EventMissionType::SANDTABLE);
    ComeBack();
    Tap(SayingKey("UI_OK"));
    ExpectPage("Page_SandTable");
}

TEST_F(MainSceneLoaderTest, AFinishedHiddenMissionLeadsBackToItsPlace) {
    auto& hidden = HideMissionManager::Instance();
    for (const auto& row : HideMissionCSVData::Instance().mDataInfoList()) {
        const bool onTheMap = row.Type == static_cast<int>(EventMissionType::SANDTABLE);
        SCOPED_TRACE(onTheMap ? "on the map" : "in the dormitory");
        // The flag outlives a return, so it is cleared for every row; otherwise a dormitory row
        // would make a later map row fail.
        DormitoryManager::Instance().HadEnterDormitory = false;
        hidden.FinishMission = HideMission{row.ID};
        // A source that leads to another page shows that the finished hidden mission goes first:
        // Page_Talent must stay closed.
        ModelManager::Instance().FightSource = pb::TALENT_MODEL;
        ComeBack();
        EXPECT_EQ(IsOpen("Page_SandTable"), onTheMap);
        EXPECT_FALSE(hidden.FinishMission);
        EXPECT_EQ(DormitoryManager::Instance().HadEnterDormitory, !onTheMap);
        EXPECT_FALSE(IsOpen("Page_Talent") || IsOpen("Page_backMask"));
    }
}

TEST_F(MainSceneLoaderTest, ARunOfFightsGoesOnBeforeFinishedMissionsAndStoriesOfNewFeatures) {
    const auto* talents = ModelConditionCSVData::Instance().getInfoByID(pb::TALENT_MODEL);
    const_cast<ModelConditionCSVDataInfo*>(talents)->Story = 1;
    // The feature is announced while the scene counts as a battle, so its story is still
    // outstanding when the player comes back.
    GameSceneManager::Instance().CurrentScene = SceneType::BATTLE;
    pb::S2CNotifyModelOpen opened;
    opened.add_model_id(pb::TALENT_MODEL);
    Push(opened);
    Settle();
    Events().FinishMission = EventIn(EventMissionType::SANDTABLE);
    ModelManager::Instance().FightSource = pb::TALENT_MODEL;
    // The pass during the run must come first. Mission, source and story are set once, before the
    // loop, so the second pass can find the map and the talk open only if the first left both
    // pending.
    for (const bool repeats : {true, false}) {
        SCOPED_TRACE(repeats ? "during the run" : "after it");
        BattleContinuousfighting::Instance().State =
            repeats ? ContinuousFightType::Fighting : ContinuousFightType::None;
        ComeBack();
        EXPECT_EQ(IsOpen("Page_Talent"), repeats);
        EXPECT_EQ(IsOpen("Page_SandTable"), !repeats);
        EXPECT_EQ(IsOpen("Page_TalkRoot"), !repeats);
    }
}

TEST_F(MainSceneLoaderTest, WhoTriesAgainGoesOnToTheSameFightThoughMissionsWereWithdrawn) {
    auto& hidden = HideMissionManager::Instance();
    Events().FinishMission = EventIn(EventMissionType::SANDTABLE);
    hidden.FinishMission = HideMission{HideMissionCSVData::Instance().mDataInfoList().front().ID};
    ModelManager::Instance().FightSource = pb::TALENT_MODEL;
    // Trying again outranks both finished missions and the plain return to Page_Talent, and all
    // three marks must be gone afterwards.
    ModelManager::Instance().TryAgain = true;
    ComeBack();
    EXPECT_EQ(TopPage(), "Page_Group");
    EXPECT_FALSE(ModelManager::Instance().TryAgain);
    EXPECT_FALSE(Events().FinishMission || hidden.FinishMission);
}

TEST_F(MainSceneLoaderTest, ThePlayerIsBackBeforeAnybodyHearsOfIt) {
    // Joins two moments in one string: the loader's callback adds the pages already there, the
    // event adds its own word. The exact comparison below thus proves the order, and that neither
    // Page_Dialog nor LoadingUI was there at the callback.
    std::string steps;
    const auto listening = std::make_shared<Scope>();
    listening->Listen(EventManagerEx::Instance(), SharedEventMsg::ENTER_MAIN_SCENE, [&] { steps += "entered "; });
    ModelManager::Instance().FightSource = pb::TALENT_MODEL;
    Events().TriggerMission = EventIn(EventMissionType::SANDTABLE);
    GameSceneManager::Instance().Load(std::make_shared<MainSceneLoader>([&] {
        for (const auto* page : {"Page_PlayerGuide", "Page_MainCity", "Page_Talent", "Page_Dialog"})
            if (pages_.GetContextByName(page)) steps += fmt::format("{} ", page);
        if (player_.Sees("LoadingUI")) steps += "LoadingUI ";
    }));
    Until([&] { return steps.ends_with("entered "); });
    EXPECT_EQ(steps, "Page_PlayerGuide Page_MainCity Page_Talent entered ");
    ExpectPage("Page_Dialog");
}

TEST_F(MainSceneLoaderTest, AFinishedMissionWithoutAPlaceLeavesThePlayerInTheCity) {
    AllowErrors("987654");
    HideMissionManager::Instance().FinishMission = HideMission{987654};
    ModelManager::Instance().FightSource = pb::TALENT_MODEL;
    ComeBack();
    EXPECT_TRUE(IsOpen("Page_MainCity"));
    EXPECT_TRUE(TakeToasts().empty());
}

TEST_F(MainSceneLoaderTest, AnOfferedMissionIsVisitedOrDropped) {
    // Refusing comes first, because the flag checked at the end is not reset between the passes.
    for (const bool visits : {false, true}) {
        Events().TriggerMission = EventIn(EventMissionType::DORMITORY);
        ComeBack();
        Tap(SayingKey(visits ? "UI_OK" : "UI_CANCLE"));
        EXPECT_FALSE(Events().TriggerMission);
        EXPECT_EQ(DormitoryManager::Instance().HadEnterDormitory, visits);
    }
}

TEST_F(MainSceneLoaderTest, ThePopupsOfTheDayOpenOnlyOverTheCity) {
    CityPopups::Instance().muted = false;
    const std::pair<pb::ModelType, const char*> places[]{{pb::SAND_TABLE_MODEL, "Page_SandTable"},
                                                         {pb::DORMITORY_MODEL, "Page_Dormitory"}};
    for (const auto& [source, page] : places) {
        ModelManager::Instance().FightSource = source;
        ComeBack();
        EXPECT_EQ(TopPage(), page);
    }
    // The first pop-up was held back over the map and the dormitory and shows up now. The jump to
    // the tasks then holds back the next one until the second return.
    ReturnToCity();
    ExpectPage("Page_WeeklyCard");

    JumpTo(pb::DAILY_TASK_MODEL);
    Wait(1);
    EXPECT_EQ(TopPage(), "Page_Task") << "the page to which a pop-up leads";
    ReturnToCity();
    ExpectPage("Page_ActivityLimitGift");
}

TEST_F(MainSceneLoaderTest, OnlyAMissionThatIsTriggeredElsewhereWaitsForThePlayer) {
    // Gives whether the mission is still stored right after the notification. In the city it is
    // taken up at once, which gives false; after the load without a loader it stays, which gives
    // true.
    const auto trigger = [&] {
        Events().TriggerMission = EventIn(EventMissionType::SANDTABLE);
        EventManagerEx::Instance().PostNotification(SharedEventMsg::TRIGGER_EVENT_MISSION_TIP);
        return Events().TriggerMission.has_value();
    };
    EXPECT_FALSE(trigger());
    GameSceneManager::Instance().Load(nullptr);
    EXPECT_TRUE(trigger());
}

} // namespace
} // namespace game
