#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/base/DataModel.h"
#include "framework/util/Freshness.h"
#include "proto/float_island.pb.h"
#include "tables/Protocol.h"

namespace game {

/// The Level column of an island. The first three are ordinary islands, which hold stations.
enum class FloatIslandType { HIGHT = 1, MIDIUM, LOW, SAFETYZONE, BORN };
/// The Type column of a task.
enum class FloatIslandTaskType { DAILY = 1, ACHIEVEMENT };

/// The float island: a map on which players take stations on islands, earn points there and challenge each other.
///
/// Pointers and references that the queries return are valid until the next message. Events go to EventManager and have
/// no payload unless one is named. Health is counted in ten-thousandths.
class FloatIslandManager final : public DataModel<FloatIslandManager> {
public:
    static constexpr int FullHpPercent = 10000;
    /// The payload of the events about one station.
    struct PlayerOnIsland {
        int fiId = 0;
        std::int64_t playerId = 0;
    };
    struct Ranking {
        /// The players, the best first. Empty until the server has sent them.
        std::optional<std::vector<pb::MsgFIPlayer>> players;
        /// The own place, from 0; -1 for not ranked.
        int mineRank = -1;
    };

    // --- The mode. Events: FLOATISLAND_FIGHT_INIT, FLOATISLAND_FIGHT_OPEN, FLOATISLAND_FIGHT_CLOSE -------------------
    /// Whether players can fly to the islands. It is false until the server has told otherwise.
    bool IsFIOpen() const { return open_; }
    /// The moment at which the mode closes or, while it is closed, the moment at which it opens.
    std::int64_t SwitchTime() const { return switchTime_; }

    // --- The map. It is emptied by those three events and by the answer to ReqInOrOutFloatIsland ---------------------
    /// Events: FLOATISLAND_FIGHT_INITMAP for all, FLOATISLAND_FIGHT_FLOATISLAND_STATUS with the id (int) of one,
    /// FLOATISLAND_FIGHT_FLOATISLAND_PLAYERENTER and ..._REMOVEPLAYER with a PlayerOnIsland.
    const std::vector<pb::MsgFIInfo>& FloatIslands() const { return map_.islands; }
    const pb::MsgFIInfo* GetFloatIsland(int fiId) const;
    /// Lists the stations in the server's order. An unknown island has none.
    std::vector<pb::MsgFIStation> GetFloatIslandStations(int fiId) const;
    const pb::MsgFIStation* GetFloatIslandStation(int fiId, std::int64_t playerId) const;
    /// The moment at which the multipliers of the islands change next. Event: FLOATISLAND_FIGHT_NEXTFLUSHTIME.
    std::int64_t NextFlushTime() const { return map_.nextFlushTime; }
    /// The island on which the player stands; 0 for none. Events: FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND, after a
    /// fight followed by FLOATISLAND_FIGHT_OVER with whether it was won (bool); and ..._WITH_STATION with the id (int)
    /// when the own station has arrived.
    int MyFiId() const { return map_.myFiId; }
    int MyHpPercent() const { return map_.myHp; }
    /// Set by the pages: the island to which the own boat should fly, and the one whose page is open. 0 is none.
    int CurTargetFiId = 0, CurOpenFiId = 0;
    /// Whether the countdown after a defeat is running.
    bool IsReborning() const { return map_.reborning; }
    /// Posts FLOATISLAND_FIGHT_REBORN, also when nothing changes.
    void SetReborning(bool reborning);

    // --- Rankings, emptied with the map. Event: FLOATISLAND_FIGHT_RANK_RES with the pb::ResFIRanks -------------------
    const Ranking& GetRanking(pb::FIRankType type) const;
    /// Whether a ranking has to be asked for again.
    bool IsRankingOld(pb::FIRankType type) const { return map_.ranksFresh.IsOld(type); }
    int MineScore() const { return map_.mineScore; }

