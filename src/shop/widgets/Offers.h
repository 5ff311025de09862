#pragma once
#include "common/widgets/Pictures.h"

namespace game {

struct CardSkinShopCSVDataInfo;

/// Shows a price in a currency with its icon, or in real money without one. An unknown price is a dash.
void ShowMallPrice(Ref<Image> icon, Text& amount, int moneyType, std::optional<float> price);
/// Returns the colour of a price on its button: a red that can be read there while the player is short of the money.
Color PriceColor(bool affordable);
/// Returns how long a skin is still on offer, or an empty text for a sale without an end.
std::string SkinSaleText(const CardSkinShopCSVDataInfo& goods);

} // namespace game
