#pragma once
#include "framework/base/Prompts.h"
#include "tables/rewards/Resource.h"
#include "tables/system/Localization.h"

namespace game {

/// Whether these would not fit into the card box, or the bag. CardManager and BackpackManager answer.
inline Port<bool(const Resource::Counted&added)> cardBoxOverflows, bagOverflows;
/// Whether so much more would take the stamina over its cap. PlayerDataManager answers.
inline Port<bool(int added)> staminaOverflows;
/// How many of a thing the player has. PlayerDataManager answers.
inline Port<std::int64_t(pb::ResourceType kind, int id)> ownedCount;

/// A toast by its key, with the values in the places of {0}, {1} and so on.
template <std::convertible_to<FormatValue>... Values>
void Toast(std::string_view key, const Values&... values) {
    prompts::toast(LocalizationManager::GetFormatLocalString(key, values...));
}

inline bool CanAfford(const ResourceItem& price) { return ownedCount(price.Type, price.Id) >= price.Num; }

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

/// Whether the card box can take its cards, and then the bag its items. No reward always fits.
[[nodiscard]] bool RoomFor(const std::optional<Resource>& reward);
/// Most rewards may take the stamina over its cap, so this is a check of its own.
[[nodiscard]] bool RoomForStamina(int added);

} // namespace Guards
} // namespace game
