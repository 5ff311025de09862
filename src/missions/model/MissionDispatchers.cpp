/*
 * Connects the chapter map and the modes around it to the server. Each Regist binds pushes to
 * manager methods and answers to handlers, along with a table that turns result codes into text
 * keys. Where an answer needs to know what was asked, the request method stores it in a member
 * before sending, and the answer handler reads it back. The fights of the four dungeon modes end
 * in PrepareMissionFight and those of marker missions in PrepareMarkerFight, and both write the
 * shared FightSource of ModelManager.
 */
#include "missions/model/MissionDispatchers.h"

#include "battle/BattleDataBorad.h"
#include "common/model/CommonRewardManager.h"
#include "common/model/ModelManager.h"
#include "dormitory/model/DormitoryManager.h"
#include "framework/base/AtStart.h"
#include "missions/model/DailyDungeonManager.h"
#include "missions/model/DungeonManager.h"
#include "missions/model/EventMissionManager.h"
#include "missions/model/ExpDungeonManager.h"
#include "missions/model/ExploreEventManager.h"
#include "missions/model/HideMissionManager.h"
#include "missions/model/LineDungeonManager.h"
#include "missions/model/SandTableManager.h"
#include "missions/model/StoryManager.h"
#include "missions/model/WorldBossManager.h"
#include "roles/model/GroupManager.h"

