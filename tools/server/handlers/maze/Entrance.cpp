// The mazes and their teams, and the beginning and the end of an exploration.
#include "server/handlers/maze/Exploration.h"

namespace server {

namespace {

// SetMazeTeam finds the other team as 1 minus the index, which works for exactly two teams.
constexpr int kMazeTeams = 2, kMazePositions = 6;

// Sets the number instead of adding to it, so unused runs do not pile up from day to day.
void RenewMazeRuns(Player& player) { Mazes(player).set_count(Setting("MARZE_EXPLORE_RESET_COUNT")); }

void OpenFirstMazes(Player& player) {
    for (const auto& row : Rows<MarzeCSVData>())
        if (row.PreId == 0) Mazes(player).add_marzes()->set_marze_id(row.ID);
    RenewMazeRuns(player);
}

void OpenAllMazes(Player& player) {
    // Adds just the mazes that OpenFirstMazes leaves out, so that none is listed twice when both
    // have run.
    for (const auto& row : Rows<MarzeCSVData>())
        if (row.PreId != 0) Mazes(player).add_marzes()->set_marze_id(row.ID);
    for (const auto& item : Rows<MarzeItemCSVData>()) Grant(player, Resource().AddMarzeItem(item.ID, 3));
}

/// Tells when the runs of the daily mazes come back, and gives back those of the weekly mazes when a week is over.
void SetMazeTimes(Player& player) {
    auto& mazes = Mazes(player);
    mazes.set_next_flush_time(NextMidnight());
    // The time is 0 for a new player, so his first log-in fills the weekly runs. Later log-ins
    // stop here until the seven days are over.
    if (Now() < mazes.limit_next_time()) return;
    mazes.set_limit_count(Setting("MARZE_ONE_RESET_COUNT"));
    mazes.set_limit_next_time(MidnightAfter(7));
}

void SetMazeTeam(Player& player, const pb::ReqSetMarzeGroup& request, pb::ResSetMarzeGroup& response) {
    // A copy, because positions may be emptied below before the team is stored.
    auto team = request.group();
    // The state of a running exploration was built from the teams, so they are fixed until it
    // ends.
    Require(!Mazes(player).has_map(), response.EXPLOREING_CANNOUT_SET_GROUP);
    Require(team.index() >= 0 && team.index() < kMazeTeams, response.GROUP_INDEX_ERROR);
    Require(team.card_uids_size() == kMazePositions, response.PLEASE_TRANSFER_CORRECT_GROUP_LEN);
    // A team may be saved without a role. StartExploration asks for one if the team has cards.
    Require(team.role_id() == 0 || FindRole(player, team.role_id()), response.ROLE_NOT_EXSIT);

    auto* held = FindMazeTeam(player, team.index());
    const auto* other = FindMazeTeam(player, 1 - team.index());
    std::set<int> kinds;
    for (auto& uid : *team.mutable_card_uids()) {
        // A card that was used up since it joined the team just leaves it.
        if (held && Holds(held->card_uids(), uid) && !FindCard(player, uid)) uid = 0;
        // 0 marks an empty position and may occur repeatedly.
        if (uid == 0) continue;
        const auto& card = Need(FindCard(player, uid), response.CARD_NOT_EXSIT);
        // Within a team no two cards may share a def_id. Against the other team only the uid
        // counts, so two different cards of one kind may be split between the teams.
        Require(kinds.insert(card.def_id()).second && !(other && Holds(other->card_uids(), uid)),
                response.CANNOT_ON_REPEAT);
    }
    *response.mutable_group() = *(held ? held : Mazes(player).add_group()) = team;
}

void SpendMazeRun(Player& player, const MarzeCSVDataInfo& maze, int code) {
    auto& mazes = Mazes(player);
    // This type draws on the daily runs, every other type on the weekly ones. Each has its own
    // push.
    if (maze.Type == pb::MARZE_TYPE_REST) {
        Require(mazes.count() > 0, code);
        mazes.set_count(mazes.count() - 1);
        auto& push = player.Push<pb::S2CNotifyMarzeCountChange>();
        push.set_count(mazes.count());
        push.set_next_flush_time(mazes.next_flush_time());
    } else {
        Require(mazes.limit_count() > 0, code);
        mazes.set_limit_count(mazes.limit_count() - 1);
        auto& push = player.Push<pb::S2CNotifyTotalChangeCount>();
        push.set_limit_count(mazes.limit_count());
        push.set_limit_next_time(mazes.limit_next_time());
    }
}

void LayOutBoxes(pb::MsgMarzeMapInfo& map, int mapId) {
    // Set before the loop, which compares each box with it.
    map.set_cur_box_id(Row<MarzeMapCSVData>(mapId).Born);
    for (const auto* row : MarzeMapBoxCSVData::Instance().GetCurMapDataInfo(mapId)) {
        auto& box = *map.add_boxes();
        box.set_box_id(row->ID);
        // The starting box counts as explored from the outset, so WalkToBox never triggers what it
        // holds.
        box.set_explored(row->ID == map.cur_box_id());
        // The ids are separated by semicolons and 0 stands for none: "12;0;7" adds 12 and 7.
        for (const int func : MiscUtil::ToIntArray(row->FuncId, ";"))
            if (func != 0) box.add_func_id(func);
    }
}

void StartExploration(Player& player, const pb::ReqStartExploreMarze& request, pb::ResStartExploreMarze& response) {
    auto& mazes = Mazes(player);
    const auto& maze = Row<MarzeCSVData>(request.marze_id(), response.MARZE_CONF_NOT_EXSIT);
    Require(Find(mazes.mutable_marzes(), &pb::MsgMarzeInfo::marze_id, maze.ID), response.MARZE_NOT_OPEN);
    Require(!mazes.has_map(), response.MARZE_IS_START_BEFORE);
    SpendMazeRun(player, maze, response.EXPLORE_MARZE_COUNT_NOT_ENOUGH);

    // This creates the map, and its presence is what marks an exploration as running for the other
    // handlers.
    auto& map = *mazes.mutable_map();
    int allCards = 0;
    for (const auto& team : mazes.group()) {
        // Counts only cards that still exist, since some may have been used up after the team was
        // saved. A team with none left is skipped and needs no role.
        const auto cards = std::ranges::count_if(team.card_uids(), [&](auto uid) { return FindCard(player, uid); });
        if (cards == 0) continue;
        Require(team.role_id() != 0, response.MARZE_GROUP_MUST_ON_ROLE);
        allCards += static_cast<int>(cards);
        auto& state = *map.add_group_attrs();
        state.set_index(team.index());
        state.set_hp(kFullTeamHealth);
        state.set_ap(maze.InitAp);
    }
    Require(allCards > 0, response.MARZE_GROUP_MUST_ON_ROLE);
    // Morale depends on the cards of both teams together: 4 and 3 give the value for 7.
    map.set_morale(StartingMorale(allCards));
    LayOutBoxes(map, maze.MapId);
    mazes.set_explore_marze_id(maze.ID);
    CountMazeProgress(player);
    Report(player, pb::CHANLLENGE_MARZE_TYPE_COUNT_HISTORY, {maze.Type});

    auto& push = player.PushAfter<pb::S2CNotifyStartExploreMarze>();
    push.set_marze_id(maze.ID);
    *push.mutable_map() = map;
}

// Throws away the map with its reward and the pending liking, so whatever is to be paid out must
// be taken before.
void EndExploration(Player& player) {
    Mazes(player).clear_map();
    Mazes(player).set_explore_marze_id(0);
    PendingMazeLiking(player)->Clear();
    player.PushAfter<pb::S2CNotifyResetMarzeData>();
}

/// Ends one on a map that the maze no longer has, since the tables may have changed after the player was saved.
void DropOldExploration(Player& player) {
    if (!Mazes(player).has_map()) return;
    // FindRow gives null for a missing row, which is the very case looked for here.
    const auto* maze = FindRow<MarzeCSVData>(Mazes(player).explore_marze_id());
    const auto* box = FindRow<MarzeMapBoxCSVData>(Mazes(player).map().cur_box_id());
    if (!maze || !box || box->MapId != maze->MapId) EndExploration(player);
}

void GiveUpExploration(Player& player, const pb::ReqGiveupExploreMarze&, pb::ResGiveupExploreMarze& response) {
    // The items go back in the response, but neither the reward of the map nor the pending liking
    // is paid.
    Require(Mazes(player).has_map(), response.MARZE_NOT_OPEN);
    *response.mutable_items() = Mazes(player).items();
    EndExploration(player);
}

void SettleExploration(Player& player, const pb::ReqBalanceExploreMarze&, pb::ResBalanceExploreMarze& response) {
    const auto& map = MazeMap(player, response.MARZE_NOT_OPEN);
    const auto& maze = Row<MarzeCSVData>(Mazes(player).explore_marze_id());
    // The entry must exist, because StartExploration refuses a maze that is not in this list.
    auto& info = *Find(Mazes(player).mutable_marzes(), &pb::MsgMarzeInfo::marze_id, maze.ID);
    const int completed = info.current_complete_box_count();
    response.set_current_complete_box_count(completed);
    // Read before the best value is raised. With a best of 12 and 15 boxes now, the response tells
    // 12 and 15 is stored.
    response.set_old_max_compete_count(info.complete_max_box());
    info.set_complete_max_box(std::max(info.complete_max_box(), completed));
    *player.Push<pb::S2CNotifyMarzeInfoChange>().mutable_marze_info() = info;
    // A map of 20 boxes counts as passed with 19 completed.
    if (completed == map.boxes_size() - 1) Report(player, pb::PASS_DIFFICULTY_MARZE_COUNT_HISTORY, {maze.Difficulty});

    *response.mutable_reward() = Grant(player, ToResource(map.reward()));
    *response.mutable_liking_reward() = *PendingMazeLiking(player);
    // A card that has no liking entry is passed over, though the response still lists its gain.
    for (const auto& gain : response.liking_reward())
        if (auto* liking = FindLiking(player, gain.card_id())) AddCardLiking(player, *liking, gain.liking_val());
    // Last, because the map and the pending liking are read until here.
    EndExploration(player);
}

const Feature kMazeEntrance([](Rules& rules) {
    rules.Newcomer(OpenFirstMazes);
    rules.Veteran(OpenAllMazes);
    // Newcomers get their first runs through OpenFirstMazes, so they need not wait for a new day.
    rules.NewDay(RenewMazeRuns);
    rules.LogIn(SetMazeTimes);
    rules.LogIn(DropOldExploration);
    rules.Answer(SetMazeTeam);
    rules.Answer(StartExploration);
    rules.Answer(GiveUpExploration);
    rules.Answer(SettleExploration);
});

} // namespace

} // namespace server
