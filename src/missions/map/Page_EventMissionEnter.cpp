/*
 * Shows a placed mission before its fight, in the same way for event missions and hidden ones. The
 * two public Open functions put what differs into a Subject: pictures, a test whether the mission
 * is still held and the request for the fight. The private Open adds the columns that both tables
 * share. Fill and OnEnter then work from the Subject without knowing the kind of mission.
 */
#include "missions/map/Page_EventMissionEnter.h"

#include "common/widgets/Pictures.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/HideMissionManager.h"
#include "missions/model/MissionDispatchers.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "ui/kit/LoadInto.h"

namespace game {

ENGINE_COMPONENT(Page_EventMissionEnter);

void Page_EventMissionEnter::Open(const EventMission& mission) {
    // An event mission is looked up again by its Uid, whereas a hidden one is found by its
    // MissionId.
    Open(EventMissionCSVData::Instance().getInfoByID(mission.MissionId),
         {.picture = PlaceTypeOf(mission) == EventMissionType::DORMITORY ? "attic" : "storm",
          .pin = "pin_event",
          .isHeld = [uid = mission.Uid] { return EventMissionManager::Instance().GetEventMission(uid).has_value(); },
          .enter =
              [mission](int team, int index, int position) {
                  EventMissionRequestDispatcher::Instance().ReqEnterFightEventMission(team, mission, index, position);
              }});
}

void Page_EventMissionEnter::Open(const HideMission& mission) {
    Open(HideMissionCSVData::Instance().getInfoByID(mission.MissionId),
         {.picture = PlaceTypeOf(mission) == EventMissionType::DORMITORY ? "attic" : "waterfall",
          .pin = "pin_hidden",
          .isHeld = [id = mission.MissionId] { return HideMissionManager::Instance().GetHideMission(id).has_value(); },
          .enter =
              [mission](int team, int index, int position) {
                  HideMissionRequestDispatcher::Instance().SendEnterFightHideMission(mission, team, index, position);
              }});
}

void Page_EventMissionEnter::Open(const auto* row, Subject subject) {
    // The row comes straight from a table lookup and is null for an unknown id, in which case no
    // page opens.
    if (!row) return;
    subject.title = row->Name;
    subject.description = row->Desc;
    // A row without a view resource gives an empty resource instead, so the list of drops can
    // still be built.
    subject.facts = {.stageId = row->StageId,
                     .recommendedPower = row->RecommendPower,
                     .drops = row->View().value_or(Resource()).ToViewListItem(),
                     .dropLook = {.name = true}};
    UIManagerEx::Instance().OpenUI<Page_EventMissionEnter>([subject](auto& page) { page.subject_ = subject; });
}

void Page_EventMissionEnter::OnCreate() {
    panel_->onFight = [this] { OnEnter(); };
    Tap(Img_Close, [this] { Close(); });
}

void Page_EventMissionEnter::Fill() {
    // The mission may have gone since the page was opened or last filled, so each fill asks again
    // before it shows anything.
    if (!subject_.isHeld()) return Close();
    Txt_Title->SetText(subject_.title);
    Txt_Desc->SetText(subject_.description);
    LoadInto(Raw_Bg, fmt::format("texture/big/08_sandtable/{}.bundle", subject_.picture), subject_.picture);
    ShowSprite(Img_Pin, "art/map.bundle", subject_.pin);
    panel_->Show(subject_.facts);
}

void Page_EventMissionEnter::OnEnter() {
    // The function that sends the request is copied out of the subject, because it runs after this
    // page has closed and must not reach back into it.
    const auto fight = [enter = subject_.enter](int team) {
        if (!GroupManager::Instance().CheckEnterBattle(team, {})) return;
        // The assist is read when the team is confirmed, so the request carries the choice made by
        // then.
        const auto [index, position] = ChosenAssist();
        enter(team, index, position);
    };
    Close();
    FightEntry{.stageId = subject_.facts.stageId, .fight = fight}.Open();
}

} // namespace game
