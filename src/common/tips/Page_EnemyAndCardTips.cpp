/*
 * Fills one bubble with either a card or an enemy and places it beside the tapped icon. Both open
 * methods remember the icon, switch one picture on and the other off, and end in ShowTexts; Fill
 * then uses the remembered icon for the position.
 */
#include "common/tips/Page_EnemyAndCardTips.h"

#include "common/widgets/Placement.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardSkin.h"
#include "tables/fights/Enemy.h"

namespace game {

ENGINE_COMPONENT(Page_EnemyAndCardTips);

void Page_EnemyAndCardTips::OpenCardTips(int cardId, Ref<Node> itemObj) {
    itemObj_ = itemObj;
    const auto* card = CardCSVData::Instance().getInfoByID(cardId);
    card_->Active(card != nullptr);
    enemy_->Active(false);
    // An unknown id clears both texts, which would otherwise still describe the entry shown
    // before.
    if (!card) return ShowTexts({}, {});
    card_->Refresh({pb::RESOURCE_CARD, cardId, 1}, {.count = false});
    ShowTexts(card->Name, card->asset() ? std::string(card->asset()->Des) : "");
}

void Page_EnemyAndCardTips::OpenEnemyTips(int enemyId, Ref<Node> itemObj) {
    itemObj_ = itemObj;
    const auto* enemy = EnemyCSVData::Instance().getInfoByID(enemyId);
    card_->Active(false);
    enemy_->Active(enemy != nullptr);
    if (!enemy) return ShowTexts({}, {});
    enemy_->Refresh(*enemy);
    ShowTexts(enemy->Name, enemy->Desc);
}

void Page_EnemyAndCardTips::OnCreate() { SetCloseInfo(Owner()); }

void Page_EnemyAndCardTips::Fill() { PlaceBeside(*Tran_Tips, itemObj_); }

void Page_EnemyAndCardTips::ShowTexts(std::string name, std::string description) {
    Txt_Name->SetText(std::move(name));
    Txt_Des->SetText(std::move(description));
    // A long description may have been scrolled; the next one begins at its origin again.
    Txt_Des->Owner().SetAnchoredPosition({});
}

} // namespace game
