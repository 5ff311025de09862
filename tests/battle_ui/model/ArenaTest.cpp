/*
 * Feeds server messages to the arena's model and checks what it keeps: line-ups, power, rankings,
 * records and the data of a replay. Messages go in as protobuf text, and the results are read from
 * SinglePvpManager and SinglePvpDataBord, which are singletons. Several tests depend on the order
 * of the messages, because an answer does not say which request it belongs to and some notices
 * count only after an earlier one.
 */
#include "ModelTest.h"
#include "battle_ui/model/SinglePvpDataBord.h"
#include "battle_ui/model/SinglePvpManager.h"
#include "cards/model/CardManager.h"
#include "common/model/ModelManager.h"
#include "common/model/Screens.h"
#include "proto/cards.pb.h"
#include "proto/roles.pb.h"
#include "roles/model/RoleManager.h"
#include "shop/model/TalentManager.h"
#include "tables/TableTest.h"

namespace game {
namespace {

class ArenaTest : public ModelTest {
protected:
    SinglePvpManager& arena_ = SinglePvpManager::Instance();
    SinglePvpDataBord& replay_ = SinglePvpDataBord::Instance();
};

TEST_F(ArenaTest, TheLineUpTakesOnlySlotsThatExist) {
    // A lane has six slots, so the seventh card is dropped. The second entry for lane 1 does not
    // replace the first, and lane 3 does not exist.
    server_.Send<pb::S2CNotifySinglePvpGroupInit>(
        "lines { index: 1 card_id: [1, 0, 3, 4, 5, 6, 7] } lines { index: 1 card_id: 9 } lines { index: 3 card_id: 8 "
        "}");
    EXPECT_EQ(arena_.GroupLines[1], (SinglePvpManager::Lane{1, 0, 3, 4, 5, 6}));
    server_.Send<pb::ResSetSinglePvpGroupLine>("line_index: 2 index: 5 card_id: 2");
    // Slots count from 0 to 5; index 6 is ignored and lane 2 keeps its card in the last slot.
    server_.Send<pb::ResSetSinglePvpGroupLine>("line_index: 2 index: 6 card_id: 2");
    EXPECT_EQ(arena_.GroupLines[2], (SinglePvpManager::Lane{0, 0, 0, 0, 0, 2}));
    EXPECT_EQ(arena_.CardCount(), 0) << "the player has none of these cards";
    EXPECT_EQ(arena_.CalculateTotalPower(), 0);
}

TEST_F(ArenaTest, EachCardGetsTheLeadersAttributesAndTheTalents) {
    server_.Send<pb::S2CNotifyCardInit>("card { uid: 1 def_id: 1002 level: 1 } card { uid: 2 def_id: 1003 level: 1 }");
    server_.Send<pb::S2CNotifyRoleInit>("role { uid: 70 role_id: 2 liking_lv: 1 }");
    // The same card stands in two slots but counts once: the total equals the power of one card,
    // and only card 2 is left to choose.
    server_.Send<pb::S2CNotifySinglePvpGroupInit>("lines { index: 0 card_id: [1, 1] }");
    server_.Send<pb::S2CNotifyBCInit>();
    const Card& card = *CardManager::Instance().GetCard(std::int64_t{1});
    EXPECT_EQ(arena_.CalculateTotalPower(), card.GetPower());
    EXPECT_EQ(Each(arena_.GetCanSelectCard(), &Card::Uid), std::vector<std::int64_t>{2});

    // This talent doubles the health, which is the factor 2 in the expected MaxHP below.
    TalentManager::Instance().PercentPro.Set(pb::HPP, 10000);
    server_.Send<pb::ResSetSinglePvpRole>("role_id: 70");
    ProBox percents;
    const RoleProBox leader = Role::FightPro(*RoleManager::Instance().GetRole(std::int64_t{70}), percents);
    CardProBox expected = card.Pro();
    expected.Merge(leader);
    expected.Add(pb::DP, leader.Get(pb::DP));
    // Set comes last because it replaces the MaxHP that Merge has left; the doubling applies to
    // the sum of card and leader, not to the card alone.
    expected.Set(pb::MaxHP, 2 * (card.Pro().Get(pb::MaxHP) + leader.Get(pb::MaxHP)));
    EXPECT_EQ(arena_.CardPower(1), Card::PowerCalc(card, expected));
}

TEST_F(ArenaTest, EachRankingIsFiledUnderTheTypeThatWasAskedFor) {
    arena_.ReqBCRankList(pb::BCR_ALL); // lost with the connection
    server_.Send<pb::S2CNotifyBCInit>();
    // The answers carry no type and are matched to these requests in order. The request made
    // before the init message must be forgotten, or each answer would be filed one place too
    // early.
    for (const auto type : {pb::BCR_LOCAL, pb::BCR_ALL, pb::BCR_ZONE}) arena_.ReqBCRankList(type);
    server_.Send<pb::ResBCRankList>("players { uid: 7 power: 900 }");
    // A refusal also uses up its place in the queue: BCR_ALL stays empty and the next answer goes
    // to BCR_ZONE.
    server_.Send<pb::ResBCRankList>("result: 1");
    server_.Send<pb::ResBCRankList>("players { uid: 7 power: 400 } players { uid: 8 }");
    EXPECT_EQ(arena_.GetPlayersByRankType(pb::BCR_LOCAL)->size(), 1u);
    EXPECT_FALSE(arena_.GetPlayersByRankType(pb::BCR_ALL));
    // The zone answer gave 400 for player 7, yet 900 from the local ranking is what BCRankPower
    // returns.
    EXPECT_EQ(arena_.BCRankPower(arena_.GetPlayersByRankType(pb::BCR_ZONE)->at(0)), 900);
}

TEST_F(ArenaTest, RecordsAreKeptNewestFirstOnceTheyWereFetched) {
    // A record that arrives before the list was fetched is not kept, so Record stays null and does
    // not pass for a complete list.
    server_.Send<pb::S2CNotifyBCRecordAdd>("player { time: 9 }");
    EXPECT_FALSE(arena_.Record);
    server_.Send<pb::ResBCFightRecords>("players { time: 1 } players { time: 3 }");
    // Time 2 belongs between the fetched 3 and 1, so the order comes from the times and not from
    // the arrival.
    server_.Send<pb::S2CNotifyBCRecordAdd>("player { time: 2 }");
    ASSERT_EQ(arena_.Record->size(), 3u);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(arena_.Record->at(i).time(), 3 - i);
}

TEST_F(ArenaTest, TheTypeOfAFightDecidesHowItIsShown) {
    std::string shown;
    screens::enterArenaReplay.Set([&] { shown += "replay "; });
    screens::openSinglePvpOver.Set([&] { shown += "result "; });
    // None of these types may change the player's own rank, although they are won and carry rank
    // 9.
    for (const int type : {2, 3, 4})
        server_.Send<pb::S2CNotifySinglePvpBattle>(fmt::format("type: {} win: true balance {{ local_rank: 9 }}", type));
    // A lost fight of type 1 leaves the rank alone as well; only the won one below sets it to 4.
    server_.Send<pb::S2CNotifySinglePvpBattle>("type: 1 win: false balance { local_rank: 9 }");
    EXPECT_EQ(arena_.BCInfo.rank(), 0);
    server_.Send<pb::S2CNotifySinglePvpBattle>("type: 1 win: true balance { local_rank: 4 }");
    EXPECT_EQ(arena_.BCInfo.rank(), 4);
    EXPECT_EQ(shown, "result replay replay ");
    EXPECT_EQ(ModelManager::Instance().FightSource, pb::BATTLE_CLOUD);
}

TEST_F(ArenaTest, TheReplayKnowsWhoJoinsEachLane) {
    screens::enterArenaReplay.Set([] {});
    using Lanes = SinglePvpDataBord::ByLane<int>;
    // An earlier fight whose card 9 must not be found any more once the next message has replaced
    // it.
    server_.Send<pb::S2CNotifySinglePvpBattle>("type: 1 atker { line { index: 2 unit { card_id: 9 } } }");
    // Lanes 5 and 7 do not exist and must be skipped without harm to the valid ones.
    server_.Send<pb::S2CNotifySinglePvpBattle>(R"(type: 1
        atker { line { index: 0 unit { card_id: 1 } unit { card_id: 2 } unit { card_id: 3 } } line { index: 5 } }
        defer { line { index: 1 unit { card_id: 4 } } }
        turn { atker { line { index: 0 position { card_id: 1 } position { card_id: 2 } } dead_cards: 1 }
               defer { line { index: 1 position { card_id: 4 hp: 2500 } } line { index: 7 position {} } } }
        turn { atker { line { index: 0 position { card_id: 2 } position { card_id: 3 } position { card_id: 8 } } }
               defer { line { index: 1 position { card_id: 4 } } } })");
    // Counts the attacker's three units; the defender's single one is not included.
    EXPECT_EQ(replay_.InitFightCardCount(), 3);
    EXPECT_FALSE(replay_.GetCardInfoByCardID(eCamp::Player, 2, 9));
    EXPECT_EQ(replay_.GetCurrTurnFightCardHp(eCamp::Enemy, 0), (Lanes{0, 2500, 0}));
    EXPECT_EQ(replay_.GetChangeCard(eCamp::Player, 0), Lanes{});
    // Lane 0 goes from cards 1 and 2 to cards 2, 3 and 8. Card 3 is the newcomer; card 8 is not
    // reported, and no unit of the lane lists it.
    EXPECT_EQ(replay_.GetChangeCard(eCamp::Player, 1), (Lanes{3, 0, 0}));
    EXPECT_EQ(replay_.GetChangeCard(eCamp::Enemy, 1), Lanes{});
    // The fight has turns 0 and 1, so asking for turn 2 gives an empty result.
    EXPECT_TRUE(replay_.GetTurnFightCard(eCamp::Player, 2).empty());
    replay_.Release();
    EXPECT_TRUE(replay_.GetTurnDeadCard(eCamp::Player, 0).empty());
}

} // namespace
} // namespace game
