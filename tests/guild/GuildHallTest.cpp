/*
 * Tests the guild hall on two levels: the rules for the member menu, the sorting and the time
 * texts are called directly, while the rest is walked through on the pages. GuildHallWalk can
 * alter the player on the server while entering, for instance to take his guild away. Results are
 * then read from the shown texts, from GuildManager and from the requests the server received.
 * Push delivers a single change, whereas CutConnection makes the client take over the server's
 * state again.
 */
#include "WalkTest.h"
#include "engine/draw/Screen.h"
#include "guild/hall/GuildMember.h"
#include "guild/hall/GuildUnitMenu.h"
#include "guild/model/GuildManager.h"
#include "guild/widgets/GuildLooks.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "proto/friends.pb.h"
#include "server/handlers/guild/Guilds.h"
#include "social/model/FriendDataManager.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

TEST(GuildMenu, OffersWhatTheRanksAllow) {
    using enum MemberAction;
    constexpr auto leader = pb::GUILD_LEADER, secretary = pb::GUILD_SECRETARY, staff = pb::GUILD_STAFF;
    // A relation starts with the viewer's own rank, then that of the member; flags left out keep
    // their defaults. A friend loses AddFriend, a blocked member has Unblock in place of Block,
    // and a secretary seen by the leader has MakeStaff and HandOver in place of MakeSecretary.
    const std::pair<MemberRelation, std::vector<MemberAction>> cases[] = {
        {{leader, staff}, {View, AddFriend, MakeSecretary, Remove, Block}},
        {{.own = leader, .target = secretary, .isFriend = true}, {View, MakeStaff, Remove, Block, HandOver}},
        {{secretary, leader}, {View, AddFriend, Remove, Block}},
        {{.own = staff, .target = staff, .isBlocked = true}, {View, AddFriend, Unblock}},
        {{.own = staff, .target = staff, .isSelf = true}, {View, Leave}},
        {{.own = leader, .target = leader, .isSelf = true}, {View}}};
    for (const auto& [relation, expected] : cases) {
        std::vector<MemberAction> offered;
        // Leave has to stay the last enumerator, or actions after it would go untested. The loop
        // also fixes the order in which the expected lists are written, that of the enum.
        for (int i = 0; i <= static_cast<int>(Leave); ++i)
            if (IsOffered(static_cast<MemberAction>(i), relation)) offered.push_back(static_cast<MemberAction>(i));
        EXPECT_EQ(offered, expected);
    }
}

TEST(GuildMembers, EqualOnesStandByTheirIdsInBothOrders) {
    std::vector<pb::MsgGuildPlayerInfo> members;
    // Member 3 comes before 1 with the same level, so a sort that just kept the given order among
    // equals would fail.
    for (const auto& [id, level] : {std::pair(3, 5), {1, 5}, {2, 9}}) {
        members.emplace_back().set_player_id(id);
        members.back().set_level(level);
        members.back().set_access(id == 3 ? pb::GUILD_LEADER : pb::GUILD_STAFF);
    }
    // Joins the ids into one string, which is unambiguous as long as each has a single digit.
    const auto order = [&](MemberSort sort, bool descending) {
        std::string ids;
        for (const auto& member : SortedMembers(members, sort, descending)) ids += std::to_string(member.player_id());
        return ids;
    };
    // Level 9 puts 2 in front, and 1 and 3 share level 5. Turning "213" round would give "312",
    // but the rising order has to be "132": the ids of equal members rise in both directions.
    EXPECT_EQ(order(MemberSort::Level, true), "213");
    EXPECT_EQ(order(MemberSort::Level, false), "132");
    EXPECT_EQ(order(MemberSort::Access, true), "312");
}

class GuildHallWalk : public WalkTest {
protected:
    // Serves both as a change on entering and, called on the connected player, as a loss of the
    // guild that the client learns of at its next reconnect.
    static void LeaveHomeGuild(server::Player& player) { server::Membership(player).clear_mine(); }
    // The index is that of the client's list. Tests that tap "Marigold" and push by id rely on her
    // being at index 1.
    static std::int64_t MemberId(int index) { return GuildManager::Instance().GuildPlayers()[index].player_id(); }

