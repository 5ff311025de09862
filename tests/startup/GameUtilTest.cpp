#include "GameTest.h"
#include "engine/motion/Tween.h"
#include "framework/assets/AssetPoolManager.h"
#include "framework/base/SchedulerManager.h"
#include "startup/GameUtil.h"

namespace game {
namespace {

class GameUtilTest : public GameTest {
protected:
    GameUtilTest() {
        using namespace GameUtil::ports;
        hasEnteredGame.Set([this] { return entered_; });
        loadLoginScene.Set(Note("login"));
        leaveScene.Set(Note("leave"));
        releasePlayer.Set(Note("player"));
        resetDispatchers.Set(Note("dispatchers"));
        disconnect.Set(Note("disconnect"));
        forgetPages.Set(Note("pages"));
        fadeToBlack.Set([this](float seconds, Action done) {
            calls_ += "fade ";
            Sequence().Interval(seconds).OnComplete(std::move(done));
        });
    }
    Action Note(std::string call) {
        return [this, call] { calls_ += call + " "; };
    }

    std::string calls_;
    bool entered_ = false;
};

TEST_F(GameUtilTest, OnlyWhoEnteredTheGameGoesBackToTheLogin) {
    GameUtil::BackLoginScene();
    EXPECT_EQ(calls_, "");
    entered_ = true;
    GameUtil::BackLoginScene();
    EXPECT_EQ(calls_, "login player disconnect ");
}

TEST_F(GameUtilTest, ARestartLeavesNothingOfTheGameBefore) {
    const auto city = Node::Create("City"), parked = Node::Create("Spark");
    AssetPoolManager::Instance().Load(parked, "sparks.bundle", "Spark");
    AssetPoolManager::Instance().Release(parked);
    const auto heartBeat = SchedulerManager::Instance().WaitTime(0, 0, 0, true, [] {});

    GameUtil::Restart();
    EXPECT_EQ(calls_, "");
    player_.Wait(0.3);
    EXPECT_EQ(calls_, "fade ");

    player_.WaitUntil("the end of the old scene", [&] { return !city; });
    EXPECT_EQ(calls_, "fade leave player dispatchers disconnect ");
    EXPECT_FALSE(heartBeat);
    EXPECT_FALSE(parked);
    player_.Frames();
    EXPECT_TRUE(calls_.ends_with("disconnect pages "));
}

} // namespace
} // namespace game
