/*
 * Walks through drawing, presenting, raising and resolving cards by tapping the game's pages,
 * while a server in the same process answers. A walk may first change the player's record through
 * the function given to EnterCity. It then taps its way along and compares the texts on the pages,
 * the client's managers and the messages that the server received. Cutting the connection makes
 * the client take over the server's record anew, which is how changes made behind its back reach
 * it. Two tests near the end call the rules of the draw directly, without a player.
 */
#include "WalkTest.h"
#include "cards/Open.h"
#include "cards/draw/Com_ExtractClick.h"
#include "cards/draw/Page_ExtractRatio.h"
#include "cards/list/ResolveFilter.h"
#include "cards/model/CardEvents.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/Open.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "player/Open.h"
#include "player/model/PlayerDataManager.h"
#include "proto/cards.pb.h"
#include "server/handlers/maze/Exploration.h"
#include "ui/widgets/UIVideoPlayer.h"

namespace game {
namespace {

// Pool ids, as OpenCardDraw() takes them and ReqExtractCard carries them back to the server.
constexpr int kStandingPool = 1, kNewPlayerPool = 3, kLimitedPool = 4;

class CardWalk : public WalkTest {
protected:
    // Counts the client's cards, not the server's, so a draw shows here once its messages have
    // arrived.
    static int Owned() { return std::ssize(CardManager::Instance().AllCards()); }
    static auto Diamonds() { return PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_DIAMOND); }

