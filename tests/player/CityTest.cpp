#include <sstream>

#include "GameTest.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/assets/BundleFile.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/skeleton/Figure.h"
#include "engine/text/SceneText.h"
#include "engine/ui/Canvas.h"
#include "engine/video/Film.h"
#include "framework/assets/AssetFolders.h"
#include "framework/base/EventManager.h"
#include "framework/files/CustomFileStream.h"
#include "missions/model/SandTableManager.h"
#include "player/city/CityManager.h"
#include "tables/TableTest.h"

namespace game {
namespace {

TEST(CityRedPointsTest, TheDormitoryIsRedWhenThereIsSomethingToDo) {
    const struct {
        const char* what;
        DormitoryFacts facts;
        bool restRoomOpen, red;
    } cases[]{
        {"nothing", {}, true, false},
        {"a finished task", {.taskStatuses = {3, 4}}, false, true},
        {"tasks without points", {.taskStatuses = {1, 2}}, false, false},
        {"a new task", {.taskStatuses = {1}, .executionPoints = 1}, false, true},
        {"a task that was read", {.taskStatuses = {2}, .executionPoints = 1}, false, true},
        {"running and old tasks", {.taskStatuses = {3, 5}, .executionPoints = 1}, false, false},
        {"a letter", {.unreadLetter = true}, true, true},
        {"a letter out of reach", {.unreadLetter = true}, false, false},
        {"a mission", {.eventMission = true}, false, true},
        {"a reward", {.canPick = true}, false, true},
        {"experiences done or without partner", {.experiences = {{true, true}, {false, false}}}, false, false},
        {"an experience", {.experiences = {{false, true}}}, false, true},
    };
    for (const auto& [what, facts, restRoomOpen, red] : cases)
        EXPECT_EQ(DormitoryIsRed(facts, restRoomOpen), red) << what;
}

TEST(CityRedPointsTest, ApplicationsConcernOnlyThoseWhoDecide) {
    for (int access = 0; access <= 3; ++access) {
        EXPECT_EQ(GuildIsRed({.hasApplications = true, .access = access}), access == 1 || access == 2);
        EXPECT_FALSE(GuildIsRed({.access = access}));
        EXPECT_TRUE(GuildIsRed({.access = access, .canApplyDonate = true}));
    }
}

class FakeCityScene final : public Component, public ICityScene {
public:
    std::string played;
    void OnEnter(Ref<Node>) override { played += "into "; }
    void BeginEnter() override { played += "loop "; }
};
ENGINE_COMPONENT(FakeCityScene);

class Page_Maze final : public Component {};

constexpr std::string_view kCity = R"({"components": [{"type": "FakeCityScene"}], "children": [
    {"name": "Scene", "children": [{"name": "Animation", "children": [
        {"name": "dormitory", "children": [{"name": "dormitoryimg", "components": [{"type": "SpriteRenderer"}],
            "children": [{"name": "dormitorylock", "components": [{"type": "SceneText"}]}, {"name": "dormitory_red"}]}]},
        {"name": "guild", "children": [{"name": "guildimg", "components": [{"type": "SpriteRenderer"}],
            "children": [{"name": "guildlock", "components": [{"type": "SceneText"}]}, {"name": "guild_red"}]}]},
        {"name": "activity", "children": [{"name": "activityimg", "components": [{"type": "SpriteRenderer"}]}]}
    ]}]}]})";
constexpr std::string_view kCloud = R"({"bones": [{"name": "Root"}], "slots": [],
    "animations": {"cloud": {"length": 1, "events": [[0.1, "Wind"], [0.5, "Play"]]}}})";

/// All that is around the city. It notes what it is told.
struct Game final : CityPages, CityGate, CityDormitory, CitySandTable {
    std::string calls;
    std::map<std::string, Ref<Node>, std::less<>> pages;
    std::set<std::string, std::less<>> shown, refused;
    std::set<pb::ModelType> features;
    bool needsLoading = true;

    void Note(std::string_view call) { calls.append(call).append(" "); }
    std::string TakeCalls() { return std::exchange(calls, {}); }
    Ref<Node> Page(std::string_view name) {
        auto& page = pages[std::string(name)];
        return page ? page : page = Node::Create(std::string(name));
    }

