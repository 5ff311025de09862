/*
 * Feeds server messages, written as protobuf text, into the friend and chat models and checks the
 * lists, red points, toasts and outgoing requests that follow. FriendDispatcher consults the
 * friend model before it sends, so a request may be cut down, or refused with a toast. The models
 * are linked: when a friend is gone, by a notice or by a new log-in list, the unread lines from
 * that friend stop counting. Both suites share one fixture, in which the player has the id 1.
 */
#include "ModelTest.h"
#include "RecordedEvents.h"
#include "common/model/Screens.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "player/model/PlayerDataManager.h"
#include "social/model/ChatDataManager.h"
#include "social/model/FriendDataManager.h"
#include "social/model/FriendDispatcher.h"
#include "social/model/LocalChatManager.h"

namespace game {
namespace {

using namespace SharedEventMsg;

class FriendsModelTest : public ModelTest {
protected:
    using Uids = std::vector<std::int64_t>;

    FriendsModelTest() { PlayerDataManager::Instance().PlayerId = 1; }
    static FriendDataManager& Model() { return FriendDataManager::Instance(); }
    static Uids UidsOf(const FriendDataManager::Players& players) {
        Uids uids;
        for (const auto& player : players) uids.push_back(player.uid());
        return uids;
    }
};
using ChatModelTest = FriendsModelTest;

TEST_F(FriendsModelTest, ANewFriendComesFirstAndLeavesTheOtherLists) {
    // The lists run from newest to oldest: the 2, 3 of the log-in become 3, 2, and the new friend
    // 4 goes in front.
    server_.Send<pb::S2CNotifyFriendInit>("friends { uid: 2 } friends { uid: 3 } applys: 4");
    server_.Send<pb::ResFriendSearchPlayers>("brief { uid: 4 } brief { uid: 5 }");
    // Recording starts after the set-up messages, so that their events don't mix with those of the
    // new friend.
    RecordedEvents events({MgrToUI_PushFriend, MgrToUI_PushAddFriend}, EventManagerEx::Instance());
    server_.Send<pb::S2CNotifyAddFriend>("info { uid: 4 }");
    EXPECT_EQ(events.Take(), (RecordedEvents::Names{MgrToUI_PushFriend, MgrToUI_PushAddFriend}));
    EXPECT_EQ(UidsOf(Model().Friends()), (Uids{4, 3, 2}));
    EXPECT_EQ(UidsOf(Model().Recommended()), Uids{5});
    EXPECT_FALSE(Model().HasAppliedTo(4));
}

TEST_F(FriendsModelTest, ABlockedPlayerStaysBlockedAtTheNextLogIn) {
    server_.Send<pb::S2CNotifyFriendInit>("blacks { uid: 2 }");
    EXPECT_TRUE(Model().IsBlackListed(2));
}

TEST_F(FriendsModelTest, ARequestStaysUntilItsAnswerIsAccepted) {
    server_.Send<pb::S2CNotifyFriendChecks>("info { uid: 4 }");
    EXPECT_TRUE(Model().HasRedPoint());
    Model().MarkRequestsSeen();
    EXPECT_FALSE(Model().HasRedPoint());
    // A result other than 0 is a failure and must leave the request in place; the later answer
    // without a result counts as success.
    server_.Send<pb::ResAgreeAddFriend>("result: 2 uid: 4");
    EXPECT_EQ(shown_.toasts, std::vector<std::string>{"Your friend list is full."});
    EXPECT_EQ(Model().Requests().size(), 1u);
    server_.Send<pb::ResAgreeAddFriend>("uid: 4");
    EXPECT_TRUE(Model().Requests().empty());
}

TEST_F(FriendsModelTest, AFullListSendsNoRequests) {
    pb::S2CNotifyFriendInit init;
    // These are 29 friends, so one more request may go out. The friend added below is the 30th,
    // after which applying and agreeing are both refused, each with a toast.
    for (int uid = 100; uid < 129; ++uid) init.add_friends()->set_uid(uid);
    server_.Send(init);
    FriendDispatcher::Instance().SendApplyAddFriend(2);
    EXPECT_EQ(server_.Take<pb::ReqApplyAddFriend>().uid(), 2);
    server_.Send<pb::S2CNotifyAddFriend>("info { uid: 2 }");
    // Drops what was recorded so far, or the check for no requests would see the earlier ones.
    server_.Forget();
    FriendDispatcher::Instance().SendApplyAddFriend(3);
    FriendDispatcher::Instance().SendAgreeAddFriend(3);
    EXPECT_TRUE(server_.Ids().empty());
    EXPECT_EQ(shown_.toasts.size(), 2u);
}

TEST_F(FriendsModelTest, GiftsAreCutToWhatTheDayAllows) {
    auto& requests = FriendDispatcher::Instance();
    server_.Send<pb::S2CNotifyFriendInit>("friends { uid: 2 send: true } send_count: 18");
    requests.SendGetFriendGift({});
    // With 18 of 20 gifts sent, only two of these three players can still get one.
    requests.SendFriendGift({2, 3, 4});
    EXPECT_EQ(server_.Take<pb::ReqSendFriendGift>().uid_size(), 2);
    server_.Send<pb::ResSendFriendGift>("uid: [2, 3] send_count: 20");
    EXPECT_FALSE(Model().FriendHasRP());
    requests.SendFriendGift({4});
    EXPECT_EQ(shown_.toasts,
              (std::vector<std::string>{"No gifts are waiting for you.", "You can't send any more gifts today."}));

    server_.Send<pb::S2CNotifyFriendSend>("uid: 2");
    EXPECT_TRUE(Model().Friends()[0].recieved());
    server_.Send<pb::ResReceiveFriendGift>("uid: 2 recevied_count: 19");
    // With 19 of 20 gifts collected, only one of the two can still be taken.
    requests.SendGetFriendGift({2, 3});
    EXPECT_EQ(server_.Take<pb::ReqReceiveFriendGift>().uid_size(), 1);
    // Another gift has to be waiting here, so that the daily update that follows has a flag to
    // clear.
    server_.Send<pb::S2CNotifyFriendSend>("uid: 2");
    server_.Send<pb::S2CNotifyUpdateFriends>();
    EXPECT_TRUE(Model().Friends()[0].send() && !Model().Friends()[0].recieved());
    EXPECT_EQ(Model().SendCount(), 0);
}

TEST_F(FriendsModelTest, GiftsThatTheDayNoLongerAllowsEarnNoRedPoint) {
    // A red point needs a gift that can still be moved: one to send with fewer than 20 sent, or
    // one to collect with fewer than 20 collected. The last row has no sends left, but its waiting
    // gift is enough.
    const struct {
        const char* gifts;
        int sent, collected;
        bool red;
    } cases[] = {{"send: true", 19, 20, true},
                 {"send: true", 20, 0, false},
                 {"recieved: true", 20, 19, true},
                 {"recieved: true", 0, 20, false},
                 {"send: true recieved: true", 20, 0, true}};
    for (const auto& [gifts, sent, collected, red] : cases) {
        server_.Send<pb::S2CNotifyFriendInit>(
            fmt::format("friends {{ uid: 2 {} }} send_count: {} recevied_count: {}", gifts, sent, collected));
        EXPECT_EQ(Model().FriendHasRP(), red) << gifts << sent << collected;
    }
}

TEST_F(FriendsModelTest, TheCoolDownEndsAlthoughNoAnswerComes) {
    FriendDispatcher::Instance().SendFriendSearchPlayers(true);
    EXPECT_FALSE(Model().CanFreshBtn());
    EXPECT_TRUE(Model().CanFreshPushList());
    EXPECT_FLOAT_EQ(Model().FreshTime(), 10);
    // The 101 steps make 10.1 seconds, one step beyond the 10 of the cool-down, so rounding can't
    // leave it unfinished.
    for (int i = 0; i < 101; ++i) engine_.Step(0.1);
    EXPECT_TRUE(Model().CanFreshBtn());
}

TEST_F(FriendsModelTest, APlayersCardUpdatesTheFriendAndOpensItsPage) {
    std::string shown;
    // The card is read at the moment the page is opened, so it must have been stored before that.
    screens::openPlayerInfo.Set([&] { shown = Model().PlayerInfo()->nick_name(); });
    server_.Send<pb::S2CNotifyFriendInit>("friends { uid: 2 }");
    server_.Send<pb::ResFriendBriefInfo>(R"(brief { uid: 2 nick_name: "Ada" level: 9 })");
    EXPECT_EQ(shown, "Ada");
    EXPECT_EQ(Model().Friends()[0].level(), 9);
}

TEST_F(ChatModelTest, AnEchoGoesToTheConversationThatItWasSentTo) {
    auto& chat = ChatDataManager::Instance();
    // An echo names the player as sender and receiver, so the partner has to come from the order
    // of sending. The first two answers settle the local line and the failed one to 2, which
    // leaves 3 for the first echo, even before its own answer, and 4 for the second. Conversation
    // 5, opened meanwhile, gets nothing.
    const auto echo = [&] { server_.Send<pb::S2CNotifyChatContent>("sender_id: 1 receiver_id: 1"); };
    chat.SendChat(pb::CHANNEL_TYPE_LOCAL, "to all", 0);
    for (const int partner : {2, 3, 4}) chat.SendChat(pb::CHANNEL_TYPE_PERSONAL, "hello", partner);
    chat.curPersonalChatPlayerId = 5;
    server_.Send<pb::ResSendChat>();
    server_.Send<pb::ResSendChat>("result: 2");
    echo();
    server_.Send<pb::ResSendChat>();
    server_.Send<pb::ResSendChat>();
    echo();
    for (const auto& [partner, lines] : {std::pair{2, 0u}, {3, 1u}, {4, 1u}, {5, 0u}})
        EXPECT_EQ(chat.Conversation(partner).size(), lines) << partner;
    EXPECT_FALSE(chat.HasNewMsg());
}

TEST_F(ChatModelTest, LinesAreUnreadUntilTheirConversationIsOpenedAndEndWithTheLogIn) {
    auto& chat = ChatDataManager::Instance();
    server_.Send<pb::S2CNotifyFriendInit>("friends { uid: 2 } friends { uid: 3 } friends { uid: 4 }");
    chat.curPersonalChatPlayerId = 2;
    server_.Send<pb::S2CNotifyChatContent>("sender_id: 2 receiver_id: 1");
    // A line for the open conversation counts as read on arrival.
    EXPECT_FALSE(chat.HasNewMsg() || chat.HasNewMsgByUId(2));
    server_.Send<pb::S2CNotifyChatContent>("sender_id: 3 receiver_id: 1");
    server_.Send<pb::S2CNotifyChatContent>("sender_id: 4 receiver_id: 1");
    chat.SetMsgReadByUId(3);
    EXPECT_TRUE(chat.HasNewMsg());
    server_.Send<pb::S2CNotifyDeleteFriend>("uid: 4");
    EXPECT_FALSE(chat.HasNewMsg());

    DataModelManager::Clear();
    // The model is fetched anew after Clear instead of being used through the older reference.
    EXPECT_TRUE(ChatDataManager::Instance().Conversation(2).empty());
}

TEST_F(ChatModelTest, UnreadLinesGoWithTheFriendWhoEndsTheFriendshipWhileTheConnectionIsDown) {
    server_.Send<pb::S2CNotifyFriendInit>("friends { uid: 2 } friends { uid: 3 }");
    server_.Send<pb::S2CNotifyChatContent>("sender_id: 2 receiver_id: 1");
    EXPECT_TRUE(ChatDataManager::Instance().HasNewMsg());
    server_.Send<pb::S2CNotifyFriendInit>("friends { uid: 3 }");
    EXPECT_FALSE(ChatDataManager::Instance().HasNewMsg());
}

TEST_F(ChatModelTest, OnlyLocalLinesStartTheInterval) {
    std::int64_t now = 1000;
    serverTime.Set([&] { return now; });
    auto& chat = ChatDataManager::Instance();
    chat.SendChat(pb::CHANNEL_TYPE_PERSONAL, "hello", 2);
    EXPECT_EQ(chat.CanSend(), 0);
    chat.SendChat(pb::CHANNEL_TYPE_LOCAL, "hello", 0);
    // The values fit an interval of 5 seconds in whole seconds cut towards zero: 2500 - 5000 gives
    // -2, 4500 - 5000 gives 0 and 7000 - 5000 gives 2.
    for (const auto& [later, expected] : {std::pair{2500, -2}, {4500, 0}, {7000, 2}}) {
        now = 1000 + later;
        EXPECT_EQ(chat.CanSend(), expected);
    }
    // The clock refers to the local variable now, so it must not outlive this test.
    serverTime.Set({});
}

TEST_F(ChatModelTest, TheLocalChatKeepsTheLatestNames) {
    auto& chat = LocalChatManager::Instance();
    // A line without a sender is not kept: the list below holds just the two named ones.
    server_.Send<pb::S2CNotifyLocalChatContent>(R"(content: "from nobody")");
    EXPECT_FALSE(chat.HasNewMsg());
    for (const auto* name : {"Ada", "Bea"})
        server_.Send<pb::S2CNotifyLocalChatContent>(fmt::format(R"(sender {{ player_id: 2 name: "{}" }})", name));
    EXPECT_EQ(chat.ChatContentList().size(), 2u);
    EXPECT_EQ(chat.FindChatPlayerInfo(2)->PlayerName, "Bea");
    EXPECT_TRUE(chat.HasNewMsg());
}

} // namespace
} // namespace game
