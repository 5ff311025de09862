/*
 * Reads from a table row whether sweeps are offered, and starts one by noting it in the player's
 * model and then sending the request.
 */
#include "missions/model/SweepData.h"

#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "common/model/SystemRequestDispatcher.h"
#include "framework/util/StringUtil.h"
#include "player/model/PlayerDataManager.h"
#include "roles/model/BackpackManager.h"
#include "tables/system/Discrete.h"

namespace game {

bool SweepsAreOffered() {
    const auto* row = DiscreteCSVData::Instance().getInfoByID("OPEN_SWEEP");
    // Nothing but a single true counts, so a missing row or a list of several values means no
    // sweeps.
    return row && StringUtil::ToBools(row->Value, ';') == Bools{true};
}

void StartSweep(const SweepData& sweep, int count) {
    using Guards::Need;
    PlayerDataManager::Instance().Sweep = std::make_shared<SweepData>(sweep);
    if (Need(!CardManager::Instance().IsFull(), "CARD_BOX_NOT_EXSIT") &&
        Need(!BackpackManager::Instance().IsFull(), "UI_BAG_NOT_ENOUGH"))
        SystemRequestDispatcher::Instance().SendSweep(sweep.SweepSourceID, count);
}

} // namespace game
