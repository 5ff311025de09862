/*
 * Keeps the server's choice on locking new cards and mirrors it into the preferences.
 */
#include "player/model/SettingManager.h"

#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"

namespace game {

void SettingManager::SetAutoLock(bool flag) {
    locksNewCards_ = flag;
    StoreAutoLock();
}

void SettingManager::StoreAutoLock() const {
    // Stored as 1 or 2, so neither choice is 0.
    MiscUtil::SetInt(SharedGlobalConstants::SETTING_NEW_CARD_LOCKED, locksNewCards_ ? 1 : 2);
}

} // namespace game
