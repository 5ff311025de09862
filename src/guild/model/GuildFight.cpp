// The guild fight of GuildManager.
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "framework/util/MiscUtil.h"
#include "guild/model/GuildManager.h"

namespace game {
namespace {

using RepeatedIds = google::protobuf::RepeatedField<std::int64_t>;
constexpr auto kFortMission = &pb::MsgGuildFort::mission_id;

bool ListsPlayer(const auto& ids, std::int64_t playerId) { return std::ranges::count(ids, playerId) > 0; }

// Removes every occurrence of the id; a list without it stays as it is.
void ErasePlayer(RepeatedIds& ids, std::int64_t playerId) {
    ids.erase(std::remove(ids.begin(), ids.end(), playerId), ids.end());
}

} // namespace

// Starts from the sign-ups and drops everyone who is placed in a fort: sign-ups 7, 8, 9 with 8 in
// a fort give 7, 9. The order of the sign-ups is kept, so the result is sorted by score once
// ResGuildFightInnerRank has sorted them.
GuildManager::PlayerIds GuildManager::UnAllocationPlayers() const {
    PlayerIds free = fight_.data ? MiscUtil::AsList(fight_.data->signups()) : PlayerIds();
    std::erase_if(free, [this](std::int64_t id) { return GetMissionIdByAllocPeopleId(id) != -1; });
    return free;
}

// The list is empty both for a fort without players and for an unknown mission.
GuildManager::PlayerIds GuildManager::GetFortAllocationInfoByMissionId(int missionId) const {
    const auto* fort = fight_.data ? FindById(fight_.data->fort(), missionId, kFortMission) : nullptr;
    return fort ? MiscUtil::AsList(fort->dispatchs()) : PlayerIds();
}

// Returns the first fort that lists the player, or -1 for none, which UnAllocationPlayers tests
// for.
int GuildManager::GetMissionIdByAllocPeopleId(std::int64_t playerId) const {
    if (!fight_.data) return -1;
    for (const auto& fort : fight_.data->fort())
        if (ListsPlayer(fort.dispatchs(), playerId)) return fort.mission_id();
    return -1;
}

GuildManager::PlayerIds GuildManager::SortedByScore(const PlayerIds& playerIds) const {
    // Whether the player is a member, his score and his damage.
    std::map<std::int64_t, std::tuple<bool, int, int>> standings;
    for (const auto& member : players_) standings[member.player_id()] = {true, member.score(), member.hurt()};
    // Ids that belong to no member get {false, 0, 0}; existing entries are left alone. Without
    // this step, at() below would throw for such ids.
    for (const auto id : playerIds) standings.try_emplace(id);

    auto sorted = playerIds;
    // Tuples compare from left to right, so members come before others, then the higher score,
    // then the higher damage: {true, 50, 30} precedes {true, 50, 10}, and {true, 0, 0} precedes
    // {false, 0, 0}. Equal players keep their order.
    std::ranges::stable_sort(sorted, std::greater(), [&](std::int64_t id) { return standings.at(id); });
    return sorted;
}

const GuildFightPlayerRankData* GuildManager::FortRanks(int missionId) const {
    const auto found = fight_.fortRanks.find(missionId);
    return found == fight_.fortRanks.end() ? nullptr : &found->second;
}

// Drops the pages of the forts, which would otherwise go on being merged. The guild ranking and
// the member scores stay readable but count as old.
void GuildManager::LeaveFightRankings() {
    fight_.fortRanks.clear();
    fight_.fresh.Expire();
}

// Also false while the ranking of the guilds has not been fetched.
bool GuildManager::GuildFightOutRanksContains() const {
    return guild_ && fight_.guildRanks && FindById(*fight_.guildRanks, guild_->uid(), &pb::MsgGuildFightRank::guild_id);
}

void GuildManager::S2CNotifyGuildFightUnlock() {
    if (!fight_.data) return;
    fight_.data->set_unlock_time(-1);
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_OPEN);
}

void GuildManager::S2CNotifyGuildFightStatus(const pb::S2CNotifyGuildFightStatus& change) {
    if (!fight_.data) return;
    auto& data = *fight_.data;
    // This step from one status to the other begins a new round, so placements, sign-ups and
    // results of the last one go. The test needs the old status and must come before
    // set_fight_status.
    if (data.fight_status() == pb::GUILD_FIGHT_BLANCE && change.status() == pb::GUILD_FIGHT_SIGN_UP) {
        for (int i = 0; i < data.fort_size(); ++i) {
            data.mutable_fort(i)->clear_dispatchs();
            // Mission ids are assigned by position. With 3 forts and 2 ids, the third fort keeps
            // its id.
            if (i < change.mission_ids_size()) data.mutable_fort(i)->set_mission_id(change.mission_ids(i));
        }
        *data.mutable_signups() = change.signups();
        fight_.guildRanks.reset();
        fight_.fortRanks.clear();
        for (auto& member : players_) {
            member.clear_hurt();
            member.clear_score();
        }
    }
    // Every status change makes the rankings old, even when no new round begins.
    fight_.fresh.Expire();
    data.set_fight_status(change.status());
    data.set_time(change.time());
    data.set_left_fight_count(change.left_fight_count());
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_STATUS_CHANGE);
}

// Posts no event; the new count is seen at the next read.
void GuildManager::S2CNotifyGuiltFightLeftCount(const pb::S2CNotifyGuiltFightLeftCount& change) {
    if (fight_.data) fight_.data->set_left_fight_count(change.left_fight_count());
}

