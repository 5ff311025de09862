/*
 * Feeds the maze manager with server messages written in protobuf text format and checks the
 * boxes, teams, items and events that come of them. The fixture loads small tables, listens to the
 * maze events and sends one initial map, so the tests begin in maze 20 with the team on box 1.
 * Events gather in one string that is emptied when it is read, so an expectation covers what was
 * posted since the last reading.
 */
#include "ModelTest.h"
#include "common/model/Screens.h"
#include "maze/model/MarzeManager.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "proto/dormitory.pb.h"
#include "tables/TableTest.h"

namespace game {
namespace {

/// The id of each function is its type.
constexpr int kChest = 1, kPortal = 2, kCamp = 5, kShop = 7, kTrap = 8, kDoor = 9;

/// The boxes lie in a row: 1 is the start, 2 has a shop, 3 a camp and 4 a door that 2 and 3 open.
class MarzeManagerTest : public ModelTest {
protected:
    MarzeManagerTest() {
        std::vector<TestRow> funcs;
        // The Params are the same for all types; the door reads them as the boxes it waits for.
        // Box 404 is not on the map, so the door test also shows that an unknown box does not keep
        // the door shut.
        for (int type = 1; type <= kDoor; ++type)
            funcs.push_back({{"ID", std::to_string(type)}, {"Type", std::to_string(type)}, {"Params", "2;3;404"}});
        LoadRows(MarzeBoxFuncitionCSVData::Instance(), funcs);
        // The maze with the lower ID has the later row and the higher MapId, so an order by ID
        // would give another furthest maze than the one expected below.
        Load<MarzeCSVData>({{{"ID", "20"}, {"MapId", "1"}}, {{"ID", "10"}, {"MapId", "2"}}});
        // PreId lists the neighbours of a box, and each link is written on both sides. The 404 of
        // box 2 has no row and must not show up among the boxes that can be entered.
        Load<MarzeMapBoxCSVData>({{{"ID", "1"}, {"MapId", "1"}, {"PreId", "2"}},
                                  {{"ID", "2"}, {"MapId", "1"}, {"PreId", "1;3;404"}},
                                  {{"ID", "3"}, {"MapId", "1"}, {"PreId", "2;4"}},
                                  {{"ID", "4"}, {"MapId", "1"}, {"PreId", "3"}}});
        for (const char* name :
             {"MARZE_CHANGE_STATE_ITEM", "MARZE_MOVE_END", "DEL_MARZE_BOX_FUNCIDS", "MARZE_BOX_ALL_COMPLETE",
              "MARZE_CAMP_DIALOGUE_FINISH_REWARD", "MYSTERY_GOODS_CHANGE", "TRANSFER_TO_BOX", "MARZE_MAP_REPLACED"})
            EventManager::Instance().RegisterEventMsg(name, this, [this](const Event& event) { Note(event); });
        // Comes after the registration, so anything the first init posted would stand in heard_;
        // the reconnect test relies on this.
        Init();
    }

    // Sent once by the constructor and again by the reconnect test. Maze 30 has no table row, and
    // the 0 among the cards of team 0 is an empty position between two taken ones.
    void Init() {
        server_.Send<pb::S2CNotifyMarzeInit>(R"(
            marzes { marze_id: 10 } marzes { marze_id: 20 } marzes { marze_id: 30 } explore_marze_id: 20
            group { index: 0 role_id: 70 card_uids: [1, 0, 3] } group { index: 1 card_uids: 4 }
            map {
                cur_box_id: 1 morale: 50 group_attrs { index: 1 hp: 500 ap: 3 }
                boxes { box_id: 1 explored: true }
                boxes { box_id: 2 func_id: 7 goods { goods_id: 11 } }
                boxes { box_id: 3 func_id: 5 camp { count: 1 } }
                boxes { box_id: 4 func_id: 9 }
            })");
    }
    // The answer names the last box alone; the boxes in between go only into the request, so the
    // request has to be sent first.
    void Walk(const Ints& line) {
        MarzeRequestDispatcher::Instance().SendMoveToBox(line.back(), line);
        server_.Send<pb::ResMarzeMoveToBox>(fmt::format("box_id: {}", line.back()));
    }
    // Writes the name, then the ids if the event carries a list, then a blank: goods 12 and 11
    // give "MYSTERY_GOODS_CHANGE:12:11 ". Expected strings therefore end with a blank.
    void Note(const Event& event) {
        heard_ += event.Name();
        if (const auto* ids = event.Find<Ints>())
            for (const int id : *ids) heard_ += fmt::format(":{}", id);
        heard_ += ' ';
    }
    // Leaves an empty string behind. A call whose result is dropped serves to forget the events so
    // far.
    std::string Heard() { return std::exchange(heard_, {}); }

