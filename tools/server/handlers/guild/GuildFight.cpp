// The guild fight. A cycle takes five days, and its phases end at midnight.
#include "tables/contests/GuildFight.h"

#include <numeric>

#include "server/handlers/guild/Guilds.h"
#include "server/services/Fights.h"
#include "server/services/Mailbox.h"
#include "tables/contests/RankRange.h"

namespace server {
namespace {

constexpr int kFortRanksPerPage = 3; // so few that the sample has several pages
/// The most damage that the player has dealt in one fight.
constexpr const char* kOwnFortDamage = "guildFight.damage";
/// How the result page is told of a rank.
constexpr int kRoseInGuildFight = 1, kStayedInGuildFight = 2;

// Fails with the given code if the player has no guild. The reference points into the stored
// guild, so changes through it last.
pb::MsgGuildFightData& GuildFightOf(Player& player, int noGuild) { return *OwnGuild(player, noGuild).mutable_fight(); }

// Gives null for a mission that is not among the forts of this cycle; the callers turn that into
// their own error through Need.
pb::MsgGuildFort* FindGuildFort(pb::MsgGuildFightData& fight, int missionId) {
    return Find(fight.mutable_fort(), &pb::MsgGuildFort::mission_id, missionId);
}

/// 0 for a member who is at no fort.
int FortOfMember(const pb::MsgGuildFightData& fight, std::int64_t playerId) {
    for (const auto& fort : fight.fort())
        if (std::ranges::count(fort.dispatchs(), playerId)) return fort.mission_id();
    // Callers also use the result as a yes or no, which works as long as no mission has the ID 0.
    return 0;
}

/// The guild's crew and the made-up players of other guilds, the highest damage first.
std::vector<pb::MsgGuildFightPlayerRank> RankingAtFort(Player& player, int missionId) {
    auto& guild = *Membership(player).mutable_mine();
    std::vector<pb::MsgGuildFightPlayerRank> ranks;
    for (const auto& madeUp : MadeUpPeople()) {
        const auto person = WithPresentGuild(player, madeUp);
        const bool isMember = FindMember(guild, person.id);
        // A guild member counts only at the fort he was sent to, and an outsider only if he has a
        // guild. Outsiders are not tied to a fort, so the same ones appear in the ranking of every
        // fort.
        if (isMember ? FortOfMember(guild.fight(), person.id) != missionId : person.guild.empty()) continue;
        Describe(person, &ranks.emplace_back()).set_hurt(person.power / 2);
    }
    // The player is not among the made-up people and is added here with his own record, which is 0
    // until he has fought.
    if (FortOfMember(guild.fight(), Profile(player).player_id()) == missionId)
        Describe(PersonOf(player), &ranks.emplace_back()).set_hurt(static_cast<int>(player.Counter(kOwnFortDamage)));

    // Being stable, the sort leaves equal damage in the order of insertion. The player was added
    // last, so he has to exceed a rival's damage to pass him; 500 against 500 leaves him behind.
    std::ranges::stable_sort(ranks, std::greater(), &pb::MsgGuildFightPlayerRank::hurt);
    const int fortId = Row<GuildFightMissionCSVData>(missionId).FortId;
    for (int rank = 0; auto& entry : ranks) {
        // Ranks are stored from 0, while the ranges in the tables count from 1, hence the + 1
        // below. The first entry has rank 0 and is looked up as 1. Whoever has dealt no damage
        // keeps a score of 0, whatever his rank.
        entry.set_rank(rank++);
        entry.set_score(0);
        for (const auto& row : Rows<GuildFightScoreCSVData>())
            if (entry.hurt() > 0 && row.FortId == fortId && RankRangeHolds(row.RankRange, entry.rank() + 1))
                entry.set_score(row.Score);
    }
    return ranks;
}

// Joins the rankings fort by fort, without sorting them anew: ranks still refer to the single
// fort, and an outsider has one entry for each fort.
std::vector<pb::MsgGuildFightPlayerRank> RankingsAtAllForts(Player& player) {
    std::vector<pb::MsgGuildFightPlayerRank> all;
    for (const auto& fort : Membership(player).mine().fight().fort())
        std::ranges::copy(RankingAtFort(player, fort.mission_id()), std::back_inserter(all));
    return all;
}

/// A guild has the points of all its players.
std::vector<pb::MsgGuildFightRank> RankingOfGuilds(Player& player) {
    const auto entries = RankingsAtAllForts(player);
    auto guilds = MadeUpGuildBriefs();
    const auto& own = Membership(player).mine().mine_guild();
    // The player's guild may be among the made-up ones. Its entry there is replaced by the stored
    // one, so that it is listed once and with its current data. Standing last, it also comes after
    // guilds with the same score in the stable sort below.
    std::erase_if(guilds, [&](const auto& guild) { return guild.uid() == own.uid(); });
    guilds.push_back(own);

    std::vector<pb::MsgGuildFightRank> ranks;
    for (const auto& guild : guilds) {
        auto& rank = ranks.emplace_back();
        rank.set_guild_id(guild.uid());
        rank.set_name(guild.name());
        rank.set_flag(guild.flag());
        rank.set_mark(guild.mark());
        rank.set_server_name(entries.empty() ? "" : entries.front().server_name());
        rank.set_score(0);
        // Points are matched by the guild's name, which the player entries carry. A guild without
        // any entry stays in the ranking with 0 points.
        for (const auto& entry : entries)
            if (entry.guild_name() == guild.name()) rank.set_score(rank.score() + entry.score());
    }
    std::ranges::stable_sort(ranks, std::greater(), &pb::MsgGuildFightRank::score);
    for (int rank = 0; auto& entry : ranks) entry.set_rank(rank++);
    return ranks;
}

// Counts from 0. The search cannot miss, because RankingOfGuilds puts the player's own guild on
// the list.
int RankOfOwnGuild(Player& player) {
    const auto ranks = RankingOfGuilds(player);
    const auto ownId = Membership(player).mine().mine_guild().uid();
    return std::ranges::find(ranks, ownId, &pb::MsgGuildFightRank::guild_id)->rank();
}

/// Returns the place of the player, who has to be at that fort.
pb::MsgGuildFightPlayerRank OwnEntryAtFort(Player& player, int missionId) {
    const auto ranks = RankingAtFort(player, missionId);
    return *std::ranges::find(ranks, Profile(player).player_id(), &pb::MsgGuildFightPlayerRank::player_id);
}

/// Keeps the damage if it is a record, and tells the result page and the guild what has come of it.
void SettleFortFight(int missionId, Player& player, const FightOutcome& outcome, pb::S2CNotifyBalance& page) {
    // Both ranks have to be taken before the record changes, because the rankings are worked out
    // anew from that counter at each call. Taken later, they would equal the new ranks and no rise
    // would ever show.
    const int fortRank = OwnEntryAtFort(player, missionId).rank(), guildRank = RankOfOwnGuild(player);
    const auto& hurts = outcome.record.turn_enemy_hurt();
    auto& record = player.Counter(kOwnFortDamage);
    // The damage of a fight is the sum over its turns. Turns of 300, 200 and 400 make 900, which
    // replaces a record of 700 but leaves one of 1200 alone. The 64-bit start value keeps the sum
    // itself in 64 bits.
    record = std::max(record, std::accumulate(hurts.begin(), hurts.end(), std::int64_t{0}));

    const auto entry = OwnEntryAtFort(player, missionId);
    // A smaller number is the better rank: going from 4 to 2 is a rise, while 2 to 2 counts as
    // stayed.
    const auto change = [](int before, int now) { return now < before ? kRoseInGuildFight : kStayedInGuildFight; };
    auto& figures = *page.mutable_guild();
    figures.set_fort_rank(entry.rank());
    figures.set_fork_status(change(fortRank, entry.rank()));
    figures.set_guild_rank(RankOfOwnGuild(player));
    figures.set_guild_status(change(guildRank, figures.guild_rank()));

    // The member list holds its own copy of damage and score, so it has to follow the ranking
    // after each fight. The damage written is the record, not that of the fight just ended.
    auto& member = *FindMember(*Membership(player).mutable_mine(), entry.player_id());
    member.set_hurt(entry.hurt());
    member.set_score(entry.score());
    *player.PushAfter<pb::S2CNotifyGuildPlayerAdd>().mutable_player() = member;
}

// Needs the forts, crews and damage of the cycle that is ending, so it must run before
// StartGuildFight clears them.
void SettleGuildFight(Player& player) {
    const int rank = RankOfOwnGuild(player);
    for (const auto& row : Rows<GuildFightRewardCSVData>()) {
        if (!RankRangeHolds(row.RankRange, rank + 1)) continue;
        auto& history = player.Kept<pb::ResGuildFightHistory>("guildFight.history");
        auto& past = *history.add_history();
        // The new entry is already counted, so the first cycle gets number 1.
        past.set_cycle(history.history_size());
        // The history keeps the rank counted from 0, while the mail names it from 1: the winner is
        // stored as 0 and reads "1".
        past.set_rank(rank);
        *past.mutable_reward() = ToMessage(*row.Rewards);
        SendMail(player, "The guild fight is over", fmt::format("Final rank of your guild: {}.", rank + 1),
                 *row.Rewards);
    }
}

// Sends the complete crew of the fort rather than the difference.
void PushGuildCrew(Player& player, const pb::MsgGuildFort& fort) {
    auto& change = *player.Push<pb::S2CNotifyDipatchChange>().add_dispatch();
    change.set_mission_id(fort.mission_id());
    *change.mutable_dispatchs() = fort.dispatchs();
}

/// Made-up officers spread the members who are at no fort yet.
void DispatchEverybody(Player& player, pb::MsgGuildFightData& fight) {
    // Without forts the remainder below would divide by zero.
    if (fight.fort().empty()) return;
    // Deals the members out in turn. The turn advances only for those who get a place, so with
    // three forts and four free members the forts receive two, one and one. Members already at a
    // fort stay there.
    for (int turn = 0; const auto id : fight.signups())
        if (!FortOfMember(fight, id)) fight.mutable_fort(turn++ % fight.fort_size())->add_dispatchs(id);
    for (const auto& fort : fight.fort()) PushGuildCrew(player, fort);
}

// Ends the current phase and begins the next one. Both the schedule and the command "guildfight"
// come through here, so it may run before the phase is due; the start is then the present moment
// instead of the planned end.
void NextGuildFightPhase(Player& player, const Rules::Numbers&) {
    if (!Membership(player).has_mine()) return;
    auto& fight = *Membership(player).mutable_mine()->mutable_fight();
    // The last phase may have ended while the player was away.
    const auto start = std::min(fight.time(), Now());
    // Applies when the player is plain staff and cannot man the forts himself. With higher access
    // the choice is left to him, and members he has not placed stay without a fort.
    if (fight.fight_status() == pb::GUILD_FIGHT_DISPATCH && OwnAccess(player) == pb::GUILD_STAFF)
        DispatchEverybody(player, fight);
    // Rewards are given on leaving the fighting phase, while the results are still in place.
    if (fight.fight_status() == pb::GUILD_FIGHT_FIGHTING) SettleGuildFight(player);
    if (fight.fight_status() == pb::GUILD_FIGHT_BLANCE) {
        StartGuildFight(player);
    } else {
        // Relies on the status values being consecutive and in the order of the phases.
        fight.set_fight_status(static_cast<pb::GuildFightStatus>(fight.fight_status() + 1));
        // The opponents are found within an hour.
        fight.set_time(fight.fight_status() == pb::GUILD_FIGHT_DIVIDE ? start + kHour : MidnightAfter(1, start));
    }

    // Sent after either branch, so the client also learns of a new cycle, with its fresh sign-ups,
    // forts and attempts.
    auto& push = player.Push<pb::S2CNotifyGuildFightStatus>();
    push.set_status(fight.fight_status());
    push.set_time(fight.time());
    push.set_left_fight_count(fight.left_fight_count());
    *push.mutable_signups() = fight.signups();
    for (const auto& fort : fight.fort()) push.add_mission_ids(fort.mission_id());
}

void FollowGuildFightSchedule(Player& player) {
    // One pass ends one phase. A player who was away for several phases is led through them in
    // order, so that dispatching and rewards are not skipped. Membership is tested first, since
    // without a guild there is no fight to read.
    while (Membership(player).has_mine() && Now() >= Membership(player).mine().fight().time())
        NextGuildFightPhase(player, {});
}

void SignUpForGuildFight(Player& player, const pb::ReqGuildFightSignUp&, pb::ResGuildFightSignUp& response) {
    auto& fight = GuildFightOf(player, response.YOU_NOT_IN_GUILD);
    const auto id = Profile(player).player_id();
    // A second sign-up is refused with the same error as one outside the sign-up phase, which
    // keeps each ID from being entered twice by this request.
    Require(fight.fight_status() == pb::GUILD_FIGHT_SIGN_UP && !std::ranges::count(fight.signups(), id),
            response.GUILD_STATUS_ERROR);
    fight.add_signups(id);
    player.Push<pb::S2CNotifyGuildPlayerSignUp>().set_player_id(id);
}

/// The fort whose crew an officer wants to change.
pb::MsgGuildFort& FortToMan(Player& player, int missionId, const auto& response) {
    auto& fight = GuildFightOf(player, response.YOU_NOT_IN_GUILD);
    Require(OwnAccess(player) != pb::GUILD_STAFF, response.ACCESS_NOT_ERROR);
    Require(fight.fight_status() == pb::GUILD_FIGHT_DISPATCH, response.GUILD_STATUS_ERROR);
    return Need(FindGuildFort(fight, missionId), response.MISSION_NOT_EXSIT);
}

void SetGuildCrew(Player& player, const pb::ReqSetDispatch& request, pb::ResSetDispatch& response) {
    auto& fort = FortToMan(player, request.mission_id(), response);
    // A view of the same data that the fort belongs to, so the checks below see each member as
    // soon as he is added.
    const auto& fight = Membership(player).mine().fight();
    Require(request.player_id_size() <= Setting("GUILD_FIGHT_DISPATCH_NUM_MAX"), response.PLAYER_NUM_TOO_MANY);
    // The request names the whole new crew. The old one has to go first, or members who are to
    // stay would be found at this very fort and refused as taken.
    fort.clear_dispatchs();
    for (const auto id : request.player_id()) {
        Require(std::ranges::count(fight.signups(), id) > 0, response.PLAYER_NOT_SIGN_UP);
        // This also refuses an ID that the request names twice: the first mention has already put
        // him at this fort.
        Require(!FortOfMember(fight, id), response.PLAYER_IN_OTHER_FORT);
        fort.add_dispatchs(id);
    }
    PushGuildCrew(player, fort);
}

void RecallFromFort(Player& player, const pb::ReqRemoveDipatchPlayer& request, pb::ResRemoveDipatchPlayer& response) {
    auto& crew = *FortToMan(player, request.mission_id(), response).mutable_dispatchs();
    const auto member = std::ranges::find(crew, request.player_id());
    Require(member != crew.end(), response.PLAYER_NOT_IN_FORT);
    crew.erase(member);
    auto& push = player.Push<pb::S2CNotifyRemoveDispatchPlayer>();
    push.set_mission_id(request.mission_id());
    push.set_player_id(request.player_id());
}

void EnterGuildFort(Player& player, const pb::ReqEnterGuildFight& request, pb::ResEnterGuildFight& response) {
    auto& state = GuildFightOf(player, response.YOU_NOT_IN_GUILD);
    Require(state.fight_status() == pb::GUILD_FIGHT_FIGHTING, response.GUILD_FIGHT_NOT_OPEN);
    const auto& row = Row<GuildFightMissionCSVData>(request.mission_id(), response.MISSION_CONF_NOT_EXSIT);
    // Being at some fort is not enough; it has to be the one asked for. The row was looked up
    // before, so an unknown mission gets its own error.
    Require(FortOfMember(state, Profile(player).player_id()) == row.ID, response.PLAYER_NOT_IN_FORT);
    Require(state.left_fight_count() > 0, response.GUILD_FIGHTING_COUNT_NOT_ENOUGH);
    // An attempt is spent on entering, and SettleFortFight does not give it back. StartGuildFight
    // restores the number for the next cycle.
    state.set_left_fight_count(state.left_fight_count() - 1);
    player.Push<pb::S2CNotifyGuiltFightLeftCount>().set_left_fight_count(state.left_fight_count());

    auto team =
        LineupOf(player, request.group_id(), response.GROUP_NOT_EXSIT, response.GROUP_CARD_NONE, response.ROLE_NOT_SET);
    Borrow(team, request.index(), request.position(), response.PLEASE_SELECT_CORRECT_ASSIST_CARD);
    auto fight = FightOf(pb::DUNGEON_GUILD, row, std::move(team));
    // Binds the mission as the first argument. The player, the outcome and the result page are
    // supplied when the fight is settled.
    fight.onSettled = std::bind_front(SettleFortFight, row.ID);
    BeginFight(player, std::move(fight));
}

void RequireGuildRankings(Player& player, const auto& response) {
    // Compares by order, so rankings are open during the fighting and in any phase with a higher
    // status value.
    Require(GuildFightOf(player, response.YOU_NOT_IN_GUILD).fight_status() >= pb::GUILD_FIGHT_FIGHTING,
            response.GUILD_NOT_IN_NEXT_STATUS);
}

void RankGuildsInFight(Player& player, const pb::ReqGuildFightRank&, pb::ResGuildFightRank& response) {
    RequireGuildRankings(player, response);
    for (const auto& rank : RankingOfGuilds(player)) *response.add_ranks() = rank;
}

void RankMembersInFight(Player& player, const pb::ReqGuildFightInnerRank&, pb::ResGuildFightInnerRank& response) {
    RequireGuildRankings(player, response);
    for (const auto& entry : RankingsAtAllForts(player)) {
        // The rankings also hold players of other guilds, who are left out here.
        if (!FindMember(*Membership(player).mutable_mine(), entry.player_id())) continue;
        auto& rank = *response.add_ranks();
        rank.set_player_id(entry.player_id());
        rank.set_hurt(entry.hurt());
        rank.set_score(entry.score());
    }
}

// Checks phase and fort before working out the ranking, and enters the mission in the response for
// both of its callers.
std::vector<pb::MsgGuildFightPlayerRank> AskedFortRanking(Player& player, int missionId, auto& response) {
    RequireGuildRankings(player, response);
    Need(FindGuildFort(GuildFightOf(player, response.YOU_NOT_IN_GUILD), missionId), response.FORT_NOT_EXSIT);
    response.set_mission_id(missionId);
    return RankingAtFort(player, missionId);
}

void FillFortPage(const std::vector<pb::MsgGuildFightPlayerRank>& ranks, int page, auto& response) {
    response.set_page(page);
    // Pages count from 1 and ranks from 0: with three per page, ranks 0 to 2 are on page 1 and
    // rank 3 opens page 2.
    for (const auto& entry : ranks)
        if (entry.rank() / kFortRanksPerPage + 1 == page) *response.add_ranks() = entry;
}

void SendFortPage(Player& player, const pb::ReqGuildFightPlayerRank& request, pb::ResGuildFightPlayerRank& response) {
    const auto ranks = AskedFortRanking(player, request.mission_id(), response);
    // Rounds up, and gives an empty ranking one page: 0 and 3 entries make 1 page, 4 entries make
    // 2. The total is set before the check below, which reads it back.
    response.set_total(std::max(0, static_cast<int>(ranks.size()) - 1) / kFortRanksPerPage + 1);
    Require(request.page() >= 1 && request.page() <= response.total(), response.PLEASE_SELECT_CORRECT_PAGE);
    FillFortPage(ranks, request.page(), response);
}

void LocateAtFort(Player& player, const pb::ReqPlayerRankLocate& request, pb::ResPlayerRankLocate& response) {
    const auto ranks = AskedFortRanking(player, request.mission_id(), response);
    const auto own = std::ranges::find(ranks, Profile(player).player_id(), &pb::MsgGuildFightPlayerRank::player_id);
    Require(own != ranks.end(), response.YOU_NOT_IN_THIS_MISSION);
    // Sends the whole page on which the player stands, not just his entry.
    FillFortPage(ranks, own->rank() / kFortRanksPerPage + 1, response);
}

void SendGuildFightHistory(Player& player, const pb::ReqGuildFightHistory&, pb::ResGuildFightHistory& response) {
    *response.mutable_history() = player.Kept<pb::ResGuildFightHistory>("guildFight.history").history();
}

const Feature kGuildFight([](Rules& rules) {
    rules.Watch(FollowGuildFightSchedule);
    rules.Answer(SignUpForGuildFight);
    rules.Answer(SetGuildCrew);
    rules.Answer(RecallFromFort);
    rules.Answer(EnterGuildFort);
    rules.Answer(RankGuildsInFight);
    rules.Answer(RankMembersInFight);
    rules.Answer(SendFortPage);
    rules.Answer(LocateAtFort);
    rules.Answer(SendGuildFightHistory);
    rules.Command("guildfight", NextGuildFightPhase);
});

} // namespace

// Begins a cycle from nothing, both for a guild just joined and after the last phase. The guild
// must already be stored, since forts, sign-ups and members are written into it.
void StartGuildFight(Player& player) {
    auto& fight = *Membership(player).mutable_mine()->mutable_fight();
    fight.Clear();
    fight.set_fight_status(pb::GUILD_FIGHT_SIGN_UP);
    fight.set_time(MidnightAfter(2));
    fight.set_left_fight_count(Setting("GUILD_FIGHT_COUNT"));
    fight.set_unlock_time(-1);
    for (const auto& row : Rows<GuildFightMissionCSVData>()) fight.add_fort()->set_mission_id(row.ID);
    // The other members sign up at once, while the player has to do so himself through
    // SignUpForGuildFight.
    for (const auto& member : MadeUpMembers(player)) fight.add_signups(member.player_id());
    // The rankings read this counter, so a leftover record would count in the new cycle. The
    // copies in the member list are cleared with it.
    player.Counter(kOwnFortDamage) = 0;
    for (auto& member : *Membership(player).mutable_mine()->mutable_players()) {
        member.clear_hurt();
        member.clear_score();
    }
}

} // namespace server
