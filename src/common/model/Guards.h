#pragma once
#include "tables/rewards/Resource.h"
#include "ui/kit/Toast.h"

namespace game {

/// Returns whether the player can pay a price. What costs nothing can always be paid.
bool CanAfford(const ResourceItem& price);

/// The checks before a request. Each gives whether it holds, and tells the player when it doesn't; joined by && the
/// first that fails speaks, and those after it can rely on it.
///
///     using namespace Guards;
///     if (Need(left > 0, "LEFT_BUY_COUNT_NOT_ENOUGH") && Afford(price) && RoomFor(goods.Reward())) SendBuy(goods.ID);
namespace Guards {

template <std::convertible_to<FormatValue>... Values>
[[nodiscard]] bool Need(bool holds, std::string_view otherwiseKey, const Values&... values) {
    if (!holds) Toast(otherwiseKey, values...);
    return holds;
}

/// The text gets the name of what is short.
[[nodiscard]] bool Afford(const ResourceItem& price, std::string_view otherwiseKey = "MONEY_NOT_ENOUGH");

/// Returns whether there is room for a reward: in the card box for its cards, and in the bag for its items. An empty
/// reward always fits.
[[nodiscard]] bool RoomFor(const std::optional<Resource>& reward);
/// Most rewards may take the stamina over its cap, so this is a check of its own.
[[nodiscard]] bool RoomForStamina(std::int64_t added);

} // namespace Guards
} // namespace game
