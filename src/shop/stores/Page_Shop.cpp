/*
 * Frames the shops: it chooses a big and a small tab, lets the list of that shop fill the goods,
 * and draws the keeper or some art beside it. Choosing and drawing are two steps. OnBigTabGroup
 * and OnSmallTabGroup record the choice in current_ and smallTypes_ and enter the list, then Fill
 * draws the tabs and the goods, so a tap on a tab has to call both. InitData must set the choice
 * before the page opens, because OnOpenUI starts from it, and closing forgets it.
 */
#include "shop/stores/Page_Shop.h"

#include "activities/model/ActivityManager.h"
#include "card_detail/Open.h"
#include "cards/Open.h"
#include "common/widgets/Pictures.h"
#include "engine/motion/Tween.h"
#include "net/RequestFailed.h"
#include "proto/player.pb.h"
#include "roles/widgets/CardArt.h"
#include "shop/Open.h"
#include "shop/model/RechargeManager.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardSkin.h"
#include "tables/system/Quality.h"
#include "tables/system/Unit.h"
#include "ui/kit/FadeIn.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_ShopBigTab);
ENGINE_COMPONENT(Com_ShopSmallTab);
ENGINE_COMPONENT(Page_Shop);

namespace {

std::vector<ShopData> OpenShops() {
    std::vector<ShopData> shops{{ShopType::Store}, {ShopType::ShoppingMall}};
    for (const Activity& activity : ActivityManager::Instance().AllOpen(pb::ACTIVITY_SHOP))
        shops.push_back({ShopType::ActivityStore, activity.ID});
    shops.push_back({ShopType::Skin});
    return shops;
}

bool IsOnOffer(const ShopData& shop) { return std::ranges::count(OpenShops(), shop) > 0; }

/// The key of its name, and its icon.
std::pair<std::string_view, std::string_view> LookOfShop(ShopType shop) {
    switch (shop) {
        case ShopType::ShoppingMall:
            return {"UI_ShopingMall_Page", "gift_box"};
        case ShopType::ActivityStore:
            return {"UI_SHOP_ACTIVITY_SHOP", "lantern"};
        case ShopType::Skin:
            return {"UI_SHOP_CARDSKIN", "feather"};
        default:
            return {"UI_SHOP_PAGE", "purse"};
    }
}

/// A tab of the mall that has no goods gives way to the next one that has. Without such a one it stays.
int MallTabFrom(int wanted) {
    wanted = std::max(wanted, static_cast<int>(ShopingMallTabType::PAY));
    for (int tab = wanted; tab <= static_cast<int>(ShopingMallTabType::CumulativeRecharge); ++tab)
        if (ShopingMallManager::Instance().CheckContainGoodsByType(static_cast<ShopingMallTabType>(tab))) return tab;
    return wanted;
}

Color TabTextColor(bool selected) { return selected ? Color{0.09f, 0.13f, 0.23f, 1} : colors::kSoft; }

} // namespace

void Com_ShopBigTab::Refresh(const ShopData& shop, bool selected, bool redDot) {
    const auto [key, icon] = LookOfShop(shop.Type);
    const Activity* activity = shop.ActivityId ? ActivityManager::Instance().GetActivity(shop.ActivityId) : nullptr;
    Owner().SetName(std::string(key));
    Tran_Select->SetActive(selected);
    Img_Point->SetActive(redDot);
    ShowSprite(Img_Icon, "art/items.bundle", icon);
    Txt_Name->SetText(LocalizationManager::GetLocalString(key));
    Txt_Timer->SetText(activity ? MiscUtil::timeLeft2(activity->LeftCloseTime) : "");
    Txt_Name->SetColor(TabTextColor(selected));
    Txt_Timer->SetColor(TabTextColor(selected));
}

void Com_ShopSmallTab::Refresh(const TabData& tab, bool selected, float width) {
    Owner().SetName(fmt::format("Tab{}", tab.SmallType));
    Owner().SetWidth(width);
    Tran_Select->SetActive(selected);
    Img_RedDot->SetActive(tab.RedDot);
    Txt_Name->SetText(tab.Name);
    Txt_Name->SetColor(TabTextColor(selected));
}

// For an activity store the target counts twice: as part of current_ it tells one activity from
// another, and in smallTypes_ it is the small tab.
void Page_Shop::InitData(ShopType shop, int target) {
    current_ = {shop, shop == ShopType::ActivityStore ? target : 0};
    smallTypes_ = {{shop, target}};
}

