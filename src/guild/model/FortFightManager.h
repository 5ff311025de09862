#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "framework/base/DataModel.h"
#include "framework/util/Freshness.h"
#include "proto/fort.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The fort fight: a map of forts in which players take stations and challenge each other.
///
/// Pointers and references that the queries return are valid until the next message. Events go to EventManager and have
/// no payload unless one is named.
class FortFightManager final : public DataModel<FortFightManager> {
public:
    using Stations = std::vector<pb::MsgStation>;
    /// The payload of the events about stations.
    struct FortPage {
        int fortId = 0, page = 0;
    };

    /// Whether the mode is open, when it closes, the forts, and the player's own fort (0 for none). It is empty, and so
    /// closed, until the server has sent it. Events: FORT_FIGHT_FORT_UPDATE, FORT_FIGHT_CLOSE, FORT_FIGHT_ENTER_FORT.
    const pb::S2CNotifyFortInit& FortInitInfo() const { return state_; }
    bool IsOpen() const { return state_.open(); }
    /// Returns null for a fort that is not listed.
    const pb::MsgFortInfo* GetFort(int fortId) const;

    /// Returns null for a page that was never fetched. Events: FORT_FIGHT_STATION_OPEN for the answer to ReqStations,
    /// FORT_FIGHT_STATION_RES for the answer to ReqSlipStations; both with a FortPage.
    const Stations* GetFortStationsByFortIDAndPage(int fortId, int page) const;
    /// The number of pages of a fort; 0 until one was fetched.
    int GetMaxPage(int fortId) const;
    /// Set by the station whose player is being looked at. FORT_FIGHT_PLAYER_INFO then brings a pb::MsgFortChangeView.
    pb::MsgStation CurrQueryStation;

    /// The rankings; none until they were fetched. Event: FORT_FIGHT_RANK_RES with the pb::ResFortRanks.
    const std::optional<std::vector<pb::MsgFortPlayer>>& PlayerList() const { return players_; }
    const std::optional<std::vector<pb::MsgFortGuild>>& GuildList() const { return guilds_; }
    /// Whether a ranking has to be asked for again. A fight, a new season and a new connection make both old.
    bool IsRankingOld(pb::FortRankType type) const { return ranksFresh_.IsOld(type); }
    /// The own places, from 0; -1 for not ranked.
    int PlayerRank() const { return playerRank_; }
    int GuildRank() const { return guildRank_; }
    /// The player's fights; none until they were fetched. Event: FORT_FIGHT_RECORD_RES.
    const std::optional<std::vector<pb::MsgBCPlayer>>& Records() const { return records_; }

    // --- Messages ----------------------------------------------------------------------------------------------------
    void S2CNotifyFortInit(const pb::S2CNotifyFortInit& init);
    void S2CNotifyFortSystemChange(const pb::S2CNotifyFortSystemChange& change);
    void S2CNotifyFortChange(const pb::S2CNotifyFortChange& change);
    void EnterFort(int fortId);
    void ResStations(const pb::ResStations& answer);
    void ResSlipStations(const pb::ResSlipStations& answer);
    void ResFortRanks(const pb::ResFortRanks& answer);
    void ResFortFightRecords(const pb::ResFortFightRecords& answer);
    void S2CNotifyFortRecordAdd(const pb::S2CNotifyFortRecordAdd& added);

private:
    void SetForts(const google::protobuf::RepeatedPtrField<pb::MsgFortInfo>& forts);
    /// Returns false for a fort that the server has never listed.
    bool StorePage(const auto& answer);

    pb::S2CNotifyFortInit state_;
    /// The stations by fort, then by page. Every fort that was ever listed has an entry.
    std::map<int, std::map<int, Stations>> stations_;
    std::map<int, int> maxPages_;
    std::optional<std::vector<pb::MsgFortPlayer>> players_;
    std::optional<std::vector<pb::MsgFortGuild>> guilds_;
    int playerRank_ = -1, guildRank_ = -1;
    Freshness ranksFresh_{5 * MiscUtil::MILLIS_PER_MINUTE};
    std::optional<std::vector<pb::MsgBCPlayer>> records_;
};

} // namespace game
