#pragma once
#include <optional>

#include "engine/base/OrderedMap.h"
#include "framework/base/DataModel.h"
#include "roles/model/Group.h"
#include "tables/rewards/Resource.h"

namespace ProtoNetWorkMessage {
class MsgGroupInfo;
class ResEditGroupName;
class ResSetGroup;
class S2CNotifyGroupChange;
class S2CNotifyGroupInit;
class S2CNotifyOpenGroup;
} // namespace ProtoNetWorkMessage

namespace game {

class Card;
class ProBox;
class RoleProBox;

/// The player's teams. Requests are sent by GroupRequestDispatcher. It posts ReceiveSetGroup with the id (an int) of a
/// team that was saved, and GROUP_CHANGE_MSG when the server has changed teams by itself.
class GroupManager final : public DataModel<GroupManager> {
public:
    /// The teams by their ids, in the order in which they came. Their objects are updated in place.
    const OrderedMap<int, GroupPtr>& Groups() const { return groups_; }
    /// Returns null when the player has no such team.
    GroupPtr GetGroup(int groupId) const;
    int DefaultGroupId() const { return defaultGroupId_; }
    /// Whether the card stands in any team.
    bool InTeam(std::int64_t cardUid) const;

    /// What is checked before every fight: the team has a leader and a card, the cost can be paid, and neither the card
    /// box nor the bag is full. The player is told of the first that fails.
    bool CheckEnterBattle(int groupId, const std::optional<Resource>& cost) const;
    bool CheckEnterBattleNoTips(int groupId, const std::optional<Resource>& cost) const;

    // --- Power -------------------------------------------------------------------------------------------------------
    /// Adds up the power of any line-up: that of its leader, and that of each of the player's cards under that leader.
    static int TeamPower(const IGroup& group);
    /// The power of a card with what Role::FightPro gives.
    static int CardPowerUnder(const Card& card, const RoleProBox& leader, const ProBox& percentPro);
    /// The power of the player's strongest team, or 0.
    int GetMaxTeamPower() const;

    // --- The team that last went into each kind of fight, which the device remembers ---
    static void SetLocalGroup(pb::DungeonType type, int groupId, int subType = 0);
    /// -1 when there is none, or when the player does not have that team.
    int GetLocalGroup(pb::DungeonType type, int subType = 0) const;
    static std::string GetPrefsKey(pb::DungeonType type, int subType);

    // --- What the server tells ---------------------------------------------------------------------------------------
    void S2CNotifyGroupInit_init(const pb::S2CNotifyGroupInit& init);
    void S2CNotifyOpenGroup_init(const pb::S2CNotifyOpenGroup& opened);
    void S2CNotifyGroupChange_change(const pb::S2CNotifyGroupChange& change);
    void RecevSetGroupResult(const pb::ResSetGroup& answer);
    void OnResEditGroupName(const pb::ResEditGroupName& answer);

private:
    enum class Obstacle { None, NoLeader, NoCards, Cost, CardBoxFull, BagFull };

    Obstacle FirstObstacle(int groupId, const std::optional<Resource>& cost) const;
    void AddGroup(const pb::MsgGroupInfo& info);
    void SetGroup(const pb::MsgGroupInfo& info);

    OrderedMap<int, GroupPtr> groups_;
    int defaultGroupId_ = 0;
};

} // namespace game
