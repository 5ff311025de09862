/*
 * Keeps the progress on the event maps by activity and answers questions about single missions and
 * areas. A mission id leads to its row, that row to an area, and the row of the area to the
 * activity whose table is held, so these lookups need the config rows as well as the server's
 * data. SetTables must bring an activity first; the other pushes leave an activity that is not
 * held unchanged. MarkFought and OpenMissions work as a pair: the one notes the mission fought,
 * the other takes it off the front when new ones open.
 */
#include "activities/model/ActivitySandTableManager.h"

#include <algorithm>

#include "activities/model/Records.h"
#include "common/model/CommonRewardManager.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/CollectionsTooling.h"

namespace game {
namespace {

const ActivitySandTableAreaCSVDataInfo* AreaRow(int areaId) {
    return ActivitySandTableAreaCSVData::Instance().getInfoByID(areaId);
}

const ActivitySandTableMissionCSVDataInfo* MapMissionRow(int missionId) {
    return ActivitySandTableMissionCSVData::Instance().getInfoByID(missionId);
}

ActivitySandAreaStruct ReadArea(const pb::MsgActivitySandAreaStruct& area) {
    return {area.area_id(), area.star(), {area.finish_star().begin(), area.finish_star().end()}};
}

/// Leaves out a mission without a row.
void PutMission(ActivitySandTable& table, const pb::MsgActivitySandMission& mission) {
    // The record is stored whole, so a mission that comes again loses its earlier state instead of
    // being merged with it.
    if (const auto* row = MapMissionRow(mission.mission_id()))
        table.missions[row->ID] = ActivityMission::From(mission, *row);
}

ActivitySandTable ReadTable(const pb::MsgActivitySandtable& message) {
    ActivitySandTable table;
    table.ActivityId = message.activity_id();
    table.CurMissionId.assign(message.cur_mission_id().begin(), message.cur_mission_id().end());
    table.UnLockMission = table.LastFightMissionId = CollectionsTooling::FindFirst(table.CurMissionId);
    for (const auto& area : message.area_star()) table.AreaStar[area.area_id()] = ReadArea(area);
    for (const auto& mission : message.mission()) PutMission(table, mission);
    return table;
}

void ShowStarReward(int areaId, int threshold) {
    const auto* row = AreaRow(areaId);
    if (!row) return;
    // The place of the threshold in the row is also the place of its reward. With thresholds 3, 6
    // and 9, the threshold 6 gives step 1 and so the second reward. A threshold that is not in the
    // row gives the size of the list, which the check below turns away.
    const auto step = static_cast<size_t>(std::ranges::find(row->StarInts(), threshold) - row->StarInts().begin());
    // The smaller size counts, because the list of rewards may be shorter than the list of
    // thresholds.
    if (step >= std::min(row->StarInts().size(), row->StarRewardList().size()))
        return log::Error("The activity area {} has no reward for {} stars", areaId, threshold);
    CommonRewardManager::Instance().Reward(ResourceItems{row->StarRewardList()[step]});
}

} // namespace

bool ActivitySandAreaStruct::Received(int threshold) const {
    return std::ranges::find(FinishStar, threshold) != FinishStar.end();
}

ActivitySandTable* ActivitySandTableManager::GetActivitySandTable(int activityId) {
    return records::Find(tables_, activityId);
}

ActivitySandTable* ActivitySandTableManager::GetActivitySandTableFromAarea(int areaId) {
    // The const comes only from TableOfArea; the tables themselves are not const in this non-const
    // method, so it may be cast away.
    return const_cast<ActivitySandTable*>(TableOfArea(areaId));
}

ActivitySandTable* ActivitySandTableManager::GetActivitySandTableOfMission(int missionId) {
    return const_cast<ActivitySandTable*>(TableOfMission(missionId));
}

const ActivitySandAreaStruct* ActivitySandTableManager::GetActivitySandArea(int areaId) const {
    const auto* table = TableOfArea(areaId);
    return table ? records::Find(table->AreaStar, areaId) : nullptr;
}

const ActivitySandTableMission* ActivitySandTableManager::GetActivitySandMission(int missionId) const {
    const auto* table = TableOfMission(missionId);
    return table ? records::Find(table->missions, missionId) : nullptr;
}

const ActivitySandTableMission* ActivitySandTableManager::GetMaxPassActivitySandMission(int missionId) const {
    const auto* mission = GetActivitySandMission(missionId);
    return mission && mission->Finished() ? mission : nullptr;
}

int ActivitySandTableManager::GetMaxMission(int areaId) const {
    int highest = 0;
    // Ids are compared, so the order of the rows does not matter. If the rows are 11, 12 and 13
    // and only 11 and 12 are open, the result is 12.
    for (const auto* row : ActivitySandTableMissionCSVData::Instance().GetCurAreaMissionData(areaId))
        if (GetActivitySandMission(row->ID)) highest = std::max(highest, row->ID);
    return highest;
}

int ActivitySandTableManager::GetNewsetArea(int activityId, pb::MissionDifficultyType diffType) const {
    const auto* table = records::Find(tables_, activityId);
    if (!table) return 0;
    int areaId = 0;
    for (const int missionId : table->CurMissionId) {
        const auto* row = MapMissionRow(missionId);
        if (!row) continue;
        // Set before the difficulty is tested, so that the last mission with a row leaves its area
        // as the fallback. If the front lies in the areas 5, 6 and 7 and only 6 has the
        // difficulty, the loop stops at 6; if none has it, the loop ends with 7.
        areaId = row->AreaId;
        if (ActivitySandTableAreaCSVData::Instance().GetDiffcultyByAreaId(areaId) == diffType) break;
    }
    return areaId;
}

bool ActivitySandTableManager::AreaStarFinish(int areaId) const {
    const auto* area = GetActivitySandArea(areaId);
    // An area is found only by way of its row, so the row exists whenever `area` is not null. With
    // 7 stars, thresholds 3, 6 and 9, and 3 already received, the threshold 6 makes this true.
    return area && std::ranges::any_of(AreaRow(areaId)->StarInts(), [&](int threshold) {
               return area->TotalStar >= threshold && !area->Received(threshold);
           });
}

void ActivitySandTableManager::SetTables(const pb::S2CNotifyActivitySandtableInfo& push) {
    // Assigning over a held table destroys its old missions and areas, so pointers to those must
    // not be kept across this push. Activities that the push does not name stay as they are.
    for (const auto& message : push.sandtable()) tables_[message.activity_id()] = ReadTable(message);
}

void ActivitySandTableManager::OpenMissions(const pb::S2CNotifyActivitySandOpen& push) {
    if (push.mission().empty()) return log::Error("服务器下发数据又问题，请检查");
    for (const auto& mission : push.mission()) {
        const int id = mission.mission_id();
        auto* table = records::Named(GetActivitySandTableOfMission(id), "map of the activity mission", id);
        if (!table) continue;
        PutMission(*table, mission);
        // With the front {11, 21} and 11 fought last, opening 12 and 13 gives {21, 12} and then
        // {21, 12, 13}. The second pass finds 11 already gone and erases nothing.
        std::erase(table->CurMissionId, table->LastFightMissionId);
        // A mission that is already on the front moves to its end instead of standing there twice.
        std::erase(table->CurMissionId, id);
        table->CurMissionId.push_back(id);
        // When a push opens several missions of one activity, the last of them keeps this marker.
        table->UnLockMission = id;
        table->HaveNewMission = true;
    }
}

void ActivitySandTableManager::OpenArea(const pb::S2CNotifyActivitySandAreaOpen& push) {
    const int id = push.area().area_id();
    auto* table = records::Named(GetActivitySandTableFromAarea(id), "map of the activity area", id);
    if (!table) return;
    // An area that is already open is overwritten whole, with its stars and its received
    // thresholds.
    table->AreaStar[id] = ReadArea(push.area());
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_ACTIVITY_SAND_AREA_ADD);
}

