#pragma once
#include <cstdint>

#include "tables/Protocol.h"

namespace game {

/// How fond of the player a card or a role is. Both CardLiking and Role convert to it.
struct ILiking {
    pb::UnitType Type{};
    /// The id of the card or of the role in its table.
    int UnitId = 0;
    /// LikingExp is all that was gathered over all levels.
    int LikingLv = 0, LikingExp = 0;
    std::int64_t CreateTime = 0;
    /// The quality of the card; 0 for a role.
    int Quality = 0;

    bool operator==(const ILiking&) const = default;
};

/// The payload of CardLikingChangeUI and RoleLikingChangeUI.
struct LikingChangeData {
    int addLiking = 0, nowLv = 0, oldLv = 0;

    static LikingChangeData Between(const ILiking& before, int nowLv, int nowExp) {
        return {Cut(static_cast<double>(nowExp) - before.LikingExp), nowLv, before.LikingLv};
    }
    bool operator==(const LikingChangeData&) const = default;
};

} // namespace game
