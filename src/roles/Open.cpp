#include "roles/Open.h"

#include "common/Open.h"

namespace game {

void FightEntry::Open() const { NotBuiltYet("Page_Group"); }

void OpenRoleInfo() { NotBuiltYet("Page_RoleInfo"); }

void OpenBackpack() { NotBuiltYet("Page_Backpack"); }

void OpenCardTicket(std::int64_t /*itemUid*/) { NotBuiltYet("Page_CardSelectTicketUse"); }

void OpenResourceTicket(std::int64_t /*itemUid*/, int /*count*/) { NotBuiltYet("Page_ResourceSelectTicketUse"); }

} // namespace game
