/*
 * Sends the player's guild requests to the server and routes the answers and pushes that come
 * back, for the most part into GuildManager. A request changes no guild data by itself: an
 * accepted one often brings just a toast or an event, while the new state comes in a separate
 * push. Two requests also keep an id in a field, because the handler of the answer needs it later.
 * Refusals are matched with text keys by the tables given at registration. Regist has to run
 * before an answer can be handled.
 */
#include "guild/model/GuildRequestDispatcher.h"

#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "guild/model/GuildManager.h"
#include "roles/model/GroupManager.h"

namespace game {
namespace {

// Nothing refers to this constant. It exists for its construction, which hands over the call that
// joins this dispatcher at the place DispatcherOrder::Guild.
const AtStart kJoinGuild([] { GuildRequestDispatcher::Join(DispatcherOrder::Guild); });

/// Both answers about joining have this refusal, whose text tells how long the player must still wait.
template <class M>
void ToastTimeUntilJoining(const M& answer) {
    // The handlers that call this also receive other results, including success, and those must
    // not show a waiting time. The enumerator is looked up in M, so a message type without
    // CANNOUT_ENTER_GUILD_TIME does not compile here.
    if (answer.result() != M::CANNOUT_ENTER_GUILD_TIME) return;
    // The end of the wait is read from GuildManager and not from the answer, so the text is as
    // current as the time stored there.
    Toast("UI_GUILD_LEAVE_GUILD_TIME_LEFT", MiscUtil::timeLeft(GuildManager::Instance().WidthdrawEndTime()));
}

} // namespace

void GuildRequestDispatcher::Regist() {
    RegistJoining();
    RegistMembership();
    RegistDonationsAndChat();
    RegistFight();
}

// No argument is checked here, so a bad one costs a round trip: a name that is too long, for
// example, comes back as result 8 and is matched with GUILD_NAME_TOO_LONG in RegistJoining.
void GuildRequestDispatcher::ReqCreateGuild(const std::string& name, const std::string& desc, int flag, int mark,
                                            bool examine) {
    Send<pb::ReqCreateGuild>([&](auto& m) {
        m.set_name(name);
        m.set_desc(desc);
        m.set_flag(flag);
        m.set_mark(mark);
        m.set_examine(examine);
    });
}

void GuildRequestDispatcher::ReqFlushGuildList() { Send<pb::ReqFlushGuildList>(); }

// The search text travels in the field uid, which is a string in this message, unlike the numeric
// uid of the requests to join. The result replaces what FreshGuilds() returns.
void GuildRequestDispatcher::ReqGuildSelect(const std::string& content) {
    Send<pb::ReqGuildSelect>([&](auto& m) { m.set_uid(content); });
}

void GuildRequestDispatcher::ReqEnterGuild(std::int64_t uid) {
    Send<pb::ReqEnterGuild>([&](auto& m) { m.set_uid(uid); });
}

// Joins without an application. A guild that demands one refuses with result 3, GUILD_NEED_APPLY,
// and the player then has to go through ReqEnterGuild.
void GuildRequestDispatcher::ReqDirectEnterGuild(std::int64_t uid) {
    Send<pb::ReqDirectEnterGuild>([&](auto& m) { m.set_uid(uid); });
}

void GuildRequestDispatcher::ReqCancleApplyGuild(std::int64_t uid) {
    Send<pb::ReqCancleApplyGuild>([&](auto& m) { m.set_uid(uid); });
}

void GuildRequestDispatcher::ReqWithdrawGuild() { Send<pb::ReqWithdrawGuild>(); }

// A name or description without a value stays unset in the message, whereas an empty string is
// sent as a value. The flag, the mark and the examine setting go with each edit, so a caller who
// means to keep them passes the present ones.
void GuildRequestDispatcher::ReqEditGuild(const std::optional<std::string>& name,
                                          const std::optional<std::string>& desc, int flag, int mark, bool examine) {
    Send<pb::ReqEditGuild>([&](auto& m) {
        if (name) m.set_name(*name);
        if (desc) m.set_desc(*desc);
        m.set_flag(flag);
        m.set_mark(mark);
        m.set_examine(examine);
    });
}

void GuildRequestDispatcher::ReqGuildAnnounceEdit(const std::string& announce) {
    Send<pb::ReqGuildAnnounceEdit>([&](auto& m) { m.set_announce(announce); });
}

void GuildRequestDispatcher::ReqAgreeEnterGuild(std::int64_t playerId) {
    Send<pb::ReqAgreeEnterGuild>([&](auto& m) { m.set_player_id(playerId); });
}

void GuildRequestDispatcher::ReqRefuseEnterGuild(std::int64_t playerId) {
    Send<pb::ReqRefuseEnterGuild>([&](auto& m) { m.set_player_id(playerId); });
}

void GuildRequestDispatcher::ReqSetGuildPlayerAccess(std::int64_t playerId, pb::GuildAccess access) {
    Send<pb::ReqSetGuildPlayerAccess>([&](auto& m) {
        m.set_player_id(playerId);
        m.set_access(access);
    });
}

void GuildRequestDispatcher::ReqKickGuildPlayer(std::int64_t playerId) {
    Send<pb::ReqKickGuildPlayer>([&](auto& m) { m.set_player_id(playerId); });
}

void GuildRequestDispatcher::ReqTransferLeaderAccess(std::int64_t playerId) {
    Send<pb::ReqTransferLeaderAccess>([&](auto& m) { m.set_player_id(playerId); });
}

void GuildRequestDispatcher::ReqGuildDismiss() { Send<pb::ReqGuildDismiss>(); }

void GuildRequestDispatcher::ReqFlushGuildPlayers() { Send<pb::ReqFlushGuildPlayers>(); }

void GuildRequestDispatcher::ReqApplyDonateItem(int itemId) {
    Send<pb::ReqApplyDonateItem>([&](auto& m) { m.set_item_id(itemId); });
}

void GuildRequestDispatcher::ReqDonateItem(std::int64_t donationId, int num) {
    Send<pb::ReqDonateItem>([&](auto& m) {
        m.set_donation_id(donationId);
        m.set_num(num);
    });
}

void GuildRequestDispatcher::ReqReceiveDonationReward(std::int64_t donationId) {
    // The handler of the answer takes the id from this field and only the count from the message,
    // so the field has to be set before the request leaves. It holds one id, that of the latest
    // call.
    donationId_ = donationId;
    Send<pb::ReqReceiveDonationReward>([&](auto& m) { m.set_donation_id(donationId); });
}

void GuildRequestDispatcher::ReqGuildHistoryChat() {
    // Once the log has its history, a further call sends nothing, so a page can call this whenever
    // it opens.
    if (GuildManager::Instance().Chat().HasHistory()) return;
    Send<pb::ReqGuildHistoryChat>();
}

void GuildRequestDispatcher::ReqGuildFightSignUp() { Send<pb::ReqGuildFightSignUp>(); }

void GuildRequestDispatcher::ReqSetDispatch(int missionId, const std::vector<std::int64_t>& playerIds) {
    Send<pb::ReqSetDispatch>([&](auto& m) {
        m.set_mission_id(missionId);
        // The whole list goes into one message, in the order given. An empty list still sends the
        // message, with the mission and no players.
        m.mutable_player_id()->Add(playerIds.begin(), playerIds.end());
    });
}

void GuildRequestDispatcher::ReqRemoveDipatchPlayer(int missionId, std::int64_t playerId) {
    Send<pb::ReqRemoveDipatchPlayer>([&](auto& m) {
        m.set_mission_id(missionId);
        m.set_player_id(playerId);
    });
}

void GuildRequestDispatcher::ReqEnterGuildFight(int missionId, int groupId, int index, int position) {
    // Kept for OnFightEntered, which stores the group locally once the server has let the player
    // in. The answer handler gets no group from the message.
    groupId_ = groupId;
    Send<pb::ReqEnterGuildFight>([&](auto& m) {
        m.set_mission_id(missionId);
        m.set_group_id(groupId);
        m.set_index(index);
        m.set_position(position);
    });
}

void GuildRequestDispatcher::ReqGuildFightHistory() { Send<pb::ReqGuildFightHistory>(); }

void GuildRequestDispatcher::ReqGuildFightInnerRank() { Send<pb::ReqGuildFightInnerRank>(); }

void GuildRequestDispatcher::ReqGuildFightRank() { Send<pb::ReqGuildFightRank>(); }

// Asks for a single page, so a caller who wants the whole ranking goes on page by page.
// FortRanks() tells with CurrPage and MaxPage how far it has come.
void GuildRequestDispatcher::ReqGuildFightPlayerRank(int missionId, int page) {
    Send<pb::ReqGuildFightPlayerRank>([&](auto& m) {
        m.set_mission_id(missionId);
        m.set_page(page);
    });
}

void GuildRequestDispatcher::ReqPlayerRankLocate(int missionId) {
    Send<pb::ReqPlayerRankLocate>([&](auto& m) { m.set_mission_id(missionId); });
}

void GuildRequestDispatcher::RegistJoining() {
    Push<pb::S2CNotifyGuildInfoInit>(&GuildManager::InitGuildInfo);
    // The founder's guild comes inside the answer, while a player who joins gets it with
    // S2CNotifyPlayerGuildEnter. Both end in EnterGuild, so the same state is built either way;
    // only the field that holds the guild differs.
    Answer<pb::ResCreateGuild>([](const auto& m) { GuildManager::Instance().EnterGuild(m.guild()); },
                               {{1, "DIAMOND_NOT_ENOUGH"},
                                {2, "GUILD_CANNOUT_CREATE_GUILD"},
                                {3, "GUILD_NAME_INVALID"},
                                {4, "GUILD_DESC_INVALID"},
                                {5, "GUILD_FLAG_CONF_NOT_EXSIT"},
                                {6, "GUILD_MARK_CONF_NOT_EXSIT"},
                                {7, "GUILD_NAME_EXSIT"},
                                {8, "GUILD_NAME_TOO_LONG"},
                                {9, "GUILD_DESC_TOO_LONG"}});
    // AnyAnswer also passes on answers that are no success, so a handler registered with it must
    // look at the result itself where that matters, as the one for ResEnterGuild does below.
    AnyAnswer<pb::ResFlushGuildList>(&GuildManager::FlushGuildList);
    AnyAnswer<pb::ResGuildSelect>(&GuildManager::FlushSelectGuild);
    // Success here means that the application was accepted for consideration, not that the player
    // is a member. Of the refusals, this handler treats only the waiting time, whose text needs a
    // computed value; the fixed texts are in the table.
    const auto applied = [](const pb::ResEnterGuild& m) {
        m.result() == pb::ResEnterGuild::SUCCESS ? GuildManager::Instance().ApplyEnterGuild(m)
                                                 : ToastTimeUntilJoining(m);
    };
    // The numbers belong to this one message type, so tables can't be shared or copied:
    // GUILD_YOU_IN_GUILD is 3 here and 4 for ResDirectEnterGuild, where 3 is GUILD_NEED_APPLY.
    AnyAnswer<pb::ResEnterGuild>(applied, {{1, "GUILD_NOT_EXSIT"},
                                           {2, "GUILD_PLAYER_NUM_MAX"},
                                           {3, "GUILD_YOU_IN_GUILD"},
                                           {4, "GUILD_YOU_IS_IN_APPLY_LIST"},
                                           {6, "GUILD_APPLY_MAX"}});
    // On success the handler returns without doing anything. The player enters the guild when
    // S2CNotifyPlayerGuildEnter calls EnterGuild.
    AnyAnswer<pb::ResDirectEnterGuild>(
        &ToastTimeUntilJoining<pb::ResDirectEnterGuild>,
        {{1, "GUILD_NOT_EXSIT"}, {2, "GUILD_PLAYER_NUM_MAX"}, {3, "GUILD_NEED_APPLY"}, {4, "GUILD_YOU_IN_GUILD"}});
    // A successful answer needs no handler, since the guild leaves ApplyGuilds() through the push
    // registered next.
    Answer<pb::ResCancleApplyGuild>();
    Push<pb::S2CNotifyRemoveApplyGuildList>(&GuildManager::NotifyRemoveApplyGuildList);
    Push<pb::S2CNotifyPlayerGuildEnter>([](const auto& m) { GuildManager::Instance().EnterGuild(m.mine()); });
    // Leaving is handled from the answer itself, which Withdraw receives whole. Result 7 is the
    // refusal during a guild fight, as it is for dismissing the guild and for kicking a member.
    Answer<pb::ResWithdrawGuild>(&GuildManager::Withdraw, {{2, "GUILD_YOU_NOT_IN_GUILD"},
                                                           {3, "GUILD_LEADER_CANNOUT_WITHDRAW_GUILD"},
                                                           {7, "GUILD_FIGHTING_CANNOUT_WITHDRAW"}});
    // Only refusals are dealt with here. The local guild data are dropped when
    // S2CNotifyGuildDismiss arrives, so a refused request leaves them as they were.
    Answer<pb::ResGuildDismiss>(
        {{3, "GUILD_ACCESS_NOT_ERROR"}, {4, "GUILD_YOU_NOT_IN_GUILD"}, {7, "GUILD_FIGHTING_CANNOUT_DISMISS"}});
    Push<pb::S2CNotifyGuildDismiss>(&GuildManager::NotifyGuildDismiss);
    Push<pb::S2CNotifyGuildReset>([] {});
}

void GuildRequestDispatcher::RegistMembership() {
    // The event tells that the request went through and stores nothing. The edited data reach
    // GuildInfo() with S2CNotifyGuildInfoChange, so code that shows them should follow
    // GUILD_UPDATE_GUILD_INFO instead.
    Answer<pb::ResEditGuild>(Posts(SharedEventMsg::GUILD_EDIT_SUCCESS), {{1, "GUILD_ACCESS_NOT_ERROR"},
                                                                         {2, "GUILD_YOU_NOT_IN_GUILD"},
                                                                         {3, "DIAMOND_NOT_ENOUGH"},
                                                                         {4, "GUILD_NAME_INVALID"},
                                                                         {5, "GUILD_DESC_INVALID"},
                                                                         {6, "GUILD_FLAG_CONF_NOT_EXSIT"},
                                                                         {7, "GUILD_MARK_CONF_NOT_EXSIT"},
                                                                         {8, "GUILD_NAME_EXSIT"},
                                                                         {9, "GUILD_NAME_TOO_LONG"},
                                                                         {10, "GUILD_DESC_TOO_LONG"}});
    Push<pb::S2CNotifyGuildInfoChange>(&GuildManager::UpdateGuildeInfo);
    Answer<pb::ResGuildAnnounceEdit>([] { Toast("UI_GUILD_EDIT_NOTICE_TIP"); }, {{1, "GUILD_ANNOUNCE_INVALID"},
                                                                                 {2, "GUILD_ANNOUNCE_LEN_ERR"},
                                                                                 {3, "GUILD_ACCESS_NOT_ERROR"},
                                                                                 {4, "GUILD_YOU_NOT_IN_GUILD"}});
    Push<pb::S2CNotifyGuildAnnounceChange>(&GuildManager::UpdateGuildAnnounce);

    Push<pb::S2CNotifyGuildPlayerApply>(&GuildManager::NotifyGuildPlayerApply);
    Push<pb::S2CNotifyRemoveGuildApplyPlayer>(&GuildManager::NotifyRemoveGuildApplyPlayer);
    // Accepting an applicant takes two pushes to show: S2CNotifyRemoveGuildApplyPlayer for the
    // list of applicants and S2CNotifyGuildPlayerAdd for the members. This answer touches neither
    // list.
    Answer<pb::ResAgreeEnterGuild>({{1, "GUILD_NOT_EXSIT"},
                                    {2, "GUILD_PLAYER_NUM_MAX"},
                                    {3, "GUILD_NEED_APPLY"},
                                    {4, "GUILD_ACCESS_NOT_ERROR"},
                                    {5, "GUILD_YOU_NOT_IN_GUILD"},
                                    {6, "GUILD_PLAYER_NOT_IN_APPLYS"},
                                    {7, "GUILD_PLAYER_IS_IN_GUILD"}});
    Answer<pb::ResRefuseEnterGuild>(
        {{1, "GUILD_ACCESS_NOT_ERROR"}, {2, "GUILD_YOU_NOT_IN_GUILD"}, {3, "GUILD_PLAYER_NOT_IN_APPLYS"}});

    Push<pb::S2CNotifyGuildPlayerAdd>(&GuildManager::NotifyGuildPlayerAdd);
    // Delivers the member list as a whole, whereas the pushes around it report single changes. It
    // is needed because levels and online states are not pushed.
    AnyAnswer<pb::ResFlushGuildPlayers>(&GuildManager::FlushGuildPlayers);
    // Success is silent. The new access is written to the member record by
    // S2CNotifyGuildPlayerAccessChange.
    Answer<pb::ResSetGuildPlayerAccess>({{1, "GUILD_ACCESS_NOT_ERROR"},
                                         {2, "GUILD_YOU_NOT_IN_GUILD"},
                                         {3, "GUILD_PLAYER_IS_IN_GUILD"},
                                         {4, "GUILD_CANNOUT_OPERATE_ACCESS"},
                                         {5, "GUILD_CANNOUT_EDIT_SELF_ACCESS"},
                                         {6, "GUILD_SECRETARY_NUM_MAX"}});
    Answer<pb::ResTransferLeaderAccess>({{1, "GUILD_YOU_NOT_IN_GUILD"},
                                         {2, "GUILD_ACCESS_NOT_ERROR"},
                                         {3, "GUILD_CANNOUT_TRANSFER_SELF"},
                                         {4, "GUILD_PLAYER_IS_IN_GUILD"}});
    Push<pb::S2CNotifyGuildPlayerAccessChange>(&GuildManager::NotifyGuildPlayerAccessChange);
    Answer<pb::ResKickGuildPlayer>({{1, "GUILD_ACCESS_NOT_ERROR"},
                                    {2, "GUILD_YOU_NOT_IN_GUILD"},
                                    {3, "GUILD_PLAYER_IS_IN_GUILD"},
                                    {4, "GUILD_CANNOUT_KICK_SELF"},
                                    {7, "GUILD_FIGHTING_CANNOUT_KICK"}});
    Push<pb::S2CNotifyRemoveGuildPlayer>(&GuildManager::NotifyRemoveGuildPlayer);
}

void GuildRequestDispatcher::RegistDonationsAndChat() {
    // The answer confirms the id of the own request, and the push below adds a request to the list
    // of donations. MineDonationID() stays 0 until the confirmation, even if the list already has
    // the request.
    Answer<pb::ResApplyDonateItem>(&GuildManager::ConfirmOwnDonation, {{1, "GUILD_YOU_NOT_IN_GUILD"},
                                                                       {2, "UI_Item_Conf_Not_Exsit"},
                                                                       {3, "GUILD_ITEM_NOT_GET_HISTORY"},
                                                                       {4, "GUILD_ITEM_NOT_CANNOUT_APPLY"},
                                                                       {5, "GUILD_DONATION_COUNT_USED"}});
    Push<pb::S2CNotifyApplyDonateItem>(&GuildManager::NotifyApplyDonateItem);
    // Giving items only posts an event here. The changed amounts and records come with the three
    // pushes that follow.
    Answer<pb::ResDonateItem>(Posts(SharedEventMsg::GUILD_DONATE_ITEM_SUCCESS),
                              {{1, "GUILD_YOU_NOT_IN_GUILD"},
                               {2, "GUILD_DONATION_NOT_EXIST"},
                               {3, "GUILD_DONATION_CLOSED"},
                               {4, "GUILD_YOU_DONATE_NUM_USE_OVER"},
                               {5, "GUILD_YOU_DONATE_ITEM_NUM_USE_OVER"},
                               {6, "ITEM_NOT_ENOUGH"}});
    Push<pb::S2CNotifyDonationChange>(&GuildManager::NotifyDonationChange);
    Push<pb::S2CNotifyDonationRecordAdd>(&GuildManager::NotifyDonationRecordAdd);
    Push<pb::S2CNotifyMineDonationChange>(&GuildManager::NotifyMineDonationChange);
    Answer<pb::ResReceiveDonationReward>(
        [this](const auto& m) { GuildManager::Instance().CollectDonation(donationId_, m.received()); },
        {{1, "GUILD_YOU_NOT_IN_GUILD"}, {2, "GUILD_DONATE_HAVE_NONE_RECEIVED"}});

    Answer<pb::ResGuildHistoryChat>(&GuildManager::ResGuildHistoryChat, {{1, "GUILD_YOU_NOT_IN_GUILD"}});
    Push<pb::S2CNotifyAddChatRecord>([](const auto& m) {
        // Reading an unset protobuf field yields a default record, which would add an empty line
        // to the chat, so a message without a record is dropped.
        if (m.has_record()) GuildManager::Instance().NotifyAddChatRecord(m.record());
    });
}

void GuildRequestDispatcher::RegistFight() {
    // Shared by the fight answers that have no table of their own. ResGuildFightSignUp lists its
    // texts, and ResGuildFightHistory is registered without any.
    const auto byName = ResultTexts::ByName();
    Push<pb::S2CNotifyGuildFightUnlock>(&GuildManager::S2CNotifyGuildFightUnlock);
    Push<pb::S2CNotifyGuildFightStatus>(&GuildManager::S2CNotifyGuildFightStatus);
    Push<pb::S2CNotifyGuiltFightLeftCount>(&GuildManager::S2CNotifyGuiltFightLeftCount);
    Answer<pb::ResGuildFightSignUp>(
        [] { Toast("GUILD_FIGHT_SIGNUP_SUCC_TIP"); },
        {{1, "YOU_NOT_IN_GUILD"}, {2, "GUILD_FIGHT_NOT_OPEN"}, {3, "GUILD_SIGNUP_STATUS_ERROR"}});
    Push<pb::S2CNotifyGuildPlayerSignUp>(&GuildManager::S2CNotifyGuildPlayerSignUp);

    // Tells only the player who sent the request that it succeeded. The fort's new members come
    // with S2CNotifyDipatchChange, and GUILD_FIGHT_FORT_ALLOCATION_CHANGE is the event to follow
    // for them.
    const auto dispatched = [] {
        Toast("GUILD_FIGHT_SET_ALLOCATION_SUCC");
        EventManager::Instance().PostNotification(SharedEventMsg::GUILD_FIGHT_SET_FORT_ALLOCATION_SUCC);
    };
    Answer<pb::ResSetDispatch>(dispatched, byName);
    Push<pb::S2CNotifyDipatchChange>(&GuildManager::S2CNotifyDipatchChange);
    Answer<pb::ResRemoveDipatchPlayer>([] { Toast("GUILD_FIGHT_REMOVE_FORT_PEOPLE_SUCC"); }, byName);
    Push<pb::S2CNotifyRemoveDispatchPlayer>(&GuildManager::S2CNotifyRemoveDispatchPlayer);
    // The handler is a member of this class and not of GuildManager, because it needs the group
    // that ReqEnterGuildFight kept.
    Answer<pb::ResEnterGuildFight>(&GuildRequestDispatcher::OnFightEntered, byName);

    Answer<pb::ResGuildFightHistory>(&GuildManager::ResGuildFightHistory);
    Answer<pb::ResGuildFightInnerRank>(&GuildManager::ResGuildFightInnerRank, byName);
    Answer<pb::ResGuildFightRank>(&GuildManager::ResGuildFightRank, byName);
    Answer<pb::ResGuildFightPlayerRank>(&GuildManager::ResGuildFightPlayerRank, byName);
    Answer<pb::ResPlayerRankLocate>(&GuildManager::ResPlayerRankLocate, byName);
}

// Runs after the server has accepted the entry, so a refused one changes neither the local group
// of the guild dungeon nor FightSource. It can be const because it only reads groupId_ and changes
// other objects.
void GuildRequestDispatcher::OnFightEntered() const {
    GroupManager::SetLocalGroup(pb::DUNGEON_GUILD, groupId_);
    ModelManager::Instance().FightSource = pb::GUILD_MODEL;
}

} // namespace game
