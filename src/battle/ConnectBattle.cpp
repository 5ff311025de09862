/*
 * Joins the fight's dispatcher to the registration under its Fight order.
 */
#include "battle/ConnectBattle.h"

#include "battle/server/FightRequestDispatcher.h"

namespace game {

void ConnectBattle() { FightRequestDispatcher::Join(DispatcherOrder::Fight); }

} // namespace game
