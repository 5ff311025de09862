/*
 * Lists the player's fort challenges from FortFightManager, asking the server for them only if
 * none have been fetched.
 */
#include "guild/fort/Page_FortRecord.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/model/FortDispatcher.h"
#include "guild/model/FortFightManager.h"

namespace game {

ENGINE_COMPONENT(Page_FortRecord);

void Page_FortRecord::OnCreate() {
    SetCloseInfo(Shade);
    Tap(GO_Close, [this] { Close(); });
    records_.Bind([](Com_PvpRecordItem& row, const pb::MsgBCPlayer& record) { row.Refresh(record); });
}

void Page_FortRecord::OnOpenUI() {
    UIBase::OnOpenUI();
    FillAfter({SharedEventMsg::FORT_FIGHT_RECORD_RES});
    WhileOpen(SharedEventMsg::FORT_FIGHT_CLOSE, [this] { Close(); });
}

void Page_FortRecord::AskServer() {
    // Records() without a value means not fetched yet. A fetched list with no entries does count
    // as an answer, so a player without fights causes no new request on the next opening.
    if (!FortFightManager::Instance().Records()) FortDispatcher::Instance().ReqFortFightRecords();
}

void Page_FortRecord::Fill() {
    records_.Show(FortFightManager::Instance().Records().value_or(std::vector<pb::MsgBCPlayer>()));
}

} // namespace game
