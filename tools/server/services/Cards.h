#pragma once
#include "proto/cards.pb.h"
#include "server/Player.h"

/// The player's cards. Each change is pushed and reported.
namespace server {

inline pb::S2CNotifyCardInit& CardBox(Player& player) { return player.Get<pb::S2CNotifyCardInit>(); }

// All three give null when there is none.
pb::MsgCardInfo* FindCard(Player& player, std::int64_t uid);
pb::MsgCardInfo* FindCardOfKind(Player& player, int cardId);
/// There is one for each kind of card that the player has ever owned.
pb::MsgCardLiking* FindLiking(Player& player, int cardId);
/// How many more cards fit into the box.
int CardBoxRoom(Player& player);

/// A card at level 1 that nobody owns. It has no uid.
pb::MsgCardInfo NewCard(int cardId);
/// Returns the uids of those that fit into the box; the others wait beside it. The first of a kind brings its skin.
std::vector<std::int64_t> AddCards(Player& player, int cardId, int count = 1);
/// Removes a card, takes it out of all teams, and frees its grain prints.
void RemoveCard(Player& player, std::int64_t uid);
/// Gives the player a skin, and marks it as bought in the skin shop.
void AddSkin(Player& player, int skinId);
bool OwnsSkin(Player& player, int skinId);

/// The level that the card can't pass without its next break-through.
int LevelCap(const pb::MsgCardInfo& card);
/// All the experience that this card needs for a level.
int ExpForLevel(const pb::MsgCardInfo& card, int level);
/// Raises the level as far as the cap. Experience beyond that is lost.
void AddCardExp(Player& player, pb::MsgCardInfo& card, int exp);
/// Also gives the rewards of the new levels, which the client shows from its own tables.
void AddCardLiking(Player& player, pb::MsgCardLiking& liking, int points);

} // namespace server
