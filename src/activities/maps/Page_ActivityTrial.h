#pragma once
#include "activities/maps/TrialKind.h"
#include "missions/widgets/Com_MissionPanel.h"
#include "ui/kit/RowList.h"
#include "ui/kit/StageBackdrop.h"

namespace game {

/// One difficulty of a trial in the list.
class Com_TrialMission final : public UIBase {
public:
    void Refresh(const TrialKind& kind, const TrialColumns& trial, bool selected);

private:
    View<Node> Img_Bg{this, "Img_Bg"}, Img_Select{this, "Img_Select"}, Tran_Pass{this, "Tran_Pass"};
    View<Image> Img_Card{this, "Img_Card"}, Img_AtkEle{this, "Img_AtkEle"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// The missions of a trial, and the panel of the selected one in front of its stage. The two classes below only give
/// each kind of trial its own name.
class Page_ActivityTrial : public UIBase {
public:
    /// Opens the page on `selectMission`. Without that, the page selects a new mission or the one that it showed last.
    static void Open(const TrialKind& kind, int activityId, std::optional<int> selectMission = {});

private:
    using Trial = const TrialColumns*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void BeginVisit() override;
    void OnOpenUI() override;
    void Fill() override;

    /// Returns null only when there are no rows.
    Trial FirstSelection(const std::vector<Trial>& rows);
    void SelectMission(Trial trial);

    RowList<Com_TrialMission, Trial> missions_{this, "Tran_TabList", {.cell = {440, 140}}};
    View<Com_MissionPanel> panel_{this, "Panel_Mission"};
    View<Text> Txt_MissionName{this, "Txt_MissionName"}, Txt_MissionDesc{this, "Txt_MissionDesc"};
    View<Image> Img_Trial{this, "Img_Trial"};
    StageBackdrop backdrop_{this, "Raw_Scene"};

    const TrialKind* kind_ = nullptr;
    int activityId_ = 0;
    /// The grade with which the opener wants the visit to begin, if any.
    std::optional<int> selectMission_;
};

class Page_ActivityTrial_1 final : public Page_ActivityTrial {};
class Page_ActivityTrial_2 final : public Page_ActivityTrial {};

} // namespace game
