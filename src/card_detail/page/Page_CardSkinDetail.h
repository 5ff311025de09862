#pragma once
#include <variant>

#include "card_detail/page/CardFigure.h"
#include "engine/ui/RawImage.h"
#include "tables/cards/CardSkin.h"
#include "tables/shop/Shops.h"
#include "tables/shop/SkinShop.h"

namespace game {

/// One skin on the whole screen: as an offer of the shop, or as something that the player has just got.
class Page_CardSkinDetail final : public UIBase {
public:
    /// What sells the skin. It is nothing when the skin is only presented.
    using Goods = std::variant<std::monostate, const CardSkinShopCSVDataInfo*, const ShopGoodsCSVDataInfo*>;

    /// Opens the page, unless the tables lack the skin or its card. `closed` runs when the player has left it.
    static void Open(int skinId, Goods goods, Action closed);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void ShowSkin();
    void ShowBonuses();
    void ShowBackground();
    void ShowOffer();
    void Buy() const;
    void Leave();

    /// Returns nothing when the page was not opened from a shop.
    std::optional<ICardSkinGoods> Price() const;
    /// Returns null unless the goods are from the skin shop.
    const CardSkinShopCSVDataInfo* SkinShopGoods() const;

    CardFigure figure_{this};
    View<RawImage> Raw_Bg{this, "Raw_Bg"};
    View<Node> Tran_Back{this, "Tran_Back"}, Tran_Change{this, "Tran_Change"}, Tran_Buy{this, "Tran_Buy"};
    View<Node> Tran_New{this, "Tran_New"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Time{this, "Txt_Time"}, Txt_Attach{this, "Txt_Attach"};
    View<Node> Img_Statu_Hot{this, "Img_Statu_Hot"}, Img_Statu_New{this, "Img_Statu_New"};
    View<Node> Tran_Attach{this, "Tran_Attach"};
    View<Node> Tran_LithographyEffect{this, "Tran_LithographyEffect"}, Tran_RoleEffect{this, "Tran_RoleEffect"};
    View<Node> Tran_ExtractLithEffect{this, "Tran_ExtractLithEffect"}, Tran_ExSceneEffect{this, "Tran_ExSceneEffect"};
    View<Image> Img_MoneyType{this, "Img_MoneyType"};
    View<Text> Txt_MoneyNum{this, "Txt_MoneyNum"};

    const CardSkinCSVDataInfo* skin_ = nullptr;
    Goods goods_;
    ShowModel form_ = ShowModel::Lithography;
    Action closed_;
};

} // namespace game
