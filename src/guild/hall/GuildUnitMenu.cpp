/*
 * Decides which actions a player has for a guild member, shows their buttons and carries out the
 * chosen one. SelectUnit sets the member and starts to listen; each event then leads to Refresh,
 * which puts the current ranks and friendships through IsOffered. A tap goes to DoMemberAction,
 * which sends a request at once, asks first or refuses with a toast. The index of a button serves
 * as its MemberAction throughout, so the buttons and the enum must change together.
 */
#include "guild/hall/GuildUnitMenu.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/model/GuildUtil.h"
#include "player/model/PlayerDataManager.h"
#include "social/model/FriendDataManager.h"
#include "social/model/FriendDispatcher.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_DialogTip.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

void DoMemberAction(MemberAction action, const pb::MsgGuildPlayerInfo& member) {
    using namespace LocalizationManager;
    using enum MemberAction;
    // The id is copied, because the requests below are sent from a dialog's answer, when the
    // member's record may have been replaced.
    const auto id = member.player_id();
    const auto confirm = [](std::string question, Action send) {
        Page_DialogTip::Show(std::move(question), std::move(send), true);
    };
    // This sends nothing itself. It returns the action that confirm hands to the dialog, which
    // sends the request when the player agrees.
    const auto setAccess = [id](pb::GuildAccess access) {
        return [=] { GuildRequestDispatcher::Instance().ReqSetGuildPlayerAccess(id, access); };
    };
    switch (action) {
        case View:
            return FriendDispatcher::Instance().SendFriendBriefInfo(id);
        case AddFriend:
            // IsOffered looks at friendship alone for this entry, so a blocked member still has
            // the button and is refused here.
            if (FriendDataManager::Instance().IsBlackListed(id)) return Toast("ui_player_in_your_blacklist");
            return confirm(GetLocalString("ui_friend_sure_Apply_player"),
                           [id] { FriendDispatcher::Instance().SendApplyAddFriend(id); });
        case MakeSecretary:
            // The number of secretaries is checked before the question, so the player is not asked
            // about a promotion that has no place left.
            if (!GuildManager::Instance().CheckCanUpAccess()) return Toast("GUILD_SECRETARY_NUM_MAX");
            return confirm(
                GetFormatLocalString("UI_GUILD_HALL_ACCESS_TIP", *DiscreteCSVData::Instance().GUILD_SECRETRAY_COUNT),
                setAccess(pb::GUILD_SECRETARY));
        case MakeStaff:
            return confirm(GetLocalString("UI_GUILD_HALL_ACCESS_TIP_1"), setAccess(pb::GUILD_STAFF));
        case Remove:
            return confirm(RichTextAbout("UI_GUILD_KICK_TIP", member.name()),
                           [id] { GuildRequestDispatcher::Instance().ReqKickGuildPlayer(id); });
        case Block:
            return confirm(GetLocalString("ui_friend_sure_add_blacklist"),
                           [id] { FriendDispatcher::Instance().SendAddBlackList(id); });
        case Unblock:
            return confirm(GetLocalString("ui_friend_sure_remove_blacklist"),
                           [id] { FriendDispatcher::Instance().SendDeleteBlackList(id); });
        case HandOver:
            return confirm(RichTextAbout("UI_GUILD_TRANSFER_TIP", member.name()),
                           [id] { GuildRequestDispatcher::Instance().ReqTransferLeaderAccess(id); });
        case Leave:
            return AskToLeaveGuild();
    }
}

// The relation is built anew for each check and not stored, so it follows changes of the ranks,
// the friends and the black list.
MemberRelation RelationTo(const pb::MsgGuildPlayerInfo& member) {
    const auto& friends = FriendDataManager::Instance();
    return {.own = OwnGuildAccess(),
            .target = member.access(),
            .isSelf = member.player_id() == PlayerDataManager::Instance().PlayerId,
            .isFriend = friends.IsFriend(member.player_id()),
            .isBlocked = friends.IsBlackListed(member.player_id())};
}

} // namespace

ENGINE_COMPONENT(GuildUnitMenu);

// Tells which entries fit a relation. A secretary who looks at a staff member, neither friend nor
// blocked, gets View, AddFriend, Remove and Block.
bool IsOffered(MemberAction action, const MemberRelation& relation) {
    using enum MemberAction;
    const bool leads = relation.own == pb::GUILD_LEADER;
    // For himself a player has View, and Leave unless he leads. A leader has to hand over his rank
    // before Leave is offered.
    if (relation.isSelf) return action == View || (action == Leave && !leads);
    switch (action) {
        case View:
            return true;
        case AddFriend:
            return !relation.isFriend;
        case MakeSecretary:
            // The ranks change in steps: a staff member can be made a secretary, and a secretary
            // can be made staff again or become the leader.
            return leads && relation.target == pb::GUILD_STAFF;
        case MakeStaff:
        case HandOver:
            return leads && relation.target == pb::GUILD_SECRETARY;
        case Remove:
            return relation.own != pb::GUILD_STAFF;
        case Block:
            return !relation.isBlocked;
        case Unblock:
            return relation.isBlocked;
        case Leave:
            // Leave concerns the player himself and was settled above, so it is not offered for
            // others.
            break;
    }
    return false;
}

void AskToLeaveGuild() {
    // The hours just fill in the question; no waiting time is checked here.
    const int hours = *DiscreteCSVData::Instance().WITHDRAW_GUILD_TIME;
    Page_DialogTip::Show(
        LocalizationManager::GetFormatLocalString("UI_GUILD_EXIT_TIP_1", hours),
        [] { GuildRequestDispatcher::Instance().ReqWithdrawGuild(); }, true);
}

void GuildUnitMenu::SelectUnit(std::int64_t playerId) {
    using namespace SharedEventMsg;
    playerId_ = playerId;
    Refresh();
    // The earlier listening ends first. The members' tab calls this at each filling, and the
    // listeners would otherwise pile up.
    following_.End();
    following_.Listen(GUILD_UPDATE_PLAYER, [this] { Refresh(); });
    // Friends and the black list report through EventManagerEx, unlike the guild's own event
    // above.
    for (const auto event :
         {MgrToUI_PushAddFriend, MgrToUI_PushDeleteFriend, MgrToUI_AddBlackList, MgrToUI_DeleteBlackList})
        following_.Listen(EventManagerEx::Instance(), event, [this] { Refresh(); });
}

void GuildUnitMenu::OnCreate() {
    for (int index = 0; index < std::ssize(entries_); ++index)
        Tap(entries_[index], [this, index] {
            // The member is looked up at the tap, since he may have left after the buttons were
            // drawn. Nothing is sent then, and Refresh hides the buttons.
            if (const auto* member = GuildManager::Instance().GetGuildPlayer(playerId_))
                DoMemberAction(static_cast<MemberAction>(index), *member);
            Refresh();
            // This follows each tap, even one that was refused with a toast. The hall frees its
            // figure here, which ends the listening, so it comes last.
            if (onSelect) onSelect();
        });
}

void GuildUnitMenu::Refresh() {
    const auto* member = GuildManager::Instance().GetGuildPlayer(playerId_);
    // Without a member the check stops before the record is read, and all buttons are hidden.
    for (int index = 0; index < std::ssize(entries_); ++index)
        entries_[index]->SetActive(member && IsOffered(static_cast<MemberAction>(index), RelationTo(*member)));
}

} // namespace game
