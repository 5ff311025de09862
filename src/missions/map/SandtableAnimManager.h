#pragma once
#include "framework/base/Singleton.h"
#include "missions/widgets/MapWipe.h"

namespace game {

/// Leads to the chapter map.
class SandtableAnimManager final : public TSingleton<SandtableAnimManager>, public MapWipe {
public:
    /// Does nothing while a move is playing. `opened` runs behind the wipe, and may be empty.
    void Move(std::function<void()> opened = {}) {
        MoveTo("Page_SandTable", [opened = std::move(opened)](UIBase&) {
            if (opened) opened();
        });
    }
};

} // namespace game