    void EnterHall(PlayerChange change = {}) {
        EnterCity(std::move(change));
        Tap("guildimg");
    }
    void Confirm() { Tap(SayingKey("UI_OK")); }
    static pb::S2CNotifyAddChatRecord LineOf(std::int64_t playerId, const std::string& content) {
        pb::S2CNotifyAddChatRecord push;
        push.mutable_record()->set_player_id(playerId);
        push.mutable_record()->set_content(content);
        return push;
    }
};

TEST_F(GuildHallWalk, AGuildIsFoundedAndTakesInAMember) {
    EnterHall(LeaveHomeGuild);
    // An ideographic space is not empty to a plain comparison, yet it must count as an empty name.
    Type("Ipt_Name", "\u3000");
    Tap("Page_Guild/GO_Sure");
    ExpectToast("GUILD_CREATE_NAME_EMPTY");
    Type("Ipt_Name", "Night Owls");
    Tap("GO_SignetSet");
    Tap("TogGr_Type/Tab1");
    Tap("Page_SignetSet/GO_Sure");
    Tap("Page_Guild/GO_Sure");
    Tap("Page_CreateGuildTip/GO_Sure");
    ExpectPage("Page_GuildHall");
    EXPECT_EQ(TextOf("GO_Hall/Txt_GuildName"), "Night Owls");
    EXPECT_TRUE(Sees("GO_ApplyRedPoint"));

    Tap("Page_GuildHall/Tab2");
    TapRow("List_Apply", Saying("Finch"), "GO_Agree");
    Confirm();
    TapRow("List_Apply", Saying("Pebble"), "GO_Refuse");
    Confirm();
    // One of three applicants was taken in and one refused, so one is left. The founder and the
    // new member then make 2 of 30.
    EXPECT_EQ(Count("GO_Agree"), 1);
    Tap("Page_GuildHall/Tab0");
    EXPECT_EQ(TextOf("GO_Hall/Txt_Count"), "2/30");
    EXPECT_EQ(Count("Tran_Floor/Txt_PlayerName"), 2);

    // The text that stood for the missing description is sent as one.
    Tap("GO_Title");
    Tap("Page_EditGuildInfo/Tab1");
    Tap("Img_Sure");
    ExpectClosed("Page_EditGuildInfo");
    // The name was not touched, so its field must be unset and not merely equal to the old one.
    const auto edit = Received<pb::ReqEditGuild>().at(0);
    EXPECT_FALSE(edit.has_name() || edit.examine());
    EXPECT_EQ(edit.desc(), LocalizationManager::GetLocalString("GUILD_DEFAULT_DESC"));

    Tap("GO_Title");
    // The steps are made on player_ one by one, so the field is still being edited when the cost
    // is read. Changing the tab ends the editing, and the new name then costs 100.
    player_.Tap("Page_EditGuildInfo/Ipt_Name");
    player_.Type("s");
    EXPECT_EQ(TextOf("Page_EditGuildInfo/Txt_Cost"), "0") << "the name is still being written";
    Tap("Page_EditGuildInfo/Tab1");
    EXPECT_EQ(TextOf("Page_EditGuildInfo/Txt_Cost"), "100");
    Tap("Img_Dismiss");
    Confirm();
    ExpectClosed("Page_GuildHall");
    ExpectClosed("Page_EditGuildInfo");
}

TEST_F(GuildHallWalk, APlayerAppliesJoinsAndLeaves) {
    EnterHall(LeaveHomeGuild);
    Tap("TogGr_Opreate/Tab1");
    TapRow("List_FreshList", Saying("Tea and Tides"));
    Tap("Page_GuildInfo/Img_Button");
    Confirm();
    EXPECT_EQ(TextOf("Page_GuildInfo/Txt_Button"), "Withdraw");
    Tap("Page_GuildInfo/GO_Close");
    Tap("TogGr_Opreate/Tab2");
    // The same button that applies also withdraws, so the list of applications is empty
    // afterwards.
    Tap("List_ApplyList/Img_Button");
    Confirm();
    EXPECT_TRUE(Sees(SayingKey("UI_GUILD_NO_APPLICATIONS")));

    Tap("TogGr_Opreate/Tab1");
    Type("Ipt_Search", "502");
    Tap("GO_Search");
    // This guild takes him in at once: no question comes between the tap and the hall.
    Tap("List_FreshList/Img_Button");
    ExpectPage("Page_GuildHall");
    EXPECT_FALSE(Sees("GO_Edit"));
    Tap("GO_Title");
    Tap("Img_Sure");
    ExpectToast("UI_GUILD_ACCESS_TIP");
    // For the founder above this button ended the guild; for an ordinary member it leaves it.
    Tap("Img_Dismiss");
    Confirm();
    ExpectClosed("Page_GuildHall");

    Tap("guildimg");
    TapRow("List_FreshList", Saying("Gale Riders"), "Img_Button");
    // The one request is that for guild 502. The wait after leaving is checked by the client, so
    // this last tap sent none.
    EXPECT_EQ(Received<pb::ReqDirectEnterGuild>().size(), 1u) << "he has to wait";
}

