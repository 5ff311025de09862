#include "card_detail/Open.h"

#include "common/Open.h"

namespace game {

void OpenCardInfo(std::int64_t /*cardUid*/, CardInfoTapType /*tab*/) { NotBuiltYet("Page_CardInfo"); }

void OpenCardInfo(std::int64_t /*cardUid*/, const IGroup& /*lineUp*/, bool /*inLineUp*/) {
    NotBuiltYet("Page_CardInfo");
}

void OpenFetters(std::int64_t /*cardUid*/) { NotBuiltYet("Page_Fetters"); }

void OpenHandBook() { NotBuiltYet("Page_HandBookMain"); }

} // namespace game
