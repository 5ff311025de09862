/*
 * Fills and runs the screen that shows one skin, and leads the player through newly gained skins
 * on it, one after another. Open hands the page the skin's table row, the goods and an action for
 * the end, and the Show methods read these when the page opens. Price tells whether there is an
 * offer, and with it whether a tap on the background leaves the page. Leave runs the stored
 * action, and that is how the queue moves on to its next skin.
 */
#include "card_detail/page/Page_CardSkinDetail.h"

#include "battle_ui/model/BattleContinuousfighting.h"
#include "cards/model/CardManager.h"
#include "common/model/Screens.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/StringUtil.h"
#include "shop/model/ShopManager.h"
#include "shop/model/ShopRequestDispatcher.h"
#include "shop/widgets/Offers.h"
#include "tables/system/Localization.h"
#include "ui/kit/LoadInto.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

ENGINE_COMPONENT(Page_CardSkinDetail);

namespace {
namespace SkinShowManager {

/// Presents new skins one after another, the last one first. The default skin of a card is no news.
void Show(std::vector<int> waiting) {
    // A skin is also skipped when the tables lack it or its card. If {5, 7, 9} are all worth
    // showing, skin 9 opens first and its closing action holds {5, 7}.
    while (!waiting.empty()) {
        const auto* skin = CardSkinCSVData::Instance().getInfoByID(waiting.back());
        const auto* card = skin ? CardCSVData::Instance().getInfoByID(skin->CardId) : nullptr;
        // Taken off before the lambda below copies the list, or the same skin would be shown again
        // and again.
        waiting.pop_back();
        if (card && card->DefaultCardSkinId != skin->ID)
            return Page_CardSkinDetail::Open(skin->ID, {}, [waiting] { Show(waiting); });
    }
}

} // namespace SkinShowManager

const AtStart kShowNewSkins([] {
    screens::showNewSkins.Set([](const std::vector<int>& skinIds) {
        BattleContinuousfighting::Instance().ShowAfterRun([skinIds] { SkinShowManager::Show(skinIds); });
    });
});

} // namespace

void Page_CardSkinDetail::Open(int skinId, Goods goods, Action closed) {
    const auto* skin = CardSkinCSVData::Instance().getInfoByID(skinId);
    // The page uses both rows later without a null check, so it must not open without them.
    if (!skin || !CardCSVData::Instance().getInfoByID(skin->CardId)) return;
    auto& pages = UIManagerEx::Instance();
    // Has to be asked before OpenUI, which itself makes the page an open one.
    const bool wasOpen = static_cast<bool>(pages.GetUI<Page_CardSkinDetail>());
    pages.OpenUI<Page_CardSkinDetail>([=](Page_CardSkinDetail& page) {
        page.skin_ = skin;
        page.goods_ = goods;
        // What is left from a page that a jump has closed belongs to a shop that is gone.
        if (!wasOpen) page.closed_ = {};
        // A skin that was just bought takes the place of its offer, and the shop still has to hear of the end.
        page.closed_ = [closed, before = std::move(page.closed_)] {
            if (before) before();
            if (closed) closed();
        };
    });
}

void Page_CardSkinDetail::OnCreate() {
    Tap(Tran_Back, kPlain, [this] { Leave(); });
    Tap(Raw_Bg, kPlain, [this] {
        if (!Price()) Leave();
    });
    Tap(Tran_Change, kPlain, [this] {
        form_ = form_ == ShowModel::Lithography ? ShowModel::ExtractLith : ShowModel::Lithography;
        figure_.ShowArt(*skin_, {.showModel = form_});
    });
    Tap(figure_.Tran_Role, kPlain, [this] { figure_.PlayAny(); });
    Tap(Tran_Buy, [this] { Buy(); });
}

void Page_CardSkinDetail::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowSkin();
    ShowBonuses();
    ShowBackground();
    ShowOffer();
    // A finished purchase reaches the page as this event, not as a result of Buy. Updates about
    // other goods are ignored, and Price is tested before it is read because a presented skin has
    // none.
    WhileOpen(SharedEventMsg::UI_SHOP_CARD_SKIN_UPDATE, [this](const Event& event) {
        const auto& goods = event.Data<ShopCardSkinGoods>();
        if (goods.Buy && Price() && goods.GoodsId == Price()->GoodsId) Leave();
    });
}

void Page_CardSkinDetail::Fill() {
    // A skin that the card already has keeps its offer but gets no button to buy it.
    Tran_Buy->SetActive(Price() && !CardManager::Instance().CardHasSkin(skin_->CardId, skin_->ID));
}

