#pragma once
#include "server/Player.h"

/// What activities sell through the mall's request. Each function gives false for goods of another kind, and refuses
/// with the mall's codes.
namespace server {

/// A limited gift or a weekly card.
bool BuyActivityOffer(Player& player, int goodsId);
/// The chosen cards of a paid draw.
bool BuyPaidDraw(Player& player, int goodsId);

} // namespace server
