/*
 * Shows the line-up of a player in a fort and sends the challenge to him; a second, plain page
 * tells whether a fight was won. Init stores copies of the view, the station and the fort's id,
 * and both Fill and the challenge work from these.
 */
#include "guild/fort/Page_FortPlayerInfo.h"

#include "framework/base/EventManager.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/model/FortDispatcher.h"
#include "guild/model/FortFightManager.h"
#include "tables/contests/GuildFight.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Page_FortPlayerInfo);
ENGINE_COMPONENT(Page_FortOver);

std::string FortTitle(int fortId) {
    const auto* row = FortCSVData::Instance().Lookup(fortId);
    return row ? row->Name.Text() : "None";
}

std::string FortGuildText(const std::string& guildName) {
    return guildName.empty() ? LocalizationManager::GetLocalString("FORT_L_27") : guildName;
}

void Page_FortPlayerInfo::Init(const pb::MsgFortChangeView& view, const pb::MsgStation& station, int fortId) {
    view_ = view;
    station_ = station;
    fortId_ = fortId;
    Txt_Title->SetText(FortTitle(fortId));
}

void Page_FortPlayerInfo::OnOpenUI() {
    UIBase::OnOpenUI();
    // The end of the contest leads to Fill, which then closes the page instead of showing the
    // rival.
    FillAfter({SharedEventMsg::FORT_FIGHT_CLOSE});
}

void Page_FortPlayerInfo::Fill() {
    if (!FortFightManager::Instance().IsOpen()) return Close();
    ShowRival(view_, FortGuildText(view_.guild_name()), station_.server_name());
}

void Page_FortPlayerInfo::OnClickEnsure() { FortDispatcher::Instance().ReqFortFight(fortId_, station_.player_id()); }

void Page_FortOver::Init(bool win) {
    // Exactly one of the two nodes is on, whichever way the fight went.
    GO_Dim->SetActive(win);
    GO_Lose->SetActive(!win);
}

void Page_FortOver::OnCreate() {
    Tap(GO_NextAtLose, [this] {
        // The result closes first, then the line-up page, and only after that is the end of the
        // fight announced to the listeners.
        Close();
        UIManagerEx::Instance().closeUIInRoot<Page_FortPlayerInfo>();
        EventManager::Instance().PostNotification(SharedEventMsg::FORT_FIGHT_OVER);
    });
}

} // namespace game
