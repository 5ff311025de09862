/*
 * Lists the prints for one hole in the order chosen in the sort menus, and opens the tip of a
 * tapped print. The tip sends the request to lay it in; this page only waits for the notice and
 * then closes. Other changes to prints or the backpack fill the list again.
 */
#include "card_detail/grain_prints/Page_GPInalyBag.h"

#include "card_detail/grain_prints/Page_GPTips.h"
#include "cards/model/CardManager.h"
#include "roles/model/BackpackManager.h"

namespace game {

ENGINE_COMPONENT(Page_GPInalyBag);

void Page_GPInalyBag::Show(std::int64_t cardUid, int position) {
    UIManagerEx::Instance().OpenUI<Page_GPInalyBag>([cardUid, position](auto& page) {
        page.cardUid_ = cardUid;
        page.position_ = position;
    });
}

void Page_GPInalyBag::OnCreate() {
    Tap(Tran_Close, [this] { Close(); });
    sort_->Init([this] { Fill(); });
    prints_.Bind([](Com_Item& icon, const GrainPrintPtr& print) { icon.InitItemData(*print, {.name = true}); });
    prints_.OnTap([this](const GrainPrintPtr& print) { Page_GPTips::Show(print->Uid, cardUid_); });
}

void Page_GPInalyBag::OnOpenUI() {
    using namespace SharedEventMsg;
    UIBase::OnOpenUI();
    // Either notice means that the hole has changed, so the choice offered here is over.
    for (const auto event : {GRAIN_PRINT_INLAY, GRAIN_PRINT_UNINLAY}) WhileOpen(event, [this] { Close(); });
    FillAfter({GRAIN_PRINT_BIND_CHANGE, GRAIN_PRINT_LEVEL_EXP_CHANGE, GRAIN_PRINT_STAR_CHANGE, BackpackItemChangeUI});
}

void Page_GPInalyBag::Fill() {
    // The card is looked up by its id at each filling, and the page closes if it is gone.
    if (!CardManager::Instance().GetCard(cardUid_)) return Close();
    auto& bag = BackpackManager::Instance();
    prints_.Show(bag.FindGrainPrintPositions("Page_GPInalyBag", position_, sort_->ctype(), sort_->reverse()));
    Txt_Num->SetText(fmt::format("{}/{}", prints_.Count(), bag.BoxNum));
}

} // namespace game
