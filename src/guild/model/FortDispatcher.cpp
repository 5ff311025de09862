/*
 * Connects the messages of the fort fight with FortFightManager. Regist gives each push and answer
 * its handler, and the request methods fill a message and send it without waiting. What a request
 * brings is seen later in the manager's state or in an event.
 */
#include "guild/model/FortDispatcher.h"

#include "framework/base/AtStart.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/model/FortFightManager.h"

namespace game {
namespace {
const AtStart kJoinFort([] { FortDispatcher::Join(DispatcherOrder::Fort); });
} // namespace

void FortDispatcher::Regist() {
    const auto byName = ResultTexts::ByName();
    // The lambda is generic because the push and the answer are different types that both carry a
    // fort_id. Either way the player ends up in EnterFort.
    const auto enter = [](const auto& m) { FortFightManager::Instance().EnterFort(m.fort_id()); };
    // The line-up is handed to listeners in the event and not stored, so a page must be listening
    // when the answer arrives.
    const auto showView = [](const pb::ResFortChanlengeView& m) {
        EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_PLAYER_INFO, m.view());
    };
    Push<pb::S2CNotifyFortInit>(&FortFightManager::S2CNotifyFortInit);
    Push<pb::S2CNotifyFortSystemChange>(&FortFightManager::S2CNotifyFortSystemChange);
    Push<pb::S2CNotifyFortChange>(&FortFightManager::S2CNotifyFortChange);
    Push<pb::S2CNotifyFortRecordAdd>(&FortFightManager::S2CNotifyFortRecordAdd);
    Push<pb::S2CNotifyEnterFort>(enter);
    Answer<pb::ResStations>(&FortFightManager::ResStations, byName);
    Answer<pb::ResEnterFort>(enter, byName);
    Answer<pb::ResSlipStations>(&FortFightManager::ResSlipStations, byName);
    Answer<pb::ResFortRanks>(&FortFightManager::ResFortRanks, byName);
    Answer<pb::ResFortChanlengeView>(showView, byName);
    Answer<pb::ResFortFightRecords>(&FortFightManager::ResFortFightRecords, byName);
    Answer<pb::ResFortFight>(byName);
}

// Its answer also renews the fort's guild and posts FORT_FIGHT_STATION_OPEN, while the answer to
// ReqSlipStations posts FORT_FIGHT_STATION_RES.
void FortDispatcher::ReqStations(int fortId) {
    Send<pb::ReqStations>([&](auto& m) { m.set_fort_id(fortId); });
}

void FortDispatcher::ReqSlipStations(int fortId, int page) {
    Send<pb::ReqSlipStations>([&](auto& m) {
        m.set_fort_id(fortId);
        m.set_page(page);
    });
}

void FortDispatcher::ReqEnterFort(int fortId) {
    Send<pb::ReqEnterFort>([&](auto& m) { m.set_fort_id(fortId); });
}

void FortDispatcher::ReqFortChanlengeView(int fortId, std::int64_t playerId) {
    Send<pb::ReqFortChanlengeView>([&](auto& m) {
        m.set_fort_id(fortId);
        m.set_player_id(playerId);
    });
}

void FortDispatcher::ReqFortFight(int fortId, std::int64_t playerId) {
    Send<pb::ReqFortFight>([&](auto& m) {
        m.set_fort_id(fortId);
        m.set_player_id(playerId);
    });
}

void FortDispatcher::ReqFortRanks(pb::FortRankType type) {
    Send<pb::ReqFortRanks>([&](auto& m) { m.set_type(type); });
}

// Until this has been answered, the manager ignores pushes of single new records.
void FortDispatcher::ReqFortFightRecords() { Send<pb::ReqFortFightRecords>(); }

} // namespace game
