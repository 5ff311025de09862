#pragma once
#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "framework/Namespace.h"
#include "tables/rewards/ResourceItem.h"

/// The ways into the pages that all features share, and the jump to any feature.
namespace game {

class Card;
class SortButton;

// --- Jumps -----------------------------------------------------------------------------------------------------------

/// Closes the popups and opens the page of a feature, leaving a fight first. A locked feature only shows its toast.
/// `param` holds the id of a mission, an activity, a draw pool or a type of line dungeon, the kind of an event mission,
/// or a tab of the mall.
void JumpTo(pb::ModelType feature, std::vector<int> param = {});
/// Jumps to the feature that a row of the table Source names. 0 leads nowhere.
void GoToSource(int sourceId);
/// Jumps to ModelManager::FightSource with ModelManager::param. Called by the city after a fight.
void JumpToFightSource();
/// Opens the team page for the last fight if the player has asked to try again. Called one frame after that jump.
void SpecialJump();

// --- Tips ------------------------------------------------------------------------------------------------------------

/// Explains one thing of a reward or a cost.
void OpenItemTip(const ResourceItem& item);
/// Explains it with a button that tells where more of it is found.
void OpenItemTipWithSources(const ResourceItem& item);
/// Lists where a material is found. With `sweeps` there are buttons that sweep missions until the player has
/// `needed.Num` of it.
void OpenItemSources(const ResourceItem& needed, bool sweeps = true);
/// Explains an item of the bag, and offers to use or sell it.
void OpenBagItemTip(std::int64_t itemUid);
/// Describe a card or an enemy, by the id of its row, in a bubble beside the icon that was tapped.
void OpenCardTip(int cardId, Ref<Node> icon);
void OpenEnemyTip(int enemyId, Ref<Node> icon);
/// Shows which element beats which, beside the button that was tapped.
void OpenElementChart(Ref<Node> button);
/// Explains a skill of a card with its boosted form and its levels. `card` is null in a preview.
void OpenCardSkillTip(const Card* card, int skillId, int level);
/// Explains a skill of a monster.
void OpenSkillTip(int skillId, int level);
/// Shows the small reward tips that have waited during a date in the dormitory.
void ResumeRewardTips();
/// Shows the help text of a page, content/helpinfo/<page>.txt. The top bar does this by itself.
void OpenHelp(std::string_view page);
bool HasHelp(std::string_view page);
/// The text itself, for guides that show it in a tab. It is empty when the page has none.
std::string HelpTextOf(std::string_view page);

// --- Popups ----------------------------------------------------------------------------------------------------------

/// Shows what the player has received. `closed` runs `delay` seconds after the window has closed.
void OpenReward(ResourceItems items, std::function<void()> closed = {}, float delay = 0);
/// Celebrates a higher liking level of a card or a role, by the id of its row. `closed` runs when the player closes the
/// page, and `later` runs `delay` seconds after that.
void OpenLikingUp(int unitId, int oldLevel, int nowLevel, std::function<void()> closed = {},
                  std::function<void()> later = {}, float delay = 0);
/// Offers the keys of a sort button. The button does this by itself.
void OpenSortPanel(SortButton& button);
/// Sell gold, stamina and action points for diamonds.
void OpenGoldBuy();
void OpenPhysicalBuy();
void OpenExecutionBuy();
/// Show the standing art of a skin or a role on the whole screen, by the id of its row.
void OpenSkinArt(int skinId);
void OpenRoleArt(int roleId);
/// Shows the still art of a card that was drawn, over the background of its rank.
void OpenDrawnCardArt(int cardId);

} // namespace game
