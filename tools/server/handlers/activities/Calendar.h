#pragma once
#include "server/Records.h"

namespace server {

/// Whether the activity is open for the player. The game-master command "end" closes one for good.
bool IsRunning(Player& player, int activityId);

/// The record of an activity in a list, which is added if need be.
template <class Info>
Info& InfoOfActivity(List<Info>* list, int activityId) {
    auto* info = Find(list, &Info::activity_id, activityId);
    if (!info) info = list->Add();
    info->set_activity_id(activityId);
    return *info;
}

// Each time that an activity begins, these make its records as they are before anything was won, bought or claimed.
void BeginEventMap(Player& player, int activityId);
void BeginOffers(Player& player, int activityId);
void BeginGiftDays(Player& player, int activityId);
void BeginGoals(Player& player, int activityId);

} // namespace server
