#include "missions/model/SweepData.h"

#include "framework/util/StringUtil.h"
#include "tables/system/Discrete.h"

namespace game {

bool SweepsAreOffered() {
    const auto* row = DiscreteCSVData::Instance().getInfoByID("OPEN_SWEEP");
    return row && StringUtil::ToBools(row->Value, ';') == Bools{true};
}

} // namespace game
