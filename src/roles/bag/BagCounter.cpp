/*
 * Writes a count against the bag's current BoxNum, which is read only when Show runs; a tap closes
 * the backpack before the mall opens.
 */
#include "roles/bag/BagCounter.h"

#include "roles/bag/Page_Backpack.h"
#include "roles/model/BackpackManager.h"
#include "shop/Open.h"
#include "tables/shop/Mall.h"

namespace game {

ENGINE_COMPONENT(BagCounter);

void BagCounter::Show(std::size_t count) {
    Txt_CapVal->SetText(fmt::format("{}/{}", count, BackpackManager::Instance().BoxNum));
}

void BagCounter::OnCreate() {
    Tap(this, [] {
        UIManagerEx::Instance().closeUIInRoot<Page_Backpack>();
        OpenMall(ShopingMallTabType::PROP);
    });
}

} // namespace game
