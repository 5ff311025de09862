#pragma once
#include "dormitory/model/DormitoryRules.h"
#include "ui/kit/Strip.h"

namespace game {

/// The odds of one quality of tasks at a new level, and their change.
class Com_TaskRatioUp final : public UIBase {
public:
    void Refresh(const DailyQuestRatioData& odds);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Ratio{this, "Txt_Ratio"}, Txt_RatioUp{this, "Txt_RatioUp"};
};

/// A room that a new level has opened.
class Com_UnlockRoomMark final : public UIBase {
public:
    void Refresh(int roomId);

private:
    View<Image> Img_city{this, "Img_city"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// Shows a gain of prosperity, and after a tap what a new level brings. Each view ignores taps for its first second.
class Page_DormitoryProsperity final : public UIBase {
public:
    void Refresh(int addPros, int oldProsLv, int nowProsLv);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void ShowProsAdd();
    void ShowProsUp();
    void ShowView(bool levelUp);

    View<Node> GO_Mask{this, "GO_Mask"}, GO_ProsperityUp{this, "GO_ProsperityUp"},
        GO_ProsLevelUp{this, "GO_ProsLevelUp"}, Tran_Unlock{this, "Tran_Unlock"}, Txt_Continue{this, "Txt_Continue"};
    View<Text> Txt_ProsName{this, "Txt_ProsName"}, Txt_ProsVal{this, "Txt_ProsVal"}, Txt_AddVal{this, "Txt_AddVal"},
        Txt_NowPros{this, "Txt_NowPros"}, Txt_NextPros{this, "Txt_NextPros"};
    View<Image> Img_Progress{this, "Img_Progress"};
    Strip<Com_TaskRatioUp> odds_{this, "Tran_TaskRatioList"};
    Strip<Com_UnlockRoomMark> rooms_{this, "Tran_UnlockRoom"};
    int addPros_ = 0, oldProsLv_ = 0, nowProsLv_ = 0;
};

} // namespace game
