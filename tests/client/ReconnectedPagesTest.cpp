// After a lost connection an open page shows what it would show if it were opened anew. After another page has lain
// over it, it shows what the player had chosen.
#include <google/protobuf/reflection.h>

#include "ShownOnPage.h"
#include "WalkTest.h"
#include "activities/Open.h"
#include "battle_ui/Open.h"
#include "card_detail/Open.h"
#include "card_detail/grain_prints/Page_GPTips.h"
#include "cards/Open.h"
#include "cards/draw/Page_ChangeCard.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "common/model/ModelManager.h"
#include "dormitory/Open.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/ui/InputField.h"
#include "guild/Open.h"
#include "guild/fight/AllocationPages.h"
#include "guild/fight/FightStanding.h"
#include "maze/Open.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "missions/Open.h"
#include "player/Open.h"
#include "proto/friends.pb.h"
#include "proto/mail.pb.h"
#include "proto/system.pb.h"
#include "roles/Open.h"
#include "roles/model/BackpackManager.h"
#include "roles/model/RoleManager.h"
#include "server/handlers/dormitory/House.h"
#include "server/handlers/guild/Guilds.h"
#include "server/handlers/maze/Exploration.h"
#include "shop/Open.h"
#include "social/Open.h"
#include "tables/missions/SandTable.h"
#include "tables/shop/Mall.h"
#include "tables/shop/SkinShop.h"

