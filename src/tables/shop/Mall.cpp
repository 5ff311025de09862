/*
 * Finds the mall's goods by tab, and the next gift pack by the player's level, from groupings of
 * the table's rows.
 */
#include "tables/shop/Mall.h"

#include "engine/base/Log.h"

namespace game {

static const bool kMallTables = RegisterTables<ShopingMallCSVData>();

static std::string TabName(int tab) {
    // In the order of ShopingMallTabType, since the tab's number is the index.
    static constexpr std::array kNames{"None", "PAY", "DIAMOND", "KAC", "PROP", "CumulativeRecharge"};
    return tab >= 0 && tab < std::ssize(kNames) ? kNames[tab] : std::to_string(tab);
}

const ShopingMallCSVData::Rows& ShopingMallCSVData::GetDatasByType(ShopingMallTabType type) const {
    const int tab = static_cast<int>(type);
    const Rows& goods = ofTab_(tab);
    if (goods.empty()) log::Error("ShopingMallType Error : {}", TabName(tab));
    return goods;
}

const ShopingMallCSVDataInfo* ShopingMallCSVData::nextLv(const std::function<bool(int)>& has) const {
    const int level = playerLevel();
    const ShopingMallCSVDataInfo* next = nullptr;
    // Rows of equal level go to the later one: at level 12, packs for 10, 20, 20 and 30 give the
    // second 20.
    for (const auto* pack : unlockedBy_("PLAYER_TO_LEVEL"))
        if (pack->Level() >= level && !has(pack->ID) && (!next || pack->Level() <= next->Level())) next = pack;
    return next;
}

} // namespace game
