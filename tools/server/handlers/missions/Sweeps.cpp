/*
 * Repeats a mission that the player has already won, as many times as asked, without a fight on
 * the client. SweepMission finds the mission by its sweep source, checks that it may be swept,
 * takes the whole cost at once and then wins the fight run by run, adding up the gains. Missing
 * stamina is bought with stones before the cost is paid.
 */
#include "proto/system.pb.h"
#include "server/Handler.h"
#include "server/handlers/activities/Calendar.h"
#include "server/services/Fights.h"
#include "tables/items/Item.h"
#include "tables/missions/ActivityMission.h"
#include "tables/missions/SandTable.h"
#include "tables/system/Discrete.h"
#include "tables/system/Features.h"

namespace server {
namespace {

using SweepResult = pb::ResSweepMission;

struct SweptMission {
    Fight fight;
    // Empty when the row has no usable cost, in which case SweepMission refuses the sweep.
    std::optional<Resource> cost;
};

template <class Table>
std::optional<SweptMission> FindSwept(pb::DungeonType dungeon, int sourceId) {
    for (const auto& row : Rows<Table>())
        if (row.SweepSourceId == sourceId) return SweptMission{FightOf(dungeon, row), row.Conumes()};
    return {};
}

/// The request doesn't say whether stones may be used. The client asks for more than the stamina pays only if they may.
void TopUpStamina(Player& player, int needed) {
    const int stamina = Amount(player, pb::SPECIAL_PHYSICAL);
    if (stamina >= needed) return;
    const int stoneId = GetValueByIndex(*DiscreteCSVData::Instance().BUY_PHSCIAL_ITEM, 0);
    const int perStone = GetValueByIndex(Row<ItemCSVData>(stoneId).UseEffects(), 0);
    // Checked before the division below, which would fail on 0.
    Require(perStone > 0, SweepResult::PHYSICAL_NOT_ENOUGH);
    // Divides and rounds up. With 100 needed, 30 left and 60 per stone, (100 - 30 - 1) / 60 + 1
    // makes 2 stones and raises stamina to 150. If exactly 60 were missing, 59 / 60 + 1 would make
    // 1.
    const int stones = (needed - stamina - 1) / perStone + 1;
    Pay(player, Items(stoneId, stones), SweepResult::PHYSICAL_NOT_ENOUGH);
    SetAmount(player, pb::SPECIAL_PHYSICAL, stamina + stones * perStone);
}

void SweepMission(Player& player, const pb::ReqSweepMission& request, pb::ResSweepMission& response) {
    const auto& source = Row<SourceCSVData>(request.source_id(), response.SOURCE_CONF_NOT_EXSIT);
    auto swept = FindSwept<SandTableMissionCSVData>(pb::DUNGEON_SANDTABLE, source.ID);
    // The activity table is searched when the ordinary sand table has no mission for this source.
    if (!swept) swept = FindSwept<ActivitySandTableMissionCSVData>(pb::DUNGEON_ACTIVITY_SAND, source.ID);
    // A count of zero or less is refused, so the loop below runs at least once and the card list
    // gets filled.
    Require(swept && swept->cost && request.count() > 0, response.MISSION_CANNOUT_SWEEP);
    Fight& fight = swept->fight;
    Require(HasWon(player, fight.dungeon, fight.missionId), response.MISSION_NOT_OPEN);
    if (fight.dungeon == pb::DUNGEON_ACTIVITY_SAND) {
        const int areaId = Row<ActivitySandTableMissionCSVData>(fight.missionId).AreaId;
        // An earlier win isn't enough for an activity mission: the activity that its area belongs
        // to must still be running.
        Require(IsRunning(player, Row<ActivitySandTableAreaCSVData>(areaId).ActivityId), response.MISSION_NOT_OPEN);
    }
    Require(BagHasRoom(player), response.BACKPACK_NOT_ENOGUH);

    const Resource cost = Times(swept->cost, request.count());
    // Has to come before Pay, because the stamina is part of the cost that Pay takes.
    TopUpStamina(player, cost.FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_PHYSICAL));
    Pay(player, cost, response.PHYSICAL_NOT_ENOUGH);

    fight.starConditions.clear(); // stars are earned by fighting
    fight.team = DefaultLineup(player);
    Resource gains;
    for (int run = 0; run < request.count(); ++run) {
        const auto balance = WinAtOnce(player, fight);
        gains.Merge(balance.fixed_reward()).Merge(balance.drop_reward());
        // The cards are taken from the first run, so what they say about the state before the
        // fight is from before the whole sweep. The loop below then sets their level to the one
        // reached after the last run.
        if (run == 0) *response.mutable_card() = balance.cards();
    }
    for (auto& card : *response.mutable_card()) card.set_now_lv(FindCard(player, card.uid())->level());
    *response.mutable_reward() = ToMessage(gains);
}

const Feature kSweeps([](Rules& rules) { rules.Answer(SweepMission); });

} // namespace
} // namespace server
