#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "framework/base/DataModel.h"
#include "proto/ranks.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The leader boards as they were last fetched.
class RankManager final : public DataModel<RankManager> {
public:
    /// In the server's order; null until it was fetched. The pointer is valid until the next message. Event on
    /// EventManager: FLUSH_RANK_LIST, for a list of any kind.
    const std::vector<pb::MsgRankInfo>* GetRanks(pb::RankType type) const;
    /// When the list arrived; 0 for never.
    std::int64_t GetFlushTime(pb::RankType type) const;
    /// Whether the list is at most two minutes old, so that it need not be fetched again.
    bool IsFresh(pb::RankType type) const;

    void UpdateRank(const pb::ResRankList& answer);

private:
    struct Board {
        std::vector<pb::MsgRankInfo> ranks;
        std::int64_t time = 0;
    };

    std::map<pb::RankType, Board> boards_;
};

} // namespace game
