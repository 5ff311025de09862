#include "card_detail/Open.h"

#include "card_detail/page/Page_CardInfo.h"
#include "card_detail/page/Page_CardSkinDetail.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"

namespace game {

static void OpenCardPage(std::int64_t cardUid, CardInfoTapType tab, std::optional<IGroup> lineUp, bool inLineUp) {
    const auto card = CardManager::Instance().GetCard(cardUid);
    if (!card) return;
    UIManagerEx::Instance().OpenUI<Page_CardInfo>([=](auto& page) { page.InitData(card, tab, lineUp, inLineUp); });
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

void OpenFetters(std::int64_t /*cardUid*/) { NotBuiltYet("Page_Fetters"); }

void OpenHandBook() { NotBuiltYet("Page_HandBookMain"); }

} // namespace game