    void Open(std::string_view page, Opened opened) override {
        Note("+" + std::string(page));
        if (const auto real = Page(page)->Get<UIBase>())
            return UIManagerEx::Instance().openUI(real, [this, opened](UIBase& open) {
                open.WhileOpen().AtEnd([this, name = open.Type().Name()] { Note("-" + name); });
                opened(open.Owner());
            });
        shown.emplace(page);
        Page(page)->SetActive(true);
        if (opened) opened(Page(page));
    }
    bool IsOpen(std::string_view page) override { return shown.contains(page); }
    void Close(std::string_view page) override {
        Note("-" + std::string(page));
        shown.erase(std::string(page));
        Page(page)->SetActive(false);
    }
    void CloseAll() override {
        const auto before = calls;
        CityPages::CloseAll();
        calls = before + "-all ";
        for (const auto& page : std::exchange(shown, {})) Page(page)->SetActive(false);
    }
    void Cover(Ref<Node>, Action done) override { Note("cover"), Sequence().Interval(0.5f).OnComplete(done); }
    void Uncover(Ref<Node>, Action done) override { Note("uncover"), Sequence().Interval(0.5f).OnComplete(done); }
    void ForgetSortActions() override { Note("sorts"); }
    void PutRedPoint(Ref<Node> point, Action refresh, std::vector<std::string> events) override {
        for (const auto& event : events)
            EventManager::Instance().RegisterEventMsg(event, point.Get(), [refresh](const Event&) { refresh(); });
    }

    bool IsOpen(pb::ModelType feature) override { return features.contains(feature); }
    std::string OpenTxt(pb::ModelType feature) override { return "opens " + pb::EnumName(feature); }
    bool CheckCanOpenPage(std::string_view page) override { return !refused.contains(page); }
    bool NeedDormitoryLoading() override { return needsLoading; }
    void SetNeedDormitoryLoading() override { needsLoading = true; }
    bool NeedSandTableLoading() override { return needsLoading; }
    void SetNeedSandTableLoading() override { needsLoading = true; }

    void InitPage(Ref<Node>) override { Note("init"); }
    void OpenScene() override { Note("dormitory"); }
    void Leave() override { Note("leave"); }

    void Move() override { Note("move"); }
};

class CityTest : public GameTest {
protected:
    CityTest() {
        auto& ports = CityPorts::Instance();
        ports.pages = game_, ports.gate = game_, ports.dormitory = game_, ports.sandTable = game_;
        Store("uiprefab/maincity.bundle", AssetKind::Template, "MainScene", kCity);
        Store("material/gray.bundle", AssetKind::Material, "Gray", R"({"grey": true})");
        Store("material/sprites-default.bundle", AssetKind::Material, "Sprites-Default", "{}");
        page_->SetAlpha(0);

        const auto page = game_->Page("Page_Transition");
        page->Add<Canvas>();
        Node::Create("player", Node::Create("vedio", page))->Add<VideoPlayer>();
        cloud_ = Node::Create("skeleton", page)->Add<SkeletonGraphic>();
        cloud_->SetData(ReadFigure(kCloud));
        page->Add<Page_Transition>()->file = "way.mp4";
    }
    ~CityTest() override { UIManagerEx::Instance().closeAllUI(); }

    static void Store(const std::string& bundle, AssetKind kind, std::string name, std::string_view json) {
        BundleWriter writer(bundle);
        writer.Add(kind, std::move(name), json);
        std::ostringstream plain;
        writer.Write(plain);
        std::string bytes = plain.str();
        files::Write(SharedGlobalConstants::AssetLoadPath() / bundle, CustomFileStream::Encrypt(bytes));
    }
    void OpenCity() {
        city_.OpenCity();
        player_.WaitUntil("the city", [&] { return static_cast<bool>(city_.SceneMgr()); });
    }
    /// Until the entry is over.
    void EnterCity() {
        OpenCity();
        player_.Wait(4.5);
        game_->TakeCalls();
    }
    std::string& Played() { return city_.MainScene()->Get<FakeCityScene>()->played; }
    Ref<Node> Part(std::string_view name) { return city_.MainScene()->FindBelow(name); }
    bool IsGrey(std::string_view name) { return Part(name)->Get<SpriteRenderer>()->GetMaterial()->Get().grey; }
    bool CityIsHidden() { return city_.MainScene()->LocalScale() == Vec3(); }

    std::shared_ptr<Game> game_ = std::make_shared<Game>();
    CityManager& city_ = CityManager::Instance();
    Ref<FadeGroup> page_ = game_->Page("Page_MainCity")->Add<FadeGroup>();
    Ref<SkeletonGraphic> cloud_;
};

TEST_F(CityTest, TheEntryIsPlayedUntilItWasSeenToItsEnd) {
    OpenCity();
    EXPECT_EQ(game_->TakeCalls(), "sorts +Page_MainCity +Page_DormitoryTaskTip ");
    city_.OpenCity();
    EXPECT_EQ(Played(), "into into ");
    player_.Wait(3.3);
    EXPECT_EQ(page_->Alpha(), 0);
    player_.Wait(1.1);
    EXPECT_EQ(page_->Alpha(), 1);

    city_.OpenCity();
    EXPECT_EQ(Played(), "into into ");
    EXPECT_TRUE(city_.SceneMgr()->CanTouch);

    const auto scene = city_.MainScene();
    city_.Release();
    EXPECT_FALSE(scene->Active());
    OpenCity();
    EXPECT_EQ(Played(), "into into into ");
}