void GuildManager::S2CNotifyGuildPlayerSignUp(const pb::S2CNotifyGuildPlayerSignUp& signUp) {
    if (!fight_.data) return;
    // A repeated message must not list the player twice, but its event is posted all the same.
    if (!ListsPlayer(fight_.data->signups(), signUp.player_id())) fight_.data->add_signups(signUp.player_id());
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_SIGNUP_SUCC);
}

void GuildManager::S2CNotifyDipatchChange(const pb::S2CNotifyDipatchChange& change) {
    if (!fight_.data) return;
    // Each named fort gets its whole list replaced, and the others keep theirs. A player who moves
    // leaves his old fort only if the message holds that fort too.
    for (const auto& dispatch : change.dispatch())
        if (auto* fort = FindFort(dispatch.mission_id())) *fort->mutable_dispatchs() = dispatch.dispatchs();
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_FORT_ALLOCATION_CHANGE);
}

void GuildManager::S2CNotifyRemoveDispatchPlayer(const pb::S2CNotifyRemoveDispatchPlayer& removed) {
    if (!fight_.data) return;
    // The sign-up stays, so the player turns up in UnAllocationPlayers again.
    if (auto* fort = FindFort(removed.mission_id())) ErasePlayer(*fort->mutable_dispatchs(), removed.player_id());
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_REMOVE_PEOPLE_FROM_FORT);
}

void GuildManager::ResGuildFightInnerRank(const pb::ResGuildFightInnerRank& answer) {
    if (!fight_.data) return;
    for (const auto& rank : answer.ranks()) {
        if (auto* member = FindPlayer(rank.player_id())) {
            member->set_hurt(rank.hurt());
            member->set_score(rank.score());
        } else {
            log::Error("The guild's ranking lists player {}, who is no member", rank.player_id());
        }
    }
    // Must follow the loop, since SortedByScore reads the scores just stored in players_. Members
    // that the answer leaves out keep their former values.
    const auto sorted = SortedByScore(MiscUtil::AsList(fight_.data->signups()));
    fight_.data->mutable_signups()->Assign(sorted.begin(), sorted.end());
    fight_.fresh.Answered(kMemberRanking);
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_RECV_FORT_INNER_RANK);
}

void GuildManager::ResGuildFightPlayerRank(const pb::ResGuildFightPlayerRank& answer) {
    MergeFortRanks(answer.mission_id(), answer.page(), answer.ranks()).MaxPage = answer.total();
    // Pages count from 1, and only the first one renews the ranking; loading further pages does
    // not make it fresh. Mission ids share fight_.fresh with kMemberRanking and kGuildRanking, so
    // the keys must not collide.
    if (answer.page() == 1) fight_.fresh.Answered(answer.mission_id());
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_RECV_FORT_PLAYER_RANK);
}

void GuildManager::ResPlayerRankLocate(const pb::ResPlayerRankLocate& answer) {
    // This answer brings one page and no total, so MaxPage keeps its value and the ranking does
    // not become fresh.
    MergeFortRanks(answer.mission_id(), answer.page(), answer.ranks());
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_RECV_FORT_LOCATION);
}

void GuildManager::ResGuildFightRank(const pb::ResGuildFightRank& answer) {
    fight_.guildRanks = MiscUtil::AsList(answer.ranks());
    fight_.fresh.Answered(kGuildRanking);
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_RECV_OUT_RANK);
}

void GuildManager::ResGuildFightHistory(const pb::ResGuildFightHistory& answer) {
    fight_.history = MiscUtil::AsList(answer.history());
    EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_FORT_HISTORY);
}

// Replaces the fight's own data but leaves the fetched rankings in place, marked as old, so that
// they stay visible after a reconnect.
void GuildManager::InitGuildFight(const pb::MsgMineGuildInfo& mine) {
    fight_.data = mine.has_fight() ? std::optional(mine.fight()) : std::nullopt;
    fight_.fresh.Expire();
}

// Callers must have checked fight_.data. Returns null for an unknown mission.
pb::MsgGuildFort* GuildManager::FindFort(int missionId) {
    return FindById(*fight_.data->mutable_fort(), missionId, kFortMission);
}

// Takes the player out of the sign-ups and all forts, so that neither list names someone who has
// left the guild.
void GuildManager::RemoveFromFight(std::int64_t playerId) {
    if (!fight_.data) return;
    ErasePlayer(*fight_.data->mutable_signups(), playerId);
    for (auto& fort : *fight_.data->mutable_fort()) ErasePlayer(*fort.mutable_dispatchs(), playerId);
}

// Creates the entry of the fort on its first page and adds later pages to it. Returns a reference
// so that the caller can set MaxPage.
GuildFightPlayerRankData& GuildManager::MergeFortRanks(
    int missionId, int page, const google::protobuf::RepeatedPtrField<pb::MsgGuildFightPlayerRank>& ranks) {
    auto& data = fight_.fortRanks[missionId];
    data.MissionId = missionId;
    data.CurrPage = page;
    // Ranks shift between requests, so a player may come again on another page. His entry is
    // replaced: 100 damage from page 1 and 300 from page 2 leave one entry with 300, which the
    // sort then moves up.
    for (const auto& rank : ranks) PutById(data.Ranks, rank, &pb::MsgGuildFightPlayerRank::player_id);
    std::ranges::stable_sort(data.Ranks, std::greater(), &pb::MsgGuildFightPlayerRank::hurt);
    return data;
}

} // namespace game
