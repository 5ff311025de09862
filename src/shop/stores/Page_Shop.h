#pragma once
#include "common/widgets/Com_Lithography.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "shop/stores/ActivityStoreList.h"
#include "shop/stores/CardSkinList.h"
#include "shop/stores/ShoppingMallList.h"
#include "shop/stores/StoreList.h"
#include "ui/kit/Strip.h"

namespace game {

/// One big tab.
struct ShopData {
    ShopType Type{};
    /// The activity of an activity store, otherwise 0.
    int ActivityId = 0;
    bool operator==(const ShopData&) const = default;
};

class Com_ShopBigTab final : public UIBase {
public:
    void Refresh(const ShopData& shop, bool selected, bool redDot);

private:
    View<Node> Tran_Select{this, "Tran_Select"}, Img_Point{this, "Img_Point"};
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Timer{this, "Txt_Timer"};
};

class Com_ShopSmallTab final : public UIBase {
public:
    void Refresh(const TabData& tab, bool selected, float width);

private:
    View<Node> Tran_Select{this, "Tran_Select"}, Img_RedDot{this, "Img_RedDot"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// The frame around all shops: their tabs, and the keeper or the art that stands in his place.
class Page_Shop final : public UIBase {
public:
    enum class SayInteractType { CLICK = 1, BUY = 2, ENTER = 3 };

    /// `target` is a TabData::SmallType, or the activity of an activity store. What is not on offer leads to the normal
    /// store.
    void InitData(ShopType shop, int target);

    // Called by the shops.
    void PlayerDialog(SayInteractType say);
    /// Works out the red points anew.
    void RefreshTabs();
    /// Shows a skin in place of the keeper; null leaves the place empty.
    void ShowSkin(const CardSkinShopCSVDataInfo* goods);
    /// Shows the card of the cumulative recharge in place of the keeper.
    void ShowAwardCard();

private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void Fill() override;

    // Both choose what the next Fill shows. A shop that is not on offer gives way to the stores.
    void OnBigTabGroup(ShopData shop, float delay);
    void OnSmallTabGroup(int smallType, float delay);
    /// Returns the small tab that a shop opens on.
    int WantedTab(ShopType shop) const;
    void RefreshBigTabs();
    void ShowKeeper(bool shown);
    Ref<ShopListData> ListOf(ShopType shop);

    View<StoreList> stores_{this, "Stores"};
    View<ShoppingMallList> mall_{this, "Mall"};
    View<ActivityStoreList> activityStore_{this, "ActivityStore"};
    View<CardSkinList> skins_{this, "Skins"};
    Strip<Com_ShopBigTab> bigTabs_{this, "Tran_ShopTypeContent"};
    Strip<Com_ShopSmallTab> smallTabs_{this, "Tran_TabsContent"};
    View<Node> Tran_Keeper{this, "Tran_Keeper"}, Tran_Goods{this, "Tran_Goods"};
    View<Node> Tran_Lithography{this, "Tran_Lithography"}, Tran_LithographyGroup{this, "Tran_LithographyGroup"};
    View<Node> Tran_CustomLithography{this, "Tran_CustomLithography"}, Tran_Phrase{this, "Tran_Phrase"};
    View<Node> Tran_CardSkinName{this, "Tran_CardSkinName"}, Tran_CardSkinDetail{this, "Tran_CardSkinDetail"};
    View<Node> Tran_CardName{this, "Tran_CardName"}, Tran_CardDetail{this, "Tran_CardDetail"};
    View<Text> Txt_CardSkinName{this, "Txt_CardSkinName"}, Txt_CardName{this, "Txt_CardName"};
    View<Text> Txt_content{this, "Txt_content"};
    View<Image> Img_CardRank{this, "Img_CardRank"};
    Com_Lithography::Handle art_{this};

    ShopData current_;
    /// The small tab that each shop showed last.
    std::map<ShopType, int> smallTypes_;
    /// Whether the mall has a red point, which only RefreshTabs works out.
    bool mallCalls_ = false;
    const CardSkinShopCSVDataInfo* skin_ = nullptr;
    Scope popping_;
};

} // namespace game
