/*
 * Sends server messages, mostly written as protobuf text, to the fort fight and float island
 * managers and checks the state they keep. Events, toasts and opened screens are checked too, by
 * recorders and hooks that are set up before the messages they should catch. The managers are
 * reached through Instance(), and the order of messages within a test matters: several checks show
 * that an update arriving before its list or init is dropped.
 */
#include "ModelTest.h"
#include "RecordedEvents.h"
#include "common/model/Screens.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "guild/model/FloatIslandManager.h"
#include "guild/model/FortFightManager.h"
#include "player/model/PlayerDataManager.h"

namespace game {
namespace {

using namespace SharedEventMsg;
using EventNames = RecordedEvents::Names;
using FortModelTest = ModelTest;
using FloatIslandModelTest = ModelTest;

TEST_F(FortModelTest, OnlyAChangeOfTheOpenStateIsAnnounced) {
    auto& forts = FortFightManager::Instance();
    RecordedEvents events({FORT_FIGHT_FORT_UPDATE, FORT_FIGHT_CLOSE});
    EXPECT_FALSE(forts.IsOpen());
    server_.Send<pb::S2CNotifyFortSystemChange>("open: true");
    // The state is already open, so this message adds no event, yet its contents are still taken
    // over: the close time becomes 9 and fort 2 can be found.
    server_.Send<pb::S2CNotifyFortSystemChange>("open: true close_time: 9 forts { fort_id: 2 }");
    EXPECT_EQ(forts.FortInitInfo().close_time(), 9);
    EXPECT_TRUE(forts.GetFort(2));
    server_.Send<pb::S2CNotifyFortSystemChange>("open: false");
    EXPECT_EQ(events.Take(), (EventNames{FORT_FIGHT_FORT_UPDATE, FORT_FIGHT_CLOSE}));
}

TEST_F(FortModelTest, StationsAreKeptForEveryFortThatWasListed) {
    auto& forts = FortFightManager::Instance();
    RecordedEvents events({FORT_FIGHT_STATION_OPEN});
    server_.Send<pb::S2CNotifyFortInit>("forts { fort_id: 1 }");
    server_.Send<pb::S2CNotifyFortChange>("forts { fort_id: 2 }");
    // Fort 1 was listed by the init and fort 2 by a later change; fort 3 was listed by neither.
    // The doubled braces are fmt's escape for a literal pair.
    for (const int id : {1, 2, 3})
        server_.Send<pb::ResStations>(
            fmt::format("fort_id: {} cur_page: 1 total_page: 4 guild_id: 7 station {{}}", id));
    // Three answers give two events, because the stations of the unlisted fort 3 are dropped. Its
    // page count of 4 is kept all the same.
    EXPECT_EQ(events.Take().size(), 2u);
    EXPECT_EQ(forts.GetFort(2)->guild_id(), 7);
    EXPECT_EQ(forts.GetFortStationsByFortIDAndPage(2, 1)->size(), 1u);
    EXPECT_FALSE(forts.GetFortStationsByFortIDAndPage(3, 1));
    EXPECT_EQ(forts.GetMaxPage(3), 4);

    server_.Send<pb::S2CNotifyFortInit>("forts { fort_id: 2 }");
    // A new init empties page 1 of fort 2 but leaves it present, while page 2, which was not
    // received, is absent. Callers must tell an empty page from a null one.
    EXPECT_TRUE(forts.GetFortStationsByFortIDAndPage(2, 1)->empty());
    EXPECT_FALSE(forts.GetFortStationsByFortIDAndPage(2, 2));
}

TEST_F(FortModelTest, RecordsAndRanksAreAbsentUntilFetched) {
    auto& forts = FortFightManager::Instance();
    // With no list fetched there is nothing to append to, so this record is dropped. After the
    // fetch brings one record, the same message makes it two.
    server_.Send<pb::S2CNotifyFortRecordAdd>("player {}");
    EXPECT_FALSE(forts.Records());
    server_.Send<pb::ResFortFightRecords>("players {}");
    server_.Send<pb::S2CNotifyFortRecordAdd>("player {}");
    EXPECT_EQ(forts.Records()->size(), 2u);

    server_.Send<pb::ResFortRanks>("type: FORT_RANK_GUILD mine_rank: 1 mine_guild_rank: 2");
    // The type is written as an unknown field with number 9, so the message has no usable type. It
    // must neither create a player list nor disturb the guild rank of 2 from the answer before.
    // The player rank stays at -1, since the guild answer's mine_rank isn't taken for it.
    pb::ResFortRanks ofUnknownType;
    ofUnknownType.mutable_unknown_fields()->AddVarint(pb::ResFortRanks::kTypeFieldNumber, 9);
    server_.Send(ofUnknownType);
    EXPECT_FALSE(forts.PlayerList());
    EXPECT_EQ(std::pair(forts.PlayerRank(), forts.GuildRank()), std::pair(-1, 2));
}

TEST_F(FloatIslandModelTest, HealthDrainsBetweenItsStoredValueAndTheFloor) {
    constexpr std::int64_t kNow = 2'000'000'000'000;
    // The clock is pinned so that the elapsed time in each case is exact.
    serverTime.Set([] { return kNow; });
    // The drain fits 5 for each full 1000 of elapsed time: 30'999 counts as 30 steps, so 10000
    // becomes 9850. After 1'700'000 the loss would be 8500, leaving 1500, so the floor of 2000
    // applies. A stored 1500 is already under the floor and is not raised to it. An entry time in
    // the future drains nothing, and 0 means no drain at all, whereas 1 is an ordinary, very old
    // time.
    const struct {
        int stored;
        std::int64_t entered;
        int expected;
    } cases[] = {{10000, 0, 10000},           {10000, kNow - 30'999, 9850}, {10000, kNow - 1'700'000, 2000},
                 {1500, kNow - 30'000, 1500}, {9000, kNow + 5'000, 9000},   {10000, 1, 2000}};
    for (const auto& [stored, entered, expected] : cases)
        EXPECT_EQ(FloatIslandManager::CalcHpWPercent(stored, entered), expected) << entered;
}

TEST_F(FloatIslandModelTest, TheMapFollowsItsPushesUntilThePlayerLeaves) {
    auto& map = FloatIslandManager::Instance();
    // Set before the messages, since it decides which station counts as the player's own.
    PlayerDataManager::Instance().PlayerId = 1;
    RecordedEvents events(
        {FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND_WITH_STATION, FLOATISLAND_FIGHT_FLOATISLAND_PLAYERENTER});
    server_.Send<pb::S2CNotifyFIStations>("fis { fi_id: 3 stations { player_id: 2 } } fi_id: 3 hp_percent: 70");
    // Island 4 wasn't in the list, so a status alone is enough to add it.
    server_.Send<pb::S2CNotifFIStatus>("status { fi_id: 4 status: FI_THIRD }");
    EXPECT_EQ(map.GetFloatIsland(4)->status(), pb::FI_THIRD);

    // Island 5 is unknown to the map. The two messages together give a single pair of events, the
    // player's own entry first.
    server_.Send<pb::S2CNotifyPlayerEnterFI>("fi_id: 5 station { player_id: 1 }");
    server_.Send<pb::S2CNotifyPlayerEnterFI>("fi_id: 3 station { player_id: 1 }");
    EXPECT_EQ(events.Take(), (EventNames{FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND_WITH_STATION,
                                         FLOATISLAND_FIGHT_FLOATISLAND_PLAYERENTER}));
    // A repeated entry replaces the station of that player instead of adding a second. Once player
    // 2 is removed, one station is left, with the new power of 5.
    server_.Send<pb::S2CNotifyPlayerEnterFI>("fi_id: 3 station { player_id: 1 power: 5 }");
    server_.Send<pb::S2CNotifyFIRemovePlayer>("fi_id: 3 player_id: 2");
    ASSERT_EQ(map.GetFloatIslandStations(3).size(), 1u);
    EXPECT_EQ(map.GetFloatIslandStation(3, 1)->power(), 5);

    // Rankings are kept apart by type, so this answer leaves the local one without players.
    server_.Send<pb::ResFIRanks>("type: FI_RANK_PLAYER_ALL mine_rank: 4 mine_score: 8");
    EXPECT_EQ(map.GetRanking(pb::FI_RANK_PLAYER_ALL).mineRank, 4);
    EXPECT_FALSE(map.GetRanking(pb::FI_RANK_PLAYER_LOCAL).players);

    // Leaving drops the islands and puts health back to 10000 and the score from 8 back to 0.
    server_.Send<pb::ResInOrOutFloatIsland>("result: 1");
    EXPECT_TRUE(map.FloatIslands().empty());
    EXPECT_EQ(map.MyHpPercent(), 10000);
    EXPECT_EQ(map.MineScore(), 0);
}

TEST_F(FloatIslandModelTest, RefusalsExplainThemselvesOrStaySilent) {
    int teamPages = 0;
    screens::openArenaTeam.Set([&] { ++teamPages; });
    RecordedEvents events({FLOATISLAND_FIGHT_REFRESHUI_INFO});
    // The four answers lead to two toasts, one opening of the team page and one refresh, so not
    // every result has a text.
    for (const auto* result : {"result: 7", "result: 99", "result: 2", "result: 1"})
        server_.Send<pb::ResFIFight>(result);
    EXPECT_EQ(shown_.toasts,
              (std::vector<std::string>{"Set up your arena line-up first.", "This player has left the island."}));
    EXPECT_EQ(teamPages, 1);
    EXPECT_EQ(events.Take().size(), 1u);
    // The refused answer still names island 4, which must not become the player's island.
    server_.Send<pb::ResEnterFI>("result: 3 fi_id: 4");
    EXPECT_EQ(FloatIslandManager::Instance().MyFiId(), 0);
}

TEST_F(FloatIslandModelTest, TasksCountFromTheInitOnAndOutlastTheClosing) {
    auto& mode = FloatIslandManager::Instance();
    const auto* complete = "tasks { task_id: 3 status: FITASK_STATUS_COMPLETE }";
    // Before the init a task is not kept, so nothing counts as complete yet.
    server_.Send<pb::S2CNotifyAddFITask>(complete);
    EXPECT_FALSE(mode.HasTaskComplete());
    // Task 999 is left out of the list, which is why one task is counted below, and closing the
    // mode doesn't clear it.
    server_.Send<pb::S2CNotifyFIInit>("open: true tasks { task_id: 999 } tasks { task_id: 3 }");
    server_.Send<pb::S2CNotifyFITaskChange>(complete);
    server_.Send<pb::S2CNotifyFISystemChange>("open: false");
    EXPECT_EQ(mode.Tasks().size(), 1u);
    EXPECT_TRUE(mode.HasTaskComplete(FloatIslandTaskType::ACHIEVEMENT));
    EXPECT_FALSE(mode.HasTaskComplete(FloatIslandTaskType::DAILY));

    ResourceItems reward;
    screens::openReward.Set([&](const ResourceItems& items) { reward = items; });
    // The answer carries just the task's id, so the items shown must be looked up from the task.
    server_.Send<pb::ResReceiveFITaskReward>("task_id: 3");
    EXPECT_EQ(reward, (ResourceItems{{pb::RESOURCE_SPECIAL, 24, 80}}));
}

} // namespace
} // namespace game
