#pragma once

/// The ways into the shop, the tasks and the talents.
namespace game {

enum class ShopingMallTabType;

/// Opens the shop on the normal store.
void OpenShop();
/// Opens the shop on a store, by its type; 1 is the normal one.
void OpenStore(int storeType);
/// Opens the shop on a tab of the mall.
void OpenMall(ShopingMallTabType tab);
/// Opens the shop on the store of an activity.
void OpenActivityStore(int activityId);
/// Opens the shop on the skins.
void OpenSkinShop();
void OpenTasks();
void OpenTalents();

} // namespace game
