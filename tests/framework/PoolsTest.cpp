/*
 * Checks two pools that hand used arrays and objects out again. Arrays are kept by element type
 * and length and come back oldest first; objects are kept by their actual class and come back
 * newest first. In both, a thing must not be in the pool twice, since two users would then share
 * it, and storage addresses and identities serve to prove that. Arrays also return by themselves
 * when their handle ends, and two threads may use that pool at once.
 */
#include <thread>

#include "GameTest.h"
#include "framework/pools/ArrayPoolManager.h"
#include "framework/pools/ScriptPoolManager.h"

namespace game {
namespace {

using PoolsTest = GameTest;

TEST_F(PoolsTest, ArraysComeBackByTypeAndLengthTheOldestFirst) {
    auto& pool = ArrayPoolManager::Instance();
    auto first = pool.Get<int>(std::vector{1, 2}), second = pool.Get<int>(std::vector{3, 4});
    const int* const storage = second.data();
    pool.Add(first);
    pool.Add(second);

    // No array of length 3 was returned, so this one is new and zeroed even without asking for
    // clearing. The unsigned one below is new too, although two ints of that length are waiting.
    EXPECT_EQ(pool.Get<int>(3, false)[0], 0);
    EXPECT_EQ(pool.Get<unsigned>(2, false)[0], 0u);
    // The declarations run from left to right: the first takes {1, 2} untouched, the second the
    // storage of {3, 4} and clears it.
    const auto asLeft = pool.Get<int>(2, false), cleared = pool.Get<int>(2, true);
    EXPECT_EQ(asLeft[1], 2);
    EXPECT_EQ(cleared.data(), storage);
    EXPECT_EQ(cleared[1], 0);
    EXPECT_TRUE(pool.Get<int>(-1, true).empty());
}

TEST_F(PoolsTest, AnArrayGoesBackOnceHoweverItsUseEnds) {
    auto& pool = ArrayPoolManager::Instance();
    const char* storage = nullptr;
    Fenced("work", [&] {
        auto array = pool.Get<char>(8, false);
        storage = array.data();
        pool.Add(array);
        // If this second return counted, the two Gets at the end would receive the same storage.
        pool.Add(array);
        auto again = pool.Get<char>(8, false);
        // Only the new handle may give the array back; the exception then ends both handles at
        // once.
        const auto moved = std::move(again);
        throw std::runtime_error("failed");
    });
    const auto one = pool.Get<char>(8, false), other = pool.Get<char>(8, false);
    EXPECT_EQ(one.data(), storage);
    EXPECT_NE(other.data(), storage);
}

TEST_F(PoolsTest, ThreadsNeverShareAnArray) {
    const auto work = [](int mark) {
        for (int i = 0; i < 2'000; ++i) {
            const auto array = ArrayPoolManager::Instance().Get<int>(16, false);
            std::ranges::fill(array, mark);
            // Another mark among the 16 would mean that the other thread holds the same array.
            ASSERT_EQ(std::ranges::count(array, mark), 16);
        }
    };
    // Joins at the end of the test, so it runs beside the work below.
    const std::jthread other(work, 1);
    work(2);
}

struct Entry : IScript {
    bool Enable() const override { return enabled; }
    void Init() override { enabled = true; }
    // Gives a borrowed object back while its own return is still running, so Add has to bear being
    // entered again, and also an empty pointer when nothing was borrowed. The exchange makes sure
    // the object is not pooled and held at once.
    void Release() override {
        ++releases;
        enabled = busy;
        ScriptPoolManager::Instance().Add(std::exchange(borrowed, {}));
    }
    bool enabled = false, busy = false;
    int releases = 0;
    std::shared_ptr<Entry> borrowed;
};
// Returned through a pointer to Entry, yet it has to be counted under its own class.
struct SpecialEntry final : Entry {};

TEST_F(PoolsTest, ObjectsComeBackByTheirOwnClassTheNewestFirst) {
    auto& pool = ScriptPoolManager::Instance();
    const auto first = pool.Get<Entry>(), second = pool.Get<Entry>();
    second->borrowed = pool.Get<SpecialEntry>();
    EXPECT_TRUE(pool.Add(first));
    EXPECT_TRUE(pool.Add(second));
    EXPECT_EQ(pool.ToString(), "ScriptPoolManager Info: \nEntry => 2\nSpecialEntry => 1\n");

    EXPECT_EQ(pool.Get<Entry>(), second);
    EXPECT_EQ(pool.Get<Entry>(), first);
    EXPECT_TRUE(first->Enable());
}

TEST_F(PoolsTest, AnObjectThatIsBackAlreadyOrStaysInUseIsNotTaken) {
    auto& pool = ScriptPoolManager::Instance();
    const auto entry = pool.Get<Entry>(), busy = pool.Get<Entry>();
    busy->busy = true;
    pool.Add(entry);
    EXPECT_FALSE(pool.Add(entry));
    // A busy entry is still enabled after its Release, which is why the pool refuses it.
    EXPECT_FALSE(pool.Add(busy));
    // The refused second return must not release the entry again.
    EXPECT_EQ(entry->releases, 1);
    EXPECT_EQ(pool.ToString(), "ScriptPoolManager Info: \nEntry => 1\n");
}

} // namespace
} // namespace game
