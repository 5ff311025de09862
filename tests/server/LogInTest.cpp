/*
 * Runs the client's models and the local server in one process and looks for any sign that they
 * disagree. The server's player is prepared first, then the client logs in and later receives
 * rewards while it is running. Warnings in the log and toasts on the screen both count as
 * complaints. The same path is taken for a new player and for the veteran.
 */
#include "RecordedPrompts.h"
#include "ServerTest.h"
#include "battle/server/FightRequestDispatcher.h"
#include "cards/model/CardManager.h"
#include "framework/base/AtStart.h"
#include "net/ConnectNet.h"
#include "proto/month_sign.pb.h"
#include "server/Handler.h"
#include "tables/ConnectTables.h"
#include "tables/CsvDataManager.h"

namespace game {
namespace {

/// All models of the client against the local server, without pages.
class LogInTest : public ServerTest, public testing::WithParamInterface<const char*> {
protected:
    LogInTest() {
        // Only warnings and worse reach the log, so an empty log means that nothing complained.
        // The destructor puts the level back for the tests that follow.
        log::SetLowestLevel(log::Level::Warning);
        ConnectTables();
        ConnectNet();
        FightRequestDispatcher::Join(DispatcherOrder::Fight);
        AtStart::RunAll();
        InstallContent();
        CsvDataManager::Instance().LoadAll();
        server_.ConnectDirectly();
    }
    ~LogInTest() override { log::SetLowestLevel(log::Level::Info); }

    RecordedPrompts shown_;
};

TEST_P(LogInTest, NoModelComplainsOfWhatTheServerTells) {
    auto& player = server_.PlayerOf(GetParam());
    server::FinishTutorial(player);
    player.Get<pb::S2CNotifhMonthSignInit>().set_rewarded(true); // or the city signs in, with a toast
    LogIn(GetParam());
    player_.Wait(3);
    EXPECT_EQ(TakeLog(), "");
    EXPECT_EQ(shown_.toasts, std::vector<std::string>{});

    // A reward of every kind that brings no page with it.
    server::Grant(player, MiscUtil::ParseResource("1,3,5;2,1020,2;3,101,1000;3,5001,1;3,6001,1;4,3,1;5,4,1;6,2,1;7,2,1;"
                                                  "8,1,9;10,1,2;11,21020,1"));
    // The grant happens on the server's side, so the client needs some frames to receive and apply
    // it.
    player_.Frames(30);
    EXPECT_EQ(TakeLog(), "");
    // Each card the server has in the box must be known to the client under the same uid.
    for (const auto& card : server::CardBox(player).card()) EXPECT_TRUE(CardManager::Instance().GetCard(card.uid()));
}

INSTANTIATE_TEST_SUITE_P(BothPlayers, LogInTest, testing::Values("ann", server::kVeteran));

} // namespace
} // namespace game