namespace game {
namespace {

// Exists only for the effect of its construction. A dispatcher added to this file needs its own
// line here, with a DispatcherOrder value that differs from the others.
const AtStart kJoinMissions([] {
    SandTableDataDispatcher::Join(DispatcherOrder::SandTable);
    DailyMissionRequestDispatcher::Join(DispatcherOrder::DailyMission);
    ExpMissionDispatcher::Join(DispatcherOrder::ExpMission);
    LineDungeonRequestDispatcher::Join(DispatcherOrder::LineDungeon);
    EventMissionRequestDispatcher::Join(DispatcherOrder::EventMission);
    HideMissionRequestDispatcher::Join(DispatcherOrder::HideMission);
    ExploreEventRequestDispatcher::Join(DispatcherOrder::ExploreEvent);
    StoryRequestDispatcher::Join(DispatcherOrder::Story);
    WorldBossReqDispatcher::Join(DispatcherOrder::WorldBoss);
});

/// A request for a fight, with the fields that all modes share.
template <class Request>
Request FightRequest(int groupId, int index, int position) {
    // The mission id is left out because not every mode has one to send: event missions go by
    // their uid, explore events by an id, and the world boss by nothing but the team and the
    // assist card.
    Request request;
    request.set_group_id(groupId);
    request.set_index(index);
    request.set_position(position);
    return request;
}

// The type of the first argument picks the overload: a RequestedFight, or a braced pair of
// numbers, lands here, while a plain group id lands above. The call below passes an int, so it
// does not come back to this one.
template <class Request>
Request FightRequest(const RequestedFight& fight, int index, int position) {
    auto request = FightRequest<Request>(fight.groupId, index, position);
    request.set_mission_id(fight.missionId);
    return request;
}

/// Notes the way back, decides whether the fight plays its dramas, and remembers the team for the next time.
void PrepareMissionFight(pb::ModelType source, pb::DungeonType type, const RequestedFight& fight, int subType = 0) {
    // FightSource is a single value for all modes, so the latest answer to a fight request decides
    // where the way back leads.
    ModelManager::Instance().FightSource = source;
    const auto mission = DungeonManager::GetMission(type, fight.missionId);
    // The check also runs for a mission that GetMission does not find; it then receives null. The
    // pointer leads into the local `mission`, which has to live until the call is over.
    Board().CheckPlayDrama(mission ? &*mission : nullptr);
    // The chapter map and the experience dungeon leave the subtype at 0. The daily dungeon passes
    // the type of its request and the line dungeons the Type of the row, so a daily fight of type
    // 3 stores its team under DUNGEON_DAILY and 3.
    GroupManager::SetLocalGroup(type, fight.groupId, subType);
}

/// Notes the way back to the marker of a mission: `inDormitory` or `onMap` remembers it, depending on where it stands.
template <class Mission>
void PrepareMarkerFight(pb::ModelType source, const Mission& mission, std::optional<Mission>& inDormitory,
                        std::optional<Mission>& onMap) {
    auto& gate = ModelManager::Instance();
    const EventMissionType place = PlaceTypeOf(mission);
    // Only DORMITORY takes the first branch. Every other place goes to the map, and so does NONE,
    // which PlaceTypeOf returns for a mission without a row. Just one of the two optionals is
    // written; the other keeps its earlier value.
    if (place == EventMissionType::DORMITORY) {
        gate.NeedDormitoryLoading = false;
        inDormitory = mission;
    } else {
        onMap = mission;
    }
    // RecevEnterFightLineMission fills the same field with the Type of a line dungeon, so the
    // number means something only together with FightSource.
    gate.param = {static_cast<int>(place)};
    gate.FightSource = source;
}

// Shared by the daily and the experience dungeon. The numbers are not common to all fights: code 4
// stands for an empty team here, but for a missing team in the tables of the chapter map, the line
// dungeons and the marker missions.
ResultTexts DungeonFightTexts() {
    return {{1, "UI_Resource_Not_Enough"},    {2, "UI_MISSION_NOT_OPEN"},       {3, "UI_MISSION_CONF_NOT_EXSIT"},
            {4, "UI_GROUP_CARD_CANNOT_NONE"}, {5, "UI_GROUP_CARD_CANNOT_NONE"}, {6, "ROLE_NOT_SET"}};
}

// Starts at 2, because code 1 is the text for missing resources in the dungeon tables, and marker
// missions cost nothing.
ResultTexts MarkerFightTexts() {
    return {{2, "UI_MISSION_NOT_OPEN"},
            {3, "UI_MISSION_CONF_NOT_EXSIT"},
            {4, "UI_Group_Not_Exsit"},
            {5, "UI_GROUP_CARD_CANNOT_NONE"},
            {6, "ROLE_NOT_SET"}};
}

} // namespace

// --- The chapter map -------------------------------------------------------------------------------------------------

void SandTableDataDispatcher::Regist() {
    // The pushes carry all that SandTableManager needs, so they go to it directly and this class
    // keeps nothing of them.
    Push<pb::S2CNotifySandTableInit>(&SandTableManager::S2CNotifySandTableInit_init);
    Push<pb::S2CNotifySandTableOpen>(&SandTableManager::S2CNotifySandTableOpen_open);
    Push<pb::S2CNotifySandTableCondition>(&SandTableManager::S2CNotifySandTableCondition_open);
    Push<pb::S2CNotifySandTableAreaOpen>(&SandTableManager::S2CNotifySandTableAreaOpen_open);
    Push<pb::S2CNotifySandTableAreaStarChange>(&SandTableManager::S2CNotifySandTableAreaStarChange_change);
    Push<pb::S2CNotifySandTableMissionStarChange>(&SandTableManager::S2CNotifySandTableMissionStarChange_change);
    Push<pb::S2CNotifySandMissionChange>(&SandTableManager::S2CNotifySandMissionChange_change);
    // Handled by the dispatcher and not by the manager, since the handler needs the ids kept in
    // `fight_`.
    Answer<pb::ResEnterFightSandTable>(&SandTableDataDispatcher::RecevEnterFightSandTable,
                                       {{1, "UI_Resource_Not_Enough"},
                                        {2, "UI_MISSION_NOT_OPEN"},
                                        {3, "UI_MISSION_CONF_NOT_EXSIT"},
                                        {4, "UI_Group_Not_Exsit"},
                                        {5, "UI_GROUP_CARD_CANNOT_NONE"}});
    // This answer does carry its area and star, so the manager can handle it alone and the request
    // method can be static.
    Answer<pb::ResReceiveSandTableStarReward>(&SandTableManager::RecevReceiveSandTableStarReward,
                                              {{1, "SAND_TABLE_STAR_NOT_COMPLETE"},
                                               {2, "SAND_TABLE_STAR_CONF_NOT_EXSIT"},
                                               {3, "SAND_TABLE_AREA_NOT_EXSIT"},
                                               {4, "SAND_TABLE_STAR_CONF_NOT_EXSIT"},
                                               {5, "SAND_TABLE_AREA_STAR_REWARED"},
                                               {6, "UI_BAG_NOT_ENOUGH"}});
}

void SandTableDataDispatcher::SendEnterFightSandTable(int groupId, int missionId, int index, int position) {
    // The mission comes first in RequestedFight, although the group comes first in the parameters.
    // Both are ints, so a swap would compile: {7, 2} means mission 7 with team 2.
    fight_ = {missionId, groupId};
    Send(FightRequest<pb::ReqEnterFightSandTable>(fight_, index, position));
}

void SandTableDataDispatcher::SendReceiveSandTableStarReward(int areaId, int star) {
    Send<pb::ReqReceiveSandTableStarReward>([&](auto& m) {
        m.set_area_id(areaId);
        m.set_star(star);
    });
}

void SandTableDataDispatcher::RecevEnterFightSandTable() const {
    ModelManager::Instance().NeedSandTableLoading = false;
    // AddMission writes here the id of the mission it has just added. Clearing it drops a mark
    // from before this fight, so that missions opened by the fight can set it anew.
    SandTableManager::Instance().UnLockMission = 0;
    // SandTableManager relies on this id: when new missions open, it takes this one out of
    // CurMissionId, and GetBestMission prefers it within its area. It therefore has to be set
    // before the fight's results arrive.
    SandTableManager::Instance().LastFightMissionId = fight_.missionId;
    PrepareMissionFight(pb::SAND_TABLE_MODEL, pb::DUNGEON_SANDTABLE, fight_);
}

// --- The daily dungeon -----------------------------------------------------------------------------------------------

void DailyMissionRequestDispatcher::Regist() {
    Push<pb::S2CNotifyDailyDungeonInit>(&DailyDungeonManager::S2CNotifyDailyDungeonInit_init);
    Push<pb::S2CNotifyDailyMissionOpen>(&DailyDungeonManager::S2CNotifyDailyMissionOpen_add);
    Push<pb::S2CNotifyDailyMissionChange>(&DailyDungeonManager::S2CNotifyDailyMissionChange_add);
    // The lambda captures `this` and reads `fight_` and `type_` only when the answer comes. Copies
    // taken here would hold the values from the time of registration, before any request.
    Answer<pb::ResEnterFightDailyMission>(
        [this] { PrepareMissionFight(pb::DAILY_DUNGEON_MODEL, pb::DUNGEON_DAILY, fight_, type_); },
        DungeonFightTexts());
}

void DailyMissionRequestDispatcher::ReqEnterFightDailyMission(int groupId, int missionId, int type, int index,
                                                              int position) {
    fight_ = {missionId, groupId};
    // The type is not part of the request. It is kept only as the subtype under which the answer
    // remembers the team.
    type_ = type;
    Send(FightRequest<pb::ReqEnterFightDailyMission>(fight_, index, position));
}

// --- The experience dungeon ------------------------------------------------------------------------------------------

void ExpMissionDispatcher::Regist() {
    Push<pb::S2CNotifyExpDungeonInit>(&ExpDungeonManager::S2CNotifyExpDungeonInit_init);
    Push<pb::S2CNotifyExpMissionOpen>(&ExpDungeonManager::S2CNotifyExpMissionOpen_add);
    Push<pb::S2CNotifyExpMissionChange>(&ExpDungeonManager::S2CNotifyExpMissionChange_add);
    // No subtype is passed, so one team is remembered for the whole experience dungeon.
    Answer<pb::ResEnterFightExpMission>(
        [this] { PrepareMissionFight(pb::EXP_DUNGEON_MODEL, pb::DUNGEON_EXP_DUNGEON, fight_); }, DungeonFightTexts());
}

void ExpMissionDispatcher::SendEnterFightExpMission(int groupId, int missionId, int index, int position) {
    fight_ = {missionId, groupId};
    // Done with the request and not in the answer, so it takes effect whatever result the server
    // sends.
    ExpDungeonManager::Instance().ForgetNewMissions();
    Send(FightRequest<pb::ReqEnterFightExpMission>(fight_, index, position));
}

// --- The line dungeons -----------------------------------------------------------------------------------------------

void LineDungeonRequestDispatcher::Regist() {
    // The three answers of this class have separate tables because their codes differ: a mission
    // that is not open is code 2 for a fight but code 1 for a sweep.
    Answer<pb::ResEnterFightLineMission>(&LineDungeonRequestDispatcher::RecevEnterFightLineMission,
                                         {{1, "UI_Resource_Not_Enough"},
                                          {2, "UI_MISSION_NOT_OPEN"},
                                          {3, "UI_MISSION_CONF_NOT_EXSIT"},
                                          {4, "UI_Group_Not_Exsit"},
                                          {5, "UI_GROUP_CARD_CANNOT_NONE"},
                                          {6, "ROLE_NOT_SET"},
                                          {7, "MISSION_IS_PASS"},
                                          {8, "UI_ACTIVITY_NOT_OPEN"}});
    Push<pb::S2CNotifyMsgLineDungeonInit>(&LineDungeonManager::MsgLineDungeonInit_init);
    Push<pb::S2CNotifyLineMissionOpen>(&LineDungeonManager::S2CNotifyLineMissionOpen_add);
    Push<pb::S2CNotifyLineTaskAdd>(&LineDungeonManager::S2CNotifyLineTaskAdd_handle);
    Push<pb::S2CNotifyLineTaskChange>(&LineDungeonManager::S2CNotifyLineTaskChange_handle);
    Answer<pb::ResReceiveLineTaskReward>(&LineDungeonRequestDispatcher::RecevReceiveLineTaskReward,
                                         {{1, "TASK_NOT_EXSIT"},
                                          {2, "TASK_CONF_NOT_EXSIT"},
                                          {3, "UI_Task_No_Complete"},
                                          {4, "UI_BAG_NOT_ENOUGH"},
                                          {5, "UI_ACTIVITY_NOT_OPEN"}});
    Answer<pb::ResSweepLineDungeon>(&LineDungeonRequestDispatcher::RecevSweepLineDungeon,
                                    {{1, "UI_MISSION_NOT_OPEN"},
                                     {2, "UI_MISSION_NOT_PASS"},
                                     {3, "UI_MISSION_CONF_NOT_EXSIT"},
                                     {4, "UI_BAG_NOT_ENOUGH"},
                                     {5, "UI_Resource_Not_Enough"},
                                     {6, "UI_ACTIVITY_NOT_OPEN"}});
    Push<pb::S2CNotifyLineMissionChange>(&LineDungeonManager::S2CNotifyLineMissionChange_add);
}

void LineDungeonRequestDispatcher::sendEnterLineMission(int groupId, int missionId, int index, int position) {
    fight_ = {missionId, groupId};
    Send(FightRequest<pb::ReqEnterFightLineMission>(fight_, index, position));
}

void LineDungeonRequestDispatcher::sendSweepLineMission(int missionId) {
    // Kept apart from `fight_`, so a sweep that is sent while a fight request is still waiting
    // does not change which mission that fight is about.
    sweepMissionId_ = missionId;
    Send<pb::ReqSweepLineDungeon>([&](auto& m) { m.set_mission_id(missionId); });
}

void LineDungeonRequestDispatcher::sendRecvLineTaskReward(int taskId) {
    // The answer handler looks up the reward by this id, so a second claim sent before the first
    // answer would replace it.
    taskId_ = taskId;
    Send<pb::ReqReceiveLineTaskReward>([&](auto& m) { m.set_task_id(taskId); });
}

void LineDungeonRequestDispatcher::RecevEnterFightLineMission() const {
    // The row supplies the Type that serves as the subtype. Without a row the method returns
    // before it changes anything, so FightSource, `param` and the remembered team stay as they
    // were.
    const auto* row = LineDungeonCSVData::Instance().getInfoByID(fight_.missionId);
    if (!row) return;
    PrepareMissionFight(pb::LINE_DUNGEON_MODEL, pb::DUNGEON_LINE, fight_, row->Type);
    // PrepareMissionFight leaves `param` alone, so it is set here. A row of Type 2 remembers the
    // team under subtype 2 and puts the same 2 into `param`.
    ModelManager::Instance().param = {row->Type};
}

void LineDungeonRequestDispatcher::RecevSweepLineDungeon() const {
    // The handler takes nothing from the answer: the reward shown is the one in the mission's row,
    // found by the id kept at sending. Without a row no reward window opens.
    if (const auto* row = LineDungeonCSVData::Instance().getInfoByID(sweepMissionId_))
        CommonRewardManager::Instance().Reward(row->sweepRward());
}

void LineDungeonRequestDispatcher::RecevReceiveLineTaskReward() const {
    // Works like the sweep, but reads the task table with the kept task id.
    if (const auto* row = LineDungeonTaskCSVData::Instance().getInfoByID(taskId_))
        CommonRewardManager::Instance().Reward(row->Reward());
}

// --- Event missions --------------------------------------------------------------------------------------------------

void EventMissionRequestDispatcher::Regist() {
    Push<pb::S2CNotifyEventDungeonInit>(&EventMissionManager::S2CNotifyEventDungeonInit_init);
    Push<pb::S2CNotifyGetEventMission>(&EventMissionManager::S2CNotifyGetEventMission_handler);
    Answer<pb::ResEnterFightEventMission>(&EventMissionRequestDispatcher::RecevEnterFightEventMission,
                                          MarkerFightTexts());
    Push<pb::S2CNotifyDeleteEventMission>(&EventMissionManager::S2CNotifyDeleteEventMission_handler);
}

void EventMissionRequestDispatcher::ReqEnterFightEventMission(int groupId, const EventMission& mission, int index,
                                                              int position) {
    // The whole mission is copied, not just its uid: the answer needs PositionId to find the
    // place, and then stores the mission itself. The copy also stays usable if the server
    // withdraws the mission in the meantime.
    mission_ = mission;
    auto request = FightRequest<pb::ReqEnterFightEventMission>(groupId, index, position);
    // The uid is the key of an event mission, and MissionId is not sent. This is why the overload
    // that takes only a group id is used above.
    request.set_uid(mission.Uid);
    Send(request);
}

void EventMissionRequestDispatcher::RecevEnterFightEventMission() const {
    // The marker is remembered by DormitoryManager if it stands in the dormitory, otherwise in
    // SelectMission, which makes the chapter map bring it into view.
    PrepareMarkerFight(pb::EVENT_MISSION_MODEL, mission_, DormitoryManager::Instance().LastEventMission,
                       EventMissionManager::Instance().SelectMission);
}

// --- Hidden missions -------------------------------------------------------------------------------------------------

void HideMissionRequestDispatcher::Regist() {
    Push<pb::S2CNotifyHideDungeonInit>(&HideMissionManager::S2CNotifyHideDungeonInit_Init);
    Push<pb::S2CNotifyHideMissionOpen>(&HideMissionManager::S2CNotifyHideMissionOpen_Handler);
    Push<pb::S2CNotifyDeleteHideMission>(&HideMissionManager::S2CNotifyDeleteHideMission_Handler);
    Answer<pb::ResEnterFightHideMission>(&HideMissionRequestDispatcher::RecevEnterFightHideMission, MarkerFightTexts());
}

void HideMissionRequestDispatcher::SendEnterFightHideMission(const HideMission& mission, int groupId, int index,
                                                             int position) {
    // Needed again in the answer, where the place is looked up from the MissionId of this copy.
    mission_ = mission;
    // The braces build a RequestedFight, mission first and group second. Unlike event missions,
    // hidden ones are keyed by MissionId, so that id is enough to name the fight.
    Send(FightRequest<pb::ReqEnterFightHideMission>({mission.MissionId, groupId}, index, position));
}

void HideMissionRequestDispatcher::RecevEnterFightHideMission() const {
    // Same path as for event missions, but with its own pair of optionals, so remembering a hidden
    // mission does not displace an event mission.
    PrepareMarkerFight(pb::HIDE_MISSION_MODEL, mission_, DormitoryManager::Instance().LastHideMission,
                       HideMissionManager::Instance().SelectMission);
}

// --- Explore events --------------------------------------------------------------------------------------------------

void ExploreEventRequestDispatcher::Regist() {
    // Only the texts are given and no handler, since the event leaves the list through the delete
    // push that is bound below.
    Answer<pb::ResReceiveExploreEventReward>({{1, "EVENT_NOT_EXSIT"}, {2, "UI_MISSION_CONF_NOT_EXSIT"}});
    Answer<pb::ResEnterExploreEventMission>(
        [] {
            // An explore event returns to the chapter map, so it uses that map's source.
            // PrepareMissionFight is not involved: no drama check runs and no team is remembered
            // here. LastFightMissionId also stays as it is, so it still names the last mission
            // fought on the map.
            ModelManager::Instance().FightSource = pb::SAND_TABLE_MODEL;
            ModelManager::Instance().NeedSandTableLoading = false;
        },
        {{1, "UI_MISSION_CONF_NOT_EXSIT"},
         {2, "EXPLORE_EVENT_MISSION_NOT_EXSIT"},
         {3, "UI_Group_Not_Exsit"},
         {4, "UI_GROUP_CARD_CANNOT_NONE"},
         {5, "ROLE_NOT_SET"},
         {6, "EVENT_NOT_EXSIT"}});
    Push<pb::S2CNotifyExpolreEventInit>(&ExploreEventManager::S2CNotifyExpolreEventInit);
    Push<pb::S2CNotifyAddExpolreEvent>(&ExploreEventManager::S2CNotifyAddExpolreEvent);
    Push<pb::S2CNotifyDeleteExpolreEvent>(&ExploreEventManager::S2CNotifyDeleteExpolreEvent);
    Push<pb::S2CNotifyExpolreEventChange>(&ExploreEventManager::S2CNotifyExpolreEventChange);
}

void ExploreEventRequestDispatcher::ReqEnterExploreEventMission(int id, int groupId, int index, int position) {
    // Nothing is stored, because the answer handler writes only constants. That is what allows the
    // method to be static.
    auto request = FightRequest<pb::ReqEnterExploreEventMission>(groupId, index, position);
    request.set_id(id);
    Send(request);
}

void ExploreEventRequestDispatcher::ReqReceiveExploreEventReward(int id) {
    Send<pb::ReqReceiveExploreEventReward>([&](auto& m) { m.set_id(id); });
}

// --- Stories ---------------------------------------------------------------------------------------------------------

void StoryRequestDispatcher::Regist() {
    Push<pb::S2CNotifyStoryInit>(&StoryManager::S2CNotifyStoryInit_int_handler);
    Push<pb::S2CNotifyAddStory>(&StoryManager::S2CNotifyAddStory_handler);
    Push<pb::S2CNotifyStoryChange>(&StoryManager::S2CNotifyStoryChange_handler);
    Answer<pb::ResReadStory>(&StoryRequestDispatcher::RecevReadStory,
                             {{1, "STORY_CONF_NOT_EXSIT"}, {2, "STORY_NOT_UNLOCK"}, {3, "STORY_STATUS_ERROR"}});
}

void StoryRequestDispatcher::sendReadStory(int storyId) {
    // RecevReadStory finds the reward through this id, so it must be set before the request goes
    // out.
    storyId_ = storyId;
    Send<pb::ReqReadStory>([&](auto& m) { m.set_story_id(storyId); });
}

void StoryRequestDispatcher::RecevReadStory() const {
    const auto* row = StoryCSVData::Instance().getInfoByID(storyId_);
    // The row is tested first, as reward() cannot be asked of a missing one. A missing row and a
    // row without a reward both end here with no window.
    if (row && row->reward()) CommonRewardManager::Instance().Reward(row->reward());
}

// --- The world boss --------------------------------------------------------------------------------------------------

void WorldBossReqDispatcher::Regist() {
    Push<pb::S2CNotifyWorldBossInit>(&WorldBossManager::InitWorldBoss);
    // Codes 1 and 2 share one text, and the table has no entries between 3 and 7.
    Answer<pb::ResEnterWorldBoss>(
        [] {
            ModelManager::Instance().FightSource = pb::WORLD_BOSS_MODEL;
            // Ranks fetched before the fight should not pass for current ones after it, so their
            // age is ended on entry.
            WorldBossManager::Instance().ranksAge.Expire();
        },
        {{1, "UI_GROUP_CARD_CANNOT_NONE"},
         {2, "UI_GROUP_CARD_CANNOT_NONE"},
         {3, "ROLE_NOT_SET"},
         {7, "WORLD_BOSS_CLOSE"}});
    // Both rank answers go straight to the manager, which takes the data from the message. Their
    // requests have no fields, so there is nothing to keep between sending and answer.
    Answer<pb::ResWorldBossRank>(&WorldBossManager::FlushRank);
    Push<pb::S2CNotifyWorldBossChange>(&WorldBossManager::UpdateWorldBossStatus);
    Answer<pb::ResWorldBossPlayerRankLith>(&WorldBossManager::UpdateWorldBossRankLith);
}

void WorldBossReqDispatcher::SendRankLith() { Send<pb::ReqWorldBossPlayerRankLith>(); }

void WorldBossReqDispatcher::SendFlushBossRank() { Send<pb::ReqWorldBossRank>(); }

void WorldBossReqDispatcher::SendEnterWorldBoss(int groupId, int index, int position) {
    // Takes the overload without a mission id. The answer only needs constants, so the team is not
    // kept, and it is not remembered for the next time as in the dungeon modes.
    Send(FightRequest<pb::ReqEnterWorldBoss>(groupId, index, position));
}

} // namespace game
