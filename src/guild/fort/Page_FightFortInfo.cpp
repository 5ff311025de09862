/*
 * Shows the stations of a fort one page at a time, with its output, and sends the requests to
 * enter it or to view an opponent. OnInit sets the fort and the page before opening. Turning a
 * page or refreshing only asks the server; the answer comes back as an event, and OnStations then
 * fills the page from what the manager holds. Fill closes the page when the fight is no longer
 * open.
 */
#include "guild/fort/Page_FightFortInfo.h"

#include "framework/base/SharedEventMsg.h"
#include "guild/fort/Page_FortPlayerInfo.h"
#include "guild/model/FortDispatcher.h"
#include "tables/contests/GuildFight.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

bool StandsInFort(int fortId) { return FortFightManager::Instance().FortInitInfo().fort_id() == fortId; }

} // namespace

ENGINE_COMPONENT(Com_FortPosition);
ENGINE_COMPONENT(Page_FightFortInfo);

void Com_FortPosition::Refresh(const pb::MsgStation& station, int fortId, bool hasPlayer) {
    station_ = station;
    fortId_ = fortId;
    // The seat is empty for two reasons: the filter hides its player, or the station has no player
    // at all.
    if (!hasPlayer || station.player_id() == 0) return ShowEmpty();
    ShowPlayer(station, FortGuildText(station.guild_name()));
}

void Com_FortPosition::OnClickRole() {
    if (!StandsInFort(fortId_)) return Toast("FORT_L_14");
    if (IsOwnStation(station_.player_id())) return;
    // Must be stored before the request, because OnQueryPlayerInfo reads the station from here
    // when the answer comes.
    FortFightManager::Instance().CurrQueryStation = station_;
    FortDispatcher::Instance().ReqFortChanlengeView(fortId_, station_.player_id());
}

void Page_FightFortInfo::OnInit(FortFightManager::FortPage shown) {
    fortId_ = shown.fortId;
    page_ = shown.page;
}

void Page_FightFortInfo::OnOpenUI() {
    UIBase::OnOpenUI();
    for (const auto name : {SharedEventMsg::FORT_FIGHT_STATION_OPEN, SharedEventMsg::FORT_FIGHT_STATION_RES})
        WhileOpen(name, [this](const Event& event) { OnStations(event.Data<FortFightManager::FortPage>()); });
    WhileOpen(SharedEventMsg::FORT_FIGHT_ENTER_FORT, [this] { FortDispatcher::Instance().ReqStations(fortId_); });
    WhileOpen(SharedEventMsg::FORT_FIGHT_PLAYER_INFO,
              [this](const Event& event) { OnQueryPlayerInfo(event.Data<pb::MsgFortChangeView>()); });
    WhileOpen(SharedEventMsg::FORT_FIGHT_OVER, [this] { OnClickRefresh(); });
    // Once the fight has closed, this fill finds it no longer open and closes the page.
    FillAfter({SharedEventMsg::FORT_FIGHT_CLOSE});
    Txt_Title->SetText(FortTitle(fortId_));
}

void Page_FightFortInfo::OnCloseUI() {
    UIBase::OnCloseUI();
    // The filter is switched off on closing, so the next fort starts with its whole list.
    Tog_CanAttack->SetOn(false);
}

void Page_FightFortInfo::AskServer() {
    // A new connection has emptied the pages.
    const auto* held = FortFightManager::Instance().GetFortStationsByFortIDAndPage(fortId_, page_);
    // Asks only when nothing is held for this page; otherwise the stations at hand are enough.
    if (!held || held->empty()) OnClickRefresh();
}

void Page_FightFortInfo::PageChanged(int page) {
    page_ = ClampStationPage(page, FortFightManager::Instance().GetMaxPage(fortId_));
    OnClickRefresh();
}

void Page_FightFortInfo::OnClickRefresh() { FortDispatcher::Instance().ReqSlipStations(fortId_, page_); }

void Page_FightFortInfo::OnClickEnter() {
    if (StandsInFort(fortId_)) return Toast("FORT_L_19");
    FortDispatcher::Instance().ReqEnterFort(fortId_);
}

void Page_FightFortInfo::Fill() {
    const auto& forts = FortFightManager::Instance();
    if (!forts.IsOpen()) return Close();
    const auto* held = forts.GetFortStationsByFortIDAndPage(fortId_, page_);
    auto stations = held ? *held : FortFightManager::Stations();
    // Pads the copy with default stations up to a full page. Their player id is 0, so Refresh
    // draws them as empty seats.
    stations.resize(kStationsPerPage);
    positions_.Show(stations, [this](Com_FortPosition& position, const pb::MsgStation& station) {
        // With the filter on, the player and the own guild count as the own side, and their seats
        // are drawn as empty.
        const bool ownSide = IsOwnStation(station.player_id()) || IsOwnGuildId(station.guild_id());
        position.Refresh(station, fortId_, !(Tog_CanAttack->IsOn() && ownSide));
    });
    const int pages = forts.GetMaxPage(fortId_);
    Txt_Page->SetText(fmt::format("{}/{}", page_, pages));
    ShowPaging(pages);
    ShowGray(Tran_Ensure, StandsInFort(fortId_));
    RefreshOutput();
}

void Page_FightFortInfo::RefreshOutput() {
    constexpr int kHolderBonus = 2, kMinutesPerHour = 60;
    const auto* fort = FortFightManager::Instance().GetFort(fortId_);
    const auto* row = FortCSVData::Instance().Lookup(fortId_);
    const int status = fort ? fort->status() : pb::FORT_ONE;
    // A guild id of 0 stands for no holder and must not be matched with the own guild.
    const bool held = fort && fort->guild_id() != 0 && IsOwnGuildId(fort->guild_id());
    // The bonus of the holder is added to the status before multiplying. With a status of 2 and a
    // score of 5, the own guild gets (2 + 2) * 5 * 60 = 1200, while others see 2 * 5 * 60 = 600. A
    // fort without a row gives 0.
    const int output = (status + (held ? kHolderBonus : 0)) * (row ? row->Score : 0) * kMinutesPerHour;
    ShowOutput(LocalizationManager::GetFormatLocalString("FORT_L_17", output), status);
    Txt_OccupyDesc->SetActive(held);
}

void Page_FightFortInfo::OnStations(FortFightManager::FortPage answer) {
    // The answer may belong to another fort, and its page number would be wrong here.
    if (answer.fortId != fortId_) return;
    // The page comes from the answer, since the request sent after entering a fort names none.
    page_ = answer.page;
    Fill();
}

void Page_FightFortInfo::OnQueryPlayerInfo(const pb::MsgFortChangeView& view) {
    // The view and the station are copied into the callback, so a later tap that changes
    // CurrQueryStation doesn't alter what this page gets.
    UIManagerEx::Instance().OpenUI<Page_FortPlayerInfo>(
        [view, station = FortFightManager::Instance().CurrQueryStation, fortId = fortId_](auto& page) {
            page.Init(view, station, fortId);
        });
}

} // namespace game
