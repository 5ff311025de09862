#pragma once
#include "framework/base/Port.h"
#include "tables/rewards/ResourceItem.h"

namespace ProtoNetWorkMessage {
class ResBatchReciveDefendReward;
class S2CNotifyCardRecruitList;
} // namespace ProtoNetWorkMessage

namespace game {
struct MarzeSettlement;
struct StoryData;
} // namespace game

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
/// Shows the player's place in the queue of the log-in.
inline Port<void(int place)> openLoginLine;
/// Opens the band on which announcements scroll by, unless it is open.
inline Port<void()> openMarquee;
/// Presents the cards that the server has given, one after another.
inline Port<void(const pb::S2CNotifyCardRecruitList& cards)> presentNewCards;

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
/// Opens the dialogue page at the first step of a story. Returns false when the page doesn't open, and then `done`
/// never comes. Only LoadStoryData calls this.
inline Port<bool(const StoryData& first, std::function<void(bool skipped)> done)> openStory;
/// Open the start page and the overlay of a run of repeated fights.
inline Port<void()> openRepeatStart, openRepeatProgress;
/// Closes that overlay, and opens the end page of the run anew: its stop dialog or its summary.
inline Port<void()> openRepeatEnd;
/// Switches to the scene that replays the fight in SinglePvpDataBord.
inline Port<void()> enterArenaReplay;
/// Opens the result page of SinglePvpManager::BattleInfo in the current scene.
inline Port<void()> openSinglePvpOver;
/// Opens the end page of an exploration of a maze.
inline Port<void(const MarzeSettlement& settlement)> openMazeEnd;
/// Opens the dormitory's page that lists the liking which several cards have gained.
inline Port<void(const pb::ResBatchReciveDefendReward& gains)> openCardsLikingUp;

// --- Activities and the dormitory ------------------------------------------------------------------------------------
/// Opens the popup of the experiences in DormitoryManager::notPopExperiences. Called in the main scene only.
inline Port<void()> showNewExperiences;

// --- Guild and social ------------------------------------------------------------------------------------------------
/// Opens the page of another player, which shows FriendDataManager::PlayerInfo.
inline Port<void()> openPlayerInfo;
/// Opens the page on which the player sets the team of the arena. The float island fights with that team too.
inline Port<void()> openArenaTeam;

} // namespace game::screens
