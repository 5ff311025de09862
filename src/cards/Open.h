#pragma once

/// The ways into the list of cards and the card draw.
namespace game {

void OpenCardList();
/// Opens the card draw on a pool; 0 is the first one.
void OpenCardDraw(int poolId = 0);

} // namespace game
