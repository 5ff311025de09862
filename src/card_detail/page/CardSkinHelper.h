#pragma once
#include <string>

#include "tables/cards/CardSkin.h"

/// Where a skin is obtained.
namespace game::CardSkinHelper {

/// Whether its source no longer offers it.
bool GetCardSkinIsUnShelve(const CardSkinCSVDataInfo& skin);
/// Names its source; empty when it has none. With `isUnShelve` it says instead when the skin is sold out.
std::string GetSkinSourceString(const CardSkinCSVDataInfo& skin, bool isUnShelve);
/// Opens the page of its source, or tells the player that the offer is over.
void OnCardSkinSource(const CardSkinCSVDataInfo& skin);

} // namespace game::CardSkinHelper
