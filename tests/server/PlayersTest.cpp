/*
 * Checks what the server remembers of a player and what it renews: saved files, accounts, daily
 * and timed content, guilds and the news. Tests change the player's record behind the server's
 * back, then log in again or flush the realm, which is when the server catches up. A new day is
 * made by setting the player's day counter back, and later moments by moving the shared clock
 * ahead.
 */
#include "proto/activities.pb.h"
#include "proto/assist.pb.h"
#include "proto/float_island.pb.h"
#include "proto/friends.pb.h"
#include "proto/guide.pb.h"
#include "proto/guild.pb.h"
#include "proto/marquee.pb.h"
#include "proto/maze.pb.h"
#include "proto/month_sign.pb.h"
#include "proto/new_player_book.pb.h"
#include "proto/system.pb.h"
#include "server/RealmTest.h"
#include "server/services/People.h"
#include "tables/system/Features.h"

namespace server {
namespace {

using PlayersTest = RealmTest;

TEST_F(PlayersTest, APlayerIsFoundAsHeWasLeft) {
    // The name looks like a path. The count of two files at the end, his and bob's, shows that he
    // was still saved inside the players' folder.
    LogIn("../ann").Kept<pb::MsgCardInfo>("test.card").set_level(4);
    Send<pb::C2SNotifyGm>("gm: 'pass 10010002'");
    // Taken before the restart, since that replaces the realm and its players have to come from
    // their files again.
    const auto left = realm_->PlayerOf("../ann").Save();

    Restart();
    EXPECT_EQ(realm_->PlayerOf("../ann").Save(), left);
    EXPECT_TRUE(Condition("PASS_MISSION", "1,10010002").Met(LogIn("../ann")));
    EXPECT_EQ(Level(LogIn("bob")), 1);
    EXPECT_EQ(files::List(players_).size(), 2u);
}

TEST_F(PlayersTest, AnAccountNamedLikeAnotherPlayerGetsANumber) {
    // The nickname is taken already, so the newcomer gets the next number. A free name stays as it
    // is.
    EXPECT_EQ(Profile(LogIn("Marigold")).nick_name(), "Marigold 2");
    EXPECT_EQ(Profile(LogIn("ann")).nick_name(), "ann");
}

TEST_F(PlayersTest, TheOwnCardTellsTheOwnProgress) {
    auto& ann = LogIn();
    // Asks the server anew at each call, so every check sees the current state.
    const auto card = [&] {
        Send<pb::ReqFriendBriefInfo>(fmt::format("uid: {}", Profile(ann).player_id()));
        return Last<pb::ResFriendBriefInfo>().brief();
    };
    EXPECT_EQ(card().normal_progress(), 0);
    Send<pb::C2SNotifyGm>("gm: 'pass 10010002'");
    const int cards = card().card_num();
    // Two copies of one kind raise the count by one only: kinds are counted, not cards.
    AddCards(ann, 1016, 2);
    EXPECT_EQ(card().normal_progress(), 10010002);
    // Passing 10010002 includes the mission before it, and three stars for each of the two make 6.
    EXPECT_EQ(card().normal_star(), 6);
    EXPECT_EQ(card().difficulty_progress(), 0);
    EXPECT_EQ(card().card_num(), cards + 1);
    EXPECT_EQ(card().role_num(), Roles(ann).role_size());

    auto& lent = *ann.Get<pb::S2CNotifyAssistFightInit>().mutable_card_uid();
    lent.Clear();
    lent.Add(FindCardOfKind(ann, 1016)->uid());
    ASSERT_EQ(card().cards_size(), 1);
    EXPECT_EQ(card().cards(0).card_id(), 1016);
}

TEST_F(PlayersTest, TheLastServerOfAnAccountIsKnownAfterARestart) {
    // This object is still alive when the next one reads the folder, so Admit has to write at once
    // and not on destruction.
    Accounts before(players_);
    const auto ann = before.LogOn("ann");
    EXPECT_EQ(ann.serverId, 0);
    before.Admit(ann.userId, ann.loginTime, ann.loginKey, 2);
    EXPECT_EQ(Accounts(players_).LogOn("ann").serverId, 2);
    EXPECT_EQ(Accounts(players_).LogOn("bob").serverId, 0);
}

TEST_F(PlayersTest, ADamagedFileIsPutAside) {
    LogIn();
    // A lone brace cannot be read as a player. The restart must begin him anew yet keep the
    // damaged file beside the new one, which makes two files.
    files::Write(files::List(players_).at(0), "{");
    Restart();
    EXPECT_EQ(Level(LogIn()), 1);
    EXPECT_NE(TakeLog().find("begins anew"), std::string::npos);
    EXPECT_EQ(files::List(players_).size(), 2u);
}

TEST_F(PlayersTest, ALaterDayRenewsWhatIsDaily) {
    auto& player = LogIn();
    player.Get<pb::S2CNotifhMonthSignInit>().set_rewarded(true);
    LogIn();
    EXPECT_EQ(Last<pb::S2CNotifhMonthSignInit>().day(), 1);
    // Makes the last visit a day old. The log-in before this fell on the same day and left the
    // sheet at day 1. Of three log-ins two count, one for each day.
    player.Counter("day") -= kDay;
    LogIn();
    EXPECT_EQ(Last<pb::S2CNotifhMonthSignInit>().day(), 2);
    EXPECT_EQ(Tally(player, pb::PLAYER_LOGIN), 2);
}

TEST_F(PlayersTest, TheNewsComeOnceWithEachLogInAfterTheTutorial) {
    FinishTutorial(LogIn());
    // These are the messages of the first log-in, sent before the tutorial was finished.
    EXPECT_EQ(Last<pb::S2CNotifyMarquee>().marquees_size(), 0);
    LogIn();
    LogIn();
    // Still one after two log-ins: the news is not added a second time.
    EXPECT_EQ(Last<pb::S2CNotifyMarquee>().marquees_size(), 1);
}

TEST_F(PlayersTest, AnEventKeepsItsEndUntilThatHasCome) {
    const auto end = [this] { return Last<pb::S2CNotifyActivityInit>().activitys(0).end_time(); };
    auto& player = LogIn();
    auto& event = *player.Get<pb::S2CNotifyActivityInit>().mutable_activitys(0);
    const auto planned = Now() + kDay;
    event.set_end_time(planned);
    player.Get<pb::S2CNotifyNewPlayerBookInit>().set_close_time(planned);
    LogIn();
    EXPECT_EQ(end(), planned);
    EXPECT_EQ(Last<pb::S2CNotifyNewPlayerBookInit>().close_time(), planned);
    // An end that has passed makes the log-in plan a new one, while an end still ahead was kept
    // above.
    player.Get<pb::S2CNotifyActivityInit>().mutable_activitys(0)->set_end_time(Now() - 1);
    LogIn();
    EXPECT_GT(end(), planned);
}

TEST_F(PlayersTest, TheBookOfANewPlayerClosesForGood) {
    LogIn();
    const auto end = Last<pb::S2CNotifyNewPlayerBookInit>().close_time();
    EXPECT_GT(end, Now() + 7 * kDay);
    for (const auto moment : {end, end + 7 * kDay}) {
        // Now() includes timeAhead, so adding the difference brings the clock exactly to `moment`.
        // The book is closed at the very second of its end and must not open again a week later.
        timeAhead += moment - Now();
        LogIn();
        EXPECT_EQ(Last<pb::S2CNotifyNewPlayerBookInit>().close_time(), -1);
    }
}

TEST_F(PlayersTest, ASavedExplorationEndsWhenItsMazeHasAnotherMap) {
    auto& mazes = LogIn().Get<pb::S2CNotifyMarzeInit>();
    // This box is on the map of maze 1, so the exploration can go on there but not in maze 2.
    mazes.mutable_map()->set_cur_box_id(10106);
    for (const auto& [maze, goesOn] : {std::pair(1, true), {2, false}}) {
        mazes.set_explore_marze_id(maze);
        LogIn();
        EXPECT_EQ(Last<pb::S2CNotifyMarzeInit>().has_map(), goesOn);
    }
}

TEST_F(PlayersTest, ANewDayBeginsForThoseWhoArePlayingButNotInAFight) {
    auto& player = LogIn();
    auto& sheet = player.Get<pb::S2CNotifhMonthSignInit>();
    sheet.set_rewarded(true);
    player.Counter("day") -= kDay;
    Send<pb::C2SNotifyGm>("gm: 'fight 3001'");
    // The day is over, but the flush leaves the sheet alone as long as the fight lasts. Once the
    // client says that it is out, the next flush renews it.
    realm_->Flush();
    EXPECT_EQ(sheet.day(), 1);
    Send<pb::C2SNotifyRoleNotInFight>();
    realm_->Flush();
    EXPECT_EQ(sheet.day(), 2);
}

// Registered for the whole test program, so it acts only on a player whose counter has been set
// and leaves the other tests alone.
const Feature kFailsOnDemand([](Rules& rules) {
    rules.NewDay([](Player& player) { Require(player.Counter("test.fails") == 0, 1); });
});

TEST_F(PlayersTest, ANewDayThatFailsEndsOnlyThatConnection) {
    auto& player = LogIn();
    player.Counter("test.fails") = 1;
    player.Counter("day") -= kDay;
    realm_->Flush();
    EXPECT_NE(TakeLog().find("exception: "), std::string::npos);
    // Nothing comes back on this line any more, while bob can still log in to the same realm.
    Send<pb::C2SNotifyHeatBeat>();
    EXPECT_TRUE(received_.empty());
    LogIn("bob");
    EXPECT_FALSE(received_.empty());
}

TEST_F(PlayersTest, TheVeteranHasEveryFeatureOpen) {
    auto& veteran = LogIn(kVeteran);
    EXPECT_EQ(Last<pb::S2CNotifyModelInit>().model_id_size(), std::ssize(Rows<ModelConditionCSVData>()));
    EXPECT_GT(Last<pb::S2CNotifyPlayerGuideInit>().guides_size(), 0);
    EXPECT_EQ(PersonOf(veteran).guild, kHomeGuild);
    // The strongest come first.
    EXPECT_TRUE(std::ranges::is_sorted(MadeUpPeople(), std::greater(), &Person::power));
}

TEST_F(PlayersTest, AMadeUpPlayerIsSeenInTheGuildThatHeHasJoined) {
    LogIn(kVeteran);
    const auto guildOfFinch = [this] {
        Send<pb::ReqInOrOutFloatIsland>("enter: true");
        // The map is copied into a variable because Last returns a temporary, which would be gone
        // before the loop over its islands.
        const auto map = Last<pb::S2CNotifyFIStations>();
        for (const auto& island : map.fis())
            for (const auto& station : island.stations())
                if (station.player_name() == "Finch")
                    return fmt::format("{} {}", station.guild_name(), station.guild_id());
        return std::string("not found");
    };
    // An empty guild name, the space and the id 0: he belongs to no guild.
    EXPECT_EQ(guildOfFinch(), " 0");
    Send<pb::ReqAgreeEnterGuild>("player_id: 9010");
    EXPECT_EQ(guildOfFinch(), fmt::format("{} 501", kHomeGuild));
    Send<pb::ReqKickGuildPlayer>("player_id: 9010");
    EXPECT_EQ(guildOfFinch(), " 0");
}

TEST_F(PlayersTest, ATestCanHaveOneRequestRefused) {
    LogIn();
    realm_->RefuseNext(pb::ReqExtractCardInfo::ID, 1);
    Send<pb::ReqExtractCardInfo>();
    EXPECT_EQ(Last<pb::ResExtractCardInfo>().ShortDebugString(), "result: 1");
    // The refusal is used up by the first request, so the same one now gets a real answer.
    Send<pb::ReqExtractCardInfo>();
    EXPECT_GT(Last<pb::ResExtractCardInfo>().pools_size(), 0);
}

TEST_F(PlayersTest, NoHandlerFailsAtAnEmptyRequest) {
    for (const auto* account : {"ann", kVeteran}) {
        LogIn(account);
        // Goes through whatever handlers are registered, so a new one is covered without a change
        // here. A refusal is fine, but a line with "error" in the log is not.
        for (const auto& [id, handler] : Rules::All().handlers) Send(*messages::Make(*messages::FromClient(id)));
    }
    const auto lines = TakeLog();
    EXPECT_EQ(lines.find("error"), std::string::npos) << lines;
}

} // namespace
} // namespace server
