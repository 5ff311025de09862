/*
 * Checks that nested log captures take turns: the inner one alone receives lines while it lives,
 * then the outer one resumes.
 */
#include <gtest/gtest.h>

#include "engine/base/Log.h"

namespace engine {
namespace {

TEST(LogTest, ACaptureGoesOnAfterAnotherOneInsideIt) {
    const log::Capture outer;
    {
        const log::Capture inner;
        log::Error("inside");
        EXPECT_EQ(inner.Text(), "error: inside\n");
    }
    log::Error("afterwards");
    EXPECT_EQ(outer.Text(), "error: afterwards\n");
}

} // namespace
} // namespace engine
