#pragma once
#include <optional>

#include "tables/Descriptions.h"

namespace game {

/// The name, the type and the pictures of a unit: the role with this id, else the card, else none. A card has no
/// pictures here, since those belong to its skin.
std::optional<IAssetInfo> GetAsset(int unitId);

} // namespace game