    MarzeManager& maze_ = MarzeManager::Instance();
    std::string heard_;
};

// Portals and shops count as complete by themselves, a chest or a trap does not. The main function
// passes over a portal when something else is there: portal and shop give the shop, a lone portal
// gives itself, two portals give none. The unknown 404 is skipped, so the chest after it is the
// main one.
TEST_F(MarzeManagerTest, PortalsAndShopsNeverHoldTheTeamsBack) {
    const struct {
        Ints funcs;
        bool complete;
        int main;
    } cases[]{
        {{}, true, 0},
        {{kPortal}, true, kPortal},
        {{kPortal, kPortal}, true, 0},
        {{kPortal, kShop}, true, kShop},
        {{kPortal, kTrap}, false, kTrap},
        {{404, kChest, kCamp}, false, kChest},
    };
    for (const auto& [funcs, complete, main] : cases) {
        MarzeBoxInfo box;
        box.FuncIds = funcs;
        EXPECT_EQ(box.AllFuncComplete(), complete);
        EXPECT_EQ(box.GetBoxFunc() ? box.GetBoxFunc()->ID : 0, main);
    }
}

TEST_F(MarzeManagerTest, TheWayOpensBoxByBox) {
    // Box 1 is explored, which opens its neighbour 2; box 3 lies behind 2 and is still closed.
    EXPECT_EQ(maze_.Map()->canPassBoxs, (std::set{1, 2}));
    Walk({1, 2, 3});
    // The event carries the boxes that became open. The shop on 2 does not block, so 3 opens; the
    // camp on 3 does, so 4 is missing here and follows only when the camp is removed.
    EXPECT_EQ(Heard(), "MARZE_CHANGE_STATE_ITEM:3 MARZE_MOVE_END ");
    EXPECT_EQ(maze_.Map()->CurBoxId, 3);
    EXPECT_FALSE(maze_.Map()->DoorEventComplete(*maze_.GetBox(4)));

    // The camp is removed before the answer to its last dialogue comes.
    server_.Send<pb::S2CNotifyMarzeRemoveBoxFunc>("box_id: 3 func_id: 5");
    server_.Send<pb::ResMarzeCampDialogueFinish>("box_id: 3");
    EXPECT_EQ(Heard(), "MARZE_CHANGE_STATE_ITEM:4 DEL_MARZE_BOX_FUNCIDS MARZE_CAMP_DIALOGUE_FINISH_REWARD ");
    EXPECT_FALSE(maze_.GetBox(3)->Camp);
    EXPECT_TRUE(maze_.Map()->DoorEventComplete(*maze_.GetBox(4)));
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(MarzeManagerTest, FullCompletionIsAnnouncedOnce) {
    // The second 3 repeats a count that is already known and must not post the event again. The
    // doubled braces are how fmt writes a single one.
    for (const int count : {2, 3, 3})
        server_.Send<pb::S2CNotifyMarzeInfoChange>(
            fmt::format("marze_info {{ marze_id: 20 current_complete_box_count: {} }}", count));
    EXPECT_EQ(Heard(), "MARZE_BOX_ALL_COMPLETE ");
    // The furthest maze is the one with the later row, not the higher ID. Maze 30 was sent by the
    // server but has no row, hence the index -1.
    EXPECT_EQ(maze_.GetMaxMarzeInfo()->MarzeId, 10);
    EXPECT_EQ(maze_.GetMarzeInfo(30)->Index, -1);
}

TEST_F(MarzeManagerTest, GoodsAreBoughtOnTheCurrentBox) {
    Load<MarzeShopGoodsCSVData>({{{"ID", "11"}}});
    Walk({1, 2});
    Heard();
    EXPECT_FALSE(maze_.GetBox(2)->MysteryGoods[0].SaleOut());
    // The message says box 4, yet the goods of box 2 change, because the team stands there. Goods
    // 12 is not on that box; its id still goes into the event, in the order of the message.
    server_.Send<pb::ResBuyMyteryGoods>("box_id: 4 goods { goods_id: 12 } goods { goods_id: 11 buy_count: 1 }");
    EXPECT_TRUE(maze_.GetBox(2)->MysteryGoods[0].SaleOut());
    EXPECT_EQ(Heard(), "MYSTERY_GOODS_CHANGE:12:11 ");
}

TEST_F(MarzeManagerTest, OnlyARiseOfMoraleIsToasted) {
    server_.Send<pb::S2CNotifyMarzeMoraleChange>("morale: 40");
    // The toast shows the step from the last value, 43 - 40 = 3, and not the distance to the 50 of
    // the init.
    server_.Send<pb::S2CNotifyMarzeMoraleChange>("morale: 43");
    EXPECT_EQ(shown_.toasts, Strings{"Morale +3"});
}

TEST_F(MarzeManagerTest, AnOfferThatIsToldTwiceIsThereOnce) {
    for (int i = 0; i < 2; ++i) {
        server_.Send<pb::S2CNotifyMarzeBuffSelectBuff>("box_id: 2 buff_id: [5, 6]");
        server_.Send<pb::S2CNotifyMarzeMyteryShop>("box_id: 2 goods { goods_id: 12 }");
    }
    EXPECT_EQ(maze_.GetBox(2)->SelectBuffIds, (std::vector{5, 6}));
    EXPECT_EQ(maze_.GetBox(2)->MysteryGoods.size(), 2u) << "beside the goods that were there";
}

TEST_F(MarzeManagerTest, EqualBuffsStandSideBySideEachWithItsTurns) {
    for (const int turns : {3, 2})
        server_.Send<pb::S2CNotifyMarzeBuffAdd>(fmt::format("buff {{ buff_id: 5 turn: {} }}", turns));
    ASSERT_EQ(maze_.Map()->Buffs.size(), 2u);
    EXPECT_EQ(maze_.Map()->Buffs[0].Turn, 3);
    EXPECT_EQ(maze_.Map()->Buffs[1].Turn, 2);
    // Removal goes by the buff's id and takes both entries, whatever their turns.
    server_.Send<pb::S2CNotifyMarzeBuffRemove>("buff_id: 5");
    EXPECT_TRUE(maze_.Map()->Buffs.empty());
}

TEST_F(MarzeManagerTest, WhatIsSpentIsGone) {
    const auto items = [this] {
        Ints ids;
        for (const auto& item : maze_.Items()) ids.push_back(item.ItemId);
        return ids;
    };
    server_.Send<pb::S2CNotifyMarzeCountChange>("count: 2");
    EXPECT_EQ(maze_.LeftCount, 2);
    server_.Send<pb::S2CNotifyMarzeItemCreate>("items { item_id: 7 } items { item_id: 8 } items { item_id: 9 }");
    server_.Send<pb::S2CNotifyMarzeItemRemove>("item_ids: 7");
    EXPECT_EQ(items(), (Ints{8, 9}));
    // The answer lists what is left, and this list replaces the old one: 8 is not in it and is
    // gone.
    server_.Send<pb::ResGiveupExploreMarze>("items { item_id: 9 }");
    EXPECT_EQ(items(), Ints{9}) << "some are lost with the exploration";
}

TEST_F(MarzeManagerTest, TheChosenTeamGoesIntoTheFight) {
    MarzeRequestDispatcher::SendEnterMarzeMission(20, maze_.Groups[1]);
    // Index 0 is the protobuf default and would also be read from a field that was not set, so the
    // second team is the one to check.
    EXPECT_EQ(server_.Take<pb::ReqEnterMarzeMission>().index(), 1);
}

TEST_F(MarzeManagerTest, TeamsAndPositionsThatDoNotExistAreLeftOut) {
    // A short list changes only the positions it names: 9 takes the first place of team 0, and the
    // 3 in its third place stays. Of the seven cards for team 1, six fit.
    server_.Send<pb::S2CNotifyMarzeGroupInfoChange>(
        "info { index: 2 } info { index: -1 } info { index: 0 card_uids: 9 } info { index: 1 card_uids: [1, 2, 3, 4, "
        "5, 6, 7] }");
    server_.Send<pb::S2CNotifyMarzeGroupAttrChange>("group { index: 2 hp: 1 }");
    EXPECT_EQ(maze_.Groups[0].CardUids(), (std::vector<std::int64_t>{9, 0, 3, 0, 0, 0}));
    EXPECT_EQ(maze_.Groups[1].cardIds.size(), 6u);
    EXPECT_EQ(maze_.Groups[1].Hp(maze_.Map()), 500);
    // One line each for team 2, team -1, the seventh card and the attributes of team 2.
    EXPECT_EQ(std::ranges::count(TakeLog(), '\n'), 4);
}

TEST_F(MarzeManagerTest, TheEndPageShowsTheTeamsThatSetOut) {
    std::optional<MarzeSettlement> shown;
    int likedCard = 0;
    screens::openMazeEnd.Set([&](const MarzeSettlement& settlement) { shown = settlement; });
    screens::openCardsLikingUp.Set([&](const auto& gains) { likedCard = gains.liking_reward(0).unit_id(); });
    MarzeRequestDispatcher::SendBalanceMarze(*MarzeCSVData::Instance().Lookup(20));
    // The reset and the emptied team arrive between the request and its answer. The teams
    // therefore have to be kept when the request is sent, or the end page would lack them.
    server_.Send<pb::S2CNotifyResetMarzeData>();
    server_.Send<pb::S2CNotifyMarzeGroupInfoChange>("info { index: 0 card_uids: [0, 0, 0] }");
    server_.Send<pb::ResBalanceExploreMarze>("current_complete_box_count: 3 liking_reward { card_id: 8 }");
    ASSERT_TRUE(shown);
    // The cards of a team come first, without empty positions, then its role: 1, 3 and 70 for team
    // 0, then 4 for team 1, which has no role.
    EXPECT_EQ(shown->UnitIDs, (std::vector<std::int64_t>{1, 3, 70, 4}));
    EXPECT_EQ(shown->currentCompleteBoxCount, 3);
    EXPECT_EQ(likedCard, 8);

    // After the reset, answers to a walk and a portal must pass without posting an event.
    Walk({1, 2});
    server_.Send<pb::ResMarzeTransferTo>("box_id: 2");
    EXPECT_EQ(Heard(), "");
}

TEST_F(MarzeManagerTest, AReconnectTellsTheMapPage) {
    EXPECT_EQ(Heard(), "");
    Init();
    EXPECT_EQ(Heard(), "MARZE_MAP_REPLACED ");
}

} // namespace
} // namespace game
