#pragma once
#include "common/widgets/RewardStrip.h"
#include "dormitory/model/DormitoryRecords.h"
#include "dormitory/room/UnitVoice.h"
#include "dormitory/widgets/Com_LikingInfo.h"
#include "tables/dormitory/DailyQuest.h"
#include "ui/kit/SlidePanel.h"

namespace game {

/// Shows a task as a scene with its unit. Here the player accepts it, gives it up or hands it in, each with a story.
/// All ways out lead to the page of the task's room.
class Page_DormitoryTask final : public UIBase {
public:
    /// Does nothing for a task that is no longer held, or without a scenario.
    static void Show(int taskId, const DailyQuestScenarioCSVDataInfo* scenario);

private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    void RefreshBtn();
    void RefreshTask();
    void ShowRemarks();
    void Accept();
    void GiveUp();
    void Submit() const;
    void ShowThanks(const pb::ResReceiveDormitoryTaskReward& reward);
    void ShowRewards();
    const DailyQuestCSVDataInfo& Quest() const;

    View<RawImage> Raw_bg{this, "Raw_bg"};
    View<Image> Img_Currency{this, "Img_Currency"}, Img_Quality{this, "Img_Quality"}, Img_Type{this, "Img_Type"};
    View<Text> Txt_Execution{this, "Txt_Execution"}, Txt_TaskDesc{this, "Txt_TaskDesc"},
        Txt_Progress{this, "Txt_Progress"}, Txt_liking{this, "Txt_liking"}, Txt_Prosperity{this, "Txt_Prosperity"};
    View<Text> Txt_Ensure{this, "Txt_Ensure"}, Txt_Giveup{this, "Txt_Giveup"}, Txt_Exit{this, "Txt_Exit"},
        Txt_Finish{this, "Txt_Finish"}, Txt_ExitAccepted{this, "Txt_ExitAccepted"};
    View<Node> GO_Ensure{this, "GO_Ensure"}, GO_Giveup{this, "GO_Giveup"}, GO_Exit{this, "GO_Exit"},
        GO_Finish{this, "GO_Finish"}, GO_ExitAccepted{this, "GO_ExitAccepted"}, GO_ToFinish{this, "GO_ToFinish"};
    View<Node> Img_RoleClick{this, "Img_RoleClick"}, Tran_Phrase{this, "Tran_Phrase"}, Tran_Mask{this, "Tran_Mask"};
    View<Com_LikingInfo> liking_{this, "Tran_LikingInfo"};
    UnitPicture unit_{this, "SkeG_Role", "Tran_Card"};
    Speech thanks_{this,
                   "Tran_LikingPhrase",
                   "Txt_LikingPhrase",
                   {.popSeconds = 0, .secondsBeforeTyping = 0, .secondsPerCharacter = 0}};
    SlidePanel unitSlide_{this, "Tran_Lithography", {.away = {1, 0}, .seconds = 1, .ease = Ease::OutQuad}};
    SlidePanel card_{this, "Tran_Task", {.away = {1.1f, 0}, .seconds = 1, .ease = Ease::OutQuad}};
    RewardStrip rewards_{this, "Tran_RewardList"};

    DormitoryTask task_;
    const DailyQuestScenarioCSVDataInfo* scenario_ = nullptr;
    /// The answer for the task, once the player has handed it in.
    std::optional<pb::ResReceiveDormitoryTaskReward> reward_;
    Scope remarks_;
};

} // namespace game
