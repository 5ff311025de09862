#pragma once

/// The ways into friends, mail, chat and ranks.
namespace game {

void OpenFriends();
void OpenMail();
void OpenLocalChat();
void OpenRanks();

} // namespace game
