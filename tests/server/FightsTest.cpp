/*
 * Plays fights against the server through its messages alone and checks what each one costs and
 * pays. A request enters a fight, the server answers with the fight's number, and the report of
 * the result must carry that number back. The fixture keeps the number between the two steps, so a
 * fight has to be entered before it is ended. The logged-in player is then inspected directly,
 * next to the messages that came in reply. Only the replies to the latest request are kept, so
 * each check looks at the last step taken.
 */
#include "proto/float_island.pb.h"
#include "proto/sand_table.pb.h"
#include "proto/system.pb.h"
#include "server/RealmTest.h"
#include "server/services/Duels.h"
#include "server/services/Fights.h"
#include "tables/fights/Stage.h"

namespace server {
namespace {

// The base class has started the realm before ann_ is initialised, so each test body begins with a
// player who is already logged in.
class FightsTest : public RealmTest {
protected:
    // Whatever is in `more` is appended as further fields of the request. If the server refuses,
    // no fight arrives and Last throws, so the test stops here.
    void Enter(const std::string& more = "") {
        Send<pb::ReqEnterFightSandTable>("mission_id: 10010001 group_id: 1 " + more);
        fightId_ = Last<pb::S2CNotifyPveBattleInit>().fight_id();
    }
    // `result` holds the remaining fields in text form, such as "win: true". It throws when no
    // balance comes back, so it suits only fights whose result the server accepts.
    pb::S2CNotifyBalance End(const std::string& result) {
        Send<pb::C2SNotifyBattleResult>(fmt::format("fight_id: {} {}", fightId_, result));
        return Last<pb::S2CNotifyBalance>();
    }

