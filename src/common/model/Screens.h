#pragma once
#include "framework/base/Port.h"
#include "tables/rewards/ResourceItem.h"

/// The few pages that a model has to open. Each port is set by the feature that has the page; until then a call does
/// nothing. Toasts and dialogs need no port. The ports stand under the feature whose models call them.
namespace game::screens {

// --- Common and player -----------------------------------------------------------------------------------------------
/// Opens the reward window with these entries. Models call CommonRewardManager instead.
inline Port<void(const ResourceItems& items)> openReward;
/// Opens the page of the rising reward tips. Models call RewardTipsManager instead.
inline Port<void()> openRewardTips;
/// Opens the page that announces a new level of the player.
inline Port<void(int oldLevel, int newLevel)> openLevelUp;
/// Opens the band on which announcements scroll by.
inline Port<void()> openMarquee;
/// Plays a story without a card or role of its own. `done` may be empty.
inline Port<void(int storyId, Action done)> playStory;

// --- Cards and roles -------------------------------------------------------------------------------------------------
/// Presents skins that the player has just got, one after the other.
inline Port<void(const std::vector<int>& skinIds)> showNewSkins;
/// Closes the page on which a piece of equipment is chosen for a role.
inline Port<void()> closeEquipChange;
/// Opens the shop on the tab of what is sold for diamonds.
inline Port<void()> openDiamondShop;
/// Opens the page that sells stamina.
inline Port<void()> openPhysicalBuy;

// --- Missions, fights and the maze -----------------------------------------------------------------------------------

// --- Activities and the dormitory ------------------------------------------------------------------------------------
/// Opens the popup of the experiences in DormitoryManager::notPopExperiences. Called in the main scene only.
inline Port<void()> showNewExperiences;

// --- Guild and social ------------------------------------------------------------------------------------------------
/// Opens the page of another player, which shows FriendDataManager::PlayerInfo.
inline Port<void()> openPlayerInfo;
/// Opens the page on which the player sets the team of the arena. The float island fights with that team too.
inline Port<void()> openArenaTeam;

// --- Shop ------------------------------------------------------------------------------------------------------------

} // namespace game::screens
