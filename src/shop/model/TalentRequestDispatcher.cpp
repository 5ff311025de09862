/*
 * Links the talent messages to TalentManager and sends the two talent requests. Regist binds both
 * answers and the init push to member functions of the manager, so nothing that arrives is handled
 * here. The Send methods only fill a request; the talents change when the manager receives a
 * message.
 */
#include "shop/model/TalentRequestDispatcher.h"

#include "framework/base/AtStart.h"
#include "shop/model/TalentManager.h"

namespace game {
namespace {

const AtStart kJoinTalent([] { TalentRequestDispatcher::Join(DispatcherOrder::Talent); });

} // namespace

void TalentRequestDispatcher::Regist() {
    // Pairs each result code with the key of the text for it. RecevActiveTalentResult takes the
    // answers to successful requests, so these codes stand for refusals.
    Answer<pb::ResActiveTalent>(&TalentManager::RecevActiveTalentResult, {{1, "UI_Talent_Conf_Not_Exsit"},
                                                                          {2, "UI_Talent_UNLOCK"},
                                                                          {3, "UI_TALENT_NEED_SELECT"},
                                                                          {4, "UI_TALENT_TYPE_NOT_MATCH"},
                                                                          {5, "UI_TALENT_IS_ACTIVED"},
                                                                          {6, "UI_TALENT_NOT_ENOUGH"}});
    Push<pb::S2CNotifyTalentInit>(&TalentManager::S2CNotifyTalentInit_init);
    Answer<pb::ResResetTalent>(&TalentManager::RecevResetTalentResult, {{1, "UI_TALENT_RESET_CONSUME_NOT_ENOUGH"}});
}

void TalentRequestDispatcher::SendActiveTalent(pb::TalentType type, std::span<const int> talents) {
    Send<pb::ReqActiveTalent>([&](auto& m) {
        m.set_type(type);
        m.mutable_id()->Add(talents.begin(), talents.end());
    });
}

void TalentRequestDispatcher::SendResetTalent(pb::TalentType type) {
    Send<pb::ReqResetTalent>([&](auto& m) { m.set_type(type); });
}

} // namespace game
