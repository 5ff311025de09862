#include "dormitory/Open.h"

#include "common/Open.h"

namespace game {

void OpenDormitoryRoom(int /*unitId*/, DormitoryRoleTabType /*tab*/) { NotBuiltYet("Page_DormitoryRole"); }

} // namespace game
