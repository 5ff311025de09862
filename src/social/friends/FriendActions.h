#pragma once
#include <cstdint>
#include <string>

#include "engine/ui/Image.h"

/// Functions that the friend page and the player's card share.
namespace game::friend_actions {

// Each of these asks the player first, and then sends its request.
/// Does nothing while a request to that player is pending.
void Add(std::int64_t uid);
void Delete(std::int64_t uid);
void Block(std::int64_t uid);
void Unblock(std::int64_t uid);

/// The label of the button that calls Add.
std::string AddLabel(std::int64_t uid);
void ShowSex(Ref<Image> image, int sex);

} // namespace game::friend_actions
