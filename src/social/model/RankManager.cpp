#include "social/model/RankManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "framework/util/TimeTexts.h"

namespace game {

const std::vector<pb::MsgRankInfo>* RankManager::GetRanks(pb::RankType type) const {
    const auto found = boards_.find(type);
    return found == boards_.end() ? nullptr : &found->second.ranks;
}

std::int64_t RankManager::GetFlushTime(pb::RankType type) const {
    const auto found = boards_.find(type);
    return found == boards_.end() ? 0 : found->second.time;
}

bool RankManager::IsFresh(pb::RankType type) const {
    const auto fetched = GetFlushTime(type);
    return fetched != 0 && MiscUtil::CurrentTimestap() - 2 * MiscUtil::MILLIS_PER_MINUTE <= fetched;
}

void RankManager::UpdateRank(const pb::ResRankList& answer) {
    boards_[answer.type()] = {CopyToVector(answer.ranks()), MiscUtil::CurrentTimestap()};
    EventManager::Instance().PostNotification(SharedEventMsg::FLUSH_RANK_LIST);
}

} // namespace game