    void OpenPool(int poolId) {
        OpenCardDraw(poolId);
        Wait(1.5);
    }
    /// Waits out the movie, bursts all balls, and taps through the new cards. Returns how many of those there were.
    int RevealAll() {
        ExpectPage("Page_ExtractAnim");
        Wait(5);
        Tap("Page_ExtractAnim/GO_Skip");
        Wait(3);
        int presented = 0;
        // The limit of 20 is above the ten cards of the largest draw, so a page that never closes
        // ends the loop instead of hanging the walk. A draw's presentation has no skip button, and
        // the cards are tapped away one by one.
        for (; IsOpen("Page_CardRecruit") && presented < 20; ++presented) {
            EXPECT_FALSE(Sees("Page_CardRecruit/GO_Skip"));
            Wait(5);
            Tap("Page_CardRecruit/Raw_Bg");
        }
        return presented;
    }
};

TEST_F(CardWalk, AJumpFindsTheListWhereItWasLeftAndTheCityLeadsToItsStart) {
    EnterCity();
    const auto scrolled = [this] { return player_.WaitFor("Page_CardList/List_Card")->AnchoredPosition().y; };
    Tap("Page_MainCity/Tran_Store");
    Drag("Page_CardList/List_Card", {0, 300});
    Wait(2);
    const float left = scrolled();
    // If the drag had not moved the list, the comparison after the jump would hold for a list that
    // had forgotten its place.
    ASSERT_GT(left, 0);
    Tap("Page_CardList/Tran_back");
    JumpTo(pb::CARD_MODEL);
    Settle();
    EXPECT_EQ(scrolled(), left);
    Tap("Page_CardList/Tran_back");
    Tap("Page_MainCity/Tran_Store");
    EXPECT_EQ(scrolled(), 0);
}

TEST_F(CardWalk, TheFreeDrawCostsNothingAndTheNextOneDoes) {
    EnterCity();
    const int owned = Owned();
    const auto diamonds = Diamonds();
    OpenPool(kStandingPool);
    EXPECT_EQ(TextOf("Page_ExtractCard/Txt_TenTextTip"), "Draws until a top card is certain: 30");
    Tap("Page_ExtractCard/GO_One");
    RevealAll();
    EXPECT_EQ(Owned(), owned + 1);
    EXPECT_EQ(Diamonds(), diamonds);
    // After a draw of one, the result page offers another single draw but none of ten.
    EXPECT_FALSE(Sees("Page_ExtractAnim/GO_Ten"));
    EXPECT_EQ(TextOf("Page_ExtractAnim/Txt_OneMoneyNum"), "1") << "a ticket, and no gems";

    Tap("Page_ExtractAnim/GO_Sure");
    // With the free draw spent, the pool shows the countdown to the next one and no longer its
    // hint.
    EXPECT_TRUE(Sees("Page_ExtractCard/Txt_Timer"));
    EXPECT_FALSE(Sees("Page_ExtractCard/GO_Hint"));
}

TEST_F(CardWalk, TheFreeDrawComesAtTheEndOfItsCountdown) {
    const auto due = server::Now() + 60'000;
    EnterCity([due](server::Player& player) {
        // No free draw is left and the next one is still to come, so the pool has to open with its
        // countdown. Once the time has passed, a price of 0 shows that the draw is free again.
        auto& pool = *server::CardBox(player).mutable_structs(0);
        pool.set_free_count(0);
        pool.set_next_free_time(due);
        pool.set_first_ssr(false);
    });
    OpenPool(kStandingPool);
    EXPECT_EQ(TextOf("Page_ExtractCard/Txt_TenTextTip"), "Draws until a top card is certain: 10");
    EXPECT_TRUE(Sees("Page_ExtractCard/Txt_Timer"));
    PassTo(due);
    Wait(12); // the next heart-beat brings the time
    EXPECT_EQ(TextOf("Page_ExtractCard/Txt_OneMoneyNum"), "0");
}

TEST_F(CardWalk, ADrawOfTenPresentsEachNewCardOnceAndThenItsReward) {
    EnterCity([](server::Player& player) {
        server::CardBox(player).set_extract_reward_count(45);
        // The server enters a liking for each kind of card that is new to the player. With the
        // list emptied first, its size after the draw is the number of cards that must have been
        // presented, and a kind drawn twice counts once.
        server::CardBox(player).clear_liking();
        server::Grant(player, server::Gems(2000));
    });
    const int owned = Owned();
    const auto diamonds = Diamonds();
    Tap("Page_MainCity/Tran_Quest");
    Tap("Page_ExtractCard/GO_Ten");
    const int presented = RevealAll();
    EXPECT_EQ(presented, server::CardBox(OnServer()).liking_size());
    EXPECT_EQ(Owned(), owned + 10);
    EXPECT_EQ(Diamonds(), diamonds - 900);
    // The button in the city leads to the new player's pool without a choice of pool by the walk.
    EXPECT_EQ(Received<pb::ReqExtractCard>().back().pool_id(), kNewPlayerPool);
    ExpectPage("Page_TaskReward");
    EXPECT_EQ(TextOf("Page_ExtractAnim/Txt_TenMoneyNum"), "450");
}

TEST_F(CardWalk, ADrawGoesOnWhenItsMovieIsDamagedOrMissing) {
    EnterCity();
    AllowErrors("Extract.mp4");
    const auto movie = UIVideoPlayer::GetAbsolutePath("Video/Extract/Extract.mp4");
    ASSERT_TRUE(movie);
    // Cut to 10 bytes, the movie still exists but can't be played. The second draw, made from the
    // result page, then covers a movie that isn't there at all. Both draws must reach the server
    // and end with their buttons.
    std::filesystem::resize_file(*movie, 10);
    OpenPool(kStandingPool);
    Tap("Page_ExtractCard/GO_One");
    RevealAll();

    std::filesystem::remove(*movie);
    Tap("Page_ExtractAnim/GO_One");
    RevealAll();
    EXPECT_EQ(Received<pb::ReqExtractCard>().size(), 2u);
    EXPECT_TRUE(Sees("Page_ExtractAnim/GO_Sure"));
}

TEST_F(CardWalk, APaidDrawOfAnyNumberEndsWhenItsBallsAreTapped) {
    EnterCity();
    int completed = 0;
    Scope scope;
    scope.Listen(SharedEventMsg::Activity_ExtractPayAniComplete, [&] { ++completed; });
    CardDrawResult result;
    for (const int cardId : {1005, 1013, 1017}) result.answer.add_card_id(cardId);
    OpenPaidDraw(result, true);
    Wait(5);
    for (const auto& ball : player_.All("Page_ExtractAnim/Com_ExtractClick")) {
        // Looked at before each of the three taps, so two burst balls must not yet count as the
        // end. After the last one the message has to come exactly once.
        EXPECT_EQ(completed, 0);
        Tap(ball);
    }
    Wait(2);
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(Sees("Page_ExtractAnim/GO_Sure"));
}

TEST_F(CardWalk, EachCopyOfANewCardIsMarkedAsNew) {
    EnterCity();
    CardDrawResult result;
    for (const int cardId : {1005, 1013, 1013, 1017}) result.answer.add_card_id(cardId);
    for (const int cardId : {1013, 1017}) result.answer.add_new_cards(cardId);
    OpenPaidDraw(result, false);
    Settle();
    // Card 1013 is new and was drawn twice, so both copies are marked. With 1017 that makes 3,
    // while 1005 is not new and has no mark.
    EXPECT_EQ(Count("Page_ExtractAnim/GO_New"), 3);
}

TEST_F(CardWalk, ASecondPresentationKeepsTheCardsAndCallbacksOfTheFirst) {
    EnterCity();
    std::string calls;
    CardRecruitManager::view({{0, 1001}, {0, 1091}, {0, 1009, true}}, {}, [&] { calls += "a"; });
    CardRecruitManager::view({{0, 1018}, {0, 1020, true}}, {}, [&] { calls += "b"; });
    // These cards have uid 0 and so stand for no owned card, which leaves nothing to lock.
    EXPECT_FALSE(Sees("Page_CardRecruit/GO_Lock"));
    // The skip passes over both lists to the last card of the second, since a single tap then ends
    // it all. The callbacks wait for that end and run in the order of their presentations, hence
    // "ab".
    Tap("Page_CardRecruit/GO_Skip");
    EXPECT_EQ(TextOf("Page_CardRecruit/Txt_CardName"), "Vesper");
    Wait(5);
    EXPECT_EQ(TextOf("Page_CardRecruit/Txt_Phrase"), "You called? Here I am.");
    EXPECT_EQ(calls, "");
    Tap("Page_CardRecruit/Raw_Bg");
    EXPECT_EQ(calls, "ab");
}

TEST_F(CardWalk, APresentationShowsTheLockOfACardThatComesAfterIt) {
    EnterCity();
    // A copy of a card the player already has supplies the remaining fields. Its own uid makes it
    // another card, which the client doesn't know until the message is pushed below.
    pb::S2CNotifyAddCard added;
    *added.add_card() = OnServer().Get<pb::S2CNotifyCardInit>().card(0);
    added.mutable_card(0)->set_uid(77);
    added.mutable_card(0)->set_locked(false);
    CardRecruitManager::view({{77, added.card(0).def_id(), true}}, {}, {});
    const auto lock = [this] { return player_.WaitFor("GO_Lock/Img_Lock")->Get<Image>()->GetSprite()->Name(); };
    Settle();
    // The card isn't there yet, and the icon is another than the one for an unlocked card, which
    // follows once it has arrived.
    EXPECT_EQ(lock(), "00_icon_lock02");
    Push(added);
    EXPECT_EQ(lock(), "00_icon_lock01");
}

TEST_F(CardWalk, PointsBuyTheChosenCardAndAPoolExplainsItself) {
    EnterCity([](server::Player& player) {
        auto& box = server::CardBox(player);
        for (auto& pool : *box.mutable_structs()) pool.set_exechage_point(60);
        // Leaves room for exactly one card, the one that the points will buy.
        box.set_box_num(box.card_size() + 1);
    });
    Tap("Page_MainCity/Tran_Quest");
    Drag("Page_ExtractCard/Raw_bg", {-400, 0});
    Wait(1.5);
    Tap("Page_ExtractCard/GO_Ratio");
    EXPECT_TRUE(Sees(Saying("2.09%")));
    Tap("Page_ExtractRatio/GO_Close");

    Tap("Page_ExtractCard/GO_ExechangePoint");
    Tap("Page_ChangeCard/GO_Details");
    Tap("Page_ExtractPreview/GO_Close");
    // The second card is chosen and then given up, which must cost nothing: the 60 points still
    // pay for the first one afterwards. They don't pay for another, so the last try is refused.
    Tap(player_.All("Page_ChangeCard/Img_Change").at(1));
    Tap("Page_ChangeCard/GO_Cancel");
    Tap("Page_ChangeCard/Img_Change");
    Tap("Page_ChangeCard/GO_Sure");
    ExpectPage("Page_CardRecruit");
    EXPECT_EQ(CardManager::Instance().CountOf(1020), 1);
    Tap("Page_CardRecruit/GO_Skip");
    Tap("Page_ChangeCard/Img_Change");
    ExpectToast("EXECHAGE_POINT_NOT_ENOUGH");
}

TEST_F(CardWalk, WaitingCardsAreTakenUntilTheBoxIsFull) {
    EnterCity([](server::Player& player) {
        auto& box = server::CardBox(player);
        // The box is declared full before the copies are added, so all 4 have to wait outside it.
        // Raising the limit by 3 only afterwards gives room for 3 of them; done first, it would
        // have let them straight in.
        box.set_box_num(box.card_size());
        server::AddCards(player, 1017, 4);
        box.set_box_num(box.card_size() + 3);
    });
    OpenPool(kStandingPool);
    Tap("Page_ExtractCard/GO_TempCard");
    // The tap on the row takes one card, which leaves x3 waiting and 2 free places. Taking all at
    // once then fills those and leaves x1, and the next try finds the box full.
    TapRow("Page_CardTempBack/List_Content", Saying("x4"));
    EXPECT_EQ(TextOf("Page_CardTempBack/Txt_Num"), "x3");
    Tap("GO_OneKey");
    EXPECT_EQ(TextOf("Page_CardTempBack/Txt_Num"), "x1");
    Tap("GO_OneKey");
    ExpectToast("CARD_BOX_NOT_EXSIT");
}

TEST_F(CardWalk, QuickSelectionResolvesNoLockedCard) {
    EnterCity([](server::Player& player) { server::FindCardOfKind(player, 1001)->set_locked(true); });
    Tap("Page_MainCity/Tran_Store");
    Tap("Tran_BatchFetter"); // selects cards, and forgets them again
    Tap("Tran_BatchFetter");
    Tap("Tran_resolvebtn");
    Tap("Page_CardList/Tran_Sure");
    // The refusal proves that nothing ticked in the fetter mode was carried over. Otherwise this
    // button would have resolved those cards.
    ExpectToast("PLEASE_SELECT_RESOLVE_CARD_LIST");
    Tap("Tran_AutoSelect");
    Tap("Tran_NotMaxFetter");
    Tap("Tran_Selected");
    Tap("Page_CardList/Tran_Sure");
    ExpectPage("Page_TaskReward");
    // The locked copy is the one that stays, whereas 1005, which nothing protects, is used up
    // entirely.
    EXPECT_EQ(CardManager::Instance().CountOf(1001), 1);
    EXPECT_EQ(CardManager::Instance().CountOf(1005), 0);
    EXPECT_EQ(CardManager::Instance().CountOf(1009), 1);
}

TEST_F(CardWalk, TheFetterModeRaisesAllCardsThatHaveSpareCopies) {
    EnterCity();
    Tap("Page_MainCity/Tran_Store");
    Tap("Tran_BatchFetter");
    // Read before the tap, because the fetter mode and its button are gone afterwards. The
    // announced price must be the gold that is really taken.
    const std::string announced = TextOf("Txt_FetterConsume");
    const auto gold = [] { return PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_GOLD); };
    const auto before = gold();
    Tap("Tran_FetterBtn");
    EXPECT_EQ(announced, fmt::format("Costs {} gold", before - gold()));
    EXPECT_EQ(CardManager::Instance().CountOf(1017), 1);
    EXPECT_EQ(CardManager::Instance().GetCardByDefId(1017).front()->FetterLv, 1);
    EXPECT_FALSE(Sees("Tran_FetterBtn"));
}

