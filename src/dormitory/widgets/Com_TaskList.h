#pragma once
#include "dormitory/model/DormitoryRecords.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/kit/RowList.h"
#include "ui/kit/SlidePanel.h"

namespace game {

/// A row of the task tracker: who gave the task, how far it is, and a button that leads to it.
class Com_Task_Item final : public UIBase {
public:
    void Refresh(const DormitoryTask& task);

    View<Image> Img_Btns{this, "Img_Btns"};

private:
    View<Image> Img_Arrow{this, "Img_Arrow"}, Img_Head{this, "Img_Head"};
    View<Node> Img_Clear{this, "Img_Clear"};
    View<Text> Txt_Desc{this, "Txt_Desc"};
    View<Slider> Sli_Progress{this, "Sli_Progress"};
};

/// The tracker of the accepted dormitory tasks: a tab on the left edge of the city and of the chapter map, which pulls
/// out their list. It belongs below a node that fills the page.
class Com_TaskList final : public UIBase {
public:
    /// Shows the tasks as they are now. The page calls it in its own Fill.
    void Fill() override;
    /// Folds the list at once.
    void Rst();
    bool IsExistTask() const { return !tasks_.empty(); }

private:
    void OnCreate() override;
    void Slide(bool out);
    /// Shows what belongs to the place at which the panel rests.
    void Arrive();

    View<Node> Tran_Arrows{this, "Tran_Arrows"}, Tran_Mask{this, "Tran_Mask"}, Img_Icon{this, "Img_Icon"},
        Img_RedPoint{this, "Img_RedPoint"}, Tran_ListViewNode{this, "Tran_ListViewNode"};
    SlidePanel panel_{this, "Tran_TaskBg", {.away = {-1, 0}, .seconds = 1, .ease = Ease::OutCubic}};
    RowList<Com_Task_Item, DormitoryTask> list_{this, "Tran_ListViewNode", {.cell = {627, 118}}};
    std::vector<DormitoryTask> tasks_;
};

} // namespace game
