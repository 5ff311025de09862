#pragma once
#include <functional>

#include "framework/base/Singleton.h"

namespace game {

/// Leads to the chapter map behind the wipe of the city.
class SandtableAnimManager final : public TSingleton<SandtableAnimManager> {
public:
    /// True from the moment that the map opens behind the wipe until the wipe has lifted.
    bool IsPlayingAnime() const { return isPlayingAnime_; }
    /// Does nothing while a move is playing. `opened` runs behind the wipe and may be empty.
    void Move(std::function<void()> opened = {});
    /// Called when the map is destroyed, since a wipe that ends with its scene never lifts.
    void Abort() { isPlayingAnime_ = false; }

private:
    bool isPlayingAnime_ = false;
};

} // namespace game
