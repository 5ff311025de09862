#include "tables/system/Words.h"

#include "engine/base/Text.h"
#include "framework/util/Chance.h"

namespace game {

static const bool kWordsTables = RegisterTables<TipsCSVData, SensitiveWordCSVData, RandomNameCSVData>();

const TipsCSVDataInfo* TipsCSVData::Rand(int level) const {
    Rows fitting;
    for (const auto& tip : mDataInfoList()) {
        const Ints& range = tip.levelRange();
        if (range.size() >= 2 && range[0] <= level && level <= range[1]) fitting.push_back(&tip);
    }
    return MiscUtil::RandomOf(fitting);
}

bool SensitiveWordCSVData::OccursIn(std::string_view text) const {
    return Find([text](const SensitiveWordCSVDataInfo& row) {
        const size_t length = row.Word.size();
        if (length == 0) return false; // would be part of every text
        for (size_t at = 0; at + length <= text.size(); ++at)
            if (EqualIgnoringCase(text.substr(at, length), row.Word)) return true;
        return false;
    });
}

} // namespace game
