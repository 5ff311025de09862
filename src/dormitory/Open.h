#pragma once

/// The ways into the pages of the dormitory. GoToDormitory of player/Open.h leads to its courtyard.
namespace game {

/// The tabs of the page of a room.
enum class DormitoryRoleTabType { None, Experience, Gift, Date };

/// Opens the room of a role or a card, who greets the player.
void OpenDormitoryRoom(int unitId, DormitoryRoleTabType tab = DormitoryRoleTabType::None);
/// Leads to the feature in which the player does a task of the dormitory.
void GoToFeatureOfTask(int taskId);

// --- The courtyard. Called by the city, which moves the player there and back ----------------------------------------

/// Shows the scene of the courtyard with its page.
void OpenDormitoryScene();
/// Hides that scene, and plays the tune of the city when it was in sight. Notes that the player is not in it.
void LeaveDormitoryScene();
/// Plays the tune of the courtyard while that is in sight, and otherwise that of the city. For pages with music of
/// their own, when they close.
void PlayMusicOfPlace();
/// The main scene has begun: new experiences may be announced from now on.
void BeginExperienceTips();
/// The main scene ends: releases the courtyard and the announcements.
void ReleaseDormitoryScene();

} // namespace game