TEST_F(GuildHallWalk, TheLeaderPromotesRemovesAndHandsOver) {
    EnterHall();
    Tap("Page_GuildHall/Tab1");
    TapRow("List_Member", Saying("Juniper"));
    Tap("Btn_Remove");
    Confirm();
    EXPECT_EQ(Count("Tran_Floor/Txt_PlayerName"), 6);
    TapRow("List_Member", Saying("Old Tom"));
    Tap("Btn_MakeSecretary");
    Confirm();
    Tap("Btn_MakeStaff");
    Confirm();
    // The menu stays with Old Tom while his rank goes up, down and up again. He has to end as
    // secretary, since HandOver is offered for that rank.
    Tap("Btn_MakeSecretary"); // is offered only to ordinary members
    Confirm();
    Tap("Btn_HandOver");
    Confirm();
    EXPECT_FALSE(Sees("Btn_MakeStaff"));
    EXPECT_EQ(GuildManager::Instance().SelfGuildPlayerInfo()->access(), pb::GUILD_SECRETARY);
}

TEST_F(GuildHallWalk, TheMenuOfAFigureStaysOnTheScreenAndClosesWhenItsMemberLeaves) {
    Screen::Get().Resize(1024, 768);
    EnterHall([](server::Player& player) {
        auto& members = *server::Membership(player).mutable_mine()->mutable_players();
        // Keeps the first two members, the player and Marigold: of seven, the five from index 2 on
        // are deleted.
        members.DeleteSubrange(2, members.size() - 2);
    });
    // The leader's own figure has no menu, and must not stand in the way.
    for (const auto& name : player_.All("Tran_Floor/Txt_PlayerName")) {
        const bool isOther = TextOf(name) == "Marigold";
        name->Parent()->SetActive(isOther);
    }
    Tap(player_.All("Tran_Floor/Txt_PlayerName").at(0)->Parent());
    EXPECT_TRUE(Sees("GO_SelectTip/Btn_HandOver"));
    // The screen changes its shape while the menu is open, and the wait gives the layout time to
    // follow.
    Screen::Get().Resize(1171, 540);
    Wait(2);
    pb::S2CNotifyRemoveGuildPlayer gone;
    gone.set_player_id(MemberId(1));
    Push(gone);
    EXPECT_FALSE(Sees("GO_SelectTip"));
}

TEST_F(GuildHallWalk, ItemsAreGivenRequestedAndCollected) {
    EnterHall();
    Tap("GO_Chat");
    Tap("Img_Donate");
    Tap("Img_add");
    Tap("Img_add");
    // The last tap on the add button runs into the limit, so the amount that is sent stays at 2.
    ExpectToast("GUILD_YOU_DONATE_ITEM_NUM_USE_OVER");
    Tap("Page_GuildDonateItem/Tran_Sure");
    ExpectClosed("Page_GuildDonateItem");
    EXPECT_EQ(GuildManager::Instance().MineDonateCount(), 2);

    Tap("GO_Donate");
    Tap("Page_GuildDonate/GO_Button");
    Tap("Page_GuildDonateApplyEnsure/Tran_Sure");
    ExpectClosed("Page_GuildDonate");
    // With a request of his own under way, the same button now opens that one. Opening it collects
    // what has been given so far without a further tap, so received catches up with the progress
    // of 4, and the red point goes.
    Tap("GO_Donate");
    ExpectPage("Page_TaskReward");
    EXPECT_EQ(TextOf("Page_GuildDonateItemMine/Txt_Progress"), "4/6");
    EXPECT_EQ(Count("List_Records/Txt_DonateNum"), 2);
    EXPECT_EQ(GuildManager::Instance().SelfDonation()->received(), 4);
    Dismiss("Page_TaskReward");
    Tap("Page_GuildDonateItemMine/GO_Close");
    EXPECT_FALSE(Sees("GO_HallDonateRed"));
}

