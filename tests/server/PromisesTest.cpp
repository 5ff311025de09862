// What pages promise out of the tables is what the server gives.
#include "proto/activities.pb.h"
#include "proto/activity_boss.pb.h"
#include "proto/activity_gifts.pb.h"
#include "proto/activity_grow.pb.h"
#include "proto/activity_limit_gift.pb.h"
#include "proto/activity_sand_table.pb.h"
#include "proto/activity_seven_day.pb.h"
#include "proto/activity_shop.pb.h"
#include "proto/activity_tasks.pb.h"
#include "proto/activity_trial.pb.h"
#include "proto/guild.pb.h"
#include "proto/marquee.pb.h"
#include "proto/maze.pb.h"
#include "proto/shop_mall.pb.h"
#include "proto/system.pb.h"
#include "proto/tasks.pb.h"
#include "proto/world_boss.pb.h"
#include "server/RealmTest.h"
#include "server/handlers/dormitory/House.h"
#include "server/services/Fights.h"
#include "tables/dormitory/DailyQuest.h"
#include "tables/maze/Maze.h"
#include "tables/maze/MazeContent.h"
#include "tables/missions/ActivityMission.h"
#include "tables/missions/Dungeon.h"
#include "tables/missions/EventMission.h"
#include "tables/missions/SandTable.h"
#include "tables/roles/Role.h"
#include "tables/roles/Talent.h"
#include "tables/system/Player.h"
#include "tables/system/ServerTables.h"

