#pragma once
#include "framework/base/DataModel.h"

namespace game {

/// The settings are preferences of the device, with their keys in SharedGlobalConstants. This stores the one that the
/// server keeps too.
class SettingManager final : public DataModel<SettingManager> {
public:
    /// Whether new cards are locked as they are obtained.
    void SetAutoLock(bool flag);
};

} // namespace game
