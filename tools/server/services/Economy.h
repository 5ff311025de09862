#pragma once
#include <optional>

#include "server/Player.h"
#include "tables/rewards/Resource.h"

/// Costs and rewards, as the tables give them. An absent one is nothing.
namespace server {

/// An amount of one currency or item, as a cost or a reward.
inline Resource Currency(pb::SpecialID currency, int amount) { return Resource().AddSpecail(currency, amount); }
inline Resource Gold(int amount) { return Currency(pb::SPECIAL_GOLD, amount); }
inline Resource Gems(int amount) { return Currency(pb::SPECIAL_DIAMOND, amount); }
inline Resource Items(int itemId, int count) { return Resource().AddItem(itemId, count); }
inline Resource Times(const std::optional<Resource>& each, int count) { return Resource().Merge(each, count); }

/// A cost may hold currencies, items, activity currencies and maze items. One with a count below 0 can't be paid.
bool CanPay(Player& player, const std::optional<Resource>& cost);
/// Takes the cost and pushes the changes, or refuses with the code.
void Pay(Player& player, const std::optional<Resource>& cost, int code);

/// Gives a reward of any kind with the pushes that tell of it, and returns it in the form that responses carry.
/// Cards for which the box has no room wait beside it. Experience for cards, roles and equipment is not given, since
/// only the caller knows who gets it.
pb::MsgReward Grant(Player& player, const std::optional<Resource>& reward);
/// Also opens the client's reward window after the response, and presents the cards that are new to the player. For
/// requests whose response the client doesn't show as a reward by itself.
void GrantAndShow(Player& player, const std::optional<Resource>& reward);

/// What a drop holds this time: its fixed part, and one of its others. It is empty when the table has no such drop.
Resource RollDrop(Player& player, int dropId);

pb::MsgReward ToMessage(const std::optional<Resource>& reward);
/// Unlike Resource::Parse, it keeps portraits, frames and experiences.
Resource ToResource(const pb::MsgReward& reward);

} // namespace server
