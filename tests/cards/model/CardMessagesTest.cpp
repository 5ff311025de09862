/*
 * Checks how messages of the server change the collection: cards, skins, likings, waiting cards
 * and grain prints. Own plays the log-in, later messages change single entries, and the tests
 * compare the state of CardManager, the events and the toasts. For upgrades the order matters: the
 * request keeps the old values, a notification changes the card, and the answer then reports both.
 */
#include "cards/model/CardRequestDispatcher.h"
#include "cards/model/CollectionTest.h"
#include "common/model/Screens.h"
#include "proto/grain_prints.pb.h"

namespace game {
namespace {

class CardMessages : public CollectionTest {
protected:
    static CardRequestDispatcher& Requests() { return CardRequestDispatcher::Instance(); }
};

TEST_F(CardMessages, WhatIsUnknownOrRepeatedCostsOnlyItsEntry) {
    // Card 77 and skin 99 are in no table, and box index 6 lies beyond the six slots 0 to 5. Each
    // is skipped by itself, so card 2 still gets item 6 in its last slot and skin 11 is still
    // owned.
    Own(CardText(1, 77) + CardText(2, 1, 1, "boxs { index: 6 item_id: 5 } boxs { index: 5 item_id: 6 }") +
        "card_skins: [99, 11] liking { card_id: 77 } temp_backs { card_id: 77 num: 1 }");
    const auto held = CardOf(2);
    EXPECT_EQ(held->Gps, (std::array<std::int64_t, 6>{0, 0, 0, 0, 0, 6}));
    EXPECT_EQ(Cards().SkinsOf(1), Ints{11});
    EXPECT_TRUE(Cards().TempCards().empty());

    // Uid 2 is already there, so its object is updated in place: the pointer held from before sees
    // level 3, and the card is not counted twice.
    server_.Send<pb::S2CNotifyAddCard>(CardText(2, 1, 3) + CardText(3, 2));
    EXPECT_EQ(UidsOf(Cards().AllCards()), (Uids{2, 3}));
    EXPECT_EQ(held->Level, 3);
    EXPECT_EQ(Cards().CountOf(1), 1);

    // The log-in above has logged its own complaints, so the log is emptied first. After that,
    // each of the five messages about something unknown has to leave exactly one line.
    TakeLog();
    server_.Send<pb::S2CNotifyCardBreak>("uid: 9 break_lv: 1");
    server_.Send<pb::S2CNotifyFettersLvChange>("uid: 9");
    server_.Send<pb::ResLockCard>("uid: 9");
    server_.Send<pb::ResCardReset>("uid: 9");
    server_.Send<pb::ResStrengthenCardSkill>("uid: 2 card { skill_id: 99 }");
    EXPECT_EQ(std::ranges::count(TakeLog(), '\n'), 5);
}

TEST_F(CardMessages, AReconnectReplacesTheCardsAndKeepsTheSortOrder) {
    Own(CardText(1, 1) + "card_skins: 11 temp_backs { card_id: 1 num: 2 } liking { card_id: 1 liking_lv: 2 }");
    Cards().SetCompare("list", CompareType::CARD_RANK_COMPARE, true);
    Own(CardText(2, 2));
    EXPECT_EQ(UidsOf(Cards().AllCards()), Uids{2});
    EXPECT_FALSE(CardOf(1) || Cards().ExitCard(1) || Cards().CardHasSkin(1, 11) || !Cards().TempCards().empty());
    EXPECT_EQ(Cards().GetCardLiking(1).LikingLv, 0);
    // The arguments are only the defaults for a list without a stored order. Reverse is true here
    // because the order set before the second log-in is still known.
    EXPECT_TRUE(Cards().GetCompare("list", CompareType::CARD_LEVEL_COMPARE, false).Reverse);
}

TEST_F(CardMessages, ANewCardIsThePartnerOfThoseThatAreThere) {
    Own(CardText(1, 1));
    server_.Send<pb::S2CNotifyAddCard>(CardText(2, 2, 2));
    // Card 1 has 600 AP at level 1. A partner of level 2 adds 40, raised by the 0.25 that quality
    // 5 has at fetter level 0, so 50 in all. The bonus has to be worked out anew when the partner
    // arrives, not only at log-in.
    EXPECT_EQ(CardOf(1)->Pro().Get(pb::AP), 650);
    EXPECT_TRUE(Cards().CardLikings().Contains(2));
}

// Of several copies exactly one is the carrier. A locked copy goes before the others, then the
// higher fetter level decides, then the strength, and at last the lower uid. The steps below
// change one of these at a time.
TEST_F(CardMessages, OneCopyCarriesTheFetters) {
    const auto carrier = [] {
        const auto& all = Cards().AllCards();
        return (*std::ranges::find_if(all, [](const auto& card) { return Cards().IsMaxFetterCard(*card); }))->Uid;
    };
    Own(CardText(4, 1) + CardText(3, 1) + CardText(2, 1, 3) + CardText(1, 1));
    EXPECT_EQ(carrier(), 2) << "the strongest";
    server_.Send<pb::S2CNotifyCardLvExpChange>("uid: 4 level: 4");
    EXPECT_EQ(carrier(), 4) << "stronger after a fight";
    // The reset takes uid 4 back to the level of the others, and with uid 2 gone nothing but the
    // uid is left to decide.
    server_.Send<pb::ResCardReset>("uid: 4");
    server_.Send<pb::S2CNotifyDeleteCard>("uids: 2");
    EXPECT_EQ(carrier(), 1) << "the lowest uid";
    server_.Send<pb::S2CNotifyFettersLvChange>("uid: 3 fetters_lv: 1");
    EXPECT_EQ(carrier(), 3);
    server_.Send<pb::ResLockCard>("uid: 4 locked: true");
    EXPECT_EQ(carrier(), 4);
}

TEST_F(CardMessages, OnlyMoreWaitingCardsAreWorthAToast) {
    Own("temp_backs { card_id: 1 num: 3 }");
    const auto& changes = Hear(SharedEventMsg::TEMP_CARD_CHANGE);
    // A num is the new total and not a difference: card 2 rises from 0 to 2, while card 1 falls
    // from 3 to 1. Only the rise gives the toast.
    server_.Send<pb::S2CNotifyTempCardChange>("temp_card { card_id: 2 num: 2 } temp_card { card_id: 1 num: 1 }");
    ExpectToasts({"CARD_BOX_FULL_INTO_TEMP_CARDLIST"});
    // A num of 0 removes an entry, and for card 3, which was not waiting, it adds none. There is
    // one event for each message, however many cards it names.
    server_.Send<pb::S2CNotifyTempCardChange>(
        "temp_card { card_id: 1 } temp_card { card_id: 3 } temp_card { card_id: 2 num: 1 }");
    ExpectToasts({});
    EXPECT_EQ(Cards().TempCards(), (std::vector<TempCard>{{2, 1}}));
    EXPECT_EQ(changes.size(), 2u);
}

TEST_F(CardMessages, GiftsBringTheRewardsOfEveryLevelPassed) {
    Own(CardText(1, 1));
    const auto& changes = Hear<LikingChangeData>(SharedEventMsg::CardLikingChangeUI);
    const auto& upgrades = Hear<CardLikingUpgrade>(SharedEventMsg::CARD_LIKING_LEVEL_UP_SUCCESS_RETURN);
    // The attributes of this moment go along with the request, since the card has already changed
    // when the answer comes.
    Requests().ReqLikingLevelUp(1, {FakeServer::Parse<pb::MsgLessItemInfo>("item_uid: 5 num: 2")}, CardOf(1)->Pro());
    EXPECT_EQ(server_.Take<pb::ReqLikingLevelUp>().item(0).num(), 2);
    server_.Send<pb::S2CNotifyCardLikingLvExpChange>("card_id: 1 level: 2 exp: 31");
    server_.Send<pb::ResLikingLevelUp>();

    EXPECT_EQ(changes, (std::vector<LikingChangeData>{{31, 2, 0}}));
    ASSERT_EQ(upgrades.size(), 1u);
    // The liking rises from 0 to 2 in one step, so the awards of both levels are added up: 5 + 7 =
    // 12 of currency 3.
    EXPECT_EQ(upgrades[0].reward, Resource().AddSpecail(3, 12));
    EXPECT_EQ(upgrades[0].oldCardProBox.Get(pb::MaxHP), 1000);
    // The attributes of a liking level are totals. Level 2 gives 1000 + 300, without the 100 of
    // level 1 on top.
    EXPECT_EQ(CardOf(1)->Pro().Get(pb::MaxHP), 1300);
    server_.Send<pb::S2CNotifyAddCard>(CardText(2, 1));
    EXPECT_EQ(Cards().GetCardLiking(1).LikingLv, 2) << "all copies share it";
}

TEST_F(CardMessages, AnUpgradeTellsTheLevelsBeforeAndAfter) {
    Own(CardText(1, 1));
    const auto& fetters = Hear<CardUpgrade>(SharedEventMsg::CARD_FETTER_UP_RESULT_SUCCESS);
    Requests().ReqCardFettersLevelUp(1, {7, 8}, CardOf(1)->Pro());
    EXPECT_EQ(server_.Take<pb::ReqCardFettersLevelUp>().card_ids_size(), 2);
    // The notification has to come before the answer, because the answer itself carries no level
    // and nowLv can only come from the changed card.
    server_.Send<pb::S2CNotifyFettersLvChange>("uid: 1 fetters_lv: 1");
    server_.Send<pb::ResCardFettersLevelUp>();
    EXPECT_EQ(std::pair(fetters.at(0).oldLv, fetters.at(0).nowLv), std::pair(0, 1));
    EXPECT_EQ(CardOf(1)->Pro().Get(pb::AP), 750);

    const auto& breaks = Hear<CardUpgrade>(SharedEventMsg::Card_BREAK_UP_RETURN_SUCCESS);
    Requests().ReqBreakCard(1, 0, CardOf(1)->Pro());
    // The refusal shows its toast but raises no success event, and the request stays open, so that
    // the later answer still completes it.
    server_.Send<pb::ResBreakCard>("result: 4");
    ExpectToasts({"UI_Resource_Not_Enough"});
    server_.Send<pb::S2CNotifyCardBreak>("uid: 1 break_lv: 1");
    server_.Send<pb::ResBreakCard>();
    ASSERT_EQ(breaks.size(), 1u);
    EXPECT_EQ(breaks[0].nowLv, 1);
}

TEST_F(CardMessages, AResetCardIsAsGoodAsNew) {
    Own(CardText(1, 1, 3, "exp: 200 break_lv: 1"));
    EXPECT_TRUE(CardManager::Train(*CardOf(1)));
    // The message carries only the uid, so the client has to put the values of a new card back by
    // itself.
    server_.Send<pb::ResCardReset>("uid: 1");
    EXPECT_FALSE(CardManager::Train(*CardOf(1)));
    EXPECT_EQ(CardOf(1)->BreakLv, 0);
}

TEST_F(CardMessages, TheTablesShowTheSkinThatWasChosen) {
    Ints presented;
    screens::showNewSkins.Set([&](const Ints& skins) { presented = skins; });
    Own("liking { card_id: 1 }");
    // Skin 99 has no row and is left out of what is presented, without holding back skin 11.
    server_.Send<pb::S2CNotifyAddCardSkin>("card_skin_id: [99, 11]");
    EXPECT_EQ(presented, Ints{11});
    const auto* row = CardCSVData::Instance().Lookup(1);
    EXPECT_EQ(row->Info()->ID, 10);
    server_.Send<pb::ResSetCardSkin>("card_skin_id: 11");
    EXPECT_EQ(row->Info()->ID, 11);
    Own("liking { card_id: 1 card_skin_id: 11 }");
    EXPECT_EQ(row->Info()->ID, 11) << "also after the next log-in";
}

TEST_F(CardMessages, AGrainPrintLiesInOneCardOnly) {
    server_.Send<pb::S2CNotifyItemInit>("info { uid: 70 def_id: 901 num: 1 }");
    Own(CardText(1, 1) + CardText(2, 1));
    const auto print = Bag().GetGrainPrint(70);
    EXPECT_TRUE(CardOf(1)->CanGrainPrint());
    // Position 3 is slot 2 of Gps. Moving the print to card 2 has to clear the slot of card 1, and
    // the repeated answer must not take the print out again.
    for (const int uid : {1, 2, 2})
        server_.Send<pb::ResInalyGrainPrint>(fmt::format("card_uid: {} position: 3 item_uid: 70", uid));
    EXPECT_EQ(std::tuple(CardOf(1)->Gps[2], CardOf(2)->Gps[2], print->CardId), std::tuple(0, 70, 2));
    EXPECT_FALSE(CardOf(1)->CanGrainPrint());

    // Positions run from 1 to 6. Both 7 and 0 are ignored without a toast, so the one toast
    // belongs to the result 3.
    server_.Send<pb::ResInalyGrainPrint>("card_uid: 1 position: 7 item_uid: 70");
    server_.Send<pb::ResUnloadGrainPrint>("card_uid: 2 position: 0");
    server_.Send<pb::ResUnloadGrainPrint>("result: 3");
    ExpectToasts({"HAVE_NONE_GRAIN_PRINT"});
    EXPECT_EQ(print->CardId, 2);
    server_.Send<pb::ResUnloadGrainPrint>("card_uid: 2 position: 3");
    EXPECT_EQ(std::pair(CardOf(2)->Gps[2], print->CardId), std::pair(0L, 0L));

    server_.Send<pb::ResInalyGrainPrint>("card_uid: 2 position: 3 item_uid: 70");
    server_.Send<pb::S2CNotifyDeleteCard>("uids: 2");
    EXPECT_EQ(print->CardId, 0) << "a card that is used up leaves it";
}

} // namespace
} // namespace game
