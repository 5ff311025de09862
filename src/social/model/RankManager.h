#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "framework/base/DataModel.h"
#include "framework/util/Freshness.h"
#include "proto/ranks.pb.h"
#include "tables/Protocol.h"

namespace game {

/// Keeps the leader boards as they were last fetched.
class RankManager final : public DataModel<RankManager> {
public:
    /// Returns a list in the server's order; it is empty until it was fetched. The reference is valid until the next
    /// message. FLUSH_RANK_LIST is posted on the bus of the scene when a list of any kind has arrived.
    const std::vector<pb::MsgRankInfo>& GetRanks(pb::RankType type) const;
    /// Whether a list must be fetched again: when more than two minutes have passed, and after a new connection.
    bool IsOld(pb::RankType type) const { return fresh_.IsOld(type); }
    /// Returns when the list arrived, or 0 when it must be fetched in any case.
    std::int64_t GetFlushTime(pb::RankType type) const { return fresh_.AnsweredAt(type); }

    void UpdateRank(const pb::ResRankList& answer);
    /// Called for each new connection.
    void Expire() { fresh_.Expire(); }

private:
    std::map<pb::RankType, std::vector<pb::MsgRankInfo>> boards_;
    Freshness fresh_{2 * MiscUtil::MILLIS_PER_MINUTE + 1};
};
} // namespace game
