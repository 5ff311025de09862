#include "cards/draw/Page_CardTempBack.h"

#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"
#include "net/login/LoginDataDispatcher.h"

namespace game {

ENGINE_COMPONENT(Com_TempCard);
ENGINE_COMPONENT(Page_CardTempBack);

void Com_TempCard::Refresh(const TempCard& waiting) {
    card->Fresh(waiting.CardId);
    Txt_Num->SetText(Format("x{0}", waiting.Num));
}

void Page_CardTempBack::OnCreate() {
    const auto boxHasRoom = [] { return Guards::Need(!CardManager::Instance().IsFull(), "CARD_BOX_NOT_EXSIT"); };
    cards_.Bind(&Com_TempCard::Refresh);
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
    const auto show = [this] { cards_.Show(CardManager::Instance().TempCards()); };
    for (const auto event : {SharedEventMsg::TEMP_CARD_CHANGE, kReconnected}) WhileOpen(event, show);
    show();
}

} // namespace game
