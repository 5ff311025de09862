#pragma once
#include <cstdint>
#include <vector>

#include "framework/Namespace.h"

/// These functions tell whether a building of the city has something for the player.
namespace game {

struct DormitoryFacts {
    struct Experience {
        bool complete = false;
        /// The player has the card with whom it is shared.
        bool partnerOwned = false;
    };

    /// The DormitoryTaskStatus of each task.
    std::vector<int> taskStatuses{};
    std::int64_t executionPoints = 0;
    /// Letters are read in the rest room.
    bool unreadLetter = false, restRoomOpen = false;
    /// An event mission or a hidden one waits there.
    bool eventMission = false;
    /// A stationed card has a reward ready.
    bool canPick = false;
    std::vector<Experience> experiences{};
};
/// The dormitory must be open.
bool DormitoryIsRed(const DormitoryFacts& facts);

struct GuildFacts {
    bool hasApplications = false;
    /// The GuildAccess of the player; 0 without a guild.
    int access = 0;
    bool canApplyDonate = false;
};
bool GuildIsRed(const GuildFacts& facts);

} // namespace game
