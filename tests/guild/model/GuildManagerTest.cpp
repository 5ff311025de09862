/*
 * Feeds GuildManager with server messages written as protobuf text and checks the state, events,
 * toasts and log that follow, without opening pages. The fixture gives each test the same guild
 * and a clock that stands still until the test sets now_, so limits can be checked to the unit.
 * Requests go out through GuildRequestDispatcher, and server_ records what was sent. Many cases
 * send a message twice, late or for something unknown, as the manager must keep its counts right
 * then too.
 */
#include "ModelTest.h"
#include "RecordedEvents.h"
#include "common/model/ModelManager.h"
#include "common/model/Screens.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/widgets/GuildTexts.h"
#include "player/model/PlayerDataManager.h"
#include "proto/friends.pb.h"
#include "proto/history.pb.h"
#include "tables/TableTest.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {
namespace {

using namespace SharedEventMsg;

/// The player (1) leads guild 7, with the members 2 and 3. All have signed up, and 2 is at fort 11.
class GuildModelTest : public ModelTest {
protected:
    using Ids = GuildManager::PlayerIds;
    using Names = RecordedEvents::Names;
    // The donation at time 20 shows up as a "d" in the chat tests. Fort 12 starts with no crew, so
    // members 1 and 3 are free at first.
    static constexpr auto kMine = R"(mine {
        mine_guild { uid: 7 name: "Gulls" num: 3 }
        players { player_id: 1 access: GUILD_LEADER } players { player_id: 2 access: GUILD_STAFF }
        players { player_id: 3 access: GUILD_STAFF }
        donations { donation_id: 50 player_id: 2 item_id: 101 time: 20 }
        fight { fight_status: GUILD_FIGHT_BLANCE signups: [1, 2, 3]
                fort { mission_id: 11 dispatchs: 2 } fort { mission_id: 12 } } })";

    GuildModelTest() {
        serverTime.Set([this] { return now_; });
        // The player's id is set before the guild arrives, so that the manager can tell his own
        // entry from the others.
        PlayerDataManager::Instance().PlayerId = 1;
        server_.Send<pb::S2CNotifyGuildInfoInit>(kMine);
    }

    static GuildManager& Guild() { return GuildManager::Instance(); }
    static GuildRequestDispatcher& Requests() { return GuildRequestDispatcher::Instance(); }
    void Say(int sender, int time) {
        server_.Send<pb::S2CNotifyAddChatRecord>(fmt::format("record {{ player_id: {} time: {} }}", sender, time));
    }
    /// The sender of each record, "d" for a donation request and "|" for the marker.
    static std::string ChatSenders() {
        std::string senders;
        for (const auto& record : Guild().Chat().Records())
            senders += record.type() == pb::GUILD_HISTORY         ? "|"
                       : record.type() == pb::GUILD_CHAT_DONATION ? "d"
                                                                  : std::to_string(record.player_id());
        return senders;
    }

    // In the chat tests this lies between the history, with times from 10 to 30, and the new
    // lines, which start at 101.
    std::int64_t now_ = 100;
};

TEST_F(GuildModelTest, MembersComeAndGo) {
    server_.Send<pb::S2CNotifyGuildPlayerAdd>("player { player_id: 4 }");
    // The repeated push must not count twice: the number goes from 3 to 4 and stays there.
    server_.Send<pb::S2CNotifyGuildPlayerAdd>("player { player_id: 4 }");
    EXPECT_EQ(Guild().GuildInfo()->num(), 4);
    EXPECT_EQ(Guild().GuildPlayers().size(), 4u);

    server_.Send<pb::S2CNotifyRemoveGuildPlayer>("player_id: 2");
    server_.Send<pb::S2CNotifyRemoveGuildPlayer>("player_id: 2");
    EXPECT_EQ(Guild().GetFortAllocationInfoByMissionId(11), Ids{});
    // The order to take him out of the crew arrives after he has already gone with his membership,
    // and must change nothing.
    server_.Send<pb::S2CNotifyRemoveDispatchPlayer>("mission_id: 11 player_id: 2");
    EXPECT_EQ(Guild().GuildInfo()->num(), 3);
    EXPECT_EQ(Guild().GuildFightData()->signups_size(), 2);
    // Member 4 is in the guild but has not signed up, so he is not among those free for a fort.
    EXPECT_EQ(Guild().UnAllocationPlayers(), (Ids{1, 3}));

    // Three secretaries are the limit: the check still allows one with 0, 1 and 2 of them, and
    // refuses with 3.
    for (const int id : {1, 3, 4}) {
        EXPECT_TRUE(Guild().CheckCanUpAccess());
        server_.Send<pb::S2CNotifyGuildPlayerAccessChange>(fmt::format("player_id: {} access: GUILD_SECRETARY", id));
    }
    EXPECT_FALSE(Guild().CheckCanUpAccess());
}

