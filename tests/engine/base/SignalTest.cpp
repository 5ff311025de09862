/*
 * Checks that handlers may add others to a signal from their own destruction, whether Remove, Set,
 * Clear or a lost owner ends them.
 */
#include <gtest/gtest.h>

#include "engine/base/Signal.h"

namespace engine {
namespace {

struct Owner {
    const bool& alive;
    explicit operator bool() const { return alive; }
};

TEST(Signal, WhatAHandlerHoldsMayUseTheSignalAsItGoes) {
    Signal<> signal;
    int calls = 0;
    const auto count = [&] { ++calls; };
    // Its end adds so many handlers that the list has to grow.
    const auto parting = [&] {
        // A shared_ptr made with a deleter runs it even for a null pointer, once the last copy of
        // the handler is gone.
        return std::shared_ptr<void>(nullptr, [&](void*) {
            for (int i = 0; i < 10; ++i) signal.Add(count);
        });
    };

    const auto token = signal.Add([held = parting()] {});
    signal.Add(count);
    signal.Remove(token);
    signal();
    // One handler was added directly and ten by the removed one.
    EXPECT_EQ(calls, 11);

    signal.Set([held = parting()] {});
    signal.Clear();
    signal();
    EXPECT_EQ(calls, 11 + 10);

    bool alive = true;
    signal.Set([] {});
    signal.Add(Owner{alive}, [held = parting()] {});
    alive = false;
    signal.Add(Owner{alive}, [] {});
    signal();
    EXPECT_EQ(calls, 11 + 10 + 10);
}

} // namespace
} // namespace engine
