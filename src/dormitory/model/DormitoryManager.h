#pragma once
#include <deque>
#include <map>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "cards/model/Liking.h"
#include "dormitory/model/DormitoryRecords.h"
#include "engine/base/OrderedMap.h"
#include "framework/base/DataModel.h"
#include "framework/util/Bounded.h"
#include "missions/model/PlacedMissions.h"
#include "tables/dormitory/DailyQuest.h"
#include "tables/dormitory/Units.h"

namespace game {

/// The dormitory: its open rooms and who is stationed in them, the daily tasks with their visitors, the experiences of
/// the units, and the prosperity. A unit is a role or a card, named by its table id; GetAsset gives its pictures.
///
/// A record that is returned by pointer is null when it is not held, and is valid until the next server message.
/// Whoever needs it for longer keeps its id.
class DormitoryManager final : public DataModel<DormitoryManager> {
public:
    /// Posted by AbortDate, without a payload. The reward tips and the role page then show what they held back.
    static constexpr std::string_view kDateAborted = "DORMITORY_DATE_ABORTED";

    // --- Set and taken by the pages ----------------------------------------------------------------------------------
    /// Set when the player has been in the dormitory, after which the ways there are shorter.
    bool HadEnterDormitory = false;
    /// Each change of an accepted task, oldest first, until the task tip takes it.
    std::deque<DormitoryTask> ChangeTasks;
    /// New experiences, oldest first, until the reward popup takes them.
    std::deque<Experience> notPopExperiences;
    /// Hints for TakeHintedArea: the dormitory mission that was fought last, and the id of the task to jump to.
    std::optional<EventMission> LastEventMission;
    std::optional<HideMission> LastHideMission;
    std::optional<int> selectTask;

    // --- Counters ----------------------------------------------------------------------------------------------------
    int PrrosperityLv() const { return prosperityLevel_; }
    /// The moments at which the daily tasks and the action points are renewed.
    std::int64_t TaskNextFlushTime() const { return taskFlushTime_; }
    std::int64_t ActionFlushTime() const { return actionFlushTime_; }
    /// Returns how often the player can still ask for a task.
    int AskNumber() const { return asksLeft_; }
    int UseExecutionCount() const { return actionsUsed_; }
    void SetUseExecutionCount(int used) { actionsUsed_ = used; }
    /// Returns the rewards of all levels above `oldLv` up to `nowLv`.
    static Resource GetProsperityLevelUpReward(int oldLv, int nowLv);

    // --- Rooms -------------------------------------------------------------------------------------------------------
    /// The open rooms in the order in which they came. All others are locked.
    const OrderedMap<int, DormitoryRoom>& Rooms() const { return rooms_; }
    const DormitoryRoom* GetDormitoryRoom(int roomId) const { return rooms_.Find(roomId); }
    /// Returns the room in which the unit is stationed, or null.
    const DormitoryRoom* GetDormitoryRoomByUnitId(int unitId) const;
    /// The open rooms of an area in table order, and those of them in which somebody is stationed.
    std::vector<DormitoryRoom> FindAreaRoom(int areaId) const;
    std::vector<DormitoryRoom> FindAreaRole(int areaId) const;
    /// Whether the station reward of any room can be collected now.
    bool CheckCanPick() const;
    /// The area to which a hint points. A hint is used once; without one there is no area.
    std::optional<int> TakeHintedArea();
    /// The area that the courtyard faces when it opens: the hinted one, else one with a mission, a finished task or an
    /// open room, in this order.
    int FindBestArea();

    // --- Tasks and visitors ------------------------------------------------------------------------------------------
    /// `sort` puts higher statuses first, and within a status higher qualities.
    std::vector<DormitoryTask> TaskList(bool sort = false) const;
    /// Returns the tasks that are accepted or finished.
    std::vector<DormitoryTask> GetReceivedTasks(bool sort = false) const;
    std::vector<DormitoryTask> FindAreaTypeTask(int areaId, pb::DormitoryTaskStatus status) const;
    const DormitoryTask* GetTask(int taskId) const { return tasks_.Find(taskId); }
    /// Draws one of the scenarios that fit the kind of task and the unit's liking. Null when none fits, which is
    /// logged.
    static const DailyQuestScenarioCSVDataInfo* RandScenario(pb::UnitType unitType, int type, int subType, int unitId);
    /// The visitors of a room, oldest first.
    std::vector<Npc> GetNpcs(int roomId) const;
    /// Call it when the visitor's story has been played. Posts DormitoryNpcChangeUI.
    void RemoveNpc(const Npc& npc);

    // --- Experiences -------------------------------------------------------------------------------------------------
    std::vector<Experience> GetExps() const;
    const Experience* GetExperience(int expId) const { return experiences_.Find(expId); }
    /// These two return the experiences that are not complete: of all units, or of one.
    std::vector<Experience> GetExperienceList() const;
    std::vector<Experience> GetExperienceList(int unitId) const;
    /// Takes away the mark of a new experience. Posts DormitoryExperienceChangeUI.
    void MarkExperienceSeen(int expId);

