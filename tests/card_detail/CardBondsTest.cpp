// The tabs for fetters, liking and grain prints, and the pages that they lead to.
#include "UITest.h"
#include "WalkTest.h"
#include "card_detail/Open.h"
#include "card_detail/widgets/Carousel.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/Open.h"
#include "common/model/Screens.h"
#include "common/widgets/Com_Item.h"
#include "dormitory/widgets/Com_LikingUpMove.h"
#include "proto/dormitory.pb.h"
#include "proto/grain_prints.pb.h"
#include "roles/model/BackpackManager.h"
#include "server/Handler.h"
#include "server/services/Attributes.h"
#include "server/services/Fights.h"
#include "tables/cards/CardSkin.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

/// The veteran has four copies of this card of water, and three fetter cards.
constexpr int kSailor = 1001;
// Both are gifts for the liking page. A long hold uses up the second kind first and then goes on
// with the first kind.
constexpr int kTea = 121, kFineTea = 122;
// The water print is the one that is laid in and raised. The other three are material: the
// experience and epic prints for its level, the star print for its star.
constexpr int kWaterPrint = 6001, kEpicPrint = 6005, kExpPrint = 6007, kStarPrint = 6008;

// The lambda given to EnterCity changes the player on the server, and so do Keep and SetGold.
// Sailor, Liking and Owned read the managers of the client instead, so an expectation on them
// shows what has really arrived there.
class BondsWalk : public WalkTest {
protected:
    // The copy is a position in the manager's list and is looked up anew at each call. After a
    // card is removed or the client reconnects, the same number can therefore mean another object.
    // Too high a position throws.
    static CardPtr Sailor(int copy = 0) { return CardManager::Instance().GetCardByDefId(kSailor).at(copy); }
    static CardLiking Liking() { return CardManager::Instance().GetCardLiking(kSailor); }
    static int Owned(int itemId) { return BackpackManager::Instance().GetItemByDefIdNum(itemId); }

    // The card is opened by its Uid, so the copy only matters at this moment. The second of
    // waiting lets the page come in before the next tap needs its buttons.
    void OpenTab(CardInfoTapType tab, int copy = 0) {
        OpenCardInfo(Sailor(copy)->Uid, tab);
        Wait(1);
        Settle();
    }
    // This tap comes before any choice of material, since it brings up the list of copies and the
    // buttons that select from it.
    void TapSlot() { Tap("Tran_FetterCardList/Com_CardEntityStrengthen"); }
    /// Taps the first grain print of this kind in the list of the page on top.
    void TapPrint(int itemId) {
        // Only active items below the content of the top page are looked at, so a page underneath
        // with the same print can't be hit. The return leaves the loop at the first match; a print
        // with several copies is tapped once.
        for (const auto& icon : UIManagerEx::Instance()
                                    .GetTopUI()
                                    ->Owner()
                                    .FindBelow("Tran_Content")
                                    ->GetBelow<Com_Item>(Node::Which::Active))
            if (icon->Shown().Id == itemId) return Tap(Ref<Node>(icon->Owner()));
        // FAIL leaves only this helper. The test is marked as failed but goes on with its next
        // tap, so later failures may just follow from this one.
        FAIL() << "The list doesn't show " << itemId;
    }
    /// Leaves only so many of an item in the bag.
    static void Keep(server::Player& player, int itemId, int count) {
        // The surplus is what gets taken: with 5 in the bag and a count of 2, three go. The player
        // must own at least the count, and a count of 0 empties the bag of this kind.
        server::TakeItemsOfKind(player, itemId, server::ItemCount(player, itemId) - count);
    }
    static void SetGold(server::Player& player, int gold) { server::SetAmount(player, pb::SPECIAL_GOLD, gold); }
};

