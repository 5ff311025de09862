#pragma once
#include "net/Dispatcher.h"

namespace game {

/// The requests about grain prints. It checks nothing before it sends, and shows a refusal as a toast.
class GrainPrintDispatcher final : public Dispatcher<GrainPrintDispatcher> {
public:
    void Regist() override;

    /// Positions count from 1. Success is posted as GRAIN_PRINT_INLAY and GRAIN_PRINT_UNINLAY.
    void SendInalyGrainPrint(std::int64_t cardUid, std::int64_t itemUid, int position);
    void SendUnloadGrainPrint(std::int64_t cardUid, int position);
    /// Materials are uids of other prints. Success is posted as GRAIN_PRINT_LEVEL_EXP_CHANGE and
    /// GRAIN_PRINT_STAR_CHANGE, with a GrainPrintChange.
    void SendLevelUpGrainPrint(std::int64_t itemUid, const std::vector<std::int64_t>& materials);
    void SendGrainPrintStarUp(std::int64_t itemUid, const std::vector<std::int64_t>& materials);
    /// Locks or unlocks. Success is posted as GRAIN_PRINT_BIND_CHANGE.
    void SendBind(std::int64_t itemUid, bool bind);
};

} // namespace game
