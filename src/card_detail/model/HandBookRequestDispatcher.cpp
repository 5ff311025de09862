/*
 * Connects the handbook messages to HandBookManager and sends the claim for an equipment reward.
 * Pushes go straight to the manager's handlers, including the level and fetter changes of the unit
 * history. Claims are checked against the manager's state before anything is sent.
 */
#include "card_detail/model/HandBookRequestDispatcher.h"

#include "card_detail/model/HandBookManager.h"
#include "framework/base/AtStart.h"

namespace game {
namespace {
const AtStart kJoinHandBook([] { HandBookRequestDispatcher::Join(DispatcherOrder::HandBook); });
} // namespace

void HandBookRequestDispatcher::Regist() {
    Push<pb::S2CNotifyHandBookInit>(&HandBookManager::HandBookInit);
    Push<pb::S2CNotifyHandBookEquipChange>(&HandBookManager::OnHandBookEquipChange);
    Push<pb::S2CNotifyHandBookEquipOpenPart>(&HandBookManager::OnHandBookEquipOpenPart);
    // Pairs result codes 1 and 2 of a claim with text keys. No handler here changes the group.
    Answer<pb::ResReceiveHandBookEquipReward>(
        {{1, "HANDBOOK_EQUIP_CONF_NOT_EXSIT"}, {2, "HANDBOOK_EQUIP_STATUS_ERROR"}});
    Push<pb::S2CNotifyUnlockHandBookTravel>(&HandBookManager::OnHandBookTravelChange);
    Push<pb::S2CNotifyUnlockHandBookPartner>(&HandBookManager::OnHandBookPartnerChange);
    Push<pb::S2CNotifyUnlockHandBookSpecies>(&HandBookManager::OnHandBookSpeciesChange);
    Push<pb::S2CNotifyHistoryUnitLevelChange>(&HandBookManager::OnHistoryCardLevelChange);
    Push<pb::S2CNotifyHistoryUnitFetterLvChange>(&HandBookManager::OnHistoryCardFetterLvChange);
}

void HandBookRequestDispatcher::ReqReceiveEquipReward(int group) {
    const auto* data = HandBookManager::Instance().GetEquipData(group);
    // The group's status stays as it is after sending; it changes when a push brings a new one.
    if (!data || data->Status() != pb::HANDBOOK_EQUIP_COMPLETE) return;
    Send<pb::ReqReceiveHandBookEquipReward>([&](auto& m) { m.set_group_id(group); });
}

} // namespace game
