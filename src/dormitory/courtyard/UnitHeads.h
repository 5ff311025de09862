#pragma once
#include "dormitory/model/DormitoryRules.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The head of a unit in a room, with the marks of its task: quality and type while that is on offer, then its state.
class TaskHead : public UIBase {
protected:
    void ShowMarks(const RoomHead& head);

    View<Image> Img_Head{this, "Img_Head"}, Img_Frame{this, "Img_Frame"};

private:
    View<Image> Img_ExclamationMark{this, "Img_ExclamationMark"}, Img_Type{this, "Img_Type"},
        Img_status_mark{this, "Img_status_mark"};
};

/// A head on a label in the courtyard. Its frame tells a role from a card.
class Com_RoleTask final : public TaskHead {
public:
    void Fresh(const RoomHead& head);
};

/// A head on the map or on the page of a room. Its frame tells whether the unit is stationed.
class Com_Building_Head final : public TaskHead {
public:
    void Fresh(const RoomHead& head);
};

/// One of the units that are in a room, with what it is doing there.
class Com_BuildRoleHead final : public UIBase {
public:
    void SetItemHead(const unitState& info, bool selected);

private:
    View<Image> Img_Head{this, "Img_Head"}, Img_Frame{this, "Img_Frame"};
    View<Node> Img_Select{this, "Img_Select"}, GO_RedPoint{this, "GO_RedPoint"};
    View<Text> Txt_Def{this, "Txt_Def"};
};

/// Shows the frame of a leader, or that of a card.
void ShowHeadFrame(Ref<Image> frame, bool ofLeader);
/// The pictures for the type and the rank of a task. Null when a row is missing, which is logged.
const struct DailyQuestQualityCSVDataInfo* BadgeOfTask(int taskId);

} // namespace game
