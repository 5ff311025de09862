/*
 * Keeps a queue of steps, made of an action, a page name and a delay, and works through it from
 * the frame callback. The other methods append steps, so the order of their calls is the order in
 * which the player sees the popups. OnFrame takes steps from the front and pauses while the page
 * that the last step opened can still be found by its name.
 */
#include "dormitory/courtyard/DormitoryTaskFinishView.h"

#include "common/Open.h"
#include "dormitory/courtyard/Page_DormitoryProsperity.h"
#include "dormitory/model/DormitoryManager.h"

namespace game {

ENGINE_COMPONENT(DormitoryTaskFinishView);

void DormitoryTaskFinishView::OnTaskFinish(const pb::ResReceiveDormitoryTaskReward& answer, Action finished) {
    if (const auto* quest = DailyQuestCSVData::Instance().getInfoByID(answer.task_id()))
        AddRewards(ItemsOf(quest->Award()));
    if (answer.old_liking_lv() != answer.now_liking_lv())
        OnLikingUp(answer.unit_id(), answer.old_liking_lv(), answer.now_liking_lv(), 0.3f);
    AddProsperity(answer.add_pros(), answer.old_pros_lv(), answer.now_pros_lv());
    AddRewards(DormitoryManager::GetProsperityLevelUpReward(answer.old_pros_lv(), answer.now_pros_lv()).ToItem());
    AddAction(std::move(finished));
}

void DormitoryTaskFinishView::OnLikingUp(int unitId, int oldLv, int nowLv, float rewardDelay, Action closed,
                                         Action rewarding) {
    steps_.push_back({[=] { OpenLikingUp(unitId, oldLv, nowLv); }, "Page_LikingUp"});
    AddAction(std::move(closed));
    // Even without a callback the step spends its delay, so a task, which passes 0.3, still gets a
    // short pause before the rewards of the new liking level.
    AddAction(std::move(rewarding), rewardDelay);
    AddRewards(DormitoryManager::GetUnitLikingUpReward(unitId, oldLv, nowLv).ToItem());
}

void DormitoryTaskFinishView::AddRewards(ResourceItems items) {
    if (!items.empty()) steps_.push_back({[items = std::move(items)] { OpenReward(items); }, "Page_TaskReward"});
}

void DormitoryTaskFinishView::AddProsperity(int added, int oldLv, int nowLv) {
    // The gain decides, not the levels: with a gain of 0 no page is queued even if the levels
    // differ.
    if (added < 1) return;
    const auto open = [=] {
        UIManagerEx::Instance().OpenUI<Page_DormitoryProsperity>(
            [=](auto& page) { page.Refresh(added, oldLv, nowLv); });
    };
    steps_.push_back({open, "Page_DormitoryProsperity"});
}

void DormitoryTaskFinishView::AddAction(Action action, float delay) {
    steps_.push_back({.action = std::move(action), .delay = delay});
}

void DormitoryTaskFinishView::OnFrame() {
    while (!steps_.empty()) {
        if (!shownPage_.empty() && UIManagerEx::Instance().GetContextByName(shownPage_)) return;
        shownPage_ = {};
        // The delay starts to run once the step is at the front and no page is in the way. With
        // 0.3 and frames of 0.2 seconds, two frames bring it to -0.1 and the third runs the
        // action.
        if (steps_.front().delay > 0) {
            steps_.front().delay -= Engine::Get().DeltaTime();
            return;
        }
        // The step leaves the queue before its action runs, so the action may append further
        // steps.
        const Step step = std::move(steps_.front());
        steps_.pop_front();
        // The next pass looks for this page. A step without one leaves the name empty, and the
        // following step can run in the same frame.
        shownPage_ = step.page;
        if (step.action) step.action();
    }
}

} // namespace game
