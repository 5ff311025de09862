/*
 * Walks through what happens to a session when the connection is lost, the account changes, the
 * server is full or a second log-in is reported. Two tests take a Census() of the client's models
 * before and after, and compare the two maps entry by entry. The tests of the queue first enter
 * the city, then call ComeBackToTheQueue(), and leave the queue by a different way each. The last
 * test sends a message into a change of scenes.
 */
#include <map>

#include "WalkTest.h"
#include "activities/model/ActivityManager.h"
#include "cards/model/CardManager.h"
#include "dormitory/model/DormitoryManager.h"
#include "guild/model/GuildManager.h"
#include "missions/model/SandTableManager.h"
#include "player/model/PlayerDataManager.h"
#include "proto/battle.pb.h"
#include "proto/login.pb.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/GroupManager.h"
#include "roles/model/RoleManager.h"
#include "shop/model/TaskManager.h"
#include "social/model/FriendDataManager.h"
#include "social/model/MailManager.h"
#include "social/model/PrivateLetterManager.h"

namespace game {
namespace {

/// How much the models hold of each thing that the server tells at the log-in.
std::map<std::string, std::int64_t> Census() {
    auto& friends = FriendDataManager::Instance();
    auto& letters = PrivateLetterManager::Instance();
    auto& dormitory = DormitoryManager::Instance();
    // Most entries are sizes, so a list that was filled twice shows up as a larger number. The
    // guild's entry is 1 with a guild and 0 without one.
    return {
        {"gold", PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_GOLD)},
        {"head frames", std::ssize(PlayerDataManager::Instance().HeadFrames)},
        {"cards", std::ssize(CardManager::Instance().GetNormalCards())},
        {"team power", GroupManager::Instance().GetMaxTeamPower()},
        {"items", std::ssize(BackpackManager::Instance().Items())},
        {"roles", std::ssize(RoleManager::Instance().AllRoles())},
        {"open missions", std::ssize(SandTableManager::Instance().CurMissionId)},
        {"tasks", std::ssize(TaskManager::Instance().Tasks)},
        {"mails", std::ssize(MailManager::Instance().Mails())},
        {"friends", std::ssize(friends.Friends())},
        {"friend requests", std::ssize(friends.Requests())},
        {"black list", std::ssize(friends.BlackList())},
        {"anonymous letters", std::ssize(letters.GetLetterList(LetterType::AnonymousLetter))},
        {"signed letters", std::ssize(letters.GetLetterList(LetterType::RealNameLetter))},
        {"guild", GuildManager::Instance().GuildInfo() != nullptr},
        {"guild members", std::ssize(GuildManager::Instance().GuildPlayers())},
        {"guild chat", GuildManager::Instance().Chat().ChatCount()},
        {"rooms", std::ranges::distance(dormitory.Rooms())},
        {"dormitory tasks", std::ssize(dormitory.TaskList())},
        {"experiences", std::ssize(dormitory.GetExperienceList())},
        {"activities", std::ranges::distance(ActivityManager::Instance().Activities())},
    };
}

class SessionWalk : public WalkTest {
protected:
    // Starts from the city, since the first tap is on its page.
    void LogOut() {
        Tap("Page_MainCity/Tran_NameSeting");
        Tap("Page_User/Btn_Setting");
        Tap("Page_Setting/Btn_LogOut");
    }
    /// Loses the connection, and finds the server full.
    void ComeBackToTheQueue() {
        // The handler has to be in place before the connection is cut, because the client logs in
        // again by itself. It answers with place 7 and gives the session no player.
        server_.Game().On<pb::ReqUserLogin>([](server::Session& session, const auto&) {
            pb::S2CNotifyLoginLine queued;
            queued.set_line(7);
            session.Send(queued);
        });
        CutConnection();
        ExpectPage("Page_LoginLine");
    }
};

TEST_F(SessionWalk, AReconnectDoublesNothing) {
    EnterCity();
    const auto before = Census();
    CutConnection();
    // A model that added the new log-in's records to the old ones would fail here: 12 friends
    // would have become 24.
    EXPECT_EQ(Census(), before);
}

TEST_F(SessionWalk, TheNextAccountFindsNothingOfTheLast) {
    EnterCity("ann");
    // The newcomer goes first, so that her numbers are known before anything of the veteran was
    // loaded.
    const auto ofNewcomer = Census();
    LogOut();
    EnterCity(kVeteran);
    // If both accounts held the same, the last comparison would prove nothing, so the test stops
    // here.
    ASSERT_NE(Census(), ofNewcomer);
    LogOut();
    EnterCity("ann");
    EXPECT_EQ(Census(), ofNewcomer);
}

TEST_F(SessionWalk, WhoComesBackToAFullServerWaitsInItsQueue) {
    EnterCity();
    ComeBackToTheQueue();
    // Stamina that is due must wait, since the server hangs up on requests from outside.
    PlayerDataManager::Instance().PhysicalNextFlushTime = 1;
    Wait(60);
    // The page still shows the place that the handler gave, so the client has stayed in the queue
    // for the whole minute.
    EXPECT_EQ(TextOf("Page_LoginLine/Txt_LineNum"), "7");
    Tap("GO_Exit");
    Tap(SayingKey("UI_OK"));
    ExpectPage("Page_Login");
}

TEST_F(SessionWalk, TheServerThatIsChosenInTheQueueStaysChosen) {
    EnterCity();
    ComeBackToTheQueue();
    Tap(Saying("Cloud Gate"));
    // The choice of another server takes effect after this confirmation, which leads back to the
    // log-in page.
    Tap(SayingKey("UI_OK"));
    ExpectPage("Page_Login");
    player_.WaitFor("GO_EnterGamebtn");
    EXPECT_EQ(TextOf("GO_curServer/Txt_serverName"), "Cloud Gate");
}

TEST_F(SessionWalk, WhoseTurnComesInTheQueueIsBackInTheGame) {
    EnterCity();
    ComeBackToTheQueue();
    // No log-in has given the new session a player, so the test does it by hand, before the push
    // tells the client that it is in.
    server_.Game().ForEach([this](server::Session& session) { session.player = &OnServer(); });
    Push(pb::S2CNotifyInitOver());
    ExpectClosed("Page_LoginLine");
    ExpectPage("Page_MainCity");
}

TEST_F(SessionWalk, AMessageOfTheConnectionOutlastsASwitchOfScenes) {
    EnterCity();
    Gm("fight 3001");
    ExpectPage("Page_Battle");
    Push(pb::S2CNotifyExitBattle());
    // Follows the end of the battle without a wait in between, so that it meets the client on its
    // way from the battle to the city. The dialog must still be there in the city, and confirming
    // it leads to the log-in page.
    Push(pb::S2CNotifyUserLoginRepeat());
    ExpectPage("Page_MainCity");
    Tap("Page_DialogTip/sure");
    ExpectPage("Page_Login");
}

} // namespace
} // namespace game