namespace game {
namespace {

/// How a page is reached from the city: by a way into its feature, and then by taps. A page without either needs no
/// subject, and is opened by its name.
struct Way {
    // The name serves three purposes: it opens the page when there is no other way, it is what
    // must be shown after the last tap, and it finds the page again after the reconnect.
    const char* page;
    // Left empty, it makes Open() go by the page's name. A page that is reached by taps from the
    // city itself has a function that does nothing instead, since an empty one would open the page
    // directly and skip its real way.
    Action open{};
    // Done in this order after the opening has settled. Each one relies on the page that the tap
    // before it brought up.
    std::vector<const char*> taps{};
    // Says that the page must be gone after a reconnect. CheckReconnect() fails if such a page
    // stays, just as it fails if another one closes.
    bool closes = false;
};

/// For the pages over the map of the islands, which is opened anew with each connection.
constexpr bool kCloses = true;

// One parameter of the tests. Its ways share a single log-in and run in the order given, so what
// one of them does on the server, such as buying or starting something, still holds for those
// after it.
struct Feature {
    const char* name;
    std::vector<Way> ways;
    /// Commands for the server that open what some of the pages need, such as a mission that has to be won first.
    std::vector<const char*> commands{};
    /// Changes the server's player before he logs in.
    std::function<void(server::Player& player)> change{};
};

constexpr int kLimitedPool = 4;

// These look into the client's models, which are filled only once the player is in the city. The
// table therefore calls them from inside functions and never while it is being built. Each takes
// the front of a list, so the player must own at least one such thing.
std::int64_t FirstCard() { return CardManager::Instance().AllCards().front()->Uid; }
std::int64_t FirstItem() { return BackpackManager::Instance().Items().front()->Uid; }
std::int64_t FirstItem(int itemId) { return BackpackManager::Instance().GetItemByDefId(itemId).front()->Uid; }
void OpenFirstGrainPrint() { OpenGrainPrintTip(FirstItem(6001)); }

// Changes the first task that the house already has and adds none. The way to Page_DormitoryTask
// opens the room of the first task in the client's list, and taps the task there.
void AcceptATask(server::Player& player) {
    server::House(player).mutable_tasks(0)->set_task_id(1);
    server::House(player).mutable_tasks(0)->set_status(pb::TASK_ACCEPTED);
}

// Gives the maze its first team: one role of kind 1 with one card of kind 1001. Both lookups are
// dereferenced at once, so the server's player must own the two before he logs in.
void FormAMazeTeam(server::Player& player) {
    auto& team = *server::Mazes(player).add_group();
    team.set_role_id(server::FindRoleOfKind(player, 1)->uid());
    team.add_card_uids(server::FindCardOfKind(player, 1001)->uid());
}

// Each entry becomes one instance of both tests below. The order within an entry matters where a
// way builds on an earlier one: the maze map can be reopened only after the way to Page_MarzeMap
// has started an exploration. A new way that uses something up belongs behind those that need it.
const Feature kFeatures[]{
    {"Player",
     {{"Page_MainCity", [] {}},
      {"Page_User", OpenProfile},
      {"Page_UserHead", OpenProfile, {"Page_User/Btn_Head"}},
      {"Page_EditPlayerName", OpenProfile, {"Page_User/Btn_EditName"}},
      {"Page_EditSign", OpenProfile, {"Page_User/Btn_EditSign"}},
      {"Page_Setting", OpenProfile, {"Page_User/Btn_Setting"}},
      {"Page_ActiveCode", OpenProfile, {"Page_User/Btn_ActiveCode"}},
      {"Page_SetAssistFight", OpenAssistCards},
      {"Page_ReplaceAssistant", OpenReplaceAssistant},
      {"Page_MonthSign", OpenMonthSign},
      {"Page_NewPlayerBook", OpenNewPlayerBook},
      {"Page_GoldBuy"},
      {"Page_PhsicalBuy"},
      {"Page_Execution"},
      {"Page_ContinuousFightStart"},
      {"Page_ItemTips", [] { OpenBagItemTip(FirstItem()); }}}},
    {"Cards",
     {{"Page_CardList", OpenCardList},
      {"Page_CardListResolve", OpenCardList, {"Tran_resolvebtn", "Tran_AutoSelect"}},
      {"Page_CardInfo", [] { OpenCardInfo(FirstCard()); }},
      {"Page_Fetters", [] { OpenFetters(FirstCard()); }},
      {"Page_CardReset", [] { OpenCardReset(FirstCard()); }},
      {"Page_ExtractCard", [] { OpenCardDraw(); }},
      {"Page_CardTempBack", [] { OpenCardDraw(); }, {"Page_ExtractCard/GO_TempCard"}},
      {"Page_ChangeCard",
       [] { UIManagerEx::Instance().OpenUI<Page_ChangeCard>([](auto& page) { page.Refresh(kLimitedPool); }); }},
      {"Page_CardSkinDetail", [] { OpenSkinDetail(CardSkinShopCSVData::Instance().mDataInfoList().front()); }},
      {"Page_HandBookMain", OpenHandBook},
      {"Page_HandBookPartner", OpenHandBook, {"Page_HandBookMain/Tran_Partner"}},
      {"Page_HandBook_UnitInfo", OpenHandBook, {"Page_HandBookMain/Tran_Partner", "Com_HandBookPartner_Role"}},
      {"Page_HandBookEquip", OpenHandBook, {"Page_HandBookMain/Tran_Equip"}},
      {"Page_HandBookSpecies", OpenHandBook, {"Page_HandBookMain/Tran_Species"}},
      {"Page_HandBookTravel", OpenHandBook, {"Page_HandBookMain/Tran_Travel"}},
      {"Page_GPInalyBag", [] { OpenCardInfo(FirstCard(), CardInfoTapType::GrainPrint); }, {"Tran_Holes/1"}},
      {"Page_GPTips", OpenFirstGrainPrint},
      {"Page_GrainPrintAttributeTip", [] { Page_GrainPrintAttributeTip::Show(FirstCard()); }},
      {"Page_GrainPrintStrength", OpenFirstGrainPrint, {"Page_GPTips/GO_Strength"}}}},
    {"Roles",
     {{"Page_RoleInfo", [] { OpenRoleInfo(); }},
      {"Page_RoleAttributeTip", [] { OpenRoleInfo(); }, {"Page_RoleInfo/GO_Attribute"}},
      {"Page_RoleConclude", [] { OpenRoleConclude(RoleManager::Instance().GetRole()->Uid); }},
      {"Page_RoleSelect", [] { OpenRoleSelect([](const Role&) {}); }},
      {"Page_EquipChange", [] { OpenRoleInfo(); }, {"Page_RoleInfo/Tran_Helmet", "Btn_Switch"}},
      {"Page_EquipStrengthen", [] { OpenRoleInfo(); }, {"Page_RoleInfo/Tran_Helmet", "Btn_Strengthen"}},
      {"Page_Forge", [] { OpenRoleInfo(); }, {"Page_RoleInfo/GO_Forge"}},
      {"Page_ForgeSelect", [] { OpenRoleInfo(); }, {"Page_RoleInfo/GO_Forge", "Page_Forge/Base"}},
      {"Page_Group", [] {}, {"Page_MainCity/Tran_Gift"}},
      {"Page_GroupInfo", [] {}, {"Page_MainCity/Tran_Gift", "Page_Group/GO_InfoBg"}},
      {"Page_EditGroupName", [] {}, {"Page_MainCity/Tran_Gift", "Page_Group/GO_Groups", "Img_FixName", "GO_Flag"}},
      {"Page_Backpack", OpenBackpack},
      {"Page_ItemSalePanel", OpenBackpack, {"Page_Backpack/Tran_Sale1", "Btn_AutoSelect"}},
      {"Page_CardSelectTicketUse", [] { OpenCardTicket(FirstItem(181)); }},
      {"Page_ResourceSelectTicketUse", [] { OpenResourceTicket(FirstItem(182), 1); }}}},
    {"Dormitory",
     {{"Page_DormitoryRole", [] { OpenDormitoryRoom(RoleManager::Instance().AllRoles().front()->RoleId); }},
      {"Page_DormitoryTask",
       [] { OpenDormitoryRoom(DormitoryManager::Instance().TaskList().front().UnitId); },
       {"Page_DormitoryRole/GO_Task_Head"}},
      {"Page_Dormitory", GoToDormitory},
      {"Page_DormitoryMap", GoToDormitory, {"Page_Dormitory/GO_MapEnter"}},
      {"Page_Lounge", GoToDormitory, {"Page_Dormitory/GO_PrivateLetterEnter"}},
      {"Page_Communicator", GoToDormitory, {"Page_Dormitory/GO_PrivateLetterEnter", "Page_Lounge/Tran_Privateletter"}}},
     {},
     AcceptATask},
    {"Shop",
     // Goods are sold out when the numbers have gone up a few times.
     {{"Page_ShoppingMallTips_KAC", [] { OpenMall(ShopingMallTabType::KAC); }, {"Page_Shop/List_Packs/Com_Mall_KAC"}},
      {"Page_ShoppingMallTips_Prop",
       [] { OpenMall(ShopingMallTabType::PROP); },
       {"Page_Shop/List_Props/Com_Mall_Prop"}},
      {"Page_GoodsSureBuy", OpenShop, {"Page_Shop/List_Goods/Txt_GoodsName", "Page_Shop/Stores/Tran_Sure"}},
      {"Page_ActivityExchangeItems", OpenShop, {"Page_Shop/List_Goods/Tran_BuyBtn"}},
      {"Page_Shop", OpenShop},
      {"Page_Task", OpenTasks},
      {"Page_Talent", OpenTalents}}},
    {"Social",
     {{"Page_FriendSystem", OpenFriends},
      {"Page_PlayerInfo", OpenFriends, {"Page_FriendSystem/Tran_FriendList/Tran_head"}},
      {"Page_PerSonalChatSystem", OpenFriends, {"Page_FriendSystem/Tran_friendTag", "Tran_FriendList/Tran_Catbg"}},
      {"Page_Mail", OpenMail},
      {"Page_PrivateLetter", OpenPrivateLetters},
      {"Page_ChangeLetterHead", OpenPrivateLetters, {"Page_PrivateLetter/Tran_ChangeIcon"}},
      {"Page_ChangeTag", OpenPrivateLetters, {"Page_PrivateLetter/Btn_AddTag"}},
      {"Page_ChatSystem", OpenLocalChat},
      {"Page_Rank", OpenRanks}}},
    {"Missions",
     {{"Page_SandTable", OpenSandTable},
      {"Page_SandtableEnter", [] { JumpTo(pb::SAND_TABLE_MODEL, {10010001}); }},
      {"Page_SweepMission", [] { JumpTo(pb::SAND_TABLE_MODEL, {10010001}); }, {"Page_SandtableEnter/Tran_SweepBatch"}},
      {"Page_SweepBatch",
       [] {
           // The mission is looked up when the way is taken, and the result is dereferenced, so
           // 10010001 must stay in the table of missions.
           OpenSweepBatch(*SandTableMissionCSVData::Instance().Lookup(10010001), {pb::RESOURCE_ITEM, 101, 1}, 10010001);
       }},
      {"Page_EventMissionEnter", OpenSandTable, {"Page_SandTable/Tran_Narrow", "Page_SandTable/Com_EventMission"}},
      {"Page_SweepReward", [] { OpenSweepReward({}); }},
      {"Page_Story", [] { OpenStories(); }},
      {"Page_SandTableMap", OpenSandTable, {"Page_SandTable/Img_CurrChapter"}},
      {"Page_Dungeon", OpenDungeons},
      {"Page_DailyMission", [] { OpenDailyMission(); }},
      {"Page_ExpMission", OpenExpMission},
      {"Page_LineDungeon", OpenLineDungeons},
      {"Page_LineDungoenMission", [] { OpenLineDungeon(1); }},
      {"Page_LineDungeonTask", [] { OpenLineDungeon(1); }, {"Page_LineDungoenMission/Btn_Task"}},
      {"Page_PlayerRank",
       [] { OpenLineDungeon(1); },
       {"Page_LineDungoenMission/Btn_Task", "Page_LineDungeonTask/Btn_LookPlayer"}},
      {"Page_Challenge", OpenChallenges},
      {"Page_WorldBoss", OpenWorldBoss},
      {"Page_WorldBossRankLith", OpenWorldBossRankLith},
      {"Page_WorldBossFirstReward"},
      {"Page_WorldBossHelper"},
      {"Page_SinglePvpMain", OpenArena},
      {"Page_BCChanllengeCount", OpenArena, {"Page_SinglePvpMain/GO_Buy"}},
      {"Page_SinglePvpGroup", OpenArenaTeam}}},
    {"Maze",
     {{"Page_MarzeInfo", OpenMaze},
      {"Page_MarzeBackpack", OpenMaze, {"Page_MarzeInfo/Tran_marzebag"}},
      {"Page_MarzeGroup", OpenMaze, {"Page_MarzeInfo/Tran_SelectTeam"}},
      // The exploration that begins here goes on below.
      {"Page_MarzeMap", [] { MarzeRequestDispatcher::SendStartExplore(1); }},
      {"Page_MarzeMiniMap", OpenMazeMap, {"Page_MarzeMap/Tran_MiniMap"}},
      {"Page_MarzeMapPause", OpenMazeMap, {"Page_MarzeMap/Tran_Btn"}},
      {"Page_MarzeTeamRevive", OpenMazeMap, {"Page_MarzeMap/Tran_Revive"}}},
     {},
     FormAMazeTeam},
    {"Activities",
     {{"Page_Activity", [] {}, {"Page_MainCity/Tran_Activity"}},
      {"Page_WeeklyCard"},
      {"Page_ActivityExtractPayResult",
       [] { OpenActivityEntry(pb::ACTIVITY_LIST_PAY_EXTRACT); },
       {"Com_ActivityExtractPay/Img_Go", "Page_ExtractAnim/GO_Skip", "Page_ExtractAnim/GO_Skip"}},
      {"Page_ActivityLimitGift", [] {}, {"Page_MainCity/Tran_LimitGift"}},
      {"Page_ActivityTrial_1",
       [] { JumpTo(pb::ACTIVITY_SANDTABLE); },
       {"Page_ActivitySandTable_1/Tran_AreaLeft", "Com_ActivitySandMissionTrial"}},
      {"Page_ActivitySandTable_1", [] { JumpTo(pb::ACTIVITY_SANDTABLE); }},
      {"Page_ActivitySandtableEnter", [] { JumpTo(pb::ACTIVITY_SANDTABLE, {3, 1001}); }},
      {"Page_ActivityTask_1", [] { JumpTo(pb::ACTIVITY_SANDTABLE); }, {"Page_ActivitySandTable_1/Activity7"}},
      {"Page_ActivitySandTable_2", [] { JumpTo(pb::ACTIVITY_SANDTABLE_2); }},
      {"Page_ActivityBossSandtableEnter",
       [] { JumpTo(pb::ACTIVITY_SANDTABLE_2); },
       {"Page_ActivitySandTable_2/Boss2101"}},
      {"Page_ActivitySandTable_3", [] { JumpTo(pb::ACTIVITY_SANDTABLE_3); }},
      {"Page_ActivityTrial_2",
       [] { JumpTo(pb::ACTIVITY_SANDTABLE_3); },
       {"Page_ActivitySandTable_3/Tran_Narrow", "Com_ActivitySandMissionTrial"}}},
     {"event 1003", "event 2001", "event 3001"}},
    {"Guild",
     {{"Page_GuildHall", OpenGuild},
      {"Page_EditGuildInfo", OpenGuild, {"Page_GuildHall/GO_Title"}},
      {"Page_SignetSet", OpenGuild, {"Page_GuildHall/GO_Title", "Page_EditGuildInfo/Img_SignetSet"}},
      {"Page_EditGuildNotice", OpenGuild, {"Page_GuildHall/GO_Chat", "GO_AnnounceTag"}},
      {"Page_GuildDonate", OpenGuild, {"Page_GuildHall/GO_Chat", "GO_Donate"}},
      {"Page_GuildDonateApplyEnsure", OpenGuild, {"Page_GuildHall/GO_Chat", "GO_Donate", "Page_GuildDonate/GO_Button"}},
      {"Page_GuildDonateItem", OpenGuild, {"Page_GuildHall/GO_Chat", "Img_Donate"}},
      {"Page_GuildDonateItemMine",
       OpenGuild,
       {"Page_GuildHall/GO_Chat", "GO_Donate", "Page_GuildDonate/GO_Button", "Page_GuildDonateApplyEnsure/Tran_Sure",
        "GO_Donate"}},
      {"Page_GuildAllocationNew"},
      {"Page_GuildFortAllocation",
       [] {
           // This page can't be opened by its name alone: it has to be told which fort it is for.
           // The callback hands over the first one.
           UIManagerEx::Instance().OpenUI<Page_GuildFortAllocation>(
               [](auto& page) { page.Refresh(guildFight::FortAt(0)); });
       }},
      {"Page_GuildFortHelper",
       OpenGuild,
       {"Page_GuildHall/TogGr_Opreate/Tab3", "GO_HelpInfo", "Page_GuildFortHelper/TogGr_Menu/Tab1"}},
      {"Page_FortMain", OpenFort},
      {"Page_FightFortInfo", OpenFort, {"Page_FortMain/Tran_missons/2/Img_Icon"}},
      {"Page_FortPlayerInfo",
       OpenFort,
       {"Page_FortMain/Tran_missons/2/Img_Icon", "Page_FightFortInfo/Tran_Ensure", "Page_FightFortInfo/Tran_Role"}},
      {"Page_FortRank", OpenFort, {"Page_FortMain/GO_Rank"}},
      {"Page_FortRecord", OpenFort, {"Page_FortMain/GO_FightInfo"}},
      {"Page_FloatIslandMain", OpenFloatIsland},
      {"Page_FightFloatIslandInfo", OpenFloatIsland, {"Page_FloatIslandMain/Tran_Islands/3/Img_Island"}, kCloses},
      {"Page_FloatIslandPlayerInfo",
       OpenFloatIsland,
       {"Page_FloatIslandMain/Tran_Islands/3/Img_Island", "Page_FightFloatIslandInfo/Tran_Role"},
       kCloses},
      {"Page_FloatIslandTask", OpenFloatIsland, {"Page_FloatIslandMain/GO_Achievement"}},
      {"Page_FloatIslandRank", OpenFloatIsland, {"Page_FloatIslandMain/GO_Rank"}, kCloses},
      {"Page_FloatIslandCount"}},
     {"guildfight"}}, // its members can be sent to the forts then
    {"NoGuild",
     {{"Page_Guild", OpenGuild, {"TogGr_Opreate/Tab1"}},
      {"Page_GuildInfo", OpenGuild, {"TogGr_Opreate/Tab1", "List_FreshList/Com_GuildListItem"}}},
     {},
     [](server::Player& player) { server::Membership(player).clear_mine(); }},
};

/// What the player chooses on these pages. He also writes into the input fields that he finds there.
const std::map<std::string_view, std::vector<Thing>> kChoices{
    {"Page_Setting", {"Page_Setting/Tab1"}},
    {"Page_SetAssistFight", {Saying("Zephyrine")}},
    {"Page_CardList", {"Tran_resolvebtn", Saying("Wisp")}},
    {"Page_Forge", {Saying("Starwatch Belt")}},
    {"Page_Talent", {"Tran_Types/Tab1", "Talent203"}},
    {"Page_FriendSystem", {"Tran_AddTabs/Tab0"}},
    {"Page_Rank", {"Page_Rank/Tran_Rank", "Tran_RankList/1", "GO_Rank"}},
    {"Page_Story", {Saying("The Lantern Isles")}},
    {"Page_DailyMission", {Saying("The Sky Quarry"), Saying("Easy")}},
    {"Page_SinglePvpMain", {"UITGP_BigMenu/Tab1"}},
    {"Page_MarzeInfo", {Saying("Upper Garden")}},
    {"Page_MarzeGroup", {Saying("Team 2")}},
    {"Page_GuildHall", {"TogGr_Opreate/Tab1"}},
    {"Page_Guild", {"TogGr_Opreate/Tab0"}},
    {"Page_Dormitory", {Saying("Garden")}},
    {"Page_ActivitySandTable_1", {"Tran_AreaLeft", "Tran_Narrow"}}, // the second waits for the wipe
};

/// All other pages. A new page goes into the table above, or here when one of the reasons holds.
constexpr const char* kOtherPages =
    // They cover the screen, or tell or ask a short thing that their opener hands over.
    "Page_backMask Page_BlackMask Page_Caption Page_ContinuousFighting Page_CreateGuildTip Page_Dialog Page_DialogTip "
    "Page_FettersTip Page_HurryTemplate Page_ItemSell Page_Marquue Page_MarzeGoodsSureBuy Page_NetMask "
    "Page_PlayerGuide Page_PopupWindow Page_RewardShade Page_RewardTips Page_SDKPayMask Page_TalkRoot Page_Tips "
    "Page_Transition "
    // There is no game behind them yet.
    "Page_Login Page_LoginLine Page_LoginServerList Page_Notice "
    // They show the result of something that is over, and are not asked for again.
    "Page_Balance Page_CardRecruit Page_ContinuousFightEnd Page_DormitoryCardsLikingUp Page_DormitoryProsperity "
    "Page_DormitoryTaskTip Page_ExperienceReward Page_ExtractAnim Page_FloatIslandFightLose Page_FloatIslandFightWin "
    "Page_FortOver Page_GrainPrintUp Page_LikingUp Page_MarzeBoxReward Page_MarzeDialogueReward Page_MarzeEnd "
    "Page_PlayerLevelUp Page_SinglePvpBattle Page_SinglePvpOver Page_TaskReward "
    // They explain something from the tables, which no connection changes.
    "Page_ActivityBossTips Page_Advertment1 Page_Advertment2 Page_BossSkillTips Page_BossTips Page_EnemyAndCardTips "
    "Page_ExtractPreview Page_ExtractRatio Page_FloatIslandHelper Page_HandBookEquipTip Page_HandBookSpeciesTip "
    "Page_HandBookTravelTip Page_Help Page_Lithography Page_MarzeBuffDesc Page_MarzeItemTips "
    "Page_PropertyRestraintTips Page_RoleSkillTip Page_SingleBattleHelper Page_SkillTip Page_Sort "
    // They belong to something that is under way, such as a fight, a walk through the maze or an outing. The walks of
    // their features cut the connection there.
    "Page_Battle Page_DormitoryDateCake Page_DormitoryDateQuestion Page_DormitoryInteraction Page_MarzeDialogue "
    "Page_MarzeItemTeam Page_MarzeMissionTeam Page_MarzeMysteryShop Page_MarzeSelectBuff "
    // They belong to other tests of this program.
    "Page_Drill Page_Wall ";

/// Adds one to each amount that the server keeps for the player, and to the fetter levels. All other levels go up by
/// one and down again, since no table goes on for ever.
void ChangeNumbers(Message& message) {
    using Field = google::protobuf::FieldDescriptor;
    // Reflection lets one function serve all records. A new message needs nothing here as long as
    // its amounts follow the naming that is tested below.
    const auto& values = *message.GetReflection();
    std::vector<const Field*> fields;
    // Lists only the fields that are set. A plain number that is 0 counts as unset in proto3
    // unless the field is declared optional, so such amounts stay 0 and records without content
    // stay as they are.
    values.ListFields(message, &fields);
    for (const auto* field : fields) {
        const auto& name = field->name();
        // Names decide, since the type can't tell an amount from an id. Endings catch names such
        // as box_num. An id must not match, because adding one to it would make the record point
        // to something else or to nothing.
        const bool isLevel = name == "level", isAmount = name == "exp" || name == "score" || name == "fetters_lv" ||
                                                         name.ends_with("num") || name.ends_with("count");
        // Messages are entered before the name is looked at, so a record is searched whatever its
        // field is called. Lists of plain numbers fall through all branches and remain unchanged.
        if (field->cpp_type() == Field::CPPTYPE_MESSAGE && field->is_repeated())
            for (int index = 0; index < values.FieldSize(message, field); ++index)
                ChangeNumbers(*values.MutableRepeatedMessage(&message, field, index));
        else if (field->cpp_type() == Field::CPPTYPE_MESSAGE)
            ChangeNumbers(*values.MutableMessage(&message, field));
        else if ((isAmount || isLevel) && !field->is_repeated() && field->cpp_type() == Field::CPPTYPE_INT32) {
            const int number = values.GetInt32(message, field);
            // Levels swap within pairs: 3 becomes 4 and the next call makes it 3 again, while 1
            // and 2 change places in the same way. A level of 0 rises to 1 and never sinks below
            // zero. This matters because the function runs once for each way of a feature, on the
            // same player; amounts meanwhile climb by one each time.
            const bool sinks = isLevel && number > 0 && number % 2 == 0;
            values.SetInt32(&message, field, sinks ? number - 1 : number + 1);
        }
    }
}

// Runs one check over all ways of a feature. ForEachWay() logs in, prepares the server and returns
// to the city before each way; the check then calls Open() and compares two snapshots from
// ShownOn() by ExpectSame(). CheckReconnect() compares the page after a lost connection with the
// page opened again, CheckChoices() compares it before and after a visit to the shop.
class ReconnectedPagesTest : public WalkTest, public testing::WithParamInterface<Feature> {
protected:
    // Changes the server's records only and pushes nothing. The client still holds the old numbers
    // when the connection is cut, so a page that isn't refreshed after the reconnect differs from
    // one that is opened again.
    void ChangeRecords() {
        auto& player = OnServer();
        // All records belong to the player, who can be changed; only the list of them can't.
        for (const auto* push : player.LogInPushes()) ChangeNumbers(const_cast<Message&>(*push));
        // Records must be able to vanish too: a page that merely updates or adds entries would go
        // on showing the last mail or friend. RemoveLast must not be called on an empty list, and
        // the ways of one feature may have used the list up by then, since each takes one away.
        if (auto& mails = *player.Get<pb::S2CNotifyMailInit>().mutable_mails(); !mails.empty()) mails.RemoveLast();
        if (auto& friends = *player.Get<pb::S2CNotifyFriendInit>().mutable_friends(); !friends.empty())
            friends.RemoveLast();
    }