void ActivitySandTableManager::SetAreaStars(const pb::S2CNotifyActivitySandAreaStarChange& push) {
    auto* area = AreaToChange(push.area_id());
    if (!area) return;
    area->TotalStar = push.star();
    EventManager::Instance().PostNotification(SharedEventMsg::NOTICE_ACTIVITY_SAND_AREA_STAR_CHANGE);
}

void ActivitySandTableManager::updateActivitySandTableMission(const pb::MsgActivitySandMission& mission) {
    const int id = mission.mission_id();
    // Only an open mission is updated, since a new one must go through OpenMissions to reach the
    // front and the markers. The mission was found through its table, so the table in the next
    // line is not null.
    if (records::Named(GetActivitySandMission(id), "activity mission", id))
        PutMission(*GetActivitySandTableOfMission(id), mission);
}

void ActivitySandTableManager::ReceiveStarReward(const pb::ResReceiveActivitySandStarReward& answer) {
    auto* area = AreaToChange(answer.area_id());
    if (!area) return;
    // A repeated answer does not add the threshold twice. It is recorded before the first event,
    // so that a listener that asks AreaStarFinish no longer counts this reward.
    if (!area->Received(answer.star())) area->FinishStar.push_back(answer.star());

    auto& events = EventManager::Instance();
    events.PostNotification(SharedEventMsg::Activity_SandtableAreaStarChange);
    events.PostNotification(SharedEventMsg::Activity_BOSS_SandtableAreaStarChange);
    ShowStarReward(answer.area_id(), answer.star());
    events.PostNotification(SharedEventMsg::NOTICE_ACTIVITY_SAND_AREA_STAR_RECEIVE_REWARD);
    events.PostNotification(SharedEventMsg::NOTICE_ACTIVITY_BOSS_SAND_AREA_STAR_RECEIVE_REWARD);
}

void ActivitySandTableManager::MarkFought(int missionId) {
    auto* table = records::Named(GetActivitySandTableOfMission(missionId), "map of the activity mission", missionId);
    if (!table) return;
    // The mission stays on the front for now. OpenMissions removes it by LastFightMissionId once
    // the server opens what follows.
    table->UnLockMission = 0;
    table->LastFightMissionId = missionId;
}

const ActivitySandTable* ActivitySandTableManager::TableOfArea(int areaId) const {
    const auto* row = AreaRow(areaId);
    return row ? records::Find(tables_, row->ActivityId) : nullptr;
}

const ActivitySandTable* ActivitySandTableManager::TableOfMission(int missionId) const {
    // 0 is the marker for no mission, so it is answered without a look into the table.
    const auto* row = missionId ? MapMissionRow(missionId) : nullptr;
    return row ? TableOfArea(row->AreaId) : nullptr;
}

ActivitySandAreaStruct* ActivitySandTableManager::AreaToChange(int areaId) {
    return records::Named(const_cast<ActivitySandAreaStruct*>(GetActivitySandArea(areaId)), "activity area", areaId);
}

} // namespace game
