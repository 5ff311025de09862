#include "player/model/SettingManager.h"

#include "framework/base/SharedGlobalConstants.h"
#include "framework/util/PlayerPreferences.h"

namespace game {

void SettingManager::SetAutoLock(bool flag) {
    MiscUtil::SetInt(SharedGlobalConstants::SETTING_NEW_CARD_LOCKED, flag ? 1 : 2);
}

} // namespace game
