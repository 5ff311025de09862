#pragma once
#include "framework/base/DataModel.h"

namespace game {

/// Where the player stands in the calendar of the monthly sign-in. MONTH_SIGN_SUCCESS is posted on the bus of the scene
/// when he has signed in.
class MonthSignManager final : public DataModel<MonthSignManager> {
public:
    /// Today, as a Day of MonthSignCSVData.
    int Day = 0;
    /// Whether he has signed in today.
    bool Reward = false;
};

} // namespace game
