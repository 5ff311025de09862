#pragma once
#include "missions/model/PlacedMissions.h"
#include "net/Dispatcher.h"

/// The requests of the chapter map and of the modes around it. None of them checks anything: the pages do that first.
///
/// In each request for a fight, `groupId` is the team, and `index` and `position` are those of the borrowed assist
/// card, or both -1. The answer only notes the way back; the fight begins with a push of its own. An answer does not
/// name its request, so it is taken to be about the latest request of its kind.
namespace game {

/// What a dispatcher keeps of its latest request for a fight.
struct RequestedFight {
    int missionId = 0, groupId = 0;
};

class SandTableDataDispatcher final : public Dispatcher<SandTableDataDispatcher> {
public:
    void Regist() override;

    void SendEnterFightSandTable(int groupId, int missionId, int index, int position);
    /// `star` is one of the area's thresholds.
    static void SendReceiveSandTableStarReward(int areaId, int star);

private:
    void RecevEnterFightSandTable() const;

    RequestedFight fight_;
};

class DailyMissionRequestDispatcher final : public Dispatcher<DailyMissionRequestDispatcher> {
public:
    void Regist() override;

    /// Pages call DailyDungeonManager::SendEnterFightDailyMission instead.
    void ReqEnterFightDailyMission(int groupId, int missionId, int type, int index, int position);

private:
    RequestedFight fight_;
    int type_ = 0;
};

class ExpMissionDispatcher final : public Dispatcher<ExpMissionDispatcher> {
public:
    void Regist() override;

    void SendEnterFightExpMission(int groupId, int missionId, int index, int position);

private:
    RequestedFight fight_;
};

class LineDungeonRequestDispatcher final : public Dispatcher<LineDungeonRequestDispatcher> {
public:
    void Regist() override;

    void sendEnterLineMission(int groupId, int missionId, int index, int position);
    // The answers of both open the reward window.
    void sendSweepLineMission(int missionId);
    void sendRecvLineTaskReward(int taskId);

private:
    void RecevEnterFightLineMission() const;
    void RecevSweepLineDungeon() const;
    void RecevReceiveLineTaskReward() const;

    RequestedFight fight_;
    int sweepMissionId_ = 0, taskId_ = 0;
};

class EventMissionRequestDispatcher final : public Dispatcher<EventMissionRequestDispatcher> {
public:
    void Regist() override;

    void ReqEnterFightEventMission(int groupId, const EventMission& mission, int index, int position);

private:
    void RecevEnterFightEventMission() const;

    EventMission mission_;
};

class HideMissionRequestDispatcher final : public Dispatcher<HideMissionRequestDispatcher> {
public:
    void Regist() override;

    void SendEnterFightHideMission(const HideMission& mission, int groupId, int index, int position);

private:
    void RecevEnterFightHideMission() const;

    HideMission mission_;
};

class ExploreEventRequestDispatcher final : public Dispatcher<ExploreEventRequestDispatcher> {
public:
    void Regist() override;

    static void ReqEnterExploreEventMission(int id, int groupId, int index, int position);
    /// The reward and the removal of the event come as pushes.
    static void ReqReceiveExploreEventReward(int id);
};

class StoryRequestDispatcher final : public Dispatcher<StoryRequestDispatcher> {
public:
    void Regist() override;

    /// Reports that an unread story has been played. The answer opens the reward window if the story has a reward.
    void sendReadStory(int storyId);

private:
    void RecevReadStory() const;

    int storyId_ = 0;
};

class WorldBossReqDispatcher final : public Dispatcher<WorldBossReqDispatcher> {
public:
    void Regist() override;

    /// Fetches the best players for the portrait page.
    static void SendRankLith();
    /// Fetches the ranking.
    static void SendFlushBossRank();
    static void SendEnterWorldBoss(int groupId, int index, int position);
};

} // namespace game