namespace server {
namespace {

class PromisesTest : public RealmTest {
protected:
    // The command is put between single quotes, so it must not contain one itself.
    void Do(const std::string& command) { Send<pb::C2SNotifyGm>(fmt::format("gm: '{}'", command)); }
    Player& ann_ = LogIn();
};

/// The reward without experience, which the pages of missions leave out.
Resource WithoutExperience(Resource reward) {
    // Works on its own copy, so the reward in the table stays whole.
    std::erase_if(reward.speicals,
                  [](LessItem part) { return part.ItemId == pb::SPECIAL_EXP || part.ItemId == pb::SPECIAL_CARD_EXP; });
    return reward;
}

template <class... Tables>
void ExpectMissionsToKeepTheirPromises() {
    // The pointer serves only to deduce the type of the table, so that one lambda can be called
    // for each table in the list. A missing reward counts as an empty one on both sides.
    const auto check = []<class Table>(const Table* table) {
        for (const auto& row : Rows<Table>())
            EXPECT_EQ(row.ViewReward->value_or(Resource()), WithoutExperience(row.FixedReward->value_or(Resource())))
                << table->Name() << " " << row.ID;
    };
    (check(&Tables::Instance()), ...);
}

TEST_F(PromisesTest, EachMissionShowsWhatItGives) {
    // A new table of missions is checked only once it is added to this list.
    ExpectMissionsToKeepTheirPromises<SandTableMissionCSVData, DailyMissionCSVData, ExpMissionCSVData,
                                      LineDungeonCSVData, EventMissionCSVData, HideMissionCSVData,
                                      ActivitySandTableMissionCSVData, ActivityTrialMissionCSVData,
                                      ActivityTrialMission2CSVData, ActivityBossMissionCSVData, MarzeMissionCSVData>();
}

TEST_F(PromisesTest, EachMazeHoldsWhatItShows) {
    const auto parse = [](const std::string& text) { return MiscUtil::ParseResource(text); };
    for (const auto& maze : Rows<MarzeCSVData>()) {
        // Adds up what every box on the map can give, to be compared with the reward that the maze
        // shows.
        Resource all;
        for (const auto* box : MarzeMapBoxCSVData::Instance().GetCurMapDataInfo(maze.MapId)) {
            // FuncId is text. If it is no number it becomes 0, and a box without a matching row is
            // skipped.
            const auto* func = FindRow<MarzeBoxFuncitionCSVData>(ParseNumber<int>(box->FuncId).value_or(0));
            if (!func) continue;
            // What the numbers mean depends on the type: missions for one, chests for the other.
            // Boxes of other types add nothing.
            for (const int id : *func->Params) {
                if (func->Type == pb::MARZE_FUNC_MISSION) all.Merge(*Row<MarzeMissionCSVData>(id).FixedReward);
                if (func->Type != pb::MARZE_FUNC_CHEST) continue;
                const auto& chest = Row<MarzeChestCSVData>(id);
                all.Merge(parse(chest.FixedDrop));
                // Only the fixed part of the drop is certain, so only that part is counted.
                if (const auto* drop = FindRow<DropCSVData>(ParseNumber<int>(chest.RandomDrop).value_or(0)))
                    all.Merge(parse(drop->Fixed));
            }
        }
        all.marzeItems.clear(); // these are of use on the way only
        EXPECT_EQ(maze.GetReward(), all) << maze.ID;
    }
}

TEST_F(PromisesTest, TheLastLevelHasPointsForAllTalentsOfATree) {
    int points = 0;
    for (const auto& row : Rows<PlayerLevelExpCSVData>())
        if (const auto& reward = *row.LevelUpReward)
            points += reward->FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_TALENT);
    // Each tree is summed on its own: the points of all levels must pay for any single tree, not
    // for all of them together.
    std::map<int, int> costs;
    for (const auto& row : Rows<TalentCSVData>()) costs[row.TalentType] += row.Talent;
    for (const auto& [tree, cost] : costs) EXPECT_LE(cost, points) << tree;
}

TEST_F(PromisesTest, NewLevelsOfAffectionBringTheirRewards) {
    const int gold = Amount(ann_, pb::SPECIAL_GOLD), gems = Amount(ann_, pb::SPECIAL_DIAMOND);
    // 300 points at once pass more than one level, and none of the levels on the way may lose its
    // reward: 200 and 400 gold, and 10 gems.
    AddCardLiking(ann_, *FindLiking(ann_, 1001), 300);
    EXPECT_EQ(Amount(ann_, pb::SPECIAL_GOLD), gold + 200 + 400);
    EXPECT_EQ(Amount(ann_, pb::SPECIAL_DIAMOND), gems + 10);
}

TEST_F(PromisesTest, AnEventThatBeginsAnewIsAsNewAsTheFirstTime) {
    Do("event 1003");
    Do("event 2001");
    Do(fmt::format("deed {} 0 50", int{pb::EXTRACT_CARD_COUNT}));
    // Pays for the purchases below, so that they leave a trace in the records.
    Grant(ann_, MiscUtil::ParseResource("8,1,500;1,19,500"));
    // From here on something is claimed or bought in one event after another, so that each has
    // progress to lose when it begins anew.
    Send<pb::ReqReceiveActivitySandStarReward>("area_id: 1 star: 3");
    Send<pb::ReqBuyActivityShopGoods>("goods { goods_id: 1 num: 1 }");
    Send<pb::ReqBuyShopMallGoods>("goods_id: 3010");
    Send<pb::ReqReceiveActivityResourceGive>("activity_id: 8");
    Send<pb::ReqReceiveActivitySevenDay>("activity_id: 15 day: 1");
    Send<pb::ReqReceiveActivityTaskReward>("task_id: 10605");
    Send<pb::ReqCompleteCountTaskReward>("id: 2");

    // Joins the records of the events into one text for comparison. It reads the replies to the
    // latest message, so it must be called right after a log-in.
    const auto events = [this] {
        std::string all;
        const auto add = [&](const Message& record) { all += record.DebugString(); };
        add(Last<pb::S2CNotifyActivitySandtableInfo>());
        add(Last<pb::S2CNotifyActivityTrialInfo>());
        add(Last<pb::S2CNotifyActivityBossInfo>());
        add(Last<pb::S2CNotifyActivityShopInfo>());
        add(Last<pb::S2CNotifhLimitGiftInfo>());
        add(Last<pb::S2CNotifyActivityResourceGives>());
        add(Last<pb::S2CNotifyActivitySevenDayInfo>());
        add(Last<pb::S2CNotifyActivityTaskList>());
        return all;
    };
    // bob is the model of a fresh start. He gets the same level, so that a difference in the
    // records cannot come from the level.
    RaiseToLevel(realm_->PlayerOf("bob"), Level(ann_));
    LogIn("bob");
    const std::string fresh = events();
    LogIn();
    // Without this check the equality further down would prove nothing, as ann's progress might
    // not show in the records at all.
    EXPECT_NE(events(), fresh);
    // With every end in the past, the next log-in has to start the events again.
    for (auto& activity : *ann_.Get<pb::S2CNotifyActivityInit>().mutable_activitys()) activity.set_end_time(Now() - 1);
    LogIn();
    EXPECT_EQ(events(), fresh);
    // What was earned in the old round goes too: the event's own currency and its victories.
    EXPECT_EQ(ActivityAmount(ann_, 1), 0);
    EXPECT_FALSE(HasWon(ann_, pb::DUNGEON_ACTIVITY_SAND, 1001));
    const int gems = Amount(ann_, pb::SPECIAL_DIAMOND);
    Do("event 1001");
    EXPECT_GE(Amount(ann_, pb::SPECIAL_DIAMOND), gems + 20) << "the first win is rewarded again";
}

TEST_F(PromisesTest, EachWorldBossPaysItsFirstVictoryInEachOfItsWeeks) {
    FinishTutorial(ann_);
    for (int week = 1; week <= 4; ++week) {
        // Moves the clock to one hour past a midnight seven days on, so each pass falls into the
        // next week.
        timeAhead += MidnightAfter(7) + kHour - Now();
        LogIn();
        // Counted after the log-in, so that gems which come with it are not taken for the
        // victory's.
        const int gems = Amount(ann_, pb::SPECIAL_DIAMOND);
        Send<pb::ReqEnterWorldBoss>("group_id: 1");
        Send<pb::C2SNotifyBattleResult>(
            fmt::format("fight_id: {} win: true", Last<pb::S2CNotifyPveBattleInit>().fight_id()));
        EXPECT_EQ(Amount(ann_, pb::SPECIAL_DIAMOND), gems + 30) << "week " << week;
    }
}

TEST_F(PromisesTest, AnEventThatIsOverSellsNothingAndIsNoNews) {
    FinishTutorial(ann_);
    // The news comes only with a log-in after the tutorial, and it has to be there before it can
    // be removed.
    LogIn();
    // Enough to pay for the goods, so a refusal can only come from the event being over.
    Grant(ann_, MiscUtil::ParseResource("8,1,500"));
    Do("end 3");
    realm_->Flush();
    Send<pb::ReqBuyActivityShopGoods>("goods { goods_id: 1 num: 1 }");
    EXPECT_EQ(Last<pb::ResBuyActivityShopGoods>().result(), pb::ResBuyActivityShopGoods::ACTIVITY_NOT_OPEN);
    // Flush sends without reading, so the removal waits on the line and arrives together with the
    // answer to the purchase.
    EXPECT_EQ(All<pb::S2CNotifyRemoveMarquee>().size(), 1u);
    LogIn();
    EXPECT_EQ(Last<pb::S2CNotifyMarquee>().marquees_size(), 0);
}

TEST_F(PromisesTest, WhoJoinsAGuildEarnsHisActivityByTasks) {
    Send<pb::ReqDirectEnterGuild>("uid: 502");
    const auto activity = [this] {
        for (const auto& member : ann_.Get<pb::S2CNotifyGuildInfoInit>().mine().players())
            if (member.player_id() == Profile(ann_).player_id()) return member.liveness();
        // Keeps a player who is not in the guild apart from a member with an activity of 0.
        return -1;
    };
    EXPECT_EQ(activity(), 0);
    // Stands for tasks done today. They show up as the member's activity once the day has changed
    // and the player is back.
    ann_.Get<pb::S2CNotifyTaskInit>().set_daily_active(40);
    ann_.Counter("day") -= kDay;
    LogIn();
    EXPECT_EQ(activity(), 40);
}

TEST_F(PromisesTest, EachLeaderWhoIsAskedTellsOfACardsTask) {
    // Each renewal may bring other tasks, so many rounds reach more of the quests than a single
    // one.
    for (int day = 0; day < 50; ++day) {
        RenewHouseTasks(ann_);
        Send<pb::ReqDormitoryAsk>();
        const auto& quest = Row<DailyQuestCSVData>(Last<pb::ResDormitoryAsk>().task_id());
        const auto& task = *Find(House(ann_).mutable_tasks(), &pb::MsgDormitoryTaskInfo::task_id, quest.ID);
        // The unit must not be one of the player's own leaders, since the task told here is a
        // card's.
        EXPECT_FALSE(FindRoleOfKind(ann_, task.unit_id())) << quest.ID;
        for (const auto& leader : Rows<RoleCSVData>()) {
            // A line of dialogue fits when leader, type and subtype all match. Every leader in the
            // table needs one, whichever of them is asked.
            const auto tells = [&](const auto& row) {
                return row.NPCID == leader.ID && row.QuestType == quest.Type && row.QuestSubType == quest.SubType;
            };
            EXPECT_TRUE(std::ranges::any_of(Rows<DailyQuestScenarioCSVData>(), tells))
                << leader.ID << " is silent about " << quest.ID;
        }
    }
}

TEST_F(PromisesTest, NobodyOffersAVisitToHerself) {
    constexpr int kVisit = 7, kCaptainWren = 1;
    // A single renewal could miss the pairing by chance, so the tasks are drawn a hundred times.
    for (int day = 0; day < 100; ++day) {
        RenewHouseTasks(ann_);
        for (const auto& task : House(ann_).tasks())
            EXPECT_FALSE(task.task_id() == kVisit && task.unit_id() == kCaptainWren) << "day " << day;
    }
}

} // namespace
} // namespace server
