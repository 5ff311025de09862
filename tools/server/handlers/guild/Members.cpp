// Applicants, ranks and removals.
#include "server/handlers/guild/Guilds.h"

namespace server {
namespace {

// Shared by accepting and refusing. The response is a template parameter, so that each request
// refuses with codes from its own message.
void TakeApplicant(Player& player, std::int64_t playerId, const auto& response) {
    auto* applicants = OwnGuild(player, response.YOU_NOT_IN_GUILD).mutable_applys();
    // Both the leader and the secretaries may decide on applicants.
    Require(OwnAccess(player) != pb::GUILD_STAFF, response.ACCESS_NOT_ERROR);
    Need(Find(applicants, &pb::MsgApplyGuildPlayer::player_id, playerId), response.PLAYER_NOT_IN_APPLYS);
    Erase(applicants, &pb::MsgApplyGuildPlayer::player_id, playerId);
    player.Push<pb::S2CNotifyRemoveGuildApplyPlayer>().set_player_id(playerId);
}

// The applicant leaves the list first, and the client hears of that before it hears of the new
// member. The chat line comes last.
void AcceptApplicant(Player& player, const pb::ReqAgreeEnterGuild& request, pb::ResAgreeEnterGuild& response) {
    TakeApplicant(player, request.player_id(), response);
    auto& guild = OwnGuild(player, response.YOU_NOT_IN_GUILD);
    // The member is not added yet, so the comparison is strict: with a limit of 30, a guild of 29
    // takes one more and a guild of 30 refuses.
    Require(guild.players_size() < Setting("GUILD_PLAYER_NUM"), response.GUILD_PLAYER_NUM_MAX);
    const auto& person = Need(FindPerson(request.player_id()), response.PLAYER_NOT_IN_APPLYS);
    *player.Push<pb::S2CNotifyGuildPlayerAdd>().mutable_player() = AddGuildMember(guild, person, pb::GUILD_STAFF);
    AnnounceInGuild(player, pb::GUILD_SYSTEM_ADD, person.name);
}

void RefuseApplicant(Player& player, const pb::ReqRefuseEnterGuild& request, pb::ResRefuseEnterGuild& response) {
    TakeApplicant(player, request.player_id(), response);
}

// The member must be the entry in the guild's own list, not a copy, since the new rank is written
// through this reference.
void GiveGuildRank(Player& player, pb::MsgGuildPlayerInfo& member, pb::GuildAccess access) {
    member.set_access(access);
    auto& change = player.Push<pb::S2CNotifyGuildPlayerAccessChange>();
    change.set_player_id(member.player_id());
    change.set_access(access);
    // Whatever is neither leader nor secretary is announced as staff.
    const auto news = access == pb::GUILD_LEADER      ? pb::GUILD_SYSTEM_LEADER
                      : access == pb::GUILD_SECRETARY ? pb::GUILD_SYSTEM_SECRETARY
                                                      : pb::GUILD_SYSTEM_STAFF;
    AnnounceInGuild(player, news, member.name());
}

void SetMemberAccess(Player& player, const pb::ReqSetGuildPlayerAccess& request,
                     pb::ResSetGuildPlayerAccess& response) {
    auto& guild = OwnGuild(player, response.YOU_NOT_IN_GUILD);
    Require(OwnAccess(player) == pb::GUILD_LEADER, response.ACCESS_NOT_ERROR);
    // Keeps the leader from stepping down here, which would leave the guild without one.
    Require(request.player_id() != Profile(player).player_id(), response.CANNOUT_EDIT_SELF_ACCESS);
    // Leadership moves through HandOverGuild, where the old leader gives up the rank in the same
    // request.
    Require(request.access() != pb::GUILD_LEADER, response.CANNOUT_OPERATE_ACCESS);
    GiveGuildRank(player, Need(FindMember(guild, request.player_id()), response.PLAYER_NOT_IN_GUILD), request.access());
    // Counted after the change, so the new secretary is included and the limit itself is still
    // allowed: with a limit of 2, a third makes 3 and is refused.
    const auto secretaries = std::ranges::count(guild.players(), pb::GUILD_SECRETARY, &pb::MsgGuildPlayerInfo::access);
    Require(secretaries <= Setting("GUILD_SECRETRAY_COUNT"), response.GUILD_SECRETARY_NUM_MAX);
}

void HandOverGuild(Player& player, const pb::ReqTransferLeaderAccess& request, pb::ResTransferLeaderAccess& response) {
    auto& guild = OwnGuild(player, response.YOU_NOT_IN_GUILD);
    Require(OwnAccess(player) == pb::GUILD_LEADER, response.ACCESS_NOT_ERROR);
    Require(request.player_id() != Profile(player).player_id(), response.CANNOUT_TRANSFER_SELF);
    auto& heir = Need(FindMember(guild, request.player_id()), response.PLAYER_NOT_IN_GUILD);
    Require(heir.access() == pb::GUILD_SECRETARY, response.CAN_ONLY_TRANSFER_TO_SEC);
    // The old leader takes the rank that the heir gives up, so the number of secretaries is the
    // same afterwards and needs no check.
    GiveGuildRank(player, *FindMember(guild, Profile(player).player_id()), pb::GUILD_SECRETARY);
    GiveGuildRank(player, heir, pb::GUILD_LEADER);
    // The brief keeps its own copy of the leader's name, which has to follow the change of rank.
    guild.mutable_mine_guild()->set_leader_name(heir.name());
}

void RemoveMember(Player& player, const pb::ReqKickGuildPlayer& request, pb::ResKickGuildPlayer& response) {
    auto& guild = OwnGuild(player, response.YOU_NOT_IN_GUILD);
    Require(request.player_id() != Profile(player).player_id(), response.CANNOUT_KICK_SELF);
    // A copy, because the id and the name are still needed after the entry has been erased from
    // the list.
    const auto member = Need(FindMember(guild, request.player_id()), response.PLAYER_NOT_IN_GUILD);
    // Relies on higher ranks having smaller enum values. The comparison is strict, so members of
    // equal rank cannot remove each other.
    Require(OwnAccess(player) < member.access(), response.ACCESS_NOT_ERROR);
    Require(!IsGuildFighting(guild), response.GUILD_FIGHTING_CANNOUT_KICK);

    Erase(guild.mutable_players(), &pb::MsgGuildPlayerInfo::player_id, member.player_id());
    // The brief stores the number of members separately, so it is set again from the list.
    guild.mutable_mine_guild()->set_num(guild.players_size());
    const auto strikeOff = [&](auto* ids) {
        ids->erase(std::remove(ids->begin(), ids->end(), member.player_id()), ids->end());
    };
    // The fight refers to members by id. The sign-ups and the dispatches of each fort must lose
    // the id too, or they would name somebody who is no longer in the guild.
    strikeOff(guild.mutable_fight()->mutable_signups());
    for (auto& fort : *guild.mutable_fight()->mutable_fort()) strikeOff(fort.mutable_dispatchs());
    player.Push<pb::S2CNotifyRemoveGuildPlayer>().set_player_id(member.player_id());
    AnnounceInGuild(player, pb::GUILD_SYSTEM_LEAVE, member.name());
}

void ListMembers(Player& player, const pb::ReqFlushGuildPlayers&, pb::ResFlushGuildPlayers& response) {
    *response.mutable_players() = Membership(player).mine().players();
    // Only the copy in the response gets the player's current data. The stored entry is brought up
    // to date by RefreshMembership.
    if (auto* self = Find(response.mutable_players(), &pb::MsgGuildPlayerInfo::player_id, Profile(player).player_id()))
        Describe(PersonOf(player), self);
}

// The handlers are local to this file, so a new one is reached only once it is listed here.
const Feature kGuildMembers([](Rules& rules) {
    rules.Answer(AcceptApplicant);
    rules.Answer(RefuseApplicant);
    rules.Answer(SetMemberAccess);
    rules.Answer(HandOverGuild);
    rules.Answer(RemoveMember);
    rules.Answer(ListMembers);
});

} // namespace
} // namespace server
