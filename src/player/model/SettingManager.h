#pragma once
#include "framework/base/DataModel.h"

namespace game {

/// The settings are preferences of the device, with their keys in SharedGlobalConstants. This stores the one that the
/// server keeps too.
class SettingManager final : public DataModel<SettingManager> {
public:
    /// Takes over from the server whether new cards are locked as they are obtained.
    void SetAutoLock(bool flag);
    /// Writes that into the preferences again, after they were cleared.
    void StoreAutoLock() const;

private:
    bool locksNewCards_ = true;
};

} // namespace game
