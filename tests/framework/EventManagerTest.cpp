/*
 * Checks how the event bus orders its calls, copes with changes during a post, passes payloads and
 * drops listeners that are gone. Listen registers a handler that appends its letter to calls_, and
 * Post returns the letters gathered, so a string such as "CBA" is the order of the calls. The bus
 * is reached through Instance, not owned by the fixture.
 */
#include "GameTest.h"
#include "framework/base/DataModel.h"
#include "framework/base/EventManager.h"

/// Of the address sanitizer; g++ ships no header for it.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, size_t),
                                                         void (*)(const volatile void*));

namespace game {
namespace {

class EventManagerTest : public GameTest {
protected:
    /// Lets the listener of that letter note its calls, and then do something more.
    void Listen(char who, Action more = {}) {
        // A listener is known by the address of its map entry; the int itself is not read.
        // std::map keeps entries in place as it grows, so adding letters leaves earlier addresses
        // valid.
        bus_.RegisterEventMsg("E", &listeners_[who], [=, this](const Event&) {
            calls_ += who;
            if (more) more();
        });
    }
    void Remove(char who) { bus_.RemoveEventMsg("E", &listeners_[who]); }
    std::string Post() {
        // If a handler throws, the exchange below is not reached and calls_ keeps the letters so
        // far, which the test of throwing handlers reads.
        bus_.PostNotification("E");
        return std::exchange(calls_, {});
    }

    EventManager& bus_ = EventManager::Instance();
    std::map<char, int> listeners_;
    std::string calls_;
};

TEST_F(EventManagerTest, TheNewestIsCalledFirstAndAListenerKeepsItsFirstHandler) {
    EXPECT_EQ(Post(), "");
    Listen('A'), Listen('B'), Listen('C');
    Listen('A', [&] { calls_ += '2'; });
    EXPECT_EQ(Post(), "CBA");
    EXPECT_EQ(bus_.ContainIndex("E", &listeners_['B']), 1);
    Remove('A'), Remove('A');
    EXPECT_EQ(Post(), "CB");
}

TEST_F(EventManagerTest, HandlersMayChangeTheBusDuringAPost) {
    // Each case holds the change C makes, the calls of that post and those of the next. C is
    // newest and runs first, so a removed A is skipped at once, while a new D waits for the next
    // post. An A removed and added again counts as new: "CB", then "ACB".
    const std::tuple<Action, const char*, const char*> kCases[] = {
        {[&] { Remove('A'); }, "CB", "CB"},    {[&] { Remove('C'); }, "CBA", "BA"},
        {[&] { Listen('D'); }, "CBA", "DCBA"}, {[&] { Remove('A'), Listen('A'); }, "CB", "ACB"},
        {[&] { bus_.Clear(); }, "C", ""},
    };
    for (const auto& [change, first, second] : kCases) {
        bus_.Clear();
        Listen('A'), Listen('B'), Listen('C', change);
        EXPECT_EQ(Post(), first);
        EXPECT_EQ(Post(), second);
    }
}

TEST_F(EventManagerTest, WhatAHandlerThrowsEndsThePost) {
    Listen('A'), Listen('B', [] { throw std::runtime_error("no"); });
    EXPECT_THROW(Post(), std::runtime_error);
    EXPECT_EQ(calls_, "B");
}

TEST_F(EventManagerTest, ThePayloadIsOnlyHadAsWhatItIs) {
    bus_.RegisterEventMsg("E", this, [&](const Event& event) {
        EXPECT_FALSE(event.Find<int>());
        calls_ = event.Data<std::string>();
    });
    bus_.PostNotification("E", "text");
    EXPECT_EQ(calls_, "text");
    EXPECT_THROW(bus_.PostNotification("E"), std::invalid_argument);
}

TEST_F(EventManagerTest, ComponentsAndModelsThatAreGoneHearNothing) {
    struct Part : Component {};
    struct Model : DataModel<Model> {};
    const auto node = Node::Create("node");
    const auto count = [&](const Event&) { calls_ += 'x'; };
    bus_.RegisterEventMsg("E", node->Add<Part>().Get(), count);
    bus_.RegisterEventMsg("E", &Model::Instance(), count);
    EXPECT_EQ(Post(), "xx");
    Destroy(node);
    DataModelManager::Clear();
    EXPECT_EQ(Post(), "");
}

TEST_F(EventManagerTest, WhatAHandlerHoldsMayUseTheBusWhileItIsSweptAway) {
    struct Part : Component {};
    const auto node = Node::Create("node");
    Listen('A');
    bus_.RegisterEventMsg("E", node->Add<Part>().Get(),
                          [held = std::shared_ptr<void>(nullptr, [this](void*) { Remove('C'); })](const Event&) {});
    Listen('B'), Listen('C');
    Destroy(node);
    Listen('D');
    EXPECT_EQ(Post(), "DBA");
}

#ifdef SANITIZED
TEST_F(EventManagerTest, APostAsksForNoMemory) {
    // Copying this name into a string, or copying the payload, would need the heap and be counted.
    // The ten letters added to calls_ fit a small string and cost nothing.
    constexpr auto kName = "A_NAME_THAT_IS_TOO_LONG_FOR_A_SMALL_STRING";
    const std::vector<int> payload(100);
    for (char who = 'A'; who < 'K'; ++who)
        bus_.RegisterEventMsg(kName, &listeners_[who], [&](const Event&) { calls_ += 'x'; });

    static thread_local int allocations = 0;
    static const int hooked = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++allocations; }, [](const volatile void*) {});
    ASSERT_TRUE(hooked);
    const int before = allocations;
    bus_.PostNotification(kName, payload);
    EXPECT_EQ(allocations, before);
    EXPECT_EQ(calls_.size(), 10u);
}
#endif

TEST_F(EventManagerTest, TheBusOfTheApplicationIsNotEmptiedWithThatOfTheScene) {
    EventManagerEx::Instance().RegisterEventMsg("E", this, [&](const Event&) { calls_ += 'x'; });
    bus_.Clear();
    EventManagerEx::Instance().PostNotification("E");
    EXPECT_EQ(calls_, "x");
}

} // namespace
} // namespace game