// The added copy gives the walk enough material for three levels besides the card that is raised.
TEST_F(BondsWalk, CopiesRaiseTheFetterLevelToTheTopAndALockedOneIsRefused) {
    std::int64_t locked = 0;
    EnterCity([&](server::Player& player) {
        // Zero stands for "none found yet", so just the first copy at level 1 is locked and its
        // uid remembered for the unlocking later.
        for (auto& card : *server::CardBox(player).mutable_card())
            if (card.def_id() == kSailor && card.level() == 1 && !locked) locked = card.uid(), card.set_locked(true);
        server::AddCards(player, kSailor);
    });
    OpenTab(CardInfoTapType::Fetter);
    EXPECT_EQ(TextOf("Txt_FetterUpGoldNum"), "200");
    const int power = Sailor()->GetPower();
    // The slot is still empty here, so the button only asks for a card.
    Tap("Tran_FetterUpEnsure");
    ExpectToast("UI_Please_Fetters_Card_Fill");
    TapSlot();
    Tap("List_Copies/Com_CardEntityStrengthen");
    ExpectToast("UI_BASE_CARD_LOCKED");
    // Turning to another tab and back ends the choosing that the locked copy interrupted, so that
    // the next attempt starts from the slot again.
    for (const char* tab : {"Skill", "Fetter"}) {
        Tap(fmt::format("Tran_tapsUIAni/{}", tab));
        Wait(1);
    }

    // One complete attempt: open the slot, let the page choose, accept the choice, ask for the
    // upgrade and confirm it in the tip. Each tap relies on what the one before it has opened.
    const auto raise = [this] {
        TapSlot();
        Tap("Tran_FetterAutoSelect");
        Tap("Tran_FetterEnsure");
        Tap("Tran_FetterUpEnsure");
        Tap("Page_FettersTip/Img_Sure");
    };
    // The automatic choice is not enough while a copy is locked, and the attempt ends in a toast.
    // The lock request then names the locked card and thereby unlocks it, after which the very
    // same taps succeed.
    raise();
    ExpectToast("UI_CARD_IS_LOCKED");
    CardRequestDispatcher::Instance().ReqLockCard(locked);
    // Each round uses up material and raises the level by one. The popup has to be closed before
    // the next round, because it lies above the slot.
    for (int level = 1; level <= 3; ++level) {
        raise();
        ExpectPage("Page_PopupWindow");
        EXPECT_EQ(Sailor()->FetterLv, level);
        UIManagerEx::Instance().closeUIInRoot("Page_PopupWindow");
        Settle();
    }
    // The third level is the top, and its bonus must also count in the power that was noted before
    // the first upgrade.
    EXPECT_EQ(TextOf("Txt_FetterValMax"), "Bond bonus 15%");
    EXPECT_GT(Sailor()->GetPower(), power);
}

TEST_F(BondsWalk, ARaisedCopyIsChosenOnlyAfterAQuestionAndGoldIsChecked) {
    EnterCity([](server::Player& player) {
        // One less than the 200 that the first fetter level costs, so the check is tested right at
        // its limit.
        SetGold(player, 199);
        server::FindCardOfKind(player, kSailor)->set_locked(false);
        // AddCards returns the uids of the new cards. The new copy gets a fetter level of its own,
        // which is enough to make the page ask before it is used up.
        server::FindCard(player, server::AddCards(player, kSailor).front())->set_fetters_lv(1);
    });
    OpenTab(CardInfoTapType::Fetter, 1);
    TapSlot();
    // The nodes are kept because the same entries are tapped again later, when the selection has
    // changed.
    const auto copies = player_.All("List_Copies/Com_CardEntityStrengthen");
    Tap(copies.back()); // at the first level, but with bonds
    ExpectPage("Page_Dialog");
    Tap(SayingKey("UI_CANCLE"));
    // This time the question is answered with yes, so the copy really lies in the slot when the
    // gold is checked.
    Tap(copies.front());
    ExpectPage("Page_Dialog");
    Tap(SayingKey("UI_OK"));
    Tap("Tran_FetterEnsure");
    Tap("Tran_FetterUpEnsure");
    Tap("Img_Sure");
    ExpectToast("UI_Gold_Not_Enough");
    // Nothing was sent, so the client itself has compared the price with the gold, and it did so
    // only after the confirmation.
    EXPECT_TRUE(Received<pb::ReqCardFettersLevelUp>().empty());

    TapSlot();
    Tap("Tran_FetterAutoSelect"); // drops the raised copy for a plain one
    // An earlier yes is not remembered: once the copy has been dropped, choosing it again brings
    // the question again.
    Tap(copies.front());
    ExpectPage("Page_Dialog");
}

