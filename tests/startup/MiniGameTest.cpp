/*
 * Plays the small shooting game with real taps and waits, and reads the outcome from its units,
 * score and widgets. The fixture loads the game from the content and narrows its settings to one
 * figure at a time with a fixed speed, three hits and a worth of 4. Tests wait for a figure, tap
 * it at a point given from its feet, and widen the settings again where they need a crowd.
 */
#include "GameTest.h"
#include "framework/assets/AssetLoadManager.h"
#include "startup/minigame/UpdateBGGame.h"

namespace game {
namespace {

/// The game of the content, with one slow figure at a time that takes three hits and is worth 4.
class MiniGameTest : public GameTest {
protected:
    explicit MiniGameTest(const Engine::Options& options = {.draw = false}) : GameTest(options) {
        InstallContent();
        const auto pattern = AssetLoadManager::LoadAsset<Template>("updatebggame.bundle", "UpdateBGGame");
        game_ = pattern->Instantiate()->Get<UpdateBGGame>();
        game_->MaxUnitNum = 1;
        game_->MinSpeed = game_->MaxSpeed = 2;
        game_->RefTypeCfgList = {{.hp = 3, .score = 4}};
    }

    /// The next living figure, once it is well on the screen.
    Ref<Node> Arrived() {
        // A figure that was hit for the last time can still head the list while it fades, so being
        // alive is asked for too. Within 10 units of the middle a tap on it lands on the screen.
        player_.WaitUntil("Units", [&] {
            return !game_->Units().empty() && game_->Units()[0].IsAlive() &&
                   std::abs(game_->Units()[0].Figure()->Position().x) < 10;
        });
        return game_->Units()[0].Figure();
    }
    void TapAt(Ref<Node> figure, Vec3 fromFeet = {0, 1, 0}) {
        // The offset is in world units from the feet and is turned into a screen point by the
        // active camera. By default the tap goes one unit above the feet.
        player_.Down(FindActive<Camera>()->WorldToScreen(figure->Position() + fromFeet).XY());
        player_.Frames();
        player_.Up();
        player_.Frames();
    }
    void Kill() {
        const auto figure = Arrived();
        for (int hit = 0; hit < 3; ++hit) TapAt(figure);
    }

    Ref<UpdateBGGame> game_;
};

TEST_F(MiniGameTest, AfterThreeSecondsTheScreenFillsAndWhoLeavesItIsReplaced) {
    game_->MaxUnitNum = 8;
    // The two waits lie on either side of the third second: nothing at 2.9, a full screen at 3.3.
    player_.Wait(2.9);
    EXPECT_TRUE(game_->Units().empty());
    player_.Wait(0.4);
    ASSERT_EQ(game_->Units().size(), 8u);
    EXPECT_TRUE(std::ranges::is_sorted(game_->Units(), {}, &UBGGUnit::PosZ));

    const auto figure = game_->Units()[0].Figure();
    const float from = figure->Position().x;
    float to = from;
    // The reference turns false when the figure is destroyed, so the loop ends with the last place
    // where it was seen. Figures cross the whole screen: one that starts at x = 12 should vanish
    // near -12.
    for (; figure; player_.Frames()) to = figure->Position().x;
    EXPECT_GT(std::abs(from), 11.71f) << "it comes from beyond the edge";
    EXPECT_NEAR(to, -from, 1);
    player_.Wait(0.5);
    EXPECT_EQ(game_->Units().size(), 8u);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(MiniGameTest, TheLastHitScoresAndTheFigureFades) {
    const auto figure = Arrived();
    // Four near misses, to the left, to the right, below the feet and above the head. Together
    // with the tap on an untouchable game they must leave no hit effect.
    for (const Vec3 beside : {Vec3{1.1f, 1, 0}, {-1.1f, 1, 0}, {0, -0.1f, 0}, {0, 2.5f, 0}}) TapAt(figure, beside);
    game_->CheckTouchable(false);
    TapAt(figure);
    EXPECT_FALSE(figure->Find("effectHit"));

    game_->CheckTouchable(true);
    TapAt(figure);
    TapAt(figure);
    EXPECT_EQ(figure->Get<Animator>()->State(), "Hurt");
    EXPECT_EQ(figure->ChildCount(), 2) << "its looks, and only the newest effect";
    EXPECT_FALSE(player_.Sees("Tran_Combo"));

    TapAt(figure);
    TapAt(figure); // it lies already
    EXPECT_EQ(player_.Text("Tran_Combo"), "4");
    player_.Wait(0.45);
    EXPECT_FALSE(figure->Find("effectHit"));
    EXPECT_LT(figure->GetBelow<Renderable>()[0]->OwnMaterial().GetColor("_Color").a, 0.8f);
    player_.Wait(0.2);
    EXPECT_FALSE(figure);
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(MiniGameTest, TheComboHasALimitSetsThePaceAndRunsOut) {
    // A kill adds its worth of 4 to the combo until the limit is reached: 0, 4, 8, and the third
    // kill leaves it at 8 because 6 is already passed. The score has no such limit and goes on to
    // 12.
    game_->MaxCombo = 6;
    game_->RefCDCfgList = {{.combo = 99, .cd = 3}, {.combo = 8, .cd = 1}, {.combo = 9, .cd = 0}};
    for (int kill = 0; kill < 3; ++kill) Kill();
    EXPECT_EQ(game_->Score(), 12);
    EXPECT_EQ(game_->Combo(), 8);

    // Almost standing still, no figure leaves the screen, so the growth of the list is the number
    // of arrivals. At combo 8 the row with cd 1 gives three in three seconds; once the combo is
    // over it is one in three seconds, two in six.
    game_->MaxUnitNum = 99;
    game_->MinSpeed = game_->MaxSpeed = 0.01f;
    const auto arrivalsWithin = [&](double seconds) {
        const auto before = game_->Units().size();
        player_.Wait(seconds);
        return game_->Units().size() - before;
    };
    player_.Wait(1.2);
    EXPECT_EQ(arrivalsWithin(3), 3u);
    player_.WaitUntil("the end of the combo", [&] { return game_->Combo() == 0; });
    player_.Wait(1.2);
    EXPECT_EQ(arrivalsWithin(6), 2u);
}

} // namespace
} // namespace game
