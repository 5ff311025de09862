#include "WalkTest.h"
#include "common/Open.h"
#include "missions/Open.h"
#include "player/Open.h"
#include "roles/model/BackpackManager.h"
#include "server/Handler.h"
#include "tables/missions/SandTable.h"

namespace game {
namespace {

/// Taps that come too quickly for the player to have seen what the first one has opened.
class DoubleTapWalk : public WalkTest {
protected:
    void TapThrice(const Thing& thing, double pause) {
        const Vec2 point = player_.PointOf(thing);
        for (int tap = 0; tap < 3; ++tap) {
            player_.Down(point);
            player_.Frames();
            player_.Up();
            player_.Wait(pause);
        }
        Settle(thing.Where());
    }
};

TEST_F(DoubleTapWalk, TheOtherTapsUseNothingOnThePageThatComes) {
    struct Case {
        const char* what;
        std::function<void()> wayIn;
        const char *button, *next;
    };
    // Both are precious, and one has been strengthened: each is a question.
    constexpr int kShoulders = 5101, kHelmet = 5102;
    const auto offerPrecious = [this] {
        Tap("Page_MainCity/Tran_Backpack");
        Tap("Tran_Sale1");
        for (const int piece : {kShoulders, kHelmet})
            TapRow("Page_Backpack/Tran_Content", Saying(BackpackManager::GetItemInfo(piece)->Name));
        Tap("Btn_SaleReal");
    };
    const auto sweep = [this] {
        OpenSweep(*SandTableMissionCSVData::Instance().Lookup(10010001));
        Tap("Img_StartSweep");
    };
    const Case cases[] = {
        {"draws ten cards", [] {}, "Page_MainCity/Tran_Quest", "Page_ExtractCard"},
        {"sells a precious item", offerPrecious, "Page_ItemSell/Img_Sure", "Page_ItemSell"},
        {"sweeps again", sweep, "Page_SweepReward/GO_Finish", "Page_SweepMission"},
        {"begins a fight", [] { JumpTo(pb::DAILY_DUNGEON_MODEL); }, "Page_DailyMission/Tran_Ensure", "Page_Group"},
    };
    EnterCity([](server::Player& player) { server::FindItemOfKind(player, kHelmet)->mutable_equip()->set_exp(1); });
    for (const auto& [what, wayIn, button, next] : cases)
        for (const double pause : {0.067, 0.13, 0.25}) {
            SCOPED_TRACE(fmt::format("{} after {} s", what, pause));
            wayIn();
            TapThrice(button, pause);
            EXPECT_EQ(UIManagerEx::Instance().GetTopUI()->Type().Name(), next);
            ReturnToCity();
            Settle();
        }
}

} // namespace
} // namespace game
