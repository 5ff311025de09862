/*
 * Feeds server pushes to the player's data managers and checks the state, toasts, boxes and
 * callbacks that come of them. Messages written as protobuf text go in through server_, and the
 * results are read from singletons such as PlayerDataManager. Where the client has to answer, the
 * test takes its message back out of server_. Screens are replaced by lambdas that record their
 * calls, and time moves only when a test sets CurSystemTime or waits. Order matters within a test,
 * since each push builds on the state left by the one before.
 */
#include "ModelTest.h"
#include "battle/BattleDataBorad.h"
#include "battle/server/FightRequestDispatcher.h"
#include "common/model/Screens.h"
#include "player/model/AssistantList.h"
#include "player/model/MarqueeManager.h"
#include "player/model/MonthSignManager.h"
#include "player/model/NewPlayerBookManager.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "proto/battle.pb.h"
#include "proto/month_sign.pb.h"
#include "proto/system.pb.h"
#include "startup/scenes/GameSceneManager.h"
#include "tables/TableTest.h"

namespace game {
namespace {

class PlayerModelTest : public ModelTest {
protected:
    PlayerDataManager& me_ = PlayerDataManager::Instance();
};

TEST_F(PlayerModelTest, AnotherPlayersLogInLeavesNothingOfTheFirst) {
    // Currency 1 comes twice in one push, and the later entry replaces the earlier: the balance is
    // 4, not 2 + 4 = 6, so a price of 4 can be paid and one of 5 cannot.
    server_.Send<pb::S2CNotifyPlayerInit>(R"(specials { type: SPECIAL_GOLD num: 5 } head_frames: 3
        currency { currency_id: 1 num: 2 } currency { currency_id: 1 num: 4 }
        first_recharges { id: 1 status: FIRST_RECHARGE_RECIVED })");
    EXPECT_TRUE(me_.CheckEnough(Resource().AddSpecail(pb::SPECIAL_GOLD, 5).AddActivityCurrency(1, 4)));
    EXPECT_FALSE(me_.CheckEnough(Resource().AddSpecail(pb::SPECIAL_GOLD, 5).AddActivityCurrency(1, 5)));
    EXPECT_EQ(me_.GetResourceNum(pb::RESOURCE_SPECIAL, 99), 0);
    // Neither push so far names a player_id, so both count as the same player and the recharge
    // status survives a push that leaves it out. Only the differing id 2 below clears the old
    // data.
    server_.Send<pb::S2CNotifyPlayerInit>();
    EXPECT_EQ(me_.GetFirstRechargeStatuByCfgId(1), pb::FIRST_RECHARGE_RECIVED);

    server_.Send<pb::S2CNotifyPlayerInit>("player_id: 2");
    EXPECT_EQ(me_.GetSpecail(pb::SPECIAL_GOLD), 0);
    EXPECT_EQ(me_.GetActivityCurrency(1), 0);
    EXPECT_EQ(me_.GetFirstRechargeStatuByCfgId(1), 0);
    EXPECT_TRUE(me_.HeadFrames.empty());
}

TEST_F(PlayerModelTest, StaminaRemembersItsLastValueAndItsTimeOfRecovery) {
    // Both entries are applied in turn, so 7 is the value just before 990 and becomes the
    // remembered one. With 990 held, 9 is the last argument that is not full and 10 the first that
    // is.
    server_.Send<pb::S2CNotifyPlayerSpecailChange>(
        "currencies { type: SPECIAL_PHYSICAL num: 7 } currencies { type: SPECIAL_PHYSICAL num: 990 }");
    EXPECT_EQ(me_.oldPhysiclal, 7);
    EXPECT_FALSE(me_.PhyscialFull(9));
    EXPECT_TRUE(me_.PhyscialFull(10));

    int answered = 0;
    PlayerDataDispatcher::Instance().SendFlushPhysical([&] { ++answered; });
    server_.Send<pb::ResFlushPhysical>("result: 1 next_flush_time: 500");
    // This second answer carries no time and must leave the 500 in place. The two answers together
    // run the callback once.
    server_.Send<pb::ResFlushPhysical>();
    EXPECT_EQ(me_.PhysicalNextFlushTime, 500);
    EXPECT_EQ(answered, 1);
}

TEST_F(PlayerModelTest, ANewLevelIsAnnouncedOnlyOutsideAFight) {
    Ints announced;
    screens::openLevelUp.Set([&](int from, int to) { announced = {from, to}; });
    // Sets the starting point by hand, so that the first push reads as a rise from 2 to 4.
    me_.Level = 2;
    server_.Send<pb::S2CNotifyPlayerLevelChange>("level: 4");
    GameSceneManager::Instance().CurrentScene = SceneType::BATTLE;
    // Inside the battle scene the level still moves on, which is why LastLevel becomes 4, but the
    // recorded announcement stays at 2 to 4.
    server_.Send<pb::S2CNotifyPlayerLevelChange>("level: 5");
    EXPECT_EQ(announced, (Ints{2, 4}));
    EXPECT_EQ(me_.LastLevel, 4);

    EXPECT_EQ(me_.CanLevelUp(59), 2);
    EXPECT_EQ(me_.CanLevelUp(60), 3);
    EXPECT_EQ(me_.LevelProgress(2, 30), 0.25f);
    // At the highest level the bar is full even with 0 experience.
    EXPECT_EQ(me_.LevelProgress(me_.GetMax(), 0), 1);
}

TEST_F(PlayerModelTest, ClientAndServerSettleWhetherAFightIsOn) {
    FightRequestDispatcher::Join(DispatcherOrder::Fight);
    NetworkManager::Instance().ResetDispatcher();
    // No fight is running on the client, so it contradicts the server and clears its own flag.
    server_.Send<pb::S2CNotifyRoleInFight>("in: true");
    server_.Take<pb::C2SNotifyRoleNotInFight>();
    EXPECT_FALSE(me_.ServerFighting);

    // Now the client has a fight whose result was already sent. Hearing that the server still sees
    // a fight, it sends the result again; hearing that there is none, it shows a box without a
    // cancel button.
    Board().BattleEnd = false;
    Board().isSendBattleOver = true;
    server_.Send<pb::S2CNotifyRoleInFight>("in: true");
    server_.Take<pb::C2SNotifyBattleResult>();
    server_.Send<pb::S2CNotifyRoleInFight>("in: false");
    ASSERT_EQ(shown_.boxes.size(), 1u);
    EXPECT_FALSE(shown_.boxes[0].cancel);
}

TEST_F(PlayerModelTest, OnlyKnownAlertsSpeak) {
    for (const auto* type : {"PLAYER_BAG_IS_FULL", "SYSTEM_CLOSE", "MARZE_BUFF_GET", "MARZE_BUFF_GET params: 'x'"})
        server_.Send<pb::S2CNotifyAlert>(fmt::format("alert_type: {}", type));
    // Comparing the whole list proves the silence of the other three alerts, with and without
    // params.
    EXPECT_EQ(shown_.toasts, Strings{"Your bag is full."});
}

TEST_F(PlayerModelTest, AssistantsAreSortedByOneKeyAndThenTheOthers) {
    // The two cards carry the same 3 and 0, so ordering by liking needs a further key to put 1001
    // before 1005. The last numbers, 30, 10 and 20, explain the order by time: 1005, 1, 1001.
    const std::vector<ILiking> units{
        {pb::UNIT_TYPE_CARD, 1005, 3, 0, 30}, {pb::UNIT_TYPE_CARD, 1001, 3, 0, 10}, {pb::UNIT_TYPE_ROLE, 1, 1, 0, 20}};
    using enum CompareType;
    for (const auto& [order, ids] :
         std::vector<std::pair<CompareStruct, Ints>>{{{CARD_LIKING_COMPARE}, {1001, 1005, 1}},
                                                     {{CARD_RANK_COMPARE}, {1, 1001, 1005}},
                                                     {{CARD_GETTIME_COMPARE, true}, {1005, 1, 1001}},
                                                     {{CARD_LEVEL_COMPARE, true}, {1, 1001, 1005}}}) {
        // Sorts a fresh copy, so that no order profits from the one before it.
        auto sorted = units;
        AssistantList::AssistantListSort(sorted, order);
        EXPECT_EQ(Each(sorted, &ILiking::UnitId), ids);
    }
}

TEST_F(PlayerModelTest, ARepeatingAnnouncementKeepsItsTurnsAndEndsWithTheSession) {
    int woken = 0;
    screens::openMarquee.Set([&] { ++woken; });
    const std::string push = R"(marquees { uid: 1 type: MARZE_FOREVER params: ["60000", "1000", "900000", "0", "2"] }
                                marquees { uid: 2 type: MARZE_FOREVER params: "soon" })";
    server_.Send<pb::S2CNotifyMarquee>(push);
    // Sending the same push again must not double the turns. The entry whose params are no number
    // is never shown.
    server_.Send<pb::S2CNotifyMarquee>(push);
    auto& marquees = MarqueeManager::Instance();
    Ints shownAt;
    for (int second = 0; second <= 62; ++second) {
        me_.CurSystemTime = second * 1000;
        if (!marquees.TakeDue()) continue;
        shownAt.push_back(second);
        marquees.PutBack(1);
    }
    // The first round starts at 1 second and has its second turn at 6; the next round begins 60
    // seconds after the first, at 61.
    EXPECT_EQ(shownAt, (Ints{1, 6, 61}));

