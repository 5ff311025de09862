#include "tables/activities/Adverts.h"

#include "framework/util/MiscUtil.h"

namespace game {
namespace {

const bool kAdvertsTables = RegisterTables<AdvertCSVData>();

/// The parameters of an advert for something that ends.
struct Timed {
    int id{}, time{}, timeType{};
};

void ReadCell(const CellText& cell, Timed& timed) {
    auto parts = MiscUtil::ToArray(cell.text, ",");
    parts.resize(3); // A missing one is told like any other that is no number.
    ReadCell(cell.Inner(parts[0]), timed.id);
    ReadCell(cell.Inner(parts[1]), timed.time);
    ReadCell(cell.Inner(parts[2]), timed.timeType);
}

} // namespace

const AdvertCSVDataInfo::Parsed& AdvertCSVDataInfo::parse() const {
    return parsed_.Get([this]() -> Parsed {
        if (AType() == AdvertType::SEVEN_DAY) return {.sevenDayDesc = GetValueByIndex(*Params, 0)};
        const bool ofPool = AType() == AdvertType::CIRCLE_EXTRACT || AType() == AdvertType::LIMIT_ACTIVITY;
        if (!ofPool && AType() != AdvertType::ADVERT_ACTIVITY) return {};

        const auto [id, time, timeType] = Params.As<Timed>();
        if (ofPool) return {.poolId = id, .time = time, .timeType = timeType};
        return {.activityId = id, .time = time, .timeType = timeType};
    });
}

} // namespace game
