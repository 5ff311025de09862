/*
 * Fills the heads of units: the portrait, the frame and the marks beside them. The two heads with
 * task marks share ShowMarks and differ in how they choose portrait and frame. The head for the
 * list in a room takes its portrait and frame the same way as the one in the courtyard, but shows
 * a text, the selection and a red point instead of a task.
 */
#include "dormitory/courtyard/UnitHeads.h"

#include "common/widgets/Pictures.h"
#include "dormitory/model/DormitoryManager.h"
#include "dormitory/widgets/Com_LikingInfo.h"

namespace game {

ENGINE_COMPONENT(Com_RoleTask);
ENGINE_COMPONENT(Com_Building_Head);
ENGINE_COMPONENT(Com_BuildRoleHead);

namespace {

void ShowResident(Ref<Image> head, Ref<Image> frame, int unitId) {
    // One lookup settles both pictures. With a role row the unit gets its role portrait and the
    // leader's frame; a null row means a card, and turns into false for ShowHeadFrame.
    const auto* role = RoleCSVData::Instance().Lookup(unitId);
    role ? ShowSprite(head, role->BundlePortraitRes, role->PortraitResNoBg) : ShowUnitPortrait(head, unitId);
    ShowHeadFrame(frame, role);
}

} // namespace

void TaskHead::ShowMarks(const RoomHead& head) {
    // Relies on the order of the status values: TASK_ACCEPTED and all above it count as taken. At
    // most one of the two marks is on. Without a task, or when the offer has no badge row, both
    // are off. They are set on each call, so a head that is filled again loses its old mark.
    const bool taken = head.task && head.task->Status >= pb::TASK_ACCEPTED;
    const auto* badge = head.task && !taken ? BadgeOfTask(head.task->TaskId) : nullptr;
    Util::SetActive(Img_ExclamationMark, badge);
    Util::SetActive(Img_status_mark, taken);
    if (badge) {
        ShowSprite(Img_ExclamationMark, badge->BundleImg, badge->Img);
        ShowSprite(Img_Type, badge->BundleTipImg, badge->TipImg);
    } else if (taken) {
        const bool finished = head.task->Status == pb::TASK_FINISH;
        ShowSprite(Img_status_mark, atlas::kCourtyard, finished ? "13_rw_icon_wc" : "13_rw_icon_wwc");
    }
}

void Com_RoleTask::Fresh(const RoomHead& head) {
    ShowResident(Img_Head, Img_Frame, head.unitId);
    ShowMarks(head);
}

void Com_Building_Head::Fresh(const RoomHead& head) {
    ShowUnitPortrait(Img_Head, head.unitId);
    ShowSprite(Img_Frame, atlas::kCommon, head.stationed ? "00_txk_monster" : "00_txk_01");
    ShowMarks(head);
}

void Com_BuildRoleHead::SetItemHead(const unitState& info, bool selected) {
    ShowResident(Img_Head, Img_Frame, info.unitId);
    Img_Select->SetActive(selected);
    // The state holds a localisation key, and an empty one is not looked up.
    Txt_Def->SetText(info.txt.empty() ? "" : LocalizationManager::GetLocalString(info.txt));
    GO_RedPoint->SetActive(!DormitoryManager::Instance().GetExperienceList(info.unitId).empty());
}

void ShowHeadFrame(Ref<Image> frame, bool ofLeader) {
    ShowSprite(frame, atlas::kCommon, ofLeader ? "00_txk_02" : "00_txk_01");
}

const DailyQuestQualityCSVDataInfo* BadgeOfTask(int taskId) {
    const auto* quest = DailyQuestCSVData::Instance().getInfoByID(taskId);
    // Type and rank together form the key of the picture row, so each pair of them needs a row of
    // its own.
    return quest ? DailyQuestQualityCSVData::Instance().getInfoByID(CompositeKey(quest->Type, quest->Rank)) : nullptr;
}

} // namespace game
