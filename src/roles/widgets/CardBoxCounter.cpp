/*
 * Writes the number of cards and the size of the box into one text. Refresh reads both afresh from
 * CardManager and nothing is cached here, so the message about the box only has to trigger it.
 */
#include "roles/widgets/CardBoxCounter.h"

#include "cards/model/CardManager.h"
#include "shop/Open.h"
#include "tables/shop/Mall.h"

namespace game {

ENGINE_COMPONENT(CardBoxCounter);

void CardBoxCounter::Refresh() {
    const auto& cards = CardManager::Instance();
    Txt_Add->SetText(fmt::format("{}/{}", cards.AllCards().size(), cards.BoxNum));
}

void CardBoxCounter::OnCreate() {
    Tap(this, [] { OpenMall(ShopingMallTabType::PROP); });
    WhileAlive(SharedEventMsg::CARD_BOX_NUM_CHANGE, [this] { Refresh(); });
}

} // namespace game