TEST_F(CardWalk, TheFetterModeUsesUpOnlyPlainCopies) {
    // The veteran has raised one copy of each of these cards. The others are made here.
    constexpr int kPlain = 1002, kLevel = 1003, kFetter = 1004, kLocked = 1006, kInTeam = 1007, kFewPlain = 1008,
                  kPlainBesideRaised = 1011, kSkill = 1014;
    EnterCity([](server::Player& player) {
        // The return type is written out because a lambda would otherwise return a copy of the
        // message, and the setters chained to the call would change that copy instead of the
        // server's card.
        const auto addCopy = [&player](int cardId) -> pb::MsgCardInfo& {
            return *server::FindCard(player, server::AddCards(player, cardId).front());
        };
        addCopy(kPlain);
        addCopy(kLevel).set_level(2);
        addCopy(kFetter).set_fetters_lv(1);
        addCopy(kLocked).set_locked(true);
        auto& place = *server::FindTeam(player, 3)->add_card_id();
        place.set_index(1);
        place.set_card_id(addCopy(kInTeam).uid());
        server::FindCardOfKind(player, kFewPlain)->set_fetters_lv(1); // the next level takes two copies
        addCopy(kFewPlain);
        addCopy(kFewPlain).set_level(10);
        addCopy(kPlainBesideRaised);
        addCopy(kPlainBesideRaised).set_exp(100);
        addCopy(kSkill).mutable_skills(0)->set_skill_lv(2);
    });
    Tap("Page_MainCity/Tran_Store");
    for (int level = 1; level <= 2; ++level) { // the veteran has spare copies for two
        Tap("Tran_BatchFetter");
        Tap("Tran_FetterBtn");
    }
    const auto counts = [](std::initializer_list<int> cards) {
        Ints counts;
        for (const int card : cards) counts.push_back(CardManager::Instance().CountOf(card));
        return counts;
    };
    // The plain copy of kPlain is used up, leaving 1. Copies with a level, a fetter level, a lock,
    // a place in a team or a raised skill stay, so those cards keep 2. kFewPlain has one plain
    // copy where two are needed and keeps all 3. kPlainBesideRaised loses its plain copy and keeps
    // the one with experience, 3 - 1 = 2.
    EXPECT_EQ(counts({kPlain, kLevel, kFetter, kLocked, kInTeam, kFewPlain, kPlainBesideRaised, kSkill}),
              (Ints{1, 2, 2, 2, 2, 3, 2, 2}));

    // Nothing is left to raise now, so the mode costs nothing and its button is refused. Tapping a
    // card whose spare copy can't be used gets a refusal of its own.
    Tap("Tran_BatchFetter");
    EXPECT_EQ(TextOf("Txt_FetterConsume"), "Costs 0 gold");
    Tap("Tran_FetterBtn");
    ExpectToast("UI_CARD_LIST_FETTER_EMPTY");
    TapRow("List_Card", SayingKey("CARD_1014"));
    ExpectToast("UI_CARD_LIST_FETTER_CANNOUT_LOCAL");
}

