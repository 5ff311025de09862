/*
 * Plays through the bag, equipment and leader pages as a player would, by tapping named elements
 * and reading texts, toasts and open pages. The client under test talks to a server whose player
 * record the tests can read and edit through OnServer(), so both sides can be compared. EnterCity
 * comes first in each test, and most then open a page and follow one course of taps. Refused
 * requests, lost answers and cut connections are staged to see that the client neither loses nor
 * repeats anything. Where a test sends through a dispatcher instead of a page, it calls Settle
 * before it reads the outcome.
 */
#include "WalkTest.h"
#include "cards/model/CardManager.h"
#include "player/model/PlayerDataManager.h"
#include "proto/equipment.pb.h"
#include "roles/Open.h"
#include "roles/bag/Page_Backpack.h"
#include "roles/equipment/MaterialBoxes.h"
#include "roles/leader/RoleQuests.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/FightRoleDispatcher.h"
#include "roles/model/RoleManager.h"
#include "roles/widgets/EquipFacts.h"
#include "server/Handler.h"
#include "server/services/Attributes.h"
#include "tables/items/Strengthening.h"

namespace game {
namespace {

constexpr int kPlainHelmet = 5002, kStarShoulders = 5101, kStarHelmet = 5102, kWhetstone = 101, kFineWhetstone = 102;

// Serves all three suites of walks: the aliases below only give it other names, so a helper added
// here is there for each of them.
class BagWalk : public WalkTest {
protected:
    static BackpackManager& Bag() { return BackpackManager::Instance(); }
    static int Owned(int itemId) { return Bag().GetItemByDefIdNum(itemId); }
    static int Gold() { return PlayerDataManager::Instance().GetSpecail(pb::SPECIAL_GOLD); }
    static std::string NameOf(int itemId) { return BackpackManager::GetItemInfo(itemId)->Name; }
    static RolePtr Wren() { return RoleManager::Instance().GetRoleByDefId(1); }
    // Dereferences the table entry at once, so the id must exist in the table.
    static const EquipCSVDataInfo& Conf(int id) { return *EquipCSVData::Instance().getInfoByID(id); }

