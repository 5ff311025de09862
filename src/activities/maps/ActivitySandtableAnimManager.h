#pragma once
#include "framework/base/Singleton.h"
#include "missions/widgets/MapWipe.h"

namespace game {

/// Leads to an event map.
class ActivitySandtableAnimManager final : public TSingleton<ActivitySandtableAnimManager>, public MapWipe {
public:
    void Move(const std::string& page, std::function<void(UIBase&)> opened = {}) { MoveTo(page, std::move(opened)); }
};

} // namespace game
