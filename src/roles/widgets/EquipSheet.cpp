/*
 * Writes prepared facts into the views shared by the equipment sheets. Main attribute, price and
 * suit are switched on or off as blocks, and a hidden block keeps its old contents until facts for
 * it come again.
 */
#include "roles/widgets/EquipSheet.h"

#include "common/widgets/Pictures.h"
#include "roles/model/Item.h"

namespace game {

void EquipSheet::ShowFacts(const Equip& equip, const EquipFacts& facts, bool levelBadge) {
    // A copy, so that clearing the level for the icon leaves the caller's piece as it is. The
    // facts were made beforehand and do not change with it.
    Equip onIcon(equip);
    if (!levelBadge) onIcon.Level = 0;
    icon_->InitItemData(onIcon, {.count = false});
    Txt_Name->SetText(facts.name);
    Txt_Part->SetText(facts.part);
    secondAttributes_.Show(facts.seconds, &Com_EquipAttribute::Refresh);

    Tran_Main->SetActive(facts.main.has_value());
    if (facts.main) {
        ShowSprite(Img_MainType, atlas::kKnapsack, facts.main->icon);
        Txt_MainName->SetText(facts.main->name);
        Txt_MainValue->SetText(facts.main->value);
    }
    Tran_Price->SetActive(facts.price.has_value());
    if (facts.price) {
        ShowSmallIcon(Img_Currency, facts.price->Type, facts.price->Id);
        Txt_Price->SetText(std::to_string(facts.price->Num));
    }
    Tran_Suit->SetActive(facts.suit.has_value());
    if (facts.suit) {
        ShowSprite(Img_Suit, atlas::kKnapsack, facts.suit->icon);
        Txt_SuitName->SetText(facts.suit->name);
        Txt_SuitCount->SetText(facts.suit->count);
        suitLines_.Show(facts.suit->lines, &Com_EquipAttribute::Refresh);
    }
}

} // namespace game
