/*
 * Places the marker of one explore event on the map and acts on a tap according to the type of the
 * event. Init must come before a tap, because Explore reads the row that it stores. A fight goes
 * through the entry page and a drama through the story player, and both report to the server in a
 * later callback, while a reward is requested at once.
 */
#include "missions/map/Com_ExploreEvent.h"

#include "framework/objects/Util.h"
#include "missions/model/LoadStoryData.h"
#include "missions/model/MissionDispatchers.h"
#include "net/login/LoginDataManager.h"
#include "player/model/PlayerDataDispatcher.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"

namespace game {

ENGINE_COMPONENT(Com_ExploreEvent);

void Com_ExploreEvent::Init(const ExploreEventCSVDataInfo* event) {
    event_ = event;
    Owner().SetName(fmt::format("Explore{}", event->EventId));
    Owner().SetLocalPosition(event->MapPosition());
    Util::SetSprite(Img_Icon, event->BundleImg, event->Img);
}

void Com_ExploreEvent::OnCreate() {
    Tap(Owner(), kPlain, [this] { Explore(); });
}

void Com_ExploreEvent::Explore() const {
    // The callbacks below capture this copy of the id and not the marker, so they don't depend on
    // it still being there.
    const int id = event_->EventId;
    switch (event_->EventType) {
        case pb::EXPLORE_EVENT_MISSION:
            return FightEntry{.fight =
                                  [id](int team) {
                                      // A team that fails the check sends no request.
                                      if (!GroupManager::Instance().CheckEnterBattle(team, {})) return;
                                      const auto [index, position] = ChosenAssist();
                                      ExploreEventRequestDispatcher::ReqEnterExploreEventMission(id, team, index,
                                                                                                 position);
                                  }}
                .Open();
        case pb::EXPLORE_EVENT_DRAMA:
            return LoadStoryData::Instance().PlayStory(event_->Drama, [id](bool) {
                LoginDataManager::Instance().WhenLetIn(
                    [id] { PlayerDataDispatcher::Instance().SendCompleteDrama(pb::BIG_TASK_EXPLORE_EVENT, id); });
            });
        case pb::EXPLORE_EVENT_REWARD:
            return ExploreEventRequestDispatcher::ReqReceiveExploreEventReward(id);
    }
}

} // namespace game
