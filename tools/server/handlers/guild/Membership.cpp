#include "proto/guild.pb.h"
#include "server/Handler.h"
#include "server/services/People.h"
#include "tables/contests/GuildFight.h"

namespace server {
namespace {

void AddGuildMember(pb::MsgMineGuildInfo& guild, const Person& person, pb::GuildAccess access) {
    auto& member = Describe(person, guild.add_players());
    member.set_access(access);
    member.set_week_liveness(20 * person.level);
    member.set_liveness(90 * person.level);

    auto& brief = *guild.mutable_mine_guild();
    brief.set_num(guild.players_size());
    brief.set_week_liveness(brief.week_liveness() + member.week_liveness());
    brief.set_liveness(brief.liveness() + member.liveness());
    if (access == pb::GUILD_LEADER) brief.set_leader_name(person.name);
}

/// The veteran leads it, so that all of its pages are open to him.
void LeadHomeGuild(Player& player) {
    auto& guild = *player.Get<pb::S2CNotifyGuildInfoInit>().mutable_mine();
    auto& brief = *guild.mutable_mine_guild();
    brief.set_uid(501);
    brief.set_name(kHomeGuild);
    brief.set_flag(Rows<GuildFlagCSVData>().front().ID);
    brief.set_mark(Rows<GuildMarkCSVData>().front().ID);
    brief.set_desc("We keep the harbour bright. Everybody is welcome.");
    brief.set_announce("Sign up for the guild fight before the weekend!");
    brief.set_examine(true);

    AddGuildMember(guild, PersonOf(player), pb::GUILD_LEADER);
    for (const auto& person : MadeUpPeople()) {
        if (person.guild == kHomeGuild)
            AddGuildMember(guild, person, guild.players_size() == 1 ? pb::GUILD_SECRETARY : pb::GUILD_STAFF);
        if (person.guild.empty()) Describe(person, guild.add_applys());
    }
    guild.mutable_fight()->set_fight_status(pb::GUILD_FIGHT_SIGN_UP);
    guild.mutable_fight()->set_left_fight_count(Setting("GUILD_FIGHT_COUNT"));
}

void RefreshMembership(Player& player) {
    auto& membership = player.Get<pb::S2CNotifyGuildInfoInit>();
    if (!membership.has_mine()) return;
    auto& guild = *membership.mutable_mine();
    if (auto* self = Find(guild.mutable_players(), &pb::MsgGuildPlayerInfo::player_id, Profile(player).player_id()))
        Describe(PersonOf(player), self);
    if (guild.has_fight()) guild.mutable_fight()->set_time(NextMidnight() + kDay);
}

const Feature kMembership([](Rules& rules) {
    rules.Veteran(LeadHomeGuild);
    rules.LogIn(RefreshMembership);
});

} // namespace
} // namespace server
