#include "player/city/CityRedPoints.h"

#include <algorithm>

namespace game {
namespace {

// As the server counts them.
constexpr int kTaskAcceptable = 1, kTaskStoryRead = 2, kTaskFinished = 4;
constexpr int kLeader = 1, kSecretary = 2;

} // namespace

bool DormitoryIsRed(const DormitoryFacts& facts, bool restRoomOpen) {
    const auto taskWaits = [&](int status) {
        return status == kTaskFinished ||
               ((status == kTaskAcceptable || status == kTaskStoryRead) && facts.executionPoints > 0);
    };
    const auto experienceWaits = [](const auto& experience) { return !experience.complete && experience.partnerOwned; };
    return std::ranges::any_of(facts.taskStatuses, taskWaits) || (facts.unreadLetter && restRoomOpen) ||
           facts.eventMission || facts.canPick || std::ranges::any_of(facts.experiences, experienceWaits);
}

bool GuildIsRed(const GuildFacts& facts) {
    const bool decides = facts.access == kLeader || facts.access == kSecretary;
    return (facts.hasApplications && decides) || facts.canApplyDonate;
}

} // namespace game
