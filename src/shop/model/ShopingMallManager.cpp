/*
 * Holds the offers of the mall by tab, lists them for pages, decides on red points and starts
 * purchases. Offers are shared objects that are updated in place, so a page that holds one sees
 * new counts and times without asking again. Server messages change the lists first and post their
 * events afterwards. A purchase does not touch the count here: that waits for ChangeGoods.
 */
#include "shop/model/ShopingMallManager.h"

#include "common/model/Guards.h"
#include "framework/util/PlayerPreferences.h"
#include "framework/util/TimeTexts.h"
#include "net/platform/QXBridge.h"
#include "shop/model/ShoppingMallDataDispatcher.h"
#include "ui/dialogs/DialogTipsMgr.h"

namespace game {
namespace {

bool IsLevelPack(const std::shared_ptr<ShopingMallGoods>& goods) {
    return goods->Config->UnlockConditionType == "PLAYER_TO_LEVEL";
}

std::shared_ptr<ShopingMallGoods> MallGoodsOf(const ShopingMallCSVDataInfo& row) {
    auto goods = std::make_shared<ShopingMallGoods>();
    goods->ID = row.ID;
    goods->Config = &row;
    return goods;
}

// Shared by the first arrival and later changes. The values go through SetValue because rows may
// listen to them. LimitBuyTime is not among them and is set by AddGoods alone.
void SetCountAndTimes(ShopingMallGoods& goods, const pb::MsgShopMallGoods& info) {
    goods.BuyCount.SetValue(std::max(info.buy_count(), 0));
    goods.EffectTime.SetValue(info.effect_time());
    goods.NextBuyTime.SetValue(info.next_buy_time());
    goods.LimitBuyLeftTime.SetValue(info.limit_buy_left_time());
}

} // namespace

std::optional<float> ShopingMallGoods::Money() const {
    // A fixed price wins over the list of prices, and 0 means that there is no fixed one.
    if (Config->MoneyNum != 0) return Config->MoneyNum;
    const Ints& prices = Config->MoneyArrParser();
    if (prices.empty()) return {};
    // The count of purchases picks the price, and the last price holds from then on. With prices
    // 10, 20 and 30, a count of 0 gives 10, 2 gives 30, and 7 still gives 30.
    return static_cast<float>(prices[std::clamp<std::ptrdiff_t>(BuyCount.Value(), 0, std::ssize(prices) - 1)]);
}

bool ShopingMallGoods::SoldOut() const { return Config->LimitBuyType != 0 && BuyCount >= Config->LimitBuyCount; }

bool ShopingMallGoods::Waiting() const { return NextBuyTime > MiscUtil::CurrentTimestap(); }

ShopingMallManager::GoodsList ShopingMallManager::GetGoodsByType(ShopingMallTabType tab, bool playerLv) const {
    const auto held = goods_.find(tab);
    if (held == goods_.end()) return {};

    // This copies the list but shares the goods, so the erasing, adding and sorting below leave
    // goods_ as it is.
    GoodsList listed = held->second;
    std::erase_if(listed, [](const auto& goods) {
        return goods->Config->AfterSoldOutHidden && goods->BuyCount >= goods->Config->LimitBuyCount;
    });
    // The placeholder is made anew on each call and lives only in the returned list, so Find does
    // not know it. Find in turn tells nextLv which packs are already held.
    if (tab == ShopingMallTabType::KAC && playerLv && std::ranges::none_of(listed, IsLevelPack)) {
        if (const auto* next = ShopingMallCSVData::Instance().nextLv([this](int id) { return Find(id) != nullptr; }))
            listed.emplace_back(MallGoodsOf(*next))->Have = false;
    }
    // The pairs are compared in descending order, and true ranks above false. Open goods with Sort
    // 3 and 9 and a sold-out one with Sort 12 come out as 9, 3, 12. Equal pairs keep their order
    // of arrival, because the sort is stable.
    std::ranges::stable_sort(listed, std::greater(),
                             [](const auto& goods) { return std::pair(!goods->SoldOut(), goods->Config->Sort); });
    return listed;
}

bool ShopingMallManager::CheckContainGoodsByType(ShopingMallTabType tab) const {
    const auto held = goods_.find(tab);
    return held != goods_.end() && !held->second.empty();
}

bool ShopingMallManager::CanBuy(const ShopingMallGoods& goods) {
    // Goods without a limit are left out, since buying them could never put the red point out.
    return goods.Config->RedDot && goods.Config->LimitBuyType != 0 && !goods.SoldOut();
}

bool ShopingMallManager::CanBuy(ShopingMallTabType tab) const {
    // The placeholder must stay out, hence the false: CanBuy for single goods does not look at
    // Have and could count it.
    return std::ranges::any_of(GetGoodsByType(tab, false), [](const auto& goods) { return CanBuy(*goods); });
}

std::string ShopingMallManager::GetRedDotKey(ShopingMallTabType tab) {
    // The names are indexed by the value of the tab, so their order must follow the enum. They are
    // also keys of stored preferences, so renaming one loses the day saved under it. A value
    // beyond the list, such as 9, becomes "9".
    static constexpr std::array kNames{"None", "PAY", "DIAMOND", "KAC", "PROP", "CumulativeRecharge"};
    const auto index = static_cast<size_t>(tab);
    return index < kNames.size() ? kNames[index] : std::to_string(static_cast<int>(tab));
}

bool ShopingMallManager::CheckRedDot() const {
    using enum ShopingMallTabType;
    const auto today = MiscUtil::GetDay(MiscUtil::CurrentTimestap());
    // The stored day is compared before the goods are looked at, so a tab visited today is skipped
    // without building its list.
    return std::ranges::any_of(std::array{PAY, DIAMOND, KAC, PROP, CumulativeRecharge},
                               [&](auto tab) { return MiscUtil::GetInt(GetRedDotKey(tab)) != today && CanBuy(tab); });
}

void ShopingMallManager::SendBuyShopMall(const ShopingMallGoods& goods) {
    // The platform takes real money without asking the server, so what the server would refuse is refused here.
    const auto price = goods.Money();
    // The order picks the text: sold-out goods get their own, while a placeholder, a waiting time
    // and a missing price share the second one. Past this point the price can be read.
    if (!Guards::Need(!goods.SoldOut(), "GOODS_IS_BUY") ||
        !Guards::Need(goods.Have && !goods.Waiting() && price, "CANNOUT_BUY"))
        return;

    const ShopingMallCSVDataInfo& row = *goods.Config;
    // Real money leaves here with the platform's own product id, and the request to the server
    // below is not sent.
    if (row.MoneyType == pb::SPECIAL_REAL_MONEY) return QXBridge::Instance().Pay(row.ThirdId, *price, row.Name);

    const ResourceItem cost(pb::RESOURCE_SPECIAL, row.MoneyType, static_cast<int>(*price));
    // A lack of this currency has its own dialog, so it is tested before the general check, which
    // handles the other costs.
    if (row.MoneyType == pb::SPECIAL_PAY_MONEY && !CanAfford(cost))
        return DialogTipsMgr::Instance().ResNotEnough(pb::SPECIAL_PAY_MONEY);
    if (Guards::Afford(cost)) ShoppingMallDataDispatcher::Instance().SendBuyShopMallGoods(goods);
}

void ShopingMallManager::InitShopMall(const pb::S2CNotifyShopMallInit& data) {
    // Pages may still hold the old objects, which stay alive but are no longer updated.
    goods_.clear();
    AddGoods({data.goods().begin(), data.goods().end()});
}

void ShopingMallManager::ChangeGoods(const pb::S2CNotifyShopMailGoodsChange& data) {
    // Unknown goods are skipped, but both events are still posted.
    if (const auto goods = Find(data.goods().goods_id())) SetCountAndTimes(*goods, data.goods());
    EventManager::Instance().PostNotification(SharedEventMsg::FLUSH_SHOPING_MALL);
    EventManager::Instance().PostNotification(SharedEventMsg::SHOPING_MALL_BUY_SUCCES);
}

void ShopingMallManager::RemoveGoods(const pb::S2CNotifyShopMallGoodsDelete& data) {
    // The message names only ids and not tabs, so each tab is searched.
    for (const int id : data.goods_id())
        for (auto& [tab, list] : goods_) std::erase_if(list, [&](const auto& goods) { return goods->ID == id; });
    EventManager::Instance().PostNotification(SharedEventMsg::FLUSH_SHOPING_MALL);
}

void ShopingMallManager::AddGoods(const std::vector<pb::MsgShopMallGoods>& infos) {
    bool added = false, mayCall = false;
    for (const auto& info : infos) {
        const auto* row = ShopingMallCSVData::Instance().getInfoByID(info.goods_id());
        if (!row || !row->View) continue;
        // Goods already held are updated in place. A second object would list them twice and leave
        // listeners on the old one.
        auto goods = Find(row->ID);
        if (!goods) goods = goods_[static_cast<ShopingMallTabType>(row->TabType)].emplace_back(MallGoodsOf(*row));
        goods->LimitBuyTime = info.limit_buy_time();
        SetCountAndTimes(*goods, info);
        added = true;
        mayCall |= row->RedDot;
    }
    // Only now, since an open page closes when it doesn't find its goods.
    if (added) EventManager::Instance().PostNotification(SharedEventMsg::FLUSH_SHOPING_MALL);
    if (mayCall) EventManager::Instance().PostNotification(SharedEventMsg::SHOPPING_MALL_ADD_REDDOT_GOODS);
}

std::shared_ptr<ShopingMallGoods> ShopingMallManager::Find(int goodsId) const {
    // Ids are looked up across all tabs one by one, and AddGoods keeps them unique.
    for (const auto& [tab, list] : goods_)
        if (const auto found = std::ranges::find(list, goodsId, &ShopingMallGoods::ID); found != list.end())
            return *found;
    return nullptr;
}

} // namespace game