    /// Checks the pages of the feature one after another, each from the city.
    void ForEachWay(const std::function<void(const Way& way)>& check) {
        // The change has to come with the log-in, because the client gets these records from
        // there. The commands need a player who is logged in, and so follow it.
        EnterCity(GetParam().change);
        for (const auto* command : GetParam().commands) Gm(command);
        if (!GetParam().commands.empty()) Wait(5); // a new level may be announced
        for (const auto& way : GetParam().ways) {
            SCOPED_TRACE(way.page);
            // The way before may have ended anywhere, even in the middle of its taps. Without
            // this, one failure would spread to the ways after it.
            ReturnToCity();
            Settle();
            // A move that fails ends only its own way; the remaining ones are still checked. The
            // same goes for a failed ASSERT in a check, which returns from the check and not from
            // this loop.
            try {
                check(way);
            } catch (const MoveFailed& failure) {
                ADD_FAILURE() << failure.what();
            }
        }
    }

    // Takes the way and makes sure that it ended on the right page. Only the end is checked here;
    // a wrong turn in between shows itself when a later tap finds no target.
    void Open(const Way& way) {
        // Both branches of the conditional have to be void, so the result of OpenUI is cast away.
        way.open ? way.open() : void(pages_.OpenUI(way.page));
        Settle();
        for (const auto* tap : way.taps) Tap(tap);
        ExpectPage(way.page);
    }

