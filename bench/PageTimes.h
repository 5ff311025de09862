#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "ui/kit/Scope.h"
#include "ui/pages/UIBase.h"

namespace game {

/// Notes how long the main thread works on the frames of each page, in milliseconds of processor time. That is all up
/// to the quads that the renderer gets, but not what the driver does with them: nothing is drawn.
class PageTimes {
public:
    PageTimes();

    struct Page {
        /// The longest frame in which a new instance was shown, and one that came from the cache.
        double first = 0, again = 0;
        /// The frames that passed while it stood on top and nothing happened.
        std::vector<double> atRest;

        double Rest() const;
    };
    const std::map<std::string, Page>& Pages() const { return pages_; }

private:
    void EndFrame();

    std::map<std::string, Page> pages_;
    /// What the running frame has shown.
    std::vector<Ref<UIBase>> shown_;
    /// The ids of all instances so far.
    std::set<std::int64_t> known_;
    double begin_ = 0;
    int quietFrames_ = 0;
    Scope listening_;
};

} // namespace game
