#include "GameTest.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "common/model/Screens.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/HideMissionManager.h"
#include "player/city/CityPorts.h"
#include "player/city/MainSceneLoader.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/TableTest.h"

namespace game {
namespace {

/// Ids of places and of hidden missions.
constexpr int kOnTheMap = 1, kInTheDormitory = 2, kNowhere = 3;

struct Situation {
    std::optional<int> finishedEvent{}, finishedHidden{}, triggered{};
    bool fightSource = false, betweenRepeats = false, mapOpen = false;
};

std::optional<EventMission> EventAt(std::optional<int> position) {
    return position ? std::optional(EventMission{.Uid = 1, .PositionId = *position}) : std::nullopt;
}

/// All that is around the city. It notes what it is told.
struct Game final : CityPages, CityGate, CityDormitory, CitySandTable {
    Situation facts;
    std::string calls;
    std::vector<DialogCallback> buttons;

    void Note(std::string_view call) { calls.append(call).append(" "); }

    void Open(std::string_view page, Opened opened) override {
        if (page == "Page_MainCity") return;
        Note("+" + std::string(page));
        if (opened) opened(Node::Create(std::string(page)));
    }
    using CityGate::IsOpen;
    bool NeedSandTableLoading() override { return false; }
    bool NeedDormitoryLoading() override { return false; }
    bool IsOpen(std::string_view page) override { return page == "Page_SandTable" && facts.mapOpen; }
    void Close(std::string_view page) override { Note("-" + std::string(page)); }
    void Ask(std::string, std::string, std::vector<DialogCallback> offered) override {
        Note("ask"), buttons = std::move(offered);
    }
    void Cover(Ref<Node>, Action done) override { done(); }
    void Uncover(Ref<Node>, Action done) override { done(); }
    void ForgetSortActions() override { Note("city"); }

    bool CheckCanOpenPage(std::string_view page) override {
        if (page == "Page_SandTable") return true;
        return Note("?" + std::string(page)), false;
    }
    bool JumpToFightSource() override { return facts.fightSource && (Note("jump"), true); }
    void SpecialJump() override { Note("special"); }
    void ClearJumpParam() override { Note("param"); }
    void TriggerStoryCache() override { Note("story"); }

    void Leave() override { Note("outside"); }
    void BeginExperienceTips() override { Note("tips"); }
    void Release() override { Note("release"); }

    void FinishEventMission() override { Note("event"); }
    void FinishHideMission() override { Note("hidden"); }
    void JumpToEventMission(int) override { Note("focus"); }
};

class MainSceneLoaderTest : public GameTest {
protected:
    MainSceneLoaderTest() {
        auto& ports = CityPorts::Instance();
        ports.pages = game_, ports.gate = game_, ports.dormitory = game_;
        ports.sandTable = game_;
        screens::openRepeatProgress.Set([this] { game_->Note("+Page_ContinuousFighting"); });
        InstallContent();
        StoreBundle("scenes/maincity.bundle", {{AssetKind::Scene, "MainCity", "[]"}});
        const TestRow map{{"ID", "1"}, {"Type", "1"}}, dormitory{{"ID", "2"}, {"Type", "2"}};
        Load<EventMissionPositionCSVData>({map, dormitory});
        Load<HideMissionCSVData>({map, dormitory});
        EventManagerEx::Instance().RegisterEventMsg(SharedEventMsg::ENTER_MAIN_SCENE, game_.get(),
                                                    [this](const Event&) { game_->Note("entered"); });
    }

    /// Gives what was told from the arrival on.
    std::string Arrive(const Situation& facts) {
        game_->facts = facts;
        EventMissionManager::Instance().FinishMission = EventAt(facts.finishedEvent);
        EventMissionManager::Instance().TriggerMission = EventAt(facts.triggered);
        HideMissionManager::Instance().FinishMission.reset();
        if (facts.finishedHidden) HideMissionManager::Instance().FinishMission = HideMission{*facts.finishedHidden};
        BattleContinuousfighting::Instance().State =
            facts.betweenRepeats ? ContinuousFightType::EndFight : ContinuousFightType::None;
        GameSceneManager::Instance().Load(std::make_shared<MainSceneLoader>([this] { game_->Note("action"); }));
        game_->calls.clear();
        player_.WaitUntil("the city", [&] { return !game_->calls.empty(); });
        player_.Frames();
        EXPECT_FALSE(player_.Sees("LoadingUI"));
        return std::exchange(game_->calls, {});
    }

    std::shared_ptr<Game> game_ = std::make_shared<Game>();
};

TEST_F(MainSceneLoaderTest, TheArrivalLeadsBackToWhereThePlayerHadSetOutFrom) {
    const struct {
        Situation facts;
        const char *way, *end = "story ";
    } cases[]{
        {{}, "outside"},
        {{.fightSource = true}, "outside jump", "story special "},
        {{.finishedEvent = kOnTheMap, .finishedHidden = kOnTheMap, .fightSource = true},
         "outside +Page_backMask +Page_SandTable event -Page_backMask param"},
        {{.finishedEvent = kInTheDormitory}, "outside ?Page_Dormitory param"},
        {{.finishedEvent = kNowhere}, "outside param"},
        {{.finishedHidden = kOnTheMap, .fightSource = true},
         "outside +Page_backMask +Page_SandTable hidden -Page_backMask param"},
        {{.finishedHidden = kInTheDormitory}, "outside ?Page_Dormitory param"},
        {{.triggered = kOnTheMap}, "outside", "ask story "},
        {{.triggered = kOnTheMap, .betweenRepeats = true}, "+Page_ContinuousFighting outside"},
    };
    for (const auto& [facts, way, end] : cases)
        EXPECT_EQ(Arrive(facts), Format("+Page_PlayerGuide city {0} action tips entered {1}", way, end));
    EXPECT_TRUE(DormitoryManager::Instance().HadEnterDormitory);
}

TEST_F(MainSceneLoaderTest, AnOfferedMissionIsVisitedOrDropped) {
    const std::pair<Situation, const char*> cases[]{
        {{.triggered = kOnTheMap}, "+Page_SandTable "},
        {{.triggered = kOnTheMap, .mapOpen = true}, "focus "},
        {{.triggered = kInTheDormitory, .mapOpen = true}, "-Page_SandTable ?Page_Dormitory "},
    };
    for (const auto& [facts, way] : cases) {
        Arrive(facts);
        game_->buttons.at(1).Action({});
        EXPECT_EQ(game_->calls, way);
    }
    Arrive({.triggered = kOnTheMap});
    game_->buttons.at(0).Action({});
    game_->buttons.at(1).Action({});
    EXPECT_EQ(game_->calls, "");
}

TEST_F(MainSceneLoaderTest, OnlyAMissionThatIsTriggeredElsewhereWaitsForThePlayer) {
    const auto trigger = [&] {
        EventMissionManager::Instance().TriggerMission = EventAt(kOnTheMap);
        EventManagerEx::Instance().PostNotification(SharedEventMsg::TRIGGER_EVENT_MISSION_TIP);
        return EventMissionManager::Instance().TriggerMission.has_value();
    };
    Arrive({});
    EXPECT_FALSE(trigger());
    GameSceneManager::Instance().Load(nullptr);
    EXPECT_EQ(game_->calls, "release ");
    EXPECT_TRUE(trigger());
}

} // namespace
} // namespace game