TEST_F(BondsWalk, ACopyThatHasGoneDuringItsQuestionIsNotChosen) {
    EnterCity([](server::Player& player) { server::FindCardOfKind(player, kSailor)->set_locked(false); });
    OpenTab(CardInfoTapType::Fetter, 1);
    TapSlot();
    Tap("List_Copies/Com_CardEntityStrengthen");
    // The uid comes from the client, which still has the card, and the record is taken from the
    // server alone. Cutting the connection makes the client fetch the new records while the
    // question is still open.
    server::Erase(server::CardBox(OnServer()).mutable_card(), &pb::MsgCardInfo::uid, Sailor()->Uid);
    CutConnection();
    // The yes comes too late and must leave the slot empty. The upgrade button then gives the same
    // toast as if no card had ever been chosen.
    Tap(SayingKey("UI_OK"));
    Tap("Tran_FetterEnsure");
    Tap("Tran_FetterUpEnsure");
    ExpectToast("UI_Please_Fetters_Card_Fill");
}

TEST_F(BondsWalk, TheCircleShowsThePartnersOfEachCardAndLeavesItsAttributesAlone) {
    EnterCity();
    // This is a copy of the attributes, not a view of them. If the circle wrote its preview into
    // the card, the comparison below would fail.
    const CardProBox before = Sailor()->Pro();
    OpenFetters(Sailor()->Uid);
    Settle();
    EXPECT_TRUE(Sees("jiban1/Friend"));
    Tap("jiban1");
    // The tip names the partner, card 1002, and not the card for which the circle was opened.
    EXPECT_EQ(TextOf("Txt_nowLvName"), CardCSVData::Instance().Lookup(1002)->Name.Text());
    EXPECT_EQ(TextsOf("Tran_nextAttrList").back(), "+10");
    UIManagerEx::Instance().closeUIInRoot("Page_Tips");
    Tap("Com_FetterRelation/Tran_Lv");
    EXPECT_EQ(TextOf("Tran_Tips/Txt_Value"), "0%");
    EXPECT_EQ(Sailor()->Pro(), before);

    OpenFetters(CardManager::Instance().GetCardByDefId(1011).front()->Uid); // its friend is not owned
    Settle();
    Tap("jiban1");
    EXPECT_FALSE(IsOpen("Page_Tips"));
    // A partner who is not owned still has a place in the circle, marked as inactive, but a tap on
    // it opens no tip.
    EXPECT_EQ(Count("Img_NoActive"), 1);
}

// Client and server each work out the attributes and the skills of a card. This compares the two
// for the veteran's whole card box, so a bonus that only one side counts shows up as a difference.
TEST_F(BondsWalk, WhatACardGainsOnItsPagesCountsInFights) {
    EnterCity([](server::Player& player) {
        int raised = 0;
        // The remainder deals out the fetter levels 0, 1, 2, 3, 0 and so on, so cards at every
        // level from none to the top are compared.
        for (auto& card : *server::CardBox(player).mutable_card()) card.set_fetters_lv(raised++ % 4);
        for (const auto& skin : CardSkinCSVData::Instance().mDataInfoList()) server::AddSkin(player, skin.ID);
    });
    for (const auto& record : server::CardBox(OnServer()).card()) {
        const auto card = CardManager::Instance().GetCard(record.uid());
        const auto shown = Card::ProBoxCalc(*card, card->Level, Card::kOwnLiking);
        const auto fights = server::AttributesOf(OnServer(), record);
        // The sums are made with fractions on both sides, hence a small tolerance and no exact
        // comparison.
        for (const auto property : {pb::MaxHP, pb::AP, pb::DP})
            EXPECT_NEAR(fights.Get(property), shown.Get(property), 0.1) << card->DefId << " " << property;

        // A team of this one card is enough, since only the skills in its opening message of the
        // fight are of interest.
        server::Lineup team;
        team.role = server::Roles(OnServer()).role(0);
        team.Place({1, record, fights});
        const auto sent = server::BattleInitOf(3001, team);
        for (const auto& skill : sent.atker().cart_units(0).card_fighter().skill())
            for (const auto& [id, raise] : {std::pair{skill.skill_id(), skill.up().normal(0)},
                                            {skill.skill_id() + kBoostedOffset, skill.up().boost(0)}}) {
                // Each skill is checked twice, as its normal and as its boosted form, whose id
                // lies a fixed offset higher. Base, share and raise are added and shown as a
                // percentage: 1.0, 0.2 and 0.05 would give 125.
                const auto& row = *SkillCSVData::Instance().getInfoByID(CompositeKey(id, skill.level()));
                EXPECT_NEAR(100 * (row.MultiDmg + row.SkillP + raise),
                            CardManager::GetCardSkillEffect(card.get(), id).effect, 0.01)
                    << id;
            }
    }
}