    Player& ann_ = LogIn();
    std::int64_t fightId_ = 0;
};

TEST_F(FightsTest, FirstRewardsAndEachStarAreGivenOnce) {
    Enter();
    EXPECT_EQ(received_.back().Code, pb::S2CNotifyPveBattleInit::ID);
    // Entering costs 6 of the 60 points of energy, and it is paid at once, not at the end.
    EXPECT_EQ(Amount(ann_, pb::SPECIAL_PHYSICAL), 54);
    auto balance = End("win: true record { turn: 3 low_hp: 1 }");
    EXPECT_EQ(balance.first_reward().cards(0).card_id(), 1005);
    EXPECT_FALSE(balance.pass_condition(1).complete());
    EXPECT_GT(balance.cards(0).now_lv(), balance.cards(0).old_lv());
    // Condition 1 was missed, so the win is worth two of the three stars.
    EXPECT_EQ(Last<pb::S2CNotifySandMissionChange>().mission().star(), 2);
    EXPECT_EQ(Last<pb::S2CNotifySandTableOpen>().mission(0).mission_id(), 10010002);
    // 300 gold comes with each win and 200 only with the first, which is why the sum below has 2 *
    // 300 but a single 200.
    EXPECT_EQ(Amount(ann_, pb::SPECIAL_GOLD), 5000 + 300 + 200);
    EXPECT_EQ(Tally(ann_, pb::KILL_MONSTER_NUM), 2);

    Enter();
    // This record meets condition 1 and misses condition 2, the reverse of the fight before. Stars
    // add up over fights: the two from before and the new one make three, though neither fight
    // earned all of them.
    balance = End("win: true record { turn: 11 low_hp: 100000 }");
    EXPECT_FALSE(balance.has_first_reward());
    EXPECT_FALSE(balance.pass_condition(0).first());
    EXPECT_TRUE(balance.pass_condition(1).first());
    EXPECT_FALSE(balance.pass_condition(2).complete());
    EXPECT_EQ(Last<pb::S2CNotifySandTableAreaStarChange>().star(), 3);
    EXPECT_EQ(Amount(ann_, pb::SPECIAL_GOLD), 5000 + 2 * 300 + 200);
}

TEST(DuelTest, OnATieTheSideWithMoreCardsLeftWins) {
    const auto lanes = [](const std::vector<Ints>& powers) {
        pb::MsgSFightFormation formation;
        // Each lane needs its own list, even an empty one, because at() throws when a list is
        // missing.
        for (int index = 0; index < kDuelLanes; ++index) {
            auto& lane = *formation.add_line();
            lane.set_index(index);
            for (const int power : powers.at(index)) lane.add_unit()->set_power(power);
        }
        return formation;
    };
    // Lane 0 goes to `strong` (1000 against 10) and lane 1 to `many` (10 against 200 in two
    // cards). The empty lane 2 counts for nobody, so it stands 1 to 1. One card is left on one
    // side and two on the other, which decides for `many` whether it defends or attacks.
    const auto strong = lanes({{1000}, {10}, {}}), many = lanes({{10}, {100, 100}, {}});
    const auto fight = Duel(strong, many, pb::SP_BATTLE_CLOUD);
    EXPECT_EQ(fight.atker_num(), 1);
    EXPECT_EQ(fight.defer_num(), 1);
    EXPECT_FALSE(fight.win());
    EXPECT_TRUE(Duel(many, strong, pb::SP_BATTLE_CLOUD).win());
    // With one card left on each side the tie goes to the attacker.
    EXPECT_TRUE(Duel(lanes({{1000}, {10}, {}}), lanes({{10}, {100}, {}}), pb::SP_BATTLE_CLOUD).win());
}

TEST_F(FightsTest, TheFogOfTheIslandsWeakensWhoHasStayedInIt) {
    Player& veteran = LogIn("veteran");
    auto& islands = veteran.Kept<pb::S2CNotifyFIStations>("island.map");
    const auto wins = [&](std::int64_t own, std::int64_t rivals) {
        // The fight changes the veteran's islands, so he is put back afterwards and both calls
        // start from the same state.
        Player before = veteran;
        auto& there = *Find(islands.mutable_fis(), &pb::MsgFIInfo::fi_id, 3);
        const auto rival = there.stations(0).player_id();
        for (auto& station : *there.mutable_stations()) station.set_enter_time(Now() - rivals);
        Send<pb::ReqEnterFI>("fi_id: 4");
        auto& here = *Find(islands.mutable_fis(), &pb::MsgFIInfo::fi_id, 4);
        // Relies on the newcomer's station being the last one on the island.
        here.mutable_stations()->rbegin()->set_enter_time(Now() - own);
        Send<pb::ReqFIFight>(fmt::format("fi_id: 3 player_id: {}", rival));
        const bool won = !Last<pb::S2CNotifyEnterFI>().fail();
        veteran = before;
        return won;
    };
    // Both calls use the same fighters and differ only in how long each side has stayed, so the
    // stay alone turns the outcome.
    EXPECT_EQ(wins(kMinute, kHour), true);
    EXPECT_EQ(wins(kHour, kMinute), false);
}

TEST_F(FightsTest, ALossAndLeavingGiveNothing) {
    Enter();
    EXPECT_FALSE(End("win: false").win());
    // The balance is the only message: no change of mission, stars or rewards follows a loss.
    EXPECT_EQ(received_.size(), 1u);

    Enter();
    Send<pb::C2SNotifyExitBattle>();
    // Sent without End, which would throw for want of a balance. The fight is gone by now, so the
    // server answers the late victory with another exit message, the one counted below.
    Send<pb::C2SNotifyBattleResult>(fmt::format("fight_id: {} win: true", fightId_));
    EXPECT_EQ(All<pb::S2CNotifyExitBattle>().size(), 1u);
    EXPECT_FALSE(HasWon(ann_, pb::DUNGEON_SANDTABLE, 10010001));
}

TEST_F(FightsTest, OnlyAFightWithoutAResultGivesItsCostBack) {
    const auto left = [&] { return Amount(ann_, pb::SPECIAL_PHYSICAL); };
    Enter();
    Send<pb::C2SNotifyRoleNotInFight>(); // the connection was lost on the way in
    EXPECT_EQ(left(), 60);
    Enter();
    // Only the fight in memory is dropped. The player still has to remember what he paid, so that
    // the next log-in can return it.
    ann_.fight = nullptr; // the server was started anew
    LogIn();
    EXPECT_EQ(left(), 60);

    Enter();
    // A loss is a result too, so the 6 points stay spent: 60 becomes 54, and leaving the next
    // fight makes it 48.
    End("win: false");
    Send<pb::C2SNotifyRoleNotInFight>();
    EXPECT_EQ(left(), 54);
    Enter();
    Send<pb::C2SNotifyExitBattle>();
    Send<pb::C2SNotifyRoleNotInFight>();
    EXPECT_EQ(left(), 48);
}

TEST_F(FightsTest, AResultThatComesAgainAfterAReconnectIsNotPaidTwice) {
    Enter();
    const auto balance = End("win: true");
    const int gold = Amount(ann_, pb::SPECIAL_GOLD);
    LogIn();
    EXPECT_TRUE(Last<pb::S2CNotifyRoleInFight>().in());
    // The server still holds the finished fight after the reconnect and repeats the same balance
    // word for word, without paying again.
    EXPECT_EQ(End("win: true").DebugString(), balance.DebugString());
    EXPECT_EQ(Amount(ann_, pb::SPECIAL_GOLD), gold);

    // Only this message from the client lets go of the finished fight.
    Send<pb::C2SNotifyRoleNotInFight>();
    LogIn();
    EXPECT_FALSE(Last<pb::S2CNotifyRoleInFight>().in());
}

TEST_F(FightsTest, ARefusalHasItsCodeAndNothingElse) {
    using Response = pb::ResEnterFightSandTable;
    // 5 points are one short of the price. All requests below are made with them, so the other
    // refusals must be decided before the price is looked at.
    SetAmount(ann_, pb::SPECIAL_PHYSICAL, 5);
    // Messages still waiting would arrive with the first reply and spoil the count of one.
    ann_.outbox = {};
    for (const auto& [request, code] :
         {std::pair{"mission_id: 5", Response::SAND_TABLE_MISSION_CONFIG_NOT_EXSIT},
          {"mission_id: 10010002 group_id: 1", Response::SAND_TABLE_MISSION_NOT_OPEN},
          {"mission_id: 10010001 group_id: 9", Response::SAND_TABLE_GROUP_NOT_EXSIT},
          {"mission_id: 10010001 group_id: 2", Response::SAND_TABLE_GROUP_CARD_NONE},
          {"mission_id: 10010001 group_id: 1 index: 99 position: 5", Response::PLEASE_SELECT_CORRECT_ASSIST_CARD},
          {"mission_id: 10010001 group_id: 1", Response::SAND_TABLE_RESOURCE_NOT_ENOUGH}}) {
        Send<pb::ReqEnterFightSandTable>(request);
        EXPECT_EQ(Last<Response>().result(), code) << request;
        EXPECT_EQ(received_.size(), 1u) << request;
    }
}

TEST_F(FightsTest, ABorrowedCardFightsButGainsNothing) {
    Enter("index: 0 position: 5");
    // Position 5 is the fifth unit, index 4. It fights along, but the balance lists only the
    // player's own four cards.
    EXPECT_EQ(Last<pb::S2CNotifyPveBattleInit>().atker().cart_units(4).card_fighter().pos(), 5);
    EXPECT_EQ(End("win: true").cards_size(), 4);
}

TEST_F(FightsTest, TheLeaderStrikesAsHardAsTheAverageCard) {
    const auto attackOf = [](const auto& fighter) {
        return std::ranges::find(fighter.property(), pb::AP, &pb::MsgProperty::property)->value();
    };
    Enter();
    const auto side = Last<pb::S2CNotifyPveBattleInit>().atker();
    float sum = 0;
    for (const auto& card : side.cart_units()) sum += attackOf(card.card_fighter());
    // Half a point of tolerance leaves room for rounding the average to a whole number.
    EXPECT_NEAR(attackOf(side.role_unit().role_fighter()), sum / side.cart_units_size(), 0.5f);
}

TEST_F(FightsTest, EveryStageCanBeFought) {
    // Each pass starts a new fight while the one before has no result yet.
    for (const auto& stage : Rows<StageCSVData>()) {
        Send<pb::C2SNotifyGm>(fmt::format("gm: 'fight {}'", stage.ID));
        EXPECT_EQ(Last<pb::S2CNotifyPveBattleInit>().stage_id(), stage.ID);
    }
}

} // namespace
} // namespace server
