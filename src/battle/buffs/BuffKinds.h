#pragma once
#include "battle/BattleTypes.h"

/// What each kind of buff does, and what is undone at its end. Both are for the BuffManager, which says when.
namespace game::BuffKinds {

/// Lets a buff that has landed act. Throws when its row is wrong.
void SetBuff(const BuffPtr& buff);
/// Takes back what a buff has changed, once it has left all lists.
void TakeBack(const BuffPtr& buff);

} // namespace game::BuffKinds
