/*
 * Runs whole fights in the battle scene, from the init message through loading, the walk to the
 * enemies and the result, and back to a bare city. Begin or a sent init message starts a fight,
 * and the tests then step the engine until the state they need is reached. Table rows and ports
 * are changed before that, because the fight takes them up as it loads. Board, battle data and
 * stage are shared by the fights that follow each other, so several tests check that one fight
 * leaves nothing behind for the next. The log is compared as well, and taking it empties it for
 * the next check.
 */
#include "battle/BattleEvents.h"
#include "battle/BattlePorts.h"
#include "battle/record/BattleCaches.h"
#include "battle/server/BattleNetManager.h"
#include "battle_ui/BattleSceneLoader.h"
#include "battle_ui/StageTest.h"
#include "battle_ui/arena/SinglePvpSceneLoader.h"
#include "battle_ui/model/BattleContinuousfighting.h"
#include "battle_ui/model/SinglePvpDataBord.h"
#include "battle_ui/units/Models.h"
#include "common/model/Screens.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/assets/AssetPreLoadUtil.h"
#include "net/login/LoginDataDispatcher.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/TableTest.h"
#include "tables/cards/Card.h"
#include "tables/fights/Enemy.h"
#include "tables/fights/Stage.h"
#include "tables/system/Tutorial.h"

namespace game {
namespace {

using enum eCamp;

// A city with nothing in it but one node. That node is made only when the scene has finished
// loading, so finding it proves that the way back from a fight is complete.
class City final : public SceneLoader {
public:
    City() : SceneLoader(eGameSceneType::MainCity, "scenes/loginscene.bundle", "LoginScene") {}
    void OnAllSceneLoaded() override { Node::Create("City"); }
};

class BattleSceneTest : public StageTest {
protected:
    BattleSceneTest() {
        // Each call makes a new City, so a test can return from several fights in a row.
        loginPorts::loadMainCity.Set([] { GameSceneManager::Instance().Load(std::make_shared<City>()); });
    }

    void UntilInTheCity() {
        Until([] { return FindActive("City") != nullptr; });
    }

