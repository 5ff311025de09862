/*
 * Runs a recurring contest over forts, where people are garrisoned, the guild with the most
 * stations holds the fort, and the player earns score by the minute and by winning fights.
 * FollowFortSchedule changes the yields, settles an expired contest and opens the next. The fort
 * list, the open flag, the deadline and the player's own fort are kept in one message, each
 * garrison in a list of its own, and counters hold the score, the moment it is paid up to and the
 * current yield period. Score is added on demand by FortScore, so that call has to precede a
 * change of place, yield or open flag. MoveToFort does so for whoever is moved and then works out
 * the holders again.
 */
#include "proto/fort.pb.h"
#include "server/handlers/guild/Contestants.h"
#include "tables/contests/GuildFight.h"

namespace server {
namespace {

// The bonus is added to the status of the fort and not to the score: a held fort of status 1 pays
// as if it had status 3.
constexpr int kFortPageSize = 6, kFortWinScore = 50, kFortHolderBonus = 2;

pb::S2CNotifyFortInit& Forts(Player& player) { return player.Get<pb::S2CNotifyFortInit>(); }
// New stations are appended, so the list is in order of arrival, which HolderOf uses to break
// ties.
List<pb::MsgStation>& Garrison(Player& player, int fortId) {
    return *player.Kept<pb::ResStations>(fmt::format("fort.stations.{}", fortId)).mutable_station();
}
List<pb::MsgBCPlayer>& FortRecords(Player& player) {
    return *player.Kept<pb::ResFortFightRecords>("fort.records").mutable_players();
}

/// The guild with the most stations holds a fort. On a tie the one that came first does.
std::int64_t HolderOf(const List<pb::MsgStation>& garrison) {
    std::int64_t holder = 0, most = 0;
    for (const auto& station : garrison) {
        const auto count = std::ranges::count(garrison, station.guild_id(), &pb::MsgStation::guild_id);
        // People without a guild cannot hold a fort, and 0 is returned if there is nobody else.
        // The comparison is strict: with stations of guilds A, B, B, A both have two, and A stays
        // the holder.
        if (station.guild_id() == 0 || count <= most) continue;
        holder = station.guild_id();
        most = count;
    }
    return holder;
}

void UpdateFortHolders(Player& player) {
    for (auto& fort : *Forts(player).mutable_forts()) fort.set_guild_id(HolderOf(Garrison(player, fort.fort_id())));
}

/// The score so far, with what the own fort has yielded since the last call.
std::int64_t& FortScore(Player& player) {
    auto& score = player.Counter("fort.score");
    // Taken before the early return, so minutes spent in no fort or in a closed contest are used
    // up and not paid later.
    const int minutes = TakeMinutesSince(player, "fort.paid", Forts(player).close_time());
    const auto* fort = Find(Forts(player).mutable_forts(), &pb::MsgFortInfo::fort_id, Forts(player).fort_id());
    if (!fort || !Forts(player).open()) return score;
    // Ten minutes in a fort with a Score of 3 and status 2 bring 60, or 120 when the player's
    // guild holds it, as the status then counts as 4.
    const bool held = fort->guild_id() != 0 && fort->guild_id() == ContestGuildId(player, PersonOf(player));
    return score +=
           minutes * Row<FortCSVData>(fort->fort_id()).Score * (fort->status() + (held ? kFortHolderBonus : 0));
}

/// Takes the person out of every fort and into a station of this one.
void MoveToFort(Player& player, const Person& person, int fortId) {
    // Needed for made-up people too: their move can change who holds the player's fort, and the
    // minutes so far belong to the old holder.
    FortScore(player);
    // Clearing the person from every garrison keeps the rule of one station per person without
    // knowing where he was.
    for (const auto& row : Rows<FortCSVData>()) Erase(&Garrison(player, row.ID), &pb::MsgStation::player_id, person.id);
    Seat(player, person, Garrison(player, fortId).Add());
    if (!FindPerson(person.id)) {
        player.Counter("fort.paid") = Now(); // the new fort pays for whole minutes spent there
        Forts(player).set_fort_id(fortId);
    }
    UpdateFortHolders(player);
}

// Takes the first protected row. Losers need somewhere to go, so a table without one is an error.
int ProtectedFort() {
    for (const auto& row : Rows<FortCSVData>())
        if (row.ProtectFort) return row.ID;
    throw std::runtime_error("No fort is protected");
}

/// Names the time from one noon to the next, when the yields of the forts change.
std::int64_t FortYieldPeriod() { return StartOfDay(Now() + 12 * kHour); }

/// Begins a new contest. The seven strongest made-up players are in the last fort, the others spread over the rest.
void ManForts(Player& player) {
    constexpr int kInLastFort = 7;
    auto& forts = Forts(player);
    // Also resets the player's own fort to 0. He starts in none, and the calls of FortScore made
    // while the others move in add nothing.
    forts.Clear();
    forts.set_open(true);
    forts.set_close_time(EndOfContest());
    player.Counter("fort.score") = 0;
    // Marks the present period as done, so the statuses given below last until the next noon.
    player.Counter("fort.yields") = FortYieldPeriod();
    Ints contested;
    for (const auto& row : Rows<FortCSVData>()) {
        Garrison(player, row.ID).Clear();
        auto& fort = *forts.add_forts();
        fort.set_fort_id(row.ID);
        // The size is read before the fort is appended, so the first contested fort gets status 1,
        // the next 2, and after FORT_THIRD it starts again at 1. The protected fort takes no turn.
        fort.set_status(static_cast<pb::FortStatus>(row.ProtectFort ? 1 : contested.size() % pb::FORT_THIRD + 1));
        if (!row.ProtectFort) contested.push_back(row.ID);
    }
    for (int index = 0; const auto& person : MadeUpPeople()) {
        // A single contested fort takes everybody, which also keeps the remainder below from
        // dividing by zero. With five contested forts, index 7 goes to 7 % 4 = 3, and index 8 to
        // the first fort.
        const bool inLast = index < kInLastFort || contested.size() == 1;
        MoveToFort(player, person, inLast ? contested.back() : contested[index % (contested.size() - 1)]);
        ++index;
    }
}

// Changes the kept stations themselves, unlike the islands, because the holder of a fort is
// counted from them.
void RenewFortGuilds(Player& player) {
    for (const auto& row : Rows<FortCSVData>())
        for (auto& station : Garrison(player, row.ID)) RenewGuild(player, station);
    UpdateFortHolders(player);
}

// Shared by both requests for stations. Guilds are renewed before the page is copied, so it shows
// present ones.
void FillFortPage(Player& player, int fortId, int page, auto& response) {
    Require(Forts(player).open(), response.SYSTEM_NOT_OPEN);
    Require(!Row<FortCSVData>(fortId, response.FORT_CONF_NOT_EXSIT).ProtectFort, response.PROTECT_FORT_CANNOT_SELECT);
    RenewFortGuilds(player);
    const auto& garrison = Garrison(player, fortId);
    // Rounds up: 13 stations make (13 + 5) / 6 = 3 pages. An empty garrison still has one page.
    const int pages = std::max(1, (garrison.size() + kFortPageSize - 1) / kFortPageSize);
    // The page of the player's last fight may have emptied through it.
    page = std::clamp(page, 1, pages);
    // A page has six entries in any case. Places beyond the garrison are filled with empty
    // stations, so 13 stations leave five empty ones on page 3.
    for (int index = (page - 1) * kFortPageSize; index < page * kFortPageSize; ++index)
        *response.add_station() = index < garrison.size() ? garrison[index] : pb::MsgStation();
    response.set_fort_id(fortId);
    response.set_cur_page(page);
    response.set_total_page(pages);
}

void ListStations(Player& player, const pb::ReqStations& request, pb::ResStations& response) {
    FillFortPage(player, request.fort_id(), 1, response);
    // Counted after FillFortPage, which has just renewed the guilds of the stations.
    response.set_guild_id(HolderOf(Garrison(player, request.fort_id())));
}

void SlipStations(Player& player, const pb::ReqSlipStations& request, pb::ResSlipStations& response) {
    FillFortPage(player, request.fort_id(), request.page(), response);
}

void PushForts(Player& player) { *player.PushAfter<pb::S2CNotifyFortChange>().mutable_forts() = Forts(player).forts(); }

// There is no limit on the size of a garrison, so nothing here checks for room. All forts are
// pushed afterwards, as the move may have changed the holder of the old and of the new one.
void EnterFort(Player& player, const pb::ReqEnterFort& request, pb::ResEnterFort& response) {
    const auto& row = Row<FortCSVData>(request.fort_id(), response.FORT_CONF_NOT_EXSIT);
    Require(Forts(player).open(), response.SYSTEM_NOT_OPEN);
    Require(Forts(player).fort_id() != row.ID, response.CANNOT_REPEAT_ENTER);
    Require(HasLanes(player), response.PLEASE_SET_GROUP);
    MoveToFort(player, PersonOf(player), row.ID);
    response.set_fort_id(row.ID);
    PushForts(player);
}

/// Refuses unless the player and the rival are both in the fort.
const Person& FortRival(Player& player, const auto& request, const auto& response) {
    Require(Forts(player).open() && Forts(player).fort_id() == request.fort_id(), response.PLAYER_NOT_IN_FORT);
    Need(Find(&Garrison(player, request.fort_id()), &pb::MsgStation::player_id, request.player_id()),
         response.PLAYER_NOT_IN_FORT);
    Require(HasLanes(player), response.PLEASE_SET_GROUP);
    return Need(FindPerson(request.player_id()), response.PLAYER_NOT_IN_FORT);
}

void ViewFortRival(Player& player, const pb::ReqFortChanlengeView& request, pb::ResFortChanlengeView& response) {
    DescribeRival(player, FortRival(player, request, response), *response.mutable_view());
}

/// The loser falls back to the protected fort.
void FightInFort(Player& player, const pb::ReqFortFight& request, pb::ResFortFight& response) {
    const auto& rival = FortRival(player, request, response);
    const auto fight = Duel(ArenaLanes(player), LanesOf(rival), pb::SP_FORT);
    // Only the loser moves. When the player wins, he keeps his station and his place in the order
    // of arrival.
    MoveToFort(player, fight.win() ? rival : PersonOf(player), ProtectedFort());
    if (fight.win())
        FortScore(player) += kFortWinScore;
    else
        player.Push<pb::S2CNotifyEnterFort>().set_fort_id(ProtectedFort());

    // The reference points into the kept records, so the setters below complete the stored entry
    // before it is copied into the push.
    auto& record = Describe(rival, FortRecords(player).Add());
    record.set_score(MadeUpScore(rival));
    record.set_power(PowerOf(LanesOf(rival)));
    record.set_status(fight.win() ? pb::BCF_SUCCESS : pb::BCF_FAIL);
    record.set_time(Now());
    *player.Push<pb::S2CNotifyFortRecordAdd>().mutable_player() = record;
    PushForts(player);
    player.PushAfter<pb::S2CNotifySinglePvpBattle>() = fight;
}

void ListFortRecords(Player& player, const pb::ReqFortFightRecords&, pb::ResFortFightRecords& response) {
    *response.mutable_players() = FortRecords(player);
}

/// A guild has the scores of its members.
pb::ResFortRanks FortRanks(Player& player) {
    pb::ResFortRanks ranks;
    // Calling FortScore here brings the player's score up to date. Once the contest is closed it
    // returns the final score unchanged.
    const auto all = Contestants(player, FortScore(player));
    ranks.set_mine_rank(OwnContestRank(all));
    auto& guilds = *ranks.mutable_guilds();
    for (const auto& [person, score] : all) {
        auto& entry = Describe(person, ranks.add_players());
        entry.set_rank(ranks.players_size() - 1);
        entry.set_score(score);
        // People without a guild appear in the personal ranking only.
        if (person.guild.empty()) continue;
        auto* guild = Find(&guilds, &pb::MsgFortGuild::name, person.guild);
        if (!guild) {
            guild = guilds.Add();
            guild->set_name(person.guild);
            guild->set_server_name(entry.server_name());
            // Flags and marks are dealt out by order of appearance and start over at the end of
            // the table: with three flags, the fourth guild gets the first one again.
            guild->set_flag(Rows<GuildFlagCSVData>()[(guilds.size() - 1) % Rows<GuildFlagCSVData>().size()].ID);
            guild->set_mark(Rows<GuildMarkCSVData>()[(guilds.size() - 1) % Rows<GuildMarkCSVData>().size()].ID);
        }
        guild->set_score(guild->score() + score);
    }
    // Because the sort is stable and guilds were added along the personal ranking, a tie goes to
    // the guild whose best member ranks higher.
    std::stable_sort(guilds.begin(), guilds.end(), [](const auto& a, const auto& b) { return a.score() > b.score(); });
    // Stays at -1 when the player's guild has nobody in the ranking, for instance while he has no
    // score and no made-up member belongs to it.
    ranks.set_mine_guild_rank(-1);
    const auto& own = player.Get<pb::S2CNotifyGuildInfoInit>().mine().mine_guild();
    for (int rank = 0; rank < guilds.size(); ++rank) {
        guilds[rank].set_rank(rank);
        if (guilds[rank].name() != own.name()) continue;
        // The player's guild shows its real flag and mark in place of those dealt out above.
        guilds[rank].set_flag(own.flag());
        guilds[rank].set_mark(own.mark());
        ranks.set_mine_guild_rank(rank);
    }
    return ranks;
}

// The type is only echoed, as the response carries both rankings whatever was asked for.
void RankForts(Player& player, const pb::ReqFortRanks& request, pb::ResFortRanks& response) {
    response.MergeFrom(FortRanks(player));
    response.set_type(request.type());
}

void AnnounceForts(Player& player) {
    auto& change = player.Push<pb::S2CNotifyFortSystemChange>();
    change.set_open(Forts(player).open());
    change.set_close_time(Forts(player).close_time());
    *change.mutable_forts() = Forts(player).forts();
}

void OpenForts(Player& player, const Rules::Numbers&) {
    ManForts(player);
    // Tells the client that the player is in no fort now, matching what ManForts has left.
    player.Push<pb::S2CNotifyEnterFort>().set_fort_id(0);
    AnnounceForts(player);
    PushForts(player);
}

void CloseForts(Player& player, const Rules::Numbers&) {
    // Has to come before the flag and the deadline change: a closed contest pays nothing, and the
    // old deadline limits the minutes counted.
    FortScore(player);
    Forts(player).set_open(false);
    Forts(player).set_close_time(NextContest(Forts(player).close_time()));
    AnnounceForts(player);
}

/// Closes the contest and mails the rewards.
void SettleForts(Player& player, const Rules::Numbers& numbers) {
    // Keeps a closed contest from being rewarded a second time.
    if (!Forts(player).open()) return;
    CloseForts(player, numbers);
    const auto ranks = FortRanks(player);
    MailContestReward<FortRankCSVData>(player, pb::FORT_RANK_PLAYER, ranks.mine_rank(), "The fight for the forts");
    MailContestReward<FortRankCSVData>(player, pb::FORT_RANK_GUILD, ranks.mine_guild_rank(), "Your guild at the forts");
}

void ChangeFortYields(Player& player) {
    // The period is named by a midnight: at 11:00 on Monday, twelve hours later is still Monday,
    // while at 13:00 it is Tuesday, so the value changes at noon.
    if (player.Counter("fort.yields") == FortYieldPeriod()) return;
    // Settles the minutes under the old statuses before the loop below moves them on.
    FortScore(player);
    player.Counter("fort.yields") = FortYieldPeriod();
    for (auto& fort : *Forts(player).mutable_forts())
        if (fort.fort_id() != ProtectedFort())
            fort.set_status(static_cast<pb::FortStatus>(fort.status() % pb::FORT_THIRD + 1));
    PushForts(player);
}

void FollowFortSchedule(Player& player) {
    ChangeFortYields(player);
    // Evaluated twice on purpose, as settling turns the deadline into the start of the next
    // contest. If that start is already past, the new contest opens in the same pass.
    const auto isDue = [&] { return Now() >= Forts(player).close_time(); };
    if (Forts(player).open() && isDue()) SettleForts(player, {});
    if (!Forts(player).open() && isDue()) OpenForts(player, {});
}

const Feature kForts([](Rules& rules) {
    rules.Newcomer(ManForts);
    rules.Watch(FollowFortSchedule);
    rules.Answer(ListStations);
    rules.Answer(SlipStations);
    rules.Answer(EnterFort);
    rules.Answer(ViewFortRival);
    rules.Answer(FightInFort);
    rules.Answer(ListFortRecords);
    rules.Answer(RankForts);
    rules.Command("fort_open", OpenForts);
    rules.Command("fort_close", CloseForts);
    rules.Command("fort_settle", SettleForts);
});

} // namespace
} // namespace server
