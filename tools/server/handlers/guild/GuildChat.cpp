// The chat of the guild and its notice.
#include "server/handlers/guild/Guilds.h"

namespace server {
namespace {

// SendGuildLine drops the oldest line once the 51st has been added.
constexpr int kKeptGuildLines = 50;

auto& GuildLines(Player& player) { return *player.Kept<pb::ResGuildHistoryChat>("guild.chat").mutable_record(); }

pb::MsgGuildChatRecord GuildLine(std::int64_t playerId, const std::string& content, std::int64_t time) {
    pb::MsgGuildChatRecord line;
    line.set_type(pb::GUILD_CHAT_DEFAULT);
    line.set_player_id(playerId);
    line.set_content(content);
    line.set_time(time);
    return line;
}

// The line goes both into the kept history and to the client. Removing one line is enough to hold
// the limit, since a call adds just one.
void SendGuildLine(Player& player, const pb::MsgGuildChatRecord& line) {
    auto& lines = GuildLines(player);
    *lines.Add() = line;
    if (lines.size() > kKeptGuildLines) lines.DeleteSubrange(0, 1);
    *player.PushAfter<pb::S2CNotifyAddChatRecord>().mutable_record() = line;
}

void TellGuildHistory(Player& player, const pb::ReqGuildHistoryChat&, pb::ResGuildHistoryChat& response) {
    // Called for its check alone: a player without a guild gets the error code instead of a
    // history.
    OwnGuild(player, response.YOU_NOT_IN_GUILD);
    // What was said since the log-in has reached the client as pushes.
    for (const auto& line : GuildLines(player))
        if (line.time() < player.Counter("guild.loggedIn")) *response.add_record() = line;
}

void EditGuildNotice(Player& player, const pb::ReqGuildAnnounceEdit& request, pb::ResGuildAnnounceEdit& response) {
    auto& guild = OwnGuild(player, response.YOU_NOT_IN_GUILD);
    Require(OwnAccess(player) != pb::GUILD_STAFF, response.ACCESS_NOT_ERROR);
    // The limit is compared with utf8::Count and not with the size in bytes, so text outside ASCII
    // is not cut short by its encoding.
    Require(utf8::Count(request.announce()) <= Setting("GUILD_ANNOUNCE_LEN"), response.ANNOUNCE_LEN_ERR);
    guild.mutable_mine_guild()->set_announce(request.announce());
    player.Push<pb::S2CNotifyGuildAnnounceChange>().set_announce(request.announce());
}

const Feature kGuildChat([](Rules& rules) {
    rules.LogIn([](Player& player) { player.Counter("guild.loggedIn") = Now(); });
    rules.Answer(TellGuildHistory);
    rules.Answer(EditGuildNotice);
});

// Hours run from 0 to 23 within the day of the moment: 4 to 11 is morning, 12 to 17 afternoon, and
// the rest evening, so 03:59 still counts as evening.
const char* GreetingAt(std::int64_t moment) {
    const auto hour = (moment - StartOfDay(moment)) / kHour;
    if (hour < 4 || hour >= 18) return "Good evening, all!";
    return hour < 12 ? "Good morning, all!" : "Good afternoon, all!";
}

} // namespace

// Replaces the old history with up to three lines, said five, four and three hours ago by
// different members. The greeting is chosen by the hour of the first line, not by the present one.
// With nobody present the history stays empty.
void StartGuildChat(Player& player) {
    const auto begin = Now() - 5 * kHour;
    const char* const lines[] = {GreetingAt(begin), "The wind is fair today. Who is coming up the tower?",
                                 "After my tea. Keep a place for me."};
    GuildLines(player).Clear();
    const auto others = PresentMembers(player);
    for (size_t i = 0; i < std::min(others.size(), std::size(lines)); ++i)
        *GuildLines(player).Add() = GuildLine(others[i].player_id(), lines[i], begin + static_cast<int>(i) * kHour);
}

void SayInGuild(Player& player, const std::string& content, int code) {
    constexpr const char* kAnswers[] = {"Well said!", "Count me in.", "See you at the forts."};
    OwnGuild(player, code);
    SendGuildLine(player, GuildLine(Profile(player).player_id(), content, Now()));
    const auto others = PresentMembers(player);
    if (others.empty()) return;
    // The counter moves on only when somebody is there to answer. Speaker and answer wrap round
    // separately: with two members present, turn 4 takes the first member and the second answer.
    const auto turn = static_cast<size_t>(player.Counter("guild.answers")++);
    SendGuildLine(player,
                  GuildLine(others[turn % others.size()].player_id(), kAnswers[turn % std::size(kAnswers)], Now()));
}

void AnnounceInGuild(Player& player, pb::GuildSystem news, const std::string& name) {
    // A system line carries the kind of news and a name in place of a speaker and a text.
    pb::MsgGuildChatRecord line;
    line.set_type(pb::GUILD_CHAT_SYSTEM);
    line.set_system(news);
    line.set_name(name);
    line.set_time(Now());
    SendGuildLine(player, line);
}

} // namespace server
