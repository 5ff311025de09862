/*
 * Records events and shown rewards as texts in one list, so that a test can compare their order.
 * ListenTo has to come before the message whose events are wanted, and TakeHeard empties the list.
 */
#pragma once
#include "ModelTest.h"
#include "activities/model/ActivityManager.h"
#include "common/model/Screens.h"
#include "framework/base/EventManager.h"
#include "tables/TableTest.h"
#include "tables/system/Localization.h"

namespace game {

/// Notes the events that a test listens to, and each reward that is shown, in their order.
class ActivityModelTest : public ModelTest {
protected:
    ActivityModelTest() {
        screens::openReward.Set([this](const ResourceItems& items) {
            // Notes the first item alone, and at() throws if there is none.
            heard_.push_back(fmt::format("reward {}x{}", items.at(0).Id, items.at(0).Num));
        });
    }

    void ListenTo(std::initializer_list<std::string_view> events) {
        for (const auto name : events)
            EventManager::Instance().RegisterEventMsg(name, this, [this](const Event& event) {
                const int* number = event.Find<int>();
                // An event that carries the int 5 is noted as its name, a space and 5.
                heard_.push_back(std::string(event.Name()) + (number ? " " + std::to_string(*number) : ""));
            });
    }
    Strings TakeHeard() { return std::exchange(heard_, {}); }

    void Announce(int activityId, bool open = true) {
        server_.Send<pb::S2CNotifyActivityChange>(
            fmt::format("activity {{ id: {} open: {} left_time: -1 }}", activityId, open));
    }

private:
    Strings heard_;
};

} // namespace game
