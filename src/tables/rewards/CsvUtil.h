#pragma once
#include <optional>

#include "tables/Descriptions.h"

/// From the kind and id of a reward to what describes it. A row that is missing is logged and gives none.
namespace game {

namespace CsvUtil {

/// Items, equipment and grain prints share their ids: with a type that tells none of them apart, the three tables are
/// asked in this order.
std::optional<ItemInfo> GetItemInfo(int id, pb::ItemType type = pb::ITEM_TYPE_ALL);

/// Of every kind that has a description, which frames, experiences and badges have not.
std::optional<ResourceInfo> GetResourceInfo(pb::ResourceType type, int id);
/// Of special resources, cards, items and roles only.
std::optional<ResourceInfo> ResourceConvert(const ResourceItem& item);

} // namespace CsvUtil

namespace ItemUtil {

/// Of special resources, cards, items and the currencies of activities only.
std::optional<ResourceInfo> GetItemResourceInfo(int id, pb::ResourceType type);

} // namespace ItemUtil
} // namespace game
