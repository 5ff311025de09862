#pragma once
#include "activities/model/ActivityShopManager.h"
#include "shop/stores/GoodsRow.h"
#include "tables/activities/ActivityGoods.h"

namespace game {

class Com_ActivityGoods final : public GoodsRow {
public:
    void Refresh(const ActivityShopGoodsCSVDataInfo& row);
};

/// The store of an activity, which takes that activity's currencies. Its small type is the id of the activity.
class ActivityStoreList final : public ShopListData {
public:
    TopBarOptions TopBar() const override;

private:
    using Row = const ActivityShopGoodsCSVDataInfo*;

    void OnCreate() override;
    void OnEnter() override;
    void Refresh(Scroll scroll) override;
    void OnBought(const std::vector<ActivityShopGoodsBuy>& lines);

    RowList<Com_ActivityGoods, Row> goods_{this, "List_ActivityGoods", {.cell = {288, 340}, .perLine = 5}};
};

} // namespace game