TEST_F(CardWalk, TheFetterModeLeavesATeamAloneWhileItExploresTheMaze) {
    constexpr int kCard = 1002;
    EnterCity([](server::Player& player) {
        auto& team = *server::Mazes(player).add_group();
        team.set_role_id(server::FindRoleOfKind(player, 1)->uid());
        // The team holds the spare copy of the card, the very one that raising its fetters would
        // use up.
        team.add_card_uids(server::AddCards(player, kCard).front());
    });
    const auto raise = [this] {
        Tap("Page_MainCity/Tran_Store");
        Tap("Tran_BatchFetter");
        Tap("Tran_FetterBtn");
        ReturnToCity();
        Settle();
        return CardManager::Instance().CountOf(kCard);
    };
    MarzeRequestDispatcher::SendStartExplore(1);
    Settle();
    // While the team explores, both copies must remain. Once the exploration is given up, the same
    // steps use the spare one and leave 1.
    EXPECT_EQ(raise(), 2);
    MarzeRequestDispatcher::SendGiveUpExploreMarze();
    Settle();
    EXPECT_EQ(raise(), 1);
}

TEST_F(CardWalk, TheFetterModeDropsACardWhoseSpareCopyWasRaisedMeanwhile) {
    EnterCity();
    Tap("Page_MainCity/Tran_Store");
    Tap("Tran_BatchFetter");
    const int ticks = Count("List_Card/Tran_select");
    const auto copies = CardManager::Instance().GetCardByDefId(1017);
    // Changes the copy with the lowest level, the spare one, on the server alone. At level 2 it is
    // no longer plain, and the client learns of it when it connects again, so one tick has to go.
    server::FindCard(OnServer(), std::ranges::min(copies, {}, &Card::Level)->Uid)->set_level(2);
    CutConnection();
    EXPECT_EQ(Count("List_Card/Tran_select"), ticks - 1);
}