    me_.CurSystemTime = 200000;
    ASSERT_TRUE(marquees.TakeDue());
    // The announcement is removed while it is taken out for showing, and putting it back
    // afterwards must not revive it. The clock then moves on by 100 seconds, more than a round, so
    // a survivor would be due again.
    server_.Send<pb::S2CNotifyRemoveMarquee>("uid: 1");
    marquees.PutBack(1);
    me_.CurSystemTime = 300000;
    EXPECT_TRUE(marquees.ForeversNeed().empty());

    server_.Send<pb::S2CNotifyMarquee>(push);
    // Reset after the push, so that only the wake-up during the wait is counted. Once the models
    // are cleared, further waiting wakes nothing.
    woken = 0;
    player_.Wait(1);
    EXPECT_EQ(woken, 1);
    DataModelManager::Clear();
    player_.Wait(2);
    EXPECT_EQ(woken, 1);
}

TEST_F(PlayerModelTest, TheBookShowsItsDotWhileThereIsSomethingToDo) {
    auto& book = NewPlayerBookManager::Instance();
    EXPECT_FALSE(book.IsOpen());
    server_.Send<pb::S2CNotifyNewPlayerBookInit>(
        "close_time: 9 taps { tap_id: 1 open_time: -1 } puzzle { puzzle_id: 1 }");
    EXPECT_FALSE(book.HasRoeDot());
    server_.Send<pb::S2CNotifyPlayerSpecailChange>("currencies { type: SPECIAL_PUZZLE_VALUE num: 10 }");
    EXPECT_TRUE(book.HasRoeDot());
    server_.Send<pb::ResExchangeNewPlayerChip>("chip_id: 1");
    // The chip has been exchanged, and a finished task 9999 earns no dot, whereas 101 does.
    server_.Send<pb::S2CNotifyNewPlayerBookChange>("task { task_id: 9999 status: NEW_PLAYER_BOOK_COMPLETE }");
    EXPECT_FALSE(book.HasRoeDot());
    server_.Send<pb::S2CNotifyNewPlayerBookChange>("task { task_id: 101 status: NEW_PLAYER_BOOK_COMPLETE }");
    EXPECT_TRUE(book.HasRoeDot());
    EXPECT_FALSE(book.HasTaskComplete(77));
}

TEST_F(PlayerModelTest, OnlyASuccessSignsInForToday) {
    server_.Send<pb::ResMonthSign>("result: 3");
    EXPECT_FALSE(MonthSignManager::Instance().Reward);
    // An empty answer has the default result 0, which means success; the 3 above left Reward
    // unset.
    server_.Send<pb::ResMonthSign>();
    EXPECT_TRUE(MonthSignManager::Instance().Reward);
}

} // namespace
} // namespace game
