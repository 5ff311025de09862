/*
 * Reads when skin sales end and answers questions about the skins on sale: the names of the tabs,
 * the goods in each and the goods for a skin. The names are built from the rows on demand, unless
 * a caller has set its own.
 */
#include "tables/shop/SkinShop.h"

#include <chrono>

#include "tables/system/Localization.h"

namespace game {

static const bool kSkinShopTables = RegisterTables<CardSkinShopCSVData>();

void ReadCell(const CellText& cell, SaleEnd& end) {
    if (StringUtil::IsEmpty(cell.text)) return;
    // A part that is too short or no number becomes -1, which the checks below reject whichever
    // field it lands in.
    const auto digits = [&](int start, int count) {
        const auto part = utf8::Part(cell.text, start, count);
        return std::ssize(part) == count ? ParseNumber<int>(part).value_or(-1) : -1;
    };
    const Date date{.year = digits(0, 4), .month = digits(4, 2), .day = digits(6, 2), .hour = digits(8, 2)};
    const auto day = std::chrono::year(date.year) / date.month / date.day;
    // The calendar check catches what ranges alone would miss: "2031023015" has a valid month and
    // hour, but February has no day 30.
    if (date.year < 1 || !day.ok() || date.hour < 0 || date.hour > 23)
        throw std::invalid_argument(fmt::format("{} <{}> is no date of the form yyyyMMddHH", cell.field, cell.text));
    end.date = date;
}

const CardSkinShopCSVData::TabNames& CardSkinShopCSVData::TagTapId2NameDic() const {
    if (givenNames_) return *givenNames_;
    return names_.Get([this] {
        TabNames names;
        const auto add = [&](int tab) {
            if (!names.Contains(tab))
                names[tab] = LocalizationManager::GetLocalString(fmt::format("CARDSKINSHOP_{}", tab));
        };
        add(kTabOfAll);
        for (const auto& goods : mDataInfoList()) add(goods.TagTap);
        return names;
    });
}

std::string CardSkinShopCSVData::GetTagTapName(int tab) const {
    const auto* name = TagTapId2NameDic().Find(tab);
    return name ? *name : "Unknow";
}

CardSkinShopCSVData::Rows CardSkinShopCSVData::GetTagTapItems(int tab) const {
    // Tab 0 stands for all goods, so the grouping, which knows only exact tab numbers, can't
    // answer for it.
    if (tab != kTabOfAll) return ofTab_(tab);
    Rows all;
    for (const auto& goods : mDataInfoList()) all.push_back(&goods);
    return all;
}

int CardSkinShopCSVData::GetGoodsIdBySkinId(int skinId) const {
    const auto* goods = ofSkin_.First(skinId);
    return goods ? goods->ID : -1;
}

} // namespace game
