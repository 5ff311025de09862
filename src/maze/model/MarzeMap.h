#pragma once
#include <array>
#include <set>

#include "engine/base/OrderedMap.h"
#include "proto/maze.pb.h"
#include "tables/maze/MazeContent.h"

/// A running exploration of a maze: its boxes, what they still hold, and where the teams may walk.
namespace game {

/// Two teams explore a maze together. Their indices are 0 and 1.
inline constexpr int kMarzeTeams = 2;
/// Tells whether an index from the server names a team. A wrong one is logged.
bool CheckMarzeTeamIndex(int index);

/// How a team is doing in the exploration.
struct GroupAttrubute {
    static constexpr int kFullHp = 1'000'000;

    /// The health that is left, of kFullHp. At 0 the team is down.
    int Hp = 0;
    /// The action points that it carries from one fight to the next.
    int Ap = 0;
};

/// An offer of a mystery shop: a row of MarzeShopGoods.
struct MysteryGoods {
    int GoodsId = 0, BuyCount = 0;

    /// Goods without a limit can be bought once, and goods without a row not at all.
    bool SaleOut() const;
};

struct MarzeCamp {
    /// How many more dialogues the player may hold here.
    int LeftCount = 0;
    /// The rows of MarzeCampCardDialogue on offer, by the table id of the card.
    OrderedMap<int, std::vector<int>> Dialogues;

    static MarzeCamp From(const pb::MsgMarzeCamp& record);
};

struct MarzeBuff {
    int BuffId = 0;
    int Turn = 0; // turns left
};

/// A box of the map: a row of MarzeMapBox.
struct MarzeBoxInfo {
    int BoxId = 0;
    /// The rows of MarzeBoxFuncition that are not done yet. The queries below pass over ids without a row.
    std::vector<int> FuncIds;
    /// The teams have stood on it.
    bool Explored = false;
    /// The buffs that its choice offers, until one is chosen.
    std::vector<int> SelectBuffIds;
    std::vector<game::MysteryGoods> MysteryGoods;
    std::optional<MarzeCamp> Camp;
    /// True when an item has weakened the monsters of the box.
    bool MonsterReduce = false;

    /// Returns the first function of a type, or null.
    const MarzeBoxFuncitionCSVDataInfo* FindFunc(pb::MarzeBoxFuncType type) const;
    bool ContainFuncType(pb::MarzeBoxFuncType type) const { return FindFunc(type); }
    /// Tells whether nothing holds the teams back here. Portals and mystery shops never do.
    bool AllFuncComplete() const;
    /// Returns the function that gives the box its picture and answers a tap: its only one, else the first that is no
    /// portal. Returns null when there is none.
    const MarzeBoxFuncitionCSVDataInfo* GetBoxFunc() const;
};

struct MarzeMap {
    /// All boxes, by their ids.
    OrderedMap<int, MarzeBoxInfo> Boxs;
    /// Everything gained so far.
    Resource Reward;
    /// The state of each team by its index.
    std::array<GroupAttrubute, kMarzeTeams> groupAttrs{};
    /// The box on which the teams stand.
    int CurBoxId = 0;
    int Morale = 0;
    /// The active buffs in the order of their arrival.
    std::vector<MarzeBuff> Buffs;
    /// How often a team has been revived.
    int ReviveCount = 0;
    /// The boxes on which the teams may walk. It only grows.
    std::set<int> canPassBoxs;

    /// The boxes in reach are passable at once.
    explicit MarzeMap(const pb::MsgMarzeMapInfo& record);

    /// Tells whether a box is explored, or lies next to one that is explored and complete. All others lie in the fog.
    bool IsInReach(const MarzeBoxInfo& box) const;
    /// Tells whether the teams may enter a box: it has no door, or all boxes that open its first door are explored and
    /// complete.
    bool DoorEventComplete(const MarzeBoxInfo& box) const;
    /// Makes the neighbours of a complete box passable, and returns those that weren't passable before.
    std::vector<int> OpenNeighbours(const MarzeBoxInfo& box);
    void SetGroupAttribute(const pb::MsgMarzeGroupAttributeInfo& record);
};

} // namespace game
