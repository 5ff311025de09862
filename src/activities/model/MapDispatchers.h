#pragma once
#include "net/Dispatcher.h"
#include "proto/activity_boss.pb.h"
#include "proto/activity_sand_table.pb.h"
#include "proto/activity_trial.pb.h"
#include "proto/activity_trial2.pb.h"

/// The messages of the list of activities and of the event maps. No request checks anything, and the managers name the
/// events that follow.
namespace game {

class ActivityDispatcher final : public Dispatcher<ActivityDispatcher> {
public:
    void Regist() override;
};

/// The base of the dispatchers that enter a fight on an event map.
template <class T, class Request>
class MapFightDispatcher : public Dispatcher<T> {
public:
    /// `index` and `position` name the assist card and its place in the team, -1 each for none. A successful answer
    /// notes the team and where to come back to; the fight itself begins with a push.
    void SendEnterFight(int groupId, int missionId, int index, int position) {
        groupId_ = groupId;
        missionId_ = missionId;
        Dispatcher<T>::template Send<Request>([&](Request& m) {
            m.set_mission_id(missionId);
            m.set_group_id(groupId);
            m.set_index(index);
            m.set_position(position);
        });
    }

protected:
    /// The dispatcher remembers these from its last request, since the answer repeats neither.
    int groupId_ = 0, missionId_ = 0;
};

class ActivitySandTableDispatcher final
    : public MapFightDispatcher<ActivitySandTableDispatcher, pb::ReqEnterActivitySand> {
public:
    void Regist() override;
    /// `star` is the threshold, not its position.
    void SendReceiveActivitySandStarReward(int areaId, int star);

private:
    void OnEntered(const pb::ResEnterActivitySand& answer);
};

/// The base of the dispatchers of both trials; `Kind` lists what differs. Their change pushes post
/// NOTICE_ACTIVITY_TRIAL_STAR_CHANGE and NOTICE_ACTIVITY_TRIAL_STATUS_CHANGE, with TRIAL2 for the second trial.
template <class T, class Request>
class TrialDispatcher : public MapFightDispatcher<T, Request> {
protected:
    template <class Kind>
    void RegistTrial();
};

class ActivityTrialDispatcher final : public TrialDispatcher<ActivityTrialDispatcher, pb::ReqEnterActivityTrial> {
public:
    void Regist() override;
};

class ActivityTrial2Dispatcher final : public TrialDispatcher<ActivityTrial2Dispatcher, pb::ReqEnterActivityTrial2> {
public:
    void Regist() override;
};

class ActivityBossDispatcher final : public MapFightDispatcher<ActivityBossDispatcher, pb::ReqEnterActivityBoss> {
public:
    void Regist() override;

private:
    void OnEntered();
};

} // namespace game