TEST_F(GuildHallWalk, WhoIsThrownOutIsOutOfAllPagesOfTheGuild) {
    EnterCity();
    // Each way lists the taps from the hall to something that lies on top of it. The dismissal
    // must clear the whole stack, whatever its depth.
    const std::vector<const char*> ways[] = {{"GO_Title", "Img_SignetSet"},
                                             {"GO_Chat", "GO_AnnounceTag"},
                                             {"GO_Chat", "Img_Donate"},
                                             {"GO_Chat", "GO_Donate", "Page_GuildDonate/GO_Button"}};
    for (const auto& way : ways) {
        SCOPED_TRACE(way.back());
        Tap("guildimg");
        for (const auto* button : way) Tap(button);
        Push(pb::S2CNotifyGuildDismiss());
        EXPECT_EQ(pages_.GetTopUI()->Type().Name(), "Page_MainCity");
        CutConnection(); // the server still has him in the guild
    }
}

TEST_F(GuildHallWalk, TheChatFollowsItsLinesAndTheNoticeIsEdited) {
    EnterHall();
    // Ten lines are pushed in a row before any time passes, and five bubbles remain. A bubble
    // keeps the first ten characters: "Twelve signs" becomes "Twelve sig" and the dots.
    for (int line = 0; line < 10; ++line) server_.Game().Push(LineOf(MemberId(1), "Twelve signs"));
    Wait(1.5);
    EXPECT_EQ(Count(Saying("Twelve sig......")), 5);
    Tap("GO_Chat");
    EXPECT_EQ(Count("Tran_ChatTip/Txt_Content"), 0);
    Type("Ipt_Chat", "\u3000");
    Tap("GO_Send");
    ExpectToast("UI_PAGE_GUILD_SEARCH_INPUT_TIP");
    Type("Ipt_Chat", "Ahoy");
    Tap("GO_Send");
    EXPECT_TRUE(Sees(Saying("Well said!")));
    EXPECT_EQ(TextOf("Txt_DonateNum"), "2");
    // The number counts the requests not yet reached, and jumping to one of them takes it from 2
    // to 1.
    Tap("GO_DonateTip");
    EXPECT_EQ(TextOf("Txt_DonateNum"), "1");
    Tap("GO_JumpLast");
    EXPECT_FALSE(Sees("GO_JumpLast"));

    Tap("GO_AnnounceTag");
    Type("Page_EditGuildNotice/Ipt_Desc", "\u3000");
    Tap("Page_EditGuildNotice/GO_Sure");
    ExpectToast("UI_PAGE_GUILD_SEARCH_INPUT_TIP");
    Type("Page_EditGuildNotice/Ipt_Desc", "Tea at five");
    Tap("Page_EditGuildNotice/GO_Sure");
    Tap("Page_EditGuildNotice/GO_Cancle");
    EXPECT_TRUE(TextOf("Txt_Announce").ends_with("Tea at five"));
}

