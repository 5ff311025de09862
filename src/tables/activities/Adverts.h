#pragma once
#include "tables/core/CsvTable.h"

namespace game {

enum class AdvertType { ADVERT_ACTIVITY = 1, CIRCLE_EXTRACT, SEVEN_DAY, FIRST_RECHARGE, LIMIT_ACTIVITY };

/// The adverts of the main city. What does not apply to the type of one is 0 or empty.
struct AdvertCSVDataInfo {
    int ID{};
    int Type{}; // an AdvertType
    std::string ImgBundle, Img;
    Cell<Strings, ','> Params; // "activity,time,timeType", "pool,time,timeType" or the key of a text, by the type
    int JumpId{};              // a Source
    TABLE_COLUMNS(ID, Type, ImgBundle, Img, Params, JumpId)

    AdvertType AType() const { return static_cast<AdvertType>(Type); }
    int ActivityId() const { return parse().activityId; }
    int PoolId() const { return parse().poolId; }
    /// Returns where the time is shown: 1 is the first line, 2 that of the closing time. Any other number hides it.
    int Time() const { return parse().time; }
    /// 1 shows start and end, all else the time that is left.
    int TimeType() const { return parse().timeType; }
    /// The key of the text.
    const std::string& SevenDayDesc() const { return parse().sevenDayDesc; }

    struct Parsed {
        int activityId{}, poolId{}, time{}, timeType{};
        std::string sevenDayDesc{};
    };
    const Parsed& parse() const;

private:
    Lazy<Parsed> parsed_;
};
class AdvertCSVData final : public CsvTable<AdvertCSVData, AdvertCSVDataInfo> {};

} // namespace game
