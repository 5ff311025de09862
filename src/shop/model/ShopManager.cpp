/*
 * Applies the server's messages about stores and skin offers to an in-memory copy, from which
 * pages read. The two init handlers replace everything and post nothing, while the others update
 * the copy first and then post their event, so that a listener already reads the new state. Store
 * offers are joined with their table rows on arrival, and those without a row are dropped. A skin
 * purchase is only sent from here, and the copy changes when the server's push comes.
 */
#include "shop/model/ShopManager.h"

#include <climits>

#include "cards/model/CardManager.h"
#include "player/model/PlayerDataManager.h"
#include "shop/model/RechargeManager.h"
#include "tables/cards/CardSkin.h"
#include "tables/system/SelfType.h"
#include "ui/dialogs/DialogTipsMgr.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game {

const Shop* ShopManager::GetShop(int shopId) const {
    const auto found = shops_.find(shopId);
    return found == shops_.end() ? nullptr : &found->second;
}

// Goes through the row's ShopId first, so a row whose store the server has not sent gives null
// just like goods missing from a store.
const Goods* ShopManager::GetGoods(const ShopGoodsCSVDataInfo& goodsConf) const {
    const Shop* shop = GetShop(goodsConf.ShopId);
    return shop ? shop->goods.Find(goodsConf.ID) : nullptr;
}

// A skin that the player has counts as sold out whatever the counts say. Otherwise LimitBuy
// decides, and 0 means no limit: a limit of 3 with 3 bought is sold out, while a limit of 0 with
// 50 bought is not.
bool ShopManager::SaleOut(const Goods& goods) {
    // Only the first resource of the row is looked at, so a skin further back in a bundle does not
    // mark it as sold out.
    const auto sold = FirstItem(goods.goodsConf->Resources());
    const auto* skin =
        sold && sold->Type == pb::RESOURCE_CARD_SKIN ? CardSkinCSVData::Instance().Lookup(sold->Id) : nullptr;
    if (skin && CardManager::Instance().CardHasSkin(skin->CardId, skin->ID)) return true;
    return goods.goodsConf->LimitBuy != 0 && goods.BuyCount >= goods.goodsConf->LimitBuy;
}

bool ShopManager::SellsCardSkin(int cardSkinId) const {
    // SetCardSkin stores -1 for offers without a table row. Without this check, asking for -1
    // would match them.
    return cardSkinId != -1 &&
           std::ranges::any_of(cardSkins_, [&](const auto& entry) { return entry.second.CardSkinId == cardSkinId; });
}

void ShopManager::BuyCardSkin(const CardSkinShopCSVDataInfo* goods, const CardSkinCSVDataInfo* skin) {
    if (!goods || !skin) return;
    const auto currency = static_cast<pb::SpecialID>(goods->MoneyType);
    const bool real = currency == pb::SPECIAL_REAL_MONEY;
    // Only currencies other than real money are compared with the player's balance. This comes
    // before the question, so that he is not asked to confirm what he can't pay.
    if (!real && !PlayerDataManager::Instance().CheckEnough(currency, static_cast<int>(goods->MoneyNum)))
        return DialogTipsMgr::Instance().ResNotEnough(currency);

    const std::string question = LocalizationManager::GetFormatLocalString(
        real ? "UI_SHOP_CARDSKIN_RMB_BUY" : "UI_SHOP_CARDSKIN_DIAMOND_BUY",
        SelfTypeCSVData::Instance().GetTextTagString(currency), goods->MoneyNum, std::string(skin->Name));
    // The callback runs later, when the player confirms. It holds the pointer and no copy, so the
    // row must outlive the dialog.
    Page_Dialog::Show(LocalizationManager::GetLocalString("UI_BASIC_BUY"), question,
                      CancelAndOk([goods] { RechargeManager::SendBuyGood(goods->MoneyType, goods->ID); }));
}

void ShopManager::S2CNotifyShopInit_init(const pb::S2CNotifyShopInit& data) {
    // Stores that the new message does not name must disappear, since SetShop only adds or
    // replaces.
    shops_.clear();
    for (const auto& shop : data.shops()) SetShop(shop);
}