TEST_F(GuildHallWalk, WhatStrangersWriteIsShownAsItIsAndKeepsToItsRoom) {
    // Brings together what could be taken for markup: a colour tag, a placeholder, the @ that
    // breaks lines in the text tables, a real line break, characters beyond ASCII and a run too
    // wide for its row.
    const std::string odd = "<color=red>{0}@<quad>\n灯塔😀" + std::string(500, 'W');
    const std::string name = "<size=300>a@{1}";
    EnterHall([&](server::Player& player) {
        auto& guild = *server::Membership(player).mutable_mine();
        guild.mutable_mine_guild()->set_name(odd);
        guild.mutable_mine_guild()->set_announce(odd);
        guild.mutable_players(1)->set_name(name);
        guild.mutable_players(1)->set_sign(odd);
        guild.mutable_players(2)->set_name(odd);
        guild.mutable_applys(0)->set_name(odd);
    });
    // The line comes from the member at index 2, whose name is the odd text as well.
    Push(LineOf(MemberId(2), odd));
    Tap("GO_Chat");
    EXPECT_TRUE(Sees(Saying(odd)));
    Tap("Page_GuildHall/Tab2");
    Tap("Page_GuildHall/Tab1");
    TapRow("List_Member", Saying(name));
    Tap("Btn_Remove");
    const auto question = player_.All("Page_DialogTip/info").at(0)->Get<Text>();
    // Were the size tag obeyed or the @ turned into a line break, the question would grow well
    // beyond its usual height.
    EXPECT_LT(question->PreferredHeight(), 100) << "the name has neither grown nor broken the line";
}

TEST_F(GuildHallWalk, TheFightIsLockedUntilTheServerOpensIt) {
    EnterHall([](server::Player& player) {
        server::Membership(player).mutable_mine()->mutable_fight()->set_unlock_time(server::Now() + server::kDay);
    });
    Tap("Page_GuildHall/TogGr_Opreate/Tab3");
    EXPECT_EQ(TakeToasts().size(), 1u);
    EXPECT_TRUE(Sees("Tab3/LockNode") && Sees("GO_Title"));
    // The unlock time is still a day away, so it is the push and not the clock that opens the tab.
    Push(pb::S2CNotifyGuildFightUnlock());
    EXPECT_FALSE(Sees("Tab3/LockNode"));
}

TEST_F(GuildHallWalk, TheMenuLeadsToTheCardOfAMemberAndBlocksHim) {
    EnterHall();
    Tap("Page_GuildHall/Tab1");
    TapRow("List_Member", Saying("Marigold"));
    Tap("Btn_Block");
    Confirm();
    // The menu is still open on the same member and has to change its button at once.
    EXPECT_TRUE(Sees("Btn_Unblock"));
    Tap("Btn_View");
    EXPECT_EQ(Received<pb::ReqFriendBriefInfo>().size(), 1u);
}

TEST_F(GuildHallWalk, TheOwnRowShowsThePlayerAsHeIsNow) {
    EnterCity();
    const int level = PlayerDataManager::Instance().Level + 1;
    // The level rises on the server after the client has received its member list, so the row
    // there is out of date and must be filled from the player's own data.
    server::RaiseToLevel(OnServer(), level);
    Tap("Page_PlayerLevelUp");
    constexpr int kNewAssistant = 1001;
    PlayerDataDispatcher::Instance().SendSetAssistor(kNewAssistant);
    Tap("guildimg");
    Tap("Page_GuildHall/Tab1");
    // Returns a copy of the row as it is at each call, so the check after the reconnect reads the
    // new list.
    const auto own = [] { return *GuildManager::Instance().SelfGuildPlayerInfo(); };
    EXPECT_EQ(own().level(), level);
    // Compares the pictures with that of the new assistant in skin 0. A skin id left over from the
    // former assistant would lead to another one.
    EXPECT_EQ(AnimationUtil::GetAssetInfo(own().assistor(), own().skin_id())->ExtractLith,
              AnimationUtil::GetAssetInfo(kNewAssistant, 0)->ExtractLith)
        << "the skin is not that of the assistant before";
    CutConnection();
    EXPECT_EQ(own().level(), level);
}

TEST_F(GuildHallWalk, TheOpenMenuKnowsWhoIsAFriend) {
    EnterHall();
    Tap("Page_GuildHall/Tab1");
    TapRow("List_Member", Saying("Marigold"));
    EXPECT_FALSE(Sees("Btn_AddFriend"));
    // The entry is copied before the removal is pushed, because afterwards he is no longer among
    // the friends.
    pb::S2CNotifyAddFriend added;
    *added.mutable_info() =
        *std::ranges::find(FriendDataManager::Instance().Friends(), MemberId(1), &pb::MsgFriendInfo::uid);
    pb::S2CNotifyDeleteFriend removed;
    removed.set_uid(MemberId(1));
    Push(removed);
    EXPECT_TRUE(Sees("Btn_AddFriend"));
    Push(added);
    EXPECT_FALSE(Sees("Btn_AddFriend"));
}

