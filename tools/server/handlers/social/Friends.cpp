/*
 * Answers the client's requests about friends: asking, agreeing, refusing, removing, blocking,
 * daily gifts, suggestions and the brief card of a player. The state is one message per player,
 * S2CNotifyFriendInit, whose friends, checks and blacks lists share one entry type and whose two
 * counters limit the gifts of a day. Friends gained or lost on request go through Befriend and
 * Unfriend, which change the list and tell the client together. Other people come from a made-up
 * list, so nobody on the far side has to respond. kFriends ties the handlers and the daily reset
 * to the server.
 */
#include "proto/assist.pb.h"
#include "proto/friends.pb.h"
#include "proto/sand_table.pb.h"
#include "server/Handler.h"
#include "server/services/People.h"
#include "tables/cards/Card.h"
#include "tables/missions/SandTable.h"
#include "tables/roles/Role.h"
#include "tables/system/Player.h"

namespace server {
namespace {

constexpr auto kUidOfFriend = &pb::MsgFriendInfo::uid;
constexpr int kPointsPerGift = 10, kSuggestedPlayers = 5, kLentCards = 4;

pb::S2CNotifyFriendInit& FriendLists(Player& player) { return player.Get<pb::S2CNotifyFriendInit>(); }

// Points into the stored list, so what a caller sets on the entry stays; null means that the uid
// is no friend.
pb::MsgFriendInfo* FindFriend(Player& player, std::int64_t uid) {
    return Find(FriendLists(player).mutable_friends(), kUidOfFriend, uid);
}

bool HasAsked(Player& player, std::int64_t uid) {
    return Find(FriendLists(player).mutable_checks(), kUidOfFriend, uid);
}

bool IsBlocked(Player& player, std::int64_t uid) {
    return Find(FriendLists(player).mutable_blacks(), kUidOfFriend, uid);
}

// --- Becoming friends ------------------------------------------------------------------------------------------------

/// Refuses with the code when the list is full.
void Befriend(Player& player, const Person& person, int full) {
    // Tested before the entry is added, so the list may reach the limit exactly: if that is 50,
    // the 50th friend is taken and the 51st refused.
    Require(FriendLists(player).friends_size() < Setting("DEFAULT_FRIEND_MAX_SIZE"), full);
    auto& entry = Describe(person, FriendLists(player).add_friends());
    // Lets a gift go to the new friend on the same day. It is set before the copy below, so the
    // client learns of it too.
    entry.set_send(true);
    *player.PushAfter<pb::S2CNotifyAddFriend>().mutable_info() = entry;
    Report(player, pb::FRIEND_ADD_HISTORY);
}

// Sends the notice whether or not an entry was there, so callers first make sure that the uid is a
// friend.
void Unfriend(Player& player, std::int64_t uid) {
    Erase(FriendLists(player).mutable_friends(), kUidOfFriend, uid);
    player.Push<pb::S2CNotifyDeleteFriend>().set_uid(uid);
}

/// A made-up player accepts at once.
void ApplyAddFriend(Player& player, const pb::ReqApplyAddFriend& request, pb::ResApplyAddFriend& response) {
    const auto uid = request.uid();
    Require(uid != Profile(player).player_id(), response.CANNOUT_ADD_SELF);
    const auto& person = Need(FindPerson(uid), response.PLAYER_NOT_EXSIT);
    Require(!IsBlocked(player, uid), response.PLAYER_IN_BLACK_LIST);
    Require(!FindFriend(player, uid), response.PLAYER_IS_YOUR_FRIEND);
    // Someone waiting in checks has to be answered through AgreeAddFriend, which clears the
    // request; befriending here would leave the uid in both lists.
    Require(!HasAsked(player, uid), response.PLAYER_IN_CHECK_LIST);
    Befriend(player, person, response.YOU_FRIEND_LIST_FULL);
    response.set_uid(uid);
}

void AgreeAddFriend(Player& player, const pb::ReqAgreeAddFriend& request, pb::ResAgreeAddFriend& response) {
    const auto& person = Need(FindPerson(request.uid()), response.PLAYER_NOT_EXSIT);
    Require(HasAsked(player, person.id), response.PLAYER_NOT_IN_CHECKS);
    // AddBlackList leaves checks alone, so a request can still stand while its sender is blocked.
    // It can't be agreed to until the block is lifted.
    Require(!IsBlocked(player, person.id), response.PLAYER_IN_BLACK_LIST);
    Erase(FriendLists(player).mutable_checks(), kUidOfFriend, person.id);
    Befriend(player, person, response.YOU_FRIEND_LIST_FULL);
    response.set_uid(person.id);
}

void RefuseAddFriend(Player& player, const pb::ReqRefuseAddFriend& request, pb::ResRefuseAddFriend& response) {
    Erase(FriendLists(player).mutable_checks(), kUidOfFriend, request.uid());
    response.set_uid(request.uid());
}

void DeleteFriend(Player& player, const pb::ReqDeleteFriend& request, pb::ResDeleteFriend& response) {
    Need(FindFriend(player, request.uid()), response.PLAYER_NOT_FRIEND);
    Unfriend(player, request.uid());
}

void FlushFriendList(Player& player, const pb::ReqFlushFriendList&, pb::ResFlushFriendList& response) {
    *response.mutable_brief() = FriendLists(player).friends();
}

void AddBlackList(Player& player, const pb::ReqAddBlackList& request, pb::ResAddBlackList& response) {
    constexpr int kUnknownPlayer = 1; // the message has no code of its own for this
    const auto& person = Need(FindPerson(request.uid()), kUnknownPlayer);
    auto& lists = FriendLists(player);
    if (FindFriend(player, person.id)) Unfriend(player, person.id);
    // Dropping an earlier entry keeps one per uid when the same person is blocked twice.
    Erase(lists.mutable_blacks(), kUidOfFriend, person.id);
    *response.mutable_info() = Describe(person, lists.add_blacks());
}

void DeleteBlackList(Player& player, const pb::ReqDeleteBlackList& request, pb::ResDeleteBlackList& response) {
    Require(IsBlocked(player, request.uid()), response.PLAYER_NOT_IN_BLACK_LIST);
    Erase(FriendLists(player).mutable_blacks(), kUidOfFriend, request.uid());
    response.set_uid(request.uid());
}

// --- Gifts -----------------------------------------------------------------------------------------------------------

void SendFriendGift(Player& player, const pb::ReqSendFriendGift& request, pb::ResSendFriendGift& response) {
    // Counts the whole request in advance: if the limit is 10 and 8 gifts are gone, naming two
    // friends passes and naming three is refused.
    const int count = FriendLists(player).send_count() + request.uid_size();
    Require(!request.uid().empty(), response.PLEASE_TRANSFER_PLAYER);
    Require(count <= Setting("DEFAULT_FRIEND_SEND_MAX_COUNT"), response.SEND_COUNT_MAX);
    for (const auto uid : request.uid()) {
        auto& entry = Need(FindFriend(player, uid), response.PLAYER_NOT_FRIEND);
        // The flag means that this friend can still be sent a gift today. Clearing it inside the
        // loop makes a uid that is named twice fail at its second turn.
        Require(entry.send(), response.PLAYER_IS_SEND);
        entry.set_send(false);
    }
    FriendLists(player).set_send_count(count);
    response.set_send_count(count);
    *response.mutable_uid() = request.uid();
}

void ReceiveFriendGift(Player& player, const pb::ReqReceiveFriendGift& request, pb::ResReceiveFriendGift& response) {
    const int count = FriendLists(player).recevied_count() + request.uid_size();
    Require(!request.uid().empty(), response.PLEASE_TRANSFER_PLAYER);
    Require(count <= Setting("DEFAULT_FRIEND_RECEIVED_MAX_COUNT"), response.RECIVED_MAX);
    for (const auto uid : request.uid()) {
        auto& entry = Need(FindFriend(player, uid), response.PLAYER_NOT_FRIEND);
        // Here the flag means that a gift is waiting; clearing it takes the gift, so the same one
        // can't be paid twice.
        Require(entry.recieved(), response.HAS_NONE_GIFT);
        entry.set_recieved(false);
    }
    GrantAndShow(player, Currency(pb::SPECIAL_FRIEND_POINTS, kPointsPerGift * request.uid_size()));
    FriendLists(player).set_recevied_count(count);
    response.set_recevied_count(count);
    *response.mutable_uid() = request.uid();
}

/// Every other friend sends a gift each day.
void RenewFriendGifts(Player& player) {
    auto& lists = FriendLists(player);
    // The counters and the flags have to start the day together: a flag left over from yesterday
    // would bar a friend although the count is back at zero.
    lists.set_send_count(0);
    lists.set_recevied_count(0);
    for (auto& entry : *lists.mutable_friends()) {
        entry.set_send(true);
        // The parity of the uid decides, so the same friends send each day: 1003 does, 1004
        // doesn't. A gift left untaken doesn't pile up.
        entry.set_recieved(entry.uid() % 2 == 1);
    }
}

// --- Finding players -------------------------------------------------------------------------------------------------

void SuggestPlayers(Player& player, const pb::ReqFriendSearchPlayers& request, pb::ResFriendSearchPlayers& response) {
    const auto& people = MadeUpPeople();
    auto& start = player.Counter("friends.suggestions");
    // The counter belongs to the player and outlasts the request. Without a flush the start stays
    // where it was, and the same people come up while the lists are unchanged.
    if (request.flush()) start += kSuggestedPlayers;
    for (size_t i = 0; i < people.size() && response.brief_size() < kSuggestedPlayers; ++i) {
        // The index wraps and i ends after one round, so nobody comes up twice: with 12 people and
        // a start of 10 the order is 10, 11, 0, 1. Fewer than five are returned when too few
        // strangers are left.
        const auto& person = people[(start + i) % people.size()];
        if (!FindFriend(player, person.id) && !HasAsked(player, person.id) && !IsBlocked(player, person.id))
            Describe(person, response.add_brief());
    }
}

void SelectPlayer(Player&, const pb::ReqFriendSelectPlayer& request, pb::ResFriendSelectPlayer& response) {
    const auto found = std::ranges::find_if(MadeUpPeople(), [&](const Person& person) {
        return person.name == request.info() || std::to_string(person.id) == request.info();
    });
    Require(found != MadeUpPeople().end(), response.PLAYER_NOT_EXSIT);
    Describe(*found, response.mutable_brief());
}

/// How far a player has come on the chapter map.
struct Journey {
    int stars = 0, lastMission = 0;
};

void TellJourneys(const Journey& normal, const Journey& difficult, pb::MsgPlayerBriefInfo& card) {
    card.set_normal_star(normal.stars);
    card.set_normal_progress(normal.lastMission);
    card.set_difficulty_star(difficult.stars);
    card.set_difficulty_progress(difficult.lastMission);
}

// Walks the table rather than the player's records, so lastMission is the finished mission
// furthest along in table order, even past a gap: 3 stars on the first row, an unfinished second
// and 2 stars on the third give 5 stars and the third row's ID.
Journey OwnJourney(Player& player, pb::MissionDifficultyType difficulty) {
    auto* missions = player.Get<pb::S2CNotifySandTableInit>().mutable_missions();
    Journey journey;
    for (const auto* row : SandTableMissionCSVData::Instance().GetMissionDataInfo(difficulty)) {
        const auto* mission = Find(missions, &pb::MsgSandTableMission::mission_id, row->ID);
        if (!mission || mission->status() != pb::MISSION_STATUS_FINISH) continue;
        journey.stars += mission->star();
        journey.lastMission = row->ID;
    }
    return journey;
}

void DescribeSelf(Player& player, pb::MsgPlayerBriefInfo& card) {
    Describe(PersonOf(player), &card);
    for (const auto uid : player.Get<pb::S2CNotifyAssistFightInit>().card_uid()) {
        const auto* owned = FindCard(player, uid);
        if (!owned) continue;
        auto& lent = *card.add_cards();
        lent.set_card_id(owned->def_id());
        lent.set_level(owned->level());
        lent.set_skin_id(FindLiking(player, owned->def_id())->card_skin_id());
    }
    TellJourneys(OwnJourney(player, pb::MISSION_DIFF_NORMAL), OwnJourney(player, pb::MISSION_DIFF_DIFFICULT), card);
    card.set_role_num(Roles(player).role_size());
    // Counts kinds, not copies: a liking entry marks a kind as met, however many cards of it are
    // in the box.
    const auto hasMet = [&](const auto* kind) { return FindLiking(player, kind->TmplID) != nullptr; };
    card.set_card_num(static_cast<int>(std::ranges::count_if(CardCSVData::Instance().GetNomalCard(), hasMet)));
    *card.mutable_badge() = Profile(player).badges();
}

/// The journey of a made-up player after passing so many missions.
Journey MadeUpJourney(pb::MissionDifficultyType difficulty, int passed) {
    const auto& missions = SandTableMissionCSVData::Instance().GetMissionDataInfo(difficulty);
    // Callers may pass a negative number or one beyond the table; the clamp keeps the index below
    // within bounds.
    passed = std::clamp(passed, 0, static_cast<int>(missions.size()));
    // Two and a half stars a mission, cut to a whole number, so 3 missions give 7. With none
    // passed, the last mission is 0.
    return {passed * 5 / 2, passed > 0 ? missions[passed - 1]->ID : 0};
}

/// What the card of a made-up player tells follows from the level.
void FriendBriefInfo(Player& player, const pb::ReqFriendBriefInfo& request, pb::ResFriendBriefInfo& response) {
    if (request.uid() == Profile(player).player_id()) return DescribeSelf(player, *response.mutable_brief());
    const auto& person = Need(FindPerson(request.uid()), response.PLAYER_NOT_EXSIT);
    auto& card = Describe(WithPresentGuild(player, person), response.mutable_brief());
    for (const auto& member : person.team.members) {
        if (card.cards_size() == kLentCards) break;
        auto& lent = *card.add_cards();
        lent.set_card_id(member.card.def_id());
        lent.set_level(member.card.level());
    }
    // Level 30 makes 15 normal missions and 10 difficult ones. At low levels the second number
    // turns negative, which MadeUpJourney counts as none.
    TellJourneys(MadeUpJourney(pb::MISSION_DIFF_NORMAL, person.level / 2),
                 MadeUpJourney(pb::MISSION_DIFF_DIFFICULT, (person.level - 10) / 2), card);
    card.set_role_num(std::min(1 + person.level / 8, static_cast<int>(Rows<RoleCSVData>().size())));
    card.set_card_num(static_cast<int>(person.team.members.size()) + person.level / 2);
    for (const auto& badge : Rows<BadgeCSVData>())
        if (card.badge_size() < person.level / 8) card.add_badge(badge.ID);
}

// --- Setting up ------------------------------------------------------------------------------------------------------

/// Five friends, two who ask to be, and one who is blocked.
void MakeFriends(Player& player) {
    auto& lists = FriendLists(player);
    const auto& people = MadeUpPeople();
    // This needs at least ten people: at() throws beyond the end, and with nine the blocked one
    // would also be among those who ask.
    for (const size_t index : {0, 1, 2, 5, 6}) Describe(people.at(index), lists.add_friends());
    for (const size_t index : {7, 8}) Describe(people.at(index), lists.add_checks());
    Describe(people.back(), lists.add_blacks());
    // Comes last because it sets the gift flags on the friends just added.
    RenewFriendGifts(player);
}

const Feature kFriends([](Rules& rules) {
    rules.Newcomer(RenewFriendGifts);
    rules.Veteran(MakeFriends);
    rules.NewDay(RenewFriendGifts);
    rules.Answer(ApplyAddFriend);
    rules.Answer(AgreeAddFriend);
    rules.Answer(RefuseAddFriend);
    rules.Answer(DeleteFriend);
    rules.Answer(FlushFriendList);
    rules.Answer(AddBlackList);
    rules.Answer(DeleteBlackList);
    rules.Answer(SendFriendGift);
    rules.Answer(ReceiveFriendGift);
    rules.Answer(SuggestPlayers);
    rules.Answer(SelectPlayer);
    rules.Answer(FriendBriefInfo);
});

} // namespace
} // namespace server
