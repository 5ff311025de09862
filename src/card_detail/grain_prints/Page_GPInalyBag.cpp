#include "card_detail/grain_prints/Page_GPInalyBag.h"

#include "card_detail/grain_prints/Page_GPTips.h"
#include "cards/model/CardManager.h"
#include "net/login/LoginDataDispatcher.h"
#include "roles/model/BackpackManager.h"

namespace game {

ENGINE_COMPONENT(Page_GPInalyBag);

void Page_GPInalyBag::Show(CardPtr card, int position) {
    UIManagerEx::Instance().OpenUI<Page_GPInalyBag>([card, position](auto& page) {
        page.card_ = card;
        page.position_ = position;
    });
}

void Page_GPInalyBag::OnCreate() {
    Tap(Tran_Close, [this] { Close(); });
    sort_->Init([this] { ShowPrints(); });
    prints_.Bind([](Com_Item& icon, const GrainPrintPtr& print) { icon.InitItemData(*print, {.name = true}); });
    prints_.OnTap([this](const GrainPrintPtr& print) { Page_GPTips::Show(print, card_); });
}

void Page_GPInalyBag::OnOpenUI() {
    UIBase::OnOpenUI();
    for (const auto event : {SharedEventMsg::GRAIN_PRINT_INLAY, SharedEventMsg::GRAIN_PRINT_UNINLAY})
        WhileOpen(event, [this] { Close(); });
    for (const auto event : {SharedEventMsg::GRAIN_PRINT_BIND_CHANGE, SharedEventMsg::GRAIN_PRINT_LEVEL_EXP_CHANGE,
                             SharedEventMsg::GRAIN_PRINT_STAR_CHANGE, SharedEventMsg::BackpackItemChangeUI})
        WhileOpen(event, [this] { ShowPrints(); });
    WhileOpen(kReconnected, [this] {
        card_ = CardManager::Instance().GetCard(card_->Uid);
        card_ ? ShowPrints() : Close();
    });
    ShowPrints();
}

void Page_GPInalyBag::ShowPrints() {
    auto& bag = BackpackManager::Instance();
    prints_.Show(bag.FindGrainPrintPositions("Page_GPInalyBag", position_, sort_->ctype(), sort_->reverse()));
    Txt_Num->SetText(fmt::format("{}/{}", prints_.Count(), bag.BoxNum));
}

} // namespace game