TEST_F(CardWalk, WhoseAnswerIsLostDoesNotRaiseTheNextFettersWhenHeTapsOn) {
    // With 5 more copies there is enough for further levels, so it isn't a lack of cards that
    // keeps the later taps from raising anything.
    EnterCity([](server::Player& player) { server::AddCards(player, 1017, 5); });
    Tap("Page_MainCity/Tran_Store");
    Tap("Tran_BatchFetter");
    // The place is noted while the button is still there. The taps below go to this point, as a
    // player's would who hasn't noticed that the first one worked.
    const Vec2 finger = player_.PointOf("Tran_FetterBtn");
    TapAndLoseAnswer("Tran_FetterBtn");
    EXPECT_EQ(CardManager::Instance().GetCardByDefId(1017).front()->FetterLv, 1);
    for (int tap = 0; tap < 3; ++tap) {
        player_.Look();
        player_.Down(finger);
        player_.Frames();
        player_.Up();
        Settle();
    }
    EXPECT_EQ(Received<pb::ReqBatchFetterUp>().size(), 1u);
}

TEST_F(CardWalk, TheFetterModeSparesADeselectedCardUntilTheListIsSortedAnew) {
    EnterCity();
    Tap("Page_MainCity/Tran_Store");
    Tap("Tran_BatchFetter");
    const auto cost = [this] { return TextOf("Txt_FetterConsume"); };
    const std::string ofAll = cost();
    // The list under this key has the order of the rows on the page, so the position of a card in
    // it serves as the number of the row to tap.
    const CardList cards = CardManager::Instance().FetterCardList("Page_CardList_Fetter");
    const auto first = std::ranges::find_if(cards, [](const CardPtr& card) { return card->CanFetter(); });
    Tap(fmt::format("List_Card/{}", first - cards.begin()));
    const std::string ofTheOthers = cost();
    EXPECT_NE(ofTheOthers, ofAll);
    // The deselection has to outlast the new login, or the card would be raised against the
    // player's wish. Sorting by another value starts the selection afresh, and the price is that
    // of all cards again.
    CutConnection();
    EXPECT_EQ(cost(), ofTheOthers);
    Tap("Tran_CardSort");
    Tap(SayingKey("UI_POWER_TEXT"));
    EXPECT_EQ(cost(), ofAll);
}

