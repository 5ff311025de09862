/*
 * Judges from facts the caller has gathered whether the dormitory or the guild gets a red point;
 * it looks nothing up itself, so equal facts give equal answers.
 */
#include "player/city/CityRedPoints.h"

#include <algorithm>

#include "proto/dormitory.pb.h"
#include "proto/guild.pb.h"
#include "tables/Protocol.h"

namespace game {

bool DormitoryIsRed(const DormitoryFacts& facts) {
    // A finished task counts by itself; one to accept or just read counts only with execution
    // points left, so at 0 points it stays quiet.
    const auto taskWaits = [&](int status) {
        return status == pb::TASK_FINISH ||
               ((status == pb::TASK_ACCEPT_AVLIABLE || status == pb::TASK_DRAMA_READ) && facts.executionPoints > 0);
    };
    const auto experienceWaits = [](const auto& experience) { return !experience.complete && experience.partnerOwned; };
    return std::ranges::any_of(facts.taskStatuses, taskWaits) || (facts.unreadLetter && facts.restRoomOpen) ||
           facts.eventMission || facts.canPick || std::ranges::any_of(facts.experiences, experienceWaits);
}

bool GuildIsRed(const GuildFacts& facts) {
    const bool decides = facts.access == pb::GUILD_LEADER || facts.access == pb::GUILD_SECRETARY;
    return (facts.hasApplications && decides) || facts.canApplyDonate;
}

} // namespace game
