#include "dormitory/Open.h"

#include "common/Open.h"

namespace game {

void OpenDormitoryRoom(int /*unitId*/, DormitoryRoleTabType /*tab*/) { NotBuiltYet("Page_DormitoryRole"); }

void OpenDormitoryScene() { NotBuiltYet("Page_Dormitory"); }

// The city calls these unasked, so they stay silent while the courtyard is NotBuiltYet.
void InitDormitoryPage() {}
void LeaveDormitoryScene() {}
void BeginExperienceTips() {}
void ReleaseDormitoryScene() {}

} // namespace game