    // --- Units -------------------------------------------------------------------------------------------------------
    /// The player's roles, then the cards that have a liking, by falling quality and then by falling id.
    static std::vector<ILiking> GetAllUnit();
    /// Returns nothing for a role that the player does not have, and for what is neither a role nor a card.
    static std::optional<ILiking> GetUnitLiking(pb::UnitType type, int unitId);
    /// Returns level 0 for such a unit.
    static LikingProgress GetUnitLiking(int unitId);
    static std::optional<ILikingConf> GetUnitLikingConf(int unitId, int likingLv);
    /// Returns the rewards of all levels above `oldLv` up to `nowLv`.
    static Resource GetUnitLikingUpReward(int unitId, int oldLv, int nowLv);
    /// A unit is at its station, else in the room of its task, else a role is in its own room and a card in one that
    /// was drawn for it once.
    UnitWhereabouts GetCurItemState(int unitId);
    /// The units that are in a room by that rule, in the order of GetAllUnit. What each is doing is drawn once.
    std::vector<unitState> GetRoomUnits(int roomId);

    // --- Dates -------------------------------------------------------------------------------------------------------
    /// True from the request until the page of the date opens and clears it. Meanwhile the reward tips wait in
    /// `mTipsItem` and a change of liking waits in `LinkingObj`; the pages fill and empty both.
    bool IsEnterDate = false;
    std::deque<ResourceItem> mTipsItem;
    std::optional<LikingChangeData> LinkingObj;
    /// The answer to the last request for a date, once it has succeeded.
    std::optional<pb::ResDormitoryDate> mDateReward;
    /// The answers given in a question date, and the wrong ones among them. Its page counts them.
    int CurSelectNum = 0, SelectErrorNum = 0;

    /// Success posts MgrReceiveDormitoryDateSuccess; a refusal aborts the date.
    void SendDormitoryDate(int unitId);
    /// Ends a date whose page will not open. Does nothing unless one is being entered.
    void AbortDate();

    // --- Other requests. DormitoryRequstDispatcher has those that call back ------------------------------------------
    /// Success posts DormitoryExperienceChangeUI.
    static void SendExperienceComplete(int expId);
    /// Success posts ReceiveDormitoryTaskReward with the pb::ResReceiveDormitoryTaskReward.
    static void SendReceiveDormitoryTaskReward(int taskId);
    /// Stations a unit. Success posts ROOM_DEFEND_SUCCESS_RETURN.
    static void sendDefend(int roomId, int unitId);
    /// Success posts ROOM_DEFEND_REWARD_RETURN.
    static void sendDefendReward(int roomId);
    /// Asks for TaskNextFlushTime.
    static void SendFlushTime();

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    /// Replaces tasks, visitors, rooms, experiences and counters. Posts no event.
    void SetAll(const pb::S2CNotifyDormitoryTaskInit& push);
    /// These five post DormitoryTaskDramaChangeUI.
    void AddTasks(const pb::S2CNotifyAddDormitoryTask& push);
    void RemoveTask(const pb::S2CNotifyRemoveDormitoryTask& push);
    void ChangeTask(const pb::S2CNotifyDormitoryTaskChange& push);
    void Station(const pb::S2CNotifyDefend& push);
    void OpenRooms(const pb::S2CNotifyRoomOpen& push);
    void FreshNextReceivedTime(const pb::MsgDormitoryRoom& room);
    /// These two post DormitoryExperienceChangeUI for each experience. In the main scene a new one is shown at once.
    void AddExperiences(const pb::S2CNotifyAddExperience& push);
    void CompleteExperience(const pb::ResExperienceComplete& answer);
    void AnswerDate(const pb::ResDormitoryDate& answer);
    void SetProsperityLevel(const pb::S2CNotifyProsperityLevelChange& push) {
        prosperityLevel_ = Bounded(push.level());
    }
    void SetActionsUsed(const pb::S2CNotifyExecutionCountChange& push) { actionsUsed_ = push.use_execution_count(); }
    /// Posts ActionFlushTime.
    void SetActionFlushTime(const pb::S2CNotifyExecutionFlushTime& push);
    /// Posts DormitoryAskChangeUI.
    void SetAsksLeft(const pb::S2CNotifyAskNumberChange& push);

private:
    /// Why a unit is in its room.
    enum class Stay { Stationed, Task, OwnRoom, Strolling };
    struct Place {
        int roomId;
        Stay stay;
    };

    Place PlaceOf(int unitId);
    std::string ActivityOf(int unitId, int roomId);
    std::optional<int> AreaOfHint();
    int BestAreaAmong(std::span<const int> areas) const;
    const DormitoryTask* AddTask(const pb::MsgDormitoryTaskInfo& info);
    void AddVisitorOf(const DormitoryTask& task);
    void AddDormitoryRoom(const pb::MsgDormitoryRoom& info);

    OrderedMap<int, DormitoryTask> tasks_;
    OrderedMap<int, Npc> npcs_; // by task
    OrderedMap<int, DormitoryRoom> rooms_;
    OrderedMap<int, Experience> experiences_;
    std::map<int, int> stationOfUnit_, drawnRoomOfUnit_;
    std::map<int, std::string> activityOfUnit_;
    int prosperityLevel_ = 0, asksLeft_ = 0, actionsUsed_ = 0;
    std::int64_t taskFlushTime_ = 0, actionFlushTime_ = 0;
};

} // namespace game
