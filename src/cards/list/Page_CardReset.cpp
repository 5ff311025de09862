#include "cards/list/Page_CardReset.h"

#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"
#include "tables/system/Discrete.h"

namespace game {

ENGINE_COMPONENT(Page_CardReset);

void Page_CardReset::OnCreate() {
    Tap(Tran_Cancle, [this] { Close(); });
    Tap(GO_close, [this] { Close(); });
    Tap(Tran_Sure, [this] {
        if (Guards::Afford(price_.Price(), "DIAMOND_NOT_ENOUGH"))
            CardRequestDispatcher::Instance().SendCardReset(cardUid_);
    });
}

void Page_CardReset::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::CARD_RESET_RETURN, [this] { Close(); });
    price_.Show(pb::SPECIAL_DIAMOND, *DiscreteCSVData::Instance().CARD_RESET_CONSUME_DIAMOND);
}

} // namespace game
