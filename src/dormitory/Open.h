#pragma once

/// The ways into the pages of the dormitory. GoToDormitory of player/Open.h leads to its courtyard.
namespace game {

/// The tabs of the page of a room.
enum class DormitoryRoleTabType { None, Experience, Gift, Date };

/// Opens the room of a role or a card, who greets the player.
void OpenDormitoryRoom(int unitId, DormitoryRoleTabType tab = DormitoryRoleTabType::None);

} // namespace game
