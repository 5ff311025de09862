/*
 * Checks that an exception thrown on a worker's thread reaches its owner, through Finish or, if
 * nobody asked, through the log.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/base/Worker.h"

namespace engine {
namespace {

TEST(WorkerTest, ReportsProgressAndHandsItsFailureOver) {
    std::atomic<bool> go = false;
    Worker worker([&](Worker& self) {
        self.AddProgress(5'000'000'000);
        while (!go) std::this_thread::yield();
        throw std::runtime_error("disk full");
    });
    EXPECT_FALSE(worker.Done());
    go = true;
    EXPECT_THROW(worker.Finish(), std::runtime_error);
    EXPECT_TRUE(worker.Done());
    EXPECT_EQ(worker.Progress(), 5'000'000'000);
    // The failure is handed over once, so this second call must not throw.
    worker.Finish();
}

TEST(WorkerTest, StopsWithItsOwnerAndLeavesNoFailureUntold) {
    const log::Capture lines;
    {
        // The unnamed worker is destroyed at the end of this statement, which makes Stopping true
        // and lets the loop end.
        Worker([](Worker& self) {
            while (!self.Stopping()) std::this_thread::yield();
            throw std::runtime_error("gave up");
        });
    }
    EXPECT_EQ(lines.Text(), "exception: worker: gave up\n");
}

} // namespace
} // namespace engine
