#pragma once
#include "proto/groups.pb.h"
#include "server/services/Attributes.h"

namespace server {

/// A leader and cards as they go into a fight, whoever owns them.
struct Lineup {
    struct Member {
        int position = 0; ///< from 1 to 6
        pb::MsgCardInfo card;
        ProBox attributes;
    };
    pb::MsgRoleInfo role;
    ProBox roleAttributes;
    std::vector<Member> members;

    bool HasRole() const { return role.role_id() != 0; }
    /// The power that the client shows for this team.
    int Power() const;
    /// Puts a card at its position, in place of any that stands there.
    void Place(Member member);
};

/// A role or card that the player doesn't own is left out. The team need not be a saved one.
Lineup LineupOf(Player& player, const pb::MsgGroupInfo& team);
/// A saved team that can fight. Refuses with the codes when there is no such team, or it has no card, or no leader.
Lineup LineupOf(Player& player, int groupId, int noTeam, int noCard, int noRole);
/// The team that the player has made the default. It may be empty.
Lineup DefaultLineup(Player& player);

} // namespace server
