#pragma once
#include <deque>
#include <string_view>

#include "framework/base/MonoSingleton.h"
#include "proto/dormitory.pb.h"
#include "tables/rewards/Resource.h"

namespace game {

/// Shows the popups that follow a task, a gift or a date, one after another. A popup counts as seen however it was
/// closed, so a chain always ends. A second chain waits for the first, and all are dropped with the scene.
class DormitoryTaskFinishView final : public MonoSingleton<DormitoryTaskFinishView> {
public:
    /// The rewards of a task, a new liking level and its rewards, the prosperity and the rewards of its new levels.
    void OnTaskFinish(const pb::ResReceiveDormitoryTaskReward& answer, Action finished);
    /// A new liking level and its rewards. `closed` runs when the first popup has closed; `rewarding` runs
    /// `rewardDelay` seconds later, before the rewards.
    void OnLikingUp(int unitId, int oldLv, int nowLv, float rewardDelay, Action closed = {}, Action rewarding = {});

    /// Single links of a chain. Each is left out when it has nothing to show.
    void AddRewards(ResourceItems items);
    void AddProsperity(int added, int oldLv, int nowLv);
    void AddAction(Action action, float delay = 0);

    void OnFrame() override;

private:
    struct Step {
        Action action;
        /// The class of the page that the action opens, if any.
        std::string_view page{};
        float delay = 0;
    };

    std::deque<Step> steps_;
    std::string_view shownPage_;
};

} // namespace game
