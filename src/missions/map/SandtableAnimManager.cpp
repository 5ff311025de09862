/*
 * Wipes to the chapter map; the flag that turns further calls away goes up in `covered` and down
 * in the last callback.
 */
#include "missions/map/SandtableAnimManager.h"

#include "player/Open.h"

namespace game {

void SandtableAnimManager::Move(std::function<void()> opened) {
    if (isPlayingAnime_) return;
    const auto covered = [opened = std::move(opened)] {
        Instance().isPlayingAnime_ = true;
        if (opened) opened();
    };
    WipeToPage("Page_SandTable", covered, [] { Instance().isPlayingAnime_ = false; });
}

} // namespace game
