// The ways into a guild and out of it. The made-up guilds accept every player who may join.
#include "server/handlers/guild/Guilds.h"
#include "tables/contests/GuildFight.h"
#include "tables/contests/GuildPrices.h"

namespace server {
namespace {

// The fixed part of a made-up guild. MadeUpGuild builds the whole guild from it on each call, so
// listing, searching and joining start from the same data.
struct GuildSketch {
    std::int64_t uid;
    const char *name, *desc;
    // When set, JoinGuildDirectly refuses and the player has to apply.
    bool examine;
    /// Indexes into the tables.
    size_t flag, mark;
};

// LeadHomeGuild takes the first entry by its position, so that one has to stay in front. Of the
// three, only 502 can be joined without an application.
constexpr GuildSketch kGuildSketches[] = {
    {501, kHomeGuild, "We keep the harbour bright. Everybody is welcome.", true, 0, 0},
    {502, "Gale Riders", "We fly in any weather. Just come aboard.", false, 1, 2},
    {503, "Tea and Tides", "", true, 2, 3}};
// Must differ from the uids of the sketches: CheckGuildFace exempts a guild from the name
// comparison with the sketch of the same uid.
constexpr std::int64_t kFoundedGuildId = 600;

/// Makes up a guild. Its strongest member leads it unless a leader is given.
pb::MsgMineGuildInfo MadeUpGuild(const GuildSketch& sketch, const std::optional<Person>& leader = {}) {
    pb::MsgMineGuildInfo guild;
    auto& brief = *guild.mutable_mine_guild();
    const auto flags = Rows<GuildFlagCSVData>();
    const auto marks = Rows<GuildMarkCSVData>();
    brief.set_uid(sketch.uid);
    brief.set_name(sketch.name);
    // The index wraps around, so a short table still yields a row: with two flags, index 2 takes
    // row 0. The table needs at least one row.
    brief.set_flag(flags[sketch.flag % flags.size()].ID);
    brief.set_mark(marks[sketch.mark % marks.size()].ID);
    brief.set_desc(sketch.desc);
    brief.set_announce("Sign up for the guild fight!");
    brief.set_examine(sketch.examine);
    const auto add = [&](const Person& person, pb::GuildAccess rank) {
        // Made-up activity grows with the level: level 10 gives 900. A leader passed in gets his
        // activity the same way.
        AddGuildMember(guild, person, rank, 90 * person.level);
    };
    // Has to come before the loop, which derives ranks from the number of members. With a leader
    // in place, the first made-up person becomes secretary.
    if (leader) add(*leader, pb::GUILD_LEADER);
    constexpr pb::GuildAccess kRanks[] = {pb::GUILD_LEADER, pb::GUILD_SECRETARY, pb::GUILD_STAFF};
    // The size before adding picks the rank: 0 gives the leader, 1 the secretary, and from 2 on
    // everybody is staff. Who leads therefore depends on the order of MadeUpPeople.
    for (const auto& person : MadeUpPeople())
        if (person.guild == sketch.name) add(person, kRanks[std::min(guild.players_size(), 2)]);
    return guild;
}

// Finds the sketch by uid and refuses with the code when there is none.
pb::MsgMineGuildInfo MadeUpGuild(std::int64_t uid, int code) {
    const auto* sketch = std::ranges::find(kGuildSketches, uid, &GuildSketch::uid);
    Require(sketch != std::end(kGuildSketches), code);
    return MadeUpGuild(*sketch);
}

/// The veteran leads it, so that all of its pages are open.
void LeadHomeGuild(Player& player) { SettleInGuild(player, MadeUpGuild(kGuildSketches[0], PersonOf(player))); }

// The member list holds a copy of the player's data, which goes stale as he plays, so it is
// written again at log-in. Being in no guild is normal here and must not refuse, hence the plain
// return.
void RefreshMembership(Player& player) {
    if (!Membership(player).has_mine()) return;
    auto& guild = *Membership(player).mutable_mine();
    if (auto* self = FindMember(guild, Profile(player).player_id())) Describe(PersonOf(player), self);
}

void ListGuilds(Player&, const pb::ReqFlushGuildList&, pb::ResFlushGuildList& response) {
    // The full guild is built with its members, and only the brief is kept.
    for (const auto& sketch : kGuildSketches) *response.add_list() = MadeUpGuild(sketch).mine_guild();
}

void SearchGuild(Player&, const pb::ReqGuildSelect& request, pb::ResGuildSelect& response) {
    // The uid arrives as text and has to match exactly: "501" finds the first guild, "0501" finds
    // none. Without a match the response has no guild, which is not an error.
    for (const auto& sketch : kGuildSketches)
        if (request.uid() == std::to_string(sketch.uid)) *response.mutable_guild() = MadeUpGuild(sketch).mine_guild();
}

void DropGuildApplications(Player& player) {
    auto& applied = *Membership(player).mutable_applys();
    // Without applications there is nothing to take back, so no empty push goes out.
    if (applied.empty()) return;
    auto& removed = player.Push<pb::S2CNotifyRemoveApplyGuildList>();
    // The uids must be copied into the push before the list is cleared.
    for (const auto& guild : applied) removed.add_uid(guild.uid());
    applied.Clear();
}

// Needs a guild without the player in it. He is added before SettleInGuild, which expects him
// among the members, and the push is filled from the settled guild, so that the client also gets
// what settling added.
void JoinMadeUpGuild(Player& player, pb::MsgMineGuildInfo guild) {
    DropGuildApplications(player);
    AddGuildMember(guild, PersonOf(player), pb::GUILD_STAFF);
    SettleInGuild(player, std::move(guild));
    *player.Push<pb::S2CNotifyPlayerGuildEnter>().mutable_mine() = Membership(player).mine();
}

/// The checks that applying and joining share.
pb::MsgMineGuildInfo GuildToJoin(Player& player, std::int64_t uid, const auto& response) {
    Require(!Membership(player).has_mine(), response.YOU_IN_GUILD);
    // The stored time is the end of the waiting period, not the moment of leaving. A player who
    // never left a guild has 0 there and passes.
    Require(Membership(player).withdraw_time() < Now(), response.CANNOUT_ENTER_GUILD_TIME);
    return MadeUpGuild(uid, response.GUILD_NOT_EXSIT);
}

void JoinGuildDirectly(Player& player, const pb::ReqDirectEnterGuild& request, pb::ResDirectEnterGuild& response) {
    auto guild = GuildToJoin(player, request.uid(), response);
    Require(!guild.mine_guild().examine(), response.GUILD_NEED_APPLY);
    JoinMadeUpGuild(player, std::move(guild));
}

void ApplyToGuild(Player& player, const pb::ReqEnterGuild& request, pb::ResEnterGuild& response) {
    // Built for its brief and for the checks; the members are thrown away. Approval builds the
    // guild again from the uid.
    const auto guild = GuildToJoin(player, request.uid(), response);
    auto* applied = Membership(player).mutable_applys();
    // One application for each guild, so that cancelling by uid is unambiguous.
    Require(!Find(applied, &pb::MsgBreifGuildInfo::uid, request.uid()), response.YOU_IS_IN_APPLY_LIST);
    Require(applied->size() < Setting("GUILD_PLAYER_APPLY_GUILD_LIMIT"), response.GUILD_APPLY_MAX);
    *applied->Add() = guild.mine_guild();
    response.set_uid(request.uid());
}

void CancelGuildApplication(Player& player, const pb::ReqCancleApplyGuild& request, pb::ResCancleApplyGuild&) {
    auto* applied = Membership(player).mutable_applys();
    // Cancelling something that is not in the list succeeds quietly and pushes nothing.
    if (!Find(applied, &pb::MsgBreifGuildInfo::uid, request.uid())) return;
    Erase(applied, &pb::MsgBreifGuildInfo::uid, request.uid());
    player.Push<pb::S2CNotifyRemoveApplyGuildList>().add_uid(request.uid());
}

/// An application waits until the next log-in, so that the player can see it and take it back.
void ApproveGuildApplication(Player& player) {
    const auto& applied = Membership(player).applys();
    // New applications are appended, so the oldest one wins: after applying to 503 and then 501,
    // the player joins 503. JoinMadeUpGuild drops the rest. The guild is complete before that
    // happens, so clearing the list it was looked up from does no harm.
    if (!applied.empty()) JoinMadeUpGuild(player, MadeUpGuild(applied[0].uid(), 0));
}

/// The checks that founding and editing share.
void CheckGuildFace(const pb::MsgBreifGuildInfo& guild, const auto& response) {
    // Trimming serves only this test. The name is stored as sent, and the length below counts its
    // outer blanks too.
    Require(!Trimmed(guild.name()).empty(), response.NAME_INVALID);
    Require(utf8::Count(guild.name()) <= Setting("GUILD_NAME_LEN"), response.NAME_TOO_LONG);
    Require(utf8::Count(guild.desc()) <= Setting("GUILD_DESC_LEN"), response.DESC_TOO_LONG);
    // These two look-ups are made only for their refusal when the id is not in the table.
    Row<GuildFlagCSVData>(guild.flag(), response.FLAG_CONF_NOT_EXSIT);
    Row<GuildMarkCSVData>(guild.mark(), response.MARK_CONF_NOT_EXSIT);
    // A guild may keep its own name when it is edited, so the sketch with the same uid is left out
    // of the comparison.
    for (const auto& other : kGuildSketches)
        Require(other.uid == guild.uid() || other.name != guild.name(), response.NAME_EXSIT);
}

void FoundGuild(Player& player, const pb::ReqCreateGuild& request, pb::ResCreateGuild& response) {
    Require(!Membership(player).has_mine(), response.CANNOUT_CREATE_GUILD);
    pb::MsgMineGuildInfo guild;
    auto& brief = *guild.mutable_mine_guild();
    brief.set_uid(kFoundedGuildId);
    brief.set_name(request.name());
    brief.set_desc(request.desc());
    brief.set_flag(request.flag());
    brief.set_mark(request.mark());
    brief.set_examine(request.examine());
    // The brief is filled first because the shared checks read a guild, not a request. They come
    // before the payment, so a bad name costs nothing.
    CheckGuildFace(brief, response);
    Pay(player, Gems(Setting("CREATE_GUILD_DIAMOND")), response.DIAMOND_NOT_ENOUGH);
    DropGuildApplications(player);
    // The founder is the first member and has to be there before SettleInGuild is called.
    AddGuildMember(guild, PersonOf(player), pb::GUILD_LEADER);
    SettleInGuild(player, std::move(guild));
    *response.mutable_guild() = Membership(player).mine();
}

void EditGuild(Player& player, const pb::ReqEditGuild& request, pb::ResEditGuild& response) {
    auto& guild = OwnGuild(player, response.YOU_NOT_IN_GUILD);
    Require(OwnAccess(player) == pb::GUILD_LEADER, response.ACCESS_NOT_ERROR);
    auto& brief = *guild.mutable_mine_guild();
    // A copy, since the lines below change the brief in place and the price depends on what
    // differs between the two.
    const auto before = brief;
    // Only fields that were sent are changed. A description that was sent empty clears the old
    // one, while one left out keeps it.
    if (request.has_name()) brief.set_name(request.name());
    if (request.has_desc()) brief.set_desc(request.desc());
    if (request.has_flag()) brief.set_flag(request.flag());
    if (request.has_mark()) brief.set_mark(request.mark());
    if (request.has_examine()) brief.set_examine(request.examine());
    // Checks the merged result, so fields that were not sent are tested again as well.
    CheckGuildFace(brief, response);
    Pay(player, Gems(GuildEditCost(before, brief)), response.DIAMOND_NOT_ENOUGH);

    auto& change = player.PushAfter<pb::S2CNotifyGuildInfoChange>();
    // All five fields are sent, including those that did not change.
    change.set_name(brief.name());
    change.set_desc(brief.desc());
    change.set_flag(brief.flag());
    change.set_mark(brief.mark());
    change.set_examine(brief.examine());
}

void LeaveGuild(Player& player, const pb::ReqWithdrawGuild&, pb::ResWithdrawGuild& response) {
    const auto& guild = OwnGuild(player, response.YOU_NOT_IN_GUILD);
    // A leader has to hand the guild over or disband it, so it cannot be left without one.
    Require(OwnAccess(player) != pb::GUILD_LEADER, response.LEADER_CANNOUT_WITHDRAW_GUILD);
    Require(!IsGuildFighting(guild), response.GUILD_FIGHTING_CANNOUT_WITHDRAW);
    // Must come before the guild is cleared. The reference to the guild above is not to be used
    // after that either.
    CollectLeftDonations(player);
    Membership(player).clear_mine();
    // The setting is in hours: 24 lets the player join again a day from now. GuildToJoin compares
    // this time with the clock.
    Membership(player).set_withdraw_time(Now() + Setting("WITHDRAW_GUILD_TIME") * kHour);
    response.set_withdraw_time(Membership(player).withdraw_time());
}

void DisbandGuild(Player& player, const pb::ReqGuildDismiss&, pb::ResGuildDismiss& response) {
    const auto& guild = OwnGuild(player, response.YOU_NOT_IN_GUILD);
    Require(OwnAccess(player) == pb::GUILD_LEADER, response.ACCESS_NOT_ERROR);
    Require(!IsGuildFighting(guild), response.GUILD_FIGHTING_CANNOUT_DISMISS);
    CollectLeftDonations(player);
    // Unlike leaving, disbanding sets no waiting time.
    Membership(player).clear_mine();
    player.PushAfter<pb::S2CNotifyGuildDismiss>();
}

const Feature kMembership([](Rules& rules) {
    rules.Veteran(LeadHomeGuild);
    rules.LogIn(ApproveGuildApplication);
    rules.LogIn(RefreshMembership);
    rules.Answer(ListGuilds);
    rules.Answer(SearchGuild);
    rules.Answer(JoinGuildDirectly);
    rules.Answer(ApplyToGuild);
    rules.Answer(CancelGuildApplication);
    rules.Answer(FoundGuild);
    rules.Answer(EditGuild);
    rules.Answer(LeaveGuild);
    rules.Answer(DisbandGuild);
    // Does what the next log-in would do, so a waiting application can be granted at once. The
    // numbers of the command are ignored.
    rules.Command("approve", [](Player& player, const Rules::Numbers&) { ApproveGuildApplication(player); });
});

} // namespace

// Outside the unnamed namespace, because Guilds.h declares it for the other handlers.
std::vector<pb::MsgBreifGuildInfo> MadeUpGuildBriefs() {
    std::vector<pb::MsgBreifGuildInfo> briefs;
    for (const auto& sketch : kGuildSketches) briefs.push_back(MadeUpGuild(sketch).mine_guild());
    return briefs;
}

} // namespace server
