/*
 * Fills one line-up slot, either with an own card found by its uid or with another player's card
 * given by row id and power. Both Refresh overloads go through Show, which resets the slot before
 * it draws portrait, element and power. Only the overload for own cards then adds the level and
 * keeps the uid.
 */
#include "battle_ui/widgets/Com_PvpGroupHead.h"

#include "battle_ui/model/SinglePvpManager.h"
#include "cards/model/CardManager.h"
#include "common/widgets/Pictures.h"
#include "framework/objects/Util.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/CardSkin.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_PvpGroupHead);

void Com_PvpGroupHead::Refresh(std::int64_t cardUid) {
    const CardPtr card = CardManager::Instance().GetCard(cardUid);
    Show(card ? card->Config() : nullptr, card ? AnimationUtil::GetSkinInfo(card->DefId) : nullptr,
         SinglePvpManager::Instance().CardPower(cardUid));
    if (!card) return;
    // Show has just zeroed the uid and hidden the level, so both must be set after it.
    cardUid_ = cardUid;
    Util::SetActive(Txt_Lv, true);
    Txt_Lv->SetText(fmt::format("Lv.{}", card->Level));
}

void Com_PvpGroupHead::Refresh(int cardId, int power) {
    const auto* card = CardCSVData::Instance().Lookup(cardId);
    Show(card, card ? card->asset() : nullptr, power);
}

void Com_PvpGroupHead::Show(const CardCSVDataInfo* card, const CardSkinCSVDataInfo* skin, int power) {
    cardUid_ = 0;
    GO_Empty->SetActive(!skin);
    GO_Head->SetActive(skin != nullptr);
    Util::SetActive(Txt_Lv, false);
    // Both callers pass a skin only together with a card, which is why card needs no check below.
    if (!skin) return;
    ShowSprite(Img_Head, skin->BundlePortraitRes, skin->PortraitRes);
    CardArt::ShowElement(Img_Element, *card);
    Txt_Power->SetText(std::to_string(power));
}

} // namespace game
