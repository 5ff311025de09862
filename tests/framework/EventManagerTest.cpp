#include "GameTest.h"
#include "framework/base/DataModel.h"
#include "framework/base/EventManager.h"

namespace game {
namespace {

class EventManagerTest : public GameTest {
protected:
    /// Lets the listener of that letter note its calls, and then do something more.
    void Listen(char who, Action more = {}) {
        bus_.RegisterEventMsg("E", &listeners_[who], [=, this](const Event&) {
            calls_ += who;
            if (more) more();
        });
    }
    void Remove(char who) { bus_.RemoveEventMsg("E", &listeners_[who]); }
    std::string Post() {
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

TEST_F(EventManagerTest, TheBusOfTheApplicationIsNotEmptiedWithThatOfTheScene) {
    EventManagerEx::Instance().RegisterEventMsg("E", this, [&](const Event&) { calls_ += 'x'; });
    bus_.Clear();
    EventManagerEx::Instance().PostNotification("E");
    EXPECT_EQ(calls_, "x");
}

} // namespace
} // namespace game
