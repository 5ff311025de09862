/*
 * Plays the team pages with taps and drags against the test server and checks what is shown, what
 * was sent and what the managers hold. A walk enters the city, opens a page and acts on it.
 * Changes to an own team are sent as they are made and count once the server confirms them, while
 * a borrowed card is never saved and goes with the fight alone. Before a fight, OpenBeforeFight
 * swaps the fight action for one that writes into fights_, so the walks compare the noted teams
 * and borrowed cards.
 */
#include <numeric>

#include "TeamPage.h"
#include "battle_ui/Open.h"
#include "cards/model/CardManager.h"
#include "missions/model/SweepData.h"
#include "player/Open.h"
#include "player/model/PlayerDataManager.h"
#include "proto/assist.pb.h"
#include "proto/groups.pb.h"
#include "proto/system.pb.h"
#include "roles/Open.h"
#include "roles/model/AssistFightManager.h"
#include "roles/model/GroupManager.h"
#include "roles/model/RoleManager.h"
#include "roles/team/LineUpSummary.h"
#include "roles/team/Page_Group.h"
#include "roles/widgets/Com_CardEntityGroup.h"
#include "roles/widgets/Com_ItemGoTips.h"
#include "server/Handler.h"
#include "shop/Open.h"
#include "shop/model/TalentManager.h"
#include "tables/fights/Stage.h"
#include "tables/system/Features.h"

namespace game {
namespace {

// The first four stand in the newcomer's first team, in this order.
constexpr int kPip = 1001, kCinder = 1002, kBarrow = 1003, kWisp = 1004, kFerris = 1005, kTansy = 1006, kBurdock = 1007;

class TeamWalk : public WalkWithTeam {
protected:
    /// A newcomer, whose first team has four cards. Beside it he has three other cards and a second Pip.
    void EnterWithSpareCards() {
        EnterCity("ann", [](server::Player& ann) {
            server::FinishTutorial(ann);
            for (const int id : {kPip, kFerris, kTansy, kBurdock}) server::AddCards(ann, id);
        });
    }
    void OpenTeams() {
        Tap("Page_MainCity/Tran_Gift");
        ExpectPage("Page_Group");
    }
    /// Opens the page before a fight that only notes what it would send.
    void OpenBeforeFight(FightEntry entry = {.dungeon = pb::DUNGEON_SANDTABLE, .cost = 6}) {
        // ChosenAssist is read when the fight is started, so a card taken out before then isn't
        // noted. With none borrowed, index and position are -1.
        entry.fight = [this](int teamId) {
            const auto [index, position] = ChosenAssist();
            fights_.push_back({teamId, index, position});
        };
        entry.Open();
        Settle();
    }

    /// Lays the shop over the page and comes back.
    void VisitTheShop() {
        OpenShop();
        Tap("Page_Shop/Tran_back");
    }

    static std::string NameOf(int cardId) { return CardCSVData::Instance().getInfoByID(cardId)->Name; }
    Ref<Node> Tile(int cardId) { return ScrollTo("List_Content", Saying(NameOf(cardId))); }
    // Goes by the lender's name, since an offered card may be of the same kind as another one.
    Ref<Node> Offered(const AssistCard& card) { return ScrollTo("Tran_Assistfightlist", Saying(card.nickName)); }
    /// The kinds of the cards at the six positions of a team, as the server has confirmed them.
    static Ints KindsIn(int teamId) {
        // A 0 stands for an empty position as well as for a card that the manager doesn't know.
        // The team itself must exist, as it is used without a check.
        Ints kinds;
        for (int position = 1; position <= IGroup::kPositions; ++position) {
            const auto card =
                CardManager::Instance().GetCard(GroupManager::Instance().GetGroup(teamId)->CardAt(position));
            kinds.push_back(card ? card->DefId : 0);
        }
        return kinds;
    }

