#pragma once
#include <set>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "framework/base/DataModel.h"
#include "proto/weekly_card.pb.h"
#include "tables/activities/ActivityGoods.h"

namespace game {

struct WeeklyCardCSVDataInfo;

/// A weekly card that the player owns.
struct WeeklyCardInfo {
    int FuncId{};
    int NowDay{};           // the last day that is reached
    std::set<int> Complete; // the ids of the day rows that are received

    bool Reached(const WeeklyCardCSVDataInfo& day) const;
    bool Received(const WeeklyCardCSVDataInfo& day) const;
};

/// The weekly cards: bought once through the mall, each pays a reward a day, also after its activity has ended.
class WeeklyCardManager final : public DataModel<WeeklyCardManager> {
public:
    /// The city sets this when it has popped the page up in this log-in.
    bool Enter = false;

    const WeeklyCardInfo* Get(int funcId) const { return infos_.Find(funcId); }
    /// Returns the cards to show: those that an open activity sells, then owned ones with days left to receive.
    std::vector<const ActivityWeeklyCardCSVDataInfo*> GetViews() const;
    bool View() const { return !GetViews().empty(); }
    /// Returns the day rows of a card in table order.
    static std::vector<const WeeklyCardCSVDataInfo*> DaysOf(int funcId);

    // Called by the dispatcher.
    /// Replaces all cards. Posts no event.
    void SetCards(const pb::S2CNotifyWeeklyCard& push);
    /// Posts WEEKLY_CARD_ADD.
    void AddWeeklyCard(const pb::S2CNotifyAddWeekInfo& push);
    /// Posts WEEKLY_CARD_REMOVE.
    void DelWeeklyCard(const pb::S2CNotifyDelWeekInfo& push);
    /// The named cards reach their next day. Posts no event.
    void WeekChange(const pb::S2CNotifyWeekChange& push);
    /// Marks the day as received. Posts WEEKLY_CARD_REWARD.
    void Update(const pb::ResReceiveWeekly& answer);

private:
    void Add(const pb::MsgWeeklyInfo& info);

    OrderedMap<int, WeeklyCardInfo> infos_;
};

} // namespace game