TEST_F(CityTest, ACityThatArrivesTooLateOrIsAskedForTwiceShowsOnce) {
    city_.OpenCity();
    city_.Release();
    city_.OpenCity();
    EnterCity();
    EXPECT_EQ(std::ranges::count_if(RootNodes(), [](auto root) { return root->Name() == "MainScene"; }), 1);
    EXPECT_EQ(Played(), "into ");
}

TEST_F(CityTest, WithoutItsSceneThePagesOpenAllTheSame) {
    std::filesystem::remove(SharedGlobalConstants::AssetLoadPath() / "uiprefab/maincity.bundle");
    city_.OpenCity();
    player_.Frames(5);
    EXPECT_EQ(game_->shown.size(), 2u);
    TakeLog();
    city_.BackCity();
    player_.Wait(2);
    EXPECT_EQ(page_->Alpha(), 1);
}

TEST_F(CityTest, BuildingsFollowTheirFeatures) {
    Load<DailyQuestCSVData>({{{"ID", "1"}}});
    pb::S2CNotifyDormitoryTaskInit finishedTask;
    finishedTask.add_tasks()->set_task_id(1);
    finishedTask.mutable_tasks(0)->set_status(pb::TASK_FINISH);
    DormitoryManager::Instance().SetAll(finishedTask);
    game_->features = {pb::GUILD_MODEL};
    OpenCity();
    EXPECT_TRUE(IsGrey("dormitoryimg") && !IsGrey("guildimg") && IsGrey("activityimg"));
    EXPECT_TRUE(Part("dormitorylock")->Active());
    EXPECT_EQ(Part("dormitorylock")->Get<SceneText>()->GetText(), "opens DORMITORY_MODEL");
    for (const auto* name : {"dormitory_red", "guild_red", "guildlock"}) EXPECT_FALSE(Part(name)->Active()) << name;

    game_->features = {pb::DORMITORY_MODEL, pb::ACTIVITY_SANDTABLE_3};
    EventManager::Instance().PostNotification("MODEL_OPEN");
    EXPECT_TRUE(!IsGrey("dormitoryimg") && IsGrey("guildimg") && !IsGrey("activityimg"));
    EXPECT_FALSE(Part("dormitorylock")->Active());
    EXPECT_TRUE(Part("dormitory_red")->Active());

    DormitoryManager::Instance().SetAll({});
    city_.ReturnCity();
    EXPECT_FALSE(Part("dormitory_red")->Active());
}

TEST_F(CityTest, TheDormitoryOpensBehindTheSecondCloudAndTheWayBackEndsInAUsableCity) {
    EnterCity();
    WriteFilm(SharedGlobalConstants::AssetLoadPath() / "way.mp4");
    city_.OpenDormitory();
    city_.OpenDormitory();
    EXPECT_FALSE(page_->BlocksHits());
    player_.Wait(2.8);
    EXPECT_EQ(game_->TakeCalls(), "+Page_Transition ");
    EXPECT_TRUE(FindActive("vedio"));
    player_.Wait(0.4);
    EXPECT_EQ(game_->TakeCalls(), "dormitory ");
    EXPECT_TRUE(CityIsHidden());
    EXPECT_FALSE(FindActive("vedio"));
    player_.Wait(0.5);
    EXPECT_EQ(game_->TakeCalls(), "-Page_Transition ");

    city_.BackCity();
    EXPECT_FALSE(CityIsHidden() || city_.closeCity);
    EXPECT_EQ(page_->Alpha(), 0);
    player_.Wait(1.4);
    EXPECT_EQ(Played(), "into loop into ");
    EXPECT_FALSE(page_->BlocksHits());
    player_.Wait(0.2);
    EXPECT_TRUE(page_->Alpha() == 1 && page_->BlocksHits() && city_.SceneMgr()->CanTouch);
}

TEST_F(CityTest, ATransitionEndsAlsoWithoutVideoAndCloud) {
    struct Target final : Component, ITransition {
        std::string heard;
        void OnTransitionIn() override { heard += "in "; }
        void OnTransitionOut() override { heard += "out "; }
        void OnComplete() override { heard += "complete "; }
    };
    const auto target = Node::Create("Target")->Add<Target>();
    for (const bool hasCloud : {true, false}) {
        if (!hasCloud) cloud_->SetData(nullptr);
        game_->Open("Page_Transition", [&](Ref<Node> page) { page->Get<Page_Transition>()->Play(target); });
        player_.Wait(2);
        EXPECT_EQ(std::exchange(target->heard, {}), "in out complete ");
        EXPECT_EQ(game_->TakeCalls(), "+Page_Transition -Page_Transition ");
    }
}

