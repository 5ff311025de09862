#include "missions/map/Page_EventMissionEnter.h"

#include "missions/model/MissionDispatchers.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"

namespace game {

ENGINE_COMPONENT(Page_EventMissionEnter);

void Page_EventMissionEnter::Open(const EventMission& mission) {
    Open(EventMissionCSVData::Instance().getInfoByID(mission.MissionId), [mission](int team, int index, int position) {
        EventMissionRequestDispatcher::Instance().ReqEnterFightEventMission(team, mission, index, position);
    });
}

void Page_EventMissionEnter::Open(const HideMission& mission) {
    Open(HideMissionCSVData::Instance().getInfoByID(mission.MissionId), [mission](int team, int index, int position) {
        HideMissionRequestDispatcher::Instance().SendEnterFightHideMission(mission, team, index, position);
    });
}

void Page_EventMissionEnter::OnCreate() {
    panel_->onFight = [this] { OnEnter(); };
    Tap(Img_Close, [this] { Close(); });
}

void Page_EventMissionEnter::Open(const auto* row, EnterAction enter) {
    if (!row) return;
    UIManagerEx::Instance().OpenUI<Page_EventMissionEnter>([row, enter](auto& page) { page.Refresh(*row, enter); });
}

void Page_EventMissionEnter::Refresh(const auto& row, EnterAction enter) {
    enterAction_ = std::move(enter);
    stageId_ = row.StageId;
    Txt_Title->SetText(row.Name);
    Txt_Desc->SetText(row.Desc);
    panel_->Show({.stageId = row.StageId,
                  .recommendedPower = row.RecommendPower,
                  .drops = row.View().value_or(Resource()).ToViewListItem()});
}

void Page_EventMissionEnter::OnEnter() {
    const auto fight = [enter = enterAction_](int team) {
        if (!GroupManager::Instance().CheckEnterBattle(team, {})) return;
        const auto [index, position] = ChosenAssist();
        enter(team, index, position);
    };
    Close();
    FightEntry{.stageId = stageId_, .fight = fight}.Open();
}

} // namespace game
