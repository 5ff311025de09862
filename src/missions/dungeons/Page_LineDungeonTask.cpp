#include "missions/dungeons/Page_LineDungeonTask.h"

#include "common/model/Guards.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/objects/Util.h"
#include "missions/dungeons/LineRules.h"
#include "missions/dungeons/Page_PlayerRank.h"
#include "missions/model/MissionDispatchers.h"
#include "social/model/FriendDispatcher.h"
#include "ui/text/LocalizationText.h"

namespace game {

ENGINE_COMPONENT(Com_LineDungeonTask);
ENGINE_COMPONENT(Com_LineTaskTap);
ENGINE_COMPONENT(Page_LineDungeonTask);

namespace {

void ClaimLineTask(const LineTask& task) {
    if (Guards::RoomFor(task.Row().Reward()))
        LineDungeonRequestDispatcher::Instance().sendRecvLineTaskReward(task.TaskId);
}

void OpenFirstPlayerOfTask(const LineTask& task) {
    if (!task.Players.empty()) FriendDispatcher::Instance().SendFriendBriefInfo(task.Players.front().PlayerId);
}

void OpenPlayersOfTask(const LineTask& task) {
    if (!task.Players.empty()) Page_PlayerRank::Open(task.TaskId);
}

} // namespace

void Com_LineDungeonTask::Refresh(const LineTask& task) {
    const auto& conf = task.Row();
    const int target = (*conf.ConditionParams).target;
    Txt_Name->SetText(conf.Name);
    Txt_Desc->SetText(conf.Desc);
    Txt_Progress->SetText(fmt::format("{}/{}", task.Progress, target));
    Sli_Progress->SetValue(MiscUtil::Share(task.Progress, target));
    rewards_.Show(conf.Reward());

    Tran_Doing->SetActive(task.Status == pb::LINE_TASK_ACCEPT);
    Btn_Receive->SetActive(task.Status == pb::LINE_TASK_COMPLETE);
    Tran_Received->SetActive(task.Status == pb::LINE_TASK_FINISH);
    ShowFirstPlayer(task.Players);
}

void Com_LineDungeonTask::ShowFirstPlayer(const std::vector<LinePlayer>& players) {
    Img_NoHead->SetActive(players.empty());
    Tran_Head->SetActive(!players.empty());
    if (players.empty()) return LocalizationManager::SetTextDesc(Txt_Player, "LINE_DUNGEON_TASK_NO_PLAYER");
    head_.Show(players.front().HeadPortriat, players.front().HeadFrame);
    Txt_Player->SetText(players.front().NickName);
}

void Com_LineTaskTap::Refresh(bool selected, LineTapType type, std::string nameKey) {
    type_ = type;
    nameKey_ = std::move(nameKey);
    Img_Select->SetActive(selected);
    Util::SetActive(Txt_Select, selected);
    Util::SetActive(Txt_Normal, !selected);
    LocalizationManager::SetTextDesc(Txt_Select, nameKey_);
    LocalizationManager::SetTextDesc(Txt_Normal, nameKey_);
}

void Page_LineDungeonTask::Open(int typeId) {
    UIManagerEx::Instance().OpenUI<Page_LineDungeonTask>([typeId](auto& page) { page.typeId_ = typeId; });
}

void Page_LineDungeonTask::Refresh(LineTapType tab) {
    tasks_.Show(SortedLineTasks(LineDungeonManager::Instance().TaskList(typeId_, tab)), &LineTask::TaskId);
}

void Page_LineDungeonTask::OnCreate() {
    SetCloseInfo(Shade);
    Tap(Img_Close, kPlain, [this] { Close(); });
    tasks_.Bind(&Com_LineDungeonTask::Refresh);
    tasks_.OnTap(&Com_LineDungeonTask::Btn_Receive, ClaimLineTask);
    tasks_.OnTap(&Com_LineDungeonTask::Tran_Head, OpenFirstPlayerOfTask);
    tasks_.OnTap(&Com_LineDungeonTask::Tran_Players, OpenPlayersOfTask);
    tasks_.OnTap(&Com_LineDungeonTask::Btn_LookPlayer, OpenPlayersOfTask);
}

void Page_LineDungeonTask::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::LINE_DUNGEON_TASK_CHANGE});
}

} // namespace game