    // --- Tasks -------------------------------------------------------------------------------------------------------
    /// Each has a row in the table. Events: FLOATISLAND_ADD_TASK, FLOATISLAND_CHANGE_TASK, FLOATISLAND_REMOVE_TASK, and
    /// FLOATISLAND_RECEIVE_TASK_REWARD with the task's id (int).
    const std::vector<pb::MsgFITask>& Tasks() const { return tasks_; }
    /// Whether a reward can be claimed.
    bool HasTaskComplete(FloatIslandTaskType type) const;
    bool HasTaskComplete() const;

    // --- Rules -------------------------------------------------------------------------------------------------------
    /// A value of FloatIslandType; -1 for an island without a row.
    static int GetFloatIslandLevelByFiId(int fiId);
    static bool IsBornByFiId(int fiId) { return IsBornByLevel(GetFloatIslandLevelByFiId(fiId)); }
    static bool IsBornByLevel(int level) { return level == static_cast<int>(FloatIslandType::BORN); }
    static bool IsSafetyZoneByLevel(int level) { return level == static_cast<int>(FloatIslandType::SAFETYZONE); }
    static bool IsIslandByLevel(int level) { return !IsBornByLevel(level) && !IsSafetyZoneByLevel(level); }
    /// The name, or the text for a player without a guild.
    static std::string CheckShowGuildName(const std::string& guildName);
    /// The health of a station now. It sinks each second from `enterTime` on (never when that is 0), down to a floor.
    static int CalcHpWPercent(int hpAtEntry, std::int64_t enterTime);

    // --- Messages ----------------------------------------------------------------------------------------------------
    /// Takes the name of an answer's result, shows a failure, and returns whether it is one. A full island and a player
    /// who has left post FLOATISLAND_FIGHT_REFRESHUI_INFO; a missing team opens the arena's team page.
    static bool HandleResult(std::string_view result);
    /// Empties the map and the rankings.
    void ResetRunning();
    void S2CNotifyFIInit(const pb::S2CNotifyFIInit& init);
    void S2CNotifyFISystemChange(const pb::S2CNotifyFISystemChange& change);
    void S2CNotifyFIStations(const pb::S2CNotifyFIStations& map);
    void S2CNotifFIStatus(const pb::S2CNotifFIStatus& change);
    void ResEnterFI(const pb::ResEnterFI& answer);
    void S2CNotifyEnterFI(const pb::S2CNotifyEnterFI& fought);
    void S2CNotifyPlayerEnterFI(const pb::S2CNotifyPlayerEnterFI& entered);
    void S2CNotifyFIRemovePlayer(const pb::S2CNotifyFIRemovePlayer& removed);
    void ResFIChanlengeView(const pb::ResFIChanlengeView& answer);
    void ResFIRanks(const pb::ResFIRanks& answer);
    void S2CNotifyAddFITask(const pb::S2CNotifyAddFITask& added);
    void S2CNotifyFITaskChange(const pb::S2CNotifyFITaskChange& change);
    void S2CNotifyRemoveFITask(const pb::S2CNotifyRemoveFITask& removed);
    void ResReceiveFITaskReward(const pb::ResReceiveFITaskReward& answer);

private:
    struct Map {
        std::vector<pb::MsgFIInfo> islands;
        std::int64_t nextFlushTime = 0;
        int myFiId = 0, myHp = FullHpPercent, mineScore = 0;
        bool reborning = false;
        Ranking localRanking, allRanking;
        Freshness ranksFresh{10 * MiscUtil::MILLIS_PER_SECOND};
    };

    pb::MsgFIInfo* FindIsland(int fiId);
    void MoveSelf(int fiId, int hp);
    void PutTasks(const google::protobuf::RepeatedPtrField<pb::MsgFITask>& tasks);

    bool initialised_ = false, open_ = false;
    std::int64_t switchTime_ = 0;
    std::vector<pb::MsgFITask> tasks_;
    Map map_;
};

} // namespace game
