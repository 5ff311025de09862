/*
 * Asks for one board at a time and passes ResRankList answers to RankManager::UpdateRank, which
 * takes the type from the answer, not from the request.
 */
#include "social/model/RankReqDispatcher.h"

#include "framework/base/AtStart.h"
#include "social/model/RankManager.h"

namespace game {
namespace {
const AtStart kJoinRank([] { RankReqDispatcher::Join(DispatcherOrder::Rank); });
} // namespace

void RankReqDispatcher::Regist() { AnyAnswer<pb::ResRankList>(&RankManager::UpdateRank); }

void RankReqDispatcher::SendRank(pb::RankType type) {
    Send<pb::ReqRankList>([&](auto& m) { m.set_type(type); });
}

} // namespace game
