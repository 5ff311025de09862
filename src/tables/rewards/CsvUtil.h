#pragma once
#include <optional>

#include "tables/Descriptions.h"

/// Functions that find what describes a reward, by its kind and id. New code takes CsvUtil::GetResourceInfo, which
/// knows the most kinds. All log an error and return nothing when the row is missing.
namespace game {

namespace CsvUtil {

/// Returns the description of something that the bag can hold. Items, equipment and grain prints share their ids. With
/// a type that doesn't tell them apart, the three tables are asked in this order.
std::optional<ItemInfo> GetItemInfo(int id, pb::ItemType type = pb::ITEM_TYPE_ALL);

/// Returns the description of any kind of reward but experiences and badges, which have none.
std::optional<ResourceInfo> GetResourceInfo(pb::ResourceType type, int id);
/// Knows only special resources, cards, items and roles.
std::optional<ResourceInfo> ResourceConvert(const ResourceItem& item);

} // namespace CsvUtil

namespace ItemUtil {

/// Knows only special resources, cards, items and the currencies of activities.
std::optional<ResourceInfo> GetItemResourceInfo(int id, pb::ResourceType type);

} // namespace ItemUtil
} // namespace game
