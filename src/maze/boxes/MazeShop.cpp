/*
 * Fills the trader's shop page, its tiles and the dialog that asks before a purchase. A tap on a
 * tile goes through OfferPurchase, which opens the dialog, and the dialog's confirm button only
 * sends a request; nothing is changed locally. MYSTERY_GOODS_CHANGE then closes the dialog and
 * lets the shop redraw, present the wares as a reward and make the trader speak. The dialog and
 * that event carry just goods ids, and each step reads ware, price and limit again through
 * TraderOfferOf.
 */
#include "maze/boxes/MazeShop.h"

#include "common/model/CommonRewardManager.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "maze/model/MarzeRequestDispatcher.h"
#include "net/RequestFailed.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "tables/system/Unit.h"

namespace game {

namespace {

/// The Type of the trader's lines in UnitInteract, and their SayTypes.
constexpr int kTraderLines = 1, kSaidWhenTapped = 1, kSaidAfterPurchase = 2;
constexpr int kTapsPerReport = 5;

struct TraderOffer {
    ResourceItem ware, price;
    // Zero hides the count of purchases on the tile. Whether goods are sold out is asked of
    // MysteryGoods, not worked out from this number.
    int limit = 0;
};

/// Returns nothing for goods whose row is missing, or lacks the ware or the price.
std::optional<TraderOffer> TraderOfferOf(int goodsId) {
    const auto* row = MarzeShopGoodsCSVData::Instance().getInfoByID(goodsId);
    if (!row) return std::nullopt;
    const auto ware = FirstItem(row->Resources()), price = FirstItem(row->Consumes());
    if (!ware || !price) return std::nullopt;
    return TraderOffer{*ware, *price, row->LimitBuy};
}

ResourceInfo WareInfo(const ResourceItem& item) {
    // An item that the manager cannot describe gives a default ResourceInfo, so callers need no
    // check.
    return PlayerDataManager::Instance().GetResourceInfo(item.Type, item.Id).value_or(ResourceInfo());
}

void OfferPurchase(const MysteryGoods& goods) {
    const auto offer = TraderOfferOf(goods.GoodsId);
    // The order matters: the price may be read only once the offer is known to exist, and goods
    // that are sold out never reach the question of whether the player can afford them.
    if (offer && Guards::Need(!goods.SaleOut(), "GOODS_BUY_BEFORE") && Guards::Afford(offer->price))
        UIManagerEx::Instance().OpenUI<Page_MarzeGoodsSureBuy>([id = goods.GoodsId](auto& page) { page.InitData(id); });
}

} // namespace

ENGINE_COMPONENT(Com_MarzeMysteryGoods);
ENGINE_COMPONENT(Page_MarzeGoodsSureBuy);
ENGINE_COMPONENT(Page_MarzeMysteryShop);

void Com_MarzeMysteryGoods::Refresh(const MysteryGoods& goods) {
    const auto offer = TraderOfferOf(goods.GoodsId);
    if (!offer) return Active(false);
    const ResourceInfo ware = WareInfo(offer->ware);
    Txt_GoodsName->SetText(ware.Name);
    Txt_Num->SetText(fmt::format("x{}", offer->ware.Num));
    ShowSprite(Img_Item, ware.Bundle, ware.Asset);
    if (const auto* quality = QualityCSVData::Instance().getInfoByID(ware.Quality))
        ShowSprite(Img_Bg, quality->BundleShopImg, quality->ShopImg);
    price_.Show(offer->price);
    Txt_MoneyNum->SetText(MiscUtil::NumFormat(std::to_string(offer->price.Num)));
    // The count and the sold-out mark exclude each other; goods without a limit that are not sold
    // out show neither.
    Tran_BuyCoount->SetActive(offer->limit != 0 && !goods.SaleOut());
    // With a limit of 5 and 2 already bought, the text gets 3 and 5.
    LocalizationManager::SetFormatTextDesc(Txt_Capition, "ui_marze_can_buy_count", offer->limit - goods.BuyCount,
                                           offer->limit);
    Tran_buy->SetActive(goods.SaleOut());
}

void Page_MarzeGoodsSureBuy::InitData(int goodsId) {
    goodsId_ = goodsId;
    const auto offer = TraderOfferOf(goodsId);
    if (!offer) return;
    item_->Refresh(offer->ware);
    Txt_GoodsName->SetText(WareInfo(offer->ware).Name);
    LocalizationManager::SetFormatTextDesc(Txt_Desc, "ENSURE_CONSUME_BUY_GOODS", WareInfo(offer->price).Name,
                                           offer->price.Num);
}

void Page_MarzeGoodsSureBuy::OnCreate() {
    // Sending does not close the dialog; that is left to the two events bound in OnOpenUI.
    // goodsId_ is read at the tap, so this one binding serves whatever id InitData set last.
    Tap(Tran_Sure, [this] { MarzeRequestDispatcher::SendBuyMysteryGoods({goodsId_}); });
    Tap(Tran_Cancle, [this] { Close(); });
}

void Page_MarzeGoodsSureBuy::OnOpenUI() {
    UIBase::OnOpenUI();
    WhileOpen(SharedEventMsg::MYSTERY_GOODS_CHANGE, [this] { Close(); });
    WhileOpen(kAnswerLost, [this] { Close(); });
}

void Page_MarzeMysteryShop::OnCreate() {
    Tap(Tran_Lithography, kPlain, [this] { OnTraderTapped(); });
}

void Page_MarzeMysteryShop::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_MYSERY_SHOP_PAGE", .showPhysical = false, .specials = {pb::SPECIAL_MAZE}});
    // The event has to carry a std::vector<int> of goods ids, because Data is asked for exactly
    // that type. It is missing from FillAfter below since OnBought calls Fill itself.
    WhileOpen(SharedEventMsg::MYSTERY_GOODS_CHANGE,
              [this](const Event& bought) { OnBought(bought.Data<std::vector<int>>()); });
    FillAfter({SharedEventMsg::RefreshPlayerProperty, SharedEventMsg::MARZE_MYSTER_SHOP_GOODS_INIT});
    // Taps of an earlier visit don't count towards the next report.
    clickCount_ = 0;
    speech_.Hide();
}