TEST_F(GuildHallWalk, TheHallIsDraggedUpToItsEnds) {
    EnterHall();
    const auto hall = player_.All("GuildScene/Tran_Hall").at(0);
    const auto place = [&] { return hall->AnchoredPosition().x; };
    EXPECT_EQ(place(), 0);
    Drag(hall, {-200, 0});
    EXPECT_LT(place(), 0);
    for (int i = 0; i < 3; ++i) Drag(hall, {400, 0});
    // The hall is centred, so what is wider than its parent sticks out by half on each side. At
    // 2000 wide, scale 1, in a parent of 1200, it could move by 400. Three drags of 400 are meant
    // to go beyond the end and must stop at it.
    const float end = (hall->Width() * hall->LocalScale().x - hall->Parent()->Width()) / 2;
    EXPECT_NEAR(place(), end, 1);
    Tap("GO_Hall/GO_Shop");
    Tap("Page_Shop/Tran_back");
    EXPECT_NEAR(place(), end, 1);
}

TEST_F(GuildHallWalk, AnotherOrderFetchesOldMembersAnew) {
    EnterHall();
    Tap("Page_GuildHall/Tab1");
    Tap("GO_SortOrderBtn");
    EXPECT_TRUE(Received<pb::ReqFlushGuildPlayers>().empty());
    // Moves the clock five minutes on, after which the list counts as old. The first tap sorted a
    // fresh list and asked for nothing.
    serverTime.Set([] { return server::Now() + 5 * MiscUtil::MILLIS_PER_MINUTE; });
    Tap("GO_SortOrderBtn");
    EXPECT_EQ(Received<pb::ReqFlushGuildPlayers>().size(), 1u);
}

TEST_F(GuildHallWalk, AnOpenHallShowsWhatAReconnectBrings) {
    EnterHall();
    Tap("Page_GuildHall/Tab1");
    // Changes the server's data without a push, so the client can learn of it through the
    // reconnect alone.
    auto& mine = *server::Membership(OnServer()).mutable_mine();
    mine.mutable_players()->RemoveLast();
    mine.mutable_players(1)->set_name("Rosemary");
    CutConnection();
    EXPECT_TRUE(Sees("List_Member") && Sees(Saying("Rosemary")));
    EXPECT_EQ(Count("Tran_Floor/Txt_PlayerName"), 6);

    LeaveHomeGuild(OnServer());
    CutConnection();
    ExpectClosed("Page_GuildHall");
}

TEST_F(GuildHallWalk, TheHallLeadsToTheStoreOfTheGuild) {
    EnterHall();
    Tap("GO_Hall/GO_Shop");
    ExpectPage("Page_Shop");
    EXPECT_TRUE(Sees(Saying("Moon Orchid")));
}

TEST_F(GuildHallWalk, ANewDayBringsOtherRequestsForItems) {
    EnterHall([](server::Player& player) {
        // The last day the server counted is yesterday, so entering starts a new one. The gift of
        // 10 and the request 99 belong to the day before and must be gone.
        player.Counter("day") = server::StartOfDay() - server::kDay;
        auto& membership = server::Membership(player);
        membership.set_mine_donation_id(99);
        membership.add_mine_donate()->set_num(10);
    });
    EXPECT_EQ(GuildManager::Instance().MineDonateCount(), 0);
    EXPECT_TRUE(Sees("GO_HallDonateRed"));
}

TEST_F(GuildHallWalk, TimesAwayAreRoundedUp) {
    EnterCity();
    constexpr std::int64_t kMinute = 60'000;
    // Each unit is rounded up: 61 minutes are 2 hours, and 25 hours are 2 days.
    for (const auto& [minutes, text] : {std::pair(59, "59m ago"), {61, "2h ago"}, {25 * 60, "2d ago"}})
        EXPECT_EQ(OnlineText(0, minutes * kMinute), text);
}

TEST_F(GuildHallWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(120, [this] { Tap("guildimg"); });
}

TEST_F(GuildHallWalk, TheRestlessPlayerWithoutAGuildFindsNothing) {
    EnterCity(LeaveHomeGuild);
    Roam(60, [this] { Tap("guildimg"); });
}

} // namespace
} // namespace game