TEST_F(CityTest, WhoLeavesDuringTheEntryDoesNotSeeThePageComeUp) {
    OpenCity();
    city_.OpenDormitory();
    player_.Wait(4.5);
    EXPECT_EQ(page_->Alpha(), 0);
}

TEST_F(CityTest, FromTheMailTheCitySinksFirst) {
    EnterCity();
    game_->shown = {"Page_Mail", "Page_SandTable"};
    city_.OpenDormitory();
    player_.Wait(1.2);
    EXPECT_EQ(game_->TakeCalls(), "-Page_SandTable ");
    EXPECT_EQ(page_->Alpha(), 0);
    player_.Wait(0.4);
    EXPECT_EQ(game_->TakeCalls(), "+Page_Transition ");
    EXPECT_EQ(city_.MainScene()->Position(), Vec3(0, -15));
}

TEST_F(CityTest, AReturnToTheCityEndsTheWayToTheDormitoryWhereverItIs) {
    EnterCity();
    for (const double seconds : {0.2, 1.0, 1.5, 1.82, 2.0}) {
        SCOPED_TRACE(seconds);
        game_->shown = {"Page_Mail"};
        city_.OpenDormitory();
        player_.Wait(seconds);
        game_->TakeCalls();
        city_.ReturnCity();
        player_.Wait(4);
        EXPECT_EQ(game_->TakeCalls(), "-all +Page_MainCity +Page_PlayerGuide +Page_DormitoryTaskTip leave ");
        EXPECT_EQ(city_.MainScene()->Position(), Vec3());
        EXPECT_TRUE(page_->Alpha() == 1 && page_->BlocksHits() && city_.SceneMgr()->CanTouch);
    }
}

TEST_F(CityTest, NothingGoesOnAfterTheRelease) {
    EnterCity();
    game_->shown = {"Page_Mail"};
    city_.OpenDormitory();
    CompleteAllTweens();
    city_.Release();
    player_.Wait(4);
    EXPECT_EQ(game_->TakeCalls(), "");
}

TEST_F(CityTest, WhoWasInTheDormitoryTakesTheShortWays) {
    EnterCity();
    DormitoryManager::Instance().HadEnterDormitory = true;
    game_->needsLoading = false;
    city_.OpenDormitory();
    EXPECT_EQ(game_->TakeCalls(), "dormitory ");
    EXPECT_TRUE(CityIsHidden());

    city_.BackCity();
    city_.OpenDormitory();
    player_.Wait(1.2);
    EXPECT_EQ(game_->TakeCalls(), "+Page_backMask cover +Page_Dormitory init dormitory uncover -Page_backMask ");
    EXPECT_TRUE(CityIsHidden());
}

TEST_F(CityTest, TheChapterMapOpensWithoutItsMoveOnlyOnce) {
    game_->needsLoading = false;
    SandTableManager::Instance().CurSelectMissionId = 7;
    city_.OpenSandTable();
    city_.OpenSandTable();
    EXPECT_EQ(SandTableManager::Instance().CurSelectMissionId, 0);
    EXPECT_EQ(game_->TakeCalls(), "+Page_SandTable move ");
}

TEST_F(CityTest, TheWipeHidesWhatHappensAndAlwaysLifts) {
    const auto maze = game_->Page("Page_Maze")->Add<Page_Maze>();
    const auto after = [&] { game_->Note("after"); };
    city_.MoveBack<Page_Maze>([&](Ref<Page_Maze> page) { game_->Note(page == maze ? "enter" : "?"); }, after, 1);
    EXPECT_EQ(game_->TakeCalls(), "+Page_backMask cover ");
    player_.Wait(1.2);
    EXPECT_EQ(game_->TakeCalls(), "+Page_Maze enter uncover after -Page_backMask ");

    city_.MoveBack(
        7, [](int area) { throw std::runtime_error(fmt::format("no area {}", area)); }, after, 1);
    player_.Wait(1.2);
    EXPECT_EQ(game_->TakeCalls(), "+Page_backMask cover uncover after -Page_backMask ");
    EXPECT_NE(TakeLog().find("no area 7"), std::string::npos);
}

TEST_F(CityTest, WhatTheGateRefusesShowsNothing) {
    game_->refused = {"Page_Maze", "Page_Dormitory"};
    city_.MoveBack<Page_Maze>({}, {});
    city_.OpenDormitory();
    EXPECT_EQ(game_->TakeCalls(), "");
    EXPECT_FALSE(city_.closeCity);
}

} // namespace
} // namespace game
