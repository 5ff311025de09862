/*
 * Shows a card pool with one of its cards and leads to the draw. InitData has to come before the
 * opening; without a pool the page closes at once.
 */
#include "player/city/Page_Advertment.h"

#include "cards/Open.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Page_Advertment1);
ENGINE_COMPONENT(Page_Advertment2);

void Page_Advertment::OnCreate() {
    Tap(Shade, kPlain, [this] { onClose(); });
    Tap(GO_Close, [this] { onClose(); });
    Tap(GO_Jump, [this] { onJump(); });
}

void Page_Advertment::OnOpenUI() {
    UIBase::OnOpenUI();
    if (!conf) return Close();
    const auto& params = conf->AdvertParams();
    // The card's ID is the second parameter. A shorter list or an unknown ID leaves the name empty
    // and the figure hidden.
    const auto* card = params.size() > 1 ? CardCSVData::Instance().getInfoByID(params[1]) : nullptr;
    Txt_Pool->SetText(conf->TabName);
    Txt_Card->SetText(card ? std::string(card->Name) : "");
    SkeG_Card->Owner().SetActive(card != nullptr);
    if (card) AnimationUtil::SetLith(SkeG_Card, *card, {0.7f, 0.7f, 0.7f}, 0);
    UIAni_Bg->SetLocalScale(0.6f);
    WhileOpen().Own(ScaleTo(UIAni_Bg, 1, 0.6f).Ease(Ease::OutBack));
}

void Page_Advertment::onClose() {
    Close();
    // Posted on closing by hand, not on a jump; the city page answers it by queueing card pool
    // pop-ups.
    EventManager::Instance().PostNotification(SharedEventMsg::MgrCardPool_CLOSE_IN_HANDLE);
}

void Page_Advertment::onJump() {
    OpenCardDraw(conf->ID);
    Close();
}

} // namespace game
