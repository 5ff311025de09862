/*
 * Lists the cards held outside the box and asks for them to be moved in, one kind by a tap on its
 * tile or the whole list by a button. Neither request changes the list here: the page fills itself
 * again from CardManager after TEMP_CARD_CHANGE.
 */
#include "cards/draw/Page_CardTempBack.h"

#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"

namespace game {

ENGINE_COMPONENT(Com_TempCard);
ENGINE_COMPONENT(Page_CardTempBack);

void Com_TempCard::Refresh(const TempCard& waiting) {
    // The other overload hides the count, so it has to run before the count is shown.
    Refresh(waiting.CardId);
    Txt_Num->Owner().SetActive(true);
    Txt_Num->SetText(Format("x{0}", waiting.Num));
}

void Com_TempCard::Refresh(int cardId) {
    card->Fresh(cardId);
    Txt_Num->Owner().SetActive(false);
}

void Page_CardTempBack::OnCreate() {
    // Both callbacks outlive OnCreate and therefore hold their own copy of this check.
    const auto boxHasRoom = [] { return Guards::Need(!CardManager::Instance().IsFull(), "CARD_BOX_NOT_EXSIT"); };
    cards_.Bind([](Com_TempCard& tile, const TempCard& waiting) { tile.Refresh(waiting); });
    cards_.OnTap([=](const TempCard& waiting) {
        if (boxHasRoom()) CardRequestDispatcher::Instance().ReqTakeOutTempCard(waiting.CardId);
    });
    Tap(GO_OneKey, [this, boxHasRoom] {
        if (boxHasRoom() && cards_.Count() > 0) CardRequestDispatcher::Instance().ReqBatchTakeOutTempCard();
    });
    Tap(GO_close, [this] { Close(); });
}

void Page_CardTempBack::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::TEMP_CARD_CHANGE});
}

void Page_CardTempBack::Fill() { cards_.Show(CardManager::Instance().TempCards()); }

} // namespace game
