#pragma once
#include "server/Handler.h"
#include "server/services/Duels.h"
#include "server/services/Mailbox.h"
#include "server/services/RankRewards.h"
#include "tables/contests/RankRange.h"

/// What the handlers of the forts and of the floating islands share.
namespace server {

/// Returns 0 for a person without a guild.
inline std::int64_t ContestGuildId(Player& player, const Person& person) {
    const auto& own = player.Get<pb::S2CNotifyGuildInfoInit>().mine().mine_guild();
    if (person.guild.empty()) return 0;
    if (person.guild == own.name()) return own.uid();
    // Any other guild needs only an id of its own, and borrows that of its first member.
    return -std::ranges::find(MadeUpPeople(), person.guild, &Person::guild)->id;
}

/// Everybody may have changed guilds since taking this station, a pb::MsgStation or a pb::MsgFIStation.
void RenewGuild(Player& player, auto& station) {
    const auto* madeUp = FindPerson(station.player_id());
    const auto person = WithPresentGuild(player, madeUp ? *madeUp : PersonOf(player));
    station.set_guild_name(person.guild);
    station.set_guild_id(ContestGuildId(player, person));
}

template <class Station>
Station& Seat(Player& player, const Person& person, Station* station) {
    RenewGuild(player, Describe(person, station));
    return *station;
}

/// Fills a pb::MsgFortChangeView or a pb::MsgFIView.
void DescribeRival(Player& player, const Person& rival, auto& view) {
    const auto lanes = LanesOf(rival);
    Describe(WithPresentGuild(player, rival), &view).set_power(PowerOf(lanes));
    view.mutable_role()->set_role_id(rival.team.role.role_id());
    view.mutable_role()->set_liking_lv(rival.team.role.liking_lv());
    for (const auto& lane : lanes.line()) {
        auto& line = *view.add_lines();
        line.set_index(lane.index());
        for (const auto& fighter : lane.unit()) {
            auto& card = *line.add_card();
            card.set_position(line.card_size() - 1);
            card.set_card_id(fighter.card_id());
            card.set_power(fighter.power());
        }
    }
}

inline bool HasLanes(Player& player) { return PowerOf(ArenaLanes(player)) > 0; }

struct Contestant {
    Person person;
    int score = 0;
};
/// The strongest are only beaten from a good place.
inline int MadeUpScore(const Person& person) { return 40 * person.level * person.level; }

/// The made-up players, and the player after a first score; the best first.
inline std::vector<Contestant> Contestants(Player& player, std::int64_t ownScore) {
    std::vector<Contestant> all;
    for (const auto& person : MadeUpPeople()) all.push_back({WithPresentGuild(player, person), MadeUpScore(person)});
    if (ownScore > 0) all.push_back({PersonOf(player), static_cast<int>(ownScore)});
    std::ranges::stable_sort(all, std::greater(), &Contestant::score);
    return all;
}

/// Returns the place of the player, counted from 0, or -1 when he is not among them.
inline int OwnContestRank(const std::vector<Contestant>& all) {
    const auto own = std::ranges::find_if(all, [](const Contestant& one) { return !FindPerson(one.person.id); });
    return own == all.end() ? -1 : static_cast<int>(own - all.begin());
}

/// Mails the reward for a rank from 0, out of the rows of one ranking of the table.
template <class Table>
void MailContestReward(Player& player, int type, int rank, const std::string& title) {
    MailRankReward<Table>(player, rank, title, [type](const auto& row) { return row.Type == type; });
}

/// When a contest ends that begins now. Its results can be seen until the next one begins at midnight.
inline std::int64_t EndOfContest() { return MidnightAfter(2) - kHour; }
/// The midnight after a contest that has ended now or, while nobody looked, at its deadline.
inline std::int64_t NextContest(std::int64_t deadline) { return MidnightAfter(1, std::min(deadline, Now())); }

/// The whole minutes from the moment in that counter until now, or until the deadline of the contest. The moment moves
/// on by them.
inline int TakeMinutesSince(Player& player, const std::string& counter, std::int64_t deadline) {
    auto& since = player.Counter(counter);
    const auto minutes = std::max<std::int64_t>(std::min(deadline, Now()) - since, 0) / kMinute;
    since += minutes * kMinute;
    return static_cast<int>(minutes);
}

} // namespace server