    void OpenBag() {
        Tap("Page_MainCity/Tran_Backpack");
        ExpectPage("Page_Backpack");
    }
    void TapInBag(int itemId) { TapRow("Page_Backpack/Tran_Content", Saying(NameOf(itemId))); }
    // Goes to the second tab first, since the row is looked for by name in the list that is
    // showing.
    void UseFromBag(int itemId) {
        Tap("Page_Backpack/Tab2");
        TapInBag(itemId);
        Tap("Page_ItemTips/Tran_Use");
    }
    // The index counts from 0 among the item icons of the topmost page only, so the popup must
    // already be open.
    void TapIconOfPopup(int index) { Tap(UIManagerEx::Instance().GetTopUI()->FindChild<Com_Item>().at(index)); }
    void OpenLeaders() {
        Tap("Page_MainCity/Tran_Role");
        ExpectPage("Page_RoleInfo");
    }
    /// What the client believes of its bag and its gold is what the server has.
    void ExpectInStep() {
        EXPECT_EQ(Gold(), server::Amount(OnServer(), pb::SPECIAL_GOLD));
        // Compares the number of entries, not their contents; stack sizes are checked with Owned
        // where they matter.
        EXPECT_EQ(std::ssize(Bag().Items()), server::Bag(OnServer()).info_size());
    }
};
using EquipmentWalk = BagWalk;
using LeaderWalk = BagWalk;

TEST_F(BagWalk, TheFilterPicksSparePiecesAndTheSaleBringsWhatWasShown) {
    EnterCity();
    OpenBag();
    Tap("Tran_Sale1");
    Tap("Btn_SaleReal");
    // Selling with an empty selection only brings a toast.
    ExpectToast("UI_ITEM_SALE_NONE");

    Tap("Btn_AutoSelect");
    Tap("Page_ItemSalePanel/Tran_Selected");
    // Each plain piece that nobody wears brings 100 gold, a chip and 20 experience.
    int spare = -10;
    // The sum starts at -10 because one of each of the ten plain kinds is being worn and is not
    // for sale: 17 owned pieces would leave 7 spare ones.
    for (int id = 5001; id <= 5010; ++id) spare += Owned(id);
    EXPECT_EQ(TextOf("Txt_SaleReal"), fmt::format("Sell({})", spare));
    EXPECT_EQ(TextOf("Page_Backpack/Txt_GoldNum"), std::to_string(spare * 100));
    EXPECT_EQ(TextOf("Txt_ChipNum"), std::to_string(spare));
    // The experience is paid out in whetstones, a fine one for 100 and a small one for 20. Seven
    // pieces give 140, hence 7 / 5 = 1 fine and 7 % 5 = 2 small stones, and the text shows 3.
    EXPECT_EQ(TextOf("Txt_ExpNum"), std::to_string(spare / 5 + spare % 5));

    // Taken before the sale, since the expectations below are differences to these amounts.
    const int gold = Gold(), stones = Owned(kFineWhetstone);
    Tap("Btn_SaleReal");
    Dismiss("Page_TaskReward");
    EXPECT_EQ(Gold(), gold + spare * 100);
    EXPECT_EQ(Owned(kFineWhetstone), stones + spare / 5);
    // The one helmet left is the worn one.
    EXPECT_EQ(Owned(kPlainHelmet), 1);
    EXPECT_EQ(TextOf("Txt_SaleReal"), "Sell(0)");
    ExpectInStep();
}

TEST_F(BagWalk, PreciousAndStrengthenedPiecesAreAskedAbout) {
    // A single point of experience, put in on the server before the player enters, is enough for
    // the helmet to count as strengthened.
    EnterCity([](server::Player& player) { server::FindItemOfKind(player, kStarHelmet)->mutable_equip()->set_exp(1); });
    OpenBag();
    Tap("Tran_Sale1");
    TapInBag(kStarHelmet);
    TapInBag(kStarShoulders);
    Tap("Btn_SaleReal");
    // The two questions come one after the other, first about the strengthened helmet and then
    // about the quality. Cancelling the second sends no request and leaves both pieces selected.
    EXPECT_TRUE(Sees(SayingKey("UI_EQUIP_IMPROVED")));
    Tap("Page_ItemSell/Img_Sure");
    EXPECT_TRUE(Sees(SayingKey("UI_DIALOG_HIGH_QUALITY_SELL")));
    Tap("Page_ItemSell/Img_Cancel");
    EXPECT_TRUE(Received<pb::ReqSaleItem>().empty());
    EXPECT_EQ(TextOf("Txt_SaleReal"), "Sell(2)");

    // A piece that is locked meanwhile leaves the selection, and no way of closing keeps the rest.
    FightRoleDispatcher::Instance().sendLockEquip(*Bag().GetItemByDefId(kStarHelmet).front()->As<Equip>());
    // Lets the answer to the lock arrive; until then the selection still holds two pieces.
    Settle();
    EXPECT_EQ(TextOf("Txt_SaleReal"), "Sell(1)");
    UIManagerEx::Instance().CloseAllSuperPositionUI();
    OpenBag();
    Tap("Tran_Sale1");
    EXPECT_EQ(TextOf("Txt_SaleReal"), "Sell(0)");
}

TEST_F(BagWalk, APieceIsSoldOnlyWhileItIsUnlocked) {
    EnterCity();
    OpenBag();
    TapInBag(kStarHelmet);
    Tap("Btn_Strengthen"); // does nothing in the bag
    Tap("Btn_Lock");
    Tap("Btn_Sell");
    ExpectToast("UI_NotSell_IsBinding");
    // The same button locks and unlocks, so this second tap makes the sale possible.
    Tap("Btn_Lock");
    Tap("Btn_Sell");
    Tap("Page_ItemSell/Img_Sure");
    Dismiss("Page_TaskReward");
    // The tip must close by itself, as the piece it describes is gone.
    EXPECT_FALSE(IsOpen("Page_Tips"));
    EXPECT_EQ(Owned(kStarHelmet), 0);
}

TEST_F(BagWalk, GiftsAndTicketsAreUsed) {
    EnterCity();
    OpenBag();
    const int gold = Gold(), stones = Owned(kFineWhetstone);
    UseFromBag(151);
    Dismiss("Page_TaskReward");
    EXPECT_EQ(Gold(), gold + 5 * 1000); // the tip offers the whole stack

    UseFromBag(182);
    Tap("Img_Ensure");
    // Confirming without a choice is turned down before any item is used.
    ExpectToast("UI_CARD_SELECT_TICKET_PLEASE_SELECT_ITEM");
    TapIconOfPopup(1);
    // Arranges for the next request of this kind to be refused. The tap after it succeeds without
    // a new choice, so the selection outlives the refusal.
    Refuse<pb::ReqUseResourceSelect>(pb::ResUseResourceSelect::BACKPACK_NOT_ENOUGH);
    Tap("Img_Ensure");
    ExpectToast("UI_BAG_NOT_ENOUGH");
    Tap("Img_Ensure");
    Dismiss("Page_TaskReward");
    // The whole stack of five tickets is used at once, and each brings three stones.
    EXPECT_EQ(Owned(kFineWhetstone), stones + 5 * 3);

    const auto cards = CardManager::Instance().AllCards().size();
    UseFromBag(181);
    TapRow("Tran_CardList", Saying(CardCSVData::Instance().getInfoByID(1014)->Name));
    Tap("Img_Ensure");
    ExpectClosed("Page_CardSelectTicketUse");
    EXPECT_EQ(Received<pb::ReqUseCardSelectTicket>().at(0).card_id(), 1014);
    EXPECT_EQ(CardManager::Instance().AllCards().size(), cards + 1);
    // Card tickets go singly: one card more, and four tickets still in the bag.
    EXPECT_EQ(Owned(181), 4);
}

TEST_F(BagWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(60, [this] { OpenBag(); });
}

TEST_F(EquipmentWalk, APieceIsChangedAndTakenOff) {
    EnterCity();
    OpenLeaders();
    // Kept for comparison, as wearing the better helmet must raise it.
    const int power = Wren()->Power;
    Tap("Tran_Helmet");
    Tap("Btn_Switch");
    EXPECT_EQ(TextOf("Selected/Txt_EquipName"), NameOf(kStarHelmet));
    Tap("Page_EquipChange/Sort");
    Tap(SayingKey("UI_COMMON_LEVEL"));
    Tap("Page_Sort/Shade");
    // The reconnect and the trip to another page below must both leave the chosen sort order as it
    // is.
    CutConnection();
    Tap("Page_EquipChange/Tran_CardCap");
    Tap("Page_Shop/Tran_back");
    EXPECT_EQ(TextOf("Page_EquipChange/Txt_Sort"), "Level");
    TapRow("List_Equips", Saying(NameOf(kStarHelmet)), "Btn_Wear");
    ExpectClosed("Page_EquipChange");
    EXPECT_EQ(Wren()->GetEquip(pb::EQUIP_PART_HELMET)->DefId, kStarHelmet);
    EXPECT_GT(Wren()->Power, power);

    Tap("Tran_Helmet");
    // Gives the greeting time to appear; it has to stay away while the helmet's tip is open and
    // comes only after the piece is taken off.
    Wait(5);
    EXPECT_FALSE(Sees("Tran_Phrase"));
    Tap("Btn_Unload");
    EXPECT_FALSE(IsOpen("Page_Tips"));
    EXPECT_FALSE(Sees("Tran_Helmet/Equip"));
    EXPECT_TRUE(Sees("Tran_Phrase")) << "the leader greets the player again";

    // The second leader wears nothing, and is not fond enough of the player for the suit.
    OpenRoleInfo(2);
    Settle();
    EXPECT_EQ(TextOf("Txt_RoleName"), "Keeper Orrin");
    EXPECT_FALSE(Sees("Tran_Boots/Equip"));
    Tap("Tran_Helmet");
    TapRow("List_Equips", Saying(NameOf(kStarHelmet)), "Btn_Wear");
    ExpectToast("UI_Role_Level_Not_Enough");
}

TEST_F(EquipmentWalk, ASuitCountsInTheFightsOfTheServerToo) {
    EnterCity();
    // Computes the health anew on each call, so it can be read before and after the pieces are put
    // on.
    const auto healthForTeam = [] {
        ProBox percents;
        return Role::FightPro(*Wren(), percents).Get(pb::MaxHP);
    };
    const float before = healthForTeam();
    for (const int id : {kStarShoulders, kStarHelmet, 5103}) {
        FightRoleDispatcher::Instance().sendWearEquip(Wren()->Uid, Bag().GetItemByDefId(id).front()->Uid);
        // Each piece has to be answered before the next is sent.
        Settle();
    }
    // At least 150, not exactly, because the pieces may add health of their own besides the suit's
    // bonus.
    EXPECT_GE(healthForTeam(), before + 150) << "three pieces give 150 health";
    const auto& onServer = *server::FindRoleOfKind(OnServer(), 1);
    // Client and server each work out the attributes for themselves, and the two must arrive at
    // the same number.
    EXPECT_EQ(server::AttributesOf(OnServer(), onServer).Get(pb::MaxHP), healthForTeam());
}

TEST_F(EquipmentWalk, OpenPagesShowWhatAReconnectBrings) {
    EnterCity();
    OpenLeaders();
    Tap("Tran_Helmet");
    EXPECT_FALSE(Sees("Img_Locked"));
    // Changes the piece on the server without telling the client, which learns of it only through
    // the reconnect. The helmet is looked up anew on each call, because another one is worn by the
    // second time.
    const auto lock = [this](bool on) {
        const auto helmet = Wren()->GetEquip(pb::EQUIP_PART_HELMET);
        server::FindItem(OnServer(), helmet->Uid)->mutable_equip()->set_bind(on);
        CutConnection();
    };
    lock(true);
    EXPECT_TRUE(Sees("Img_Locked"));
    Tap("Btn_Switch");
    // Raises the helmet while the page that offers it is open. Wearing it from the refreshed row
    // must give the piece of level 3.
    server::FindItemOfKind(OnServer(), kStarHelmet)->mutable_equip()->set_level(3);
    CutConnection();
    TapRow("List_Equips", Saying(NameOf(kStarHelmet)), "Btn_Wear");
    EXPECT_EQ(Wren()->GetEquip(pb::EQUIP_PART_HELMET)->Level, 3);
    Tap("Tran_Helmet");
    lock(true);
    EXPECT_TRUE(Sees("Img_Locked"));
}

TEST_F(EquipmentWalk, StrengtheningCostsWhatThePreviewSays) {
    EnterCity();
    OpenLeaders();
    Tap("Tran_Helmet");
    Tap("Btn_Strengthen");
    Tap("Page_EquipStrengthen/Btn_Strengthen");
    ExpectToast("UI_Please_Select_Material");

    Tap("Btn_Batch");
    // The batch button has put in two small stones of 20 each, just what the first level takes.
    EXPECT_EQ(TextOf("Txt_ExpValue"), "EXP  40/40");
    TapRow("List_Materials", Saying(NameOf(kFineWhetstone)));
    Tap("Tran_Boxes/content"); // takes back one of the two small stones
    // One small and one fine stone are left: 20 + 100 = 120, still shown against the 40 of the
    // current level.
    EXPECT_EQ(TextOf("Txt_ExpValue"), "EXP  120/40");
    EXPECT_EQ(TextOf("Txt_Rise"), "+40");
    // The first 40 points cost 1 gold each and the other 80 cost 1.5 each: 40 + 120 = 160.
    EXPECT_EQ(TextOf("Page_EquipStrengthen/Txt_Gold"), "160");

    const int gold = Gold(), stones = Owned(kWhetstone);
    // The refusal must cost nothing and keep the stones in their boxes, so the second tap can send
    // the same choice again.
    Refuse<pb::ReqEquipStrengthen>(pb::ResEquipStrengthen::EQUIP_GOLD_NOT_ENOUGH);
    Tap("Page_EquipStrengthen/Btn_Strengthen");
    ExpectToast("UI_Gold_Not_Enough");
    Tap("Page_EquipStrengthen/Btn_Strengthen");
    EXPECT_EQ(Wren()->GetEquip(pb::EQUIP_PART_HELMET)->Level, 2);
    EXPECT_EQ(Gold(), gold - 160);
    EXPECT_EQ(Owned(kWhetstone), stones - 1);
    // The 120 points are used up exactly, 40 for the first level and 80 for the second, so level 2
    // starts at 0 and asks for 120.
    EXPECT_EQ(TextOf("Txt_ExpValue"), "EXP  0/120");

    TapRow("List_Materials", Saying(NameOf(103)));
    EXPECT_EQ(TextOf("Txt_ExpValue"), "Max");
    // One of these stones already reaches the highest level, so another is not accepted.
    TapRow("List_Materials", Saying(NameOf(103)));
    ExpectToast("UI_Equip_Max_Level");
}

TEST_F(EquipmentWalk, WhoseAnswerIsLostDoesNotStrengthenOnceMoreWithHisNextTap) {
    EnterCity();
    OpenLeaders();
    Tap("Tran_Helmet");
    Tap("Btn_Strengthen");
    Tap("Btn_Batch");
    const int stones = Owned(kWhetstone);
    // The server carries out the request, but its answer never reaches the client. The next tap
    // must find the boxes empty; the two stones missing from the bag show that it was charged
    // once.
    TapAndLoseAnswer("Page_EquipStrengthen/Btn_Strengthen");
    Tap("Page_EquipStrengthen/Btn_Strengthen");
    ExpectToast("UI_Please_Select_Material");
    EXPECT_EQ(Owned(kWhetstone), stones - 2);
}

TEST_F(EquipmentWalk, TheForgeUsesUpTheChosenPiece) {
    EnterCity();
    OpenLeaders();
    Tap("GO_Forge");
    EXPECT_EQ(TextOf("Txt_Target"), NameOf(kStarHelmet));
    Tap("Btn_Forge");
    ExpectToast("UI_FORGE_TIP");

    const int gold = Gold(), plain = Owned(kPlainHelmet);
    // Picks the base piece by its place in the popup and forges at once.
    const auto choose = [this](int index) {
        Tap("Page_Forge/Base");
        TapIconOfPopup(index);
        Tap("Btn_Forge");
    };
    choose(0); // the one that is worn, which the server refuses
    EXPECT_EQ(Gold(), gold);
    choose(1);
    Dismiss("Page_TaskReward");
    // The forged helmet joins the one already owned, at the price of one plain helmet and 1500
    // gold.
    EXPECT_EQ(Owned(kStarHelmet), 2);
    EXPECT_EQ(Owned(kPlainHelmet), plain - 1);
    EXPECT_EQ(Gold(), gold - 1500);
    ExpectInStep();

    TapRow("List_Parts", Saying("Boots"));
    EXPECT_EQ(TextOf("Txt_Target"), NameOf(5109));
}

TEST_F(EquipmentWalk, EachPointCostsTheRateOfItsLevel) {
    EnterCity();
    struct Case {
        int level, exp, added;
        Strengthening expected;
    };
    // The expected values are the new level, the gold and whether the maximum is reached. From 30
    // of 40 points, 15 more cost 10 at the first rate and 5 at 1.5, so 10 + 7.5 is cut to 17. At
    // the maximum the surplus costs nothing: 5000 points on level 4 cost only 300, and 20 on level
    // 5 cost 0.
    for (const auto& [level, exp, added, expected] : std::vector<Case>{{0, 0, 0, {0, 0}},
                                                                       {0, 0, 39, {0, 39}},
                                                                       {0, 0, 40, {1, 40}},
                                                                       {0, 30, 15, {1, 17}},
                                                                       {4, 500, 5000, {5, 300, true}},
                                                                       {5, 600, 20, {5, 0, true}}})
        EXPECT_EQ(NextEquipLevel(Conf(kPlainHelmet), level, exp, added), expected) << exp << " + " << added;
}

TEST_F(EquipmentWalk, TheBoxesNeverHoldMoreThanTheBag) {
    EnterCity();
    const auto stack = [](int uid, int id, int num) { return BackpackManager::createItem(uid, id, num, 0); };
    MaterialBoxes boxes;
    constexpr int kGivesNothing = 131;
    // Cheaper stones go first: two fine ones make 200, still short of 250, so the 500 of item 103
    // follows and the sum is 700. The item that gives nothing is left out, however many there are.
    boxes.Fill({stack(1, 103, 1), stack(2, kFineWhetstone, 1), stack(3, kFineWhetstone, 1), stack(4, kGivesNothing, 9)},
               250);
    EXPECT_EQ(boxes.Exp(), 700);
    // Equal items from different stacks share one box, yet the request names each stack by itself
    // and so has three entries.
    EXPECT_EQ(boxes.Boxes()[0].Uids, (std::vector<std::int64_t>{2, 3}));
    EXPECT_EQ(boxes.Request().size(), 3u);
    // With only stack 2 left in the bag, the boxes give up whatever else they held.
    boxes.KeepWithin({stack(2, kFineWhetstone, 1)});
    EXPECT_EQ(boxes.Exp(), 100);

    for (const int id : {111, 112, 121, 122}) EXPECT_TRUE(boxes.Place(*stack(id, id, 1)));
    // The fine stone and the four kinds just placed fill all five boxes, so a sixth kind is turned
    // away.
    EXPECT_FALSE(boxes.Place(*stack(9, kWhetstone, 4)));
    // Stack 2 lies in a box with its only stone, so just the four small ones remain on offer.
    EXPECT_EQ(boxes.Remaining({stack(9, kWhetstone, 4), stack(2, kFineWhetstone, 1)}).size(), 1u);
}

TEST_F(EquipmentWalk, TheFactsCompareAndCountTheSuit) {
    EnterCity();
    Equip raised(*Bag().GetItemByDefId(kStarHelmet).front()->As<Equip>());
    // Copied before the level is raised, so the two differ in level alone.
    const Equip plain(raised);
    raised.Level = 2;
    Role wearer;
    // Two pieces of the suit are worn, and the helmet being looked at counts as the third. That
    // reaches the bonus for three but not the one for ten.
    for (const int id : {5101, 5103}) wearer.Parts[Conf(id).EquipPart] = Bag().GetItemByDefId(id).front()->Uid;

    using enum AttributeLine::State;
    const auto facts = EquipFacts::Of(raised, &wearer, &plain);
    EXPECT_EQ(facts.main->trend, 1);
    EXPECT_EQ(facts.seconds.at(0).state, Gained);
    EXPECT_EQ(facts.seconds.at(1).state, Inactive);
    EXPECT_EQ(facts.suit->count, "(3/10)");
    EXPECT_EQ(facts.suit->lines.at(0), (AttributeLine{"Health +150", "(3/3)", Active}));
    EXPECT_EQ(facts.suit->lines.at(3), (AttributeLine{"Defence +30", "(3/10)", Inactive}));
    // Without a wearer not even the piece itself is counted.
    EXPECT_EQ(EquipFacts::Of(raised).suit->count, "(0/10)");
}

TEST_F(LeaderWalk, QuestsLeadToTheLastLeader) {
    EnterCity();
    Gm("pass 20010006");
    // Clears away whatever the command has opened, so the walk goes on from the city.
    UIManagerEx::Instance().CloseAllSuperPositionUI();
    OpenLeaders();
    TapRow("List_Roles", Saying("Stargazer Ilse"));
    Tap("Tran_Tangle");
    // The leader cannot be won yet: her quests have to be claimed first.
    ExpectToast("UI_ROLE_QUEST_HINT");
    Tap("Tran_Quests/Btn_Claim");
    EXPECT_FALSE(Sees(Saying("Setting Out")));

    // The quests open one after another. Before each deed nothing may be claimable, and each claim
    // makes way for the next.
    for (const auto deed : {pb::KILL_MONSTER_NUM, pb::GIVE_GIFT_COUNT}) {
        EXPECT_FALSE(Sees("Tran_Quests/Btn_Claim"));
        Gm(fmt::format("deed {} 1 30", static_cast<int>(deed)));
        Tap("Tran_Quests/Btn_Claim");
        if (deed == pb::KILL_MONSTER_NUM) {
            EXPECT_EQ(SortedRoleQuests(3).back()->ID, 302);
        }
    }
    Tap("Tran_Tangle");
    EXPECT_TRUE(RoleManager::Instance().GetRoleByDefId(3));
    // The forge button shows that the page now treats her as an owned leader.
    EXPECT_TRUE(Sees("GO_Forge"));
    EXPECT_FALSE(RoleManager::Instance().HasRoleQuestComplete());
}

TEST_F(LeaderWalk, TasksHoldTheLikingUntilTheyAreConcluded) {
    EnterCity();
    // Sends the gift straight through the dispatcher, and looks the stack up again each time
    // because its contents change.
    const auto give = [this](int count) {
        pb::MsgLessItemInfo gift;
        gift.set_item_uid(Bag().GetItemByDefId(112).front()->Uid);
        gift.set_num(count);
        FightRoleDispatcher::Instance().sendRoleLikingLvUp(Wren()->Uid, {gift});
        Settle();
    };
    give(8);
    EXPECT_EQ(Wren()->LikingLv, 5);
    // Level 5 is as far as gifts lead for now, so a single further one is refused until the tasks
    // are concluded.
    give(1);
    ExpectToast("UI_Role_Need_Conclude");
    OpenRoleConclude(Wren()->Uid);
    Settle();
    EXPECT_FALSE(Sees("Btn_Conclude"));
    Tap("Page_RoleConclude/Tran_Close");

    // Does the deeds the tasks ask for. The page is then opened afresh, now offers the button, and
    // concluding lifts the level from 5 to 6.
    Gm(fmt::format("deed {} 1 3", static_cast<int>(pb::PASS_MISSION_COUNT)));
    OpenRoleConclude(Wren()->Uid);
    Tap("Btn_Conclude");
    ExpectClosed("Page_RoleConclude");
    EXPECT_EQ(Wren()->LikingLv, 6);
}

TEST_F(LeaderWalk, TheTipsExplainAttributesAndSkills) {
    EnterCity();
    OpenLeaders();
    Tap("GO_Attribute");
    EXPECT_EQ(Count("Tran_Attributes/Txt_Value"), 15);
    Tap("Page_RoleAttributeTip/Txt_Power");
    Tap("Tran_Skills/Img_Skill");
    EXPECT_EQ(TextOf("Page_RoleSkillTip/Txt_Unlock"), "Affection 6");
    EXPECT_FALSE(Sees("Page_RoleSkillTip/Tran_Right"));
    // Opens the same tip for another skill, which does fill the right-hand part that stayed hidden
    // above.
    OpenRoleSkillTip(102, 1);
    Settle();
    EXPECT_TRUE(Sees("Page_RoleSkillTip/Tran_Right"));
    EXPECT_FALSE(Sees("Tran_MainSkill"));
}

TEST_F(LeaderWalk, TheRestlessPlayerFindsNothing) {
    EnterCity();
    Roam(90, [this] { OpenLeaders(); });
}

} // namespace
} // namespace game