TEST_F(CardWalk, TheListAndItsSelectionFollowALostConnection) {
    EnterCity();
    Tap("Page_MainCity/Tran_Store");
    Tap("Tran_resolvebtn");
    Tap("List_Card/0");
    EXPECT_EQ(TextOf("Txt_selectcount").substr(0, 2), "1/");
    const auto selected = CardManager::Instance().ResolveCardList("Page_CardList_Resolve").front()->Uid;
    // Takes the selected card away on the server alone. After the reconnect the selection must not
    // count a card that no longer exists.
    server::Erase(server::CardBox(OnServer()).mutable_card(), &pb::MsgCardInfo::uid, selected);
    CutConnection();
    EXPECT_EQ(TextOf("Txt_selectcount").substr(0, 2), "0/");
}

TEST_F(CardWalk, ACardThatIsLockedMeanwhileLeavesTheSelection) {
    EnterCity();
    Tap("Page_MainCity/Tran_Store");
    Tap("Tran_resolvebtn");
    for (const char* card : {"List_Card/0", "List_Card/1"}) Tap(card);
    // Both cards are noted beforehand, since the second has left the manager by the time it is
    // looked up. The lock takes the first out of the selection, so the button resolves just the
    // other one.
    const CardList listed = CardManager::Instance().ResolveCardList("Page_CardList_Resolve");
    CardRequestDispatcher::Instance().ReqLockCard(listed[0]->Uid);
    Settle();
    EXPECT_EQ(TextOf("Txt_selectcount").substr(0, 2), "1/");
    Tap("Page_CardList/Tran_Sure");
    EXPECT_FALSE(CardManager::Instance().GetCard(listed[1]->Uid));
}

