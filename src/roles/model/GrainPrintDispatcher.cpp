/*
 * Sends the requests about grain prints and hands what comes back to the managers that hold the
 * state. The dispatcher joins at start-up. Regist ties messages about prints in cards to
 * CardManager, and those about the prints themselves to BackpackManager. The senders change
 * nothing locally, so a print stays as it is until the server has replied.
 */
#include "roles/model/GrainPrintDispatcher.h"

#include "cards/model/CardManager.h"
#include "framework/base/AtStart.h"
#include "proto/grain_prints.pb.h"
#include "roles/model/BackpackManager.h"

namespace game {
namespace {

const AtStart kJoinGrainPrints([] { GrainPrintDispatcher::Join(DispatcherOrder::GrainPrint); });

} // namespace

void GrainPrintDispatcher::Regist() {
    Push<pb::S2CNotifyGPLevelExpChange>(&BackpackManager::GrainPrintLevelUp);
    Push<pb::S2CNotifyGPStarChange>(&BackpackManager::GrainPrintStarUp);
    Answer<pb::ResInalyGrainPrint>(&CardManager::InlayGrainPrint, ResultTexts::ByName());
    Answer<pb::ResUnloadGrainPrint>(&CardManager::UnInlayGrainPrint, ResultTexts::ByName());
    // These two name no handler: the new level and star come with the pushes above, so the answer
    // itself changes no print.
    Answer<pb::ResLevelUpGrainPrint>(ResultTexts::ByName());
    Answer<pb::ResStarUpGrainPrint>(ResultTexts::ByName());
    Answer<pb::ResGrainPrintBind>(&BackpackManager::GrainPrintBind, ResultTexts::ByName());
}

void GrainPrintDispatcher::SendInalyGrainPrint(std::int64_t cardUid, std::int64_t itemUid, int position) {
    Send<pb::ReqInalyGrainPrint>([&](auto& m) {
        m.set_card_uid(cardUid);
        m.set_item_uid(itemUid);
        m.set_position(position);
    });
}

void GrainPrintDispatcher::SendUnloadGrainPrint(std::int64_t cardUid, int position) {
    Send<pb::ReqUnloadGrainPrint>([&](auto& m) {
        m.set_card_uid(cardUid);
        m.set_position(position);
    });
}

void GrainPrintDispatcher::SendLevelUpGrainPrint(std::int64_t itemUid, const std::vector<std::int64_t>& materials) {
    Send<pb::ReqLevelUpGrainPrint>([&](auto& m) {
        m.set_item_uid(itemUid);
        m.mutable_materials()->Add(materials.begin(), materials.end());
    });
}

void GrainPrintDispatcher::SendGrainPrintStarUp(std::int64_t itemUid, const std::vector<std::int64_t>& materials) {
    Send<pb::ReqStarUpGrainPrint>([&](auto& m) {
        m.set_item_uid(itemUid);
        m.mutable_materials()->Add(materials.begin(), materials.end());
    });
}

// `bind` is the state that is wanted, not a switch, so repeating a request asks for the same
// result.
void GrainPrintDispatcher::SendBind(std::int64_t itemUid, bool bind) {
    Send<pb::ReqGrainPrintBind>([&](auto& m) {
        m.set_item_uid(itemUid);
        m.set_bind(bind);
    });
}

} // namespace game
