/*
 * Deals the dormitory's tasks and follows them from offer to reward. A task starts as available,
 * may be marked as read once its scene was seen, is accepted for one execution point, finishes
 * when its progress reaches the target, and is removed when the reward is collected. Progress
 * comes from observed deeds, except for visits, which FinishVisit completes. Tasks not yet
 * accepted are replaced at renewal, while accepted and finished ones stay and still count towards
 * the limit.
 */
#include "server/Handler.h"
#include "server/handlers/dormitory/House.h"
#include "tables/dormitory/DailyQuest.h"
#include "tables/dormitory/Dormitory.h"

namespace server {
namespace {

using HouseTask = pb::MsgDormitoryTaskInfo;

HouseTask* FindHouseTask(Player& player, int taskId) {
    return Find(House(player).mutable_tasks(), &HouseTask::task_id, taskId);
}

void PushHouseTask(Player& player, const HouseTask& task) {
    *player.Push<pb::S2CNotifyDormitoryTaskChange>().mutable_task() = task;
}

void RemoveHouseTask(Player& player, int taskId) {
    // Tasks are known by the id of their quest, so there must not be two with the same id.
    Erase(House(player).mutable_tasks(), &HouseTask::task_id, taskId);
    player.Push<pb::S2CNotifyRemoveDormitoryTask>().set_task_id(taskId);
}

void OfferHouseTask(Player& player, int taskId, int unitId, int roomId) {
    auto& task = *House(player).add_tasks();
    task.set_task_id(taskId);
    task.set_status(pb::TASK_ACCEPT_AVLIABLE);
    task.set_unit_id(unitId);
    task.set_room_id(roomId);
    *player.Push<pb::S2CNotifyAddDormitoryTask>().add_task() = task;
}

int RollTaskRank(Player& player) {
    const auto& level = Row<DormitoryLevelExpCSVData>(House(player).level());
    // The rates are shares of 10000, taken from rank 5 downwards. With rates of 500 and 1000 for
    // ranks 5 and 4, a roll of 1200 leaves 700 after the first and falls below 0 at the second,
    // which gives rank 4. If no rate is hit, rank 1 remains.
    int roll = player.Roll(10000), rank = 5;
    for (const int rate :
         {level.MissionRateRank5, level.MissionRateRank4, level.MissionRateRank3, level.MissionRateRank2}) {
        if ((roll -= rate) < 0) break;
        --rank;
    }
    return rank;
}

/// Returns the unit whose visit the quest is about, or 0 when it is about something else.
int VisitorOf(const DailyQuestCSVDataInfo& quest) {
    // The parameters of a visit are a list separated by commas, with the unit in second place.
    return *quest.CompleteConditionType == pb::COMPLETE_DRAMA ? quest.ConditionParams.As<Ints, ','>().at(1) : 0;
}

/// Offers a task of about the rank that is rolled, in a room that has none. Returns its id, or -1. A leader who was
/// asked tells of somebody else, so that task is a card's.
int DealHouseTask(Player& player, bool asked = false) {
    auto* tasks = House(player).mutable_tasks();
    if (tasks->size() >= Setting("DEFAULT_DAILY_QUEST_LIMIT")) return -1;
    const int rank = RollTaskRank(player);
    const DailyQuestCSVDataInfo* quest = nullptr;
    for (const auto& row : Rows<DailyQuestCSVData>()) {
        if (row.Off || FindHouseTask(player, row.ID)) continue;
        // A positive number means that this row is closer to the rolled rank than the best so far.
        // For rank 3, a row of rank 4 beats one of rank 5, since 2 - 1 = 1. The first candidate is
        // accepted whatever its rank, and a tie is settled by a roll.
        const int nearer = quest ? std::abs(quest->Rank - rank) - std::abs(row.Rank - rank) : 1;
        if (nearer > 0 || (nearer == 0 && player.Roll(2))) quest = &row;
    }
    if (!quest) return -1;

    std::vector<std::pair<int, int>> unitsAndRooms;
    for (const auto& scenario : Rows<DailyQuestScenarioCSVData>()) {
        const int unitId = scenario.NPCID;
        if (scenario.QuestType != quest->Type || scenario.QuestSubType != quest->SubType) continue;
        const bool isLeader = FindRoleOfKind(player, unitId);
        // A card must have a liking entry to offer a task. A leader may offer one unless the
        // player asked for it.
        if (isLeader ? asked : !FindLiking(player, unitId)) continue;
        // The unit to be visited does not hand out that task itself, and a unit has at most one
        // task on the list.
        if (unitId == VisitorOf(*quest) || Find(tasks, &HouseTask::unit_id, unitId)) continue;
        // A stationed unit stays where it is, and only cards stroll about.
        const auto* station = Find(House(player).mutable_rooms(), &pb::MsgDormitoryRoom::unit_id, unitId);
        for (const auto& room : House(player).rooms()) {
            // Both pointers lead into the same list of rooms, so comparing addresses finds the
            // unit's own room. A leader without a station fits nowhere.
            const bool fits = station ? station == &room : !isLeader;
            if (fits && !Find(tasks, &HouseTask::room_id, room.id())) unitsAndRooms.emplace_back(unitId, room.id());
        }
    }
    // No other quest is tried when the chosen one has no free unit and room.
    if (unitsAndRooms.empty()) return -1;
    const auto [unitId, roomId] = unitsAndRooms[player.Roll(static_cast<int>(unitsAndRooms.size()))];
    OfferHouseTask(player, quest->ID, unitId, roomId);
    return quest->ID;
}

void SetAsksLeft(Player& player, int left) {
    House(player).set_ask_num(left);
    player.Push<pb::S2CNotifyAskNumberChange>().set_ask_num(left);
}

void SetHouseProgress(Player& player, HouseTask& task, int progress) {
    // Without a change nothing is sent, which matters because this runs for accepted tasks after
    // each observed deed.
    if (progress == task.progress()) return;
    task.set_progress(progress);
    // Progress may pass the target, so the comparison is not for equality.
    if (progress >= Row<DailyQuestCSVData>(task.task_id()).ConditionParams->target) task.set_status(pb::TASK_FINISH);
    PushHouseTask(player, task);
}

void CountHouseDeed(Player& player, const Deed& deed) {
    for (auto& task : *House(player).mutable_tasks()) {
        const auto& row = Row<DailyQuestCSVData>(task.task_id());
        // Visits are left to FinishVisit, and tasks that are not accepted gain nothing from deeds.
        if (task.status() != pb::TASK_ACCEPTED || *row.CompleteConditionType == pb::COMPLETE_DRAMA) continue;
        const Condition condition(pb::ConditionType_Name(*row.CompleteConditionType), *row.ConditionParams);
        SetHouseProgress(player, task, condition.Advance(player, deed, task.progress()));
    }
}

void AskForTask(Player& player, const pb::ReqDormitoryAsk&, pb::ResDormitoryAsk& response) {
    Require(House(player).ask_num() > 0, response.DORMITORY_ASK_COUNT_NOT_ENOUGH);
    response.set_task_id(DealHouseTask(player, true));
    // An ask is used up only if a task was really dealt.
    if (response.task_id() != -1) SetAsksLeft(player, House(player).ask_num() - 1);
}

void HearOffer(Player& player, const pb::C2SNotifyScenarioFinish& notice) {
    auto* task = FindHouseTask(player, notice.task_id());
    // A late or repeated notice must not set an accepted task back to read.
    if (!task || task->status() != pb::TASK_ACCEPT_AVLIABLE) return;
    task->set_status(pb::TASK_DRAMA_READ);
    PushHouseTask(player, *task);
}

void AcceptHouseTask(Player& player, const pb::ReqReceiveDormitoryTask& request,
                     pb::ResReceiveDormitoryTask& response) {
    auto& task = Need(FindHouseTask(player, request.task_id()), response.TASK_NOT_EXSIT);
    // This relies on the order of the status values: both available and read must lie below
    // accepted. GiveUpHouseTask and RenewHouseTasks use the same comparison.
    Require(task.status() < pb::TASK_ACCEPTED, response.TASK_ACCEPTED);
    Pay(player, Currency(pb::SPECIAL_EXECUTION, 1), response.EXECUTION_NOT_ENOUGH);
    task.set_status(pb::TASK_ACCEPTED);
    PushHouseTask(player, task);
    response.set_task_id(task.task_id());
}

void GiveUpHouseTask(Player& player, const pb::ReqGiveUpDormitoryTask& request, pb::ResGiveUpDormitoryTask& response) {
    const auto& task = Need(FindHouseTask(player, request.task_id()), response.TASK_NOT_EXSIT);
    Require(task.status() < pb::TASK_ACCEPTED, response.TASK_IS_ACCEPTED);
    // The id is taken from the request, because the task referred to above is erased during this
    // call.
    RemoveHouseTask(player, request.task_id());
}

void RewardHouseTask(Player& player, const pb::ReqReceiveDormitoryTaskReward& request,
                     pb::ResReceiveDormitoryTaskReward& response) {
    // This is a copy on purpose: the entry is removed below, but its unit is still needed for the
    // liking and the answer.
    const HouseTask task = Need(FindHouseTask(player, request.task_id()), response.TASK_NOT_EXSIT);
    const auto& row = Row<DailyQuestCSVData>(task.task_id(), response.TASK_CONF_NOT_EXSIT);
    Require(task.status() == pb::TASK_FINISH, response.TASK_NOT_COMPLETE);
    // Once the task is gone, a second request for the same reward is refused as unknown.
    RemoveHouseTask(player, row.ID);
    Grant(player, row.Award());
    const int points = LikingFor(task.unit_id(), row.LikingRewardInts());
    const LevelChange liking = AddUnitLiking(player, task.unit_id(), points);
    const LevelChange prosperity = AddProsperity(player, row.ProsperityValue);
    Report(player, pb::COMPLETE_DORMITORY_TASK);
    response.set_task_id(row.ID);
    response.set_unit_id(task.unit_id());
    response.set_add_liking(points);
    response.set_old_liking_lv(liking.before);
    response.set_now_liking_lv(liking.after);
    response.set_add_pros(row.ProsperityValue);
    response.set_old_pros_lv(prosperity.before);
    response.set_now_pros_lv(prosperity.after);
}

const Feature kHouseTasks([](Rules& rules) {
    rules.Newcomer([](Player& player) {
        SetAsksLeft(player, Setting("DEFAULT_DAILY_QUEST_INQUIRY_NUM"));
        // The first task is fixed, so it bypasses the search and the roll of DealHouseTask.
        OfferHouseTask(player, Rows<DailyQuestCSVData>().front().ID, 1001, Rows<DormitoryRoomCSVData>().front().ID);
    });
    rules.Observe(CountHouseDeed);
    rules.Hear(HearOffer);
    rules.Answer(AskForTask);
    rules.Answer(AcceptHouseTask);
    rules.Answer(GiveUpHouseTask);
    rules.Answer(RewardHouseTask);
});

} // namespace

void FinishVisit(Player& player, int taskId) {
    auto* task = FindHouseTask(player, taskId);
    if (!task || task->status() != pb::TASK_ACCEPTED) return;
    const auto& row = Row<DailyQuestCSVData>(taskId);
    // Setting the progress to the full target finishes the task and pushes the change.
    if (*row.CompleteConditionType == pb::COMPLETE_DRAMA) SetHouseProgress(player, *task, row.ConditionParams->target);
}

void RenewHouseTasks(Player& player) {
    // The loop walks through a copy, because RemoveHouseTask erases from the real list.
    for (const auto tasks = House(player).tasks(); const auto& task : tasks)
        if (task.status() < pb::TASK_ACCEPTED) RemoveHouseTask(player, task.task_id());
    // Two tasks are tried for, but fewer come if the limit is reached or no quest, unit or room
    // fits.
    DealHouseTask(player);
    DealHouseTask(player);
    SetAsksLeft(player, Setting("DEFAULT_DAILY_QUEST_INQUIRY_NUM"));
}

} // namespace server
