#pragma once
#include "GameTest.h"
#include "PageWatch.h"
#include "ui/pages/UIManagerEx.h"

namespace game {

/// Adds to a fixture what every test with pages gets for free: a page that comes to rest is checked for flaws (see
/// PageWatch), and so is the last screen of the test. An error in the log that the test has not taken fails it.
template <class Fixture>
class Watched : public Fixture {
protected:
    template <class... Options>
    explicit Watched(Options&&... options) : Fixture(std::forward<Options>(options)...) {}

    /// Lets frames pass, so callbacks that are still waiting must not refer to locals of the test. An override calls
    /// it.
    void TearDown() override {
        if (!this->HasFailure() && PageWatch::HasWork()) Rest();
        const auto errors = this->TakeErrors();
        if (!errors.empty()) ADD_FAILURE() << "The log has errors that the test doesn't expect:\n" << errors;
    }

    /// Lets frames pass until the screen is at rest and has been checked. One that never rests is given two seconds.
    void Rest() {
        constexpr int kMostFrames = 6 * 60;
        watch_.Disturb();
        for (int frame = 0; frame < kMostFrames && !watch_.Satisfied(); ++frame) this->player_.Frames();
    }

    /// Returns null when the page did not open.
    template <class T>
    Ref<T> Open(std::function<void(T&)> callback = {}) {
        pages_.OpenUI<T>(std::move(callback));
        return pages_.GetUI<T>();
    }
    /// Returns whether the page is open, and not covered by a full-screen one.
    template <class T>
    bool IsOpen() const {
        return pages_.checkTargetUIActive<T>();
    }
    bool IsOpen(std::string_view page) const { return pages_.checkTargetUIActive(page); }

    UIManagerEx& pages_ = UIManagerEx::Instance();
    PageWatch watch_;
};

} // namespace game
