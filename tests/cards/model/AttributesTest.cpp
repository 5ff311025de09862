/*
 * Checks how a card's attributes and power are put together from its level, break, fetters,
 * liking, skins, grain prints, skills and talents. Cards are set up from message text, changed by
 * further server messages and then read back through CardOf(). The other tests look at previews,
 * which must leave the card as it is, at cards lent by others, and at how values are shown and
 * passed on to the player's side.
 */
#include "cards/model/AssistCard.h"
#include "cards/model/CollectionTest.h"
#include "common/model/Screens.h"
#include "proto/assist.pb.h"
#include "proto/grain_prints.pb.h"
#include "shop/model/TalentManager.h"

namespace game {
namespace {

class CardAttributes : public CollectionTest {
protected:
    /// After the message, card 1 has another power than before, and the right one.
    template <class Message>
    void ExpectNewPower(const char* text) {
        const int before = CardOf(1)->GetPower();
        server_.Send<Message>(text);
        EXPECT_NE(CardOf(1)->GetPower(), before) << text;
        // A power that has changed may still miss a part of the change, so it also has to match
        // the one from StrengthenPower().
        EXPECT_EQ(CardOf(1)->GetPower(), CardOf(1)->StrengthenPower()) << text;
    }
};

TEST_F(CardAttributes, EverySourceCountsInItsPlace) {
    TalentManager::Instance().CardBox.Set(pb::AP, 4);
    server_.Send<pb::S2CNotifyItemInit>("info { uid: 70 def_id: 901 num: 1 grainprint { level: 1 star: 2 } }");
    // Skin 11 is listed twice but adds its 6 to AP once, as the sum below shows.
    Own(CardText(1, 1, 2,
                 "fetters_lv: 1 break_lv: 1 boxs { index: 2 item_id: 70 } skills { skill_id: 11 skill_lv: 2 } skills { "
                 "skill_id: 12 skill_lv: 1 }") +
        CardText(2, 2, 3) + "liking { card_id: 1 liking_lv: 1 } card_skins: [10, 11, 11]");

    // The level times the fetter level, liking, the break twice, then skin, grain print, fetters and talent.
    const Card& card = *CardOf(1);
    // In numbers, MaxHP is 3000 + 100 + 400 + 150 = 3650, AP is 1500 + 10 + 60 + 6 + 60 + 4 = 1640
    // and DP is 133.
    EXPECT_EQ(card.Pro().Get(pb::MaxHP), 2000 * 1.5 + 100 + 2 * 200 + 80 * 1.25 * 1.5);
    EXPECT_EQ(card.Pro().Get(pb::AP), 1200 * 1.25 + 10 + 2 * 30 + 6 + 40 * 1.5 + 4);
    EXPECT_EQ(card.Pro().Get(pb::DP), 100 + 1 + 2 * 10 + 4 + 8);
    EXPECT_FLOAT_EQ(card.Pro().Get(pb::Hit), 0.025);
    EXPECT_FLOAT_EQ(card.Pro().Get(pb::NerfResist), 0.05);
    EXPECT_EQ(card.Pro().Get(pb::APP), 0);
    EXPECT_EQ(card.FettersUp(), 0.5);
    EXPECT_EQ(Card::FetterUp(card, 1), 0.25) << "the partner is at fetter level 0";
    // 365 is a tenth of MaxHP and 266 is twice DP. The sum of about 906.83 times 1.5 gives
    // 1360.25, hence 1361.
    EXPECT_EQ(card.GetPower(), 1361) << "(365 + 1640 / 6 + 266 + 2.5) * 1.5, rounded up";
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(CardAttributes, PowerFollowsAllThatItStandsOn) {
    // An empty function takes the place of the screen for new skins, as a skin is added below.
    screens::showNewSkins.Set([](const Ints&) {});
    server_.Send<pb::S2CNotifyItemInit>("info { uid: 70 def_id: 901 num: 1 grainprint { level: 1 } }");
    Own(CardText(1, 1));
    ExpectNewPower<pb::S2CNotifyCardLvExpChange>("uid: 1 level: 2 exp: 0");
    ExpectNewPower<pb::S2CNotifyCardBreak>("uid: 1 break_lv: 1");
    ExpectNewPower<pb::S2CNotifyFettersLvChange>("uid: 1 fetters_lv: 1");
    ExpectNewPower<pb::S2CNotifyCardLikingLvExpChange>("card_id: 1 level: 1 exp: 10");
    ExpectNewPower<pb::S2CNotifyAddCardSkin>("card_skin_id: 11");
    ExpectNewPower<pb::S2CNotifyAddCard>(CardText(2, 2, 4).c_str());
    ExpectNewPower<pb::S2CNotifyCardLvExpChange>("uid: 2 level: 2 exp: 0");
    ExpectNewPower<pb::S2CNotifyDeleteCard>("uids: 2");
    // The order of these steps matters. The grain print has to be on the card before its star can
    // change the power, and the reset comes last, when there are raised values to take back.
    ExpectNewPower<pb::ResInalyGrainPrint>("card_uid: 1 item_uid: 70 position: 3");
    ExpectNewPower<pb::S2CNotifyGPStarChange>("item_uid: 70 star: 2");
    ExpectNewPower<pb::ResUnloadGrainPrint>("card_uid: 1 position: 3");
    ExpectNewPower<pb::ResStrengthenCardSkill>("uid: 1 card { skill_id: 11 skill_lv: 1 }");
    ExpectNewPower<pb::ResCardReset>("uid: 1");
}

TEST_F(CardAttributes, ACardAtAnUnknownLevelHasNone) {
    Own(CardText(1, 1, 99) + CardText(2, 1));
    // The unknown level is logged and costs card 1 its power, but card 2 keeps the 300 of its
    // first level.
    EXPECT_EQ(CardOf(1)->GetPower(), 0);
    EXPECT_EQ(CardOf(2)->GetPower(), 300);
    EXPECT_NE(TakeLog(), "");
}

TEST_F(CardAttributes, APreviewLeavesOutThePartnerThatIsUsedUp) {
    // AP is now 600 + 100 = 700, with the better partner counting. The preview of level 3 leaves
    // out uid 2 and falls back on uid 3, so it shows 1100 + 50 = 1150.
    Own(CardText(1, 1) + CardText(2, 2, 4, "create_time: 1") + CardText(3, 2, 2, "create_time: 2"));
    const Card& preview = *CardOf(1);
    // The partner at level 4 gives 80 * 1.25, the one at level 2 half of that.
    EXPECT_EQ(preview.RefreshPro(3, 0, false, {.exceptCards = {2}}),
              (ProAttributes{
                  {pb::MaxHP, "1,000", "2,000", true}, {pb::AP, "700", "1,150", true}, {pb::DP, "50", "100", true}}));
    EXPECT_EQ(preview.RefreshPro(1, 0, true)[1], (ProAttribute{pb::AP, "700", "700", false}));
    // Both previews were worked out on the card itself and must not have left any trace in it.
    EXPECT_EQ(CardOf(1)->Pro().Get(pb::AP), 700);
}

TEST_F(CardAttributes, TheFetterPreviewShowsTheFettersAlone) {
    Own(CardText(1, 1, 2));
    const Card& preview = *CardOf(1);
    EXPECT_EQ(preview.RefreshFettersPro(1)[0], (ProAttribute{pb::MaxHP, "80", "125", true}));
    EXPECT_EQ(preview.RefreshFettersPro(9)[0].UpVal, "80") << "above the last level, the card's own counts";
}

TEST_F(CardAttributes, AFetterSlotRisesInSteps) {
    // Level 3 still stands on step 2 and looks ahead to 4. At 4 no further step follows, and
    // levels 1 and 5 as well as position 9 give 0.
    for (const auto [level, step, next] : {std::array{1, 0, 0}, {2, 2, 4}, {3, 2, 4}, {4, 4, 0}, {5, 0, 0}}) {
        EXPECT_EQ(Card::FetterPositionLevel(level, 1), step) << level;
        EXPECT_EQ(Card::FetterPositionNextLevel(level, 1), next) << level;
    }
    EXPECT_EQ(Card::FetterPositionLevel(2, 9), 0);
}

TEST_F(CardAttributes, ABorrowedCardHasItsLendersPartnersAndSkins) {
    // The borrower's own partner is at level 4 and would add 100 to AP. The lender's partner at
    // level 2 adds 50, and that is the one to count.
    Own(CardText(2, 2, 4) + "liking { card_id: 1 liking_lv: 2 }");
    auto offer = FakeServer::Parse<pb::MsgAssisFightBriefInfo>(
        "card_id: 1 level: 1 card_skin_id: 11 skill { skill_id: 11 skill_lv: 1 } "
        "fetter_cards { position: 1 level: 2 }");
    const auto card = AssistCard::From(offer);
    EXPECT_EQ(card->Pro().Get(pb::MaxHP), 1000);
    EXPECT_EQ(card->Pro().Get(pb::AP), 600 + 6 + 50);
    EXPECT_EQ(card->CardSkinId, 10);
    EXPECT_EQ(card->Power(), 155) << "half of 309.3";
    EXPECT_EQ(card->StrengthenPower(), 310) << "both skills of its row count, at level 1";
    offer.set_robot(4);
    EXPECT_EQ(AssistCard::From(offer)->StrengthenPower(), 310) << "a robot lends it";
}

TEST_F(CardAttributes, ValuesAreShownByTheirKind) {
    // Percentages are held in hundredths of a percent, so 1250 is 12.50 %. The last argument is
    // the number of decimals.
    EXPECT_EQ(ProUtil::ProToString(pb::Hit, 1250, 2), "12.50 %");
    EXPECT_EQ(ProUtil::ProToString(pb::BoostAtkEnhance, 500, 0), "5 %");
    EXPECT_EQ(ProUtil::ProToString(pb::AP, 1234567), "1,234,567");
    EXPECT_EQ(ProUtil::ProToString(pb::CurAp, 3), "3");
}

TEST_F(CardAttributes, ThePlayersSideTakesOnlyItsOwnAttributes) {
    CardProBox card;
    card.Merge({ProBox::ToBox("MaxHP,10;AP,20;DP,-5")});
    PlayerProBox side;
    side.Merge(card);
    // From the cards the side took MaxHP, but neither AP nor DP. From a plain box it is the other
    // way round for MaxHP: the 99 is ignored and 10 stays, while GoldDropAdd is taken.
    side.Merge(ProBox::ToBox("MaxHP,99;GoldDropAdd,7"));
    EXPECT_EQ(side.Get(pb::MaxHP), 10);
    EXPECT_EQ(side.Get(pb::AP), 0);
    EXPECT_EQ(side.Get(pb::DP), 0);
    EXPECT_EQ(side.Get(pb::GoldDropAdd), 7);
}

} // namespace
} // namespace game
