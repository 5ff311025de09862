/*
 * Holds the owned weekly cards by func id, each with the day it has reached and the day rows
 * already received. Pushes from the server fill, add, remove and advance them, and a reward answer
 * marks a day row. GetViews joins this state with the activities that are open.
 */
#include "activities/model/WeeklyCardManager.h"

#include <algorithm>
#include <limits>

#include "activities/model/ActivityManager.h"
#include "activities/model/Records.h"
#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "tables/shop/Recharge.h"

namespace game {

// Reaching is separate from receiving: with NowDay 3, the rows of days 1 to 3 count as reached
// even if their rewards still wait.
bool WeeklyCardInfo::Reached(const WeeklyCardCSVDataInfo& day) const { return NowDay >= day.Day; }

bool WeeklyCardInfo::Received(const WeeklyCardCSVDataInfo& day) const { return Complete.contains(day.ID); }

std::vector<const ActivityWeeklyCardCSVDataInfo*> WeeklyCardManager::GetViews() const {
    const auto& table = ActivityWeeklyCardCSVData::Instance();
    std::vector<const ActivityWeeklyCardCSVDataInfo*> views;
    for (const auto& activity : ActivityManager::Instance().AllOpen(pb::ACTIVITY_WEEKLY_CARD)) {
        const auto sold = table.FindAll([&](const auto& row) { return row.ActivityId == activity.ID; });
        views.insert(views.end(), sold.begin(), sold.end());
    }
    // Adds owned cards that are not on sale now. The rows are pointers into one table, so
    // comparing pointers keeps a card from showing twice.
    for (const auto& entry : infos_) {
        const WeeklyCardInfo& card = entry.second;
        const auto* row = table.Find([&](const auto& candidate) { return candidate.FuncId == card.FuncId; });
        // With 7 day rows and 7 received ids, 7 < 7 is false and the card is not added.
        const bool daysLeft = card.Complete.size() < DaysOf(card.FuncId).size();
        if (row && daysLeft && std::ranges::find(views, row) == views.end()) views.push_back(row);
    }
    return views;
}

std::vector<const WeeklyCardCSVDataInfo*> WeeklyCardManager::DaysOf(int funcId) {
    return WeeklyCardCSVData::Instance().FindAll([&](const auto& day) { return day.FuncId == funcId; });
}

void WeeklyCardManager::SetCards(const pb::S2CNotifyWeeklyCard& push) {
    infos_.Clear();
    for (const auto& info : push.infos()) Add(info);
}

void WeeklyCardManager::AddWeeklyCard(const pb::S2CNotifyAddWeekInfo& push) {
    if (!push.has_info()) return log::Error("A new weekly card names no card");
    Add(push.info());
    EventManager::Instance().PostNotification(SharedEventMsg::WEEKLY_CARD_ADD);
}

void WeeklyCardManager::DelWeeklyCard(const pb::S2CNotifyDelWeekInfo& push) {
    for (const int funcId : push.id()) infos_.Remove(funcId);
    EventManager::Instance().PostNotification(SharedEventMsg::WEEKLY_CARD_REMOVE);
}

void WeeklyCardManager::WeekChange(const pb::S2CNotifyWeekChange& push) {
    for (const int funcId : push.func_id()) {
        auto* card = records::Named(infos_.Find(funcId), "weekly card", funcId);
        // Incrementing the largest int would be undefined. The day may run past the card's last
        // row.
        if (card && card->NowDay < std::numeric_limits<int>::max()) ++card->NowDay;
    }
}

void WeeklyCardManager::Update(const pb::ResReceiveWeekly& answer) {
    const auto* day = WeeklyCardCSVData::Instance().getInfoByID(answer.id());
    // The answer names only the day row, so the card is found through that row.
    auto* card = day ? records::Named(infos_.Find(day->FuncId), "weekly card", day->FuncId) : nullptr;
    if (!card) return;
    card->Complete.insert(day->ID);
    EventManager::Instance().PostNotification(SharedEventMsg::WEEKLY_CARD_REWARD);
}

void WeeklyCardManager::Add(const pb::MsgWeeklyInfo& info) {
    // Replaces a card already held under this id, received days included.
    infos_[info.func_id()] = {info.func_id(), info.day(), {info.complete().begin(), info.complete().end()}};
}

} // namespace game
