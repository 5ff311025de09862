#include "social/Open.h"

#include "common/Open.h"

namespace game {

void OpenFriends() { NotBuiltYet("Page_FriendSystem"); }

void OpenMail() { NotBuiltYet("Page_Mail"); }

void OpenLocalChat() { NotBuiltYet("Page_ChatSystem"); }

void OpenRanks() { NotBuiltYet("Page_Rank"); }

} // namespace game
