/*
 * Gives the framework two callbacks that look into the tables only when they are called; a sound
 * without a row yields an empty bundle name.
 */
#include "tables/ConnectTables.h"

#include "framework/audio/GameAudioMgr.h"
#include "framework/util/TimeTexts.h"
#include "tables/system/Localization.h"
#include "tables/system/Resources.h"

namespace game {

void ConnectTables() {
    formatLocalText.Set([](auto key, auto values) { return LocalizationManager::GetFormatLocalString(key, values); });
    bundleOfSound.Set([](std::string_view name) {
        const auto* row = ResourcesCSVData::Instance().OfAsset.First(std::string(name));
        return row ? row->assetbundle_name : std::string();
    });
}

} // namespace game
