#pragma once
#include "cards/model/AssistCard.h"
#include "framework/base/DataModel.h"
#include "proto/assist.pb.h"

namespace game {

/// The cards that the player can borrow for a fight, and those that he lends. Filled by AssistFightDispatcher.
class AssistFightManager final : public DataModel<AssistFightManager> {
public:
    static constexpr int kSlots = 6;

    /// What the server last offered, in its order.
    std::vector<pb::MsgAssisFightBriefInfo> mAssisFightBriefList;
    /// The uids of the own cards that others can borrow; 0 is an empty slot.
    std::vector<std::int64_t> cardIdList;

    /// The offer as new cards, the strongest first.
    std::vector<std::shared_ptr<AssistCard>> OfferedCards() const;
    /// One of the slots is empty, which earns a red point.
    bool IsNoneAssist() const;
};

} // namespace game
