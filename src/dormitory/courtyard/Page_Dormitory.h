#pragma once
#include "dormitory/courtyard/CourtyardWidgets.h"
#include "ui/kit/SlidePanel.h"

namespace game {

/// Lies over the courtyard: the labels of the rooms and the missions of the area in front, the buttons of the areas,
/// the prosperity, the odds of tasks, and the ways to the map, the lounge and the station rewards.
class Page_Dormitory final : public UIBase {
public:
    /// Called by whoever opens it. On the player's first visit the odds are shown unasked.
    void InitData();

    // --- Called by the courtyard -------------------------------------------------------------------------------------
    /// A turn begins: the labels fade out.
    void BeginRoation(DormitoryStatus target);
    /// An area has come to the front.
    void FadeInList(DormitoryStatus area);
    /// The flight into a room is over, or there was none.
    void OnEnterCenter(int roomId, bool anim);
    bool EntersRoom() const { return entersRoom_; }

private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void Fill() override;

    /// Fades in the labels of an area, which Fill fills.
    void ShowArea(DormitoryStatus area);
    void RefreshProsperity();
    void SelectArea(DormitoryStatus area);
    void PlaceMissions();
    void FoldPanels();
    void CollectRewards();
    void OnClickBuild(int roomId);
    void EndFlight();
    Ref<Node> Overlay() const;

    View<Node> Building{this, "Building"}, Tran_Missions{this, "Tran_Missions"}, Tran_mengban{this, "Tran_mengban"},
        Img_Enter_Light{this, "Img_Enter_Light"};
    View<Node> Btn_RoleTaskNum{this, "Btn_RoleTaskNum"}, Btn_Prosbg{this, "Btn_Prosbg"},
        GO_MapEnter{this, "GO_MapEnter"};
    View<Node> GO_PrivateLetterEnter{this, "GO_PrivateLetterEnter"}, GO_redPoint{this, "GO_redPoint"},
        GO_Pick{this, "GO_Pick"}, GO_PickRedPoint{this, "GO_PickRedPoint"};
    View<Text> Txt_RoleTaskNum{this, "Txt_RoleTaskNum"}, Txt_PrivateLetterlock{this, "Txt_PrivateLetterlock"},
        Txt_Picklock{this, "Txt_Picklock"};
    View<Text> Txt_prosperityName{this, "Txt_prosperityName"}, Txt_prosperity{this, "Txt_prosperity"},
        Txt_NowPros{this, "Txt_NowPros"}, Txt_NextPros{this, "Txt_NextPros"};
    View<Image> Img_prosperity{this, "Img_prosperity"};
    View<Node> Img_point{this, "Img_point"}, Tran_maxLv{this, "Tran_maxLv"};
    View<Com_DormitoryRatioPanel> odds_{this, "Tran_MoveTaskRatioPanel"};
    SlidePanel oddsPanel_{this, "Tran_MoveTaskRatioPanel"}, prosperityPanel_{this, "Tran_Prosperity"};
    Strip<Com_AreaItem> areas_{this, "Tran_AreaList"};
    Strip<Com_UnlockDesc> unlocks_{this, "Tran_UnlockList"};

    DormitoryStatus area_ = DormitoryStatus::idle1;
    bool opensWithOdds_ = false, oddsOutlastATap_ = false, entersRoom_ = false;
    Scope fading_;
};

} // namespace game
