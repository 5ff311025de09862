/*
 * Lets the player pick a featured card of a pool and pay for it with the pool's points. Refresh
 * must set the pool's id before Fill, which looks the pool up and builds the rows. A row's button
 * opens the confirmation window through OpenSureWindow, and Exchange sends the card chosen there.
 * The success event hides the window and fills the page again, so points and buttons follow the
 * new balance.
 */
#include "cards/draw/Page_ChangeCard.h"

#include "cards/Open.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/Guards.h"
#include "net/RequestFailed.h"
#include "tables/system/Discrete.h"
#include "ui/dialogs/ButtonLook.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/text/LocalizationText.h"

namespace game {
namespace {

int PointsForACard() { return *DiscreteCSVData::Instance().LIMIT_CARD_POOL_NEED_EXECHAGE_POINT; }

} // namespace

ENGINE_COMPONENT(Com_ChangeCard);
ENGINE_COMPONENT(Page_ChangeCard);

void Com_ChangeCard::Refresh(int cardId, bool affordable, Action exchange) {
    const auto* card = CardCSVData::Instance().getInfoByID(cardId);
    // Returns before the id and the callback are replaced, so a hidden row still holds its
    // previous ones.
    if (!card) return Active(false);
    cardId_ = cardId;
    exchange_ = std::move(exchange);
    showcase_.Show(*card);
    // Only the look changes; the button still reacts to taps, and OpenSureWindow checks the points
    // again.
    Com_DialogBtn::FreshButton(Img_Change, Txt_Change, affordable ? kConfirmButton : kUnusedButton);
}

void Com_ChangeCard::OnCreate() {
    Tap(GO_Details, kPlain, [this] { OpenCardPreview(cardId_); });
    Tap(Img_Change, [this] { exchange_(); });
}

void Page_ChangeCard::OnCreate() {
    Tap(GO_Close, [this] { Close(); });
    Tap(GO_SureClose, [this] { GO_SureWindow->SetActive(false); });
    Tap(GO_Cancel, [this] { GO_SureWindow->SetActive(false); });
    Tap(GO_Sure, [this] { Exchange(); });
}

void Page_ChangeCard::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::NOTICE_EXECHANGE_CARD_SUCC, [this] {
        GO_SureWindow->SetActive(false);
        Fill();
    });
    WhileOpen(kAnswerLost, [this] { Close(); });
    LocalizationManager::SetFormatTextDesc(Txt_ExechangePointTip, "UI_EXECHANGEPOINT_TIP", PointsForACard());
    GO_SureWindow->SetActive(false);
}

void Page_ChangeCard::Fill() {
    pool_ = CardManager::Instance().GetPool(poolId_);
    // The pool can be gone by the time of a refill, and the rows below read pool_.
    if (!pool_) return Close();
    ShowDrawProgress(Sli_ExechangePoint, Txt_ExechangePointProgress, pool_->ExechagePoint, PointsForACard());
    cards_.Show(
        SummonCSVData::Instance().getInfoByID(poolId_)->UpCards(), [this](Com_ChangeCard& row, const int& cardId) {
            // Reaching the price exactly is enough: at a price of 200, 199 points give the unused
            // look and 200 the confirming one.
            row.Refresh(cardId, pool_->ExechagePoint >= PointsForACard(), [this, cardId] { OpenSureWindow(cardId); });
        });
}

void Page_ChangeCard::OpenSureWindow(int cardId) {
    if (!Guards::Need(pool_->ExechagePoint >= PointsForACard(), "EXECHAGE_POINT_NOT_ENOUGH")) return;
    // Kept for Exchange, which runs on a later tap and gets no argument.
    selectedCardId_ = cardId;
    GO_SureWindow->SetActive(true);
    GO_Chosen->Fresh(cardId);
    LocalizationManager::SetFormatTextDesc(Txt_ChangeCardTip, "UI_EXECHANGE_CARD_TIP", PointsForACard());
}

void Page_ChangeCard::Exchange() {
    // Asks for room for one copy of the chosen card before anything is sent. The window stays open
    // until the success event arrives.
    if (Guards::Need(CardManager::Instance().PlaceEnough({{selectedCardId_, 1}}), "CARD_BOX_NOT_EXSIT"))
        CardRequestDispatcher::Instance().SendExechangeCard(poolId_, selectedCardId_);
}

} // namespace game