void ShopManager::S2CNotifyFlushShop_handle(const pb::S2CNotifyFlushShop& data) {
    SetShop(data.shop());
    EventManager::Instance().PostNotification(SharedEventMsg::RETURN_FLUSH_SHOP, data.shop().shop_id());
}

void ShopManager::RecevBuyShopGoods(const pb::ResBuyShopGoods& data) {
    std::vector<GoodsBuy> lines;
    for (const auto& bought : data.goods()) {
        // The event gets each line of the answer, even one whose goods are not held, because it
        // reports the purchase and not the state of the model.
        lines.push_back({bought.goods_id(), bought.num()});
        const auto* row = ShopGoodsCSVData::Instance().getInfoByID(bought.goods_id());
        // The indexing below would otherwise create an empty store or an offer with a null
        // goodsConf.
        if (!row || !GetGoods(*row)) continue;
        int& count = shops_[row->ShopId].goods[row->ID].BuyCount;
        // The sum is made in 64 bits and then clamped, so a count of 2147483640 plus 10 becomes
        // INT_MAX and does not wrap, and a negative sum becomes 0.
        count = static_cast<int>(std::clamp<std::int64_t>(std::int64_t{count} + bought.num(), 0, INT_MAX));
    }
    EventManager::Instance().PostNotification(SharedEventMsg::BUY_GOODS_SUCCES, lines);
}

void ShopManager::S2CNotifyCardSkinShopInit_handler(const pb::S2CNotifyCardSkinShopInit& data) {
    cardSkins_.Clear();
    for (const auto& goods : data.goods()) SetCardSkin(goods);
}

void ShopManager::S2CNotifyAddCardSkinGoods_handler(const pb::S2CNotifyAddCardSkinGoods& data) {
    for (const auto& goods : data.goods()) SetCardSkin(goods);
    EventManager::Instance().PostNotification(SharedEventMsg::UI_SHOP_CARD_SKIN_ADD);
}

void ShopManager::S2CNotifyDelCardSkinGoods_handler(const pb::S2CNotifyDelCardSkinGoods& data) {
    for (const int goodsId : data.goods_id()) cardSkins_.Remove(goodsId);
    EventManager::Instance().PostNotification(SharedEventMsg::UI_SHOP_CARD_SKIN_DELETE);
}

void ShopManager::S2CNotifyCardSkinGoodsChange_handler(const pb::S2CNotifyCardSkinGoodsChange& data) {
    // SetCardSkin inserts what it does not find, so a change for goods that are not held has to be
    // stopped here.
    if (!cardSkins_.Contains(data.goods().goods_id())) return;
    EventManager::Instance().PostNotification(SharedEventMsg::UI_SHOP_CARD_SKIN_UPDATE, SetCardSkin(data.goods()));
}

void ShopManager::SetShop(const pb::MsgShopInfo& info) {
    // The store is created on its first message and reused afterwards, which lets init and flush
    // share this method.
    Shop& shop = shops_[info.shop_id()];
    shop.ShopId = info.shop_id();
    shop.NextFlushTime = info.next_flush_time();
    // The list is rebuilt and not merged, so pointers from an earlier GetGoods are dead after
    // this. A negative count from the server is stored as 0.
    shop.goods.Clear();
    for (const auto& goods : info.goods())
        if (const auto* row = ShopGoodsCSVData::Instance().getInfoByID(goods.goods_id()))
            shop.goods[row->ID] = {row->ID, std::max(goods.buy_count(), 0), row};
}

ShopCardSkinGoods ShopManager::SetCardSkin(const pb::MsgCardSkinGoods& info) {
    const auto* row = CardSkinShopCSVData::Instance().getInfoByID(info.goods_id());
    // Adds or overwrites the offer, and returns a copy that can travel with an event. Unlike a
    // store's offer, one without a row is kept, with -1 as its skin.
    return cardSkins_[info.goods_id()] = {info.goods_id(), info.buy(), info.end_time(), row ? row->CardSkinId : -1};
}

} // namespace game