TEST_F(CardWalk, ACardIsResetForDiamonds) {
    EnterCity();
    const auto card = CardManager::Instance().GetCardByDefId(1018).front();
    const auto diamonds = Diamonds();
    OpenCardReset(card->Uid);
    Wait(1);
    Tap("Page_CardReset/Tran_Sure");
    ExpectClosed("Page_CardReset");
    // The pointer dates from before the reset, so the manager has to change this very card rather
    // than put another in its place.
    EXPECT_EQ(card->Level, 1);
    EXPECT_EQ(Diamonds(), diamonds - 50);
}

TEST_F(CardWalk, AResetWhoseAnswerIsLostIsNotPaidTwice) {
    EnterCity();
    const auto uid = CardManager::Instance().GetCardByDefId(1018).front()->Uid;
    OpenCardReset(uid);
    auto& card = *server::FindCard(OnServer(), uid);
    // Brings the server's card to the state after a reset, as if the request had arrived and its
    // answer had been lost. On reconnecting, the page must close by itself, so that the player
    // can't pay again.
    card.set_level(1);
    for (auto& skill : *card.mutable_skills()) skill.set_skill_lv(1);
    CutConnection();
    ExpectClosed("Page_CardReset");
}

TEST_F(CardWalk, TheFilterSparesTheCopyAtTheHighestFetterLevel) {
    EnterCity();
    CardList copies = CardManager::Instance().GetCardByDefId(1005);
    ASSERT_GE(copies.size(), 3u);
    copies.resize(3);
    // As long as none of the copies stands out by its fetter level, the filter selects none. With
    // the middle one at 3, the other two are offered.
    EXPECT_TRUE(ResolveFilter().Select(copies).empty());
    copies[1]->FetterLv = 3;
    EXPECT_EQ(ResolveFilter().Select(copies), (CardUids{copies[0]->Uid, copies[2]->Uid}));
    EXPECT_TRUE(ResolveFilter{.types = {pb::CARD_TYPE_EXP}}.Select(copies).empty());
}

