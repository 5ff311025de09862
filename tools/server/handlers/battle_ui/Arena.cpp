/*
 * Lets the player's line-up duel those of made-up people for a place on a ladder. The standing
 * (score, rank, challenges left and bought) and the line-up live in stored notify messages, which
 * the methods fetch by reference and change in place. A fight spends a challenge, duels, writes a
 * record and, when won, raises the score, from which the rank is counted anew. A change of week
 * closes the season: the reward goes by the old rank, then score and rank are reset. StartArena
 * must have stored the week, score and rank before the rest can build on them.
 */
#include "tables/contests/Arena.h"

#include "proto/arena.pb.h"
#include "proto/arena_lineup.pb.h"
#include "server/Handler.h"
#include "server/services/Duels.h"
#include "server/services/RankRewards.h"
#include "tables/cards/Card.h"
#include "tables/system/Discrete.h"

namespace server {

namespace {

constexpr int kFirstArenaScore = 1000, kRivalsOffered = 5, kArenaRecordsKept = 20;

pb::S2CNotifyBCInit& Standing(Player& player) { return player.Get<pb::S2CNotifyBCInit>(); }

List<pb::MsgBCPlayer>& ArenaRecords(Player& player) {
    return *player.Kept<pb::ResBCFightRecords>("arena.records").mutable_players();
}

/// The lanes of the line-up, each with all its slots.
List<pb::MsgSinglePvpGroupLine>& ArenaSlots(Player& player) {
    // Brings the stored line-up into full shape on each call, so callers may index lanes and slots
    // without a check of their own. Missing lanes are added with their index, and slots are filled
    // up with 0, which stands for an empty slot.
    auto& lines = *player.Get<pb::S2CNotifySinglePvpGroupInit>().mutable_lines();
    for (int index = lines.size(); index < kDuelLanes; ++index) lines.Add()->set_index(index);
    for (auto& line : lines) line.mutable_card_id()->Resize(kDuelSlots, 0);
    return lines;
}

// --- The ladder ------------------------------------------------------------------------------------------------------

int ArenaScoreOf(const Person& person) { return 900 + 35 * person.level; }

pb::MsgBCPlayer ArenaEntryOf(const Person& person) {
    pb::MsgBCPlayer entry;
    Describe(person, &entry).set_score(ArenaScoreOf(person));
    entry.set_power(PowerOf(LanesOf(person)));
    return entry;
}

// Counts the people who score at least as much, which gives a rank from 0 and puts the player
// behind those with an equal score. For a score of 1000 these are the people from level 3 up,
// since 900 + 35 * 3 = 1005 while level 2 gives 970.
int ArenaRankFor(int score) {
    return static_cast<int>(
        std::ranges::count_if(MadeUpPeople(), [&](const Person& p) { return ArenaScoreOf(p) >= score; }));
}

/// There is only this one server, so all three rankings are the same.
void ListArenaRanks(Player& player, const pb::ReqBCRankList&, pb::ResBCRankList& response) {
    auto& ranks = *response.mutable_players();
    for (const auto& person : MadeUpPeople()) ranks.Add(ArenaEntryOf(person));
    // A rank below 0 means not yet ranked, as StartArena leaves it, and such a player is left out
    // of the list until a fight is won.
    if (Standing(player).rank() >= 0) {
        auto& own = Describe(PersonOf(player), ranks.Add());
        own.set_score(Standing(player).score());
        own.set_power(PowerOf(ArenaLanes(player)));
    }
    // The player was added last and the sort is stable, so on equal scores the player stays behind
    // the others. This agrees with the >= in ArenaRankFor.
    std::stable_sort(ranks.begin(), ranks.end(), [](const auto& a, const auto& b) { return a.score() > b.score(); });
    for (int rank = 0; rank < ranks.size(); ++rank) ranks[rank].set_rank(rank);
}

/// The neighbours on the ladder, of whom most are below the player.
void OfferRivals(Player& player, const pb::ReqBCBuyFightPlayers&, pb::ResBCBuyFightPlayers& response) {
    // A rank is used here as an index, which relies on the people being ordered from the highest
    // level down. At rank 10 the offer is 8 to 12: two who score at least as much as the player
    // and three who score less. The clamp keeps the five within the list at both ends and needs at
    // least five people.
    const auto& people = MadeUpPeople();
    const int first =
        std::clamp<int>(ArenaRankFor(Standing(player).score()) - 2, 0, std::ssize(people) - kRivalsOffered);
    for (int i = first; i < first + kRivalsOffered; ++i) *response.add_players() = ArenaEntryOf(people[i]);
}

// --- Fights ----------------------------------------------------------------------------------------------------------

void PushChallenges(Player& player) {
    auto& change = player.Push<pb::S2CNotifyBCChange>();
    change.set_chanlenge_count(Standing(player).chanlenge_count());
    change.set_buy_count(Standing(player).buy_count());
}

void RecordArenaFight(Player& player, const Person& rival, pb::BCFightStatus status) {
    auto record = ArenaEntryOf(rival);
    record.set_status(status);
    record.set_time(Now());
    *player.Push<pb::S2CNotifyBCRecordAdd>().mutable_player() = record;
    // The newest record stands last. One is added per call, so dropping the first is enough to
    // hold the limit of 20.
    auto& records = ArenaRecords(player);
    records.Add(std::move(record));
    if (records.size() > kArenaRecordsKept) records.DeleteSubrange(0, 1);
}

void ListArenaRecords(Player& player, const pb::ReqBCFightRecords&, pb::ResBCFightRecords& response) {
    *response.mutable_players() = ArenaRecords(player);
}

// The challenge is spent before the duel, so a lost fight costs it too, but leaves score and rank
// as they were.
void FightInArena(Player& player, const pb::ReqBCEnterFight& request, pb::ResBCEnterFight& response) {
    auto& standing = Standing(player);
    const auto& rival = Need(FindPerson(request.uid()), response.BC_PLAYER_NOT_EXSIT);
    Require(standing.chanlenge_count() > 0, response.CHANLLENGE_COUNT_NOT_ENOUGH);
    standing.set_chanlenge_count(standing.chanlenge_count() - 1);
    PushChallenges(player);

    // The reference stays in use after the push: the result of the duel is written into it, and
    // after a win the balance as well.
    auto& fight = player.PushAfter<pb::S2CNotifySinglePvpBattle>();
    fight = Duel(ArenaLanes(player), LanesOf(rival), pb::SP_BATTLE_CLOUD);
    RecordArenaFight(player, rival, fight.win() ? pb::BCF_SUCCESS : pb::BCF_FAIL);
    if (!fight.win()) return;
    // A stronger rival brings more.
    const int gain = std::clamp(25 + (ArenaScoreOf(rival) - standing.score()) / 10, 5, 50);
    standing.set_score(standing.score() + gain);
    standing.set_rank(ArenaRankFor(standing.score()));
    fight.mutable_balance()->set_score(gain);
    fight.mutable_balance()->set_total_score(standing.score());
    fight.mutable_balance()->set_local_rank(standing.rank());
}

void BuyChallenges(Player& player, const pb::ReqBCBuyChanllenge& request, pb::ResBCBuyChanllenge& response) {
    auto& standing = Standing(player);
    Require(request.count() > 0 && request.count() <= Setting("DAILY_BUY_COUNT_MAX") - standing.buy_count() &&
                standing.chanlenge_count() < Setting("RECOVER_CHANLLENGE_MAX_COUNT"),
            response.CHANLLENGE_COUNT_MAX);
    // The price depends on how many were bought since the last renewal, so buy_count has to rise
    // inside the loop. With three prices, the first three challenges cost one price each in turn,
    // and from the fourth on the last price is repeated.
    const Ints& prices = *DiscreteCSVData::Instance().BUY_CHANLLENGE_COUNT_CONSUME;
    for (int i = 0; i < request.count(); ++i) {
        Pay(player, Gems(prices.at(std::min<size_t>(standing.buy_count(), prices.size() - 1))),
            response.DIAMOND_NOT_ENOUGH);
        standing.set_buy_count(standing.buy_count() + 1);
    }
    standing.set_chanlenge_count(standing.chanlenge_count() + request.count());
    PushChallenges(player);
}

// --- The line-up -----------------------------------------------------------------------------------------------------

/// A card that stands elsewhere moves, since the client swaps two slots by two such requests. A second card of one kind
/// is refused: a replay names the fallen by their kind.
void SetArenaSlot(Player& player, const pb::ReqSetSinglePvpGroupLine& request, pb::ResSetSinglePvpGroupLine& response) {
    Require(request.line_index() >= 0 && request.line_index() < kDuelLanes, response.PVP_LINE_NOT_EXIST);
    Require(request.index() >= 0 && request.index() < kDuelSlots, response.PVP_CARD_INDEX_NOT_EXSIT);
    auto& lines = ArenaSlots(player);
    // Emptied before the search for cards of the same kind, or the card being replaced would count
    // as a second one. A request with card id 0 ends with the slot empty.
    lines[request.line_index()].set_card_id(request.index(), 0);
    if (request.card_id() != 0) {
        const auto& card = Need(FindCard(player, request.card_id()), response.CARD_NOT_EXSIT);
        Require(Holds(CardCSVData::Instance().GetNomalCard(), &Row<CardCSVData>(card.def_id())),
                response.MATERIAL_CARD_CANNOT_GROUP);
        for (auto& line : lines)
            for (auto& uid : *line.mutable_card_id()) {
                // The card's old slot is cleared before the kinds are compared, since the card
                // would otherwise clash with itself. An empty slot finds no card and passes.
                if (uid == card.uid()) uid = 0;
                const auto* other = FindCard(player, uid);
                Require(!other || other->def_id() != card.def_id(), response.CANNOUT_SET_REPEAT_CARD);
            }
        lines[request.line_index()].set_card_id(request.index(), card.uid());
    }
    response.set_line_index(request.line_index());
    response.set_index(request.index());
    response.set_card_id(request.card_id());
}

void SetArenaLeader(Player& player, const pb::ReqSetSinglePvpRole& request, pb::ResSetSinglePvpRole& response) {
    Need(FindRole(player, request.role_id()), response.GROUP_ROLE_NOT_EXSIT);
    player.Get<pb::S2CNotifySinglePvpGroupInit>().set_role_id(request.role_id());
    response.set_role_id(request.role_id());
}

// --- Days and seasons ------------------------------------------------------------------------------------------------

void RenewChallenges(Player& player) {
    Standing(player).set_chanlenge_count(Setting("RECOVER_CHANLLENGE_MAX_COUNT"));
    Standing(player).set_buy_count(0);
}

void StartArena(Player& player) {
    // Stores the current week, so that FollowArenaSchedule doesn't take the first look at a new
    // player for a change of season.
    player.Counter("arena.week") = WeekOf();
    Standing(player).set_season(1);
    Standing(player).set_rank(-1);
    Standing(player).set_score(kFirstArenaScore);
    RenewChallenges(player);
    ArenaSlots(player);
}

// Puts the player at 1280, behind the people from level 11 up (1285), and fills the line-up from
// the default team.
void AdvanceArena(Player& player) {
    Standing(player).set_score(1280);
    Standing(player).set_rank(ArenaRankFor(Standing(player).score()));
    const auto team = DefaultLineup(player);
    player.Get<pb::S2CNotifySinglePvpGroupInit>().set_role_id(team.role.uid());
    for (int placed = 0; const auto& member : team.members) {
        // Deals the members out lane by lane, so the first slots fill before the second ones. With
        // three lanes, the member placed as number 4, counted from 0, would stand in lane 1, slot
        // 1.
        ArenaSlots(player)[placed % kDuelLanes].set_card_id(placed / kDuelLanes, member.card.uid());
        ++placed;
    }
}

/// The made-up player at this place of the ladder attacks the player's line-up.
void DefendInArena(Player& player, const Rules::Numbers& numbers) {
    // Places count from 1 and the index from 0. A place outside the ladder is moved to its nearest
    // end.
    const auto& rival = MadeUpPeople()[std::clamp<int>(numbers[0], 1, std::ssize(MadeUpPeople())) - 1];
    // The rival is the first side here, so a win of the duel is a defeat for the player. Only a
    // record comes of it; the score stays.
    const bool beaten = Duel(LanesOf(rival), ArenaLanes(player), pb::SP_BATTLE_CLOUD).win();
    RecordArenaFight(player, rival, beaten ? pb::BCF_DEF_FAIL : pb::BCF_DEF_SUCCESS);
}

void EndArenaSeason(Player& player, const Rules::Numbers&) {
    auto& standing = Standing(player);
    // Has to come before the reset, as the reward goes by the rank reached in the season that
    // ends.
    MailRankReward<BattleCloudRankRewardCSVData>(player, standing.rank(), "The arena's season is over");
    int score = kFirstArenaScore;
    // The last grade whose lower limit is reached decides, so the rows must rise by their limits.
    // With limits of 1000, 1200 and 1400, a score of 1280 takes the reset score of the second. If
    // no grade fits, the score goes back to 1000.
    for (const auto& grade : Rows<BattleCloudDanLevelCSVData>())
        if (!grade.ScoreLimit().empty() && standing.score() >= grade.ScoreLimit().front()) score = grade.ResetScore;
    standing.set_score(score);
    standing.set_season(standing.season() + 1);
    if (standing.rank() >= 0) standing.set_rank(ArenaRankFor(score));
    // The change of season doesn't carry the rank.
    player.Push<pb::S2CNotifyBCInit>() = standing;
    auto& change = player.Push<pb::S2CNotifyBCSeasonChange>();
    change.set_season(standing.season());
    change.set_score(score);
}

void FollowArenaSchedule(Player& player) {
    // The exchange stores the current week and returns the old one, so a season is ended once per
    // change. After an absence of three weeks, one season ends, not three.
    if (std::exchange(player.Counter("arena.week"), WeekOf()) != WeekOf()) EndArenaSeason(player, {});
}

const Feature kArena([](Rules& rules) {
    rules.Answer(ListArenaRanks);
    rules.Answer(OfferRivals);
    rules.Answer(ListArenaRecords);
    rules.Answer(FightInArena);
    rules.Answer(BuyChallenges);
    rules.Answer(SetArenaSlot);
    rules.Answer(SetArenaLeader);
    rules.Newcomer(StartArena);
    rules.Veteran(AdvanceArena);
    rules.NewDay(RenewChallenges);
    rules.Watch(FollowArenaSchedule);
    rules.Command("arena_attack PLACE", DefendInArena);
    rules.Command("arena_settle", EndArenaSeason);
});

} // namespace

} // namespace server