    void Preload() {
        bool loaded = false;
        // The callback writes to a local variable, so this method must not return before the load
        // has reported its end. Only a progress of exactly 1 counts as the end.
        AssetPreLoadUtil::Load([&](float progress) { loaded = progress == 1; });
        Until([&] { return loaded; });
    }
};

TEST_F(BattleSceneTest, AFightGoesFromThePushToItsResultAndBackToTheCity) {
    Strings told;
    playerProgress.Set([] { return PlayerCache{4, 50}; });
    screens::openRepeatProgress.Set([&] { told.push_back("repeats"); });
    auto& run = BattleContinuousfighting::Instance();
    // Starts the run from a finished and failed state, so that the checks after the exit can only
    // pass if the balance has set both values anew.
    run.State = ContinuousFightType::EndFight;
    run.BattleFaild = true;
    PlayAutomatically();

    Begin(InitOf(kTwoWaves));
    EXPECT_EQ(GameSceneManager::Instance().CurrentScene, SceneType::BATTLE);
    EXPECT_EQ(BattleCacheManager::Instance().GetPlayer().oldLv, 4);
    EXPECT_EQ(OnStage().CurStage->Name(), "Stage_Meadow");
    UntilResultIsSent();
    EXPECT_TRUE(server_.Take<pb::C2SNotifyBattleResult>().win());
    EXPECT_EQ(OnStage().BattleRoot->GetBelow<AnimationController>().size(), 4u) << "only the cards are left";

    server_.Send<pb::S2CNotifyBalance>("fight_id: 1 win: true");
    Battle().BattleExit();
    UntilInTheCity();
    EXPECT_EQ(told, (Strings{"repeats"}));
    EXPECT_TRUE(run.IsFighting() && !run.BattleFaild);
    EXPECT_FALSE(Battle().Running() || Board().isSendBattleOver || OnStage().CrystalNode);
    // Besides checking for silence, this clears the log, so the comparison below sees only what
    // the second balance writes.
    EXPECT_EQ(TakeLog(), "");

    // The same balance arrives again, now in the city. It must neither open the repeat page a
    // second time nor pass without a word.
    server_.Send<pb::S2CNotifyBalance>("fight_id: 1 win: true");
    EXPECT_EQ(told.size(), 1u);
    EXPECT_EQ(TakeLog(), "error: Open Page_Balance Fail. _mSceneType = MainCity\n");
}

TEST_F(BattleSceneTest, ARunIsNotHeldUpByStories) {
    Edit(StageCSVData::Instance().getInfoByID(kOneWave)).Drama = Cell<std::vector<Ints>>("2,0,501");
    int stories = 0;
    playDrama.Set([&](int, Action done) {
        ++stories;
        // Ends the story at once, as the fight would otherwise wait for it.
        done();
    });
    using enum ContinuousFightType;
    // The counter runs on over all three rounds, so None, the only state that lets the story play,
    // has to come last.
    for (const auto state : {Fighting, EndFight, None}) {
        BattleContinuousfighting::Instance().State = state;
        Board().IsPlayDrama = true; // as the setting "Every time" has it
        Begin(InitOf(kOneWave));
        EXPECT_EQ(stories, state == None ? 1 : 0);
        Battle().BattleExit();
        UntilInTheCity();
    }
}

class NarrowScreenTest : public StageTest {
protected:
    NarrowScreenTest() : StageTest({.screenWidth = 960, .screenHeight = 720, .draw = false}) {}
};

TEST_F(NarrowScreenTest, BothSidesAreInView) {
    // Six cards fill the player's side up to its last position, so the outermost ones are checked
    // too.
    Begin(InitOf(kTwoWaves, {.level = 6, .cards = {1001, 1002, 1003, 1004, 1008, 1009}}));
    for (const auto& model : OnStage().BattleRoot->GetBelow<AnimationController>()) {
        const float x = OnStage().BattleCamera->WorldToViewport(model->Owner().Position()).x;
        // Viewport coordinates run from 0 to 1 over the width. On this screen of 960 pixels a
        // model must stand between 48 and 912.
        EXPECT_TRUE(x > 0.05f && x < 0.95f) << model->Owner().Name() << " at " << x;
    }
}

TEST_F(BattleSceneTest, AFightThatFollowsAnotherIsNotEndedByTheOldScene) {
    PlayAutomatically();
    Begin(InitOf(kOneWave));
    UntilResultIsSent();
    server_.Send<pb::S2CNotifyBalance>("fight_id: 1 win: true");

    Board().IsPlayDrama = false;
    // The first fight has its balance but was not left, so its scene is still up when the second
    // one starts. Its departure must not end the new fight or take away the new cards.
    Begin(InitOf(kOneWave));
    EXPECT_FALSE(Board().BattleEnd || Board().isSendBattleOver || Board().IsPlayDrama);
    EXPECT_TRUE(ModelAt(Player, 1));

    BattleNetManager::Instance().SendNotifyExitBattle();
    // The test answers the request to leave by hand, and the city is loaded after that.
    server_.Send<pb::S2CNotifyExitBattle>();
    UntilInTheCity();
    EXPECT_TRUE(Board().BattleEnd);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(BattleSceneTest, AFightCanBeLeftInAnyFrameOfItsOpening) {
    bool entered = false;
    // Each round leaves the fight one step later than the round before, starting with no step at
    // all. The loop ends with the round in which the fourth card already stood on the stage.
    for (int frames = 0; !entered; ++frames) {
        server_.Send(InitOf(kOneWave));
        for (int frame = 0; frame < frames; ++frame) engine_.Step(0.25);
        // Has to be read before the exit, which clears the stage.
        entered = OnStage().BattleRoot && ModelAt(Player, 4);
        // The city of the round before may still be there if the fight is left early, and
        // UntilInTheCity would take it for the new one.
        Destroy(FindActive("City"));
        Battle().BattleExit();
        UntilInTheCity();
        ASSERT_FALSE(Battle().Running() || OnStage().CurStage || FindActive("Stage_Meadow")) << frames;
        ASSERT_EQ(TakeLog(), "") << frames;
    }
}

TEST_F(BattleSceneTest, TheCardsWaitBesideTheStageAndThenWalkToTheEnemies) {
    Edit(CardCSVData::Instance().getInfoByID(1002)->Info()).RoleSize = 1.2f;
    server_.Send(InitOf(kOneWave));
    Until([&] { return OnStage().BattleRoot && ModelAt(Player, 2); });
    const auto card = ModelAt(Player, 2);
    // Position 2 is index 1. The card waits 11 units to the left of its place there.
    EXPECT_NEAR(card->Owner().Position().x, OnStage().Left.positions[1].x - 11, 1e-4);
    EXPECT_EQ(card->Owner().LocalScale(), (Vec3{1.2f, 1.2f, 1.2f}));

    const auto ground = OnStage().CurStage->Find("Ground");
    // The ground moves to the left while the card keeps its place and plays its walk, which looks
    // as if the card were moving forward.
    Until([&] { return ground->Position().x < -3; });
    EXPECT_EQ(card->Owner().Position(), OnStage().Left.positions[1]);
    EXPECT_EQ(card->Owner().Get<Skeleton>()->Current().Name(), "walk");
    EXPECT_FLOAT_EQ(OnStage().BattleCamera->Size(), 5.4f);

    Until([] { return !Battle().EnemyData.empty(); });
    const auto& row = Battle().EnemyData.front()->EnemyInfo;
    const auto enemy = ModelAt(Enemy, Battle().EnemyData.front()->Pos);
    EXPECT_NEAR(enemy->Owner().Position().x, 22, 1e-4);
    // The negative x scale mirrors the enemy, so that it faces the cards.
    EXPECT_EQ(enemy->Owner().LocalScale(), (Vec3{-row.RoleSize, row.RoleSize, row.RoleSize}));
    EXPECT_EQ(enemy->Owner().Get<Skeleton>()->Skin(), row.IsChangeSkin);

    // The walk is over once there are enemies: from here on they come to their places, which is a
    // local position of zero, and the ground must stay where it is.
    const Vec3 stood = ground->Position();
    Until([] { return Board().FightStart; });
    EXPECT_EQ(enemy->Owner().LocalPosition(), Vec3());
    EXPECT_EQ(ground->Position(), stood);
    EXPECT_FLOAT_EQ(OnStage().BattleCamera->Size(), 5);
}

TEST_F(BattleSceneTest, MissingArtDoesNotHoldTheFight) {
    // These errors are expected here, since the art is taken away on purpose.
    for (const char* error : {"lost.bundle", "<Lost>", "Invalid Node"}) AllowErrors(error);
    // The scene loads but has no nodes, so the calls to the view below find neither mask nor
    // crystal nor camera in it.
    StoreBundle("scenes/battle_new.bundle", {{AssetKind::Scene, "Battle_new", "[]"}});
    Edit(SceneResCSVData::Instance().getInfoByID("Stage_Meadow")).BundleStageRes = "lost.bundle";
    Edit(CardCSVData::Instance().getInfoByID(1001)->Info()).ModelID = "Lost";
    Edit(CardCSVData::Instance().getInfoByID(1002)->Info()).ModelID = "0";
    Edit(EnemyCSVData::Instance().getInfoByID(2001)).ModelID = "Lost";
    PlayAutomatically();

    Begin(InitOf(kTwoWaves));
    View().ShowMask(true);
    View().ShowCrystal(true);
    View().ShowMask(false);
    View().ResetCamera();
    UntilResultIsSent();
    EXPECT_TRUE(server_.Take<pb::C2SNotifyBattleResult>().win());
}

TEST_F(BattleSceneTest, EveryCardFightsOnEveryKindOfStageWithoutAnError) {
    PlayAutomatically();
    const std::pair<int, Ints> fights[] = {{3006, {1005, 1006, 1007, 1008, 1009, 1010}},
                                           {3012, {1011, 1012, 1013, 1014, 1015, 1016}},
                                           {11020013, {1017, 1018, 1019, 1020}}};
    for (const auto& [stage, cards] : fights) {
        // A stage without enemies of its own borrows those of the one-wave stage, and the stage id
        // set below still puts the fight on the stage under test.
        auto init = InitOf(kOneWave, {.level = 12, .cards = cards});
        if (!StageCSVData::Instance().getInfoByID(stage)->EnemyFormationInts().empty())
            init = InitOf(stage, {.level = 12, .cards = cards});
        init.set_stage_id(stage);
        Begin(init);
        for (int pos = 1; pos <= std::ssize(cards); ++pos) EXPECT_TRUE(ModelAt(Player, pos)) << cards[pos - 1];
        UntilResultIsSent();
        EXPECT_EQ(TakeLog(), "") << stage;
    }
}

TEST_F(BattleSceneTest, ThePreloadTakesLentCardsAndEndsOnChainsThatLoop) {
    // The two steps name each other as the next one, so a preload that follows them without
    // remembering where it was would never end.
    Load<PlayerGuideCSVData>({{{"ID", "1"}, {"Next", "2"}, {"PreOperation", "11"}},
                              {{"ID", "2"}, {"Next", "1"}, {"PostOperation", "3,1;11,1"}}});
    BattleSceneLoader::PreLoadGuide(1);
    BattleSceneLoader::PreLoadSkill(1001, 1);
    Preload();

    EXPECT_TRUE(AssetLoadManager::GetAsset("models.bundle", "AurelioDawn_Prefab"));
    // Without this check, a preload that simply loaded everything would pass as well.
    EXPECT_FALSE(AssetLoadManager::GetAsset("models.bundle", "Pip_Prefab"));
    EXPECT_NE(TakeLog().find("PreLoadSkill Error : skill 1001, lv 1"), std::string::npos);
}

TEST_F(BattleSceneTest, TheReplayPreloadsTheDefaultSkinAndNotTheOneThatThePlayerHasChosen) {
    // Claims a chosen skin for whichever card is asked about. The replay must not use it, because
    // it has to show the cards with their default looks.
    chosenCardSkin.Set([](int) { return 21017; });
    SinglePvpDataBord::Instance().SelfData[0].emplace_back().set_card_id(1017);
    SinglePvpSceneLoader().Init();
    Preload();

    EXPECT_TRUE(AssetLoadManager::GetAsset("models.bundle", "Maris_Prefab"));
    EXPECT_FALSE(AssetLoadManager::GetAsset("models.bundle", "MarisRegatta_Prefab"));
}

TEST_F(BattleSceneTest, PositionsLeadToTheirNodes) {
    Begin(InitOf(kOneWave));
    const auto root = OnStage().BattleRoot;
    // Adds a further child and reads the nodes again. Position 7 must still be refused, so the
    // number of children does not widen the range of positions.
    Node::Create("7", root->Find("RoleFormation"));
    StageManager::Init();

    EXPECT_EQ(StageManager::GetNode(Player, 1, true), root->Find("RoleFormation")->Child(0));
    EXPECT_EQ(StageManager::GetNode(Enemy, 6, false), root->Find("Formation1")->Child(5));
    EXPECT_EQ(StageManager::GetNode(Enemy, 3, true), root->Find("BossPos1"));
    EXPECT_EQ(StageManager::GetSidePosition(Enemy), root->Find("Pos/RightPos")->Position());
    EXPECT_EQ(StageManager::GetSidePosition(Unknow), root->Find("Pos/CenterPos")->Position());
    EXPECT_FALSE(StageManager::GetNode(Player, 7, false));
    // The message counts from 0, so position 7 is reported as 6.
    EXPECT_EQ(TakeLog(), "error: Invalid Node,  Camp : Player, pos : 6, isfullScreen : false\n");
}

} // namespace
} // namespace game
