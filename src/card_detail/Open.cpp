/*
 * Opens the pages about a card, its skins, its fetters and grain prints, and the handbook, so that
 * callers need not include those pages. The two OpenCardInfo overloads meet in OpenCardPage, and
 * both OpenSkinDetail overloads hand their goods to the same page.
 */
#include "card_detail/Open.h"

#include "card_detail/fetters/Page_Fetters.h"
#include "card_detail/grain_prints/Page_GPTips.h"
#include "card_detail/handbook/Page_HandBookMain.h"
#include "card_detail/page/Page_CardInfo.h"
#include "card_detail/page/Page_CardSkinDetail.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"
#include "roles/model/BackpackManager.h"

namespace game {

static void OpenCardPage(std::int64_t cardUid, CardInfoTapType tab, std::optional<IGroup> lineUp, bool inLineUp) {
    // With a uid that matches no card the call does nothing, and no page opens.
    if (!CardManager::Instance().GetCard(cardUid)) return;
    // Captures by value, the line-up included, so the callback doesn't refer to the caller's
    // objects.
    UIManagerEx::Instance().OpenUI<Page_CardInfo>([=](auto& page) { page.InitData(cardUid, tab, lineUp, inLineUp); });
}

void OpenCardInfo(std::int64_t cardUid, CardInfoTapType tab) { OpenCardPage(cardUid, tab, {}, false); }

void OpenCardInfo(std::int64_t cardUid, const IGroup& lineUp, bool inLineUp) {
    OpenCardPage(cardUid, CardInfoTapType::CardInfo, lineUp, inLineUp);
}

void OpenSkinDetail(const CardSkinShopCSVDataInfo& goods, std::function<void()> closed) {
    Page_CardSkinDetail::Open(goods.CardSkinId, &goods, std::move(closed));
}

void OpenSkinDetail(const ShopGoodsCSVDataInfo& goods, std::function<void()> closed) {
    Page_CardSkinDetail::Open(ISkinInfo(goods).CardSkinId, &goods, std::move(closed));
}

void OpenFetters(std::int64_t cardUid) {
    UIManagerEx::Instance().OpenUI<Page_Fetters>([cardUid](auto& page) { page.InitData(cardUid); });
}

void OpenGrainPrintTip(std::int64_t itemUid) {
    // An item that is no longer in the bag, or isn't a grain print, opens no tip.
    if (BackpackManager::Instance().GetGrainPrint(itemUid)) Page_GPTips::Show(itemUid);
}

void OpenHandBook() { UIManagerEx::Instance().OpenUI<Page_HandBookMain>(); }

} // namespace game
