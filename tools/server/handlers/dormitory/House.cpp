#include "proto/dormitory.pb.h"
#include "server/Handler.h"
#include "tables/dormitory/DailyQuest.h"
#include "tables/dormitory/Dormitory.h"

namespace server {
namespace {

pb::S2CNotifyDormitoryTaskInit& House(Player& player) { return player.Get<pb::S2CNotifyDormitoryTaskInit>(); }

/// Sets the level of prosperity, and opens the rooms up to it.
void BuildHouse(Player& player, int level) {
    auto& house = House(player);
    house.set_level(level);
    SetAmount(player, pb::SPECIAL_PROSPERITY, Row<DormitoryLevelExpCSVData>(level).Exp);
    for (const auto& row : Rows<DormitoryLevelExpCSVData>())
        for (const int id : *row.UnlockRoomID)
            if (row.Level <= level && id > 0 && !Find(house.mutable_rooms(), &pb::MsgDormitoryRoom::id, id))
                house.add_rooms()->set_id(id);
}

void RenewAsks(Player& player) {
    House(player).set_ask_num(Setting("DEFAULT_DAILY_QUEST_INQUIRY_NUM"));
    House(player).set_use_execution_count(0);
}

void AdvanceHouse(Player& player) {
    BuildHouse(player, 4);
    Grant(player, Resource().AddExperience(Rows<ExperienceCSVData>().front().ID));
    auto& task = *House(player).add_tasks();
    task.set_task_id(Rows<DailyQuestCSVData>().front().ID);
    task.set_status(pb::TASK_ACCEPT_AVLIABLE);
    task.set_unit_id(1001);
    task.set_room_id(House(player).rooms(0).id());
}

void SetHouseTimes(Player& player) {
    House(player).set_task_flush_time(NextMidnight());
    House(player).set_action_flush_time(NextMidnight());
}

void TellNextTasks(Player& player, const pb::ReqTaskNextFlushTime&, pb::ResTaskNextFlushTime& response) {
    SetHouseTimes(player);
    response.set_time(House(player).task_flush_time());
}

const Feature kHouse([](Rules& rules) {
    rules.Newcomer([](Player& player) { BuildHouse(player, 1); });
    rules.Newcomer(RenewAsks);
    rules.Veteran(AdvanceHouse);
    rules.NewDay(RenewAsks);
    rules.LogIn(SetHouseTimes);
    rules.Answer(TellNextTasks);
});

} // namespace
} // namespace server