    /// The team, and the index and the position of the borrowed card.
    std::vector<Ints> fights_;
};

TEST_F(TeamWalk, CardsAreTappedDraggedAndTakenOut) {
    EnterWithSpareCards();
    OpenTeams();
    EXPECT_FALSE(Sees("GO_Fight"));
    // Position 6 is empty, so there is nothing to take out.
    Tap(Position(6));
    ExpectToast("ui_current_select_group_isNull");

    // A drag places the card where it ends, a tap on the first free position. With 1 to 4 and 6
    // taken, Tansy lands on 5.
    DragCardTo(Tile(kFerris), 6);
    Tap(Tile(kTansy));
    EXPECT_EQ(KindsIn(1), (Ints{kPip, kCinder, kBarrow, kWisp, kTansy, kFerris}));

    // In a full team a tap finds no place, whereas a drag onto a taken position replaces its card,
    // as Burdock's does below.
    Tap(Tile(kBurdock));
    ExpectToast("ui_current_group_item_full");
    // Pip is refused even on the position where a Pip stands.
    DragCardTo(Tile(kPip), 1);
    ExpectToast("CARD_CONF_CANNOT_REPEAT");
    // This drag ends short of any position. None of the three attempts may send anything, so the
    // two requests are those for Ferris and Tansy.
    Drag(Tile(kBurdock), {0, 40});
    EXPECT_EQ(Received<pb::ReqSetGroup>().size(), 2u);

    DragCardTo(Tile(kBurdock), 3);
    // A tap on a taken position takes its card out. The request still lists six positions instead
    // of leaving out the empty one.
    Tap(Position(2));
    EXPECT_EQ(KindsIn(1), (Ints{kPip, 0, kBurdock, kWisp, kTansy, kFerris}));
    EXPECT_EQ(Received<pb::ReqSetGroup>().back().group().card_id_size(), 6);
    EXPECT_EQ(TextOf("Txt_TeamPower"), std::to_string(GroupManager::TeamPower(*GroupManager::Instance().GetGroup(1))));

    // When the server refuses, the team stays as last confirmed, so position 2, at index 1, is
    // still empty.
    Refuse<pb::ReqSetGroup>(pb::ResSetGroup::GROUP_CARD_NOT_EXSIT);
    Tap(Tile(kCinder));
    ExpectToast("UI_Card_Not_Exsit");
    EXPECT_EQ(KindsIn(1)[1], 0);
}

TEST_F(TeamWalk, OneCardIsLiftedAtATime) {
    EnterWithSpareCards();
    OpenTeams();
    // Tiles and goals are fetched before a finger is down, because looking up a tile may scroll
    // the list.
    const Ref<Node> tiles[]{Tile(kFerris), Tile(kTansy)};
    const Vec2 goals[]{player_.PointOf(Position(5)), player_.PointOf(Position(6))};
    // Moves both fingers before frames pass, so the page meets each step of the two together.
    const auto both = [this](const auto& move) {
        for (const int finger : {0, 1}) move(finger);
        player_.Frames();
    };
    both([&](int finger) { player_.Down(tiles[finger], finger); });
    // A vertical pull lifts a card; a sideways one scrolls the list.
    both([&](int finger) { player_.MoveBy({0, 60}, finger); });
    both([&](int finger) { player_.Move(goals[finger], finger); });
    both([&](int finger) { player_.Up(finger); });
    Settle();
    // Finger 0 came first and placed Ferris. Tansy was never lifted, so position 6 stays empty.
    EXPECT_EQ(KindsIn(1), (Ints{kPip, kCinder, kBarrow, kWisp, kFerris, 0}));

    // A thumb that merely rests on the screen must not take the one lift there is, or the other
    // finger's drag would place nothing.
    constexpr int kThumb = 1;
    player_.Down(Vec2{1, 270}, kThumb);
    DragCardTo(Tile(kTansy), 6);
    player_.Up(kThumb);
    EXPECT_EQ(KindsIn(1), (Ints{kPip, kCinder, kBarrow, kWisp, kFerris, kTansy}));
}

TEST_F(TeamWalk, ASecondFingerOnTheTileOfALiftedCardScrolls) {
    EnterWithSpareCards();
    OpenTeams();
    const Ref<Node> tile = Tile(kFerris);
    const Vec2 place = player_.PointOf(tile);
    player_.Down(place);
    player_.Frames();
    player_.MoveBy({0, 60});
    player_.Frames();
    // The second finger lands where the first one lifted the card and moves sideways. It must
    // neither take the card over nor stop it from following the first finger.
    player_.Down(place, 1);
    player_.Frames();
    player_.MoveBy({-60, 0}, 1);
    player_.Frames();
    player_.Move(player_.PointOf(Position(5)));
    player_.Frames();
    // The finger with the card goes up first, over position 5.
    player_.Up();
    player_.Up(1);
    Settle();
    EXPECT_EQ(KindsIn(1)[4], kFerris);
    DragCardTo(Tile(kTansy), 6);
    EXPECT_EQ(KindsIn(1)[5], kTansy) << "the first card still hangs there";
}

TEST_F(TeamWalk, ASidewaysDragScrollsAndPlacesNothing) {
    EnterCity();
    OpenTeams();
    const auto before = TextsOf("List_Content");
    Drag(player_.All("List_Content/Img_card").at(4), {-500, 10});
    EXPECT_NE(TextsOf("List_Content"), before);

    // The finger drifts onto a position.
    player_.Down(player_.All("List_Content/Img_card").at(4));
    player_.Frames();
    // The first movement decides: after 60 to the side the gesture is a scroll and stays one, so
    // ending on position 1 places nothing.
    player_.MoveBy({-60, 0});
    player_.Frames();
    player_.Move(player_.PointOf(Position(1)));
    player_.Frames();
    player_.Up();
    Settle();
    EXPECT_TRUE(Received<pb::ReqSetGroup>().empty());
}

TEST_F(TeamWalk, ATeamIsChosenRenamedAndGivenALeader) {
    EnterWithSpareCards();
    OpenTeams();
    Tap("GO_Groups");
    // Tide is team 2, whose leader is checked below.
    Tap(Saying("Tide"));
    Tap("Img_FixName");
    Tap(player_.All("GO_Flag").at(1));
    Type("Ipt_Name", "");
    Tap("GO_OK");
    ExpectToast("ui_base_checkStrIsNullOrEmpty");
    // The space is dropped and the rest cut to four characters: Sea42x becomes Sea4. Both the
    // title and the entry in the list must show it.
    Type("Ipt_Name", "Se a42x");
    Tap("GO_OK");
    EXPECT_EQ(TextOf("Txt_GroupName"), "Sea4");
    EXPECT_EQ(player_.Text(player_.All("Txt_Text").at(1)), "Sea4");

    // Confirming the other team without typing a name sends nothing, so one request remains.
    Tap(player_.All("GO_Flag").at(0));
    Tap("GO_OK");
    EXPECT_EQ(Received<pb::ReqEditGroupName>().size(), 1u);
    Tap("GO_Shade");

    Tap("GO_HeadAdd");
    Tap("Page_RoleSelect/GO_Lock");
    ExpectToast("NOT_GET_ROLE");
    Tap("Page_RoleSelect/GO_Like");
    ExpectClosed("Page_RoleSelect");
    EXPECT_EQ(GroupManager::Instance().GetGroup(2)->RoleId, RoleManager::Instance().GetRole()->Uid);
    // Choosing the role that leads already sends nothing either.
    Tap("Page_Group/Tran_Leader/Img_Head");
    Tap("Page_RoleSelect/GO_Like");
    EXPECT_EQ(Received<pb::ReqSetGroup>().size(), 1u);
}

TEST_F(TeamWalk, AFightGetsTheRememberedTeamAndOnlyCardsOfItsElement) {
    EnterCity();
    // Stored before the page opens, since the page picks its team from it.
    GroupManager::SetLocalGroup(pb::DUNGEON_ACTIVITY_TRIAL, 2);
    OpenBeforeFight({.dungeon = pb::DUNGEON_ACTIVITY_TRIAL, .element = pb::Fire, .cost = 2, .costsTickets = true});
    EXPECT_FALSE(Sees("GO_Assist"));
    EXPECT_FALSE(Sees("GO_Continue"));
    EXPECT_EQ(TextOf("Txt_FightCost"), "2");
    const auto faces = player_.All("List_Content/Img_card");
    // Without faces the loop below would pass without checking anything.
    ASSERT_FALSE(faces.empty());
    for (const auto& face : faces)
        EXPECT_EQ(face->GetInParents<Com_CardEntityGroup>()->card->Config()->AtkElement(), pb::Fire);
    FightWithTheTeam();

    // A team that the player does not have gives way to the last one shown.
    GroupManager::SetLocalGroup(pb::DUNGEON_SANDTABLE, 5);
    OpenBeforeFight();
    FightWithTheTeam();

    // The guild's fight doesn't look at the team that it remembers.
    GroupManager::SetLocalGroup(pb::DUNGEON_GUILD, 1);
    OpenBeforeFight({.dungeon = pb::DUNGEON_GUILD, .cost = 0});
    FightWithTheTeam();
    // Team 2 goes in three times: first as the remembered one, then as the last one shown, and
    // again for the guild although 1 is stored there.
    EXPECT_EQ(fights_, (std::vector<Ints>{{2, -1, -1}, {2, -1, -1}, {2, -1, -1}}));
}

TEST_F(TeamWalk, CardsToWhichTheBossIsWeakAreMarked) {
    EnterCity();
    // Held in a variable because `stage` points into it.
    const auto stages = StageCSVData::Instance().mDataInfoList();
    const auto stage = std::ranges::find_if(stages, [](const auto& row) { return !row.BossWeakAtkElem().empty(); });
    ASSERT_NE(stage, stages.end());
    OpenBeforeFight({.stageId = stage->ID});
    // The number of matches serves as a truth value for count_if: 0 means that the boss isn't weak
    // to the card's element.
    const auto hasAdvantage = [&](int cardId) {
        return std::ranges::count(stage->BossWeakAtkElem(), CardCSVData::Instance().getInfoByID(cardId)->AtkElement());
    };
    EXPECT_EQ(Count("Tran_Group/GO_WeakAtkElem"), std::ranges::count_if(KindsIn(1), hasAdvantage));
    EXPECT_TRUE(Sees("List_Content/GO_WeakAtkElem"));
    // Without a stage there is no boss to compare with, so the marks must be gone.
    OpenBeforeFight();
    EXPECT_FALSE(Sees("GO_WeakAtkElem"));
}

TEST_F(TeamWalk, OneCardIsBorrowedForTheFight) {
    EnterWithSpareCards();
    OpenBeforeFight();
    // `first` and `second` refer to cards of this list, so it is kept for the whole walk.
    const auto offer = AssistFightManager::Instance().OfferedCards();
    const AssistCard &first = *offer.at(0), &second = *offer.at(1);
    // GO_CheckBg brings up the buttons that lead to a card's details. Five cards stand in the team
    // after the next tap, but the borrowed one gets no button.
    Tap("GO_CheckBg");
    Tap("GO_Assist");
    Tap(Offered(first));
    EXPECT_EQ(Count("Tran_Group/Tran_EnterCard"), 4) << "a borrowed card has no details";
    // One card may be borrowed at a time. A tap on a second is refused, while dropping it on the
    // first, as below, exchanges the two.
    Tap(Offered(second));
    ExpectToast("ui_group_already_select_assist_Card");
    FightWithTheTeam();
    EXPECT_EQ(PlayerDataManager::Instance().mAssistData->playerid, first.playerid);

    DragCardTo(Offered(second), 5);
    FightWithTheTeam();
    // Borrowing so far has left the saved team as it was.
    EXPECT_TRUE(Received<pb::ReqSetGroup>().empty());

    // With position 5 cleared, the other card is dropped on Pip, who leaves the saved team for it.
    Tap(Position(5));
    DragCardTo(Offered(first), 1);
    FightWithTheTeam();
    // Switches back to the own cards. Position 1 is empty in the saved team but holds the borrowed
    // card on the page, so Ferris goes to 5.
    Tap("GO_Assist");
    Tap(Tile(kFerris));
    EXPECT_EQ(KindsIn(1), (Ints{0, kCinder, kBarrow, kWisp, kFerris, 0}));

    // An own card dropped on the borrowed one sends it away, so the last fight is noted with -1
    // and no assist data is left.
    DragCardTo(Tile(kTansy), 1);
    FightWithTheTeam();
    EXPECT_EQ(KindsIn(1).front(), kTansy);
    EXPECT_EQ(PlayerDataManager::Instance().mAssistData, nullptr);
    EXPECT_EQ(fights_,
              (std::vector<Ints>{{1, first.Index, 5}, {1, second.Index, 5}, {1, first.Index, 1}, {1, -1, -1}}));
}

TEST_F(TeamWalk, ABorrowedCardOutlastsALostConnectionAndAVisitToTheShop) {
    EnterWithSpareCards();
    OpenBeforeFight();
    // Noted before the connection is cut, as the offer may be a different one afterwards.
    const auto lender = AssistFightManager::Instance().OfferedCards().front()->playerid;
    Tap("GO_Assist");
    Tap(Offered(*AssistFightManager::Instance().OfferedCards().front()));
    CutConnection();
    VisitTheShop();
    FightWithTheTeam();
    ASSERT_TRUE(PlayerDataManager::Instance().mAssistData);
    EXPECT_EQ(PlayerDataManager::Instance().mAssistData->playerid, lender);
}

TEST_F(TeamWalk, ABorrowedCardIsNotTakenAlongToTheNextFight) {
    EnterWithSpareCards();
    OpenBeforeFight();
    Tap("GO_Assist");
    Tap(Offered(*AssistFightManager::Instance().OfferedCards().front()));
    Tap("Page_Group/Tran_back");
    OpenBeforeFight({.cost = 6}); // where nobody lends
    FightWithTheTeam();
    EXPECT_EQ(fights_, (std::vector<Ints>{{1, -1, -1}}));
}

TEST_F(TeamWalk, ABorrowedCardGoesWhenTheNextTeamHasItsPlaceTaken) {
    EnterCity();
    GroupManager::SetLocalGroup(pb::DUNGEON_SANDTABLE, 2);
    OpenBeforeFight();
    const auto offer = AssistFightManager::Instance().OfferedCards();
    // Needs a kind that team 2 lacks, since a second card of a kind would be refused.
    const auto& lent =
        *std::ranges::find_if(offer, [](const auto& card) { return !std::ranges::count(KindsIn(2), card->DefId); });
    Tap("GO_Assist");
    Tap(Offered(*lent));
    // Positions 1 to 5 of team 2 are taken, so the tap finds 6.
    EXPECT_EQ(ChosenAssist().position, 6);
    Tap("GO_Groups");
    // Dawn is team 1, where an own card stands on position 6. That card stays and the borrowed one
    // goes.
    Tap(Saying("Dawn"));
    Tap("GO_GroupMenu/GO_Shade");
    FightWithTheTeam();
    EXPECT_EQ(fights_, (std::vector<Ints>{{1, -1, -1}}));
}

TEST_F(TeamWalk, ARunOfFightsBeginsWithTheBorrowedCard) {
    EnterCity();
    OpenBeforeFight({.feature = pb::SAND_TABLE_MODEL,
                     .dungeon = pb::DUNGEON_SANDTABLE,
                     .mission = Imission{.Status = pb::MISSION_STATUS_FINISH},
                     .cost = 6});
    const auto offer = AssistFightManager::Instance().OfferedCards();
    const auto& lent =
        *std::ranges::find_if(offer, [](const auto& card) { return !std::ranges::count(KindsIn(1), card->DefId); });
    Tap("GO_Assist");
    DragCardTo(Offered(*lent), 5);
    Tap("Page_Group/GO_Continue");
    Tap("Btn_Start");
    // Gives the run time to reach its first fight; one fight, and no second, is expected by then.
    Wait(2);
    EXPECT_EQ(fights_, (std::vector<Ints>{{1, lent->Index, 5}}));
    ASSERT_TRUE(PlayerDataManager::Instance().mAssistData);
    EXPECT_EQ(PlayerDataManager::Instance().mAssistData->playerid, lent->playerid);
}

TEST_F(TeamWalk, ABorrowedCardReplacesOnlyTheOwnCardOfItsKindThatItIsDroppedOn) {
    EnterCity();
    OpenBeforeFight();
    const Ints kinds = KindsIn(1);
    const auto offer = AssistFightManager::Instance().OfferedCards();
    // Finds an offered card whose kind is in the team. The result points into `offer`, so the
    // place in the team is searched for separately and counted from 1.
    const auto twin = std::ranges::find_first_of(offer, kinds, {}, &Card::DefId);
    ASSERT_NE(twin, offer.end());
    const int position = static_cast<int>(std::ranges::find(kinds, (*twin)->DefId) - kinds.begin()) + 1;

    Tap("GO_Assist");
    // Takes the next position, with 1 after 6: 5 gives 6 and 6 gives 1. There the twin would stand
    // beside the own card of its kind.
    DragCardTo(Offered(**twin), position % 6 + 1);
    ExpectToast("CARD_CONF_CANNOT_REPEAT");
    EXPECT_EQ(KindsIn(1), kinds);
    // Dropped on that own card it repeats nothing, because the own card leaves the team.
    DragCardTo(Offered(**twin), position);
    EXPECT_EQ(KindsIn(1)[position - 1], 0);
    EXPECT_EQ(ChosenAssist().position, position);
}

TEST_F(TeamWalk, TheOverviewSumsTheTeamUp) {
    EnterCity();
    OpenTeams();
    Tap("GO_InfoBg");
    ExpectPage("Page_GroupInfo");
    EXPECT_EQ(Count("Tran_APS/Txt_Title"), 10);

    const auto card = CardManager::Instance().GetCard(GroupManager::Instance().GetGroup(1)->CardAt(1));
    // No leader, an empty position and a uid without a card leave one member, so the sums can be
    // compared with a single card.
    const auto alone = LineUpSummary::Of(0, {0, card->Uid, 987654});
    EXPECT_EQ(alone.members.size(), 1u);
    EXPECT_EQ(alone.attributes.Get(pb::MaxHP), card->Pro().Get(pb::MaxHP));
    EXPECT_EQ(alone.attributes.Get(pb::APUp), 10 + TalentManager::Instance().PlayerBox.Get(pb::APUp));
    // The counts by cost add up to the number of skills, two for one card.
    EXPECT_EQ(std::accumulate(alone.skillsByCost.begin(), alone.skillsByCost.end(), 0), 2);

    // The team's 1500 are ten-thousandths, while the card's 0.15 below is a fraction; both read
    // 15.00%. InitApAdd rounds 1.2 up to 2, and AP cuts 12.9 down to 12.
    EXPECT_EQ(TeamAttributeText(pb::GoldDropAdd, 1500), "15.00%");
    EXPECT_EQ(TeamAttributeText(pb::InitApAdd, 1.2f), "+2");
    EXPECT_EQ(CardAttributeText(pb::Hit, 0.15f), "15.00%");
    EXPECT_EQ(CardAttributeText(pb::AP, 12.9f), "12");
}

TEST_F(TeamWalk, LentCardsAreSentOnlyWhenTheyAreSaved) {
    EnterWithSpareCards();
    OpenAssistCards();
    Settle();
    // Nothing has changed yet, so saving sends nothing.
    Tap("GO_Save");
    EXPECT_TRUE(Received<pb::ReqSetAssistFightCard>().empty());

    DragCardTo(Tile(kFerris), 2);
    // The first tap puts Pip on 1, the second is refused as a repeat. He is taken out again below,
    // so position 1 is saved as 0 and Ferris keeps 2.
    Tap(Tile(kPip));
    Tap(Tile(kPip));
    ExpectToast("CARD_CONF_CANNOT_REPEAT");
    Tap(Position(1));
    EXPECT_TRUE(Received<pb::ReqSetAssistFightCard>().empty());
    Tap("GO_Save");
    ExpectToast("ui_setAssistFight_success");
    const auto marin = CardManager::Instance().GetCardByDefId(kFerris).at(0)->Uid;
    EXPECT_EQ(AssistFightManager::Instance().cardIdList, (std::vector<std::int64_t>{0, marin, 0, 0, 0, 0}));
}

TEST_F(TeamWalk, TheSortButtonOfTheLentCardsNamesTheChosenOrderUntilThePageIsClosed) {
    EnterCity();
    // The second round shows that closing the page brought the button back to Sort.
    for (int openings = 0; openings < 2; ++openings) {
        OpenAssistCards();
        Settle();
        EXPECT_EQ(TextOf("Page_SetAssistFight/Txt_Sort"), "Sort");
        Tap("Page_SetAssistFight/GO_Sort");
        Tap(Saying("Power"));
        Tap("Page_Sort/Shade");
        EXPECT_EQ(TextOf("Page_SetAssistFight/Txt_Sort"), "Power");
        ReturnToCity();
    }
}

TEST_F(TeamWalk, ACardThatComesLateCanBePlacedAtOnce) {
    // Hands out a card while a page is open and then clears away the pages that announce it.
    const auto receive = [this](const std::string& card) {
        Gm("card " + card);
        Tap("Page_CardRecruit/Raw_Bg");
        Dismiss("Page_TaskReward");
    };
    EnterCity("ann");
    OpenAssistCards();
    // 1006 is Tansy, and 1007 below is Burdock. Finding the tile is the check: a list that wasn't
    // refreshed would not have it.
    receive("1006");
    Tap(Tile(kTansy));
    ReturnToCity();
    OpenArenaTeam();
    receive("1007");
    Tap(Tile(kBurdock));
}

TEST_F(TeamWalk, TheDetailsOfACardToLendLeadOnToTheNextOfAllCards) {
    EnterCity();
    OpenAssistCards();
    Settle();
    Tap("GO_CheckBg");
    const auto button = player_.WaitFor("List_Content/Tran_EnterCard");
    // Starts from whichever card the list shows first, so the walk doesn't depend on the sorting.
    const auto shown = button->GetInParents<Com_CardEntityGroup>()->card;
    CardList cards = CardManager::Instance().GetNormalCards();
    // Turns the list until the shown card is first. The next one is then at index 1, even when the
    // shown card was the last.
    std::ranges::rotate(cards, std::ranges::find(cards, shown));
    Tap(button);
    Tap("Img_Right");
    EXPECT_EQ(TextOf("Header/Txt_Name"), cards.at(1)->Config()->Name.Text());
}

TEST_F(TeamWalk, AnotherAssistantIsChosen) {
    EnterCity();
    OpenReplaceAssistant();
    Settle();
    // Without a choice the page closes and nothing is sent.
    Tap("GO_Sure");
    ExpectClosed("Page_ReplaceAssistant");
    EXPECT_TRUE(Received<pb::ReqSetAssistor>().empty());

    OpenReplaceAssistant();
    Settle();
    Tap(Tile(kTansy));
    // The chosen card must still be chosen after another page has covered this one.
    VisitTheShop();
    Tap("GO_Sure");
    ExpectClosed("Page_ReplaceAssistant");
    EXPECT_EQ(PlayerDataManager::Instance().AssistorId, kTansy);
}

TEST_F(TeamWalk, ASourceIsSweptOnlyWhenItsMissionIsClearedAndTheItemIsShort) {
    constexpr int kCleared = 10010002, kReached = 10010003, kUnknown = 20010005;
    EnterWithSpareCards();
    Gm(fmt::format("pass {}", kCleared));
    // This page comes up after the mission is passed and has to go before the teams can be opened.
    Tap("Page_PlayerLevelUp/Shade");
    OpenTeams();
    auto& pages = UIManagerEx::Instance();
    const auto row = pages.OnCreatUI<Com_ItemGoTips>(pages.GetUI<Page_Group>());
    const auto show = [&](int sourceId, bool sweepView, int wanted) {
        // `wanted` decides whether the gold is short: the player has at least 1, but not
        // 1'000'000.
        const ResourceItem gold(pb::RESOURCE_SPECIAL, pb::SPECIAL_GOLD, wanted);
        row->FreshItem(*SourceCSVData::Instance().getInfoByID(sourceId), gold, sweepView, gold);
        Settle();
    };

    show(kUnknown, false, 1);
    EXPECT_FALSE(Sees("GO_SweepOne"));
    Tap("Txt_ItemGoFromName");
    ExpectToast("MODEL_NOT_OPEN");
    show(kReached, true, 1'000'000);
    Tap("GO_SweepOne");
    ExpectToast("MODEL_NOT_OPEN");
    show(kCleared, true, 1);
    Tap("GO_SweepBatch");
    ExpectToast("UI_SWEEP_ITEM_ENOUGH");

    show(kCleared, true, 1'000'000);
    auto& cards = CardManager::Instance();
    // With a box of one place her cards leave no room, and the sweep is refused. The real size is
    // put back before the sweep that has to succeed.
    const int boxSize = std::exchange(cards.BoxNum, 1);
    Tap("GO_SweepOne");
    ExpectToast("CARD_BOX_NOT_EXSIT");

    cards.BoxNum = boxSize;
    Tap("GO_SweepOne");
    // The refused attempts must not have sent anything, so this is the only request.
    const auto sweeps = Received<pb::ReqSweepMission>();
    ASSERT_EQ(sweeps.size(), 1u);
    EXPECT_EQ(sweeps[0].source_id(), kCleared);
    EXPECT_EQ(PlayerDataManager::Instance().Sweep->SweepConf.missionId, kCleared);
}

TEST_F(TeamWalk, AListTileShowsFettersOnlyForANormalCard) {
    constexpr int kMaris = 1017, kGlowmoth = 1091;
    EnterCity();
    OpenTeams();
    auto& pages = UIManagerEx::Instance();
    const auto tile = pages.OnCreatUI<Com_CardEntity>(pages.GetUI<Page_Group>());
    const auto show = [&](int cardId) {
        tile->Refresh(CardManager::Instance().GetCardByDefId(cardId).at(0), {.showFetter = true});
        Settle();
    };
    // The tile was a role's before, as happens in a recycling list.
    tile->Refresh(1, true);
    show(kMaris);
    // Name and level are the only texts allowed; another one would be left over from the role.
    EXPECT_EQ(TextsOf(tile), (Strings{NameOf(kMaris), "LV12"}));
    EXPECT_TRUE(Sees("Com_CardEntity/Img_FetterLv") && Sees("Com_CardEntity/Img_Atkelement"));
    // The same tile must now hide the fetters that it showed for Maris, although showFetter is
    // still set.
    show(kGlowmoth);
    EXPECT_FALSE(Sees("Com_CardEntity/Img_FetterLv"));
}

TEST_F(TeamWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    // Nothing is expected afterwards, so a failure comes from within the roaming itself.
    Roam(80, [this] { OpenBeforeFight(); });
}

} // namespace
} // namespace game
