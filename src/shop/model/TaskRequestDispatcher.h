#pragma once
#include "net/Dispatcher.h"
#include "tables/system/Quest.h"

namespace game {

/// The messages of the tasks. Before a claim, the page checks that the reward has room.
class TaskRequestDispatcher final : public Dispatcher<TaskRequestDispatcher> {
public:
    void Regist() override;

    void SendReceiveTaskReward(const QuestCSVDataInfo& conf);
    void SendReceiveActiveReward(const QuestActiveCSVDataInfo& conf);

private:
    /// The last claims, for an answer that does not name its own.
    int taskId_ = 0, activeId_ = 0;
};

} // namespace game
