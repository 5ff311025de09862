#pragma once
#include "server/Handler.h"

namespace server {

/// Pays what an area of the chapter map or of an event map gives for that many stars, once. `row` is the area's row and
/// `area` the player's record of it.
void PayAreaStars(Player& player, const auto& row, auto& area, int stars, auto& response) {
    const size_t step = std::ranges::find(row.StarInts(), stars) - row.StarInts().begin();
    Require(step < std::min(row.StarInts().size(), row.StarRewardList().size()),
            response.SAND_TABLE_STAR_CONF_NOT_EXSIT);
    Require(area.star() >= stars, response.SAND_TABLE_STAR_NOT_COMPLETE);
    Require(AddOnce(area.mutable_finish_star(), stars), response.SAND_TABLE_AREA_STAR_REWARED);

    const auto& reward = row.StarRewardList()[step];
    Require(reward.Type != pb::RESOURCE_ITEM || FindItemOfKind(player, reward.Id) || BagHasRoom(player),
            response.SAND_TABLE_AREA_BOX_NUM_ENOUGH);
    Grant(player, Resource().Add(reward.Type, reward.Id, reward.Num));
    response.set_area_id(row.AreaId);
    response.set_star(stars);
}

} // namespace server
