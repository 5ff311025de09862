/*
 * Takes the processor time of the calling thread from the Clocks phase to the Draw phase of a
 * frame and books it by page type. Show events gather pages in shown_ until EndFrame charges the
 * whole frame to each of them; after a quiet spell, frames count for the page on top.
 */
#include "PageTimes.h"

#include <algorithm>
#include <ctime>

#include "engine/draw/DrawList.h"
#include "engine/draw/Renderer.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "ui/pages/UIManagerEx.h"

namespace game {
namespace {

/// An entrance animation is over by then.
constexpr int kFramesUntilRest = 60;

double TimeOfThisThread() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

} // namespace

double PageTimes::Page::Rest() const {
    if (atRest.empty()) return 0;
    auto sorted = atRest;
    // With four samples this is index 2, the upper of the two middle ones.
    const auto middle = sorted.begin() + std::ssize(sorted) / 2;
    std::ranges::nth_element(sorted, middle);
    return *middle;
}

PageTimes::PageTimes() {
    Renderer::Get().SetDrawsFrames(false);
    Engine::Get().During(Phase::Clocks, [this] { begin_ = TimeOfThisThread(); });
    Engine::Get().During(Phase::Draw, [this] { EndFrame(); });
    listening_.Listen(EventManagerEx::Instance(), SharedEventMsg::MsgWindowShow, [this](const Event& event) {
        if (event.HasData()) shown_.push_back(event.Data<Ref<UIBase>>());
    });
}

void PageTimes::EndFrame() {
    // Called only for its work, before the clock is read, so that this work counts.
    for (const auto& [what, camera] : DrawList::Get().OnScreen())
        if (what) what->KeptQuads();
    const double time = TimeOfThisThread() - begin_;
    for (const auto& page : std::exchange(shown_, {})) {
        quietFrames_ = 0;
        if (!page) continue;
        auto& times = pages_[page->Type().Name()];
        // An id inserted for the first time means a new instance.
        auto& longest = known_.insert(page->Id()).second ? times.first : times.again;
        longest = std::max(longest, time);
    }
    const auto top = UIManagerEx::Instance().GetTopUI();
    // The showing frame already counts as 1, so the 60th frame after it is the first one recorded.
    if (++quietFrames_ > kFramesUntilRest && top) pages_[top->Type().Name()].atRest.push_back(time);
}

} // namespace game
