#pragma once
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/history.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The items that the player has ever obtained. Only these can be requested from the guild.
class HistoryManager final : public DataModel<HistoryManager> {
public:
    /// Lists the ids in the server's order. An id may occur twice.
    const std::vector<int>& ItemIds() const { return itemIds_; }

    void NotifyHistoryInfo(const pb::S2CNotifyHistoryInfo& history) {
        itemIds_.assign(history.item_id().begin(), history.item_id().end());
    }
    void NotifyHistoryItemAdd(const pb::S2CNotifyHistoryItemAdd& added) { itemIds_.push_back(added.item_id()); }

private:
    std::vector<int> itemIds_;
};

} // namespace game
