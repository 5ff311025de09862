#pragma once

/// The ways into friends, mail, letters, chat and ranks. Another player's card is opened by
/// FriendDispatcher::SendFriendBriefInfo.
namespace game {

void OpenFriends();
void OpenMail();
void OpenPrivateLetters();
void OpenLocalChat();
void OpenRanks();

} // namespace game
