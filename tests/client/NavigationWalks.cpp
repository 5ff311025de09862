/*
 * Walks through the pages by buttons and by jumps, and checks that each leads to the page listed
 * for it. Try takes pairs of a city button and a page: it taps, expects the page, goes out through
 * Leave and expects the city again, so each pair starts from the same place. The jumps run from a
 * list of Jump entries in the same manner, but go back with ReturnToCity. One more test looks at a
 * page that has to follow a change while it is open.
 */
#include "WalkTest.h"
#include "common/Open.h"
#include "common/model/ModelManager.h"
#include "player/Open.h"
#include "proto/month_sign.pb.h"
#include "tables/system/Discrete.h"

namespace game {
namespace {

class NavigationWalk : public WalkTest {
protected:
    /// By the way out that the page itself has: the back button of its top bar, its cross, or a tap beside it.
    void Leave(const std::string& page) {
        // The first of these in sight is used, so their order decides on a page that shows more
        // than one.
        for (const auto* exit : {"Tran_back", "Btn_Close", "Tran_CloseBtn", "Tran_Close", "Img_Close", "GO_Close"})
            if (Sees(page + "/" + exit)) return Tap(page + "/" + exit);
        // FAIL returns from this method alone; Try still goes on to its own check for the city.
        FAIL() << page << " has no way out";
    }
    /// Takes each way in, and then the way out.
    void Try(const std::vector<std::pair<std::string, std::string>>& ways) {
        for (const auto& [button, page] : ways) {
            SCOPED_TRACE(button);
            Tap("Page_MainCity/" + button);
            // Gets no more than the page's name: Tran_Activity, Tran_Fare and Tran_FirstRecharge
            // all pass with Page_Activity, whichever part of it they show.
            ExpectPage(page);
            Leave(page);
            ExpectPage("Page_MainCity");
        }
    }
};

TEST_F(NavigationWalk, EachButtonOfTheCityLeadsToItsPageAndBack) {
    // Otherwise the reward of the day would cover the page of the sign-in.
    EnterCity([](server::Player& player) { player.Get<pb::S2CNotifhMonthSignInit>().set_rewarded(true); });
    Wait(4.5);
    Try({
        {"Tran_Store", "Page_CardList"},
        {"Tran_Role", "Page_RoleInfo"},
        {"Tran_Gift", "Page_Group"},
        {"Tran_Quest", "Page_ExtractCard"},
        {"Tran_Task", "Page_Task"},
        {"Tran_Fighting", "Page_Dungeon"},
        {"Tran_WorldBoss", "Page_Challenge"},
        {"Tran_Adventure", "Page_SandTable"},
        {"Tran_NameSeting", "Page_User"},
        {"GO_MainChat", "Page_ChatSystem"},
        {"Tran_Activity", "Page_Activity"},
        {"Tran_Fare", "Page_Activity"},
        {"Tran_FirstRecharge", "Page_Activity"},
        {"Tran_LimitGift", "Page_ActivityLimitGift"},
        {"Tran_BlackWeekCard", "Page_WeeklyCard"},
        {"Tran_NewPlayerBook", "Page_NewPlayerBook"},
        {"Tran_MonthSign", "Page_MonthSign"},
        {"Tran_Ranks", "Page_Rank"},
    });
    // The four buttons below are tapped after this one, which is tapped just once. What it opens
    // therefore has to stay open through each return to the city.
    Tap("GO_FuncTool");
    Wait(1);
    Try({
        {"Tran_Shop", "Page_Shop"},
        {"Tran_Announce", "Page_Talent"},
        {"Tran_HandBook", "Page_HandBookMain"},
        {"Tran_Friend", "Page_FriendSystem"},
    });
}

// The page is already open when the item arrives and has to show the new number by itself: with 3
// held, the text must turn to 4 without the page being opened again.
TEST_F(NavigationWalk, TheStaminaPageCountsAStoneThatComesLate) {
    EnterCity();
    Tap("Page_MainCity/Tran_StrengthenAdd");
    const int held = std::stoi(TextOf("Page_PhsicalBuy/Txt_owen"));
    // The id is the first entry of the table's list, which has to be the item that the page
    // counts.
    Gm(fmt::format("item {} 1", DiscreteCSVData::Instance().BUY_PHSCIAL_ITEM->at(0)));
    EXPECT_EQ(TextOf("Page_PhsicalBuy/Txt_owen"), std::to_string(held + 1));
}

TEST_F(NavigationWalk, EachButtonOfTheTopBarLeadsToItsPageAndBack) {
    EnterCity();
    Try({
        {"Tran_Notice", "Page_Notice"},
        {"Tran_Backpack", "Page_Backpack"},
        {"Tran_Mail", "Page_Mail"},
        {"Tran_StrengthenAdd", "Page_PhsicalBuy"},
        {"Tran_GoldAdd", "Page_GoldBuy"},
        {"Tran_DiamondAdd", "Page_Shop"},
    });
    // Tran_Tool is not among the exits that Leave knows, so this way back to the city is tried on
    // its own.
    Tap("Page_MainCity/Tran_Role");
    Tap("Page_RoleInfo/Tran_Tool");
    ExpectPage("Page_MainCity");
}

// A feature alone makes a full entry: the page defaults to the city and param stays empty, which
// says that the jump leads nowhere.
struct Jump {
    pb::ModelType feature;
    std::string page = "Page_MainCity";
    std::vector<int> param{};
};

TEST_F(NavigationWalk, EachJumpLeadsToItsPage) {
    // A feature may occur more than once if param changes the page: EVENT_MISSION_MODEL leads to
    // Page_SandTable with 1 and to Page_Dormitory with 2. The loop below adds each valid feature
    // not named here, with the default page; ModelType_IsValid passes over gaps between the
    // numbers. A value new to the enum is thus expected to stay in the city until it gets an entry
    // here.
    std::vector<Jump> jumps{
        {pb::CARD_MAIN_MODEL, "Page_SandTable"},
        {pb::SAND_TABLE_MODEL, "Page_SandTable"},
        {pb::SAND_TABLE_MODEL, "Page_SandtableEnter", {10010001}},
        {pb::DAILY_DUNGEON_MODEL, "Page_DailyMission"},
        {pb::DAILY_DUNGEON_MODEL_1, "Page_DailyMission"},
        {pb::DAILY_DUNGEON_MODEL_2, "Page_DailyMission"},
        {pb::DAILY_DUNGEON_MODEL_3, "Page_DailyMission"},
        {pb::DAILY_DUNGEON_MODEL_4, "Page_DailyMission"},
        {pb::DORMITORY_MODEL, "Page_Dormitory"},
        {pb::LINE_DUNGEON_MODEL, "Page_LineDungeon"},
        {pb::LINE_DUNGEON_MODEL, "Page_LineDungoenMission", {1}},
        {pb::ROLE_MODEL, "Page_RoleInfo"},
        {pb::TALENT_MODEL, "Page_Talent"},
        {pb::CARD_MODEL, "Page_CardList"},
        {pb::ITEM_SHOP_MODEL, "Page_Shop"},
        {pb::RECHARGE_MODEL, "Page_Shop"},
        {pb::RECHARGE_MODEL, "Page_Shop", {4}},
        {pb::GOLD_SHOP_MODEL, "Page_GoldBuy"},
        {pb::CARD_STRENGTHEN_MODEL, "Page_CardInfo"},
        {pb::CARD_SKILL_MODEL, "Page_CardInfo"},
        {pb::CARD_LIKING_MODEL, "Page_CardInfo"},
        {pb::CARD_WAKE_MODEL, "Page_CardInfo"},
        {pb::CARD_FETTERS_MODEL, "Page_Fetters"},
        {pb::EXTRACT_CARD_MODEL, "Page_ExtractCard"},
        {pb::ROLE_LIKING_MODEL, "Page_DormitoryRole"},
        {pb::DAILY_TASK_MODEL, "Page_Task"},
        {pb::EVENT_MISSION_MODEL, "Page_SandTable", {1}},
        {pb::EVENT_MISSION_MODEL, "Page_Dormitory", {2}},
        {pb::HIDE_MISSION_MODEL, "Page_SandTable", {1}},
        {pb::HIDE_MISSION_MODEL, "Page_Dormitory", {2}},
        {pb::SEVEN_DAY_MODEL, "Page_Activity"},
        {pb::FIRST_RECHARGE, "Page_Activity"},
        {pb::ACTIVITY_SANDTABLE, "Page_ActivitySandTable_1"},
        {pb::ACTIVITY_SANDTABLE, "Page_ActivitySandTable_1", {0}}, // from an advert
        {pb::ACTIVITY_TRIAL_MODEL, "Page_ActivitySandTable_1"},
        {pb::ACTIVITY_SANDTABLE_2, "Page_ActivitySandTable_2"},
        {pb::ACTIVITY_TRIAL_MODEL_2, "Page_ActivitySandTable_2"},
        {pb::ACTIVITY_SANDTABLE_3, "Page_ActivitySandTable_3"},
        {pb::ACTIVITY_TRIAL_MODEL_3, "Page_ActivitySandTable_3"},
        {pb::EXP_DUNGEON_MODEL, "Page_ExpMission"},
        {pb::FRIEND_MODEL, "Page_FriendSystem"},
        {pb::LOCAL_CHAT, "Page_ChatSystem"},
        {pb::MARZE_MODEL, "Page_MarzeInfo"},
        {pb::GUILD_MODEL, "Page_GuildHall"},
        {pb::FORT_MODEL, "Page_FortMain"},
        {pb::FLOAT_ISLAND, "Page_FloatIslandMain"},
        {pb::ACTIVITY_SHOP_MODEL, "Page_Shop"},
        {pb::WORLD_BOSS_MODEL, "Page_WorldBoss"},
        {pb::BATTLE_CLOUD, "Page_SinglePvpMain"},
        {pb::MARZE_MAP_MODEL, "Page_MarzeInfo"}, // while no maze is explored
    };
    // All others have no page of their own.
    for (int feature = pb::ModelType_MIN; feature <= pb::ModelType_MAX; ++feature)
        if (pb::ModelType_IsValid(feature) && std::ranges::find(jumps, feature, &Jump::feature) == jumps.end())
            jumps.push_back({static_cast<pb::ModelType>(feature)});
    EnterCity();
    for (const auto& [feature, page, param] : jumps) {
        SCOPED_TRACE(pb::EnumName(feature));
        JumpTo(feature, param);
        Settle();
        ExpectPage(page);
        ReturnToCity();
        // Checked within the round, so that a page that won't close is reported under the jump
        // that opened it and not under the next one.
        ExpectPage("Page_MainCity");
    }
}

} // namespace
} // namespace game