void Page_Shop::OnCreate() {
    Tap(Tran_Lithography, kPlain, [this] { PlayerDialog(SayInteractType::CLICK); });
    Tap(Tran_CustomLithography, kPlain, [this] { PlayerDialog(SayInteractType::CLICK); });
    Tap(Tran_CardSkinDetail, [this] {
        if (skin_) OpenSkinDetail(*skin_, WhileOpen().Guard([this] { ShowSkin(skin_); }));
    });
    Tap(Tran_CardDetail, [] {
        if (const auto* card = RechargeManager::GetCumRechargeAwardCard()) OpenCardPreview(card->TmplID);
    });
}

void Page_Shop::OnOpenUI() {
    constexpr float kOpeningSeconds = 0.367f;
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::Fresh_Activity_Data});
    for (const auto event : {SharedEventMsg::SHOPING_MALL_BUY_SUCCES, SharedEventMsg::CUMRECHARGE_RECEIVE_SUCCESS,
                             SharedEventMsg::CUMRECHARGE_STATU_UPDATE})
        WhileOpen(event, [this] { RefreshTabs(); });
    WhileOpen(kAnswerLost, [](const Event& lost) {
        // The top bar asks for stamina by itself. Whichever other answer is lost, the player may go on tapping where he
        // has paid. On this tab nothing can be bought.
        if (lost.Data<LostRequests>() != LostRequests{pb::ReqFlushPhysical::ID})
            OpenMall(ShopingMallTabType::CumulativeRecharge);
    });
    // The tick moves the time left on the activity tabs and drops the tab of an activity that is
    // no longer open.
    WhileOpen().Every(1, [this] { RefreshBigTabs(); });
    for (const auto& part : {Ref<Node>(Tran_Keeper), bigTabs_.Parent(), smallTabs_.Parent(), Ref<Node>(Tran_Goods)})
        FadeIn(WhileOpen(), *part, kOpeningSeconds);
    OnBigTabGroup(current_, kOpeningSeconds);
}

void Page_Shop::OnCloseUI() {
    UIBase::OnCloseUI();
    // ListOf needs the type in current_, so the list has to leave before the choice is reset.
    ListOf(current_.Type)->Leave();
    current_ = {};
    smallTypes_.clear();
}

void Page_Shop::Fill() {
    // An activity can end while the page is open, and then the choice has to change before
    // anything is drawn from it.
    if (!IsOnOffer(current_)) OnBigTabGroup(current_, 0);
    // The tabs come first, so that the red point that led the player here stays until he goes on.
    RefreshTabs();
    ListOf(current_.Type)->Fill();
}

void Page_Shop::OnBigTabGroup(ShopData shop, float delay) {
    // The old list leaves before current_ changes, as current_ is what tells which list that is.
    ListOf(current_.Type)->Leave();
    if (!IsOnOffer(shop)) shop = {ShopType::Store};
    current_ = shop;

    OnSmallTabGroup(shop.ActivityId != 0 ? shop.ActivityId : WantedTab(shop.Type), delay);
    PlayerDialog(SayInteractType::ENTER);
}

int Page_Shop::WantedTab(ShopType shop) const {
    if (shop == ShopType::Skin) return CardSkinShopCSVData::kTabOfAll;
    const auto last = smallTypes_.find(shop);
    if (shop == ShopType::ShoppingMall) return MallTabFrom(last == smallTypes_.end() ? 0 : last->second);
    const int wanted = last == smallTypes_.end() ? kNormalStoreId : last->second;
    const auto tabs = stores_->Tabs();
    // A remembered store that is no longer among the tabs gives way to the first one: wanted 7
    // with tabs 2 and 4 opens 2. With no tabs at all there is nothing to check against, so the
    // wanted one stands.
    return tabs.empty() || std::ranges::count(tabs, wanted, &TabData::SmallType) > 0 ? wanted : tabs.front().SmallType;
}

void Page_Shop::OnSmallTabGroup(int smallType, float delay) {
    const auto list = ListOf(current_.Type);
    // After a change of the big tab this is the new shop's list, so Leave must cope with a list
    // that was not entered.
    list->Leave();
    smallTypes_[current_.Type] = smallType;
    skin_ = nullptr;
    // The keeper comes back before Enter, so that a list that calls ShowSkin or ShowAwardCard from
    // there has the last word.
    ShowKeeper(true);
    Tran_Phrase->SetActive(current_.Type != ShopType::Skin);
    list->Enter(*this, smallType, delay);
    ShowTopBar(*this, list->TopBar());
}

