/*
 * Walks through the page of a card as a player would: a test prepares the player on the server,
 * enters the city, opens a card on one of its tabs, and compares the texts on screen with what the
 * managers hold. Some tests push single notices or lose an answer, to see how the open page
 * follows. The helpers of the fixture wait for tabs and popups to come in, because taps during an
 * entrance don't count. The rules for feeding are also checked directly, without the page.
 */
#include "WalkTest.h"
#include "card_detail/Open.h"
#include "card_detail/page/CardSkinHelper.h"
#include "card_detail/page/Feeding.h"
#include "card_detail/popups/CardRaised.h"
#include "cards/model/CardEvents.h"
#include "cards/model/CardManager.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/GroupManager.h"
#include "server/Handler.h"
#include "shop/Open.h"
#include "shop/model/ShopManager.h"
#include "tables/shop/SkinShop.h"

namespace game {
namespace {

// The skin and the goods belong together: the goods are the entry in the shop under which the skin
// is sold, and owning the skin marks them as bought.
constexpr int kPip = 1001, kMaris = 1017, kExpCard = 1091, kRegattaSkin = 21017, kRegattaGoods = 2001;

class CardPageWalk : public WalkTest {
protected:
    // Takes the first card of this kind, so the player must own at least one. After a card is
    // removed, the next call may return another copy.
    static CardPtr CardOf(int defId) { return CardManager::Instance().GetCardByDefId(defId).front(); }
    static int Gold() { return PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_GOLD); }

