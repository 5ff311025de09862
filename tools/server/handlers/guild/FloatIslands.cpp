/*
 * Runs a recurring contest in which the player and made-up rivals occupy islands, earn score for
 * the minutes spent there and fight for stations. FollowIslandSchedule drives it: it changes the
 * yields, settles a contest whose deadline has passed and opens the next one. The mode keeps the
 * open flag, the time and the tasks, the map keeps the islands with their stations, and two
 * counters keep the score and the moment up to which it is paid. Yields are worked out lazily, so
 * CollectIslandScore has to run before the own island, its status or the open flag changes.
 * Requests, fights and commands all relocate people through MoveToIsland.
 */
#include "proto/float_island.pb.h"
#include "server/handlers/guild/Contestants.h"
#include "tables/contests/FloatIsland.h"

namespace server {
namespace {

constexpr int kFullIslandHp = 10000, kIslandWinScore = 50;
// Islands of level 4 and above are safe and keep no stations. The birth island, at level 5, is
// therefore one of them.
constexpr int kSafeIslandLevel = 4, kBirthIslandLevel = 5, kDailyIslandTask = 1;

// Its time has two meanings: the deadline while the contest is open, and the start of the next one
// while it is closed.
pb::S2CNotifyFIInit& IslandMode(Player& player) { return player.Get<pb::S2CNotifyFIInit>(); }
// The stations list the people on contested islands. Where the player himself is stands in the
// map's own fi_id, which is also set when he is on a safe island.
pb::S2CNotifyFIStations& IslandMap(Player& player) { return player.Kept<pb::S2CNotifyFIStations>("island.map"); }
pb::MsgFIInfo* FindIsland(Player& player, int id) {
    return Find(IslandMap(player).mutable_fis(), &pb::MsgFIInfo::fi_id, id);
}
bool HoldsStations(int id) { return Row<FloatIslandCSVData>(id).Level < kSafeIslandLevel; }

// Takes the first row of that level. Without one no contest can be set up, hence the exception.
int BirthIsland() {
    for (const auto& row : Rows<FloatIslandCSVData>())
        if (row.Level == kBirthIslandLevel) return row.ID;
    throw std::runtime_error("There is no birth island");
}

// Passes the same amount to the counter behind the ranking and to Report, so score has to be added
// through here to count for both.
void AddIslandScore(Player& player, int score) {
    player.Counter("island.score") += score;
    Report(player, pb::FLOAT_ISLAND_SCORE, {}, score);
}

/// What the fog has left to somebody on an island. On the safe ones there is none.
int HealthAt(const pb::MsgFIStation* station) {
    // A missing station means that the person is on a safe island, where health stays full.
    if (!station) return kFullIslandHp;
    // Health is not stored as it falls but derived from the time of entry, in whole seconds. With
    // a loss of 10 a second, 30 seconds turn 10000 into 9700, and the configured lowest value is
    // the floor.
    const auto lost = (Now() - station->enter_time()) / kSecond * Setting("FLOAT_ISLAND_SUB_HP_PERCENT");
    return static_cast<int>(std::max<std::int64_t>(station->hp_percent() - lost, Setting("FLOAT_ISLAND_LOWEST_HP")));
}

/// Adds what the own island has yielded since the last call.
void CollectIslandScore(Player& player) {
    // The minutes are taken before the checks below, so time spent while the contest is closed is
    // used up and not paid later. Seconds short of a minute stay for the next call, and nothing
    // after the deadline counts.
    const int minutes = TakeMinutesSince(player, "island.paid", IslandMode(player).time());
    const auto* island = FindIsland(player, IslandMap(player).fi_id());
    // The status acts as a multiplier: 3 minutes on an island with a Score of 2 and status 3 bring
    // 18.
    if (island && IslandMode(player).open())
        AddIslandScore(player, minutes * Row<FloatIslandCSVData>(island->fi_id()).Score * island->status());
}

// Does not look at the capacity, which callers have to respect. The time given is the start of
// both the fog's damage and the protection against fights, so a past time makes a station that has
// already lost health.
pb::MsgFIStation& SeatOnIsland(Player& player, const Person& person, pb::MsgFIInfo& island, std::int64_t time) {
    auto& station = Seat(player, person, island.add_stations());
    // FindPerson knows only the made-up people, so finding nobody means the player, whose power
    // comes from his own line-up.
    station.set_power(PowerOf(FindPerson(person.id) ? LanesOf(person) : ArenaLanes(player)));
    station.set_hp_percent(kFullIslandHp);
    station.set_enter_time(time);
    return station;
}

/// Moves the person from the present island to this one, and pushes both.
void MoveToIsland(Player& player, const Person& person, int id) {
    // Goes through all islands, as the stations themselves are the only record of where a made-up
    // person is. Somebody on a safe island has none, and then no removal is pushed.
    for (auto& island : *IslandMap(player).mutable_fis()) {
        if (!Find(island.mutable_stations(), &pb::MsgFIStation::player_id, person.id)) continue;
        Erase(island.mutable_stations(), &pb::MsgFIStation::player_id, person.id);
        auto& left = player.Push<pb::S2CNotifyFIRemovePlayer>();
        left.set_player_id(person.id);
        left.set_fi_id(island.fi_id());
    }
    // The score is collected while fi_id still names the old island. After the change, the minutes
    // spent there would be paid at the rate of the new one.
    if (!FindPerson(person.id)) {
        CollectIslandScore(player);
        player.Counter("island.paid") = Now(); // the new island pays for whole minutes spent there
        IslandMap(player).set_fi_id(id);
    }
    // On a safe island nobody gets a station. The player is then known by fi_id alone, and a
    // made-up person is simply off the map until moved again.
    if (!HoldsStations(id)) return;
    auto& entered = player.Push<pb::S2CNotifyPlayerEnterFI>();
    entered.set_fi_id(id);
    *entered.mutable_station() = SeatOnIsland(player, person, *FindIsland(player, id), Now());
}

// Gives the next full hour strictly after now: 5.3 hours becomes 6, and exactly 6 becomes 7, so a
// change made on the hour does not fall due again at once.
std::int64_t NextIslandYields() { return (Now() / kHour + 1) * kHour; }

/// Begins a new contest. The strongest made-up players are on the last island, and each island keeps a free seat.
void PeopleIslands(Player& player) {
    IslandMode(player).set_open(true);
    IslandMode(player).set_start_time(Now());
    IslandMode(player).set_time(EndOfContest());
    player.Counter("island.score") = 0;
    auto& map = IslandMap(player);
    // Drops the stations of the last contest along with the player's place, so the fields of the
    // map are set only after this.
    map.Clear();
    map.set_fi_id(BirthIsland());
    map.set_hp_percent(kFullIslandHp);
    map.set_next_flush_time(NextIslandYields());
    // Counts only the islands with stations, so their statuses run evenly through 1 to FI_THIRD.
    // Safe islands stay at 1 and do not use up a turn.
    int ordinary = 0;
    for (const auto& row : Rows<FloatIslandCSVData>()) {
        auto& island = *map.add_fis();
        island.set_fi_id(row.ID);
        island.set_status(static_cast<pb::FIStatus>(HoldsStations(row.ID) ? ordinary++ % pb::FI_THIRD + 1 : 1));
    }
    auto person = MadeUpPeople().begin();
    // Seats shrink from the last island backwards, by half each time but not below 2. With a
    // capacity of 20 they are 19, 9, 4, 2 and 2.
    int seats = Setting("FLOAT_ISLAND_CAN_STATION_PLAYER_NUM") - 1;
    for (auto& island : *map.mutable_fis() | std::views::reverse) {
        if (!HoldsStations(island.fi_id())) continue;
        // Entry times are staggered by two minutes: the first seat was taken 2 minutes ago, the
        // fifth 10 minutes ago. The fog has thus weakened them differently from the start.
        for (int seat = 0; seat < seats && person != MadeUpPeople().end(); ++seat)
            SeatOnIsland(player, *person++, island, Now() - (seat + 1) * 2 * kMinute);
        seats = std::max(seats / 2, 2);
    }
}

// Guilds are renewed in the pushed copy only. The kept stations go on holding the guild from the
// time of seating.
void PushIslandMap(Player& player) {
    auto& map = player.PushAfter<pb::S2CNotifyFIStations>();
    map = IslandMap(player);
    for (auto& island : *map.mutable_fis())
        for (auto& station : *island.mutable_stations()) RenewGuild(player, station);
}

// Leaving the view, or opening it while no contest runs, only echoes the flag.
void WatchIslands(Player& player, const pb::ReqInOrOutFloatIsland& request, pb::ResInOrOutFloatIsland& response) {
    response.set_enter(request.enter());
    if (!request.enter() || !IslandMode(player).open()) return;
    CollectIslandScore(player);
    PushIslandMap(player);
}

// All checks come before MoveToIsland, which itself refuses nothing. Entering gives full health
// again, because the new station starts with a fresh entry time.
void EnterIsland(Player& player, const pb::ReqEnterFI& request, pb::ResEnterFI& response) {
    const auto& island = Need(FindIsland(player, request.fi_id()), response.FI_CONF_NOT_EXSIT);
    Require(IslandMode(player).open(), response.SYSTEM_NOT_OPEN);
    Require(IslandMap(player).fi_id() != island.fi_id(), response.CANNOT_REPEAT_ENTER);
    Require(HasLanes(player), response.PLEASE_SET_GROUP);
    const int capacity = Setting("FLOAT_ISLAND_CAN_STATION_PLAYER_NUM");
    // A capacity of 0 or less means no limit. Safe islands have no stations and so cannot be full.
    Require(capacity <= 0 || island.stations_size() < capacity, response.FLOAT_ISLAND_FULL);
    MoveToIsland(player, PersonOf(player), island.fi_id());
    Report(player, pb::FLOAT_ISLAND_COUNT);
    response.set_fi_id(island.fi_id());
    response.set_hp_percent(kFullIslandHp);
}

/// Refuses unless a made-up player stands there and the player has a line-up.
const pb::MsgFIStation& RivalStation(Player& player, const auto& request, const auto& response) {
    Require(IslandMode(player).open() && FindPerson(request.player_id()), response.PLAYER_NOT_IN_FI);
    Require(HasLanes(player), response.PLEASE_SET_GROUP);
    auto& island = Need(FindIsland(player, request.fi_id()), response.PLAYER_NOT_IN_FI);
    return Need(Find(island.mutable_stations(), &pb::MsgFIStation::player_id, request.player_id()),
                response.PLAYER_NOT_IN_FI);
}

void ViewIslandRival(Player& player, const pb::ReqFIChanlengeView& request, pb::ResFIChanlengeView& response) {
    const auto& rival = *FindPerson(RivalStation(player, request, response).player_id());
    DescribeRival(player, rival, *response.mutable_view());
    response.mutable_view()->set_score(MadeUpScore(rival));
}

/// The winner has the station, and the loser begins again on the birth island.
void FightOnIsland(Player& player, const pb::ReqFIFight& request, pb::ResFIFight& response) {
    const auto& station = RivalStation(player, request, response);
    // Fights go from one island to another, unlike those at the forts, so winning also means
    // travelling.
    Require(IslandMap(player).fi_id() != request.fi_id(), response.CANNOUT_FIGHT_SAME_FI_PLAYER);
    Require(Now() >= station.enter_time() + Setting("FLOAT_ISLAND_PROTECT_TIME") * kSecond, response.PLAYER_IS_PROTECT);
    // Taken from the made-up people and not from the station, so it outlives the erasing of the
    // station below.
    const auto& rival = *FindPerson(station.player_id());
    // Null while the player is on a safe island. HealthAt then lets him fight with full health.
    const auto* own = Find(FindIsland(player, IslandMap(player).fi_id())->mutable_stations(),
                           &pb::MsgFIStation::player_id, Profile(player).player_id());
    const bool won =
        Duel(ArenaLanes(player), LanesOf(rival), pb::SP_FLOAT_ISLAND, HealthAt(own), HealthAt(&station)).win();
    if (won) {
        // The rival leaves first, which frees the seat the player takes below, so the number of
        // stations there does not grow.
        MoveToIsland(player, rival, BirthIsland());
        AddIslandScore(player, kIslandWinScore);
        Report(player, pb::FLOAT_ISLAND_DEFEAT_PLAYER);
        // Taking an island by force counts as entering one, just as in EnterIsland.
        Report(player, pb::FLOAT_ISLAND_COUNT);
    }
    MoveToIsland(player, PersonOf(player), won ? request.fi_id() : BirthIsland());
    auto& outcome = player.PushAfter<pb::S2CNotifyEnterFI>();
    outcome.set_fi_id(IslandMap(player).fi_id());
    outcome.set_fail(!won);
    outcome.set_hp_percent(kFullIslandHp);
}

/// There is only one server, so both rankings are the same.
void RankIslands(Player& player, const pb::ReqFIRanks& request, pb::ResFIRanks& response) {
    // Brings the score up to now before it is ranked. A player whose score is still 0 is left out
    // of the list, and his rank is -1.
    CollectIslandScore(player);
    const auto all = Contestants(player, player.Counter("island.score"));
    for (const auto& [person, score] : all) {
        auto& entry = Describe(person, response.add_players());
        entry.set_rank(response.players_size() - 1);
        entry.set_score(score);
        entry.set_power(PowerOf(FindPerson(person.id) ? LanesOf(person) : ArenaLanes(player)));
    }
    response.set_type(request.type());
    response.set_mine_rank(OwnContestRank(all));
    response.set_mine_score(static_cast<int>(player.Counter("island.score")));
}

// --- Tasks -----------------------------------------------------------------------------------------------------------

void GiveIslandTasks(Player& player) {
    for (const auto& row : Rows<FloatIslandTaskCSVData>()) {
        auto* tasks = IslandMode(player).mutable_tasks();
        auto* task = Find(tasks, &pb::MsgFITask::task_id, row.ID);
        if (task && row.Type != kDailyIslandTask) continue;
        if (!task) task = tasks->Add();
        task->set_task_id(row.ID);
        task->set_status(pb::FITASK_STATUS_DOING);
        task->set_progress(0);
    }
}

void AdvanceIslandTasks(Player& player, const Deed& deed) {
    for (auto& task : *IslandMode(player).mutable_tasks()) {
        const auto* row = FindRow<FloatIslandTaskCSVData>(task.task_id());
        // Tasks whose row has left the table are passed over, and completed or claimed ones no
        // longer advance.
        if (!row || task.status() != pb::FITASK_STATUS_DOING) continue;
        const Condition condition(row->ConditionType, *row->ConditionParams);
        if (!condition.AdvanceTask(player, deed, task)) continue;
        // The status is settled before the push, so the last step of progress and the completion
        // reach the client in one message.
        if (task.progress() >= condition.Target()) task.set_status(pb::FITASK_STATUS_COMPLETE);
        *player.Push<pb::S2CNotifyFITaskChange>().add_tasks() = task;
    }
}

void ClaimIslandTask(Player& player, const pb::ReqReceiveFITaskReward& request, pb::ResReceiveFITaskReward& response) {
    const auto& row = Row<FloatIslandTaskCSVData>(request.task_id(), response.TASK_CONFIG_NOT_EXSIT);
    auto& task =
        Need(Find(IslandMode(player).mutable_tasks(), &pb::MsgFITask::task_id, row.ID), response.TASK_NOT_EXSIT);
    Require(task.status() == pb::FITASK_STATUS_COMPLETE, response.TASK_NOT_COMPLETE);
    // Marked as finished before the reward is granted, so a repeated claim fails at the check
    // above.
    task.set_status(pb::FITASK_STATUS_FINISH);
    *player.Push<pb::S2CNotifyFITaskChange>().add_tasks() = task;
    Grant(player, *row.Rewards);
    response.set_task_id(row.ID);
}

// --- Opening and closing ---------------------------------------------------------------------------------------------

void AnnounceIslands(Player& player) {
    auto& change = player.Push<pb::S2CNotifyFISystemChange>();
    change.set_open(IslandMode(player).open());
    change.set_time(IslandMode(player).time());
}

// The map must be rebuilt first, since both pushes read the new state.
void OpenIslands(Player& player, const Rules::Numbers&) {
    PeopleIslands(player);
    AnnounceIslands(player);
    PushIslandMap(player);
}

// Collecting comes first because it pays nothing once the contest is closed, and because it needs
// the old deadline, which is about to be replaced by the next start. Closing by itself mails no
// rewards.
void CloseIslands(Player& player, const Rules::Numbers&) {
    CollectIslandScore(player);
    IslandMode(player).set_open(false);
    IslandMode(player).set_time(NextContest(IslandMode(player).time()));
    AnnounceIslands(player);
}

/// Closes the contest and mails the rewards.
void SettleIslands(Player& player, const Rules::Numbers& numbers) {
    // Guards against mailing twice: a contest that is already closed is not settled again.
    if (!IslandMode(player).open()) return;
    CloseIslands(player, numbers);
    // CloseIslands has just added the last minutes, so the counter now holds the final score.
    const int rank = OwnContestRank(Contestants(player, player.Counter("island.score")));
    MailContestReward<FloatIslandRankCSVData>(player, pb::FI_RANK_PLAYER_LOCAL, rank, "The islands: this server");
    MailContestReward<FloatIslandRankCSVData>(player, pb::FI_RANK_PLAYER_ALL, rank, "The islands: all servers");
}

void ChangeIslandYields(Player& player) {
    auto& map = IslandMap(player);
    if (Now() < map.next_flush_time()) return;
    // Pays the minutes so far at the old status, before the loop below changes the multiplier.
    CollectIslandScore(player);
    map.set_next_flush_time(NextIslandYields());
    auto& change = player.Push<pb::S2CNotifFIStatus>();
    change.set_next_flush_time(map.next_flush_time());
    for (auto& island : *map.mutable_fis()) {
        if (!HoldsStations(island.fi_id())) continue;
        // Moves on by one and wraps around: FI_THIRD is followed by 1. It is one step per call,
        // however many hours have passed.
        island.set_status(static_cast<pb::FIStatus>(island.status() % pb::FI_THIRD + 1));
        auto& entry = *change.add_status();
        entry.set_fi_id(island.fi_id());
        entry.set_status(island.status());
    }
}

void FollowIslandSchedule(Player& player) {
    ChangeIslandYields(player);
    // Reads the time anew at each call. SettleIslands replaces the deadline with the next start,
    // so after a long absence both steps can happen in one pass: a contest is settled and, if the
    // midnight after it is past, a new one opens.
    const auto isDue = [&] { return Now() >= IslandMode(player).time(); };
    if (IslandMode(player).open() && isDue()) SettleIslands(player, {});
    if (!IslandMode(player).open() && isDue()) OpenIslands(player, {});
}

/// The made-up player with that index flies to an island, if it has room.
void HopIsland(Player& player, const Rules::Numbers& numbers) {
    const auto* island = FindIsland(player, numbers[1]);
    if (!island || island->stations_size() >= Setting("FLOAT_ISLAND_CAN_STATION_PLAYER_NUM")) return;
    MoveToIsland(player, MadeUpPeople().at(numbers[0]), island->fi_id());
}

const Feature kFloatIslands([](Rules& rules) {
    // A newcomer's first contest is set up without an announcement. Later ones go through
    // OpenIslands, which pushes the new state.
    rules.Newcomer(PeopleIslands);
    rules.Newcomer(GiveIslandTasks);
    rules.NewDay(GiveIslandTasks);
    rules.Watch(FollowIslandSchedule);
    rules.Observe(AdvanceIslandTasks);
    rules.Answer(WatchIslands);
    rules.Answer(EnterIsland);
    rules.Answer(ViewIslandRival);
    rules.Answer(FightOnIsland);
    rules.Answer(RankIslands);
    rules.Answer(ClaimIslandTask);
    rules.Command("island_open", OpenIslands);
    rules.Command("island_close", CloseIslands);
    rules.Command("island_settle", SettleIslands);
    rules.Command("island_hop PERSON ISLAND", HopIsland);
});

} // namespace
} // namespace server
