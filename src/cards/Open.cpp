#include "cards/Open.h"

#include "common/Open.h"

namespace game {

void OpenCardList() { NotBuiltYet("Page_CardList"); }

void OpenCardDraw(int /*poolId*/) { NotBuiltYet("Page_ExtractCard"); }

} // namespace game
