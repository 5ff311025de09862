/*
 * Asks for the bytes of the localisation table on waking, and loads its rows from the callback.
 */
#include "tables/system/UIScene.h"

#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(UIScene);

void UIScene::OnWake() {
    auto& texts = LocalizationCSVData::Instance();
    texts.fillBytes(texts.Name(), [&texts] { texts.loadData(texts.Name()); });
}

} // namespace game