void Page_MarzeMysteryShop::Fill() {
    const MarzeBoxInfo* box = MarzeManager::Instance().GetBox(boxId_);
    if (!box) return Close();
    // This is a copy, so sorting leaves the order in the manager's box untouched. The highest id
    // comes first: 3, 7, 5 becomes 7, 5, 3.
    auto goods = box->MysteryGoods;
    std::ranges::stable_sort(goods, std::greater(), &MysteryGoods::GoodsId);
    goods_.Show(goods, &Com_MarzeMysteryGoods::Refresh, OfferPurchase, {});
}

void Page_MarzeMysteryShop::OnBought(const std::vector<int>& goodsIds) {
    Fill();
    ResourceItems wares;
    // Ids without a usable offer are left out of the reward rather than shown empty.
    for (const int id : goodsIds)
        if (const auto offer = TraderOfferOf(id)) wares.push_back(offer->ware);
    CommonRewardManager::Instance().Reward(wares);
    Say(kSaidAfterPurchase);
}

void Page_MarzeMysteryShop::OnTraderTapped() {
    Say(kSaidWhenTapped);
    // Each tap makes the trader speak, but only the fifth is reported: taps 1 to 4 return here,
    // and the fifth sets the count back to 0 before sending.
    if (++clickCount_ < kTapsPerReport) return;
    clickCount_ = 0;
    PlayerDataDispatcher::Instance().SendClickMysteryTrader();
}

void Page_MarzeMysteryShop::Say(int sayType) {
    if (const auto* line = UnitInteractCSVData::Instance().GetInfo(kTraderLines, sayType)) speech_.Say(line->Content);
}

} // namespace game
