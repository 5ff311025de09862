/*
 * Stores an arriving board under its type in place of the earlier one, and marks it as answered
 * before the event is posted, so that listeners already find the new list and its age.
 */
#include "social/model/RankManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/MiscUtil.h"

namespace game {

const std::vector<pb::MsgRankInfo>& RankManager::GetRanks(pb::RankType type) const {
    // Static, so that the reference returned for a type without a board outlives the call.
    static const std::vector<pb::MsgRankInfo> kNone;
    const auto found = boards_.find(type);
    return found == boards_.end() ? kNone : found->second;
}

void RankManager::UpdateRank(const pb::ResRankList& answer) {
    boards_[answer.type()] = MiscUtil::AsList(answer.ranks());
    fresh_.Answered(answer.type());
    EventManager::Instance().PostNotification(SharedEventMsg::FLUSH_RANK_LIST);
}

} // namespace game
