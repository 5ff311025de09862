/*
 * Breaks the connection once a purchase has reached the server, and checks which pages and buttons
 * the client still shows. Each test enters the city with plenty of everything, opens a purchase
 * through the way in of a case, pays with TapAndLoseAnswer and then looks at the screen. The tests
 * ask in turn that the paying button is gone, that a further tap does not reach the page below,
 * and that the pages under a purchase stay. The cases of a test share one server player, so the
 * means granted at the start have to last for all of them.
 */
#include "WalkTest.h"
#include "activities/Open.h"
#include "activities/model/ListDispatchers.h"
#include "battle_ui/Open.h"
#include "cards/Open.h"
#include "cards/draw/Page_ChangeCard.h"
#include "cards/draw/Page_ExtractAnim.h"
#include "common/Open.h"
#include "guild/Open.h"
#include "maze/Open.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "missions/Open.h"
#include "player/Open.h"
#include "proto/arena.pb.h"
#include "proto/equipment.pb.h"
#include "roles/Open.h"
#include "roles/model/BackpackManager.h"
#include "server/handlers/maze/Exploration.h"
#include "shop/Open.h"
#include "tables/missions/SandTable.h"
#include "tables/shop/Mall.h"

namespace game {
namespace {

constexpr int kLimitedPool = 4, kIron = 191, kPlainPauldron = 5001, kCardTicket = 181, kItemTicket = 182;

/// The server has done what the player has asked for, and the connection breaks before it can say so.
class LostAnswerWalk : public WalkTest {
protected:
    /// Enters the city with the means for all purchases.
    void EnterCityRich() {
        EnterCity([](server::Player& player) {
            server::Grant(player, server::Gems(5000)
                                      .AddItem(kIron, 20)
                                      .AddItem(kCardTicket, 5)
                                      .AddItem(kItemTicket, 5)
                                      .Merge(server::Currency(pb::SPECIAL_PAY_MONEY, 5000)));
            player.Get<pb::S2CNotifyBCInit>().set_chanlenge_count(0);
            // Each pool gets the points, so the exchange in kLimitedPool has some to spend without
            // a draw before it.
            for (auto& pool : *server::CardBox(player).mutable_structs()) pool.set_exechage_point(120);
            // A team of one role and one card, which healTeam counts on. Both are entered by the
            // uid they have on this server, not by their kind.
            auto& team = *server::Mazes(player).add_group();
            team.set_role_id(server::FindRoleOfKind(player, 1)->uid());
            team.add_card_uids(server::FindCardOfKind(player, 1001)->uid());
        });
    }
    void OpenForgeAtAPlainPiece() {
        OpenRoleInfo();
        Tap("Page_RoleInfo/GO_Forge");
        TapRow("Page_Forge/List_Recipes", Saying(BackpackManager::GetItemInfo(kPlainPauldron)->Name));
    }
    // Shows the page of a drawn card without a draw: the result is made up here from summon 1 and
    // card 1001. The draw to be paid for is the one that GO_One then asks for.
    static void OpenDrawnCard() {
        OpenCardDraw(kLimitedPool); // has a button "GO_One", too
        UIManagerEx::Instance().OpenUI<Page_ExtractAnim>([](auto& page) {
            CardDrawResult result;
            result.summonConf = SummonCSVData::Instance().getInfoByID(1);
            result.answer.add_card_id(1001);
            page.Play(result, EOpenExtractType::PageExtractCard, false);
        });
    }
};

// After the loss the client can't tell from an answer whether it has paid. A button still in sight
// would invite the player to pay twice, so it has to be gone.
TEST_F(LostAnswerWalk, WhatMayBePaidIsNotOfferedAgain) {
    struct Case {
        const char* what;
        Action wayIn;
        const char* button;
    };
    EnterCityRich();
    // The two maze cases at the end need an exploration under way, so it is begun before the table
    // is walked.
    MarzeRequestDispatcher::SendStartExplore(1);
    Settle();
    const auto& mission = *SandTableMissionCSVData::Instance().Lookup(10010001);
    const auto exchangePoints = [this] {
        UIManagerEx::Instance().OpenUI<Page_ChangeCard>([](auto& page) { page.Refresh(kLimitedPool); });
        Tap("Page_ChangeCard/Img_Change");
    };
    // Makes a way in from a function that opens a ticket. The arguments are captured by value
    // because the result outlives this call. The ticket is looked up when the way in runs, and at
    // least one has to be held then, or front() has nothing to give.
    const auto openTicket = [this](void (*open)(std::int64_t uid), int ticket, const char* choice) {
        return [=, this] {
            open(BackpackManager::Instance().GetItemByDefId(ticket).front()->Uid);
            Tap(choice);
        };
    };
    const auto openDonation = [this] {
        OpenGuild();
        Tap("Page_GuildHall/GO_Chat");
        Tap("Img_Donate");
    };
    const auto chooseDraw = [this] {
        for (int draw = 0; draw < 3; ++draw) PayExtractDispatcher::Instance().SendPayExtract(1);
        Settle();
        OpenActivityEntry(pb::ACTIVITY_LIST_PAY_EXTRACT);
        Tap("Com_ActivityExtractPay/Img_Go");
    };
    const auto chooseMazeItem = [this](std::string_view item) {
        OpenMazeMap();
        Tap("Page_MarzeMap/Tran_Bg");
        TapRow("Page_MarzeBackpack/Tran_ItemList", SayingKey(item));
    };
    const auto healTeam = [this, chooseMazeItem] {
        // At half health the dew has something to heal. This is set before the map opens.
        server::SetTeamHealth(OnServer(), server::MazeTeamState(OnServer(), 0, 0), server::kFullTeamHealth / 2);
        chooseMazeItem("MAZE_ITEM_2");
        Tap("Page_MarzeItemTips/Tran_Ensure");
        Tap("Page_MarzeItemTeam/Com_TeamHp");
    };
    const auto openMallOverTeams = [this] {
        Tap("Page_MainCity/Tran_Gift"); // a page that asks the server when it is uncovered
        OpenMall(ShopingMallTabType::DIAMOND);
    };
    const Case cases[] = {
        {"gems for pearls", openMallOverTeams, "Page_Shop/List_Diamonds/Tran_Bg"},
        {"a draw", [] { OpenCardDraw(); }, "Page_ExtractCard/GO_Ten"},
        {"another draw", OpenDrawnCard, "GO_One"},
        {"a card for points", exchangePoints, "Page_ChangeCard/GO_Sure"},
        {"stamina", OpenPhysicalBuy, "Page_PhsicalBuy/Tran_Buy"},
        {"leisure", OpenExecutionBuy, "Page_Execution/Tran_Sure"},
        {"gold", OpenGoldBuy, "Page_GoldBuy/Tran_Sure"},
        {"challenges",
         [this] {
             OpenArena();
             Tap("Page_SinglePvpMain/GO_Buy");
         },
         "Page_BCChanllengeCount/Tran_Sure"},
        {"a sweep", [&] { OpenSweep(mission); }, "Page_SweepMission/Img_StartSweep"},
        {"a sweep for an item", [&] { OpenSweepBatch(mission, {pb::RESOURCE_ITEM, 101, 9999}, mission.ID); },
         "Page_SweepBatch/Tran_Sure"},
        {"a ticket for a card",
         openTicket(OpenCardTicket, kCardTicket, "Page_CardSelectTicketUse/Com_CardSelectTicketEntity"),
         "Page_CardSelectTicketUse/Img_Ensure"},
        {"a ticket for an item",
         openTicket([](std::int64_t uid) { OpenResourceTicket(uid, 1); }, kItemTicket,
                    "Page_ResourceSelectTicketUse/Com_Item"),
         "Page_ResourceSelectTicketUse/Img_Ensure"},
        {"a forged piece", [this] { OpenForgeAtAPlainPiece(); }, "Page_Forge/Btn_Forge"},
        {"a gift to a member", openDonation, "Page_GuildDonateItem/Tran_Sure"},
        {"the choice of a paid draw", chooseDraw, "Page_ActivityExtractPayResult/Tran_Go"},
        {"cocoa in the maze", [&] { chooseMazeItem("MAZE_ITEM_1"); }, "Page_MarzeItemTips/Tran_Ensure"},
        {"dew for a team in the maze", healTeam, "Page_MarzeItemTeam/Tran_Ensure"},
    };
    for (const auto& [what, wayIn, button] : cases) {
        SCOPED_TRACE(what);
        ReturnToCity();
        Wait(10); // the client gives a server up that breaks one connection after the other
        wayIn();
        Settle();
        TapAndLoseAnswer(button);
        EXPECT_FALSE(Sees(button));
    }
}

TEST_F(LostAnswerWalk, ATapTooManyAfterALostDrawPaysNothingOnThePageBelow) {
    EnterCityRich();
    const std::pair<Action, const char*> cases[] = {
        {[] { OpenCardDraw(); }, "Page_ExtractCard/GO_Ten"},
        {OpenDrawnCard, "Page_ExtractAnim/GO_One"},
    };
    for (const auto& [wayIn, button] : cases) {
        SCOPED_TRACE(button);
        OpenForgeAtAPlainPiece();
        // Taken while the forge is on top, for the draw will cover the button.
        const Vec2 forge = player_.PointOf("Page_Forge/Btn_Forge");
        wayIn();
        TapAndLoseAnswer(button);
        // Presses the remembered spot directly, whatever lies there now. If the draw's page had
        // closed and let the tap through, it would hit Btn_Forge and pay for a piece.
        player_.Down(forge);
        player_.Up();
        Settle();
        // No step of this test forges on purpose, so the list has to be empty in both rounds and
        // needs no count taken before.
        EXPECT_TRUE(Received<pb::ReqEquipForge>().empty());
        Tap(SayingKey("UI_OK"));
        EXPECT_TRUE(Sees("Page_Forge/Btn_Forge"));
        ReturnToCity();
        Settle();
    }
}

// The counterpart to the first test: GO_Ten and Btn_Forge have to vanish when they are tapped
// themselves, but to remain when the lost purchase was made on a page above them.
TEST_F(LostAnswerWalk, ThePagesBelowAPurchaseStay) {
    EnterCityRich();
    const std::pair<Action, const char*> cases[] = {
        {[] { OpenCardDraw(); }, "Page_ExtractCard/GO_Ten"},
        {[this] { OpenForgeAtAPlainPiece(); }, "Page_Forge/Btn_Forge"},
    };
    for (const auto& [wayIn, button] : cases) {
        wayIn();
        OpenGoldBuy();
        TapAndLoseAnswer("Page_GoldBuy/Tran_Sure");
        EXPECT_FALSE(IsOpen("Page_GoldBuy"));
        EXPECT_TRUE(Sees(button)) << button;
        ReturnToCity();
        Settle();
    }
}

} // namespace
} // namespace game
