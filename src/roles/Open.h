#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "tables/Descriptions.h"

/// The ways into the teams, the roles and the bag.
namespace game {

class IGroup;
class Role;

/// All that the team page needs to know of the fight that it comes before. An empty one only edits the teams.
///
///     FightEntry{.feature = pb::DAILY_DUNGEON_MODEL, .dungeon = pb::DUNGEON_DAILY, .subType = row.Type,
///                .mission = mission, .stageId = row.StageId, .fight = [id](int team) { Enter(id, team); }}.Open();
struct FightEntry {
    /// Decides whether the fight can be repeated, and where its result leads.
    pb::ModelType feature = pb::MODEL_TYPE_DEFAULT;
    /// The team that was used last is remembered for each pair of these; without a kind none is.
    std::optional<pb::DungeonType> dungeon{};
    int subType = 0;
    std::optional<Imission> mission{};
    /// The stage, whose boss may have weaknesses; 0 for none.
    int stageId = 0;
    /// The element of the cards that may go, or none when all may.
    pb::AtkElement element{};

    /// What the button shows, where that is not the stamina that the mission consumes.
    std::optional<int> cost{};
    /// The cost is in tickets of an activity.
    bool costsTickets = false;
    /// The currencies of activities that the top bar shows, by their ids.
    std::vector<int> currencies{};

    /// Checks the chosen team and sends the request. Repeated fights call it when the opener is long gone, so it
    /// captures values only.
    std::function<void(int teamId)> fight{};

    int Cost() const {
        if (cost) return *cost;
        if (!mission || !mission->consumes) return 0;
        return mission->consumes->FindItemNum(pb::RESOURCE_SPECIAL, pb::SPECIAL_PHYSICAL);
    }
    /// Opens the team page.
    void Open() const;
};

/// The card that the player has borrowed on the team page: its index in the server's offer and its position in the
/// team. Both are -1 without one. FightEntry::fight sends them with its request.
struct AssistChoice {
    int index = -1, position = -1;
};
AssistChoice ChosenAssist();

/// Lets the player choose one of his roles as the leader of a line-up.
void OpenRoleSelect(std::function<void(const Role& role)> chosen);
/// Sum up the attributes and skills of a line-up, and of the three lanes of the arena.
void OpenGroupInfo(const IGroup& lineUp);
void OpenSinglePvpGroupInfo();

/// Opens the page of the roles on that one, by its id in the table, or on the one that it showed last.
void OpenRoleInfo(int roleId = 0);
void OpenRoleSkillTip(int skillId, int level);
/// Shows the liking tasks that keep a role from taking more gifts. RoleConcludeClose is posted when the player leaves.
void OpenRoleConclude(std::int64_t roleUid);
void OpenBackpack();
/// Let the player choose what a ticket of the bag gives: a card, or `count` times one of several rewards.
void OpenCardTicket(std::int64_t itemUid);
void OpenResourceTicket(std::int64_t itemUid, int count);
/// Asks before a sale, and calls `sure` if the player agrees. The texts are localised already.
void ConfirmSale(std::string title, std::string text, std::function<void()> sure);

} // namespace game
