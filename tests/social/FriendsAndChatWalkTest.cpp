/*
 * Walks through the friends page, the personal chat and the local chat, and checks what is shown
 * against the client's managers and the server's record. The walks rely on a fixed cast: five
 * friends and two requests to begin with, from which the counts in the texts follow. Most changes
 * come by taps or pushed messages; where a test needs many lines or a prepared card, it hands them
 * straight to the manager. After a silent change to the server's record, CutConnection brings it
 * to the client.
 */
#include "WalkTest.h"
#include "proto/chat.pb.h"
#include "proto/friends.pb.h"
#include "server/Handler.h"
#include "social/model/ChatDataManager.h"
#include "social/model/FriendDataManager.h"
#include "social/model/FriendDispatcher.h"
#include "social/model/LocalChatManager.h"

namespace game {
namespace {

constexpr std::int64_t kNightjar = 9007;

/// What strangers may write.
std::vector<std::string> HostileTexts() {
    // Each text tries something else: markup that would colour or load, placeholders of a
    // formatter, line breaks, a wide line without a place to break, and characters outside the
    // Latin ones, among them emoji that take more than one UTF-16 unit.
    return {"<color=#ff0000><b>red</b><quad name=x.bundle size=900>", "{0} {name} a@b", "one\ntwo\nthree",
            std::string(500, 'W'), "你好，世界 😀🎉"};
}

pb::S2CNotifyLocalChatContent LocalLine(const std::string& text, const std::string& name = "Stranger") {
    pb::S2CNotifyLocalChatContent line;
    line.set_content(text);
    auto& sender = *line.mutable_sender();
    sender.set_player_id(77);
    sender.set_name(name);
    sender.set_level(3);
    sender.set_head_frame_id(-1);
    sender.set_portrait_id(999);
    return line;
}

class FriendWalk : public WalkTest {
protected:
    void OpenFriendPage() {
        // The button is looked for first, because Roam may come here again and again, and the
        // tools may still be open by then.
        if (!Sees("Page_MainCity/Tran_Friend")) Tap("Page_MainCity/GO_FuncTool");
        Tap("Page_MainCity/Tran_Friend");
        ExpectPage("Page_FriendSystem");
    }
    void EnterFriendList() {
        EnterCity();
        OpenFriendPage();
        Tap("Tran_friendTag");
    }
    void Search(const std::string& text) {
        Type("Ipt_SearchPlayer", text);
        Tap("Tran_searchplayer");
    }
    void Say(const std::string& text) {
        Type("Ipt_Chat", text);
        Tap("Tran_ChatSureBtn");
    }
    void OpenLocalChat() { Tap("Page_MainCity/GO_MainChat"); }
    /// Many lines, without a rest after each.
    void Hear(int first, int last) {
        // Skips the server and settles once after the last line, so that the whole batch arrives
        // together.
        for (int number = first; number <= last; ++number)
            LocalChatManager::Instance().ReceiveChatContent(LocalLine(fmt::format("Line {}.", number)));
        Settle();
    }
};

TEST_F(FriendWalk, ANewFriendIsFoundAndAnswersInTheChat) {
    EnterCity();
    OpenFriendPage();
    TapRow("Tran_CheckFriendList", Saying("Barnacle"), "Tran_checkaccept");
    TapRow("Tran_CheckFriendList", Saying("Clover"), "Tran_checkReject");
    EXPECT_TRUE(Sees(SayingKey("UI_FRIEND_NO_REQUESTS")));

    Tap("Tran_AddTabs/Tab0");
    TapRow("Tran_AddFriendList", Saying("Saffron"), "Tran_addfriendbtn");
    Tap(SayingKey("UI_OK"));
    Tap("Tran_friendTag");
    // Five at the start, plus Barnacle, who was accepted, and Saffron, who was added, make seven;
    // Clover was turned down.
    EXPECT_EQ(TextOf("Txt_FriendNum"), "Friends: 7/30");

    TapRow("Tran_FriendList", Saying("Saffron"), "Tran_Catbg");
    EXPECT_EQ(TextOf("Txt_ChatToPlayer"), "Chat with Saffron");
    Tap("Tran_ChatSureBtn");
    ExpectToast("ui_base_checkStrIsNullOrEmpty");
    Say("Hello!");
    EXPECT_EQ(TextOf("Txt_rightChatDesc"), "Hello!");
    EXPECT_EQ(TextOf("Txt_leftChatDesc"), "Good to hear from you!");
    Tap("Tran_Close");
    EXPECT_FALSE(Sees("Img_catRP"));
    EXPECT_EQ(ChatDataManager::Instance().curPersonalChatPlayerId, 0);
}

TEST_F(FriendWalk, ADoubleTapAnswersOnlyOneRequest) {
    EnterCity();
    OpenFriendPage();
    const auto& requests = FriendDataManager::Instance().Requests();
    // A copy of the first request under another id makes three. After one is accepted and one
    // rejected, one is left, so in both rounds a further row can move under the finger.
    pb::S2CNotifyFriendChecks another;
    *another.mutable_info() = requests.front();
    another.mutable_info()->set_uid(77);
    Push(another);
    for (const auto* answer : {"Tran_checkaccept", "Tran_checkReject"}) {
        const auto waiting = requests.size();
        ASSERT_GT(waiting, 1u);
        const Vec2 finger = player_.PointOf(answer);
        player_.Tap(answer);
        player_.WaitUntil("the answer", [&] { return requests.size() < waiting; });
        // Down as soon as the list has shrunk, at the old place: the next row may have moved
        // there, and it must not take the tap as its own answer.
        player_.Down(finger);
        player_.Frames(3);
        player_.Up();
        Settle();
        EXPECT_EQ(requests.size(), waiting - 1) << answer;
    }
}

TEST_F(FriendWalk, GiftsAreSentAndCollected) {
    EnterFriendList();
    const int points = server::Amount(OnServer(), pb::SPECIAL_FRIEND_POINTS);
    TapRow("Tran_FriendList", Saying("Nightjar"), "Tran_SendOrGetBg");
    Tap("Img_SendAll");
    // The first request went to Nightjar alone; this second one names the remaining four of the
    // five friends.
    EXPECT_EQ(Received<pb::ReqSendFriendGift>().at(1).uid_size(), 4);
    Tap("Img_GetAll");
    EXPECT_EQ(server::Amount(OnServer(), pb::SPECIAL_FRIEND_POINTS), points + 30);
    EXPECT_FALSE(Sees("Tran_friendTag/Img_friendRP"));
}

TEST_F(FriendWalk, AGiftIsCollectedWhenNoMoreCanBeSentToday) {
    EnterFriendList();
    auto& lists = OnServer().Get<pb::S2CNotifyFriendInit>();
    lists.set_send_count(20);
    CutConnection();
    const auto& friends = lists.friends();
    const auto giver = std::ranges::find_if(friends, [](const auto& entry) { return entry.recieved(); });
    ASSERT_TRUE(giver->send());
    EXPECT_FALSE(Sees("Tran_FriendList/Img_Send"));
    TapRow("Tran_FriendList", Saying(giver->nick_name()), "Tran_SendOrGetBg");
    Dismiss("Page_TaskReward");
    // The same button collects what waits and only then sends. The first tap therefore works in
    // spite of the used-up limit, and the second meets it.
    TapRow("Tran_FriendList", Saying(giver->nick_name()), "Tran_SendOrGetBg");
    ExpectToast("ui_friend_SendCout_isMax");
}

TEST_F(FriendWalk, AnOpenListShowsWhatAReconnectBrings) {
    EnterFriendList();
    OnServer().Get<pb::S2CNotifyFriendInit>().mutable_friends()->RemoveLast();
    CutConnection();
    EXPECT_EQ(TextOf("Txt_FriendNum"), "Friends: 4/30");
}

TEST_F(FriendWalk, TheSearchSparesTheServer) {
    EnterFriendList();
    Tap("Tran_AddfriendTag");
    Tap("Tran_freshSearch");
    Tap("Tran_freshSearch");
    ExpectToast("ui_fresh_cd_time");
    Search(std::to_string(server::Profile(OnServer()).player_id()));
    ExpectToast("ui_forbidden_search_Self");
    Search("Finch");
    Search("");
    ExpectToast("ui_input_nickNameOruid");
    EXPECT_TRUE(Sees(SayingKey("UI_FRIEND_NONE_FOUND")));
    Search("9010");
    EXPECT_TRUE(Sees(Saying("Finch")));
    // Of all these attempts, the second refresh, the player's own id and the empty text are
    // stopped in the client. One refresh and the searches for Finch and 9010 remain.
    EXPECT_EQ(Received<pb::ReqFriendSelectPlayer>().size(), 1u);
    EXPECT_EQ(Received<pb::ReqFriendSearchPlayers>().size(), 2u);
}

TEST_F(FriendWalk, TheCardBlocksAndRemoves) {
    EnterFriendList();
    TapRow("Tran_FriendList", Saying("Marigold"), "Tran_head");
    EXPECT_EQ(TextOf("Txt_PlayerUID"), "UID: 9001");
    Tap("Tran_CardList/Img_Quality");
    Tap("Page_PlayerInfo/Tab1");
    EXPECT_TRUE(Sees("Tran_Playermedal2"));
    Tap("Page_PlayerInfo/Tab0");
    Tap("Tran_blacklistBtn");
    Tap(SayingKey("UI_OK"));
    ExpectClosed("Page_PlayerInfo");

    TapRow("Tran_FriendList", Saying("Nightjar"), "Tran_head");
    Tap("Page_PlayerInfo/Tab1");
    // Marigold's card showed this medal; the card opened next must not keep it.
    EXPECT_FALSE(Sees("Tran_Playermedal2"));
    Tap("Page_PlayerInfo/Tab0");
    Tap("Tran_AddOrDeletePlayer");
    Tap(SayingKey("UI_OK"));
    // Blocking Marigold took that friend from the list, too: 5 - 1 - 1 = 3.
    EXPECT_EQ(TextOf("Txt_FriendNum"), "Friends: 3/30");

    Tap("Tran_blacklistTag");
    TapRow("Tran_BlockedList", Saying("Marigold"), "Tran_blacklistbtn");
    Tap(SayingKey("UI_OK"));
    EXPECT_FALSE(FriendDataManager::Instance().IsBlackListed(9001));
}

TEST_F(FriendWalk, TheRequestOfABlockedPlayerWaitsUntilHeIsUnblocked) {
    EnterCity();
    OpenFriendPage();
    const auto& friends = FriendDataManager::Instance();
    // Copied, because the request leaves the list once it is accepted.
    const auto barnacle = friends.Requests().front().uid();
    const auto accept = [this] { TapRow("Tran_CheckFriendList", Saying("Barnacle"), "Tran_checkaccept"); };
    FriendDispatcher::Instance().SendAddBlackList(barnacle);
    Settle();
    accept();
    ExpectToast("ui_player_in_your_blacklist");
    FriendDispatcher::Instance().SendDeleteBlackList(barnacle);
    Settle();
    accept();
    EXPECT_TRUE(friends.IsFriend(barnacle));
}

TEST_F(FriendWalk, AMessageBringsUpTheFriends) {
    EnterFriendList();
    pb::S2CNotifyChatContent line;
    line.set_type(pb::CHANNEL_TYPE_PERSONAL);
    line.set_content("Psst");
    line.set_sender_id(kNightjar);
    Tap("Tran_blacklistTag");
    Push(line);
    // The message switched the page from the blocked players to the friends without a tap.
    EXPECT_FALSE(Sees("Tran_BlackList"));
    EXPECT_EQ(Count("Img_catRP"), 1);
    TapRow("Tran_FriendList", Saying("Nightjar"), "Tran_Catbg");
    EXPECT_EQ(TextOf("Txt_leftChatDesc"), "Psst");
    EXPECT_EQ(Count("Img_catRP"), 0);
}

TEST_F(FriendWalk, TheLocalChatKeepsItsInterval) {
    EnterCity();
    Gm("gossip 3");
    Wait(1);
    EXPECT_EQ(LocalChatManager::Instance().ChatContentList().size(), 3u);
    EXPECT_TRUE(Sees("GO_MainChatRed"));
    OpenLocalChat();
    EXPECT_FALSE(Sees("GO_MainChatRed"));
    Say("Anybody for the tower?");
    EXPECT_EQ(TextOf("Txt_rightChatDesc"), "Anybody for the tower?");
    Say("Again");
    ExpectToast("UI_CHAT_SEND_TIME_LIMIT");
    EXPECT_EQ(TextOf("Ipt_Chat"), "Again") << "he can send it later";
    EXPECT_EQ(Received<pb::ReqSendChat>().size(), 1u);
}

TEST_F(FriendWalk, ALogFollowsOnlyAtItsEnd) {
    EnterCity();
    Hear(1, 30);
    OpenLocalChat();
    Hear(31, 37);
    EXPECT_TRUE(Sees(Saying("Line 37.")));
    // 37 lines are shown with at most seven text nodes: rows out of sight do not keep nodes of
    // their own.
    EXPECT_LE(Count("Txt_leftChatDesc"), 7);

    Drag("Page_ChatSystem/View", {0, -250});
    // The log has to come to rest before its texts are taken, or its own movement would look like
    // an effect of the new lines.
    Wait(5);
    const auto inSight = TextsOf("Tran_Log");
    Hear(38, 50);
    EXPECT_EQ(TextsOf("Tran_Log"), inSight);
}

TEST_F(FriendWalk, WhatStrangersWriteIsShownAsItIs) {
    EnterCity();
    OpenLocalChat();
    for (const auto& text : HostileTexts()) {
        Push(LocalLine(text, text));
        Wait(2);
        EXPECT_TRUE(Sees(Saying(text))) << text;
    }
    Tap("Tran_Close");

    OpenFriendPage();
    Tap("Tran_friendTag");
    for (const auto& text : HostileTexts()) {
        pb::ResFriendBriefInfo answer;
        auto& card = *answer.mutable_brief();
        card.set_uid(kNightjar);
        card.set_nick_name(text);
        card.set_sign(text);
        card.set_guild(text);
        card.set_assistor_id(1001);
        card.add_cards()->set_card_id(1002);
        for (int badge = 0; badge < 6; ++badge) card.add_badge(1);
        // The friend list takes over the name from this card, which is why the row can be found
        // under the new text further down.
        FriendDataManager::Instance().ReceiveFriendBriefInfo(answer);
        Wait(2);
        EXPECT_EQ(TextOf("Txt_PlayerSign"), text);
        Tap("Page_PlayerInfo/Img_Close");
        TapRow("Tran_FriendList", Saying(text), "Tran_Catbg");
        EXPECT_EQ(TextOf("Txt_ChatToPlayer"), "Chat with " + text);
        Tap("Tran_Close");
    }
}

TEST_F(FriendWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(40, [this] { OpenFriendPage(); });
}

} // namespace
} // namespace game
