#pragma once
#include "engine/base/Dates.h"
#include "engine/base/OrderedMap.h"
#include "tables/Descriptions.h"
#include "tables/core/Derived.h"

namespace game {

/// The hour at which a sale ends, in local time: "2031010215" is the second of January at 15:00.
struct SaleEnd {
    /// The date of a sale without an end, and of one whose end can't be read.
    static constexpr Date kNone{.year = 1};
    Date date = kNone;
};
void ReadCell(const CellText& cell, SaleEnd& end);

/// The skins that are for sale.
struct CardSkinShopCSVDataInfo {
    int ID{};
    int TagTap{}; // its tab
    std::string Name, Desc, Bundle, Asset;
    std::string Mark; // has a "1" when the skin moves, a "2" when it has a scene of its own
    int CardSkinId{};
    int TagType{};
    int Type{};
    std::string StartTime;
    Cell<SaleEnd> EndTime;
    int MoneyType{}; // a pb::SpecialID
    float MoneyNum{};
    int MoneyValue{};
    TABLE_COLUMNS(ID, TagTap, Name, Desc, Bundle, Asset, Mark, CardSkinId, TagType, Type, StartTime, EndTime, MoneyType,
                  MoneyNum, MoneyValue)

    bool IsHot() const { return TagType == 1; }
    bool IsNew() const { return TagType == 2; }
    const Date& EndDateTime() const { return EndTime->date; }
    operator ISkinInfo() const {
        return {.CardSkinId = CardSkinId, .ShopId = ID, .ShopEndTime = EndTime.Text(), .ShopTagType = TagTap};
    }
    operator ICardSkinGoods() const {
        return {.GoodsId = ID, .MoneyType = static_cast<pb::SpecialID>(MoneyType), .MoneyNum = MoneyNum};
    }
};
class CardSkinShopCSVData final : public CsvTable<CardSkinShopCSVData, CardSkinShopCSVDataInfo> {
public:
    static constexpr int kTabOfAll = 0;
    using TabNames = OrderedMap<int, std::string>;

    /// The tab of all goods, then the others in the order of the file; unless names were set.
    const TabNames& TagTapId2NameDic() const;
    void SetTagTapId2NameDic(std::optional<TabNames> names) { givenNames_ = std::move(names); }
    /// "Unknow" for a tab that isn't among those.
    std::string GetTagTapName(int tab) const;
    Rows GetTagTapItems(int tab) const;
    /// The first goods that sell the skin, or -1.
    int GetGoodsIdBySkinId(int skinId) const;

private:
    Derived<TabNames> names_{*this};
    std::optional<TabNames> givenNames_;
    GroupBy<&CardSkinShopCSVDataInfo::TagTap> ofTab_{*this};
    GroupBy<&CardSkinShopCSVDataInfo::CardSkinId> ofSkin_{*this};
};

} // namespace game
