/*
 * Checks how possessions are paid, granted, stored and announced, along with the rules on levels,
 * stamina, talents, contests and conditions that feed on them. Each test logs in a new player or a
 * veteran, then acts through requests or by calling the server's functions directly. Afterwards it
 * compares the player's stored state with the messages pushed to the client. Where a direct call
 * comes first, an unrelated request follows before the pushes are read.
 */
#include "proto/dormitory.pb.h"
#include "proto/float_island.pb.h"
#include "proto/fort.pb.h"
#include "proto/guild.pb.h"
#include "proto/handbook.pb.h"
#include "proto/maze.pb.h"
#include "proto/sand_table.pb.h"
#include "proto/shop_mall.pb.h"
#include "proto/shops.pb.h"
#include "proto/skin_shop.pb.h"
#include "proto/system.pb.h"
#include "proto/talents.pb.h"
#include "server/RealmTest.h"
#include "server/services/Mailbox.h"
#include "server/services/Roles.h"
#include "tables/roles/Talent.h"

namespace server {
namespace {

using EconomyTest = RealmTest;

TEST_F(EconomyTest, ACostIsTakenWholeOrNotAtAll) {
    auto& player = LogIn();
    // Each entry is kind, id and amount, and semicolons join several. The second cost could pay
    // its 10 gold but asks for six of an item of which the player has five, so gold taken too
    // early would show as 4990. A negative amount must be refused too, or paying would add gold.
    for (const auto* cost : {"1,2,5001", "1,2,10;3,101,6", "3,102,1", "8,1,1", "10,1,1", "1,2,-5", "2,1001,1"}) {
        EXPECT_THROW(Pay(player, MiscUtil::ParseResource(cost), 7), Refusal) << cost;
        EXPECT_EQ(Amount(player, pb::SPECIAL_GOLD), 5000) << cost;
    }
    // Takes exactly all the gold and all five of item 101, whose stack is then removed, while item
    // 111 keeps one and is only reported as changed.
    Pay(player, MiscUtil::ParseResource("1,2,5000;3,101,5;3,111,1"), 7);
    Send<pb::ReqExtractCardInfo>();
    EXPECT_EQ(Last<pb::S2CNotifyPlayerSpecailChange>().currencies(0).num(), 0);
    EXPECT_EQ(Last<pb::S2CNotifyRemoveItem>().uid_size(), 1);
    EXPECT_EQ(Last<pb::S2CNotifyChangeItem>().info(0).num(), 1);
    EXPECT_FALSE(FindItemOfKind(player, 101));
}

TEST_F(EconomyTest, EveryKindOfRewardIsKeptAndPushed) {
    auto& player = LogIn();
    const auto reward = MiscUtil::ParseResource(
        "1,3,5;2,1017,2;3,101,1000;3,5001,2;3,6001,1;4,2,1;5,4,1;6,2,1;7,1,1;8,1,9;10,1,2;11,21017,1");
    // Grant returns what was really given, and converting that back must yield the same list, with
    // nothing lost, merged or replaced.
    EXPECT_EQ(ToResource(Grant(player, reward)), reward);
    Send<pb::ReqExtractCardInfo>();

    // A new player starts with 300 of this currency, and the first entry adds 5.
    EXPECT_EQ(Last<pb::S2CNotifyPlayerSpecailChange>().currencies(0).num(), 305);
    EXPECT_EQ(Last<pb::S2CNotifyAddCard>().card(1).skills_size(), 2);
    EXPECT_EQ(Last<pb::S2CNotifyAddCardLiking>().liking(0).card_skin_id(), 11017);
    // A stack holds 999. The player's 5 and the granted 1000 make 1005, so the old stack fills up
    // to 999 and a new one takes the remaining 6, which is the first item created.
    EXPECT_EQ(Last<pb::S2CNotifyChangeItem>().info(0).num(), 999);
    const auto created = All<pb::S2CNotifyCreateItem>();
    ASSERT_EQ(created.size(), 3u);
    EXPECT_EQ(created[0].info(0).num(), 6);
    // Equipment doesn't stack: two of item 5001 come as two entries in one message.
    EXPECT_TRUE(created[1].info(1).has_equip());
    EXPECT_EQ(created[2].info(0).grainprint().star(), 1);
    // From here the checks follow the reward's entries in order, from kind 4 on: "4,2,1" gives
    // role 2, "5,4,1" portrait 4, "8,1,9" nine of an activity's currency.
    EXPECT_EQ(Last<pb::S2CNotifyAddRole>().role().role_id(), 2);
    EXPECT_EQ(Last<pb::S2CNotifyAddHeadPortrait>().head_portrait_id(0), 4);
    EXPECT_EQ(Last<pb::S2CNotifyAddHeadFrame>().head_frame(0), 2);
    EXPECT_EQ(Last<pb::S2CNotifyAddExperience>().exp(0).exp_id(), 1);
    EXPECT_EQ(Last<pb::S2CNotifyActivityCurrencyChange>().num(), 9);
    EXPECT_EQ(Last<pb::S2CNotifyMarzeItemCreate>().items(0).num(), 2);
    EXPECT_EQ(Last<pb::S2CNotifyAddCardSkin>().card_skin_id(0), 21017);
    EXPECT_EQ(All<pb::S2CNotifyUnlockHandBookPartner>().size(), 2u);
    EXPECT_EQ(All<pb::S2CNotifyHandBookEquipOpenPart>().size(), 1u);
}

TEST_F(EconomyTest, OnlyCardsThatCanFightAreMetAndGrowFond) {
    auto& player = LogIn();
    // Both cards are granted in the same way, so only the cards' own data can make the difference.
    Grant(player, MiscUtil::ParseResource("2,1017,1;2,1091,1"));
    EXPECT_TRUE(FindLiking(player, 1017));
    EXPECT_FALSE(FindLiking(player, 1091));
}

TEST_F(EconomyTest, ASkinThatThePlayerHasIsSoldByNoShop) {
    auto& player = LogIn();
    // The money comes along with the skin so that neither shop can refuse for lack of it. The
    // refusals must then be due to the skin, and the 300 + 1000 diamonds must still be there at
    // the end.
    Grant(player, MiscUtil::ParseResource("1,3,1000;1,13,1000;11,21017,1"));
    Send<pb::ReqBuyShopMallGoods>("goods_id: 2001");
    EXPECT_EQ(Last<pb::ResBuyShopMallGoods>().result(), pb::ResBuyShopMallGoods::GOODS_IS_BUY);
    EXPECT_TRUE(Last<pb::S2CNotifyCardSkinGoodsChange>().goods().buy());
    Send<pb::ReqBuyShopGoods>("goods { goods_id: 404 num: 1 }");
    EXPECT_EQ(Last<pb::ResBuyShopGoods>().result(), pb::ResBuyShopGoods::GOODS_BUY_BEFORE);
    EXPECT_EQ(Amount(player, pb::SPECIAL_DIAMOND), 1300);
}

TEST_F(EconomyTest, CardsWaitBesideAFullBox) {
    auto& player = LogIn();
    // Leaves room for just one more card. Of the three given, one enters the box and two wait as a
    // single entry with a count, while the reward shown to the player still names all three.
    CardBox(player).set_box_num(5);
    Send<pb::C2SNotifyGm>(R"(gm: "give 2 1005 3")");
    EXPECT_EQ(Last<pb::S2CNotifyAddCard>().card_size(), 1);
    EXPECT_EQ(Last<pb::S2CNotifyTempCardChange>().temp_card(0).num(), 2);
    EXPECT_EQ(Last<pb::S2CNotifyCommonReward>().reward().cards(0).num(), 3);
    EXPECT_EQ(Last<pb::S2CNotifyCardRecruitList>().infos(0).card_id(), 1005);
    Grant(player, Gems(900));
    Send<pb::ReqExtractCard>("pool_id: 1 type: EXTRACT_TYPE_TEN");
    EXPECT_EQ(All<pb::S2CNotifyTempCardChange>().size(), 1u) << "the player is told of each";
}

TEST_F(EconomyTest, ACardThatIsUsedUpLeavesItsMazeTeam) {
    auto& player = LogIn();
    const auto used = FindCardOfKind(player, 1001)->uid(), kept = FindCardOfKind(player, 1002)->uid();
    Send<pb::ReqSetMarzeGroup>(
        fmt::format("group {{ index: 1 role_id: 0 card_uids: [{}, {}, 0, 0, 0, 0] }}", used, kept));
    RemoveCard(player, used);
    Send<pb::ReqExtractCardInfo>();
    // The used card's place turns to 0 and the kept card stays second, so places don't move up.
    // Comparing the whole text also catches any other change to the team.
    EXPECT_EQ(Last<pb::S2CNotifyMarzeGroupInfoChange>().ShortDebugString(),
              fmt::format("info {{ index: 1 role_id: 0 card_uids: 0 card_uids: {} card_uids: 0 card_uids: 0 "
                          "card_uids: 0 card_uids: 0 }}",
                          kept));
}

TEST_F(EconomyTest, AStarRewardThatFitsIntoItsStackNeedsNoRoomInTheBag) {
    auto& player = LogIn(kVeteran);
    constexpr int kTicket = 141;
    TakeItemsOfKind(player, kTicket, ItemCount(player, kTicket));
    // Set after the tickets are gone. Measured earlier, the size would include their stack, and
    // taking them would leave a free place.
    Bag(player).set_box_num(Bag(player).info_size());
    const auto claim = [this] {
        Send<pb::ReqReceiveSandTableStarReward>("area_id: 1001 star: 12");
        return Last<pb::ResReceiveSandTableStarReward>().result();
    };
    // The refused claim must not count as made, because the same one has to succeed below.
    EXPECT_EQ(claim(), pb::ResReceiveSandTableStarReward::SAND_TABLE_AREA_BOX_NUM_ENOUGH);
    // One ticket opens a stack, so the reward's single ticket needs no new place and brings the
    // count to 2.
    AddItems(player, kTicket, 1);
    EXPECT_EQ(claim(), pb::ResReceiveSandTableStarReward::SUCCESS);
    EXPECT_EQ(ItemCount(player, kTicket), 2);
}

TEST_F(EconomyTest, WhoLeavesHisGuildTakesWhatItsMembersGaveHim) {
    // The second argument only tells the compiler which request makes the player leave; a fresh
    // one is sent. The result is how many of item 101 were gained between asking for donations and
    // being out of the guild.
    const auto itemsAfter = [this]<class Leave>(Player& player, const Leave& /*request*/) {
        const int before = ItemCount(player, 101);
        Send<pb::ReqApplyDonateItem>("item_id: 101");
        Send<Leave>();
        EXPECT_FALSE(player.Get<pb::S2CNotifyGuildInfoInit>().has_mine());
        return ItemCount(player, 101) - before;
    };
    // Covers both ways out: the veteran dissolves his guild, the new player withdraws from one
    // that he has just joined.
    EXPECT_GT(itemsAfter(LogIn(kVeteran), pb::ReqGuildDismiss()), 0);
    auto& ann = LogIn();
    Send<pb::ReqDirectEnterGuild>("uid: 502");
    EXPECT_GT(itemsAfter(ann, pb::ReqWithdrawGuild()), 0);
}

TEST_F(EconomyTest, LevelsBringTheirRewardsAndOpenFeatures) {
    auto& player = LogIn();
    EXPECT_FALSE(Holds(Last<pb::S2CNotifyModelInit>().model_id(), pb::GUILD_MODEL));
    Send<pb::C2SNotifyGm>(R"(gm: "level 3")");
    // Rising from level 1 to 3 in one go is announced once, with the final level. The 300 starting
    // diamonds become 320, so the rewards of the levels passed add up to 20.
    ASSERT_EQ(All<pb::S2CNotifyPlayerLevelChange>().size(), 1u);
    EXPECT_EQ(Last<pb::S2CNotifyPlayerLevelChange>().level(), 3);
    EXPECT_EQ(Amount(player, pb::SPECIAL_DIAMOND), 320);
    const auto opened = Last<pb::S2CNotifyModelOpen>().model_id();
    EXPECT_TRUE(Holds(opened, pb::GUILD_MODEL) && Holds(opened, pb::DORMITORY_MODEL));
    EXPECT_FALSE(Holds(opened, pb::MARZE_MODEL));
}

TEST_F(EconomyTest, AWrongCommandChangesNothing) {
    auto& player = LogIn();
    // Comparing the whole saved state shows up even a command that is carried out in part before
    // it is rejected.
    const auto before = player.Save();
    for (const auto* command : {"", "dance", "gold", "gold x", "gold -5", "gold 1 2", "card 7", "give 4 99 1"}) {
        Send<pb::C2SNotifyGm>(fmt::format("gm: '{}'", command));
        EXPECT_EQ(player.Save(), before) << command;
    }
}

TEST_F(EconomyTest, StaminaComesBackUpToItsLimit) {
    auto& player = LogIn();
    // Pairs of how late the next point is and the stamina expected, always starting from 10. A
    // point due in a minute adds nothing, one a minute overdue adds 1, eleven minutes add 3, and a
    // very long wait stops at 60.
    for (const auto [minutesLate, stamina] : {std::pair{-1, 10}, {1, 11}, {11, 13}, {100'000, 60}}) {
        SetAmount(player, pb::SPECIAL_PHYSICAL, 10);
        Profile(player).set_next_physical_time(Now() - minutesLate * kMinute);
        Send<pb::ReqFlushPhysical>();
        EXPECT_EQ(Amount(player, pb::SPECIAL_PHYSICAL), stamina);
        const auto next = Last<pb::ResFlushPhysical>().next_flush_time();
        // At the limit no further point is due, which the answer expresses as -1 instead of a
        // time.
        EXPECT_TRUE(stamina < 60 ? next > Now() : next == -1) << next;
    }
}

TEST_F(EconomyTest, ThePowerOfLeadersFollowsTheTalents) {
    auto& player = LogIn(kVeteran);
    // Reads the stored role anew on each call, so it sees what the talent requests have changed.
    const auto power = [&player] { return Roles(player).role(0).power(); };
    const int untrained = power();
    const auto forLeaders = [](const auto& row) { return row.TalentType == pb::TALENT_ATK && row.UnitType == 2; };
    const auto& talent = *std::ranges::find_if(Rows<TalentCSVData>(), forLeaders);
    Send<pb::ReqActiveTalent>(fmt::format("type: TALENT_ATK id: {}", talent.ID));
    EXPECT_GT(power(), untrained);
    Send<pb::ReqResetTalent>("type: TALENT_ATK");
    // Must be exactly the first value: a reset that left a remainder would let the power grow with
    // each round of training.
    EXPECT_EQ(power(), untrained);
}

TEST_F(EconomyTest, APlaceInAContestPaysForWholeMinutesSpentThere) {
    auto& player = LogIn(kVeteran);
    // Moves the moments of the last payment back instead of the clock, which has the same effect
    // on the time owed and touches nothing else.
    const auto pass = [&player](std::int64_t time) {
        for (const auto* paid : {"fort.paid", "island.paid"}) player.Counter(paid) -= time;
    };
    // Asking for the ranks is what settles the time owed, after which the scores can be read.
    const auto paid = [&, this] {
        Send<pb::ReqFortRanks>("type: FORT_RANK_PLAYER");
        Send<pb::ReqFIRanks>("type: FI_RANK_PLAYER_LOCAL");
        return std::pair(player.Counter("fort.score") > 0, player.Counter("island.score") > 0);
    };
    // These 40 seconds lie before entering and must not count. If they did, the next 40 would make
    // 80 and already pay for a minute.
    for (const auto* before : {"fort.paid", "island.paid"}) player.Counter(before) = Now() - 40 * kSecond;
    Send<pb::ReqEnterFort>("fort_id: 2");
    Send<pb::ReqEnterFI>("fi_id: 2");
    pass(40 * kSecond);
    EXPECT_EQ(paid(), std::pair(false, false));
    // Now 80 seconds have been spent there, enough for one whole minute. This also fails if the
    // first check, which paid nothing, threw away its 40 seconds.
    pass(40 * kSecond);
    EXPECT_EQ(paid(), std::pair(true, true));
}

TEST_F(EconomyTest, WhatEndedWhileThePlayerWasAwayIsPaidOnce) {
    auto& player = LogIn(kVeteran);
    Send<pb::ReqEnterFort>("fort_id: 2");
    // Cleared so that the list below holds only what arrived during the absence.
    Mailbox(player).clear_mails();
    timeAhead += 40 * kDay;
    LogIn(kVeteran);
    // A multiset ignores the order but keeps duplicates, so a mail sent twice for the same event
    // fails the comparison.
    std::multiset<std::string> mails;
    for (const auto& mail : Mailbox(player).mails()) mails.insert(mail.title());
    EXPECT_EQ(mails, (std::multiset<std::string>{"The arena's season is over", "The fight for the forts",
                                                 "The guild fight is over", "Your guild at the forts"}));
    // A new round is already running, and the place held in the old one is not carried over into
    // it.
    const auto forts = Last<pb::S2CNotifyFortInit>();
    EXPECT_TRUE(forts.open() && forts.close_time() > Now()) << forts.ShortDebugString();
    EXPECT_EQ(forts.fort_id(), 0);
}

TEST_F(EconomyTest, ACardRisesNoFurtherThanItsBreakThroughAllows) {
    auto& player = LogIn();
    auto& card = *FindCardOfKind(player, 1001);
    AddCardExp(player, card, 1'000'000);
    EXPECT_EQ(card.level(), 10);
    card.set_break_lv(1);
    // The level stays at 10 although the cap has risen, so what was left of the first million was
    // not saved up. Only the next large amount lifts the card to the new cap of 15.
    AddCardExp(player, card, 1);
    EXPECT_EQ(card.level(), 10);
    AddCardExp(player, card, 1'000'000);
    EXPECT_EQ(card.level(), 15);
}

TEST_F(EconomyTest, ConditionsCountTheDeedsThatFitThem) {
    auto& player = LogIn();
    // These deeds are on record before any condition is built. The deed below equals the first but
    // is not reported, only handed to Advance.
    Report(player, pb::PASS_MISSION_COUNT, {2}, 4);
    Report(player, pb::PASS_MISSION, {1, 77});
    Report(player, pb::EXTRACT_CARD_COUNT, {1}, 10);
    const Deed win{pb::PASS_MISSION_COUNT, {2}, 4};
    // Start is the progress when a condition is taken on, afterWin the progress after the deed,
    // and met is judged from the record alone. In the first case, 0 accepts any kind of mission
    // and the four passes are capped at the target of 3. Counts of missions start at 0 despite the
    // record, whereas a single mission, the level and the draw history start from what is already
    // there.
    const struct {
        const char *type, *parameters;
        int start, afterWin;
        bool met;
    } cases[] = {{"PASS_MISSION_COUNT", "0,3", 0, 3, true},
                 {"PASS_MISSION_COUNT", "2;9", 0, 4, false},
                 {"PASS_MISSION_COUNT", "1,3", 0, 0, false},
                 {"PASS_MISSION", "1,77", 1, 1, true},
                 {"PASS_MISSION", "1,78,1", 0, 0, false},
                 {"PLAYER_TO_LEVEL", "5", 1, 1, false},
                 {"EXTRACT_CARD_COUNT_HISTORY", "30", 10, 10, false},
                 {"0", "0", 0, 0, true}};
    for (const auto& one : cases) {
        SCOPED_TRACE(fmt::format("{} {}", one.type, one.parameters));
        const Condition condition(one.type, one.parameters);
        EXPECT_EQ(condition.Start(player), one.start);
        EXPECT_EQ(condition.Advance(player, win, one.start), one.afterWin);
        EXPECT_EQ(condition.Met(player), one.met);
    }
}

} // namespace
} // namespace server