    // Compares what two snapshots contain, not the order in which it appears. Multisets count
    // repeated entries: with "5" shown twice but expected once, one "5" is reported as wrong. They
    // are also sorted, as set_difference requires of both ranges.
    static void ExpectSame(const std::multiset<std::string>& shown, const std::multiset<std::string>& expected) {
        std::vector<std::string> wrong, missing;
        std::ranges::set_difference(shown, expected, std::back_inserter(wrong));
        std::ranges::set_difference(expected, shown, std::back_inserter(missing));
        EXPECT_TRUE(wrong.empty() && missing.empty())
            << "It shows\n  " << fmt::format("{}", fmt::join(wrong, "\n  ")) << "\nin place of\n  "
            << fmt::format("{}", fmt::join(missing, "\n  "));
    }

    // The order of steps is the test: the page is open with old records, the server's records
    // change unnoticed, and the connection is lost. What the page shows then is compared with what
    // it shows when it is opened again over the same new records.
    void CheckReconnect(const Way& way) {
        Open(way);
        ChangeRecords();
        CutConnection();
        Wait(2);
        // Looked up again after the reconnect, since the page may have been closed by it.
        const auto* context = pages_.GetContextByName(way.page);
        // A missing context is right only for a way marked with kCloses. Either mismatch stops
        // here, so past the next line the context is known to exist.
        ASSERT_EQ(!context, way.closes);
        if (way.closes) return;
        const auto page = context->page;
        // Has to be taken before the page is opened again. That call refreshes the page, and would
        // cover up whatever the reconnect had left out of date.
        const auto afterwards = ShownOn(*page);
        pages_.OpenUI(way.page, {}, false); // with the subject that it has
        Wait(2);
        // The second snapshot is read from the same page object, so it must still be there and
        // open; otherwise the comparison would say nothing about a refresh.
        ASSERT_TRUE(page && page->IsOpen());
        // The snapshot from after the reconnect is the one under test and the reopened page is the
        // measure, so the message lists what the reconnect left wrong first.
        ExpectSame(afterwards, ShownOn(*page));
    }

