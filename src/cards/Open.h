#pragma once
#include <cstdint>
#include <vector>

/// The ways into the list of cards and the card draw.
namespace game {

struct CardDrawResult;

/// Open the list of cards where it was left, or at its start.
void OpenCardList();
void OpenCardListAtStart();
/// Asks whether a raised card is to go back to level 1 for diamonds.
void OpenCardReset(std::int64_t cardUid);

/// Opens the card draw on a pool; 0 is the first one.
void OpenCardDraw(int poolId = 0);
/// Describes a kind of card, by the id of its row: its art, attributes and skills.
void OpenCardPreview(int cardId);

/// Reveals the cards of a draw that is bought with money, and then posts Activity_ExtractPayAniComplete. That page has
/// no buttons: the caller lays its own over it, and closes it. Without the movie the cards lie open at once.
void OpenPaidDraw(const CardDrawResult& result, bool withMovie);
/// Lays other cards open on that page.
void ChangePaidDraw(const std::vector<int>& cardIds);
void ClosePaidDraw();

} // namespace game
