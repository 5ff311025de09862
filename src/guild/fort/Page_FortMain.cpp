/*
 * Builds the map of the fort fight from the fort table and keeps it in step with FortFightManager.
 * The markers are made once, in OnCreate; a later fill only changes their output signs, the two
 * countdowns and the place of the player's figure. A tap on a marker just sends a request: the
 * page of stations opens when the answer comes back as FORT_FIGHT_STATION_OPEN. The map closes
 * itself when the contest ends.
 */
#include "guild/fort/Page_FortMain.h"

#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "engine/base/Dates.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/TimeTexts.h"
#include "guild/fort/Page_FightFortInfo.h"
#include "guild/fort/Page_FortRank.h"
#include "guild/fort/Page_FortRecord.h"
#include "guild/model/FortDispatcher.h"

namespace game {
namespace {

// A row that doesn't hold exactly two numbers has no place on the map. OnCreate then leaves the
// fort out, and RefreshRolePosition leaves the figure where it is.
std::optional<Vec2> MapPositionOf(const FortCSVDataInfo& row) {
    const Ints& numbers = *row.Position;
    if (numbers.size() != 2) return std::nullopt;
    return Vec2{static_cast<float>(numbers[0]), static_cast<float>(numbers[1])};
}

/// The output of the forts changes each day at noon.
std::int64_t NextFortRefresh() {
    const auto now = MiscUtil::CurrentTimestap();
    const Date today = LocalDate(now);
    const auto noon = MomentOf({.year = today.year, .month = today.month, .day = today.day, .hour = 12});
    // At 11:00 this gives today's noon, and at 13:00 the same moment plus a day. At noon exactly
    // it is still today's, since the comparison is strict.
    return noon < now ? noon + MiscUtil::MILLIS_PER_DAY : noon;
}

} // namespace

ENGINE_COMPONENT(Com_MapFort);
ENGINE_COMPONENT(Page_FortMain);

void Com_MapFort::InitCfg(const FortCSVDataInfo& row) {
    ShowSprite(Img_Icon, row.BundleBgPicture, row.BgPicture);
    Img_Icon->SetNativeSize();
    GO_Fengchan->SetActive(row.ProtectFort);
    // The id is copied into the handler, so a tap doesn't depend on the row that was passed in.
    Tap(Img_Icon, kPlain, [id = row.ID] { FortDispatcher::Instance().ReqStations(id); });
}

void Com_MapFort::RefreshData(const pb::MsgFortInfo* fort) {
    // Both signs are set on each call, so that one left from an earlier status goes out. Neither
    // shows for a null fort or for a status other than these two.
    GO_Double->SetActive(fort && fort->status() == pb::FORT_DOUBLE);
    GO_Three->SetActive(fort && fort->status() == pb::FORT_THIRD);
}

void Page_FortMain::OnCreate() {
    Tran_Map->Init(Tran_Enlarge, Tran_Narrow, Sli_Map);
    for (const auto& row : FortCSVData::Instance().mDataInfoList()) {
        const auto position = MapPositionOf(row);
        // A bad row costs only its own marker; the loop goes on with the other forts.
        if (!position) {
            log::Error("配置错误{}", row.ID);
            continue;
        }
        const auto marker = UIManagerEx::Instance().OnCreatUI<Com_MapFort>(Tran_missons);
        if (!marker) continue;
        marker->Owner().SetName(std::to_string(row.ID));
        marker->Owner().SetLocalPosition({position->x, position->y, 0});
        marker->InitCfg(row);
        // Fill asks the manager for a fort by this key, and OnStationOpen takes answers only for
        // keys found here.
        markers_[row.ID] = marker;
    }
    Tap(GO_Rank, [] { UIManagerEx::Instance().OpenUI<Page_FortRank>(); });
    Tap(GO_FightInfo, [] { UIManagerEx::Instance().OpenUI<Page_FortRecord>(); });
}

void Page_FortMain::OnOpenUI() {
    UIBase::OnOpenUI();
    // The contest has ended while another page lay on the map.
    if (CurrentUIState() == eUIState::Show && !FortFightManager::Instance().IsOpen()) return Close();
    WhileOpen(SharedEventMsg::FORT_FIGHT_STATION_OPEN,
              [this](const Event& event) { OnStationOpen(event.Data<FortFightManager::FortPage>()); });
    // Entering a fort changes no output, so moving the figure is enough and the markers stay as
    // they are.
    WhileOpen(SharedEventMsg::FORT_FIGHT_ENTER_FORT, [this] { RefreshRolePosition(); });
    WhileOpen(SharedEventMsg::FORT_FIGHT_CLOSE, [this] { Close(); });
    FillAfter({SharedEventMsg::FORT_FIGHT_FORT_UPDATE});
    ShowTopBar(*this, {.title = "UI_FORT_TITLE"});
    popups_.Return();
}

void Page_FortMain::OnCloseUI() {
    UIBase::OnCloseUI();
    popups_.Leave(*this);
}

void Page_FortMain::Fill() {
    const auto& forts = FortFightManager::Instance();
    ShowCountdown(*Txt_RemainTime, "FORT_L_3", forts.FortInitInfo().close_time());
    ShowCountdown(*Txt_RefreshTime, "FORT_REFRESH_STATUS_TIME", NextFortRefresh());
    for (const auto& [id, marker] : markers_) marker->RefreshData(forts.GetFort(id));
    RefreshRole();
    RefreshRolePosition();
}

void Page_FortMain::RefreshRole() {
    Tran_role->SetActive(FortFightManager::Instance().FortInitInfo().fort_id() != 0);
    figure_.Show(OwnAssistantLook());
}

void Page_FortMain::RefreshRolePosition() {
    // Without a row or a usable position, neither the figure nor the map is moved.
    const auto* row = FortCSVData::Instance().Lookup(FortFightManager::Instance().FortInitInfo().fort_id());
    const auto position = row ? MapPositionOf(*row) : std::nullopt;
    if (!position) return;
    Tran_role->SetLocalPosition({position->x, position->y, 0});
    Tran_Map->FreshPosition(*position);
}

void Page_FortMain::OnStationOpen(FortFightManager::FortPage answer) {
    // An answer for a fort that got no marker is dropped. Otherwise the answer is copied into the
    // callback, which hands it to the page.
    if (!markers_.contains(answer.fortId)) return;
    UIManagerEx::Instance().TryOpenUI<Page_FightFortInfo>([answer](auto& page) { page.OnInit(answer); });
}

} // namespace game
