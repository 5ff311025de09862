#include "WalkTest.h"

namespace game {
namespace {

/// A long run: MOVES=5000 SEED=7 ACCOUNT=ann build/dev/bin/client_tests --gtest_filter='Restless*Anywhere'
class RestlessPlayerTest : public WalkTest {};

TEST_F(RestlessPlayerTest, HeFindsNothingAnywhere) {
    const char* const account = std::getenv("ACCOUNT");
    EnterGame(account ? account : kVeteran);
    Roam(100);
}

} // namespace
} // namespace game
