/*
 * Opens a page by name behind a wipe and passes it to a callback once it is covered. Calls are
 * ignored while the flag is up.
 */
#include "activities/maps/ActivitySandtableAnimManager.h"

#include "player/Open.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

void ActivitySandtableAnimManager::Move(const std::string& page, std::function<void(UIBase&)> opened) {
    if (isPlayingAnime_) return;
    const auto covered = [page, opened = std::move(opened)] {
        Instance().isPlayingAnime_ = true;
        const auto* context = UIManagerEx::Instance().GetContextByName(page);
        // Without a callback or a page the wipe still runs on.
        if (opened && context && context->page) opened(*context->page);
    };
    WipeToPage(page, covered, [] { Instance().isPlayingAnime_ = false; });
}

} // namespace game