void Page_CardSkinDetail::ShowSkin() {
    const bool stands = !StringUtil::IsEmpty(skin_->Lithography);
    // Without a Lithography the page starts with the other form. The button that switches is
    // hidden below, so form_ then stays as it is.
    form_ = stands ? ShowModel::Lithography : ShowModel::ExtractLith;
    figure_.ShowArt(*skin_, {.showModel = form_});
    figure_.ShowModel(*skin_);
    Txt_Name->SetText(skin_->Name);
    Tran_Change->SetActive(stands);
    Tran_LithographyEffect->SetActive(stands);
    Tran_ExtractLithEffect->SetActive(!StringUtil::IsEmpty(skin_->ExtractLith));
    Tran_RoleEffect->SetActive(!StringUtil::IsEmpty(skin_->Model));
    Tran_ExSceneEffect->SetActive(!StringUtil::IsEmpty(skin_->ExclusiveSceneImg));
}

void Page_CardSkinDetail::ShowBonuses() {
    std::string attributes = CardSkinCSVData::Instance().GetCurSkinAttributeDesc(skin_->ID), liking;
    if (!attributes.empty())
        attributes = LocalizationManager::GetFormatLocalString("UI_CARDSKINDETAIL_ATTR_ADD_DESC", attributes);
    if (skin_->LikingUp >= 1)
        liking = LocalizationManager::GetFormatLocalString("UI_CARDSKINDETAIL_LIKINGUP_DESC", skin_->LikingUp);
    Tran_Attach->SetActive(!attributes.empty() || !liking.empty());
    Txt_Attach->SetText(attributes + "\n" + liking);
}

void Page_CardSkinDetail::ShowBackground() {
    if (!StringUtil::IsEmpty(skin_->ExclusiveSceneBundle))
        return LoadInto(Raw_Bg, skin_->ExclusiveSceneBundle, skin_->ExclusiveSceneImg);
    const int rank = CardCSVData::Instance().getInfoByID(skin_->CardId)->Rank;
    // Ranks 1 and 2 share 05_bg_01, and rank 5 gets 05_bg_04. The name serves for the bundle and
    // for the picture in it.
    const std::string name = fmt::format("05_bg_0{}", std::max(rank - 1, 1));
    LoadInto(Raw_Bg, fmt::format("texture/big/05_recruit/{}.bundle", name), name);
}

void Page_CardSkinDetail::ShowOffer() {
    const auto price = Price();
    // Null for goods of the ordinary shop, which therefore show a price but neither the marks nor
    // a time.
    const auto* goods = SkinShopGoods();
    Tran_Back->SetActive(price.has_value());
    Tran_New->SetActive(!price);
    Img_Statu_Hot->SetActive(goods && goods->IsHot());
    Img_Statu_New->SetActive(goods && goods->IsNew());
    if (price) ShowMallPrice(Img_MoneyType, *Txt_MoneyNum, price->MoneyType, price->MoneyNum);

    const auto showTime = [this, goods] { Txt_Time->SetText(goods ? SkinSaleText(*goods) : ""); };
    showTime();
    WhileOpen().Every(60, showTime);
}

void Page_CardSkinDetail::Buy() const {
    if (const auto* goods = SkinShopGoods())
        ShopManager::BuyCardSkin(goods, skin_);
    else if (const auto price = Price())
        ShopRequestDispatcher::Instance().sendBuy(price->GoodsId, 1);
}

void Page_CardSkinDetail::Leave() {
    // Emptied before the action runs, because the action may open this page again for the next
    // skin, and Open then stores a new one in closed_. It runs after Close, so that Close can't
    // hit the page that it opens.
    const Action closed = std::exchange(closed_, {});
    Close();
    if (closed) closed();
}

std::optional<ICardSkinGoods> Page_CardSkinDetail::Price() const {
    if (const auto* goods = SkinShopGoods()) return ICardSkinGoods(*goods);
    if (const auto* goods = std::get_if<const ShopGoodsCSVDataInfo*>(&goods_)) return ICardSkinGoods(**goods);
    return std::nullopt;
}

const CardSkinShopCSVDataInfo* Page_CardSkinDetail::SkinShopGoods() const {
    const auto* goods = std::get_if<const CardSkinShopCSVDataInfo*>(&goods_);
    return goods ? *goods : nullptr;
}

} // namespace game
