#include <sanitizer/allocator_interface.h>

#include "WalkTest.h"
#include "engine/base/Random.h"
#include "net/NetworkManager.h"
#include "net/platform/QXBridge.h"

namespace game {
namespace {

/// Short here. tools/wear-in lets him play for long, with many seeds at once.
class RestlessPlayerTest : public WalkTest {
protected:
    void EnterAsAsked() {
        const char* const account = std::getenv("ACCOUNT");
        EnterGame(account ? account : kVeteran);
    }

    /// Answers every third request with one of the refusals that its response knows.
    void RefuseEveryThirdRequest() {
        server_.RefuseBy([this, count = 0](const Message& request) mutable {
            if (++count % 3 != 0) return 0;
            const auto* response = messages::ResponseTo(*request.GetDescriptor());
            const auto* results = response ? response->FindEnumTypeByName("Result") : nullptr;
            if (!results || results->value_count() < 2) return 0;
            return results->value(chance_.Int(1, results->value_count()))->number();
        });
    }

    /// Ends the connection after a random number of bytes, be it in the middle of an answer, and again some time after
    /// the client has come back.
    void CutTheConnectionNowAndThen() {
        AllowErrors("Socket receive");
        engine_.During(Phase::Late, [this, changes = 0]() mutable {
            constexpr int kFramesBetweenCuts = 1000, kMostBytes = 5000;
            const auto& network = NetworkManager::Instance();
            const int now = network.Client().SocketClient().Changes();
            if (std::exchange(changes, now) != now) server_.Game().Recover();
            if (network.Connected() && chance_.Int(0, kFramesBetweenCuts) == 0)
                server_.Game().FailAfter(chance_.Int(0, kMostBytes), server::GameHost::Failure::HangUp);
        });
    }

    /// What the process holds when the player has logged out and in again, so that no page is cached.
    size_t MemoryInCity() {
        QXBridge::Instance().LogOut();
        ExpectPage("Page_Login", 60);
        EnterAsAsked();
        Settle();
        return __sanitizer_get_current_allocated_bytes();
    }

private:
    engine::Random chance_{1};
};

TEST_F(RestlessPlayerTest, HeFindsNothingAnywhere) {
    EnterAsAsked();
    Roam(100);
}

TEST_F(RestlessPlayerTest, HeFindsNothingWhileRequestsAreRefused) {
    EnterAsAsked();
    RefuseEveryThirdRequest();
    Roam(100);
}

TEST_F(RestlessPlayerTest, HeFindsNothingWhileTheConnectionBreaks) {
    EnterAsAsked();
    CutTheConnectionNowAndThen();
    Roam(100);
}

TEST_F(RestlessPlayerTest, HisPlayLeavesNoMemoryBehind) {
    if (!PictureFolder().empty()) GTEST_SKIP() << "the art of each new page would count";
    EnterAsAsked();
    Roam(20); // MOVES=850 makes this ten minutes of the client's time, and all that follows an hour
    const auto atFirst = MemoryInCity();
    for (int times = 0; times < 5; ++times) Roam(20);
    const auto atLast = MemoryInCity();
    fmt::print("Bytes in the city after {:.0f} s: {}, {} at first\n", engine_.RealTime(), atLast, atFirst);
    EXPECT_LT(atLast, atFirst * 1.1);
}

} // namespace
} // namespace game
