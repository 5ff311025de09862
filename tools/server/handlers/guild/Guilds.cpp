/*
 * Holds the guild data that the chat and the fight build on: finding the player's guild and his
 * rights in it, adding and listing members, and setting up a guild he has just entered. The guild
 * is one message inside the player's membership, and the helpers change it in place. SettleInGuild
 * stores it first and then starts chat, donations and fight, which work on the stored guild. At
 * the end of a day the activity from tasks is added to it.
 */
#include "server/handlers/guild/Guilds.h"

#include "proto/tasks.pb.h"

namespace server {
namespace {

/// What the player's tasks brought in a day counts for the guild at its end, just before the tasks begin anew.
void CountGuildActivity(Player& player) {
    if (!Membership(player).has_mine()) return;
    auto& guild = *Membership(player).mutable_mine();
    const int points = player.Get<pb::S2CNotifyTaskInit>().daily_active();
    // The same points go to the member and to the guild's total, so the two stay in step.
    if (auto* self = FindMember(guild, Profile(player).player_id())) self->set_liveness(self->liveness() + points);
    guild.mutable_mine_guild()->set_liveness(guild.mine_guild().liveness() + points);
}

const Feature kGuildActivity([](Rules& rules) { rules.NewDay(CountGuildActivity); });

} // namespace

pb::MsgMineGuildInfo& OwnGuild(Player& player, int code) {
    Require(Membership(player).has_mine(), code);
    return *Membership(player).mutable_mine();
}

pb::GuildAccess OwnAccess(Player& player) {
    // In protobuf, mutable_mine creates the guild if there is none, and has_mine would then be
    // true. Call this only after membership has been checked. A player missing from the list
    // counts as plain staff.
    const auto* self = FindMember(*Membership(player).mutable_mine(), Profile(player).player_id());
    return self ? self->access() : pb::GUILD_STAFF;
}

bool IsGuildFighting(const pb::MsgMineGuildInfo& guild) {
    return guild.fight().fight_status() == pb::GUILD_FIGHT_FIGHTING;
}

pb::MsgGuildPlayerInfo* FindMember(pb::MsgMineGuildInfo& guild, std::int64_t playerId) {
    return Find(guild.mutable_players(), &pb::MsgGuildPlayerInfo::player_id, playerId);
}

pb::MsgGuildPlayerInfo& AddGuildMember(pb::MsgMineGuildInfo& guild, const Person& person, pb::GuildAccess access,
                                       int activity) {
    auto& member = Describe(person, guild.add_players());
    member.set_access(access);
    // Whole division: an activity of 123 gives 24 for the week.
    member.set_week_liveness(activity / 5);
    member.set_liveness(activity);

    auto& brief = *guild.mutable_mine_guild();
    // The brief repeats figures of the member list, so whoever adds a member has to go through
    // here to keep number and sums right.
    brief.set_num(guild.players_size());
    brief.set_week_liveness(brief.week_liveness() + member.week_liveness());
    brief.set_liveness(brief.liveness() + member.liveness());
    if (access == pb::GUILD_LEADER) brief.set_leader_name(person.name);
    return member;
}

// Returns copies of all members but the player; changing them does not change the guild.
std::vector<pb::MsgGuildPlayerInfo> MadeUpMembers(Player& player) {
    std::vector<pb::MsgGuildPlayerInfo> others;
    for (const auto& member : Membership(player).mine().players())
        if (member.player_id() != Profile(player).player_id()) others.push_back(member);
    return others;
}

std::vector<pb::MsgGuildPlayerInfo> PresentMembers(Player& player) {
    auto members = MadeUpMembers(player);
    // An offline time of -1 marks a member who is online.
    std::erase_if(members, [](const auto& member) { return member.offline_time() != -1; });
    return members;
}

void SettleInGuild(Player& player, pb::MsgMineGuildInfo guild) {
    const auto* self = FindMember(guild, Profile(player).player_id());
    const bool leads = self && self->access() == pb::GUILD_LEADER;
    for (const auto& person : MadeUpPeople()) {
        // People without a guild come only to a guild that the player leads. If it examines
        // newcomers, they wait as applicants; otherwise they join at once.
        if (!leads || !person.guild.empty()) continue;
        if (guild.mine_guild().examine())
            Describe(person, guild.add_applys());
        else
            AddGuildMember(guild, person, pb::GUILD_STAFF);
    }
    *Membership(player).mutable_mine() = std::move(guild);
    // These read the members through the player, so the guild has to be stored before them.
    StartGuildChat(player);
    StartDonations(player);
    StartGuildFight(player);
}

} // namespace server
