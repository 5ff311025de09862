/*
 * Keeps the client's copy of the fort fight: the forts, their stations page by page, the rankings
 * and the fight records. Pushes set the forts, and answers fill in the pages, rankings and
 * records. A page is stored only for a fort that has an entry in stations_, so a list of forts has
 * to come before the answers about them. Changes reach the pages as events.
 */
#include "guild/model/FortFightManager.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/KeyedList.h"
#include "framework/util/MiscUtil.h"
#include "guild/model/UnnamedValue.h"

namespace game {

const pb::MsgFortInfo* FortFightManager::GetFort(int fortId) const {
    return FindById(state_.forts(), fortId, &pb::MsgFortInfo::fort_id);
}

// Null means an unknown fort or a page not received yet. A page that S2CNotifyFortInit has emptied
// is found and has no stations.
const FortFightManager::Stations* FortFightManager::GetFortStationsByFortIDAndPage(int fortId, int page) const {
    const auto fort = stations_.find(fortId);
    if (fort == stations_.end()) return nullptr;
    const auto found = fort->second.find(page);
    return found == fort->second.end() ? nullptr : &found->second;
}

int FortFightManager::GetMaxPage(int fortId) const {
    const auto found = maxPages_.find(fortId);
    return found == maxPages_.end() ? 0 : found->second;
}

void FortFightManager::S2CNotifyFortInit(const pb::S2CNotifyFortInit& init) {
    state_ = init;
    // Indexing creates the entry of a new fort, which StorePage depends on. Pages already known
    // are emptied but keep their numbers.
    for (const auto& fort : init.forts())
        for (auto& [page, stations] : stations_[fort.fort_id()]) stations.clear();
    records_.reset();
    ranksFresh_.Expire();
}

void FortFightManager::S2CNotifyFortSystemChange(const pb::S2CNotifyFortSystemChange& change) {
    // Read before the state is overwritten, otherwise the comparison below would find no change.
    const bool wasOpen = state_.open();
    state_.set_open(change.open());
    state_.set_close_time(change.close_time());
    SetForts(change.forts());
    // If the fight stays open or stays closed, the forts and the close time are renewed without an
    // event.
    if (change.open() == wasOpen) return;
    ranksFresh_.Expire();
    EventManager::Instance().PostNotification(change.open() ? SharedEventMsg::FORT_FIGHT_FORT_UPDATE
                                                            : SharedEventMsg::FORT_FIGHT_CLOSE);
}

void FortFightManager::S2CNotifyFortChange(const pb::S2CNotifyFortChange& change) {
    SetForts(change.forts());
    EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_FORT_UPDATE);
}

void FortFightManager::EnterFort(int fortId) {
    state_.set_fort_id(fortId);
    EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_ENTER_FORT);
}

bool FortFightManager::StorePage(const auto& answer) {
    // The page count is kept even for an unknown fort. The false below then makes the caller skip
    // its event.
    maxPages_[answer.fort_id()] = answer.total_page();
    const auto fort = stations_.find(answer.fort_id());
    if (fort == stations_.end()) return false;
    fort->second[answer.cur_page()] = MiscUtil::AsList(answer.station());
    return true;
}

void FortFightManager::ResStations(const pb::ResStations& answer) {
    if (!StorePage(answer)) return;
    // The owner is updated before the event, so a page that opens on it reads the right guild from
    // GetFort.
    if (auto* fort = FindById(*state_.mutable_forts(), answer.fort_id(), &pb::MsgFortInfo::fort_id))
        fort->set_guild_id(answer.guild_id());
    EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_STATION_OPEN,
                                              FortPage{answer.fort_id(), answer.cur_page()});
}

void FortFightManager::ResSlipStations(const pb::ResSlipStations& answer) {
    if (!StorePage(answer)) return;
    EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_STATION_RES,
                                              FortPage{answer.fort_id(), answer.cur_page()});
}

void FortFightManager::ResFortRanks(const pb::ResFortRanks& answer) {
    const bool known = !HasUnnamedValue(answer, pb::ResFortRanks::kTypeFieldNumber);
    // An answer whose type has no name does not make a ranking count as fresh, and it leaves the
    // players' list alone. The event is posted in every case.
    if (known) ranksFresh_.Answered(answer.type());
    if (answer.type() == pb::FORT_RANK_GUILD) {
        guilds_ = MiscUtil::AsList(answer.guilds());
        guildRank_ = answer.mine_guild_rank();
    } else if (known) {
        players_ = MiscUtil::AsList(answer.players());
        playerRank_ = answer.mine_rank();
    }
    EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_RANK_RES, answer);
}

void FortFightManager::ResFortFightRecords(const pb::ResFortFightRecords& answer) {
    // Even an empty list gives records_ a value, and from then on new records are added.
    records_ = MiscUtil::AsList(answer.players());
    EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_RECORD_RES);
}

void FortFightManager::S2CNotifyFortRecordAdd(const pb::S2CNotifyFortRecordAdd& added) {
    // Stands before the return, because a new fight makes the rankings old even if the records
    // were never asked for.
    ranksFresh_.Expire();
    if (!records_ || !added.has_player()) return;
    records_->push_back(added.player());
    EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_RECORD_RES);
}

void FortFightManager::SetForts(const google::protobuf::RepeatedPtrField<pb::MsgFortInfo>& forts) {
    *state_.mutable_forts() = forts;
    // try_emplace adds an entry for a new fort and leaves the stored pages of a known one
    // untouched.
    for (const auto& fort : forts) stations_.try_emplace(fort.fort_id());
}

} // namespace game