TEST_F(BondsWalk, AGiftIsPreviewedAndItsNewLevelIsCelebratedAndRewarded) {
    EnterCity();
    OpenTab(CardInfoTapType::Liking);
    // The card has 40 of 150, and the gift brings 100.
    EXPECT_EQ(TextOf("Txt_NeedLiking"), "10 more to the next level");
    // A gift is already chosen when the tab opens, as the preview shows. This tap takes the choice
    // back, so the gift button has nothing to give; the same tap further down chooses it again.
    Tap("Com_GiftCell");
    Tap("Img_LikingGift");
    ExpectToast("UI_Please_Select_Material");

    Tap("Com_GiftCell");
    Tap("Img_LikingGift");
    Tap("Tran_LikingContine");
    ExpectPage("Page_LikingUp");
    Wait(1);
    EXPECT_EQ(TextOf("Page_LikingUp/Txt_Add"), "+15");
    Tap("Page_LikingUp");
    ExpectPage("Page_TaskReward");
    // 40 and 100 make 140, so exactly one gift was counted, and closing the two pages gave no
    // second one.
    EXPECT_EQ(Liking().LikingExp, 140);
}

TEST_F(BondsWalk, HoldingGathersOnePieceMoreThanTheGoldPaysAndNothingIsLost) {
    EnterCity([](server::Player& player) {
        Keep(player, kFineTea, 2);
        // This pays for two of the finer gifts at 50 and three of the plain ones at 10. The 9 left
        // over are one short of a fourth.
        SetGold(player, 2 * 50 + 3 * 10 + 9);
    });
    OpenTab(CardInfoTapType::Liking);
    // The first hold is refused by the server. The number on the cell must then return to 2,
    // because the pieces were only gathered on the page.
    Refuse<pb::ReqLikingLevelUp>(pb::ResLikingLevelUp::STRENTHEN_CARD_RESOURCE_NOT_ENOUGH);
    Hold("Img_LikingGift", 5);
    Wait(1);
    EXPECT_EQ(TextOf("Com_GiftCell/Txt_Num"), "2");

    const int tea = Owned(kTea), gold = server::Amount(OnServer(), pb::SPECIAL_GOLD);
    // Drops the toasts of the first hold, so that the two expected below belong to the second.
    TakeToasts();
    Hold("Img_LikingGift", 5);
    // The page says why it stops, and the server why it refuses.
    EXPECT_EQ(TakeToasts(), Strings(2, LocalizationManager::GetLocalString("UI_Gold_Not_Enough")));
    // The first hold has sent a request too, so the last one is taken. The size is asserted
    // because the items are read by position right after it.
    const auto asked = Received<pb::ReqLikingLevelUp>().back();
    ASSERT_EQ(asked.item_size(), 2);
    EXPECT_EQ(asked.item(0).num(), 2);
    // The last piece is one too many: what it costs counts only for the piece after it.
    EXPECT_EQ(asked.item(1).num(), 4);
    // Six pieces would cost 140, more than the 139 in hand. The server refuses the request as a
    // whole and takes neither gifts nor gold, not even for the pieces that could have been paid.
    EXPECT_EQ(Owned(kTea), tea);
    EXPECT_EQ(server::Amount(OnServer(), pb::SPECIAL_GOLD), gold);
}

TEST_F(BondsWalk, HoldingStopsAtTheHighestLevel) {
    EnterCity();
    OpenTab(CardInfoTapType::Liking);
    const int gifts = Owned(kFineTea);
    // The finger stays down until the level appears, so the toast comes from the hold itself and
    // not from letting go.
    player_.Down("Img_LikingGift");
    player_.WaitForText("Heart/Txt_LikingLv", "5");
    ExpectToast("UI_Card_Liking_Max_Level");
    player_.Up();
    Settle();
    EXPECT_EQ(Liking().LikingLv, 5);
    // Eight gifts reach the top level. A higher number would mean that the hold went on taking
    // pieces afterwards.
    EXPECT_EQ(Owned(kFineTea), gifts - 8);
}

