#pragma once
#include "proto/cards.pb.h"
#include "proto/roles.pb.h"
#include "server/Player.h"
#include "tables/ProBox.h"

/// How strong cards and roles are, in the units of the tables. The client shows the same.
namespace server {

/// Returns the attributes by level, fetter level and breakthrough.
ProBox AttributesOf(const pb::MsgCardInfo& card);
/// Returns the attributes also by the player's liking, skins, grain prints and talents, and by the card's partners.
ProBox AttributesOf(Player& player, const pb::MsgCardInfo& card);
/// Returns the attributes by level.
ProBox AttributesOf(const pb::MsgRoleInfo& role);
/// Returns the attributes also by the player's equipment and talents.
ProBox AttributesOf(Player& player, const pb::MsgRoleInfo& role);

/// The power of a role, which also depends on its skills.
int PowerOf(const pb::MsgRoleInfo& role, const ProBox& attributes);
/// What a card has of its leader. The health and defence of a leader count once for a team, but in the arena for each
/// card.
enum class LeaderGives { Attack, Everything };
/// The power of a card under a leader. It also depends on the card's skills.
int PowerOf(const pb::MsgCardInfo& card, ProBox attributes, const ProBox& leader, LeaderGives gives);
/// Works out the power of a role anew, and pushes it.
void UpdateRolePower(Player& player, pb::MsgRoleInfo& role);
/// The same for all leaders, since talents count for each.
void UpdateRolePowers(Player& player);

} // namespace server
