#pragma once
#include "net/Dispatcher.h"
#include "proto/ranks.pb.h"

namespace game {

/// Fetches the leader boards for RankManager.
class RankReqDispatcher final : public Dispatcher<RankReqDispatcher> {
public:
    void Regist() override;

    void SendRank(pb::RankType type);
};

} // namespace game
