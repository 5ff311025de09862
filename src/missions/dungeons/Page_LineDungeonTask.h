#pragma once
#include "common/widgets/RewardStrip.h"
#include "engine/ui/Slider.h"
#include "missions/model/LineDungeonManager.h"
#include "ui/kit/PlayerHead.h"
#include "ui/kit/RowList.h"

namespace game {

/// The row of a task of a line, with the first of the players who have done it. The list binds its buttons.
class Com_LineDungeonTask final : public UIBase {
public:
    void Refresh(const LineTask& task);

    View<Node> Btn_Receive{this, "Btn_Receive"}, Tran_Head{this, "Tran_Head"};
    View<Node> Tran_Players{this, "Tran_Players"}, Btn_LookPlayer{this, "Btn_LookPlayer"};

private:
    void ShowFirstPlayer(const std::vector<LinePlayer>& players);

    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Desc{this, "Txt_Desc"}, Txt_Progress{this, "Txt_Progress"};
    View<Text> Txt_Player{this, "Txt_Player"};
    View<Slider> Sli_Progress{this, "Sli_Progress"};
    View<Node> Tran_Doing{this, "Tran_Doing"}, Tran_Received{this, "Tran_Received"}, Img_NoHead{this, "Img_NoHead"};
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    RewardStrip rewards_{this, "Tran_Rewards", {.size = 112}};
};

/// The button of a tab of tasks.
class Com_LineTaskTap final : public UIBase {
public:
    void Refresh(bool selected, LineTapType type, std::string nameKey);
    void Select() { Refresh(true, type_, nameKey_); }
    void Unselect() { Refresh(false, type_, nameKey_); }
    LineTapType TapType() const { return type_; }

private:
    View<Node> Img_Select{this, "Img_Select"};
    View<Text> Txt_Select{this, "Txt_Select"}, Txt_Normal{this, "Txt_Normal"};

    LineTapType type_ = LineTapType::LINE_CHANLLENGE;
    std::string nameKey_;
};

/// The tasks of one line, whose rewards are claimed here.
class Page_LineDungeonTask final : public UIBase {
public:
    static void Open(int typeId);
    /// Lists the tasks of a tab.
    void Refresh(LineTapType tab = LineTapType::LINE_CHANLLENGE);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override { Refresh(); }

    RowList<Com_LineDungeonTask, LineTask> tasks_{this, "Tran_TaskList", {.cell = {1820, 208}}};
    View<Node> Shade{this, "Shade"}, Img_Close{this, "Img_Close"};
    int typeId_ = 0;
};

} // namespace game
