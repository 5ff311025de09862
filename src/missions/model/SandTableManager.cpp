/*
 * Holds the missions and areas of the chapter map that are unlocked, in two maps keyed by id;
 * being in the map is what counts as unlocked. Pushes from the server fill and change these
 * records, and the queries combine them with the table rows. The init push empties both maps and
 * builds them anew, and later changes apply only to records already held. Handlers that post an
 * event do so after the data is written, so listeners read the new state.
 */
#include "missions/model/SandTableManager.h"

#include "common/model/CommonRewardManager.h"
#include "framework/base/EventManager.h"
#include "tables/missions/SandTable.h"

namespace game {
namespace {

/// The record that a message changes. One that is not held is logged.
template <class Record>
Record* HeldOnTheMap(std::map<int, Record>& records, int id) {
    // Uses find and not the index operator, which would create a record for an unknown id and so
    // make it look unlocked. The returned pointer leads into the map and is valid as long as that
    // record is not erased.
    const auto found = records.find(id);
    if (found != records.end()) return &found->second;
    log::Error("The mission or area {} of the chapter map has changed, but is not unlocked", id);
    return nullptr;
}

/// Of two equal thresholds the first counts.
std::optional<ResourceItem> StarRewardOf(int areaId, int threshold) {
    const auto* row = SandTableAreaCSVData::Instance().getInfoByID(areaId);
    if (!row) return {};
    const Ints& thresholds = row->StarInts();
    // With thresholds 5, 10 and 15, a threshold of 10 gives tier 1 and so the second reward. An
    // unknown threshold gives 3, the size of the list, and fails the check below.
    const size_t tier = std::ranges::find(thresholds, threshold) - thresholds.begin();
    // The shorter list sets the limit, so a threshold that has no matching reward is logged and
    // not read past the end.
    if (tier < std::min(thresholds.size(), row->StarRewardList().size())) return row->StarRewardList()[tier];
    log::Error("The area {} has no reward for {} stars", areaId, threshold);
    return {};
}

} // namespace

int AreaOfMission(int missionId) {
    const auto* row = SandTableMissionCSVData::Instance().Lookup(missionId);
    // Returns 0 both when the mission has no row and when its row names an area that the table
    // lacks.
    return row && SandTableAreaCSVData::Instance().Lookup(row->AreaId) ? row->AreaId : 0;
}

SandTableMission::operator Imission() const {
    const auto* row = SandTableMissionCSVData::Instance().getInfoByID(MissionId);
    if (!row) return {MissionId, Status};
    return {MissionId, Status, row->Conumes(), row->Star()};
}

const SandTableMission* SandTableManager::GetMission(int missionId) const {
    const auto found = missions_.find(missionId);
    return found == missions_.end() ? nullptr : &found->second;
}

const SandTableArea* SandTableManager::GetArea(int areaId) const {
    const auto found = areas_.find(areaId);
    return found == areas_.end() ? nullptr : &found->second;
}

bool SandTableManager::UnlockHardModel(pb::MissionDifficultyType diffType) const {
    // A difficulty is open as soon as its first area is held.
    const auto* first = SandTableAreaCSVData::Instance().GetDifficultyFirstArea(diffType);
    return first && GetArea(first->AreaId);
}

bool SandTableManager::ChapterPassed(int areaId) const {
    const auto& rows = SandTableMissionCSVData::Instance().OfArea(areaId);
    // Asks whether the mission with the highest id is held, not for its stars or status: with 101
    // to 103, the answer turns true once 103 is unlocked. The test for empty rows comes first
    // because the maximum of an empty range is undefined.
    return !rows.empty() && GetMission(std::ranges::max(rows, {}, &SandTableMissionCSVDataInfo::ID)->ID);
}

bool SandTableManager::AreaStarFinish(int areaId) const {
    const SandTableArea* area = GetArea(areaId);
    const auto* row = SandTableAreaCSVData::Instance().Lookup(areaId);
    // One claimable threshold is enough.
    return area && row && std::ranges::any_of(row->StarInts(), [&](int stars) { return area->CanClaim(stars); });
}

std::set<int> SandTableManager::DiffStarFinish(pb::MissionDifficultyType type) const {
    std::set<int> areas;
    if (!UnlockHardModel(type)) return areas;
    for (const auto* row : SandTableAreaCSVData::Instance().GetAreaIdFromMissionType(type))
        if (AreaStarFinish(row->AreaId)) areas.insert(row->AreaId);
    return areas;
}

bool SandTableManager::HasCanReciveStarRewards() const {
    return !DiffStarFinish(pb::MISSION_DIFF_NORMAL).empty() || !DiffStarFinish(pb::MISSION_DIFF_DIFFICULT).empty();
}

// Goes by the highest id among the held missions of the area, and gives 0 when none is held.
int SandTableManager::FindCurrentMission(int areaId) const {
    int highest = 0;
    for (const auto* row : SandTableMissionCSVData::Instance().OfArea(areaId))
        if (GetMission(row->ID)) highest = std::max(highest, row->ID);
    return highest;
}

int SandTableManager::GetBestMission(int areaId) const {
    // The last mission fought wins only in its own area; elsewhere the highest unlocked one is
    // taken.
    return AreaOfMission(LastFightMissionId) == areaId ? LastFightMissionId : FindCurrentMission(areaId);
}

int SandTableManager::GetNewsetArea(pb::MissionDifficultyType diffType) const {
    // The first match in the order of CurMissionId decides, even if a later mission belongs to
    // another area of the same difficulty.
    for (const int missionId : CurMissionId) {
        const auto* area = SandTableAreaCSVData::Instance().Lookup(AreaOfMission(missionId));
        if (area && area->Difficulty == diffType) return area->AreaId;
    }
    return 0;
}

int SandTableManager::GetThreeStarsCount(pb::MissionDifficultyType diffType, int starCount) const {
    const auto rows = SandTableMissionCSVData::Instance().GetMissionDataInfo(diffType);
    return static_cast<int>(std::ranges::count_if(rows, [&](const auto* row) {
        const SandTableMission* mission = GetMission(row->ID);
        // Counts completed conditions, not the Star field. Missions with 3, 2 and 3 conditions
        // give 2 for a `starCount` of 3. Locked missions are left out.
        return mission && std::ssize(mission->CompleteCondition) >= starCount;
    }));
}

void SandTableManager::S2CNotifySandTableInit_init(const pb::S2CNotifySandTableInit& push) {
    missions_.clear();
    areas_.clear();
    CurMissionId.assign(push.cur_mission_id().begin(), push.cur_mission_id().end());
    for (const auto& area : push.area_star()) AddArea(area);
    for (const auto& mission : push.missions()) AddMission(mission);
    // Only fills in a missing value, so a repeated init keeps the mission that was fought last.
    if (LastFightMissionId == 0 && !CurMissionId.empty()) LastFightMissionId = CurMissionId.front();
    // Has to follow the loop, because each AddMission call overwrites UnLockMission with its own
    // id.
    UnLockMission = LastFightMissionId;
}

void SandTableManager::S2CNotifySandTableOpen_open(const pb::S2CNotifySandTableOpen& push) {
    // The mission just fought gives way to the ones it opens: with 5 current and fought, a push of
    // 6 leaves only 6.
    std::erase(CurMissionId, LastFightMissionId);
    for (const auto& mission : push.mission()) {
        AddMission(mission);
        // AddMission may replace a mission that is already listed, so the check keeps its id from
        // appearing twice.
        if (std::ranges::count(CurMissionId, mission.mission_id()) == 0) CurMissionId.push_back(mission.mission_id());
    }
    HaveNewMission = true;
    EventManager::Instance().PostNotification(SharedEventMsg::SAND_TABLE_MISSION_CHANGE);
}

void SandTableManager::S2CNotifySandTableCondition_open(const pb::S2CNotifySandTableCondition& push) {
    if (auto* mission = HeldOnTheMap(missions_, push.mission_id()))
        mission->CompleteCondition.insert(push.complete_condition().begin(), push.complete_condition().end());
}

void SandTableManager::S2CNotifySandTableAreaOpen_open(const pb::S2CNotifySandTableAreaOpen& push) {
    AddArea(push.area());
}

void SandTableManager::S2CNotifySandTableAreaStarChange_change(const pb::S2CNotifySandTableAreaStarChange& push) {
    auto* area = HeldOnTheMap(areas_, push.area_id());
    if (!area) return;
    area->Star = push.star();
    EventManager::Instance().PostNotification(SharedEventMsg::SANDTABLE_AREA_STAR_CHANGE);
}

void SandTableManager::S2CNotifySandTableMissionStarChange_change(const pb::S2CNotifySandTableMissionStarChange& push) {
    ChangeMission(push.mission());
}

void SandTableManager::S2CNotifySandMissionChange_change(const pb::S2CNotifySandMissionChange& push) {
    // A change to a mission that is not held is only logged, without an event.
    if (ChangeMission(push.mission()))
        EventManager::Instance().PostNotification(SharedEventMsg::SAND_TABLE_MISSION_CHANGE);
}

void SandTableManager::RecevReceiveSandTableStarReward(const pb::ResReceiveSandTableStarReward& answer) {
    auto* area = HeldOnTheMap(areas_, answer.area_id());
    if (!area) return;
    // Recorded before the first event, so that listeners already see the threshold as claimed.
    area->FinishStar.insert(answer.star());
    EventManager::Instance().PostNotification(SharedEventMsg::SandtableAreaStarChange);
    // Without a reward in the table only the window is skipped; the threshold stays claimed and
    // the last event is still posted.
    if (const auto reward = StarRewardOf(answer.area_id(), answer.star()))
        CommonRewardManager::Instance().Reward(ResourceItems{*reward});
    EventManager::Instance().PostNotification(SharedEventMsg::SANDTABLE_AREA_STAR_REWARD_RECEIVE);
}

void SandTableManager::AddArea(const pb::SandTableAreaStruct& record) {
    const auto& claimed = record.finish_star();
    // Replaces the whole record, including the claimed thresholds, if the area is already held.
    areas_[record.area_id()] = {record.area_id(), record.star(), {claimed.begin(), claimed.end()}};
}

void SandTableManager::AddMission(const pb::MsgSandTableMission& record) {
    // The blank record must come first, since ChangeMission only accepts missions that are held.
    // It also drops old conditions, which ChangeMission alone would keep.
    missions_[record.mission_id()] = {.MissionId = record.mission_id()};
    ChangeMission(record);
    UnLockMission = record.mission_id();
}

bool SandTableManager::ChangeMission(const pb::MsgSandTableMission& record) {
    auto* mission = HeldOnTheMap(missions_, record.mission_id());
    if (!mission) return false;
    mission->Star = record.star();
    mission->Status = record.status();
    // Conditions are merged while stars and status are replaced: a mission with condition 1 that
    // receives only condition 3 ends up with both.
    mission->CompleteCondition.insert(record.complete_condition().begin(), record.complete_condition().end());
    return true;
}

} // namespace game
