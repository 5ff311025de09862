#pragma once
#include "proto/guild.pb.h"
#include "tables/Protocol.h"
#include "ui/pages/UIBase.h"

namespace game {

enum class MemberAction { View, AddFriend, MakeSecretary, MakeStaff, Remove, Block, Unblock, HandOver, Leave };

/// How the player stands to a member.
struct MemberRelation {
    pb::GuildAccess own, target;
    bool isSelf = false, isFriend = false, isBlocked = false;
};
bool IsOffered(MemberAction action, const MemberRelation& relation);

/// Asks whether the player wants to leave his guild, and then sends the request.
void AskToLeaveGuild();

/// The buttons for what the player can do about a member. The members' tab and the hall each have one.
class GuildUnitMenu final : public UIBase {
public:
    /// Called after an entry was chosen.
    Action onSelect;

    /// Follows changes of the ranks, the friends and the black list until OnClose. An id that no member has shows no
    /// buttons.
    void SelectUnit(std::int64_t playerId);
    void OnClose() { following_.End(); }

private:
    void OnCreate() override;
    void Refresh();

    /// The buttons in the order of MemberAction.
    View<Node> entries_[9]{{this, "Btn_View"},      {this, "Btn_AddFriend"}, {this, "Btn_MakeSecretary"},
                           {this, "Btn_MakeStaff"}, {this, "Btn_Remove"},    {this, "Btn_Block"},
                           {this, "Btn_Unblock"},   {this, "Btn_HandOver"},  {this, "Btn_Leave"}};
    std::int64_t playerId_ = 0;
    Scope following_;
};

} // namespace game
