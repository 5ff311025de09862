/*
 * Binds the server messages of the activity list, the sand table, both trials and the bosses to
 * their managers. Each Regist pairs a message type with a handler. For fights, SendEnterFight in
 * the base class first stores the team and mission ids, and the handler of the answer reads them
 * back to note the team and the place to return to. The two trials share one registration
 * template, which a traits struct fills in.
 */
#include "activities/model/MapDispatchers.h"

#include "activities/model/ActivityBossManger.h"
#include "activities/model/ActivityManager.h"
#include "activities/model/ActivityModule.h"
#include "activities/model/ActivitySandTableManager.h"
#include "activities/model/ActivityTrial2Manager.h"
#include "activities/model/ActivityTrialManager.h"
#include "common/model/Guards.h"
#include "common/model/ModelManager.h"
#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "roles/model/GroupManager.h"
#include "tables/fights/Stage.h"

namespace game {
namespace {

// Each dispatcher joins under its own DispatcherOrder value, so a further dispatcher in this file
// needs its own line here.
const AtStart kJoinEventMaps([] {
    ActivityDispatcher::Join(DispatcherOrder::Activity);
    ActivitySandTableDispatcher::Join(DispatcherOrder::ActivitySandTable);
    ActivityTrialDispatcher::Join(DispatcherOrder::ActivityTrial);
    ActivityTrial2Dispatcher::Join(DispatcherOrder::ActivityTrial2);
    ActivityBossDispatcher::Join(DispatcherOrder::ActivityBoss);
});

// Serves as `Kind` in RegistTrial and exists only at compile time. The template relies on the
// shape of these messages: Info has a list of trials, Opened a list of missions, and each of the
// two change messages a single mission.
struct FirstTrial {
    using Manager = ActivityTrialManager;
    using Info = pb::S2CNotifyActivityTrialInfo;
    using Opened = pb::S2CNotifyActivityTrialMissionOpen;
    using Entered = pb::ResEnterActivityTrial;
    using StarChange = pb::S2CNotifyActivityTrialMissionStarChange;
    using StatusChange = pb::S2CNotifyActivityTrialMissionChange;
    // NoteExtraFight stores this value as FightSource, while kDungeon selects the place where the
    // team is kept.
    static constexpr auto kFightSource = pb::ACTIVITY_SANDTABLE;
    static constexpr auto kDungeon = pb::DUNGEON_ACTIVITY_TRIAL;
    static constexpr auto kStarEvent = SharedEventMsg::NOTICE_ACTIVITY_TRIAL_STAR_CHANGE;
    static constexpr auto kStatusEvent = SharedEventMsg::NOTICE_ACTIVITY_TRIAL_STATUS_CHANGE;
};

// Must offer the same names as FirstTrial, since RegistTrial reads both structs alike.
struct SecondTrial {
    using Manager = ActivityTrial2Manager;
    using Info = pb::S2CNotifyActivityTrial2Info;
    using Opened = pb::S2CNotifyActivityTrial2MissionOpen;
    using Entered = pb::ResEnterActivityTrial2;
    using StarChange = pb::S2CNotifyActivityTrial2MissionStarChange;
    using StatusChange = pb::S2CNotifyActivityTrial2MissionChange;
    static constexpr auto kFightSource = pb::ACTIVITY_SANDTABLE_3;
    static constexpr auto kDungeon = pb::DUNGEON_ACTIVITY_TRIAL2;
    static constexpr auto kStarEvent = SharedEventMsg::NOTICE_ACTIVITY_TRIAL2_STAR_CHANGE;
    static constexpr auto kStatusEvent = SharedEventMsg::NOTICE_ACTIVITY_TRIAL2_STATUS_CHANGE;
};

using Refusal = std::pair<const int, std::string_view>;

/// The refusals that all four kinds of fights share, and those of one kind.
ResultTexts MapFightRefusals(std::same_as<Refusal> auto... own) {
    // The key is the result code of the answer. Code 7 is left out because its text is not shared:
    // the sand table passes its own. The trials pass nothing and get these seven entries, while
    // the bosses append 9 to 13.
    return {{1, "UI_Resource_Not_Enough"},    {2, "UI_MISSION_NOT_OPEN"},
            {3, "UI_MISSION_CONF_NOT_EXSIT"}, {4, "UI_Group_Not_Exsit"},
            {5, "UI_GROUP_CARD_CANNOT_NONE"}, {6, "ROLE_NOT_SET"},
            {8, "UI_ACTIVITY_NOT_OPEN"},      own...};
}

// The text takes the element's description as its argument. When the mission or its element has no
// row, the toast still appears, with an empty argument.
void ToastWrongElement(const ActivityMissionColumns* mission) {
    const auto* element = mission ? AtkElementCSVData::Instance().getInfoByID(mission->GetAtkEle()) : nullptr;
    Toast("UI_GROUP_CARD_PROP_ERROR", element ? std::string(element->Desc) : std::string());
}

/// The map comes back without its transition, and the team is offered again.
void NoteMapFight(pb::DungeonType dungeon, int groupId) {
    ModelManager::Instance().NeedSandTableLoading = false;
    GroupManager::SetLocalGroup(dungeon, groupId);
}

/// After a trial or a boss, the jump back to the map also names the activity.
void NoteExtraFight(pb::ModelType source, pb::DungeonType dungeon, int groupId, const auto* missionRow) {
    NoteMapFight(dungeon, groupId);
    auto& navigation = ModelManager::Instance();
    navigation.FightSource = source;
    // An id left from an earlier jump must not stay in front of the new one. Without a mission row
    // the list remains empty and names no activity.
    navigation.param.clear();
    if (missionRow) navigation.param.push_back(missionRow->ActivityId);
}

} // namespace

void ActivityDispatcher::Regist() {
    Push<pb::S2CNotifyActivityInit>(&ActivityManager::SetActivities);
    Push<pb::S2CNotifyActivityChange>(&ActivityManager::ChangeActivity);
}

void ActivitySandTableDispatcher::Regist() {
    using Manager = ActivitySandTableManager;
    // Builds a handler for a push that carries one whole mission. The manager is updated before
    // the event is posted, so that listeners read the new state. The handler keeps only a view of
    // the event name, so the text must outlive the registration.
    const auto updateAndPost = [](std::string_view event) {
        return [event](const auto& push) {
            Manager::Instance().updateActivitySandTableMission(push.mission());
            EventManager::Instance().PostNotification(event);
        };
    };
    Push<pb::S2CNotifyActivitySandtableInfo>(&Manager::SetTables);
    Push<pb::S2CNotifyActivitySandOpen>(&Manager::OpenMissions);
    // AnyAnswer is used because OnEntered has work to do for refused fights too.
    AnyAnswer<pb::ResEnterActivitySand>(&ActivitySandTableDispatcher::OnEntered,
                                        MapFightRefusals(Refusal{7, "SAND_TABLE_AREA_NOT_EXSIT"}));
    Push<pb::S2CNotifyActivitySandAreaOpen>(&Manager::OpenArea);
    Push<pb::S2CNotifyActivitySandAreaStarChange>(&Manager::SetAreaStars);
    // Codes 3 and 4 are separate results that show the player the same text.
    Answer<pb::ResReceiveActivitySandStarReward>(&Manager::ReceiveStarReward, {{1, "SAND_TABLE_STAR_NOT_COMPLETE"},
                                                                               {2, "SAND_TABLE_STAR_CONF_NOT_EXSIT"},
                                                                               {3, "SAND_TABLE_AREA_NOT_EXSIT"},
                                                                               {4, "SAND_TABLE_AREA_NOT_EXSIT"},
                                                                               {5, "SAND_TABLE_AREA_STAR_REWARED"},
                                                                               {6, "UI_BAG_NOT_ENOUGH"},
                                                                               {7, "UI_ACTIVITY_NOT_OPEN"}});
    // The star push and the status push update the mission in the same way and differ only in the
    // event they post.
    Push<pb::S2CNotifyActivitySandMissionStarChange>(
        updateAndPost(SharedEventMsg::NOTICE_ACTIVITY_SAND_MISSION_STAR_CHANGE));
    Push<pb::S2CNotifyActivitySandMissionChange>(
        updateAndPost(SharedEventMsg::NOTICE_ACTIVITY_SAND_MISSION_STATUS_CHANGE));
}

// Changes nothing locally; ReceiveStarReward acts on the answer.
void ActivitySandTableDispatcher::SendReceiveActivitySandStarReward(int areaId, int star) {
    Send<pb::ReqReceiveActivitySandStarReward>([&](auto& m) {
        m.set_area_id(areaId);
        m.set_star(star);
    });
}

// Works with the ids of the latest SendEnterFight, so it relies on the answer belonging to that
// request.
void ActivitySandTableDispatcher::OnEntered(const pb::ResEnterActivitySand& answer) {
    auto& maps = ActivitySandTableManager::Instance();
    maps.MarkFought(missionId_); // also for a refused fight
    // This result is itself a refusal, so it has to be handled before the return below.
    if (answer.result() == pb::ResEnterActivitySand::ATK_ELEMENT_NOT_MATCH)
        ToastWrongElement(ActivitySandTableMissionCSVData::Instance().getInfoByID(missionId_));
    if (answer.result() != pb::ResEnterActivitySand::SUCCESS) return;

    NoteMapFight(pb::DUNGEON_ACTIVITY_SAND, groupId_);
    // The feature to return to depends on the map of the mission's activity. If the table or the
    // map is not found, FightSource keeps its former value.
    const auto* table = maps.GetActivitySandTableOfMission(missionId_);
    if (const auto* map = table ? EventMap::OfActivity(table->ActivityId) : nullptr)
        ModelManager::Instance().FightSource = map->feature;
}

// Registers the five messages of one trial. The definition can stay in this file because both
// instantiations are in the Regist methods below. Base depends on T, hence the `template` keyword
// before its calls and `this->` before inherited members.
template <class T, class Request>
template <class Kind>
void TrialDispatcher<T, Request>::RegistTrial() {
    using Base = Dispatcher<T>;
    using Manager = typename Kind::Manager;
    using Entered = typename Kind::Entered;
    const auto updateAndPost = [](std::string_view event) {
        return [event](const auto& push) {
            Manager::Instance().UpdateMission(push.mission());
            EventManager::Instance().PostNotification(event);
        };
    };
    const auto entered = [this](const Entered& answer) {
        auto& trials = Manager::Instance();
        if (answer.result() == Entered::ATK_ELEMENT_NOT_MATCH) ToastWrongElement(trials.Row(this->missionId_));
        if (answer.result() != Entered::SUCCESS) return;
        // Only an entered fight clears the mark; a refused one returns above and leaves it set.
        trials.IsNewMission = false;
        // Row may give null here, in which case the team is still noted but no activity is named.
        NoteExtraFight(Kind::kFightSource, Kind::kDungeon, this->groupId_, trials.Row(this->missionId_));
    };
    // SetTrial replaces one activity at a time, so activities that the push does not name keep
    // their missions.
    Base::template Push<typename Kind::Info>([](const auto& push) {
        for (const auto& trial : push.trials()) Manager::Instance().SetTrial(trial);
    });
    // Neither this push nor the one above posts an event; only the two change pushes do.
    Base::template Push<typename Kind::Opened>([](const auto& push) {
        for (const auto& mission : push.mission()) Manager::Instance().OpenMission(mission);
    });
    Base::template AnyAnswer<Entered>(entered, MapFightRefusals());
    Base::template Push<typename Kind::StarChange>(updateAndPost(Kind::kStarEvent));
    Base::template Push<typename Kind::StatusChange>(updateAndPost(Kind::kStatusEvent));
}

void ActivityTrialDispatcher::Regist() { RegistTrial<FirstTrial>(); }

void ActivityTrial2Dispatcher::Regist() { RegistTrial<SecondTrial>(); }

void ActivityBossDispatcher::Regist() {
    Push<pb::S2CNotifyActivityBossInfo>(&ActivityBossManger::SetBosses);
    Push<pb::S2CNotifyActivityBossMissionOpen>(&ActivityBossManger::OpenMissions);
    // The handler takes no answer and looks at no result, unlike those registered with AnyAnswer
    // above.
    Answer<pb::ResEnterActivityBoss>(
        &ActivityBossDispatcher::OnEntered,
        MapFightRefusals(Refusal{9, "MISSION_CANNOUT_ASSIST"}, Refusal{10, "PLEASE_SELECT_CORRECT_ASSIST_CARD"},
                         Refusal{11, "PLEASE_SET_CORRECT_ASSIST_POSITION"}, Refusal{12, "TICKET_NOT_ENOUGH"},
                         Refusal{13, "CHANLENGE_COUNT_NOT_ENOUGH"}));
    Push<pb::S2CNotifyActivityBossMissionChange>(&ActivityBossManger::UpdateActivityBossMission);
}

// Without a row for the mission, the team and the source are still noted, but the jump back names
// no activity.
void ActivityBossDispatcher::OnEntered() {
    // In spite of its name, this feature stands for the bosses.
    NoteExtraFight(pb::ACTIVITY_TRIAL_MODEL_2, pb::DUNGEON_ACTIVITY_BOSS, groupId_,
                   ActivityBossMissionCSVData::Instance().getInfoByID(missionId_));
}

} // namespace game
