#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/testing/Stillness.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Looks at the open pages whenever the screen has come to rest, whoever lets the frames pass. A flaw that doesn't go
/// away by itself fails the test. With PICTURES=DIR in the environment it also leaves a picture of each state of a
/// page.
class PageWatch {
public:
    /// A fixture makes it after the engine, which must not run a frame once the watch is gone.
    PageWatch();
    PageWatch(const PageWatch&) = delete;

    /// Is called once for each flaw. It fails the test, unless somebody replaces it.
    std::function<void(const std::string& flaw)> onFlaw;

    /// Returns whether the screen was inspected since its last change, and no flaw is still in doubt.
    bool Satisfied() const { return inspected_ && suspects_.empty(); }
    /// Asks for another look, since something has happened that may not show yet.
    void Disturb();
    /// Returns whether a page with a layout of the game is on the screen.
    static bool HasWork();

    /// Returns the pages that are open and not covered by a full-screen page, the lowest first.
    static std::vector<Ref<UIBase>> ShownPages();

private:
    void AfterFrame();
    void Inspect();
    void TakePictures();

    Stillness stillness_;
    double lastLook_ = 0, lastInspection_ = 0;
    bool inspected_ = false;
    /// The flaws of the last inspection, with the time at which each was first seen.
    std::map<std::string, double> suspects_;
    std::set<std::string> reported_;
};

} // namespace game
