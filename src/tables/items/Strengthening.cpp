/*
 * Works out how far experience takes a piece and what experience turns into at a sale.
 * NextEquipLevel climbs the curve that EquipLevelRow picks, one level at a time.
 */
#include "tables/items/Strengthening.h"

#include <algorithm>

#include "tables/items/Item.h"
#include "tables/items/Suit.h"

namespace game {

const EquipLevelExpCSVDataInfo* EquipLevelRow(const EquipCSVDataInfo& equip, int level) {
    const auto& curves = EquipLevelExpCSVData::Instance();
    if (equip.SuitId == 0) return curves.getInfoByEffectQualityAndLevel(equip.Quality, level, 0);
    const auto* suit = SuitCSVData::Instance().Lookup(equip.SuitId);
    return suit ? curves.getInfoByEffectTypeLevelAndLevel(suit->EffectTypeLevel, level) : nullptr;
}

Strengthening NextEquipLevel(const EquipCSVDataInfo& equip, int level, int exp, std::int64_t added) {
    const std::int64_t total = exp + added;
    std::int64_t paidUpTo = exp;
    float gold = 0;
    for (; level < equip.UpLevel; ++level) {
        const auto *current = EquipLevelRow(equip, level), *next = EquipLevelRow(equip, level + 1);
        if (!current || !next) break;
        // Exp is a running total, so each step pays only for the part that lies within it. From 50
        // with 100 added, rates 2 and 3 and next totals 100 and 300, the cost is 50 * 2 + 50 * 3 =
        // 250.
        gold += current->Gold * static_cast<float>(std::min<std::int64_t>(total, next->Exp) - paidUpTo);
        if (total < next->Exp) break;
        paidUpTo = next->Exp;
    }
    return {level, Cut(gold), level >= equip.UpLevel};
}

Resource MaterialsWorth(std::int64_t exp) {
    auto rows = ItemCSVData::Instance().GetItemCSVDataInfoByItemType(pb::ITEM_EQUIP_STRENGTHEN);
    std::ranges::stable_sort(rows, std::greater(), &ItemCSVDataInfo::Quality);

    Resource materials;
    for (const auto* row : rows) {
        const int worth = GetValueByIndex(row->Effects(), 0);
        // The first check also keeps a worth of 0 out of the division below.
        if (worth <= 0 || exp < worth) continue;
        // With worths of 100 and 30, 250 gives two and one, and 20 is left over.
        materials.AddItem(row->ID, Cut(static_cast<double>(exp / worth)));
        exp %= worth;
    }
    return materials;
}

} // namespace game
