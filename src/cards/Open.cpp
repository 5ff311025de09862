/*
 * Opens the card pages through UIManagerEx, passing each page its data in a callback. The
 * callbacks capture by value, so they don't depend on the caller's arguments living on. The
 * functions for a paid draw all address the one Page_ExtractAnim.
 */
#include "cards/Open.h"

#include "cards/draw/Page_ExtractAnim.h"
#include "cards/draw/Page_ExtractCard.h"
#include "cards/draw/Page_ExtractPreview.h"
#include "cards/list/Page_CardList.h"
#include "cards/list/Page_CardReset.h"
#include "cards/model/CardManager.h"
#include "common/model/Guards.h"

namespace game {

void OpenCardList() { UIManagerEx::Instance().OpenUI<Page_CardList>(); }

void OpenCardListAtStart() {
    UIManagerEx::Instance().OpenUI<Page_CardList>([](auto& page) { page.ResetLocate(0); });
}

void OpenCardReset(std::int64_t cardUid) {
    const auto card = CardManager::Instance().GetCard(cardUid);
    // The null test comes first because IsRaised needs a card. Only the uid goes to the page, not
    // the card found here.
    if (card && Guards::Need(Page_CardReset::IsRaised(*card), "CARD_CANNOUT_RESET_NOT_TRAIN"))
        UIManagerEx::Instance().OpenUI<Page_CardReset>([=](auto& page) { page.InitData(cardUid); });
}

void OpenCardDraw(int poolId) {
    UIManagerEx::Instance().OpenUI<Page_ExtractCard>([=](auto& page) { page.Refresh(poolId); });
}

void OpenCardPreview(int cardId) {
    // An id without a row opens nothing.
    if (const auto* card = CardCSVData::Instance().getInfoByID(cardId))
        UIManagerEx::Instance().OpenUI<Page_ExtractPreview>([=](auto& page) { page.Refresh(*card); });
}

void OpenPaidDraw(const CardDrawResult& result, bool withMovie) {
    UIManagerEx::Instance().OpenUI<Page_ExtractAnim>(
        [=](auto& page) { page.Play(result, EOpenExtractType::PageExtractPay, withMovie); });
}

void ChangePaidDraw(const std::vector<int>& cardIds) {
    // Does nothing unless GetUI finds the page, so OpenPaidDraw has to come first.
    if (const auto page = UIManagerEx::Instance().GetUI<Page_ExtractAnim>()) page->FreshCards(cardIds, {}, {}, false);
}

void ClosePaidDraw() { UIManagerEx::Instance().closeUIInRoot<Page_ExtractAnim>(); }

} // namespace game
