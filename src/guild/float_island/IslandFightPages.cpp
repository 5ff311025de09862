/*
 * Shows the rival before a fight on an island, and the outcome after it. The rival's page works on
 * copies that Init has to supply before the page is filled, and its button sends the island and
 * the player to the server. The victory page lasts as long as its animation. The defeat page lasts
 * as long as its countdown, and ties the model's reborning flag to its opening and closing.
 */
#include "guild/float_island/IslandFightPages.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/float_island/IslandLooks.h"
#include "guild/model/FloatIslandDispatcher.h"
#include "guild/model/FloatIslandManager.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/effects/ShowGray.h"

namespace game {

ENGINE_COMPONENT(Page_FloatIslandPlayerInfo);
ENGINE_COMPONENT(Page_FloatIslandFightWin);
ENGINE_COMPONENT(Page_FloatIslandFightLose);

void Page_FloatIslandPlayerInfo::Init(const pb::MsgFIView& view, const pb::MsgFIStation& station, int fiId) {
    view_ = view;
    station_ = station;
    fiId_ = fiId;
    // The title depends on the island alone, so it is set once here and not in each Fill.
    Txt_Title->SetText(IslandTitle(fiId));
}

void Page_FloatIslandPlayerInfo::OnOpenUI() {
    UIBase::OnOpenUI();
    // While another page covers the map, the player stands on no island.
    FillAfter({SharedEventMsg::FLOATISLAND_FIGHT_INITMAP, SharedEventMsg::FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND});
    WhileOpen(SharedEventMsg::FLOATISLAND_FIGHT_CLOSE, [this] { Close(); });
}

void Page_FloatIslandPlayerInfo::Fill() {
    // When ShowRival returns false, the score and the button are left as they are.
    if (!ShowRival(view_, FloatIslandManager::CheckShowGuildName(view_.guild_name()), station_.server_name())) return;
    Txt_Score->SetText(std::to_string(view_.score()));
    ShowGray(Tran_Ensure, FloatIslandManager::Instance().MyFiId() == fiId_);
}

void Page_FloatIslandPlayerInfo::OnClickEnsure() {
    FloatIslandDispatcher::Instance().ReqFIFight(fiId_, station_.player_id());
}

void Page_FloatIslandFightWin::OnOpenUI() {
    UIBase::OnOpenUI();
    // The callback goes through the guard of WhileOpen, so it belongs to this opening of the page.
    Frame_WinEnter->Run(WhileOpen().Guard([this] { Close(); }));
}

void Page_FloatIslandFightLose::OnOpenUI() {
    UIBase::OnOpenUI();
    FloatIslandManager::Instance().SetReborning(true);
    countDown_ = *DiscreteCSVData::Instance().FLOAT_REBORN_TIME;
    WhileOpen().Every(1, [this] { RefreshTimer(); });
    // Shows the full time at once instead of after the first second.
    RefreshTimer();
}

void Page_FloatIslandFightLose::OnCloseUI() {
    UIBase::OnCloseUI();
    // Reset here and not at the end of the countdown, so that closing the page in another way
    // clears the flag too.
    FloatIslandManager::Instance().SetReborning(false);
}

// With a time of 5, the opening shows 5, the next four ticks show 4 to 1, and the fifth tick
// closes the page. The number is lowered after it has been written.
void Page_FloatIslandFightLose::RefreshTimer() {
    if (countDown_ < 1) return Close();
    Txt_Reborn->SetText(LocalizationManager::GetFormatLocalString("UI_FLOATISLAND_REBORN_TIME", countDown_--));
}

} // namespace game
