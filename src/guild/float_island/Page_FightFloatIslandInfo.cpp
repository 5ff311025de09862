/*
 * Shows the stations of one island, asks the server to enter it, and opens the details of a tapped
 * opponent. OnInit has to set the island first, because the title, the requests and the event
 * checks use its id. Fill records the island as the open one in the manager, then draws either a
 * page of seats or the single seat of a haven. Server events run Fill again, while a timer
 * refreshes the health and protection texts between fills.
 */
#include "guild/float_island/Page_FightFloatIslandInfo.h"

#include "battle_ui/Open.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "guild/float_island/IslandFightPages.h"
#include "guild/float_island/IslandLooks.h"
#include "guild/model/FloatIslandDispatcher.h"
#include "guild/model/FloatIslandManager.h"
#include "tables/contests/FloatIsland.h"
#include "tables/system/Discrete.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

constexpr Color ColorMyGuild{128 / 255.f, 226 / 255.f, 254 / 255.f, 1};
constexpr Color ColorOtherGuild{254 / 255.f, 241 / 255.f, 128 / 255.f, 1};

/// A second that has begun counts as a whole one.
std::int64_t ProtectedSecondsOf(const pb::MsgFIStation& station) {
    // Without an enter time there is nothing to count from, so the station has no protection.
    if (station.enter_time() <= 0) return 0;
    // TimeUntil is negative for a past moment, so the minus gives the time already stayed. With
    // 2500 ms stayed and a protection of 10 seconds, 2 whole seconds are taken off and 8 are left.
    // The result falls to zero and below once the protection has run out, so callers test for more
    // than 0.
    const auto stayed = -MiscUtil::TimeUntil(station.enter_time()) / MiscUtil::MILLIS_PER_SECOND;
    return *DiscreteCSVData::Instance().FLOAT_ISLAND_PROTECT_TIME - stayed;
}

} // namespace

ENGINE_COMPONENT(Com_FloatIslandPosition);
ENGINE_COMPONENT(Page_FightFloatIslandInfo);

// The island and the station are kept because the timer and a tap come later and bring no data of
// their own.
void Com_FloatIslandPosition::Refresh(int fiId, const std::optional<pb::MsgFIStation>& station, bool filter) {
    fiId_ = fiId;
    station_ = station;
    if (!station || (filter && IsOwnGuildId(station->guild_id()))) return ShowEmpty();
    const bool ownSide = ShowPlayer(*station, FloatIslandManager::CheckShowGuildName(station->guild_name()));
    Txt_GuildName->SetColor(ownSide ? ColorMyGuild : ColorOtherGuild);
    Img_Self->SetActive(IsOwnStation(station->player_id()));
    GO_Power->SetActive(station->has_power());
    Txt_Power->SetText(std::to_string(station->power()));
    RefreshTimer();
}

void Com_FloatIslandPosition::RefreshTimer() {
    if (!station_) return;
    Txt_HpPercent->SetText(StationHpText(*station_));
    const auto seconds = ProtectedSecondsOf(*station_);
    GO_Protect->SetActive(seconds > 0);
    if (seconds > 0)
        Txt_Protect->SetText(LocalizationManager::GetFormatLocalString("UI_FLOATISLAND_PROTECT_TIME", seconds));
}

// Another player's station only sends a request here; OnQueryPlayerInfo opens the details when the
// answer arrives. A player id of 0 asks for nothing.
void Com_FloatIslandPosition::OnClickRole() {
    if (!station_) return;
    if (FloatIslandManager::Instance().CurOpenFiId != fiId_) return Toast("FLOATISLAND_L_14");
    if (IsOwnStation(station_->player_id())) return OpenArenaTeam();
    if (station_->player_id() != 0) FloatIslandDispatcher::Instance().ReqFIChanlengeView(fiId_, station_->player_id());
}

void Page_FightFloatIslandInfo::OnInit(int fiId) {
    fiId_ = fiId;
    page_ = 1;
}

void Page_FightFloatIslandInfo::OnCreate() {
    StationsPage::OnCreate();
    Tog_CanAttack->Owner().SetActive(false);
}

void Page_FightFloatIslandInfo::OnOpenUI() {
    UIBase::OnOpenUI();
    Listen();
    Txt_Title->SetText(IslandTitle(fiId_));
    // Refreshes just the timed parts of the seats on show, without building the seats again.
    WhileOpen().Every(1, [this] {
        for (int index = 0; index < positions_.Count(); ++index) positions_.At(index)->RefreshTimer();
    });
}

void Page_FightFloatIslandInfo::PageChanged(int page) {
    const auto stations = FloatIslandManager::Instance().GetFloatIslandStations(fiId_);
    // The number of stations may have changed since the last fill, so the wanted page is fitted to
    // the current list.
    page_ = ClampStationPage(page, StationPagesFor(static_cast<int>(stations.size())));
    Fill();
}

void Page_FightFloatIslandInfo::OnClickEnter() {
    if (FloatIslandManager::Instance().MyFiId() != fiId_)
        return FloatIslandDispatcher::Instance().ReqEnterFloatIsland(fiId_);
    Toast("FLOATISLAND_L_19");
    Fill();
}