TEST_F(BondsWalk, ARoleShowsTheSkillsThatItsLevelsUnlock) {
    EnterCity();
    int closed = 0, delayed = 0;
    // The first callback belongs to the closing of the page, the second to a delay that goes on
    // after the page has closed.
    OpenLikingUp(1, 2, 6, [&] { ++closed; }, [&] { ++delayed; }, 30);
    Wait(1);
    Settle();
    EXPECT_EQ(Count("Com_likingUnlock"), 2);
    EXPECT_TRUE(Sees(Saying("+1.60 %"))) << "the accuracy is a share";
    Tap("Page_LikingUp");
    EXPECT_EQ(std::pair(closed, delayed), std::pair(1, 0));
    Wait(30);
    EXPECT_EQ(delayed, 1);
}

TEST_F(BondsWalk, TheGainsOfSeveralUnitsAreListedBeforeTheirReward) {
    EnterCity();
    pb::ResBatchReciveDefendReward gains;
    for (const int unit : {1, kSailor}) {
        auto& gain = *gains.add_liking_reward();
        gain.set_unit_id(unit);
        gain.set_liking_val(12);
        // Only the card has gained a level, so of the two heads just one may carry the sign for
        // it.
        gain.set_upper(unit == kSailor);
    }
    *gains.mutable_reward() = server::ToMessage(server::Gold(5));
    screens::openCardsLikingUp(gains);
    Settle();
    EXPECT_EQ(Count("Com_CardLikingUpHead"), 2);
    EXPECT_EQ(Count("Com_CardLikingUpHead/Tran_LvUp"), 1);

    for (const int unit : {1, kSailor})
        LikingMoveController::Move(UIManagerEx::Instance().GetTopUI()->Owner(), unit, 7);
    // The texts rise and vanish within about a second. The short wait catches both of them on
    // their way, and the longer one after it finds them gone.
    player_.Wait(0.2);
    EXPECT_EQ(Count("Txt_LikingUp"), 2);
    Wait(1);
    EXPECT_EQ(Count("Txt_LikingUp"), 0);
    Tap("Page_DormitoryCardsLikingUp");
    ExpectPage("Page_TaskReward");
}

TEST_F(BondsWalk, AGrainPrintIsLaidInMovedToAnotherCardAndTakenOut) {
    // With a single print of this kind, the second inlay has to take the one that already lies in
    // the first card.
    EnterCity([](server::Player& player) { Keep(player, kWaterPrint, 1); });
    // Leaves off right after the button, since the outcome differs: a free print is laid in at
    // once, while one in use raises a question first.
    const auto inlay = [this](int copy) {
        OpenTab(CardInfoTapType::GrainPrint, copy);
        Tap("Tran_Holes/1");
        TapPrint(kWaterPrint);
        Tap("GO_Inaly");
    };
    const int power = Sailor()->GetPower();
    inlay(0);
    ExpectClosed("Page_GPInalyBag");
    EXPECT_GT(Sailor()->GetPower(), power);
    Tap("GO_Attributes");
    EXPECT_EQ(TextsOf("Tran_AttributeList").at(1), "8");
    Tap("Page_GrainPrintAttributeTip");

    inlay(1);
    Tap(SayingKey("UI_OK"));
    // Zero marks an empty hole, and hole 1 on the page is index 0 here. The print must leave the
    // first card as it enters the second.
    EXPECT_EQ(Sailor(0)->Gps[0], 0);
    EXPECT_NE(Sailor(1)->Gps[0], 0);
    Tap("Tran_Holes/1");
    Tap("GO_Unlay");
    // With its only print gone, the card has no sum of attributes to show, and the button for it
    // disappears.
    EXPECT_FALSE(Sees("GO_Attributes"));

    Tap("Tran_Holes/2"); // for fire
    // The list offers prints of the wrong element as well. They are refused only when they are to
    // be laid in.
    TapPrint(6002);
    Tap("GO_Inaly");
    ExpectToast("GRAIN_PRINT_NOT_MATCH");
}

