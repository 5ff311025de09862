#pragma once
#include "common/model/ModelManager.h"
#include "dormitory/courtyard/UnitHeads.h"
#include "ui/kit/Strip.h"

namespace game {

/// The label of a room in the courtyard. Its node is named like the room's place in its area, and its parent like the
/// area. A label for which the table has no room hides itself.
class DormitoryBuilding final : public UIBase {
public:
    /// Finds its room. `tapped` gets the id of that room.
    void Init(std::function<void(int roomId)> tapped);
    void Fresh();

private:
    View<Image> bg{this, "Img_Bg"}, headFrame{this, "Img_HeadFrame"};
    View<Text> roomName{this, "Txt_RoomName"};
    View<Node> redPoint{this, "GO_RedPoint"}, leaderRoom{this, "GO_LeaderRoom"};
    View<Com_RoleTask> DefendHead{this, "DefendHead"};
    Strip<Com_RoleTask> guests_{this, "Tran_HeadList"};
    const DormitoryRoomCSVDataInfo* config_ = nullptr;
};

/// The button that turns the courtyard to one area.
class Com_AreaItem final : public UIBase {
public:
    void Fresh(DormitoryStatus area, bool selected);

private:
    View<Image> Building{this, "Img_Building"}, Area{this, "Img_Area"};
    View<Text> Name{this, "Txt_Name"};
    View<Node> RedPoint{this, "GO_RedPoint"};
};

/// The odds of one quality of tasks.
class Com_DormitoryTaskRatio final : public UIBase {
public:
    void Refresh(const DailyQuestRatioData& odds);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Ratio{this, "Txt_Ratio"};
};

/// The odds of all qualities of tasks, and the time until the next tasks come.
class Com_DormitoryRatioPanel final : public UIBase {
public:
    void Refresh();
    /// Counts down until the scope ends. Once the time has passed, it asks for the next one every second.
    void CountDown(Scope& scope);

private:
    void ShowTimeLeft();

    View<Text> Txt_FlushTime{this, "Txt_FlushTime"};
    Strip<Com_DormitoryTaskRatio> odds_{this, "Tran_RatioList"};
};

/// One thing that the next level of prosperity brings.
class Com_UnlockDesc final : public UIBase {
public:
    void Refresh(const std::string& desc) { Txt_Name->SetText(desc); }

private:
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// The name of a quality of tasks, with the tags of its colour.
std::string TaskQualityLabel(int quality);
/// Greys the button of a locked feature and says what opens it. The button can still be tapped.
void ShowFeatureLock(Ref<Node> button, Ref<Text> lock, pb::ModelType feature);

} // namespace game
