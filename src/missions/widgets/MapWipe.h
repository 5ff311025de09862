#pragma once
#include "player/Open.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

/// Leads to a map behind the wipe of the city. The base of the two managers that do so, for the chapter map and for the
/// event maps.
class MapWipe {
public:
    /// True from the moment that the map opens behind the wipe until the wipe has lifted.
    bool IsPlayingAnime() const { return isPlayingAnime_; }
    /// Called when a map is destroyed, since a wipe that ends with its scene never lifts.
    void Abort() { isPlayingAnime_ = false; }

protected:
    /// Does nothing while a move is playing. `opened` gets the page before its OnOpenUI, and may be empty.
    void MoveTo(const std::string& page, std::function<void(UIBase&)> opened) {
        if (isPlayingAnime_) return;
        const auto covered = [this, page, opened = std::move(opened)] {
            isPlayingAnime_ = true;
            const auto* context = UIManagerEx::Instance().GetContextByName(page);
            if (opened && context && context->page) opened(*context->page);
        };
        WipeToPage(page, covered, [this] { isPlayingAnime_ = false; });
    }

private:
    bool isPlayingAnime_ = false;
};

} // namespace game
