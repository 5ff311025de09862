/*
 * Compares the owned number of a material with the number needed and colours the text by the
 * result.
 */
#include "card_detail/widgets/Com_ProgressItem.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "player/model/PlayerDataManager.h"

namespace game {

ENGINE_COMPONENT(Com_ProgressItem);

void Com_ProgressItem::OnCreate() {
    // Asks for the item at the time of the tap, so it follows the latest Refresh.
    Tap(this, [this] { OpenItemSources(material->Shown()); });
}

void Com_ProgressItem::Refresh(const ResourceItem& item) {
    const int owned = PlayerDataManager::Instance().GetResourceNum(item.Type, item.Id);
    material->Refresh(item, {.count = false});
    Txt_NumNow->SetText(fmt::format("{}/{}", owned, item.Num));
    // Having exactly enough counts as enough: 5/5 is in the normal colour, 4/5 in the bad one.
    Txt_NumNow->SetColor(owned < item.Num ? colors::kBad : colors::kText);
}

} // namespace game
