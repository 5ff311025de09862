/*
 * Switches a tile between a card and an empty slot. Each method sets both Empty and entity, so a
 * reused tile keeps nothing visible from its former state.
 */
#include "card_detail/widgets/Com_CardEntityStrengthen.h"

#include "common/widgets/Pictures.h"

namespace game {

ENGINE_COMPONENT(Com_CardEntityStrengthen);

void Com_CardEntityStrengthen::Refresh(const CardPtr& card, bool openSelect, bool select) {
    Empty->SetActive(false);
    entity->Active(true);
    entity->Refresh(card, {.openSelect = openSelect, .select = select, .levelMark = "Lv."});
}

void Com_CardEntityStrengthen::ShowChosen(const CardPtr& card, bool showName) {
    Empty->SetActive(false);
    entity->Active(true);
    entity->Refresh(card, {.showName = showName});
}

void Com_CardEntityStrengthen::ShowEmpty(bool canAdd) {
    Empty->SetActive(true);
    entity->Active(false);
    ShowPlus(add, canAdd);
}

void Com_CardEntityStrengthen::RefreshDormitoryRoom(int cardId) {
    // The tile takes a card, so a temporary one is made that carries only the row id; its name and
    // level are therefore switched off.
    const auto kind = std::make_shared<Card>();
    kind->DefId = cardId;
    Empty->SetActive(false);
    entity->Active(true);
    entity->Refresh(kind, {.showName = false, .showLv = false});
}

} // namespace game
