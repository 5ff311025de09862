#pragma once
#include "roles/leader/RoleQuests.h"

namespace game {

/// One liking task.
class Com_RoleLikingTask final : public RoleTaskRow {
public:
    void Refresh(const RoleLikingTask& task);

private:
    View<Image> Img_Task{this, "Img_Task"};
    View<Text> Txt_Complete{this, "Txt_Complete"};
};

/// The tasks that have to be done and concluded before gifts take a role further. It posts RoleConcludeClose when the
/// player closes it or has concluded them.
class Page_RoleConclude final : public UIBase {
public:
    void InitData(std::int64_t roleUid) { roleUid_ = roleUid; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void Leave();

    View<Node> Tran_Close{this, "Tran_Close"}, Btn_Conclude{this, "Btn_Conclude"};
    RowList<Com_RoleLikingTask, RoleLikingTask> tasks_{this, "List_Tasks", {.cell = {1320, 188}}};
    std::int64_t roleUid_ = 0;
};

} // namespace game
