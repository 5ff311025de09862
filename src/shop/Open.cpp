#include "shop/Open.h"

#include "common/Open.h"

namespace game {

void OpenShop() { NotBuiltYet("Page_Shop"); }

void OpenStore(int /*storeType*/) { NotBuiltYet("Page_Shop"); }

void OpenMall(ShopingMallTabType /*tab*/) { NotBuiltYet("Page_Shop"); }

void OpenActivityStore(int /*activityId*/) { NotBuiltYet("Page_Shop"); }

void OpenSkinShop() { NotBuiltYet("Page_Shop"); }

void OpenTasks() { NotBuiltYet("Page_Task"); }

void OpenTalents() { NotBuiltYet("Page_Talent"); }

} // namespace game