void Page_Shop::RefreshTabs() {
    constexpr float kWidestTab = 280;
    // The red point of the mall is worked out first, because RefreshBigTabs reads it here and at
    // each tick.
    mallCalls_ = std::ranges::any_of(mall_->Tabs(), &TabData::RedDot);
    RefreshBigTabs();
    const auto tabs = ListOf(current_.Type)->Tabs();
    // Two tabs in a strip 1000 wide get 280 each, not 500, while five get 200. The floor of 1
    // avoids a division by zero.
    const float width = std::min(kWidestTab, smallTabs_.Parent()->Width() / std::max<float>(tabs.size(), 1));
    smallTabs_.Show(
        tabs,
        [&](Com_ShopSmallTab& view, const TabData& tab) {
            view.Refresh(tab, tab.SmallType == smallTypes_[current_.Type], width);
        },
        [this](const TabData& tab) {
            if (tab.SmallType == smallTypes_[current_.Type]) return;
            OnSmallTabGroup(tab.SmallType, 0);
            Fill();
        });
}

void Page_Shop::RefreshBigTabs() {
    bigTabs_.Show(
        OpenShops(),
        [&](Com_ShopBigTab& view, const ShopData& shop) {
            view.Refresh(shop, shop == current_, mallCalls_ && shop.Type == ShopType::ShoppingMall);
        },
        [this](const ShopData& shop) {
            if (shop == current_) return;
            OnBigTabGroup(shop, 0);
            Fill();
        });
}

void Page_Shop::PlayerDialog(SayInteractType say) {
    if (current_.Type == ShopType::Skin) return;
    UnitInteractCSVData::Instance().Show(Txt_content, static_cast<int>(current_.Type), static_cast<int>(say));
    // The running pop ends first, or it would go on scaling the phrase that is now set back to 0.
    popping_.End();
    Tran_Phrase->SetLocalScale({0, 0, 1});
    popping_.Own(ScaleTo(Tran_Phrase, 1, 0.5f).Ease(Ease::OutBack));
}

void Page_Shop::ShowKeeper(bool shown) {
    Tran_Lithography->SetActive(shown);
    Tran_LithographyGroup->SetActive(!shown);
    // The name plates follow the shop and not the argument, so current_ has to be set before the
    // call.
    Tran_CardSkinName->SetActive(current_.Type == ShopType::Skin);
    Tran_CardName->SetActive(current_.Type == ShopType::ShoppingMall);
}

void Page_Shop::ShowSkin(const CardSkinShopCSVDataInfo* goods) {
    // A call that comes after the player has moved to another shop must not replace its keeper.
    if (current_.Type != ShopType::Skin) return;
    skin_ = goods;
    const auto* skin = goods ? CardSkinCSVData::Instance().getInfoByID(goods->CardSkinId) : nullptr;
    ShowKeeper(false);
    // ShowKeeper has just switched the art on. Without a skin it goes off again, and neither
    // keeper nor art is shown.
    Tran_LithographyGroup->SetActive(skin != nullptr);
    if (!skin) return;
    art_.Fresh(Tran_CustomLithography, *skin, {.skinId = skin->ID});
    Txt_CardSkinName->SetText(skin->Name);
}

void Page_Shop::ShowAwardCard() {
    const auto* card = RechargeManager::GetCumRechargeAwardCard();
    const auto* skin = card ? AnimationUtil::GetDefaultSkinInfo(*card) : nullptr;
    // Nothing has been switched yet at this point, so a missing card or skin leaves the keeper as
    // he was.
    if (!skin) return log::Error("累计充值表中没有配置奖励的卡牌");
    ShowKeeper(false);
    art_.Fresh(Tran_CustomLithography, *skin, {.skinId = skin->ID});
    Txt_CardName->SetText(card->Name);
    CardArt::ShowQualityMark(Img_CardRank, card);
}

// Types without a case of their own get the stores, so a list is found for every ShopType.
Ref<ShopListData> Page_Shop::ListOf(ShopType shop) {
    switch (shop) {
        case ShopType::ShoppingMall:
            return &*mall_;
        case ShopType::ActivityStore:
            return &*activityStore_;
        case ShopType::Skin:
            return &*skins_;
        default:
            return &*stores_;
    }
}

} // namespace game