/// The limited draw ends while the player has his finger over its button, and another one takes its place.
class EndingPoolWalk : public CardWalk {
protected:
    void SetUp() override {
        EnterCity([](server::Player& player) { server::Grant(player, server::Gems(5000)); });
        OpenPool(kLimitedPool);
        // Kept as a point on the screen, because the taps must land there even when the button
        // belongs to another pool.
        drawTen_ = player_.PointOf("Page_ExtractCard/GO_Ten");
    }
    void End() {
        pb::S2CNotifyRemoveCardPool ended;
        ended.set_pool_id(kLimitedPool);
        Push(ended);
    }
    /// Like the next one, it doesn't wait until the screen is at rest.
    void Push(const Message& message) {
        server_.Game().Push(message);
        player_.Frames(3);
    }
    void TapAtOnce() {
        player_.Down(drawTen_);
        player_.Frames();
        player_.Up();
        player_.Frames(3);
    }

    Vec2 drawTen_;
};

TEST_F(EndingPoolWalk, WhoIsAboutToDrawPaysForNoOther) {
    player_.Down(drawTen_);
    player_.Frames();
    // The pool ends between the press and the release, so the release must not draw from the pool
    // that took its place. A tap half a second later is still ignored, even though the page was
    // filled again in between. After another second the button works, and one request goes out.
    End();
    player_.Up();
    player_.Wait(0.5);
    Push(pb::S2CNotifyPlayerSpecailChange()); // fills the page again
    TapAtOnce();
    EXPECT_TRUE(Received<pb::ReqExtractCard>().empty());

    player_.Wait(1);
    TapAtOnce();
    EXPECT_EQ(Received<pb::ReqExtractCard>().size(), 1u);
}

TEST_F(EndingPoolWalk, WhoTapsAgainAfterALateRefusalPaysForNoOther) {
    // This handler gives no answer, so the request stays open until the walk sends the refusal
    // itself.
    server_.Game().On<pb::ReqExtractCard>([](server::Session&, const auto&) {});
    TapAtOnce();
    End();
    // After 3 seconds the pause that followed the end of the pool is over, as the walk above shows
    // that 1.5 are enough. The tap after the refusal is therefore held back by the refusal itself.
    player_.Wait(3);
    pb::ResExtractCard refused;
    refused.set_result(pb::ResExtractCard::CARD_POOL_NOT_OPEN);
    Push(refused);
    ExpectToast("CARD_POOL_NOT_OPEN");
    TapAtOnce();
    EXPECT_EQ(Received<pb::ReqExtractCard>().size(), 1u);
}

TEST_F(CardWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(40, [this] { Tap("Page_MainCity/Tran_Quest"); });
}

TEST_F(CardWalk, TheRestlessPlayerFindsNothingInTheList) {
    EnterCity();
    Roam(40, [this] { Tap("Page_MainCity/Tran_Store"); });
}

TEST(CardDrawRules, TheRingBulgesBehindItsMiddle) {
    // The angle is in degrees, and 180 is the middle, where a card has its full size. At 72 it is
    // set off by about 216 in y and shrunk to 0.7382.
    const RingPlace side = PlaceOnRing(72), front = PlaceOnRing(180);
    EXPECT_NEAR(side.position.x, 686.08, 0.01);
    EXPECT_NEAR(side.position.y, 215.99, 0.01);
    EXPECT_NEAR(side.scale, 0.7382, 0.0001);
    EXPECT_NEAR(front.position.y, 0, 0.01);
    EXPECT_NEAR(front.scale, 1, 0.0001);
}

TEST(CardDrawRules, SmallChancesHaveTwoDecimals) {
    EXPECT_EQ(ChanceText(0.05f), "5.00%");
    // At 10% the change to one decimal has already taken place, so the text keeps three digits on
    // both sides of the limit.
    EXPECT_EQ(ChanceText(0.1f), "10.0%");
    EXPECT_EQ(ChanceText(0.125f), "12.5%");
}

} // namespace
} // namespace game