TEST_F(BondsWalk, AGrainPrintIsNotMovedToACardThatHasGoneDuringTheQuestion) {
    EnterCity([](server::Player& player) { Keep(player, kWaterPrint, 1); });
    // The first round lays the print into copy 0. The second stops at the question of whether it
    // may move to copy 1, and that question stays open.
    for (const int copy : {0, 1}) {
        OpenTab(CardInfoTapType::GrainPrint, copy);
        Tap("Tran_Holes/1");
        TapPrint(kWaterPrint);
        Tap("GO_Inaly");
    }
    // The card that disappears is the one that should receive the print. The reconnect tells the
    // client before the question is answered.
    server::Erase(server::CardBox(OnServer()).mutable_card(), &pb::MsgCardInfo::uid, Sailor(1)->Uid);
    CutConnection();
    Tap(SayingKey("UI_OK"));
    ExpectToast("STRENTHEN_CARD_NOT_EXSIT");
}

TEST_F(BondsWalk, OpenPagesFollowTheNewRecordsAfterAReconnect) {
    EnterCity([](server::Player& player) { Keep(player, kWaterPrint, 1); });
    OpenTab(CardInfoTapType::GrainPrint);
    Tap("Tran_Holes/1");
    TapPrint(kWaterPrint);
    // The connection is cut between choosing the print and laying it in. The page must then work
    // with the records that came with the reconnect and not with objects it has kept from before.
    CutConnection();
    Tap("GO_Inaly");
    ExpectClosed("Page_GPInalyBag");
    EXPECT_TRUE(Sees("GO_Attributes"));

    Tap("Tran_Holes/1");
    Tap("GO_Strength");
    // The same again on the page for strengthening, before any material is chosen.
    CutConnection();
    TapPrint(kExpPrint);
    Tap("GO_LvUp");
    Tap("Page_GrainPrintUp");
    EXPECT_EQ(TextOf("Txt_LvNow"), "Lv.4");
    Tap("Page_GrainPrintStrength/Tran_Close");
    Tap("Img_LOCK");
    // The hole holds the uid of the print, which leads to its present record. A bound print can
    // still be taken out, as the next tap shows.
    EXPECT_TRUE(BackpackManager::Instance().GetGrainPrint(Sailor()->Gps[0])->Bind);
    Tap("GO_Unlay");
    EXPECT_FALSE(Sees("GO_Attributes"));
}

TEST_F(BondsWalk, AGrainPrintIsRaisedToItsCapAndGetsAStar) {
    EnterCity([](server::Player& player) {
        // Without the other prints, the lists hold only what this walk needs, and each kind that
        // is used exists exactly once.
        for (const int id : {6002, 6003, 6004, 6006}) Keep(player, id, 0);
        for (const int id : {kWaterPrint, kEpicPrint, kExpPrint, kStarPrint}) Keep(player, id, 1);
    });
    // The object is kept through the whole walk: lock, level and star are written into this same
    // record, so no new lookup is needed as long as the connection holds.
    const auto print =
        std::static_pointer_cast<GrainPrint>(BackpackManager::Instance().GetItemByDefId(kWaterPrint).at(0));
    OpenGrainPrintTip(print->Uid);
    Settle();
    Tap("Img_LOCK");
    EXPECT_TRUE(print->Bind);
    // The tip was opened from the print alone, with no card and hole to lay it into.
    EXPECT_FALSE(Sees("GO_Inaly"));
    Tap("GO_Strength");
    Tap("TogGr_FuncTap/Tab1");
    // A star is only given at the highest level, so this material is refused while the print is
    // below it.
    TapPrint(kStarPrint);
    ExpectToast("GRAIN_PRINT_LV_LIMIT_NOT_MATCH");

    Tap("TogGr_FuncTap/Tab0");
    EXPECT_EQ(TextsOf("Tran_OtherAttrs"), (Strings{"Accuracy", "1.50 %"}));
    TapPrint(kExpPrint);
    TapPrint(kEpicPrint); // refused, since the first reaches the cap
    EXPECT_EQ(TextOf("Txt_LvNext"), "Lv.4");
    EXPECT_EQ(TextOf("Txt_Exp"), "200/30");
    EXPECT_EQ(TextOf("Txt_LevelGold"), "400");
    // The order matters. The first tap takes the experience print out again; the epic one alone
    // doesn't reach the cap, so the experience print can still follow and both are used.
    TapPrint(kExpPrint);
    TapPrint(kEpicPrint);
    TapPrint(kExpPrint);
    Tap("GO_LvUp");
    ExpectPage("Page_DialogTip");
    Tap(SayingKey("UI_OK"));
    EXPECT_EQ(TextOf("Txt_OldVal") + " " + TextOf("Txt_NowVal"), "8 14");
    Tap("Page_GrainPrintUp");

    Tap("TogGr_FuncTap/Tab1");
    TapPrint(kStarPrint);
    // With the level at its cap, the star print that was refused before is now accepted. It is
    // used up, and the value rises from 14 to 18.
    Tap("GO_LvUp");
    EXPECT_EQ(TextOf("Txt_NowVal"), "18");
    EXPECT_EQ(print->Star, 2);
    EXPECT_EQ(Owned(kStarPrint), 0);
}

