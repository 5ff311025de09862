/*
 * Opens the pages of the shop, tasks and talents. The shop functions all lead to OpenShopOn, which
 * hands the page a shop type and a number. At start two hooks are set, so that other code can
 * reach the mall without including its pages.
 */
#include "shop/Open.h"

#include "common/model/Screens.h"
#include "framework/base/AtStart.h"
#include "shop/stores/Page_Shop.h"
#include "shop/talents/Page_Talent.h"
#include "shop/tasks/Page_Task.h"
#include "ui/dialogs/DialogTipsMgr.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

namespace {

// The meaning of tab depends on the shop: a store type, a mall tab or an activity id.
void OpenShopOn(ShopType shop, int tab) {
    // Both values are captured by copy, so the page can be set up even after this call has
    // returned.
    UIManagerEx::Instance().OpenUI<Page_Shop>([=](auto& page) { page.InitData(shop, tab); });
}

const AtStart kConnectShop([] {
    openRechargeShop.Set([] {
        UIManagerEx::Instance().CloseAllSuperPositionUI(); // one may cover the whole screen, as the details of a skin
        OpenMall(ShopingMallTabType::PAY);
    });
    screens::openDiamondShop.Set([] { OpenMall(ShopingMallTabType::DIAMOND); });
});

} // namespace

void OpenShop() { OpenStore(kNormalStoreId); }

void OpenStore(int storeType) { OpenShopOn(ShopType::Store, storeType); }

void OpenMall(ShopingMallTabType tab) { OpenShopOn(ShopType::ShoppingMall, static_cast<int>(tab)); }

void OpenActivityStore(int activityId) { OpenShopOn(ShopType::ActivityStore, activityId); }

void OpenSkinShop() { OpenShopOn(ShopType::Skin, 0); }

void OpenTasks() { UIManagerEx::Instance().OpenUI<Page_Task>(); }

void OpenTalents() { UIManagerEx::Instance().OpenUI<Page_Talent>(); }

} // namespace game
