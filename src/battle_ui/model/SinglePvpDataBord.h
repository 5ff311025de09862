#pragma once
#include <array>
#include <map>

#include "battle/BattleTypes.h"
#include "framework/base/Singleton.h"
#include "proto/battle.pb.h"
#include "tables/Protocol.h"

namespace game {

struct SceneResCSVDataInfo;
struct StageCSVDataInfo;

/// The arena fight that is being replayed. The server has computed it: for each turn and lane it names the fighter, the
/// card that waits behind it, and the fighter's health. The player's camp is the attacker. Cards are named by their
/// table ids, 0 is no card, and turns count from 0.
class SinglePvpDataBord final : public Singleton<SinglePvpDataBord> {
public:
    static constexpr int kLanes = 3;
    /// The effect of a strike and its animations.
    static constexpr std::string_view AttackBundle = "effect/card/card0043.bundle", AttackAsset = "Eff_0043_Prefab";
    static constexpr std::string_view HitBundle = AttackBundle, HitAsset = AttackAsset;
    static constexpr std::string_view AttackAniName = "Hit03", HitAniName = "Hit01";

    template <class T>
    using ByLane = std::array<T, kLanes>;
    /// The cards of each lane in the order of its queue.
    using Formation = ByLane<std::vector<pb::MsgSFUnitInfo>>;
    /// The fighter and the waiting card of each lane that a turn lists.
    using Pairs = std::map<int, std::array<int, 2>>;

    Formation SelfData, EnemyData;
    /// The stage and its scenery. Null outside a replay, and when the tables lack them.
    const StageCSVDataInfo* CurSceneConfig = nullptr;
    const SceneResCSVDataInfo* SceneRes = nullptr;
    /// The whole message. None outside a replay.
    std::optional<pb::S2CNotifySinglePvpBattle> Balance;

    /// Takes a fight. Lanes and positions that don't exist are logged and left out.
    void ParseServerData(const pb::S2CNotifySinglePvpBattle& message);
    /// Ends the replay: there are no turns afterwards. The formations stay.
    void Release();

    const Formation& FormationOf(eCamp camp) const { return camp == eCamp::Player ? SelfData : EnemyData; }
    /// Returns null when the lane has no such card.
    const pb::MsgSFUnitInfo* GetCardInfoByCardID(eCamp camp, int lineIndex, int cardId) const;
    /// How many cards stand on the stage at the start: up to two in each lane.
    int GetInitFightCardCountByCamp(eCamp camp) const;
    int InitFightCardCount() const;

    // A turn that doesn't exist gives empty lists and zeros.
    int TurnCount() const { return Balance ? Balance->turn_size() : 0; }
    std::vector<int> GetTurnDeadCard(eCamp camp, int turn) const;
    Pairs GetTurnFightCard(eCamp camp, int turn) const;
    /// The health of each fighter after the turn's strike, where 10000 is full.
    ByLane<int> GetCurrTurnFightCardHp(eCamp camp, int turn) const;
    /// The card that joins each lane between the turn before and this one.
    ByLane<int> GetChangeCard(eCamp camp, int turn) const;

private:
    const pb::MsgSFightTurnFormation& TurnOf(eCamp camp, int turn) const;
};

} // namespace game
