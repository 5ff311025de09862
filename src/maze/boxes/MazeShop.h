#pragma once
#include "common/widgets/Com_Item.h"
#include "common/widgets/PriceTag.h"
#include "maze/MazeKit.h"
#include "ui/kit/Speech.h"
#include "ui/kit/Strip.h"

namespace game {

/// The tile of an offer of the trader.
class Com_MarzeMysteryGoods final : public UIBase {
public:
    void Refresh(const MysteryGoods& goods);

private:
    PriceTag price_{this, "Img_MoneyType", "Txt_MoneyNum"};
    View<Image> Img_Bg{this, "Img_Bg"}, Img_Item{this, "Img_Item"};
    View<Text> Txt_GoodsName{this, "Txt_GoodsName"}, Txt_Num{this, "Txt_Num"}, Txt_Capition{this, "Txt_Capition"},
        Txt_MoneyNum{this, "Txt_MoneyNum"};
    View<Node> Tran_BuyCoount{this, "Tran_BuyCoount"}, Tran_buy{this, "Tran_buy"};
};

/// Asks before a purchase, and stays open until it has succeeded or its answer is lost.
class Page_MarzeGoodsSureBuy final : public UIBase {
public:
    void InitData(int goodsId);

private:
    void OnCreate() override;
    void OnOpenUI() override;

    View<Com_Item> item_{this, "Tran_Item"};
    View<Text> Txt_GoodsName{this, "Txt_GoodsName"}, Txt_Desc{this, "Txt_Desc"};
    View<Node> Tran_Sure{this, "Tran_Sure"}, Tran_Cancle{this, "Tran_Cancle"};
    int goodsId_ = 0;
};

/// The shop of the trader who stands on a box.
class Page_MarzeMysteryShop final : public UIBase {
public:
    void InitData(int boxId) { boxId_ = boxId; }

private:
    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnOpenUI() override;
    void Fill() override;

    void OnBought(const std::vector<int>& goodsIds);
    void OnTraderTapped();
    void Say(int sayType);

    Strip<Com_MarzeMysteryGoods> goods_{this, "Tran_Goods"};
    Speech speech_{
        this, "Tran_phrase", "Txt_content", {.popSeconds = 0.5f, .secondsBeforeTyping = 0, .secondsPerCharacter = 0}};
    View<Node> Tran_Lithography{this, "Tran_Lithography"};
    int boxId_ = 0, clickCount_ = 0;
};

} // namespace game
