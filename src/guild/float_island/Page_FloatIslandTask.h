#pragma once
#include "guild/model/FloatIslandManager.h"
#include "shop/widgets/TaskRow.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The tasks of a kind: those to claim, the running ones, then the claimed; within each by Sort, then the larger id.
std::vector<pb::MsgFITask> SortedIslandTasks(FloatIslandTaskType type);

class Com_FloatIslandTask final : public TaskRow {
public:
    void Refresh(const pb::MsgFITask& task);

private:
    View<Text> Txt_TaskDesc{this, "Txt_TaskDesc"}, Txt_Progress{this, "Txt_Progress"};
    View<Node> Img_title{this, "Img_title"};
};

/// The daily tasks and the achievements of the floating islands.
class Page_FloatIslandTask final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void ShowFromTop();
    void OnClickJump(const pb::MsgFITask& task);

    Tabs tabs_{this, "Tran_BtnList"};
    View<Node> Img_DailyRp{this, "Tab0/Img_DailyRp"}, Img_AchievementRp{this, "Tab1/Img_AchievementRp"};
    RowList<Com_FloatIslandTask, pb::MsgFITask> tasks_{this, "Tran_TaskList", {.cell = {1840, 228}}};
};

} // namespace game