TEST_F(GuildModelTest, ARemovedPlayerLosesTheGuildAndIgnoresItsLatePushes) {
    RecordedEvents events({GUILD_DISMISS, GUILD_REAMOVE_PLAYER, GUILD_ADD_PLAYER, GUILD_CHAT_NORMAL, GUILD_FIGHT_OPEN});
    server_.Send<pb::S2CNotifyRemoveGuildPlayer>("player_id: 1");
    // The order counts: the guild is dismissed first, then the removal is announced.
    EXPECT_EQ(events.Take(), (Names{GUILD_DISMISS, GUILD_REAMOVE_PLAYER}));

    // These pushes were meant for a guild he is no longer in. They must raise no event, bring back
    // no data and leave nothing in the log.
    server_.Send<pb::S2CNotifyGuildPlayerAdd>("player { player_id: 4 }");
    server_.Send<pb::S2CNotifyGuildFightUnlock>();
    Say(2, 1);
    EXPECT_EQ(events.Take(), Names{});
    EXPECT_FALSE(Guild().GuildInfo());
    EXPECT_TRUE(Guild().GuildPlayers().empty());
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(GuildModelTest, AfterLeavingThePlayerWaitsAndAppliesElsewhere) {
    server_.Send<pb::ResWithdrawGuild>("withdraw_time: 5000");
    // The wait includes its last moment: at 5000 he is still held back, at 5001 he is free.
    now_ = 5000;
    EXPECT_FALSE(Guild().CanEnterGuild());
    server_.Send<pb::ResDirectEnterGuild>("result: 5");
    ASSERT_EQ(shown_.toasts.size(), 1u);
    EXPECT_TRUE(shown_.toasts[0].starts_with("You can join another guild in"));
    ++now_;
    EXPECT_TRUE(Guild().CanEnterGuild());
    server_.Send<pb::S2CNotifyGuildInfoInit>("withdraw_time: 6000");
    EXPECT_FALSE(Guild().CanEnterGuild()) << "he has left another guild before this log-in";

    server_.Send<pb::ResFlushGuildList>("list { uid: 8 num: 1 } list { uid: 9 }");
    server_.Send<pb::ResEnterGuild>("uid: 8");
    // A newer list also refreshes the guild he has applied to, whose number goes from 1 to 2.
    server_.Send<pb::ResFlushGuildList>("list { uid: 8 num: 2 }");
    EXPECT_EQ(Guild().ApplyGuilds().at(0).num(), 2);
    // He has not applied to 9, which is logged, but the unknown id must not keep 8 after it from
    // being removed.
    server_.Send<pb::S2CNotifyRemoveApplyGuildList>("uid: [9, 8]");
    EXPECT_FALSE(Guild().CheckInApplys(8));
    EXPECT_EQ(TakeLog(), "error: NotifyRemoveApplyGuildList Error : 9\n");

    // An answer without a guild means that the search found none, so the list is emptied and a
    // toast says so.
    server_.Send<pb::ResGuildSelect>();
    EXPECT_TRUE(Guild().FreshGuilds().empty());
    EXPECT_EQ(shown_.toasts.back(), "No guild has that ID.");
}

TEST_F(GuildModelTest, AnApplicationIsKnownWhateverListHasComeSince) {
    server_.Send<pb::ResFlushGuildList>("list { uid: 8 num: 4 }");
    // The search result takes the place of the list that had guild 8. The application still has
    // its 4 members, so the manager must remember guilds beyond the list on show.
    server_.Send<pb::ResGuildSelect>("guild { uid: 9 }");
    server_.Send<pb::ResEnterGuild>("uid: 8");
    ASSERT_TRUE(Guild().CheckInApplys(8));
    EXPECT_EQ(Guild().ApplyGuilds().at(0).num(), 4);

    // Taken back and made again, in a session that has listed no guilds.
    server_.Send<pb::S2CNotifyGuildInfoInit>("applys { uid: 10 }");
    server_.Send<pb::S2CNotifyRemoveApplyGuildList>("uid: 10");
    server_.Send<pb::ResEnterGuild>("uid: 10");
    EXPECT_TRUE(Guild().CheckInApplys(10));
}

TEST_F(GuildModelTest, ATextOfBlanksIsBlankInAnyScript) {
    for (const auto* text : {"", " \n", "\u3000", " \u3000 "}) EXPECT_TRUE(IsBlank(text)) << '"' << text << '"';
    EXPECT_FALSE(IsBlank("\u3000鷗\u3000"));
}

TEST_F(GuildModelTest, TheTextAboutANameMayBreakTheLineButTheNameMayNot) {
    // The @ of the text becomes a line break, while the one in the name stays as it is and the
    // name's own line break becomes a space.
    Load<LocalizationCSVData>({{{"ID", "GONE"}, {"LocalTxt", "{0}@has left."}}});
    for (auto* about : {TextAbout, RichTextAbout}) EXPECT_EQ(about("GONE", "a@b\nc"), "a@b c\nhas left.");
}

TEST_F(GuildModelTest, TheRedPointFollowsTheOwnRequest) {
    EXPECT_FALSE(Guild().CanApplyDonate());
    server_.Send<pb::S2CNotifyHistoryInfo>("item_id: [102, 103, 102, 999999]");
    server_.Send<pb::S2CNotifyHistoryItemAdd>("item_id: 101");
    // The items come out sorted and without the second 102. Items 103 and 999999 do not qualify
    // and are left out.
    EXPECT_EQ(Guild().DonateItems(), (std::vector{101, 102}));
    EXPECT_TRUE(Guild().CanApplyDonate());
    // The id of the request is known before the request itself arrives, and that is enough to rule
    // out another.
    server_.Send<pb::ResApplyDonateItem>("mine_donation_id: 51");
    EXPECT_FALSE(Guild().CanApplyDonate());
    server_.Send<pb::S2CNotifyApplyDonateItem>(
        "donations { donation_id: 51 player_id: 1 item_id: 102 end_time: 900 progress: 1 received: 1 }");
    EXPECT_FALSE(Guild().CanApplyDonate());
    // Progress 3 against 1 received leaves 2 to collect, which lights the red point although no
    // new request is possible.
    server_.Send<pb::S2CNotifyDonationChange>("donation_id: 51 progress: 3");
    EXPECT_TRUE(Guild().CanApplyDonate());

    ResourceItems reward;
    screens::openReward.Set([&](const ResourceItems& items) { reward = items; });
    Requests().ReqReceiveDonationReward(51);
    server_.Send<pb::ResReceiveDonationReward>("received: 3");
    // The answer carries the new total, so the reward shown is the difference: 3 less the 1
    // received before.
    EXPECT_EQ(reward, (ResourceItems{{pb::RESOURCE_ITEM, 102, 2}}));
    EXPECT_FALSE(Guild().CanApplyDonate());
    // The end time itself already counts as over, so a new request is possible at 900.
    now_ = 900;
    EXPECT_TRUE(Guild().CanApplyDonate());

    server_.Send<pb::S2CNotifyApplyDonateItem>("donations { donation_id: 52 player_id: 1 }");
    server_.Send<pb::S2CNotifyDonationRecordAdd>("record { num: 1 }");
    EXPECT_EQ(Guild().GetGuildDonation(52)->record_size(), 1) << "a gift belongs to the latest request";
}

TEST_F(GuildModelTest, ThePushOfAGiftCarriesTheTotalForItsRequest) {
    // A later push for the same request replaces the earlier number. Request 50 ends at 5 and 60
    // at 1, which makes 6; adding up all three would give 8.
    for (const auto* gift : {"donation_id: 50 num: 2", "donation_id: 60 num: 1", "donation_id: 50 num: 5"})
        server_.Send<pb::S2CNotifyMineDonationChange>(fmt::format("mine {{ {} }}", gift));
    EXPECT_EQ(Guild().MineDonateCount(), 6);
    EXPECT_EQ(Guild().GetDonationItemNum(50), 5);
    server_.Send<pb::S2CNotifyGuildInfoInit>(kMine);
    EXPECT_EQ(Guild().MineDonateCount(), 0);
}

TEST_F(GuildModelTest, TheChatIsTheHistoryThenAMarkerThenWhatIsNew) {
    auto& chat = Guild().Chat();
    // The history comes newest first and is sorted by time, with the donation at 20 falling
    // between the lines at 10 and 30.
    server_.Send<pb::ResGuildHistoryChat>("record { player_id: 3 time: 30 } record { player_id: 2 time: 10 }");
    Say(2, 101);
    server_.Send<pb::S2CNotifyApplyDonateItem>("donations { donation_id: 53 player_id: 3 time: 102 }");
    EXPECT_EQ(ChatSenders(), "2d3|2d");
    EXPECT_EQ(chat.GetDonateionCountToChatIndex(6), 2);
    EXPECT_EQ(chat.GetDonateionIndexToChatIndex(5), 1);
    EXPECT_EQ(chat.GetDonateionIndexToChatIndex(1), 1);
    // The six entries have the indexes 0 to 5, so 6 is just past the end and gives nothing.
    EXPECT_FALSE(chat.GetGuildChatRecordByIndex(6));
    EXPECT_EQ(chat.GetNewChatRecord()->time(), 101);

    // While the tag is off, a new line joins the chat but is not offered as new. Turning it on
    // again moves the marker to the end, so it stands before the next line.
    chat.SetNewChatTag(false);
    Say(1, 103);
    EXPECT_FALSE(chat.GetNewChatRecord());
    chat.SetNewChatTag(true);
    Say(3, 104);
    EXPECT_EQ(ChatSenders(), "2d32d1|3");
}

TEST_F(GuildModelTest, BlackListedSendersAreHeldBackAlsoAfterAnotherLogIn) {
    // Drops all models and sends the guild again, as at another log-in. What holds back blocked
    // senders has to work for the new models too.
    DataModelManager::Clear();
    server_.Send<pb::S2CNotifyGuildInfoInit>(kMine);
    server_.Send<pb::ResGuildHistoryChat>("record { player_id: 3 time: 10 }");
    Say(3, 101);
    Say(2, 102);
    Say(3, 103);
    server_.Send<pb::ResAddBlackList>("info { uid: 3 }");
    Say(3, 104);
    EXPECT_EQ(ChatSenders(), "d|2");
    // Reading the new line also uses it up, so the second call finds nothing: those at 101, 103
    // and 104 come from the blocked sender.
    EXPECT_EQ(Guild().Chat().GetNewChatRecord()->time(), 102);
    EXPECT_FALSE(Guild().Chat().GetNewChatRecord());

    server_.Send<pb::ResDeleteBlackList>("uid: 3");
    // Blocked lines are kept and merely hidden. All four come back in their places, even the one
    // at 104 that arrived during the block.
    EXPECT_EQ(ChatSenders(), "3d|3233");
}

TEST_F(GuildModelTest, TheChatHistoryIsFetchedOnceForEachGuild) {
    // Forgets what was sent before, makes the request and tells whether anything went out.
    const auto asks = [&] {
        server_.Forget();
        Requests().ReqGuildHistoryChat();
        return !server_.Ids().empty();
    };
    // A failed answer does not count as fetched, but a successful one does even when it is empty.
    server_.Send<pb::ResGuildHistoryChat>("result: 1");
    EXPECT_TRUE(asks());
    server_.Send<pb::ResGuildHistoryChat>();
    EXPECT_FALSE(asks());
    server_.Send<pb::S2CNotifyGuildDismiss>();
    server_.Send<pb::S2CNotifyPlayerGuildEnter>("mine { mine_guild { uid: 8 } }");
    EXPECT_TRUE(asks());
    // Neither the donation nor the marker of the former guild may be left in the chat of the new
    // one.
    EXPECT_EQ(ChatSenders(), "");
    EXPECT_FALSE(Guild().GuildFightData());
}

TEST_F(GuildModelTest, DispatchesAndANewCycleDecideWhoIsFree) {
    EXPECT_EQ(Guild().UnAllocationPlayers(), (Ids{1, 3}));
    // Each entry sets the whole crew of its fort: 2 moves from 11 to 12, and 3 takes his place at
    // 11. Fort 9 is not in this fight and is passed over.
    server_.Send<pb::S2CNotifyDipatchChange>(
        "dispatch { mission_id: 12 dispatchs: 2 } dispatch { mission_id: 11 dispatchs: 3 } dispatch { mission_id: 9 }");
    EXPECT_EQ(Guild().UnAllocationPlayers(), Ids{1});
    EXPECT_EQ(Guild().GetMissionIdByAllocPeopleId(2), 12);
    EXPECT_EQ(Guild().GetMissionIdByAllocPeopleId(1), -1);

    // A new cycle brings its own forts and sign-ups, so the crews of before are gone. The free
    // members then stand in the order of their sign-up, with the repeated one counted once.
    server_.Send<pb::S2CNotifyGuildFightStatus>("status: GUILD_FIGHT_SIGN_UP mission_ids: 21 signups: 3");
    server_.Send<pb::S2CNotifyGuildPlayerSignUp>("player_id: 1");
    server_.Send<pb::S2CNotifyGuildPlayerSignUp>("player_id: 1");
    EXPECT_EQ(Guild().UnAllocationPlayers(), (Ids{3, 1}));
    EXPECT_EQ(Guild().GuildFightData()->fort(0).mission_id(), 21);
    EXPECT_EQ(Guild().GetFortAllocationInfoByMissionId(12), Ids{});
}

TEST_F(GuildModelTest, RankingsAreSortedAndMerged) {
    server_.Send<pb::ResGuildFightInnerRank>(
        "ranks { player_id: 9 score: 9 } ranks { player_id: 2 score: 5 hurt: 1 } ranks { player_id: 3 score: 5 hurt: 2 "
        "}");
    // Members 2 and 3 have the same score, so the greater hurt decides. The ranking also puts the
    // sign-ups into that order.
    EXPECT_EQ(Guild().GuildFightData()->signups(0), 3);
    // Player 9 is no member, so his score of 9 does not count and he comes last.
    EXPECT_EQ(Guild().SortedByScore({9, 1, 2, 3}), (Ids{3, 2, 1, 9}));

    server_.Send<pb::ResGuildFightPlayerRank>(
        "mission_id: 11 page: 1 total: 4 ranks { player_id: 1 hurt: 9 } ranks { player_id: 2 hurt: 8 }");
    // Player 1 is on both pages. His entry is replaced, not added, and falls from 9 to 3, behind
    // the 8 of player 2. This answer has no total, so the 4 pages known before remain.
    server_.Send<pb::ResPlayerRankLocate>("mission_id: 11 page: 2 ranks { player_id: 1 hurt: 3 }");
    const auto& fort = *Guild().FortRanks(11);
    ASSERT_EQ(fort.Ranks.size(), 2u);
    EXPECT_EQ(fort.Ranks[1].hurt(), 3);
    EXPECT_EQ(std::pair(fort.CurrPage, fort.MaxPage), std::pair(2, 4));

    // The name is the same but the id is not, and it is the id that decides.
    server_.Send<pb::ResGuildFightRank>(R"(ranks { guild_id: 70 name: "Gulls" })");
    EXPECT_FALSE(Guild().GuildFightOutRanksContains());
    server_.Send<pb::ResGuildFightRank>("ranks { guild_id: 7 }");
    EXPECT_TRUE(Guild().GuildFightOutRanksContains());

    // The two constants and the mission id of a fort share one number range as keys, so they must
    // not coincide.
    for (const int ranking : {GuildManager::kGuildRanking, GuildManager::kMemberRanking, 11})
        EXPECT_FALSE(Guild().IsRankingOld(ranking));
    server_.Send<pb::S2CNotifyGuildFightStatus>("status: GUILD_FIGHT_SIGN_UP");
    EXPECT_TRUE(Guild().IsRankingOld(GuildManager::kGuildRanking));
    EXPECT_FALSE(Guild().GuildFightOutRanks()) << "those of the last cycle";
    // The ranking had given him a hurt of 2, which belongs to the cycle that is over.
    EXPECT_EQ(Guild().GetGuildPlayer(3)->hurt(), 0);
}

TEST_F(GuildModelTest, ANewListOfTheMembersNeedsTheirScoresAnew) {
    server_.Send<pb::ResGuildFightInnerRank>("ranks { player_id: 2 score: 5 }");
    EXPECT_FALSE(Guild().IsRankingOld(GuildManager::kMemberRanking));
    // The new list replaces the members together with the scores merged into them, so the ranking
    // counts as old and has to be fetched again.
    server_.Send<pb::ResFlushGuildPlayers>("players { player_id: 2 }");
    EXPECT_TRUE(Guild().IsRankingOld(GuildManager::kMemberRanking));
}

TEST_F(GuildModelTest, OnlyAnAcceptedFightNotesTheWayBack) {
    Requests().ReqEnterGuildFight(11, 2, 1, 5);
    EXPECT_EQ(server_.Take<pb::ReqEnterGuildFight>().ShortDebugString(),
              "mission_id: 11 group_id: 2 index: 1 position: 5");
    server_.Send<pb::ResEnterGuildFight>("result: 6");
    EXPECT_EQ(shown_.toasts, std::vector<std::string>{"You have no attempts left."});
    // The source is set on the server's consent and not on sending, so a refused fight leaves it
    // as it was.
    EXPECT_NE(ModelManager::Instance().FightSource, pb::GUILD_MODEL);
    server_.Send<pb::ResEnterGuildFight>();
    EXPECT_EQ(ModelManager::Instance().FightSource, pb::GUILD_MODEL);
}

} // namespace
} // namespace game
