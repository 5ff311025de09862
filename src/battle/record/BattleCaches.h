#pragma once
#include <map>

#include "framework/base/DataModel.h"
#include "framework/base/Port.h"
#include "framework/base/Singleton.h"
#include "tables/rewards/Resource.h"

/// What is kept around a fight, for the pages that come after it.
namespace game {

class IGroup;
struct StageCSVDataInfo;

struct PlayerCache {
    int oldLv = 0, oldExp = 0;
};
struct CardCache {
    std::int64_t uid = 0;
    int oldLv = 0, oldExp = 0;
};

/// Return levels and experience as they are now, or none for a card that the player doesn't own. Set by the models of
/// the player and of the cards.
inline Port<PlayerCache()> playerProgress;
inline Port<std::optional<CardCache>(std::int64_t uid)> cardProgress;

/// Levels and experience from before the fight, so that its result can show what was gained.
class BattleCacheManager final : public Singleton<BattleCacheManager> {
public:
    /// Notes those of the player, and of his own cards in the fight that the blackboard holds.
    void DoCache();
    const PlayerCache& GetPlayer() const { return player_; }
    const CardCache* GetCards(std::int64_t uid) const;

private:
    PlayerCache player_;
    std::map<std::int64_t, CardCache> cards_;
};

/// What was chosen on the page of the team, so that the fight can be asked for again.
class BattleGlobalCacheManager final : public DataModel<BattleGlobalCacheManager> {
public:
    /// The mission, by its kind and id, or 0 for a fight without one. Its record changes with the fight, so whoever
    /// needs that asks DungeonManager::LastFought.
    pb::DungeonType DungeonType{};
    int MissionId = 0;
    /// Which of the saved teams of that kind is used.
    int SmallType = 0;
    std::shared_ptr<const IGroup> group;
    std::function<void(int)> FightAction;
    const StageCSVDataInfo* StageConf = nullptr;
};

/// What the player wants of a run of repeated fights.
struct ContinuousFightData {
    enum class SelectType { SelectOverPhysical, SelectCount };

    int ChallengeCount = 0;
    bool IsUseAllStrength = false; // until the stamina is gone
    bool UseStone = false;         // and then buy more with stones
    SelectType curSelect = SelectType::SelectOverPhysical;
};

/// What such a run has come to so far.
struct BattleResultAwardData {
    int mFightCount = 0, UsePhysicalStoneCount = 0;
    Resource allReward;
};

} // namespace game