void Page_FightFloatIslandInfo::Fill() {
    // Must be set before a seat can be tapped, since OnClickRole refuses taps while the manager
    // names another island.
    FloatIslandManager::Instance().CurOpenFiId = fiId_;
    const auto* row = FloatIslandCSVData::Instance().Lookup(fiId_);
    const int multiplier = IslandMultiplier(fiId_);
    // An island without a table row counts as a score of 0. A score of 5 with a multiplier of 2
    // shows 10.
    ShowOutput(LocalizationManager::GetFormatLocalString("FLOATISLAND_L_17", (row ? row->Score : 0) * multiplier),
               multiplier);
    GO_Refresh->SetActive(IsOrdinary());
    Txt_Page->Owner().SetActive(IsOrdinary() && IslandCapacity() > 0);
    IsOrdinary() ? RefreshOrdinary() : RefreshHaven();
}

void Page_FightFloatIslandInfo::Listen() {
    using namespace SharedEventMsg;
    FillAfter({FLOATISLAND_FIGHT_INITMAP, FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND,
               FLOATISLAND_FIGHT_FLOATISLAND_STATUS, FLOATISLAND_FIGHT_REFRESHUI_INFO});
    // After entering, the player should see the own seat, which may lie on another page than the
    // one shown.
    WhileOpen(FLOATISLAND_FIGHT_SELF_ENTER_FLOATISLAND_WITH_STATION, [this](const Event& island) {
        if (island.Data<int>() == fiId_ && IsOrdinary()) TurnToOwnStation();
    });
    WhileOpen(FLOATISLAND_FIGHT_PLAYER_INFO,
              [this](const Event& view) { OnQueryPlayerInfo(view.Data<pb::MsgFIView>()); });
    WhileOpen(FLOATISLAND_FIGHT_CLOSE, [this] { Close(); });
    // Only a victory is handled here. The details of the opponent are closed first, so that they
    // don't stay open along with the victory page.
    WhileOpen(FLOATISLAND_FIGHT_OVER, [](const Event& won) {
        if (!won.Data<bool>()) return;
        UIManagerEx::Instance().closeUIInRoot<Page_FloatIslandPlayerInfo>();
        UIManagerEx::Instance().OpenUI<Page_FloatIslandFightWin>();
    });
}

bool Page_FightFloatIslandInfo::IsOrdinary() const {
    return FloatIslandManager::IsIslandByLevel(FloatIslandManager::GetFloatIslandLevelByFiId(fiId_));
}

void Page_FightFloatIslandInfo::RefreshOrdinary() {
    const auto stations = FloatIslandManager::Instance().GetFloatIslandStations(fiId_);
    const int count = static_cast<int>(stations.size()), capacity = IslandCapacity();
    ShowPaging(StationPagesFor(count));
    Txt_Page->SetText(fmt::format("{}/{}", count, capacity));

    // A capacity of 0 means no known limit, so the seats then end with the last station. With 4
    // seats a page, a capacity of 6 and 5 stations, page 2 covers indices 4 and 5: one player and
    // one empty seat.
    const int end = std::min(page_ * kStationsPerPage, capacity > 0 ? capacity : count);
    Seats seats;
    for (int index = (page_ - 1) * kStationsPerPage; index < end; ++index)
        seats.push_back(index < count ? std::optional(stations[index]) : std::nullopt);
    ShowSeats(seats, Tog_CanAttack->IsOn());

    const bool here = std::ranges::any_of(stations, IsOwnStation, &pb::MsgFIStation::player_id);
    // Entering is greyed out when the player is already here or when a known capacity is used up.
    ShowGray(Tran_Ensure, here || (capacity > 0 && count >= capacity));
}

void Page_FightFloatIslandInfo::RefreshHaven() {
    const bool here = FloatIslandManager::Instance().MyFiId() == fiId_;
    ShowPaging(1);
    // The filter stays off, since it would empty the seat of a player who belongs to the own
    // guild.
    ShowSeats({here ? std::optional(OwnIslandStation()) : std::nullopt}, false);
    ShowGray(Tran_Ensure, here);
}

void Page_FightFloatIslandInfo::ShowSeats(const Seats& seats, bool filter) {
    positions_.Show(static_cast<int>(seats.size()), [&](Com_FloatIslandPosition& position, int index) {
        position.Refresh(fiId_, seats[index], filter);
    });
}

void Page_FightFloatIslandInfo::TurnToOwnStation() {
    const auto stations = FloatIslandManager::Instance().GetFloatIslandStations(fiId_);
    const auto own = std::ranges::find_if(stations, IsOwnStation, &pb::MsgFIStation::player_id);
    // A list that ended with the own station would have its last page where that station stands.
    // With 4 seats a page, index 4 makes 5 stations and so page 2.
    if (own != stations.end()) PageChanged(StationPagesFor(static_cast<int>(own - stations.begin()) + 1));
}

void Page_FightFloatIslandInfo::OnQueryPlayerInfo(const pb::MsgFIView& view) {
    const auto* station = FloatIslandManager::Instance().GetFloatIslandStation(fiId_, view.player_id());
    // The player may have left the island before the answer came; then nothing opens.
    if (!station) return;
    // The callback holds copies, so it doesn't depend on the manager's station staying in place.
    UIManagerEx::Instance().OpenUI<Page_FloatIslandPlayerInfo>(
        [view, station = *station, fiId = fiId_](auto& page) { page.Init(view, station, fiId); });
}

} // namespace game
