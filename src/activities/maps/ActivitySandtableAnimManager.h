#pragma once
#include <functional>
#include <string>

#include "framework/base/Singleton.h"

namespace game {

class UIBase;

/// Leads to an event map behind the wipe of the city.
class ActivitySandtableAnimManager final : public TSingleton<ActivitySandtableAnimManager> {
public:
    /// True from the moment that the map opens behind the wipe until the wipe has lifted.
    bool IsPlayingAnime() const { return isPlayingAnime_; }
    /// Does nothing while a move is playing. `opened` gets the page before its OnOpenUI, and may be empty.
    void Move(const std::string& page, std::function<void(UIBase&)> opened = {});
    /// Called when a map is destroyed, since a wipe that ends with its scene never lifts.
    void Abort() { isPlayingAnime_ = false; }

private:
    bool isPlayingAnime_ = false;
};

} // namespace game