    // Makes the choices listed for the page, covers it with the shop, comes back and expects
    // nothing to have changed. A page without an entry in kChoices passes without being opened.
    void CheckChoices(const Way& way) {
        const auto choices = kChoices.find(way.page);
        if (choices == kChoices.end()) return;
        Open(way);
        for (const auto& choice : choices->second) Tap(choice);
        const auto page = pages_.GetContextByName(way.page)->page;
        // Only active fields are filled, as a player couldn't reach the others. The text gets
        // there after the taps, because these may bring up the field in the first place.
        for (const auto& field : page->Owner().GetBelow<InputField>(Node::Which::Active)) Type(field, "Night Owls");
        // Taken after the last choice and before the page is left, so that it holds both the
        // choices and the text. Here this earlier snapshot is the measure, the other way round
        // from CheckReconnect().
        const auto chosen = ShownOn(*page);

        // Leaves through the page's own button for diamonds, which leads to the shop. A page that
        // is added to kChoices therefore needs that button, and must be the one that the shop's
        // back button returns to.
        Tap(std::string(way.page) + "/Tran_DiamondAdd");
        Tap("Page_Shop/Tran_back");
        ExpectPage(way.page);
        ExpectSame(ShownOn(*page), chosen);
    }
};

// A failure names the page through the trace that ForEachWay() sets.
TEST_P(ReconnectedPagesTest, EachShowsTheNewRecords) {
    ForEachWay([this](const Way& way) { CheckReconnect(way); });
}

// Nothing is changed on the server here, so a difference can only come from the page being covered
// and shown again.
TEST_P(ReconnectedPagesTest, WhatThePlayerHasChosenOutlastsAVisitToTheShop) {
    ForEachWay([this](const Way& way) { CheckChoices(way); });
}

// The feature's name becomes part of the test's name. It must be unique in the table, and
// googletest accepts only letters, digits and underscores there.
INSTANTIATE_TEST_SUITE_P(Features, ReconnectedPagesTest, testing::ValuesIn(kFeatures),
                         [](const auto& info) { return std::string(info.param.name); });

// Keeps the tables complete as the program grows: a page type that is in neither of them fails
// here by name. It needs no client or server, only the registered component types.
TEST(ReconnectedPagesListTest, NoPageIsForgotten) {
    // The names are split at white space. The pieces of the literal are joined without anything
    // between them, so each must end with a space; otherwise its last name would merge with the
    // first of the next piece and both would be reported as missing.
    std::istringstream others(kOtherPages);
    std::set<std::string> known(std::istream_iterator<std::string>(others), {});
    for (const auto& feature : kFeatures)
        for (const auto& way : feature.ways) known.insert(way.page);
    // Works in one direction only: a name in the lists that no longer belongs to a type goes
    // unnoticed here.
    for (const auto* type : ComponentType::All())
        if (type->Name().starts_with("Page_"))
            EXPECT_TRUE(known.contains(type->Name())) << type->Name() << " is in neither list of this test";
}

} // namespace
} // namespace game
