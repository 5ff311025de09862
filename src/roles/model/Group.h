#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "framework/base/DataWacher.h"

namespace game {

/// Any line-up of a leader and cards: one of the player's teams, one of the maze, one that a page is putting together.
class IGroup {
public:
    static constexpr int kPositions = 6;

    int Id = 0;
    /// The uid of the leader, or 0.
    std::int64_t RoleId = 0;
    /// The uid of the card at each position, from 1. An empty position is missing or holds 0.
    std::map<int, std::int64_t> cardIds{};

    /// Returns 0 when the position is empty.
    std::int64_t CardAt(int position) const;
    /// Returns 0 when the card does not stand here, and for the uid 0.
    int PositionOf(std::int64_t uid) const;
    bool HasCards() const;
};

/// One of the player's teams. Its Id is a row of the table Group.
class Group final : public IGroup {
public:
    /// What the player has called it. While that is empty, the Name of its row is shown.
    DataWacher<std::string> GroupName;
};

using GroupPtr = std::shared_ptr<Group>;

} // namespace game
