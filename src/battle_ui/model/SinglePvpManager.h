#pragma once
#include <array>
#include <deque>
#include <map>

#include "framework/base/DataModel.h"
#include "framework/util/Freshness.h"
#include "proto/arena.pb.h"
#include "proto/arena_lineup.pb.h"
#include "proto/battle.pb.h"
#include "tables/Protocol.h"

namespace game {

class Card;

/// The arena: the player's line-up and its power, the season, the opponents, the records and the rankings.
///
/// Posts on the scene bus:
///  - "SINGLE_PVP_INFO_UPDATE": the challenge counts, the score or the season have changed.
///  - "SINGLE_PVP_BUY_SUCCESS": challenges were bought.
///  - "SINGLE_PVP_JIAOZHAN_PLAYER_RES": the opponents were replaced.
///  - "SINGLE_PVP_JIAOZHAN_PLAYER": the records were fetched.
///  - "SINGLE_PVP_RANK_RES": a ranking was fetched. The payload is its pb::BCRankType.
///  - "SINGLE_PVP_LINE_CARD_UPDATE", "SINGLE_PVP_ROLE_UPDATE": a slot or the leader of the line-up was set.
class SinglePvpManager final : public DataModel<SinglePvpManager> {
public:
    static constexpr int kLanes = 3, kSlots = 6;
    /// The uids of the cards in a lane. An empty slot has 0.
    using Lane = std::array<std::int64_t, kSlots>;
    using Players = std::vector<pb::MsgBCPlayer>;

    /// The uid of the line-up's leader, or 0.
    std::int64_t RoleId = 0;
    std::array<Lane, kLanes> GroupLines{};
    /// Season, rank, score, and the challenges left and bought. All are 0 until the server has sent them.
    pb::S2CNotifyBCInit BCInfo;
    /// The opponents on offer. Empty until they have been fetched.
    Players JiaoZhanPlayers;
    /// Called whenever the opponents are to be shown. Asks for others, unless there are some that were fetched or shown
    /// within the last 5 minutes.
    void AskForRivals();
    /// The past fights, newest first. None until they have been fetched.
    std::optional<Players> Record;
    /// The last fight that the server has computed: of the arena, a fort or the floating island.
    std::optional<pb::S2CNotifySinglePvpBattle> BattleInfo;

    // --- The line-up -------------------------------------------------------------------------------------------------
    int CardCount() const;
    /// The player's normal cards that are not in the line-up.
    std::vector<std::shared_ptr<Card>> GetCanSelectCard() const;
    /// Works out the power anew. The pages call it when they fill themselves, since the cards may have grown.
    void RefreshPower();
    /// The power of a card in the line-up as of the last refresh, or 0.
    int CardPower(std::int64_t uid) const;
    /// The power of all its cards as of the last refresh. The leader's own power is not part of it.
    int CalculateTotalPower() const;

    // --- The rankings ------------------------------------------------------------------------------------------------
    void ReqBCRankList(pb::BCRankType rankType);
    bool IsRankingOld(pb::BCRankType rankType) const { return ranksFresh_.IsOld(rankType); }
    /// Returns none until that ranking has been fetched.
    std::optional<Players> GetPlayersByRankType(pb::BCRankType rankType) const;
    /// Returns the power to show in a ranking: the line-up's for the player, and the highest seen so far for anyone
    /// else.
    int BCRankPower(const pb::MsgBCPlayer& player) const;
    void UpdateScore(int score) { BCInfo.set_score(score); }

    // --- Called by the dispatcher ------------------------------------------------------------------------------------
    void S2CNotifyBCInit(const pb::S2CNotifyBCInit& push);
    void S2CNotifyBCRecordAdd(const pb::S2CNotifyBCRecordAdd& push);
    void S2CNotifyBCChange(const pb::S2CNotifyBCChange& push);
    void S2CNotifyBCSeasonChange(const pb::S2CNotifyBCSeasonChange& push);
    void ResBCBuyFightPlayers(const pb::ResBCBuyFightPlayers& answer);
    void ResBCRankList(const pb::ResBCRankList& answer);
    void ResBCFightRecords(const pb::ResBCFightRecords& answer);
    void S2CNotifySinglePvpGroupInit(const pb::S2CNotifySinglePvpGroupInit& push);
    void ResSetSinglePvpGroupLine(const pb::ResSetSinglePvpGroupLine& answer);
    void ResSetSinglePvpRole(const pb::ResSetSinglePvpRole& answer);
    void S2CNotifySinglePvpBattle(const pb::S2CNotifySinglePvpBattle& push);

private:
    /// A card that the player has released leaves its slot empty, though the server doesn't say so.
    std::vector<std::shared_ptr<Card>> PlacedCards() const;
    /// Called when the ladder has changed or may have.
    void ExpireLists();

    Freshness rivalsFresh_{5 * MiscUtil::MILLIS_PER_MINUTE}, ranksFresh_{2 * MiscUtil::MILLIS_PER_MINUTE};
    std::map<std::int64_t, int> cardPowers_;
    std::map<pb::BCRankType, Players> rankings_;
    /// An answer doesn't name its ranking, so these are the ones asked for and not yet answered, oldest first.
    std::deque<pb::BCRankType> askedRankings_;
    std::map<std::int64_t, int> playerMaxPower_;
};

} // namespace game
