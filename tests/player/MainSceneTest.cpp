/*
 * Swipes over the city during its entry and at rest, and checks which animation plays and what the
 * scene reports. The fixture lets a first entry run out, clears the log in told_ and starts a
 * second one, so a test begins in mid-entry.
 */
#include "WalkTest.h"
#include "common/model/PlayerGuideManager.h"
#include "framework/base/EventManager.h"
#include "player/city/CityManager.h"
#include "player/city/MainSceneMgr.h"

namespace game {
namespace {

/// The city of the content, during its entry.
class MainSceneTest : public WalkTest {
protected:
    MainSceneTest() {
        EventManagerEx::Instance().RegisterEventMsg(SharedEventMsg::MsgMainCityShow, this, [this](const Event& event) {
            told_ += event.Data<MainSceneMgr::Shown>().atRest ? "rests " : "moves ";
        });
        EnterCity();
        player_.Wait(4);
        told_.clear();
        CityManager::Instance().SceneMgr()->OnEnter();
    }

    /// Gives what the city plays a while later.
    std::string Swipe(Vec2 from, float way) {
        player_.Down(from);
        player_.Frames();
        player_.MoveBy({way, 0});
        player_.Frames();
        player_.Up();
        player_.Wait(1.2);
        return FindActive("Animation")->Get<Skeleton>()->Current().Name();
    }

    std::string told_;
};

TEST_F(MainSceneTest, LongSwipesLeadBetweenItsTwoViewsOnceItHasArrived) {
    const Vec2 middle{480, 380};
    EXPECT_EQ(Swipe(middle, 400), "into");
    player_.Wait(3);
    EXPECT_EQ(told_, "moves rests ");

    // A swipe needs a length of 300 to count, so 299 does nothing, and it must lead to the other
    // view: -400 is ignored in idle, 400 in idle_L.
    EXPECT_EQ(Swipe(middle, 299), "idle");
    EXPECT_EQ(Swipe(middle, -400), "idle");
    EXPECT_EQ(Swipe(middle, 300), "idle_L");
    EXPECT_EQ(Swipe(middle, 400), "idle_L");
    EXPECT_EQ(Swipe(player_.PointOf("Tran_Quest"), -400), "idle_L") << "from a button";
    PlayerGuideManager::Instance().DormitoryTouch = true;
    EXPECT_EQ(Swipe(middle, -400), "idle_L");
    PlayerGuideManager::Instance().DormitoryTouch = false;
    EXPECT_EQ(Swipe(middle, -300), "idle");
    // Seven swipes since the last check made two changes of view, hence two more reports.
    EXPECT_EQ(told_, "moves rests moves moves ");
}

} // namespace
} // namespace game