TEST_F(BondsWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(40, [this] { OpenTab(CardInfoTapType::Fetter); });
    Roam(40, [this] { OpenTab(CardInfoTapType::GrainPrint); });
}

TEST_F(BondsWalk, TheRestlessPlayerFindsNothingAmongTheGrainPrints) {
    EnterCity();
    // The print is looked up at each call, since the walk itself may use up prints as material.
    Roam(60, [this] {
        OpenGrainPrintTip(BackpackManager::Instance().FindGrainPrintPositions("", 6, {}, false).at(0)->Uid);
        Settle();
        Tap("GO_Strength");
    });
}

// Works on a bare carousel without a player or pages: the pointer events are handed to it directly
// and the frames are stepped by hand.
class CarouselTest : public UITest {
protected:
    // An item names its node after its entry, so the names in order tell which entries are in
    // place.
    struct PlainItem final : ScrollItem {
        Ref<Node> Create() override { return Node::Create("View"); }
        void Refresh() override { rect->SetName(std::to_string(index)); }
    };

    // Can be called again on the same row. The number of children afterwards shows that no items
    // are left over from the filling before.
    void Fill(int entries) {
        carousel_->Create(row_, entries, [] { return std::make_unique<PlainItem>(); }, Carousel::Axis::Across, 1000, 5);
    }
    void Swipe(float way) {
        const auto finger = std::make_shared<PointerEvent>();
        // The drag begins where the finger is and only then moves, in a single step, so position
        // and delta are the same.
        carousel_->OnPointer(PointerKind::BeginDrag, finger);
        finger->position = finger->delta = {way, 0};
        carousel_->OnPointer(PointerKind::Drag, finger);
        carousel_->OnPointer(PointerKind::EndDrag, finger);
        // Half a second of frames, in which the glide after the release comes to rest.
        for (int frame = 0; frame < 30; ++frame) Engine::Get().Step(1 / 60.0);
    }
    // The names are joined without a separator, which stays readable only with entries of one
    // digit.
    std::string Shown() const {
        std::string names;
        for (const auto& item : carousel_->Items()) names += item->rect->Name();
        return names;
    }

    Ref<Node> row_ = Node::Create("Row");
    // Has to be declared after the row, because members are initialised in the order of their
    // declaration.
    Ref<Carousel> carousel_ = row_->Add<Carousel>();
};

TEST_F(CarouselTest, ItGlidesIntoTheNextSlotAndBringsInTheNextEntriesAtBothEnds) {
    Fill(8);
    EXPECT_EQ(carousel_->Current()->index, 2);
    // 1000 across five slots makes 200 for each. A swipe of 230 is 1.15 slots and settles at one,
    // and one of 340 is 1.7 and settles at two. Before entry 0 come 7 and 6 again, since the
    // entries run in a circle.
    Swipe(-230);
    EXPECT_EQ(Shown(), "12345");
    EXPECT_NEAR(carousel_->Items().front()->v, 0.1, 1e-4);
    Fill(8);
    Swipe(340);
    EXPECT_EQ(Shown(), "67012");
    EXPECT_EQ(row_->ChildCount(), 5);
    // With fewer entries than slots there are only as many items as entries, and none is shown
    // twice.
    Fill(3);
    EXPECT_EQ(Shown(), "012");
    EXPECT_EQ(row_->ChildCount(), 3);
}

} // namespace
} // namespace game
