/*
 * Parses the bands of maze morale and answers the questions that take more than reading one tuning
 * value: which boss ticket is current, whether a shop is closed, and which dungeons allow
 * assistance.
 */
#include "tables/system/Discrete.h"

#include "framework/util/MiscUtil.h"
#include "tables/activities/Activities.h"
#include "tables/activities/OpenActivities.h"

namespace game {

static const bool kDiscreteTables = RegisterTables<DiscreteCSVData>();

// A band's end is known only once the next pair is read: "0,1000;20,2500" gives 0 to 20 with 1000,
// then 20 with kNoEnd and 2500.
void ReadCell(const CellText& cell, std::vector<MoraleBand>& bands) {
    for (const auto& part : MiscUtil::ToArray(cell.text, MiscUtil::leve2split)) {
        Ints pair;
        Fenced(cell.field, [&] { pair = MiscUtil::ToIntArray(part, MiscUtil::leve1split); });
        if (pair.size() < 2) continue;
        if (!bands.empty()) bands.back().nextThreshold = pair[0];
        bands.push_back({.threshold = pair[0], .value = pair[1]});
    }
}

const ActivityCurrencyCSVDataInfo* DiscreteCSVData::ActivityTicketCurrency() const {
    for (const int id : *ACTIVITY_BOSS_TICKET_ID) {
        // The order of the ids decides between several open activities; an id without a currency
        // row is passed over.
        const auto* currency = ActivityCurrencyCSVData::Instance().getInfoByID(id);
        if (currency && isActivityOpen(currency->ActivityId)) return currency;
    }
    return nullptr;
}

bool DiscreteCSVData::IsCloseShop(int shopId) const { return std::ranges::count(*CLOSE_SHOP_IDS, shopId) > 0; }

bool DiscreteCSVData::GetAssistMissionType(pb::DungeonType type) const {
    // Not a Constant, which would read a ";" at the end as one more type.
    const Ints& types = assistTypes_.Get([this] {
        Ints numbers;
        // Without the row the list stays empty, so no type allows assistance.
        if (const auto* row = getInfoByID("ASSIST_DUNGEON_TYPE"))
            Fenced(row->Key, [&] { numbers = MiscUtil::ToIntArray(row->Value, MiscUtil::leve2split); });
        return numbers;
    });
    return std::ranges::count(types, type) > 0;
}

} // namespace game