    void Open(int defId, CardInfoTapType tab = CardInfoTapType::CardInfo) {
        OpenCardInfo(CardOf(defId)->Uid, tab);
        Wait(1);
        ExpectPage("Page_CardInfo");
    }
    // The new tab slides in, so its buttons can only be tapped after the wait.
    void TurnTo(const std::string& tab) {
        Tap("Tran_tapsUIAni/" + tab);
        Wait(1);
    }
    void ClosePopup() {
        Tap("Page_PopupWindow/Txt_Desc");
        ExpectClosed("Page_PopupWindow");
    }
    // A popup ignores taps until its entrance is over. Waiting here is what allows ClosePopup to
    // follow directly.
    void ExpectPopup() {
        ExpectPage("Page_PopupWindow");
        Wait(1.5f);
        Settle();
    }
};

TEST_F(CardPageWalk, FeedingStopsAtTheCapAndTheBreakThroughSetsTheRestFree) {
    EnterCity([](server::Player& player) { server::Grant(player, server::Items(161, 5)); });
    Open(kPip);
    const int power = std::stoi(TextOf("Txt_power")), gold = Gold(),
              expCards = CardManager::Instance().CountOf(kExpCard);
    TurnTo("Strengthen");
    // In spite of its name, this button fills the slots by itself. The card has 120 points and
    // needs 1100 to get past its cap: one experience card of 500 gives 620, two give 1120, so it
    // takes two.
    Tap("Tran_StrengthenClear");
    EXPECT_EQ(TextOf("Txt_StrengthenLv"), "10");
    EXPECT_EQ(TextOf("Txt_ExpAdd"), "+1000");
    EXPECT_EQ(TextOf("Txt_StrengthenGoldNum"), "200");
    Tap("Tran_StrengthenLvUp");
    ExpectPopup();
    EXPECT_EQ(TextOf("Txt_NextVal"), "Lv.10");
    // Gold and cards are compared with the numbers from before the upgrade, so the price shown
    // must be the price paid.
    EXPECT_EQ(Gold(), gold - 200);
    EXPECT_EQ(CardManager::Instance().CountOf(kExpCard), expCards - 2);
    ClosePopup();

    // The preview of level 11 stays out of the card.
    EXPECT_EQ(TextOf("Txt_StrengthenBreakUpNextLv"), "Lv.15");
    EXPECT_EQ(CardOf(kPip)->Pro(), Card::ProBoxCalc(*CardOf(kPip), 10, Card::kOwnLiking));
    auto gains = TextsOf("Tran_StrengthenAttrContent");
    // The list mixes names, values and gains in one row of texts. Only the gains begin with a plus
    // sign.
    std::erase_if(gains, [](const std::string& text) { return !text.starts_with("+"); });
    EXPECT_EQ(gains, (std::vector<std::string>{"+29", "+11", "+1"})); // by level 11 alone
    Tap("Tran_StrengthenBreakEnsure");
    ExpectPopup();
    // Two neighbouring texts are joined: the new cap of 15, and the 5 levels by which it has
    // grown.
    EXPECT_EQ(TextOf("Txt_NowVal") + TextOf("Txt_NextVal"), "LV.15+5");
    ClosePopup();
    // The 20 points beyond the 1100 were not lost at the cap. They lift the card to level 11 as
    // soon as the cap is raised.
    EXPECT_EQ(TextOf("Txt_StrengthenNowLv"), "LV.11");
    TurnTo("CardInfo");
    EXPECT_GT(std::stoi(TextOf("Txt_power")), power);
}

TEST_F(CardPageWalk, TheBreakThroughIsOfferedAlsoWhenTheNewLevelComesAfterTheAnswer) {
    EnterCity();
    Open(kPip, CardInfoTapType::Strengthen);
    EXPECT_FALSE(Sees("Tran_StrengthenBreakEnsure"));
    // Only the notice arrives here, without any request. Level 10 is the cap of this card, so the
    // page has to change from feeding to the break-through by itself.
    pb::S2CNotifyCardLvExpChange lateLevel;
    lateLevel.set_uid(CardOf(kPip)->Uid);
    lateLevel.set_level(10);
    Push(lateLevel);
    EXPECT_TRUE(Sees("Tran_StrengthenBreakEnsure"));
}

TEST_F(CardPageWalk, WhoseAnswerIsLostDoesNotPayForTheNextStepWithHisNextTap) {
    EnterCity([](server::Player& player) { server::Grant(player, server::Items(161, 5)); });
    Open(kPip);
    // When the answer is missing, the page can't know whether the step was paid. No upgrade button
    // may be left in sight then, since another tap on it would buy the step after.
    const auto loseAnswer = [this](const char* button) {
        TapAndLoseAnswer(button);
        for (const char* next : {"Tran_SkillLvUpEnsure", "Tran_StrengthenBreakEnsure"})
            EXPECT_FALSE(Sees(next)) << next << " after " << button;
    };
    TurnTo("Skill");
    loseAnswer("Tran_SkillLvUpEnsure");
    TurnTo("Strengthen");
    Tap("Tran_StrengthenClear");
    loseAnswer("Tran_StrengthenLvUp");
    // Set on the server alone. Without so many points the card would not stand at a cap again
    // after the break-through, and the missing button would prove nothing.
    server::FindCard(OnServer(), CardOf(kPip)->Uid)->set_exp(1'000'000); // enough for the next cap, too
    TurnTo("Strengthen");
    loseAnswer("Tran_StrengthenBreakEnsure");
}

TEST_F(CardPageWalk, TheRedPointOfATabFollowsWhatItsUpgradeCosts) {
    EnterCity([](server::Player& player) {
        server::Grant(player, server::Items(161, 5));
        // The points bring the card to its cap and the items pay for the break-through, so that
        // gold is all that decides about the red point.
        server::AddCardExp(player, *server::FindCardOfKind(player, kPip), 1'000'000);
    });
    Open(kPip);
    EXPECT_TRUE(Sees("Strengthen/Img_RedDot"));
    pb::S2CNotifyPlayerSpecailChange poor;
    // The added entry is the first in the list, which is why its amount can be set through index
    // 0. No amount of gold is left.
    poor.add_currencies()->set_type(pb::SPECIAL_GOLD);
    poor.mutable_currencies(0)->set_num(0);
    Push(poor);
    EXPECT_FALSE(Sees("Strengthen/Img_RedDot"));
}

TEST_F(CardPageWalk, ARareCardIsOnlyFedAfterAWarning) {
    EnterCity([](server::Player& player) {
        while (const auto* card = server::FindCardOfKind(player, kExpCard)) server::RemoveCard(player, card->uid());
        // Locks everything but the rare card, and the experience cards are gone already. The
        // automatic choice thus has only the rare card left and must not take it.
        for (auto& card : *server::CardBox(player).mutable_card()) card.set_locked(card.def_id() != kMaris);
    });
    const int copies = CardManager::Instance().CountOf(kMaris);
    Open(kPip, CardInfoTapType::Strengthen);
    Tap("Tran_StrengthenClear");
    ExpectToast("HAVE_NO_CAN_STRENGTHEN_CARD");
    // An empty slot opens the list, where the rare card can still be chosen by hand.
    Tap("Tran_StrengthenCardSelectList/Empty");
    TapRow("Tran_StrengthenCardList", SayingKey("CARD_1017"));
    Tap("Tran_StrengthenEnsure");
    Tap("Tran_StrengthenLvUp");
    EXPECT_TRUE(Sees(SayingKey("SELECT_UPEER_QUALITY_CARD_TIPS")));
    Tap(SayingKey("UI_CANCLE"));
    EXPECT_EQ(CardManager::Instance().CountOf(kMaris), copies);
    // After the refusal the card still lies in its slot, so the same button asks again without a
    // new choice.
    Tap("Tran_StrengthenLvUp");
    Tap(SayingKey("UI_OK"));
    EXPECT_EQ(CardManager::Instance().CountOf(kMaris), copies - 1);
}

TEST_F(CardPageWalk, ACardThatIsGoneLeavesItsSlotAlsoAfterTheAnswer) {
    EnterCity([](server::Player& player) { server::AddCards(player, kExpCard, 2); });
    Open(kPip, CardInfoTapType::Strengthen);
    Tap("Tran_StrengthenClear");
    EXPECT_TRUE(Sees("Txt_ExpAdd"));
    pb::S2CNotifyDeleteCard gone;
    // The notice names all experience cards, whichever of them the page has put into its slots.
    // With the slots empty, the gain has to disappear as well.
    for (const auto& card : CardManager::Instance().GetCardByDefId(kExpCard)) gone.add_uids(card->Uid);
    Push(gone);
    EXPECT_FALSE(Sees("Txt_ExpAdd"));
}

TEST_F(CardPageWalk, TheCardOfThePageStaysInSightWhenItIsGone) {
    EnterCity();
    Open(kPip);
    pb::S2CNotifyDeleteCard gone;
    gone.add_uids(CardOf(kPip)->Uid);
    const auto name = TextOf("Header/Txt_Name");
    Push(gone);
    // The gift makes the open page refresh although its card no longer exists in the manager. It
    // must go on showing the card it has.
    Gm("give 3 161 1");
    EXPECT_EQ(TextOf("Page_CardInfo/Header/Txt_Name"), name);
}

TEST_F(CardPageWalk, TheRulesOfFeeding) {
    EnterCity();
    const Card& pip = *CardOf(kPip); // at level 4, with 120; its cap is level 10, and level 11 takes 1100
    // 120 and 979 make 1099, one short of the 1100 for level 11. With 980 it is just enough.
    EXPECT_FALSE(Feeding::HasEnough(pip, 979));
    EXPECT_TRUE(Feeding::HasEnough(pip, 980));
    // When several reasons apply, rarity comes before training: card 1002 alone gives the second
    // warning.
    EXPECT_EQ(Feeding::WarningKey(pip, {CardOf(1002), CardOf(kMaris)}), "SELECT_UPEER_QUALITY_CARD_TIPS");
    EXPECT_EQ(Feeding::WarningKey(pip, {CardOf(1002)}), "SELECT_TRAIN_CARD_TIPS");
    const auto plain = CardManager::Instance().GetCardByDefId(kPip).back();
    EXPECT_EQ(Feeding::WarningKey(pip, {plain}), "");
    // These are copies, so raising them here doesn't change the cards that the manager holds. A
    // bond or a skill level is each enough for the warning.
    const auto bonded = std::make_shared<Card>(*plain), skilled = std::make_shared<Card>(*plain);
    bonded->FetterLv = 1;
    skilled->cardSkills.back().SkillLv = 2;
    for (const auto& raised : {bonded, skilled})
        EXPECT_EQ(Feeding::WarningKey(pip, {raised}), "SELECT_TRAIN_CARD_TIPS");
    // Eight cards of 500 bring 4000, far more than the 980 that are needed, while a single one
    // stays below and gives no warning.
    EXPECT_EQ(Feeding::WarningKey(pip, CardList(8, CardOf(kExpCard))), "CARD_EXP_IS_FULL_SURE_STRENGTHEN");
    EXPECT_EQ(Feeding::WarningKey(pip, {CardOf(kExpCard)}), "");
    // An experience card that borrows the uid of a card in a team. It would be fed without a
    // warning otherwise, so only its place in the team can be the reason.
    const auto member = std::make_shared<Card>(*CardOf(kExpCard));
    for (const auto& card : CardManager::Instance().AllCards())
        if (GroupManager::Instance().InTeam(card->Uid)) member->Uid = card->Uid;
    EXPECT_EQ(Feeding::WarningKey(pip, {member}), "SELECT_TEAM_CARD_TIPS");
    // Room is left for more: four cards get two empty slots, and seven still get one.
    EXPECT_EQ(Feeding::Slots(CardList(4, member)).size(), 6u);
    EXPECT_EQ(Feeding::Slots(CardList(7, member)).size(), 8u);
}

TEST_F(CardPageWalk, TheSkillThatIsShownIsRaised) {
    EnterCity([](server::Player& player) { server::Grant(player, server::Items(131, 20)); });
    Open(kPip, CardInfoTapType::Skill);
    // The second skill is chosen, so a page that always raised the first would be noticed in the
    // skill levels below.
    Tap("Tran_SkillTop/Tab1");
    const int gold = Gold();
    const auto price = TextOf("Tran_GoldNum/Txt_GoldNum");
    Tap("Tran_SkillLvUpEnsure");
    ExpectPopup();
    EXPECT_NE(TextOf("Txt_OldDes"), TextOf("Txt_NowDes"));
    // The price was read before the upgrade, because the page then shows the one for the next
    // level.
    EXPECT_EQ(std::to_string(gold - Gold()), price);
    ClosePopup();
    EXPECT_EQ(TextOf("Txt_SkillLvNow"), "LV.2");
    EXPECT_EQ(CardOf(kPip)->cardSkills, (std::vector<CardSkill>{{10010011, 1}, {10010012, 2}}));
    // Takes exactly what the player still has, so nothing is left for the next upgrade.
    server::Pay(OnServer(), server::Gold(Gold()), 1);
    Tap("Tran_SkillLvUpEnsure");
    ExpectToast("UI_Gold_Not_Enough");
}

TEST_F(CardPageWalk, TheArrowsAndASwipeLeadRoundTheCardsOnTheSameTab) {
    EnterCity();
    // The list is kept in the order in which the page turns. Its cards are shared with the
    // manager, so a change of the lock further down is seen through it.
    const CardList cards = CardManager::Instance().GetNormalCards();
    Open(cards.front()->DefId, CardInfoTapType::Skill);
    // To the left of the first card comes the last one, and the longer swipe leads from there back
    // to the first.
    Tap("Img_Left");
    EXPECT_EQ(TextOf("Header/Txt_Name"), cards.back()->Config()->Name.Text());
    Drag("Tran_LithographyGroupUIAni", {-220, 0}); // the way until it is a drag doesn't count
    EXPECT_EQ(TextOf("Header/Txt_Name"), cards.back()->Config()->Name.Text());
    Drag("Tran_LithographyGroupUIAni", {-300, 0});
    EXPECT_EQ(TextOf("Header/Txt_Name"), cards.front()->Config()->Name.Text());
    Wait(1);
    EXPECT_TRUE(Sees("Tran_SkillLvUpEnsure"));

    // What another finger holds still goes to this card.
    player_.Down("Tran_SkillLvUpEnsure", 1);
    Drag("Tran_LithographyGroupUIAni", {-300, 0});
    EXPECT_EQ(TextOf("Header/Txt_Name"), cards.front()->Config()->Name.Text());
    player_.Up(1);

    const bool locked = cards.front()->Lock;
    Tap("Header/Tran_Lock");
    EXPECT_NE(cards.front()->Lock, locked);
    Tap("Tran_Switch");
    Tap("Header/Img_Atkelement");
    EXPECT_TRUE(Sees("Txt_Tips"));
}

TEST_F(CardPageWalk, ThePageReturnsToTheTabWithWhichItWasOpened) {
    EnterCity();
    Open(kMaris, CardInfoTapType::Skill);
    TurnTo("CardInfo");
    // The other page covers this one, and on the way back the skill tab is shown, not the one that
    // was left. The same holds after the reset page.
    Tap("Tran_fetter");
    Tap("Page_Fetters/Tran_back");
    Wait(1);
    EXPECT_TRUE(Sees("Tran_SkillLvUpEnsure"));
    TurnTo("Liking");
    Tap("Header/Tran_Reset");
    Tap("Page_CardReset/Tran_Sure");
    Wait(1);
    EXPECT_TRUE(Sees("Tran_SkillLvUpEnsure"));
}

TEST_F(CardPageWalk, ANewSkinIsPresentedAndWorn) {
    EnterCity();
    OpenSkinDetail(*CardSkinShopCSVData::Instance().getInfoByID(kRegattaGoods));
    Settle();
    EXPECT_EQ(TextOf("Tran_Buy/Txt_MoneyNum"), "600");
    Tap("Page_CardSkinDetail/Tran_Back");

    Open(kMaris, CardInfoTapType::Skin);
    // The button is missing because the skin isn't owned yet.
    EXPECT_FALSE(Sees("Tran_ChangeSkin"));
    Gm("give 11 21017 1");
    EXPECT_TRUE(ShopManager::Instance().GetCardSkinById(kRegattaGoods)->Buy);
    // The presentation waits behind the reward page and appears only when that has been closed.
    Dismiss("Page_TaskReward");
    ExpectPage("Page_CardSkinDetail");
    EXPECT_TRUE(Sees("Page_CardSkinDetail/Com_Lithography"));
    Tap("Page_CardSkinDetail/Raw_Bg");
    // The figure moves to the page on top while the skin is presented. Afterwards the page of the
    // card must have one again.
    EXPECT_TRUE(Sees("Page_CardInfo/Com_Lithography"));
    Tap("Tran_Right");
    Tap("Tran_ChangeSkin");
    EXPECT_EQ(CardManager::Instance().GetCardLiking(kMaris).CardSkinId, kRegattaSkin);
    // A skin that is being worn can't be chosen a second time.
    EXPECT_FALSE(Sees("Tran_ChangeSkin"));
}

TEST_F(CardPageWalk, ABoughtSkinIsPresentedAboveTheShopWhichThenHasItsFigureAgain) {
    EnterCity();
    OpenSkinShop();
    Tap("List_Skins/Tran_BuyBtn");
    Tap(SayingKey("UI_OK"));
    ExpectPage("Page_CardSkinDetail");
    EXPECT_TRUE(Sees("Page_CardSkinDetail/Com_Lithography"));
    Tap("Page_CardSkinDetail/Raw_Bg");
    EXPECT_TRUE(Sees("Page_Shop/Com_Lithography"));
}

TEST_F(CardPageWalk, ASkinLeadsToItsSourceForAsLongAsItIsOfferedThere) {
    EnterCity();
    CardSkinCSVDataInfo skin;
    skin.ID = kRegattaSkin;
    // The meaning of the parameters depends on the source. For the second one, the number before
    // the semicolon is the activity that has to be running.
    const struct {
        int source;
        std::string params, page;
    } sources[] = {{1, "0", "Page_Shop"},
                   {2, "3;1001", "Page_ActivitySandTable_1"},
                   {3, "5", "Page_Activity"},
                   {4, "0", "Page_NewPlayerBook"}};
    for (const auto& [source, params, page] : sources) {
        skin.Source = source;
        skin.SourceParams = params;
        EXPECT_FALSE(CardSkinHelper::GetCardSkinIsUnShelve(skin)) << source;
        CardSkinHelper::OnCardSkinSource(skin);
        ExpectPage(page);
        // Closes the page so that the next round can't be satisfied by one that is still open.
        pages_.closeUIInRoot(page);
    }
    skin.Source = 2;
    skin.SourceParams = "3;1001";
    // Ends the activity named in the parameters. The same skin that led to a page in the loop now
    // gives a toast and counts as sold out.
    Gm("end 3");
    CardSkinHelper::OnCardSkinSource(skin);
    ExpectToast("CARDSKIN_ACTIVITY_OVER");
    EXPECT_EQ(CardSkinHelper::GetSkinSourceString(skin, true), LocalizationManager::GetLocalString("CARDSKIN_SOLDOUT"));
}

TEST_F(CardPageWalk, OnlyThePopupsWithoutGainsGroupTheirDigits) {
    EnterCity();
    // Raised as a copy, so the player's own card keeps its level. The highest level gives a health
    // of four digits, and with fewer there would be nothing to group.
    const auto card = std::make_shared<Card>(*CardOf(kMaris));
    card->Level = Card::GetMax();
    const std::string health = std::to_string(Cut(card->Pro().Get(pb::MaxHP)));
    ASSERT_EQ(health.size(), 4u);
    for (const auto type : {EPopupType::levelUp, EPopupType::breakUp, EPopupType::fetterUp, EPopupType::likingUp}) {
        OpenCardRaised(type, card, {0, 1, card->Pro()});
        ExpectPopup();
        // Popups that list a gain beside the value show the plain number, and the other two show
        // it grouped.
        const bool gains = type == EPopupType::breakUp || type == EPopupType::fetterUp;
        EXPECT_EQ(TextOf("Tran_AttrList/Txt_Val"), gains ? health : MiscUtil::NumFormat(health));
        ClosePopup();
    }
}

TEST_F(CardPageWalk, ThePopupCannotBeClosedDuringItsEntrance) {
    EnterCity();
    int closed = 0;
    for (const auto type : {EPopupType::fetterUp, EPopupType::likingUp}) {
        OpenCardRaised(type, CardOf(kPip), {0, 1, CardOf(kPip)->Pro()}, [&] { ++closed; });
        // A few frames in, the popup is still moving. The press and release now must neither close
        // it nor call the callback.
        player_.Frames(5);
        player_.Down(Vec2{40, 40});
        player_.Frames();
        player_.Up();
        ExpectPopup();
        ClosePopup();
    }
    // One call for each popup, which shows that the early taps were not counted.
    EXPECT_EQ(closed, 2);
}

TEST_F(CardPageWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(120, [this] { Open(kMaris); });
}

} // namespace
} // namespace game
